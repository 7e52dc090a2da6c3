/*
 * Shows the month's ladder and keeps it in step with the kill count. The level is derived:
 * initData() computes it from the kills and stores it, and the show and refresh methods read it
 * from there, so initData() has to run first after each change. Refresh messages drive the later
 * updates, while update() moves the skip pane along with the scrolling list at each frame.
 */
#include "game/uiform/modes/FormBattlePassUI.h"

#include <algorithm>

#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "game/layer/GameManager.h"
#include "game/uiform/modes/BattlePassItem.h"
#include "game/uiform/modes/Pictures.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/ui/UIListView.h"

namespace zok {

namespace {

Node* createSpacer(Size size) {
    Node* spacer = Node::create();
    spacer->setContentSize(size);
    return spacer;
}

// Makes a copy only to measure it; a missing template counts as size zero.
Size sizeOfTemplate(const char* name) {
    const Node* copy = copyTemplate("battlepass", name);
    return copy ? copy->getContentSize() : Size();
}

}  // namespace

// The targets add up from level to level. With targets of 10 and 20, 9 kills give level 0, 10 give
// 1 and 30 give 2, so reaching a sum exactly completes the level.
int FormBattlePassUI::getLevelFor(int kills) {
    int needed = 0;
    for (int level = 0; level < kLevels; ++level) {
        needed += player().getTargetNumByLevel(level);
        if (kills < needed) return level;
    }
    return kLevels;
}

int FormBattlePassUI::getSeason(const std::tm& day) {
    constexpr int kMonthsBeforeFirst = 1483;  // since 1900
    // August 2023 has tm_year 123 and tm_mon 7: 1476 + 7 + 1 - 1483 = 1. January 2024 gives 6.
    return day.tm_year * 12 + day.tm_mon + 1 - kMonthsBeforeFirst;
}

FormBattlePassUI::FormBattlePassUI(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormBattlePassUI::onEnter() {
    CreateT::onEnter();
    initData();
    initUI();
    intListener();
}

void FormBattlePassUI::onExit() {
    broadcastPosted("normalRefreshKillNum");
    broadcastPosted("mainUiRefreshRedPoint");
    CreateT::onExit();
}

void FormBattlePassUI::initData() {
    player().setBattlePassLevel(getLevelFor(player().killEnemyCount()));
}

void FormBattlePassUI::initUI() {
    if (auto* season = findChildByName<cc::UILabelBase*>("tb1")) {
        // Takes the label's own text as the format, so it must come before showSeason() sets the
        // number.
        season->setFormatString(season->getString());
    }
    showSeason();
    showProgress();
    buildList();
    addSkipPane();
    onRefresh(kSkipLevel, [this] { skipLevel(); });
    onRefresh(kRefreshRows, [this] { refreshRows(); });
    onRefresh(BattlePassItem::kClaimed, [this] { refreshRows(); });
    // A new day, maybe of another month.
    onRefresh([this] {
        initData();
        showSeason();
        showProgress();
        refreshRows();
    });
    scheduleUpdate();
}

void FormBattlePassUI::intListener() {
    onTap("or25", [this] { close(); });
}

void FormBattlePassUI::showSeason() {
    constexpr int kClosingDay = 29;
    const std::tm today = engine::Clock::localTime();
    // The 10th leaves 19 days; from the 29th on it stays at 0.
    setText("tb13", std::max(0, kClosingDay - today.tm_mday));
    setText("tb1", getSeason(today));
}

void FormBattlePassUI::showProgress() {
    const int kills = player().killEnemyCount(), target = player().getNexttartgetNum();
    // Without a further target the bar is full, which also avoids a division by zero.
    setBar("or27", target > 0 ? 100.0f * float(kills) / float(target) : 100);
    setText("tb10", Tools::fraction(kills, target));
    setText("tb2", player().battlePassLevel());
}

// The order of the items is fixed: the heading is item 0, then each level adds a spacer and a row,
// and a last spacer leaves room at the bottom. The spacers also tell update() where the skip pane
// belongs.
void FormBattlePassUI::buildList() {
    auto* list = findChildByName<cc::UIListView*>("or7");
    if (!list) return;
    list->pushBackCustomItem(copyTemplate(getFormName(), "or38"));
    for (size_t level = 0; level < kLevels; ++level) {
        spacers_[level] = createSpacer({Director::get().getVisibleSize().width, 1});
        rows_[level] = BattlePassItem::create(int(level));
        list->pushBackCustomItem(spacers_[level]);
        list->pushBackCustomItem(rows_[level]);
    }
    list->pushBackCustomItem(
        createSpacer({sizeOfTemplate("or24").width,
                      sizeOfTemplate("or33").height + battleClock().offset.height}));
    list->doSetAllChildDetectVisble();

    const int level = player().battlePassLevel();
    // The row of a level is item 2 * level + 2, so level 3 is item 8. With the ladder complete
    // there is no row to jump to.
    if (level < kLevels) list->jumpToItem(2 * level + 2, {0.5f, 0.5f}, {0.5f, 0.5f});
}

void FormBattlePassUI::addSkipPane() {
    // update() uses these nodes unchecked, so without them there is no pane. The spacers are null
    // when buildList() found no list.
    if (!findChildByName("or1") || !findChildByName("or3") || !spacers_.front()) return;
    skipPane_ = copyTemplate(getFormName(), "or21");
    if (!skipPane_) return;
    addTo("or1", skipPane_);
    skipPane_->onTap("or32", [] { popUp("50zuannext"); });
    // Places the pane at once instead of leaving it at its default position until the next frame.
    update(0);
}

// The spacer scrolls with the list but the pane hangs in "or1", so its place is converted through
// world space each time. At the last level there is no spacer left to follow, and the pane hides.
void FormBattlePassUI::update(float) {
    if (!skipPane_) return;
    const auto showPane = [this](bool shown) {
        skipPane_->setVisible(shown);
        // Taps are switched together with the visibility, so that a hidden pane does not sell
        // anything.
        skipPane_->allowTaps("or32", shown);
    };
    const auto level = size_t(player().battlePassLevel());
    if (level >= kLevels) return showPane(false);

    const Node* holder = skipPane_->getParent();
    const Node* spacer = spacers_[level];
    const Node* band = findChildByName("or3");
    const Vec2 place = holder->convertToNodeSpace(
        spacer->convertToWorldSpace({spacer->getContentSize().width / 2, 0}));
    const float bandY = holder->convertToNodeSpace(band->convertToWorldSpace({})).y;
    const float room = (band->getContentSize().height - skipPane_->getContentSize().height) / 2;
    // Half the difference in height is the margin: a band of 300 and a pane of 100 give 100, and
    // the pane shows only when the spacer lies at least that far below the band's lower edge.
    showPane(place.y <= bandY - room);
    skipPane_->setPosition(place);
}

void FormBattlePassUI::refreshRows() {
    for (BattlePassItem* row : rows_) {
        if (row) row->initState();
    }
}

// Writes the kill count and not the level; initData() then derives the level from it, before the
// bar and the rows read it.
void FormBattlePassUI::skipLevel() {
    player().setKillEnemyCount(player().getRestnumOfNextTargerNum());
    initData();
    showProgress();
    refreshRows();
}

}  // namespace zok
