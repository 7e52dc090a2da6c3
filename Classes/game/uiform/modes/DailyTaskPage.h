#pragma once

#include <array>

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
    // The day may have changed, and the tasks with it.
    void refresh();

private:
    static constexpr int kTasks = 6;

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
    std::array<cc::UIBase*, kTasks> rows_{};
};

}  // namespace zok
