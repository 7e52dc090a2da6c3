#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace zok {

class FormTaskAndAchievementUI;

// The first page of "taskmenu": the six tasks of the day, and three milestones for claiming one,
// three and five of them. It is a member of its form.
class DailyTaskPage {
public:
    explicit DailyTaskPage(FormTaskAndAchievementUI* form) : form_(form) {}

    // Makes the controls, for the form to hold. Null without the layout.
    cc::UIBase* build();

private:
    cc::UIBase* createRow(int slot);
    void showRow(cc::UIBase* row, int slot);
    void showMilestones();
    // The buttons of a hidden page can still be touched.
    void onTapWhileShown(cc::UIBase* owner, const char* button, cc::UIBase::Task task);

    void claimTask(cc::UIBase* row, int slot);
    void claimMilestone(int step);
    void goToTask(int slot);

    FormTaskAndAchievementUI* const form_;
    cc::UIBase* page_ = nullptr;
};

}  // namespace zok
