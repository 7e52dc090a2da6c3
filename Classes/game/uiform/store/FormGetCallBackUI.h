#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "getrichang": shows the reward that its opener has granted and named with `setSccucessItemData`.
class FormGetCallBackUI : public cc::CreateSimpleT<FormGetCallBackUI, cc::UICustomBase> {
public:
    explicit FormGetCallBackUI(Parameters&& parameters);

private:
    Node* createPicture(int kind);
};

}  // namespace zok
