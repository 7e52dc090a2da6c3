/*
 * Runs the page with the six daily tasks and the three milestones above them. build() makes the
 * rows and buttons once, and refresh() fills the same controls anew from the task manager and the
 * player's records. Claiming a task pays coins and moves the milestones forward, so claimTask()
 * redraws both. goToTask() closes the form and sends the player to where the task is done.
 */
#include "game/uiform/modes/DailyTaskPage.h"

#include <algorithm>

#include "core/Constants.h"
#include "core/Tools.h"
#include "data/RDMessageBoxData.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/map/LevelItem.h"
#include "game/uiform/map/MapProgress.h"
#include "game/uiform/modes/FormTaskAndAchievementUI.h"
#include "game/uiform/modes/Pictures.h"
#include "player/DailyTaskManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kTaskCoins = 500;
// By the number of claimed tasks.
constexpr float kMilestoneBar[] = {0, 25, 37.5f, 50, 75, 100, 100};

// The strings name controls in the page's layout, so they must match it. The position in
// kMilestones is the step under which the claim is stored.
struct Milestone {
    int tasks, amount;
    CurrencyFlight::Currency currency;
    const char *amountLabel, *progressLabel, *button, *glow, *takenMark;
    const char* event = nullptr;  // for the analytics
};
constexpr Milestone kMilestones[] = {
    {1, 500, CurrencyFlight::kCoins, "tb42", "tb45", "or8", "or94", "or100"},
    {3, 2000, CurrencyFlight::kCoins, "tb43", "tb46", "or10", "or95", "or101"},
    {5, 2, CurrencyFlight::kJewels, "tb44", "tb47", "or12", "or93", "or102", "quest_complete"},
};
constexpr int kMilestoneCount = std::size(kMilestones);

DailyTaskManager& tasks() {
    return the<DailyTaskManager>();
}

// Reached and not yet claimed; showRow() and claimTask() both go by this.
bool canClaim(int slot) {
    return tasks().canShowRewardButton(slot) && !player().isDailyTaskComplete(slot);
}

// --- where the tasks are done

void goToLevel() {
    // Winning the last level of a map leads beyond it.
    const int last = player().heroModeActive ? kLastHeroLevel : kLastLevel;
    // Progress below 1 starts level 1, and progress beyond the end starts the last level again.
    LevelItem::prepareBattle(std::clamp(progressLevel(), 1, last));
}

// The result tells goToBoss() whether to go on, so a player below the level gets only the message
// and no boss form.
bool turnToEvents() {
    if (player().topLevel() < kEventsLevel) {
        the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::ReachLevel10);
        return false;
    }
    broadcastPosted("jumpToEventsForm");
    return true;
}

void goToBoss() {
    if (turnToEvents()) popUp("boss");
}

// Indexed by slot and not by task type, without a range check. It needs one entry for each of the
// kTasks slots, in their order.
constexpr void (*kWaysBySlot[])() = {
    goToLevel, goToBoss, [] { turnToEvents(); }, [] { popUp("luckybt"); }, goToLevel, goToLevel};

}  // namespace

cc::UIBase* DailyTaskPage::build() {
    page_ = copyTemplate("dailytask", "or1");
    if (!page_) return nullptr;
    if (auto* list = page_->findChildByName<cc::UIListView*>("or87")) {
        for (int slot = 0; slot < kTasks; ++slot) {
            rows_[size_t(slot)] = createRow(slot);
            list->pushBackCustomItem(rows_[size_t(slot)]);
        }
    }
    for (int step = 0; step < kMilestoneCount; ++step) {
        onTapWhileShown(page_, kMilestones[step].button, [this, step] { claimMilestone(step); });
    }
    showMilestones();
    return page_;
}

// Without a layout build() leaves page_ null, and without the list the rows stay null, so both are
// checked.
void DailyTaskPage::refresh() {
    if (!page_) return;
    for (int slot = 0; slot < kTasks; ++slot) {
        if (rows_[size_t(slot)]) showRow(rows_[size_t(slot)], slot);
    }
    showMilestones();
}

cc::UIBase* DailyTaskPage::createRow(int slot) {
    cc::UIBase* row = copyTemplate("dailytask", "or20");
    if (!row) return nullptr;
    row->runEnterAction();
    showRow(row, slot);
    onTapWhileShown(row, "bt1", [this, row, slot] { claimTask(row, slot); });
    onTapWhileShown(row, "bt7", [this, slot] { goToTask(slot); });
    return row;
}

void DailyTaskPage::showRow(cc::UIBase* row, int slot) {
    const std::vector<int> counts = tasks().getCalculatedDailyNum();
    const auto type = size_t(tasks().getTaskType(slot));
    // A type without a counter shows 0 instead of reading past the end.
    showTaskProgress(row, "tb21", "or39", type < counts.size() ? counts[type] : 0,
                     tasks().getTaskCompleteNum(slot));
    row->setText("tb1", tasks().getTaskDescribtion(slot));
    showPicture(row, "badge", tasks().getTaskPicture(slot));

    const bool isReached = tasks().canShowRewardButton(slot);
    row->show("bt1", canClaim(slot));
    // Reached but no longer claimable means that the reward has been taken.
    row->show("or13", isReached && !canClaim(slot));
    row->show("bt7", !isReached);
    row->setState("or20", canClaim(slot) ? 1 : 0);
}

void DailyTaskPage::showMilestones() {
    const int claimed = tasks().getCompletedTaskCount();
    // The milestones for 1, 3 and 5 tasks lie at 25, 50 and 100 on the bar. Two claims fill it to
    // 37.5, four to 75, and a sixth adds nothing.
    page_->setBar("or57", kMilestoneBar[std::min(claimed, kTasks)]);
    for (int step = 0; step < kMilestoneCount; ++step) {
        const auto& milestone = kMilestones[step];
        page_->setText(milestone.amountLabel, milestone.amount);
        // Capped at the milestone's own goal: with four tasks claimed, the labels show 1 of 1, 3
        // of 3 and 4 of 5.
        page_->setText(milestone.progressLabel,
                       Tools::fraction(std::min(claimed, milestone.tasks), milestone.tasks));
        page_->allowTaps(milestone.button, tasks().canShowAccButton(step));
        page_->show(milestone.glow, tasks().canShowAccButton(step));
        page_->show(milestone.takenMark, player().isGetAccDailyTaskReward(step));
    }
}

void DailyTaskPage::onTapWhileShown(cc::UIBase* owner, const char* button, cc::UIBase::Task task) {
    // Visibility is checked when the posted task runs, not at the tap, so a page hidden in between
    // ignores it. Rows ask the page too, not themselves.
    owner->onTapPosted(button, [this, task = std::move(task)] {
        if (page_->isVisible()) task();
    });
}

void DailyTaskPage::claimTask(cc::UIBase* row, int slot) {
    if (!canClaim(slot)) return;
    // The mark and the payment are stored together, so that one is not saved without the other.
    const KeyValueStore::Hold together;
    player().setDailyTaskComplete(slot);
    form_->pay(CurrencyFlight::kCoins, kTaskCoins);
    showRow(row, slot);
    // A claimed task counts towards the milestones, which may now be ready.
    showMilestones();
    forms().callUIRefreshFunctions(true);
}

void DailyTaskPage::claimMilestone(int step) {
    if (!tasks().canShowAccButton(step)) return;
    const KeyValueStore::Hold together;
    const Milestone& milestone = kMilestones[step];
    player().setAccDailyTaskReward(step);
    form_->pay(milestone.currency, milestone.amount);
    if (milestone.event) ZokSDK::trackEvent(milestone.event, "");
    showMilestones();
}

void DailyTaskPage::goToTask(int slot) {
    // A second tap during closing would otherwise start another battle or form.
    if (form_->isClosing()) return;
    form_->close();
    kWaysBySlot[slot]();
}

}  // namespace zok
