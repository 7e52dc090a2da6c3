#pragma once

#include <string>

namespace engine {

// Something that the player writes in. One at a time has the focus; the platform then offers its
// keyboard, and brings what is typed here instead of to the game.
class TextInput {
public:
    enum class Key { Backspace, Delete, Left, Right, Home, End, Done };

    // Null when nobody writes.
    static TextInput* getFocused();

    // Takes the focus from whoever has it.
    void takeFocus();
    void giveUpFocus();
    bool hasFocus() const { return getFocused() == this; }

    // Typed or pasted; UTF-8.
    virtual void insertText(const std::string& text) = 0;
    // What an input method is still putting together. Empty when it has finished or given up.
    virtual void setComposition(const std::string& text) = 0;
    virtual void pressKey(Key key) = 0;

protected:
    TextInput() = default;
    ~TextInput();

    virtual void onFocusChanged(bool focused) = 0;
};

}  // namespace engine
