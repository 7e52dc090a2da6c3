#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "box0": a box with one reel. Its prize is one of the shop's, and is granted as the form comes.
class FormNewNormalBox : public cc::CreateSimpleT<FormNewNormalBox, cc::UICustomBase> {
public:
    explicit FormNewNormalBox(Parameters&& parameters);

    void onEnter() override;
};

}  // namespace zok
