#pragma once

#include "engine/input/TextInput.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"

namespace engine {

class ClippingView;
class DrawNode;

// A line that the player writes in. A tap inside begins, a tap elsewhere or the Enter key ends; a
// text that is too long for the box moves along with the caret.
class EditBox : public Widget, public TextInput {
public:
    enum InputMode { kFreeText = 0, kSingleLine = 1, kWholeNumber = 2 };
    enum InputFlag { kPlain = 0, kPassword = 1 };

    // The background is a nine-slice picture; without it the box shows only its text.
    static EditBox* create(Size size, const std::string& background,
                           TextureKind kind = TextureKind::File);
    EditBox();
    ~EditBox() override;

    // UTF-8.
    void setText(const std::string& text);
    std::string getText() const;
    // Shown while there is no text.
    void setPlaceHolder(const std::string& text);

    void setFontSize(float size);
    void setFontColor(Color4B color);
    void setPlaceholderFontSize(float size);
    void setPlaceholderFontColor(Color4B color);

    // In characters, for what the player types; 0 for no limit.
    void setMaxLength(int length) { maxLength_ = length; }
    // Numbers as the editors have them. Only a free text keeps pasted line breaks.
    void setInputMode(int mode) { mode_ = mode; }
    void setInputFlag(int flag);
    void setReturnType(int type) { returnType_ = type; }

    void setContentSize(Size size) override;
    void onExit() override;

    void insertText(const std::string& text) override;
    void setComposition(const std::string& text) override;
    void pressKey(Key key) override;

protected:
    void onTouchEnded(Touch* touch, Event* event) override;
    void onFocusChanged(bool focused) override;

private:
    bool accepts(char32_t character) const;
    void erase(size_t character);
    void moveCaret(size_t character);
    size_t getCharacterAt(Vec2 worldPoint) const;
    void showText();
    void showCaret();

    std::u32string text_;
    std::u32string composition_;  // shown at the caret, not yet part of the text
    size_t caret_ = 0;            // the character before which the next one is put
    int maxLength_ = 0;
    int mode_ = kFreeText;
    int flag_ = kPlain;
    int returnType_ = 0;

    RefPtr<Node> background_;
    RefPtr<ClippingView> window_;
    RefPtr<Label> label_;
    RefPtr<Label> placeholder_;
    RefPtr<DrawNode> caretLine_;
    RefPtr<TouchListener> outside_;  // while the box has the focus
};

}  // namespace engine
