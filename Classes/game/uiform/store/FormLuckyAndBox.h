#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "luckybt": the way to the lucky wheel and to the box store, which its layout opens. It shows the
// balances, and leads to the shop for more.
class FormLuckyAndBox : public cc::CreateSimpleT<FormLuckyAndBox, cc::UICustomBase> {
public:
    explicit FormLuckyAndBox(Parameters&& parameters);

    void onEnter() override;

private:
    void initUI();
    void showBalances();
};

}  // namespace zok
