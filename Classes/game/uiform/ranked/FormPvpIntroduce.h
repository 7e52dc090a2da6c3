#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvpjieshao": explains live matches, and leads on to them.
class FormPvpIntroduce : public cc::CreateSimpleT<FormPvpIntroduce, cc::UICustomBase> {
public:
    explicit FormPvpIntroduce(Parameters&& parameters);
};

}  // namespace zok
