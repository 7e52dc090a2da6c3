#pragma once

#include "game/uiform/live/LiveResultForm.h"

namespace zok {

// "newpvpwin": a live match is won, which has paid both stakes less a fee.
class FormNewPvpWin : public cc::CreateSimpleT<FormNewPvpWin, LiveResultForm> {
public:
    explicit FormNewPvpWin(Parameters&& parameters);
};

}  // namespace zok
