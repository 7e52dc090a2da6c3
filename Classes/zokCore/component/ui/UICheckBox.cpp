/*
 * Keeps an on/off state and shows it by making the right ones of up to three animation players
 * visible. Clicks and calls from code meet in the three-argument `setChecked()`, which stores the
 * state, updates the look, tells `changed` and then runs the action for the change. While that
 * action runs, new touches are refused. The players hang in the middle of the touch rectangle and
 * are centred again whenever size, anchor or animation changes.
 */
#include "zokCore/component/ui/UICheckBox.h"

#include "core/SoundManager.h"
#include "engine/base/MainThread.h"
#include "engine/input/Event.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

// Of the actions with which a box answers a change. It takes no touches meanwhile.
constexpr int kChangeActionTag = 102;

}  // namespace

UICheckBox::UICheckBox(const std::string& formName, const std::string& elementName,
                       const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    addPlayer(kOff, createLayoutPlayer(UIEditorData::kAnimation));
    addPlayer(kOn, createLayoutPlayer(UIEditorData::kSecondAnimation));
    addPlayer(kDisabled, createLayoutPlayer(UIEditorData::kThirdAnimation));

    const UIControlValues values(record);
    overlay_ = values.getInt("displayMode") == 1;
    checkAction_ = values.getInt("checkAction");
    uncheckAction_ = values.getInt("uncheckAction");
    // Forced, so that `show()` runs even for a box that starts off; before it, all players would
    // be visible. They must have been added by now.
    setCheckedForce(values.getInt("checked") == 1);
    setEnableUserTouch(values.getInt("touchEnabled") == 1);
    setAnchorType(values.getInt("anchor"));
    listenToTouches(kTouchOneByOne, false);
}

void UICheckBox::addPlayer(Look look, AniPlayer* player) {
    players_[look] = player;
    // The look is also the depth: on (1) is drawn over off (0), as the overlay mode needs. A
    // layout without this animation leaves the slot null.
    if (player) addChild(player, look);
}

void UICheckBox::setAnimationID(const AnimationID& id, int which) {
    if (which != kOff && which != kOn) return;
    if (AniPlayer* old = players_[size_t(which)]) {
        // Not removed at once, because its own function may have called this.
        old->setVisible(false);
        // The reference keeps the old player alive until the task has run, as its slot is about to
        // be overwritten.
        postTask([old = RefPtr<AniPlayer>(old)] { old->removeFromParent(); });
    }
    AnimationID looping = id;
    looping.state = AniPlayState::Loop;
    addPlayer(Look(which), AniPlayer::create(looping));
    // The new player has neither place nor visibility of its own yet, so both calls are needed.
    centerPlayers();
    show();
}

// --- state

void UICheckBox::setChecked(bool checked) {
    if (checked != checked_) setChecked(checked, false, false);
}

void UICheckBox::setCheckedWithoutChangeCallFunc(bool checked) {
    if (checked != checked_) setChecked(checked, false, true);
}

void UICheckBox::setChecked(bool checked, bool, bool silent) {
    if (!selectable_) return;
    // State and look are set before `changed` is told, so listeners already see the new state. A
    // silent change still runs its action.
    checked_ = checked;
    show();
    if (!silent) changed(this);
    runGameAction(checked ? checkAction_ : uncheckAction_, kChangeActionTag);
}

void UICheckBox::setSelect(bool selectable) {
    selectable_ = selectable;
    show();
}

void UICheckBox::show() {
    // In the order of `Look`. A usable box that is on gives false, true, false; with the overlay
    // it gives true, true, false.
    const bool seen[] = {selectable_ && (overlay_ || !checked_), selectable_ && checked_,
                         !selectable_};
    for (size_t i = 0; i < players_.size(); ++i) {
        if (players_[i]) players_[i]->setVisible(seen[i]);
    }
}

// --- place

void UICheckBox::setContentSize(Size size) {
    // The size goes first, because `centerPlayers()` reads the touch rectangle.
    CreateT::setContentSize(size);
    centerPlayers();
}

void UICheckBox::setAnchorType(int type) {
    moveAnchorTo(type);
    centerPlayers();
}

void UICheckBox::centerPlayers() {
    const Rect& area = getTouchRect();
    for (AniPlayer* player : players_) {
        if (player) player->setPosition(area.midX(), area.midY());
    }
}

// --- touches

bool UICheckBox::onTouchBegan(Touch* touch) {
    if (!selectable_ || getActionByTag(kChangeActionTag)) return false;
    if (!canBeTouched() || !isTouchedBy(touch) || !isPressAllowed(touch)) return false;
    press(touch);
    call(touchEnter_);
    return true;
}

void UICheckBox::onTouchEnded(Touch* touch) {
    if (!isClickedBy(touch)) return onTouchCancelled(touch);
    blockPresses();
    if (std::exchange(pressed_, false)) call(touchEnd_);
    // A radio box that is on stays on: the click was told to the touch-end function, but nothing
    // changes and no sound plays.
    if (mode_ != kToggle && checked_) return;
    setCheckedForce(!checked_);
    // After the work that the change has posted: the box may have switched the sounds on.
    engine::postToMainThread([] { ::SoundManager::playSound(::SoundManager::kClick); });
}

void UICheckBox::onTouchCancelled(Touch*) {
    pressed_ = false;
    call(touchCancel_);
}

}  // namespace cc
