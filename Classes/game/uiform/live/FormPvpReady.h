#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_1v1": the three ways into a live match.
class FormPvpReady : public cc::CreateSimpleT<FormPvpReady, cc::UICustomBase> {
public:
    explicit FormPvpReady(Parameters&& parameters);
};

}  // namespace zok
