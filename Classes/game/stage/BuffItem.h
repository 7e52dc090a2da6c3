#pragma once

#include "engine/draw/Sprite.h"
#include "game/stage/Drop.h"

namespace zok {

// A power-up that an enemy has left. It sinks straight down.
class BuffItem : public Sprite, public Drop {
public:
    // `type` is a `Player::Buff`; `plane` belongs to a change of plane, `pvpProp` to an attack on
    // the opponents. Null when it has no picture.
    static BuffItem* create(int type, int plane, int pvpProp);

    int getType() const { return type_; }
    int getPlane() const { return plane_; }

    void onEnter() override;
    void spreadAndMoveToScreen() override;
    // Rays that turn behind it.
    void addGlow();

private:
    BuffItem(int type, int plane, int pvpProp);
    std::string getFrameName() const;
    Size getReach() const override;
    void grantTo(Player& plane) override;

    int type_;
    int plane_;
    int pvpProp_;
};

}  // namespace zok
