#pragma once

#include "game/uiform/live/LiveResultForm.h"

namespace zok {

// "newpvplose": a live match is lost, and its stake with it.
class FormNewPvpLose : public cc::CreateSimpleT<FormNewPvpLose, LiveResultForm> {
public:
    explicit FormNewPvpLose(Parameters&& parameters);
};

}  // namespace zok
