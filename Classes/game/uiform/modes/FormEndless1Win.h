#pragma once

#include "game/layer/GameLayer.h"
#include "game/uiform/common/CoinReward.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "endleswin1": the end of an endless run, with its coins and the box that it has earned.
class FormEndless1Win : public cc::CreateSimpleT<FormEndless1Win, cc::UICustomBase> {
public:
    explicit FormEndless1Win(Parameters&& parameters);
    ~FormEndless1Win() override;

private:
    void showResult();
    void offerCoins();
    void showFinished();
    void takeAndLeave(void (*leave)());

    const EndlessRun run_ = GameLayer::getResult<EndlessRun>();
    CoinReward reward_{this, "infinite_2coins_ads"};
};

}  // namespace zok
