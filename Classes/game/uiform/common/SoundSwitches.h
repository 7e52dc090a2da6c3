#pragma once

namespace cc {
class UIBase;
}

namespace zok {

// The form's check boxes "or6" and "or5" show and change the player's switches for music and for
// effects. Checked means silence.
void bindSoundSwitches(cc::UIBase* form);

}  // namespace zok
