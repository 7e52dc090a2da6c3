#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_match": waits until there are five opponents to draw. When none are found, the player gets
// back all that the match has cost.
class FormMatchingUI : public cc::CreateSimpleT<FormMatchingUI, cc::UICustomBase> {
public:
    explicit FormMatchingUI(Parameters&& parameters);

private:
    void waitForOpponents();
    void goOnSoon();
    void failLoadDataLogic(bool retryLater);
};

}  // namespace zok
