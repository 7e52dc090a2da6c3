#pragma once

#include "zokCore/component/CreateT.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

// The plane of the next battle as the preparation shows it: small, with its flames, and going into
// its super form and back again and again.
class PlaneShipLook : public cc::CreateT<PlaneShipLook, Node> {
public:
    explicit PlaneShipLook(int plane) : plane_(plane) {}
    // Fails for a plane without an animation.
    bool init() override;

private:
    void unfold();
    void showAura();
    void fold();

    int plane_;
    cc::AniPlayer* look_ = nullptr;
    cc::AniPlayer* aura_ = nullptr;  // may be missing
};

}  // namespace zok
