/*
 * Edits a text held as UTF-32, so that the caret and the length limit count characters and not
 * bytes. The state is the text, the caret and an unfinished composition; whatever changes them
 * ends in showText(), which builds the visible string, and then in showCaret(), which shifts the
 * label inside the clipping window and draws the caret. A tap inside takes the focus, and while it
 * lasts a listener watches for touches outside. The caret must stay between 0 and the text's size,
 * because new characters and the composition are inserted there.
 */
#include "engine/widget/EditBox.h"

#include <algorithm>

#include "engine/base/Utf8.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/NineSliceSprite.h"
#include "engine/input/EventDispatcher.h"

namespace engine {

namespace {

constexpr float kMargin = 12;  // between the text and the left and right edges
constexpr float kCaretWidth = 2;
constexpr float kBlinkTime = 0.5f;
constexpr char32_t kPasswordSign = 0x2022;
const char* const kBlink = "blink";
constexpr int kBeforeAllOthers = -1;  // priority of a listener

}  // namespace

EditBox* EditBox::create(Size size, const std::string& background, TextureKind kind) {
    EditBox* box = engine::create<EditBox>();
    SpriteFrame* picture = background.empty() ? nullptr : findPicture(background, kind);
    if (picture) {
        box->background_ = NineSliceSprite::createWithSpriteFrame(picture);
        box->addChild(box->background_.get(), -1);
    }
    // Comes after the background is set, so that the background is sized too.
    box->setContentSize(size);
    return box;
}

EditBox::EditBox()
    : window_(ClippingView::create({})),
      label_(Label::create("", 20)),
      placeholder_(Label::create("", 20)),
      caretLine_(DrawNode::create()) {
    setCascadeOpacityEnabled(true);
    window_->setCascadeOpacityEnabled(true);
    window_->setPosition(kMargin, 0);
    addChild(window_.get());
    for (Label* label : {label_.get(), placeholder_.get()}) {
        label->setAnchorPoint({0, 0.5f});
        window_->addChild(label);
    }
    window_->addChild(caretLine_.get());
    caretLine_->setVisible(false);
    setTouchEnabled(true);
}

EditBox::~EditBox() {
    // Must happen in this destructor: once a base destructor runs, onFocusChanged() of this class
    // can no longer be reached, and the listener it removes holds this.
    giveUpFocus();
}

void EditBox::setContentSize(Size size) {
    Widget::setContentSize(size);
    if (background_) {
        background_->setContentSize(size);
        background_->setPosition(size.middle());
    }
    // A box 20 wide would give 20 - 24 = -4, so the width stops at 0.
    const Size window = {std::max(0.0f, size.width - 2 * kMargin), size.height};
    window_->setContentSize(window);
    placeholder_->setPosition(0, size.height / 2);
    showText();
}

// --- text

void EditBox::setText(const std::string& text) {
    text_.clear();
    caret_ = 0;
    composition_.clear();
    for (const char32_t character : fromUtf8(text)) {
        // The input mode and the maximum length are not applied here; characters below the space
        // are dropped, except line breaks.
        if (character >= ' ' || character == '\n') text_ += character;
    }
    moveCaret(text_.size());
}

std::string EditBox::getText() const {
    return toUtf8(text_);
}

void EditBox::setPlaceHolder(const std::string& text) {
    placeholder_->setString(text);
}

void EditBox::setFontSize(float size) {
    label_->setTTFConfig({"", size, 0});
    showText();
}

void EditBox::setFontColor(Color4B color) {
    label_->setTextColor(color);
}

void EditBox::setPlaceholderFontSize(float size) {
    placeholder_->setTTFConfig({"", size, 0});
}

void EditBox::setPlaceholderFontColor(Color4B color) {
    placeholder_->setTextColor(color);
}

void EditBox::setInputFlag(int flag) {
    flag_ = flag;
    showText();
}

// --- writing

bool EditBox::accepts(char32_t character) const {
    // Judges by the text and caret of this moment, so insertText() has to ask anew for each
    // character: with a limit of 5 and 3 characters present, inserting "abcd" adds "ab".
    if (maxLength_ > 0 && text_.size() >= size_t(maxLength_)) return false;
    if (mode_ != kWholeNumber) return character >= ' ' || character == '\n';
    // Nothing goes before a sign.
    if (caret_ == 0 && !text_.empty() && text_[0] == '-') return false;
    // A sign passes only at the very start: "1-2" put into an empty box becomes "12", while "-12"
    // stays whole.
    return (character == '-' && caret_ == 0) || (character >= '0' && character <= '9');
}

void EditBox::insertText(const std::string& text) {
    // The incoming text takes the place of the composition. onFocusChanged() hands over a
    // converted copy of it, so clearing it first loses nothing.
    composition_.clear();
    for (char32_t character : fromUtf8(text)) {
        // Replaced before the test, so that the words of two lines stay apart; in a whole number
        // the space is then refused.
        if (character == '\n' && mode_ != kFreeText) character = ' ';
        if (accepts(character)) text_.insert(caret_++, 1, character);
    }
    showText();
}

void EditBox::setComposition(const std::string& text) {
    // Length and mode are not checked yet; that happens when the finished text goes through
    // insertText().
    composition_ = fromUtf8(text);
    showText();
}

void EditBox::pressKey(Key key) {
    switch (key) {
        case Key::Backspace:
            // The caret is unsigned, so 0 - 1 would wrap round to a huge index.
            if (caret_ > 0) erase(caret_ - 1);
            break;
        case Key::Delete:
            erase(caret_);
            break;
        case Key::Left:
            moveCaret(caret_ > 0 ? caret_ - 1 : 0);
            break;
        case Key::Right:
            // May point past the end; moveCaret() limits it.
            moveCaret(caret_ + 1);
            break;
        case Key::Home:
            moveCaret(0);
            break;
        case Key::End:
            moveCaret(text_.size());
            break;
        case Key::Done:
            giveUpFocus();
            break;
    }
}

void EditBox::erase(size_t character) {
    if (character < text_.size()) text_.erase(character, 1);
    // The caret goes where the character was: Backspace at 3 removes character 2 and leaves the
    // caret at 2. Delete at the end removes nothing.
    moveCaret(character);
}

void EditBox::moveCaret(size_t character) {
    caret_ = std::min(character, text_.size());
    showText();
}

// --- focus

void EditBox::onTouchEnded(Touch* touch, Event* event) {
    if (isPressed() && containsPoint(touch->getLocation())) {
        // The focus comes first, so that moveCaret() already draws the caret.
        takeFocus();
        moveCaret(getCharacterAt(touch->getLocation()));
    }
    Widget::onTouchEnded(touch, event);
}

void EditBox::onFocusChanged(bool focused) {
    // What an input method has not finished was still meant to be there.
    insertText(toUtf8(composition_));
    if (!focused) {
        getEventDispatcher()->removeListener(outside_.get());
        outside_ = nullptr;
        return;
    }
    outside_ = TouchListener::create();
    outside_->onTouchBegan = [this](Touch* touch, Event*) {
        if (!containsPoint(touch->getLocation())) giveUpFocus();
        // Does not claim the touch, so whatever lies under it can still react.
        return false;
    };
    getEventDispatcher()->addListener(outside_.get(), kBeforeAllOthers);
}

void EditBox::onExit() {
    giveUpFocus();
    Widget::onExit();
}

// --- looks

void EditBox::showText() {
    std::u32string shown = text_;
    // Goes into a copy only, so getText() does not return the composition. A caret beyond the end
    // would make insert() throw.
    shown.insert(caret_, composition_);
    // One character is replaced by exactly one other, so the caret's index in the text stays valid
    // in the label's layout.
    for (char32_t& character : shown) {
        if (flag_ == kPassword) {
            character = kPasswordSign;
        } else if (character == '\n') {
            character = ' ';
        }
    }
    label_->setString(toUtf8(shown));
    placeholder_->setVisible(shown.empty());
    showCaret();
}

void EditBox::showCaret() {
    const Size window = window_->getContentSize();
    const TextLayout& layout = label_->getLayout();
    const float begin = layout.getCaret(caret_);
    const float end = layout.getCaret(caret_ + composition_.size());

    // The text moves no further than the caret needs to be seen, and leaves no room on the right.
    const float room = window.width - kCaretWidth;
    // With a window 100 wide the room is 98. A text 150 wide with the caret at its end moves to x
    // = 98 - 150 = -52. If the caret then goes back to 20, x becomes -20, which puts the caret on
    // the left edge.
    float x = std::max(label_->getPositionX(), room - label_->getContentSize().width);
    // The limit of -end is applied last and wins when the window is too narrow for both, so the
    // caret then stands at the left edge.
    x = std::max(std::min({x, 0.0f, room - end}), -end);
    label_->setPosition(x, window.height / 2);

    caretLine_->clear();
    caretLine_->setVisible(hasFocus());
    // Each change starts the blinking over with the caret visible, so it does not vanish while the
    // player types. Without the focus the timer ends here.
    unschedule(kBlink);
    if (!hasFocus()) return;
    const Color4F color(label_->getTextColor());
    const float half = label_->getTTFConfig().size * 0.6f, middle = window.height / 2;
    caretLine_->drawSolidRect({x + end, middle - half}, {x + end + kCaretWidth, middle + half},
                              color);
    // Underlines the composition. The line shares a node with the caret and blinks along with it.
    if (!composition_.empty()) {
        caretLine_->drawSolidRect({x + begin, middle - half}, {x + end, middle - half + 1}, color);
    }
    schedule(
        kBlink, [this](float) { caretLine_->setVisible(!caretLine_->isVisible()); }, kBlinkTime);
}

size_t EditBox::getCharacterAt(Vec2 worldPoint) const {
    const float x = label_->convertToNodeSpace(worldPoint).x;
    const TextLayout& layout = label_->getLayout();
    size_t character = 0;
    // The caret goes to the nearer side of the character hit. With carets at 0, 10 and 20, a tap
    // at 14 gives 1 and one at 16 gives 2; beyond the last middle the result is the text's size.
    while (character < text_.size() &&
           (layout.getCaret(character) + layout.getCaret(character + 1)) / 2 < x) {
        ++character;
    }
    return character;
}

}  // namespace engine
