#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "boss": the player leafs through the bosses and their difficulties, fights each once a day, and
// takes the reward for the first victory.
class FormBossUI : public cc::CreateSimpleT<FormBossUI, cc::UICustomBase> {
public:
    explicit FormBossUI(Parameters&& parameters);

    // The highest open boss, or -1.
    int bossID() const;

private:
    void initBossID();
    void initBossModeUI();
    void initBossMode();

    // Null without a picture.
    Node* showBoss();
    void setBossScale();
    void refreshBossChooseButton();
    void refreshBossInfo();
    void refreshBossModeInfo();
    void bossDropR();

    void turnBoss(int step);
    void turnDifficulty(int step);
    void fight();
    void claimReward();

    int boss_ = 0;
    int difficulty_ = 0;
    float scale_ = 1;
};

}  // namespace zok
