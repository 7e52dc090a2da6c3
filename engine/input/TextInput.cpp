/*
 * Keeps the one focused input in a pointer that does not own it, and changes that pointer before
 * telling the input concerned.
 */
#include "engine/input/TextInput.h"

namespace engine {

namespace {

TextInput* focused = nullptr;

}  // namespace

TextInput::~TextInput() {
    // Without onFocusChanged, as the derived part has already gone.
    if (focused == this) focused = nullptr;
}

TextInput* TextInput::getFocused() {
    return focused;
}

void TextInput::takeFocus() {
    if (focused == this) return;
    if (focused) focused->giveUpFocus();
    focused = this;
    onFocusChanged(true);
}

void TextInput::giveUpFocus() {
    if (focused != this) return;
    focused = nullptr;
    onFocusChanged(false);
}

}  // namespace engine
