/*
 * Shows a list of goods one entry at a time, each with its icon, name, count and description.
 * popUpWith opens the form and hands it the list; setGoodsData copies that list, binds the button
 * and shows the first entry. From then on each accepted tap runs next, which moves index_ on and
 * calls showEntry, until the index passes the end and the form closes. busy_ is set as an entry
 * starts and cleared by a timer, and taps in between are dropped.
 */
#include "game/uiform/store/FormNewGetItems.h"

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr float kDelay = 0.2f;
constexpr float kIconFade = 0.4f;
constexpr float kLongFade = 0.3f;
constexpr float kShortFade = 0.12f;
constexpr float kGlowFade = 0.33f;

// Fades the control in on its way from its place in the layout.
void slide(
    cc::UIBase* control, float seconds, FiniteTimeAction* way,
    std::function<void()> whenThere = [] {}) {
    // A control that the layout lacks is skipped, and its whenThere is then not run either.
    if (!control) return;
    control->setOpacity(0);
    // The ways are MoveBy, which count from where the control stands. Without this reset each
    // entry would begin where the last one ended, for the icon 45 points lower each time.
    control->setPosition(control->getDesignPosition());
    control->runAction(
        Sequence::create({DelayTime::create(kDelay), Spawn::create({FadeIn::create(seconds), way}),
                          CallFunc::create(std::move(whenThere))}));
}

MoveBy* rise(float seconds, float points) {
    return MoveBy::create(seconds, Vec2(0, points));
}

}  // namespace

void FormNewGetItems::popUpWith(const std::vector<ShowGoodsData>& list) {
    if (auto* form = popUp<FormNewGetItems>("get_ban")) form->setGoodsData(list);
}

FormNewGetItems::FormNewGetItems(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormNewGetItems::setGoodsData(const std::vector<ShowGoodsData>& list) {
    // The copy must be there before onInit, because showEntry reads list_ at once.
    list_ = list;
    onInit();
}

void FormNewGetItems::onInit() {
    onTap("bt1", [this] { next(); });
    showEntry();
}

void FormNewGetItems::next() {
    if (busy_) return;
    ++index_;
    showEntry();
}

void FormNewGetItems::showEntry() {
    // Set before the check for the end, so that once the form is closing further taps do nothing.
    // With two entries the second tap makes index_ 2 and ends up here.
    busy_ = true;
    if (index_ >= list_.size()) return close();

    const auto& [goods, count] = list_[index_];
    showIcon(goods.iconAniId);
    setText("tb2", goods.name);
    setText("tb3", "x" + std::to_string(count));
    setText("tb4", goods.description);
    slideIn();
}

void FormNewGetItems::showIcon(const std::vector<int>& icon) {
    if (icon_) icon_->removeFromParent();
    // An icon needs exactly two numbers and a slot to stand in. Otherwise icon_ becomes null, so
    // the next entry does not remove the old one a second time.
    const bool hasIcon = icon.size() == 2 && findChildByName("or4");
    icon_ = hasIcon ? cc::AniPlayer::create(cc::AnimationID{icon[0], icon[1]}) : nullptr;
    addTo("or4", icon_);
}

void FormNewGetItems::slideIn() {
    constexpr int kGlowTag = 1;
    UIBase* glow = findChildByName("or3");
    if (glow) {
        // A fade still running from the entry before would raise the opacity again after it is set
        // to 0. The tag ends that fade alone and leaves other actions of the glow running.
        glow->stopActionByTag(kGlowTag);
        glow->setOpacity(0);
    }
    // The player may go on before the icon of the last entry has landed.
    UIBase* icon = findChildByName("or4");
    // Taps are let in after 0.2 + 0.3 = 0.5 seconds, but the icon needs 0.2 + 0.4 = 0.6. Stopping
    // it here also drops its pending callback, which would light the glow too early for the new
    // entry.
    if (icon) icon->stopAllActions();

    slide(icon, kIconFade, Ease::out(rise(kIconFade, -45), Curve::Bounce), [glow] {
        if (!glow) return;
        Action* fade = FadeIn::create(kGlowFade);
        fade->setTag(kGlowTag);
        glow->runAction(fade);
    });
    slide(findChildByName("tb1"), kLongFade, rise(kLongFade, 120));
    slide(findChildByName("or5"), kShortFade, rise(kShortFade, 90));
    slide(findChildByName("tb3"), kShortFade, rise(kShortFade, -90));
    slide(findChildByName("tb4"), kLongFade, rise(kLongFade, -120));
    // The wait covers the delay and the longest of the text slides, not the icon's.
    after(kDelay + kLongFade, [this] { busy_ = false; });
}

}  // namespace zok
