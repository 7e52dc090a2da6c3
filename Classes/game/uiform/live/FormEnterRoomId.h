#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_room": the player types the id of a friend's room.
class FormEnterRoomId : public cc::CreateSimpleT<FormEnterRoomId, cc::UICustomBase> {
public:
    explicit FormEnterRoomId(Parameters&& parameters);

private:
    void join();
};

}  // namespace zok
