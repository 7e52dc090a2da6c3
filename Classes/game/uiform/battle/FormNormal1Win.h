#pragma once

#include "game/layer/GameLayer.h"
#include "game/uiform/battle/CoinWheel.h"
#include "game/uiform/common/CoinReward.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "win1": a level is won. The player takes the battle's coins once: as they are, doubled for a
// video, or multiplied by the wheel and doubled. Then it leads home, or to the lucky wheel.
class FormNormal1Win : public cc::CreateSimpleT<FormNormal1Win, cc::UICustomBase> {
public:
    explicit FormNormal1Win(Parameters&& parameters);
    ~FormNormal1Win() override;

private:
    void showVictory();
    void showTotal();
    // Asks for a rating after some levels.
    void popAD();
    void initButtom();
    // The first levels end without the offer of a video.
    bool isShort() const;

    void multiply(int multiplier);
    void reportNewPlayer() const;
    void collect();
    void refreshUI();
    void showLottery();
    void leave();

    const LevelVictory victory_ = GameLayer::getResult<LevelVictory>();
    CoinReward reward_{this, "level_2coins_ads"};
    CoinWheel wheel_;
    bool leaveAfterCollect_ = true;  // or else the lucky wheel leads home
};

}  // namespace zok
