#pragma once

#include "game/uiform/common/CurrencyFlight.h"
#include "game/uiform/modes/AchievementPage.h"
#include "game/uiform/modes/DailyTaskPage.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "taskmenu": the tasks of the day and the achievements, on two pages.
//
// What is claimed joins the waiting coins and jewels at once, and reaches the balance with its
// flight. When the form closes before, the main menu lets it fly again.
class FormTaskAndAchievementUI
    : public cc::CreateSimpleT<FormTaskAndAchievementUI, cc::UICustomBase> {
public:
    explicit FormTaskAndAchievementUI(Parameters&& parameters);

    void onExit() override;

    // For the pages, once they have marked something as claimed.
    void pay(CurrencyFlight::Currency currency, int amount);

private:
    void showBalances();
    void addPages();
    void setUpTabs();
    void turnTo(UIBase* page);
    void showRedPoints();

    DailyTaskPage tasks_{this};
    AchievementPage achievements_{this};
    UIBase* taskPage_ = nullptr;
    UIBase* achievementPage_ = nullptr;
};

// What rows of both pages show: "3/5", and a bar that changes its colour when it is full.
void showTaskProgress(cc::UIBase* row, const char* label, const char* bar, int count, int target);

}  // namespace zok
