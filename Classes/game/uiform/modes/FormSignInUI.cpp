/*
 * Builds the calendar in rows of four cells and pays the day's reward when the player signs in.
 * The constructor builds the cells once; refresh() later changes just the buttons and the look of
 * the cells. signIn() takes the day's index, marks the day as signed, and then pays, announces and
 * reports the reward. Cells, rewards and the calendar share an index that starts at 0.
 */
#include "game/uiform/modes/FormSignInUI.h"

#include <algorithm>
#include <iterator>

#include "data/RDEndlessBoxData.h"
#include "data/RDGoodsData.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/modes/Pictures.h"
#include "game/uiform/modes/SignItem.h"
#include "game/uiform/store/FormNewGetItems.h"
#include "player/GameData.h"
#include "player/SignInManager.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kDaysInRow = 4;
constexpr int kSignInTutorial = 5;

// The sheet "sign-in" shows them.
constexpr EndlessBox::Reward kRewards[] = {
    {kCoinGoods, 500},   {ticketGoods(3), 1}, {kFireGoods, 1},    {kCoinGoods, 2000},   // 1 to 4
    {kJewelGoods, 1},    {ticketGoods(4), 1}, {kShieldGoods, 1},  {kBombGoods, 1},      // 5 to 8
    {kCoinGoods, 2500},  {kFullFireGoods, 1}, {kJewelGoods, 1},   {kLifeGoods, 1},      // 9 to 12
    {ticketGoods(5), 1}, {kCoinGoods, 3000},  {kFireGoods, 2},    {ticketGoods(6), 1},  // 13 to 16
    {kJewelGoods, 2},    {kShieldGoods, 2},   {kCoinGoods, 3500}, {kBombGoods, 2},      // 17 to 20
    {ticketGoods(7), 1}, {kLifeGoods, 2},     {kCoinGoods, 4000}, {kFullFireGoods, 2},  // 21 to 24
    {kJewelGoods, 2},    {ticketGoods(8), 1}, {kCoinGoods, 5000}, {ticketGoods(9), 1},  // 25 to 28
};
// Cells and rewards have the same length, so the one range check in signIn() covers both.
static_assert(std::size(kRewards) == kSignInDays);

SignInManager& calendar() {
    return the<SignInManager>();
}

// Days count from 1 here. Each is reported once, whatever the round of the calendar.
void report(int day) {
    if (player().getSignIsTrack(day)) return;
    // Marked before the level is checked: a day signed at top level 1 sends nothing, yet counts as
    // reported.
    player().setSignIsTrack(day);
    if (player().topLevel() <= 1) return;
    ZokSDK::trackEvent("sign_in_" + std::to_string(day) + "th_day",
                       "level, highest_level_" + std::to_string(player().topLevel()));
}

}  // namespace

FormSignInUI::FormSignInUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    player().skipSignInPopup = false;
    buildCalendar();
    showButtons();
    onTapPosted("or30", [this] { signIn(); });
    onTap("or31", [this] { close(); });
    closeOnBackKey();
    onRefresh([this] { refresh(); });
    showTutorialOnce(kSignInTutorial);
}

void FormSignInUI::buildCalendar() {
    auto* list = findChildByName<cc::UIListView*>("or36");
    if (!list) return;
    for (int first = 0; first < kSignInDays; first += kDaysInRow) {
        auto* row = dynamic_cast<cc::UIFlowLayoutPanel*>(copyTemplate(getFormName(), "or74"));
        // Cells not built by now stay null, which refresh() and signIn() check for.
        if (!row) return;
        // The inner limit keeps a last row that is not full from running past the final day. With
        // 28 days there are seven full rows.
        for (int day = first; day < std::min(first + kDaysInRow, kSignInDays); ++day) {
            SignItem*& cell = cells_[size_t(day)] = SignItem::create(day);
            row->pushBack(cell);
        }
        list->pushBackCustomItem(row);
    }
    const int signedDays = calendar().getSignInIndex();
    // The list opens at the top with up to 8 signed days, in the middle with 9 to 16, and at the
    // end beyond that.
    list->jumpToPercent(signedDays <= 8 ? 0 : signedDays <= 16 ? 50 : 100);
}

void FormSignInUI::showButtons() {
    show("or30", !calendar().hasSignInToday());
    show("or31", calendar().hasSignInToday());
}

// A new day may have begun behind the open calendar.
void FormSignInUI::refresh() {
    showButtons();
    for (SignItem* cell : cells_) {
        if (cell) cell->showState();
    }
}

void FormSignInUI::signIn() {
    // A second call on the same day ends here, before anything is paid.
    if (calendar().hasSignInToday()) return;
    // Lives until the method returns, so it spans both the mark of the day and the payment.
    const KeyValueStore::Hold together;
    // Taken before signInToday(), so that the cell, the reward and the report all use the index
    // from before the signing.
    const auto day = size_t(calendar().getSignInIndex());
    calendar().signInToday();
    showButtons();
    // Beyond the table the sign-in itself has been made, but there is no reward, pop-up or report.
    if (day >= kSignInDays) return;

    if (cells_[day]) cells_[day]->setSignedState();
    const auto [goods, amount] = kRewards[day];
    the<RDEndlessBoxData>().setGoodsCount(goods, amount);
    FormNewGetItems::popUpWith({{the<RDGoodsData>().getGoodsDataById(goods), amount}});
    // The report counts from 1, so index 0 is sent as day 1.
    report(int(day) + 1);
}

}  // namespace zok
