#pragma once

#include "game/uiform/live/Stake.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_yz": the choice of the stake. None can be taken before the service has named the player's
// room.
class FormPvpChoose : public cc::CreateSimpleT<FormPvpChoose, cc::UICustomBase> {
public:
    explicit FormPvpChoose(Parameters&& parameters);

private:
    void choose(const Stake& stake);

    bool hasRoomId_ = false;
};

}  // namespace zok
