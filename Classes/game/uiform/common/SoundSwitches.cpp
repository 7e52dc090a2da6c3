/*
 * Ties two check boxes to the sound manager and to the player's stored switches, changing both
 * together. A form that lacks one of the boxes simply goes without that switch.
 */
#include "game/uiform/common/SoundSwitches.h"

#include "core/SoundManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UICheckBox.h"

namespace zok {

namespace {

void bindSwitch(cc::UIBase* form, const char* name, bool isOn, void (*turn)(bool on)) {
    auto* box = form->findChildByName<cc::UICheckBox*>(name);
    if (!box) return;
    // Turned round here and again when the box is read: music that is on gives an unchecked box.
    box->setChecked(!isOn);
    box->changed +=
        [box, turn](cc::UIBase*) { box->postTask([box, turn] { turn(!box->isChecked()); }); };
}

}  // namespace

void bindSoundSwitches(cc::UIBase* form) {
    bindSwitch(form, "or6", player().music(), [](bool on) {
        SoundManager::setMusicCanPlay(on);
        player().setMusic(on);
    });
    bindSwitch(form, "or5", player().sound(), [](bool on) {
        SoundManager::setSoundCanPlay(on);
        player().setSound(on);
    });
}

}  // namespace zok
