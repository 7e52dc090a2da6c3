/*
 * Fills one calendar cell from the sign-in table and shows its day as today's, signed or later.
 * The look is worked out from the calendar each time showState() runs; setSignedState() sets it
 * directly.
 */
#include "game/uiform/modes/SignItem.h"

#include "data/TaskTables.h"
#include "game/uiform/modes/Pictures.h"
#include "player/SignInManager.h"
#include "zokCore/component/MultiLanguageManager.h"

namespace zok {

namespace {

// Used as state numbers of bt1, so the order must match its states.
enum Look { kToday, kSigned, kLater };

Look getLook(int day) {
    const SignInManager& calendar = the<SignInManager>();
    if (day < calendar.getSignInIndex()) return kSigned;
    // With index 5, days 0 to 4 are signed. Day 5 is today's, or a later one if the player has
    // already signed in today.
    return day == calendar.getSignInIndex() && !calendar.hasSignInToday() ? kToday : kLater;
}

std::string getTitle(int day) {
    const std::string number = std::to_string(day + 1);
    const bool isChinese = the<cc::MultiLanguageManager>().getCurrentLanguageTag() == "cn";
    return isChinese ? number + "天" : "Day" + number;
}

}  // namespace

SignItem::SignItem(int day) : day_(day), content_(copyTemplate("signin", "or70")) {
    // Without the template the cell stays empty, and the methods below do nothing.
    if (!content_) return;
    addChild(content_);
    setContentSize(content_->getContentSize());
    content_->runEnterAction();

    const RDSignData& table = the<RDSignData>();
    content_->setText("tb57", getTitle(day));
    content_->setText("tb58", table.getRewardDescription(day));
    content_->setText("amount", table.getRewardNumber(day));
    showPicture(content_, "or71", table.getRewardImage(day));
    // Here bt1 just displays the state; signing in goes through the form's own button.
    content_->allowTaps("bt1", false);
    showState();
}

void SignItem::showState() {
    if (content_) content_->setState("bt1", getLook(day_));
}

void SignItem::setSignedState() {
    if (content_) content_->setState("bt1", kSigned);
}

}  // namespace zok
