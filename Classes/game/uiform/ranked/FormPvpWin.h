#pragma once

#include "game/layer/GameLayer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_end": the result of a ranked match. Three factors slide in and multiply the player's score;
// with the last the six are ranked anew. The player's data card and the change of rank follow, and
// the chest is the way out.
class FormPvpWin : public cc::CreateSimpleT<FormPvpWin, cc::UICustomBase> {
public:
    explicit FormPvpWin(Parameters&& parameters);

private:
    void initUIStatus();
    void initUI(bool revealed);
    void showSelfPos();
    void initIfon();
    void slideIn(const char* row, float wait, Task whenLanded);

    void conclude(int score);
    void refreshRank(int score);
    void rewardBox();
    void subString();
    UIBase* openDataCard(int row);
    void afterOwnCard();

    const ranked::MatchResult result_ = GameLayer::getResult<ranked::MatchResult>();
    int place_ = 0;
    RefPtr<UIBase> ownMark_;
};

}  // namespace zok
