/*
 * Keeps one piece of content, such as a label, at a place in the control's box and hands the label
 * translated text. A subclass gives its label over through setBaseLabel and only then sets anchor
 * and text, since the setters skip content that is not there yet. A new size goes through the
 * subclass's fitContent and then placeContent, while a new anchor needs no fitting.
 */
#include "zokCore/component/ui/UILabelBase.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/text/Label.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

using engine::TextHAlignment;
using engine::TextVAlignment;

// By anchor type.
constexpr struct {
    TextHAlignment horizontal;
    TextVAlignment vertical;
} kPlaces[] = {
    {TextHAlignment::Center, TextVAlignment::Center},
    {TextHAlignment::Left, TextVAlignment::Top},
    {TextHAlignment::Left, TextVAlignment::Bottom},
    {TextHAlignment::Right, TextVAlignment::Top},
    {TextHAlignment::Right, TextVAlignment::Bottom},
    {TextHAlignment::Center, TextVAlignment::Top},
    {TextHAlignment::Center, TextVAlignment::Bottom},
    {TextHAlignment::Left, TextVAlignment::Center},
    {TextHAlignment::Right, TextVAlignment::Center},
};

}  // namespace

// --- text

void UILabelBase::setString(const std::string& text) {
    if (label_) label_->setString(translate(text));
}

void UILabelBase::setString(int number) {
    setString(formatNumber(number));
}

std::string UILabelBase::getString() const {
    return label_ ? label_->getString() : "";
}

const std::string& UILabelBase::translate(const std::string& text) {
    return MultiLanguageManager::getInstance().getString(text, MultiLanguageManager::kUI, true);
}

std::string UILabelBase::formatNumber(int number) const {
    return engine::insertNumber(format_, number);
}

void UILabelBase::setLooks(engine::Label* label, const UIControlValues& values) {
    const auto isOn = [&](const char* field) { return values.getInt(field) == 1; };
    const auto length = [&](const char* field) { return static_cast<float>(values.getInt(field)); };
    label->setItalic(isOn("italic"));
    if (isOn("shadow")) {
        label->enableShadow(values.getColor("shadowColour"), {length("shadowX"), length("shadowY")},
                            length("shadowBlur"));
    }
    label->setUnderline(isOn("underline"));
    // The line below the text wins over the one through it when the layout asks for both.
    label->setStrikethrough(isOn("strikeThrough") && !isOn("underline"));
    label->setAdditionalKerning(values.getFloat("kerning"));
    label->setLineSpacing(values.getFloat("lineSpacing"));
}

// --- place

Size UILabelBase::getInnerLabelContentSize() const {
    return label_ ? label_->getContentSize() : Size();
}

void UILabelBase::setBaseLabel(engine::Label* label) {
    label_ = label;
    // A null label adds no content; setting a text then does nothing and getString gives an empty
    // one.
    if (label) setContent(label);
}

void UILabelBase::setContent(Node* content) {
    content_ = content;
    addChild(content);
}

void UILabelBase::setContentSize(Size size) {
    CreateT::setContentSize(size);
    if (!content_) return;
    fitContent(size);
    placeContent();
}

void UILabelBase::setAnchorType(int type) {
    // The type is kept even without content. One outside the table counts as the middle.
    place_ = engine::hasIndex(kPlaces, type) ? type : kCenter;
    if (!content_) return;
    if (label_) label_->setAlignment(kPlaces[place_].horizontal, kPlaces[place_].vertical);
    placeContent();
}

void UILabelBase::placeContent() {
    // Alignments numbered 0, 1 and 2 become shares of 0, 0.5 and 1; the vertical one is turned
    // round because y grows upwards. The anchor point takes the same share, so a text that grows
    // keeps its edge. A horizontal share of 1 in a box 200 wide gives x = 200 * 0.5 = 100, the
    // right edge as counted from the middle.
    const Vec2 share(static_cast<float>(kPlaces[place_].horizontal) / 2,
                     1 - static_cast<float>(kPlaces[place_].vertical) / 2);
    const Size box = getContentSize();
    content_->setAnchorPoint(share);
    content_->setPosition(box.width * (share.x - 0.5f), box.height * (share.y - 0.5f));
}

}  // namespace cc
