/*
 * Lists the star rewards with the highest index on top, and pays one when its button is tapped.
 * onEnter() builds the rows from the reward table and the player's stars, and each row is shown as
 * locked, claimable or taken. A claim changes its row in place and does not rebuild the list. The
 * list is scrolled to one focus row and the "focus" control is laid on its button before any
 * lesson starts.
 */
#include "game/uiform/modes/FormStarReward.h"

#include "core/gameStateM.h"
#include "data/RDStarRewardData.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Moves.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/FlowingLight.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/map/MapProgress.h"
#include "game/uiform/modes/Pictures.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/teach/TeachManager.h"
#include "zokCore/component/ui/UIListView.h"

namespace zok {

namespace {

// The values go to setState() as they are, so their order must match the states of the claim
// buttons.
enum ButtonLook { kClaimable, kTaken, kLocked };
// What this form teaches, and the lesson of the map that leads to it.
constexpr struct { int level, wayHere, tutorial; } kLessons[] = {{8, 12, 13}, {13, 14, 15}};
// Of a highlighted row, and of the others.
constexpr const char* kClaimButtons[] = {"bt2", "bt3"};

RDStarRewardData& rewards() {
    return the<RDStarRewardData>();
}

bool isReached(int reward) {
    return rewards().at(reward).stars <= money().stars();
}

bool canClaim(int reward) {
    return isReached(reward) && !rewards().getStarRewardIsGet(reward);
}

// The lowest that can be claimed; else the next one, or the last when there is none.
int findFocus() {
    for (int reward = 0; reward < rewards().count(); ++reward) {
        if (canClaim(reward)) return reward;
    }
    return StarProgress::at(money().stars()).reward;
}

// Both buttons get the look, though createRow() shows just one of them per row.
void showButtons(cc::UIBase* row, ButtonLook look) {
    for (const char* button : kClaimButtons) {
        row->setState(button, look);
        row->allowTaps(button, look == kClaimable);
    }
}

// Only right after the win that has opened the level.
void teachAtLevel(int level, int tutorial) {
    if (lastResult().level == level && player().topLevel() == level) showTutorialOnce(tutorial);
}

}  // namespace

FormStarReward::FormStarReward(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormStarReward::onEnter() {
    CreateT::onEnter();
    onTap("bt1", [this] {
        close();
        // Level 13 teaches twice: tutorial 15 on entering, from kLessons, and 16 on leaving by
        // this button.
        teachAtLevel(13, 16);
    });
    // Must come before the lessons, because it puts their target in place.
    buildList();
    for (const auto& [level, wayHere, tutorial] : kLessons) {
        // At top level 8 this marks lesson 12 as taught, even when the last battle was on another
        // level. Tutorial 13 also needs that battle to have been level 8.
        if (player().topLevel() == level) player().setIsLevelTeached(wayHere);
        teachAtLevel(level, tutorial);
    }
    scheduleUpdate();
}

// The hand would go on pointing at a reward that has moved away.
void FormStarReward::update(float) {
    if (auto* list = findChildByName<cc::UIListView*>("or5")) {
        // Set on each update, so scrolling comes back by itself once no tutorial is running.
        list->getListView()->setTouchEnabled(!tutorials().isRunning());
    }
}

void FormStarReward::onExit() {
    broadcastPosted("UpgradeStarInfo");
    broadcastPosted("mainUiRefreshRedPoint");
    CreateT::onExit();
}

void FormStarReward::buildList() {
    auto* list = findChildByName<cc::UIListView*>("or5");
    if (!list) return;
    // An empty item as large as a row, at both ends of the list, gives the first and last rows
    // room to be scrolled to the middle. Without the template it has no size.
    const auto addSpacer = [this, list] {
        const Node* model = forms().createUIControlByName<UIBase*>(getFormName(), "or7", false);
        Node* spacer = Node::create();
        if (model) spacer->setContentSize(model->getContentSize());
        list->pushBackCustomItem(spacer);
    };

    const int focus = findFocus();
    UIBase* focusRow = nullptr;
    addSpacer();
    // Runs downwards so that the highest reward is added first and stands at the top.
    for (int reward = rewards().count() - 1; reward >= 0; --reward) {
        UIBase* row = createRow(reward);
        list->pushBackCustomItem(row);
        if (reward == focus) focusRow = row;
    }
    addSpacer();
    list->doSetAllChildDetectVisble();
    // The spacer is item 0, so reward r is item count - r. Of 10 rewards, reward 9 is item 1 and
    // reward 3 is item 7.
    list->jumpToItem(rewards().count() - focus, {0.5f, 0.5f}, {0.5f, 0.5f});
    // Follows the jump, because the mark takes the place that the button has on the screen at that
    // moment.
    markFocus(focusRow);
}

cc::UIBase* FormStarReward::createRow(int reward) {
    UIBase* row = copyTemplate(getFormName(), "or7");
    if (!row) return nullptr;
    row->runEnterAction();

    const StarReward& data = rewards().at(reward);
    row->setText("tb3", money().stars());
    row->setText("tb4", data.stars);
    row->setText("tb5", data.stars);
    row->setText("tb6", data.text1);
    row->setText("tb7", data.text2);
    // A single item shows no number.
    row->setText("amount", data.count > 1 ? std::to_string(data.count) : "");
    showPicture(row, "or15", data.icon);
    // hasSecondLabel chooses between two sets of controls, one with bt2 and one with bt3. Both
    // star labels were filled above, so either set can be shown.
    for (const char* control : {"tb4", "or10", "bt2"}) row->show(control, data.hasSecondLabel);
    for (const char* control : {"tb5", "bt3"}) row->show(control, !data.hasSecondLabel);
    row->hide("or11");

    for (const char* button : kClaimButtons) {
        row->onTap(button, [this, row, reward] { claim(row, reward); });
    }
    for (const char* button : {"or19", "or20"}) {
        row->onTap(button, [row] { row->show("or22", !row->isShown("or22")); });
    }

    // Full or empty at first; showLocked() then corrects the bar of the one reward that the stars
    // are filling now.
    row->setBar("or8", isReached(reward) ? 100 : 0);
    row->setState("or18", isReached(reward) ? 1 : 0);
    if (!isReached(reward)) {
        showLocked(row, reward);
    } else {
        canClaim(reward) ? showClaimable(row) : showTaken(row);
    }
    return row;
}

void FormStarReward::showLocked(UIBase* row, int reward) {
    showButtons(row, kLocked);
    row->show("or19");
    row->show("or20");
    const StarProgress next = StarProgress::at(money().stars());
    // Other locked rows keep the empty bar and the hidden marker that createRow() gave them.
    if (reward != next.reward) return;

    row->setBar("or8", next.percent);
    if (UIBase* marker = row->findChildByName("or11")) {
        marker->setVisible(true);
        // Counted from the middle of the row: 0 percent puts the marker half a row below it, 100
        // percent half a row above.
        marker->setPositionY((next.percent / 100 - 0.5f) * row->getContentSize().height);
    }
}

void FormStarReward::showClaimable(UIBase* row) {
    constexpr float kRestSeconds = 3, kHopSeconds = 0.8f, kHopHeight = 10;
    showButtons(row, kClaimable);
    for (const char* button : kClaimButtons) showFlowingLight(row, button, this);
    if (UIBase* icon = row->findChildByName("or21")) {
        // The jump has no sideways or upward way of its own, so the icon lands where it started
        // and the cycle of 3 seconds' rest and 0.8 seconds' hop can repeat without drifting.
        JumpBy* hop = JumpBy::create(kHopSeconds, {}, kHopHeight, 1);
        icon->runAction(RepeatForever::create(
            Sequence::create({DelayTime::create(kRestSeconds), Ease::out(hop, Curve::Bounce)})));
    }
}

void FormStarReward::showTaken(UIBase* row) {
    showButtons(row, kTaken);
    row->show("or13");
    row->show("or14");
    row->hide("or18");
}

void FormStarReward::claim(UIBase* row, int reward) {
    // Asked again at the tap, since the row's look dates from when it was built. A reward already
    // taken is not paid a second time.
    if (!canClaim(reward)) return;
    showTaken(row);
    // Rows that are built as taken do without this step and the next: the light and the hop come
    // from showClaimable().
    for (const char* button : kClaimButtons) setShader(row, button, "shader/gray_original.fsh");
    if (UIBase* icon = row->findChildByName("or21")) {
        icon->stopAllActions();
        // Stopping in the middle of a hop would leave the icon in the air.
        icon->setPosition(icon->getDesignPosition());
    }

    // Spans the mark and the payment, which follow each other to the end of the method.
    const KeyValueStore::Hold together;
    rewards().setStarRewardIsGet(reward);
    rewards().getRewardById(reward);
}

void FormStarReward::markFocus(UIBase* row) {
    UIBase* mark = findChildByName("focus");
    // bt2 gives the position even in rows that show bt3.
    const Node* button = row ? row->findChildByName(kClaimButtons[0]) : nullptr;
    if (!mark || !button) return;
    // The mark and the button have different parents, so the place goes through world coordinates.
    mark->setDesignPosition(mark->getParent()->convertToNodeSpace(button->convertToWorldSpace({})));
}

}  // namespace zok
