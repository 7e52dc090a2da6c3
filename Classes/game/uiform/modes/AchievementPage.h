#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace cc {
class UIListView;
}

namespace zok {

class FormTaskAndAchievementUI;

// The second page of "taskmenu": the achievements, those that can be claimed first. A row that has
// nothing more to claim slides out of the list. It is a member of its form.
class AchievementPage {
public:
    explicit AchievementPage(FormTaskAndAchievementUI* form) : form_(form) {}

    // Makes the controls, for the form to hold. Null without the layout.
    cc::UIBase* build();

private:
    cc::UIBase* createRow(int type);
    void showRow(cc::UIBase* row, int type);
    void claim(cc::UIBase* row, int type);
    void slideOut(cc::UIBase* row);

    FormTaskAndAchievementUI* const form_;
    cc::UIBase* page_ = nullptr;
    cc::UIListView* list_ = nullptr;
    std::vector<int> counts_;  // by type, as they were when the page was built
};

}  // namespace zok
