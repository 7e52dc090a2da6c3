#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// One day of the sign-in calendar.
class SignItem : public cc::CreateSimpleT<SignItem, cc::UIBase> {
public:
    // Days count from 0.
    explicit SignItem(int day);

    void showState();
    void setSignedState();

private:
    const int day_;
    UIBase* content_;
};

}  // namespace zok
