#pragma once

#include "game/uiform/common/CoinReward.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "endleswin1": the end of an endless run, with its coins and the box that it has earned. Both are
// the player's before they are shown.
class FormEndless1Win : public cc::CreateSimpleT<FormEndless1Win, cc::UICustomBase> {
public:
    // 16 for the first wave and 4 % more for each further one, up to the largest integer.
    static int getCoinsFor(int waves);

    explicit FormEndless1Win(Parameters&& parameters);
    ~FormEndless1Win() override;

private:
    void recordRun();
    void awardBox();
    void showResult();
    void offerCoins();
    void showFinished();
    void takeAndLeave(void (*leave)());

    CoinReward reward_{this, "infinite_2coins_ads"};
};

}  // namespace zok
