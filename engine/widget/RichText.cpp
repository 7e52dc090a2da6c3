#include "engine/widget/RichText.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "engine/base/Utf8.h"
#include "engine/service/Device.h"
#include "engine/text/Label.h"
#include "engine/text/LineBreaker.h"

namespace engine {

namespace {

// Lines are broken around a picture as around a Chinese character.
constexpr char32_t kPicture = 0x4E00;
// A finger that has gone further has moved the list in which the text stands.
constexpr float kTapEnds = 20;

Label* write(const std::string& text, const RichStyle& style) {
    Label* label = Label::createWithTTF({style.face, style.size, 0}, text);
    label->setTextColor(style.color);
    label->setBold(style.bold);
    label->setItalic(style.italic);
    label->setUnderline(style.underline);
    label->setStrikethrough(style.strikethrough);
    if (style.outlineWidth > 0) label->enableOutline(style.outlineColor, style.outlineWidth);
    if (style.glowColor.a > 0) label->enableGlow(style.glowColor);
    if (style.shadowColor.a > 0) {
        label->enableShadow(style.shadowColor, style.shadowOffset, style.shadowBlur);
    }
    return label;
}

}  // namespace

// What stands in one line. Places count from its beginning and its base line.
struct RichText::Line {
    struct Part {
        Node* node;
        Vec2 corner;
        const std::string* link;
    };
    std::vector<Part> parts;
    float above = 0, below = 0;

    void add(Node* node, Vec2 corner, const RichElement& element) {
        parts.push_back({node, corner, &element.style.link});
        reach(node->getBoundingBox().size.height, corner.y);
    }
    void reach(float height, float bottom) {
        below = std::max(below, -bottom);
        above = std::max(above, bottom + height);
    }
};

RichText* RichText::create(const std::string& markup) {
    RichText* text = engine::create<RichText>();
    text->initWithXML(markup);
    return text;
}

RichText::RichText() {
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
}

void RichText::setFontColor(const std::string& color) {
    outside_.color = parseMarkupColor(color).value_or(outside_.color);
}

// --- content

void RichText::initWithXML(const std::string& markup) {
    removeAllElements();
    elements_ = MyXMLVisitor::read(markup, outside_);
    for (const RichElement& element : elements_) addChild(element.node.get());
    formatText();
}

void RichText::removeAllElements() {
    for (const RichElement& element : elements_) removeChild(element.node.get());
    elements_.clear();
    formatText();
}

void RichText::setTagDescription(const std::string& tag, TagDescription description) {
    MyXMLVisitor::setTagDescription(tag, std::move(description));
}

// --- layout

void RichText::setWrapWidth(float width) {
    wrapWidth_ = width;
    formatText();
}

void RichText::setBalance(bool balance) {
    balance_ = balance;
    formatText();
}

void RichText::setVerticalSpace(float space) {
    verticalSpace_ = space;
    formatText();
}

void RichText::formatText() {
    for (const RefPtr<Label>& label : labels_) removeChild(label.get());
    labels_.clear();
    links_.clear();

    const Content content = measure();
    const float width = wrapWidth_ > 0 ? wrapWidth_ : std::numeric_limits<float>::max();
    std::vector<TextLine> ranges;
    if (!content.characters.empty()) {
        LineBreaker breaker(content.characters, content.advances);
        ranges = balance_ ? breaker.breakEvenly(width, true) : breaker.breakInto(width, true);
    }

    std::vector<Line> lines;
    Size size(0, -verticalSpace_);
    for (const TextLine& range : ranges) {
        lines.push_back(makeLine(content, range));
        size.width = std::max(size.width, range.width);
        size.height += lines.back().above + lines.back().below + verticalSpace_;
    }
    rowCount_ = int(lines.size());
    setContentSize(lines.empty() ? Size() : size);

    float top = size.height;
    for (const Line& line : lines) {
        place(line, top - line.above);
        top -= line.above + line.below + verticalSpace_;
    }
    setTouchEnabled(!links_.empty());
}

RichText::Content RichText::measure() const {
    Content content;
    for (const RichElement& element : elements_) {
        const size_t begin = content.characters.size();
        if (element.node) {
            content.characters += kPicture;
            content.advances.push_back(element.node->getBoundingBox().size.width);
        } else {
            content.characters += printableFromUtf8(element.text);
            content.advances.resize(content.characters.size());
            for (const auto& placed : write(element.text, element.style)->getLayout().glyphs) {
                content.advances[begin + placed.glyph.character] +=
                    placed.glyph.advance * element.style.size;
            }
        }
        content.runs.push_back({&element, begin, content.characters.size()});
    }
    return content;
}

RichText::Line RichText::makeLine(const Content& content, const TextLine& range) {
    Line line;
    const float* advances = content.advances.data();
    const auto penAt = [&](size_t character) {
        return std::accumulate(advances + range.begin, advances + character, 0.0f);
    };
    for (const Run& run : content.runs) {
        const size_t begin = std::max(run.begin, range.begin), end = std::min(run.end, range.end);
        if (run.element->node || begin >= end) continue;
        const std::u32string text = content.characters.substr(begin, end - begin);
        Label* label = write(toUtf8(text), run.element->style);
        labels_.emplace_back(label);
        addChild(label);
        line.add(label, Vec2(penAt(begin), 0) - label->getLayout().lines.front().start,
                 *run.element);
    }
    // Pictures stand on the lower edge of the line.
    for (const Run& run : content.runs) {
        if (!run.element->node || run.begin < range.begin || run.end > range.end) continue;
        line.add(run.element->node.get(), {penAt(run.begin), -line.below}, *run.element);
    }
    if (line.parts.empty()) line.above = heightOfEmptyLine(content, range.begin);
    return line;
}

// As high as the text in which it stands.
float RichText::heightOfEmptyLine(const Content& content, size_t character) {
    const auto run = std::find_if(content.runs.begin(), content.runs.end() - 1,
                                  [=](const Run& one) { return one.end > character; });
    return write(" ", run->element->style)->getContentSize().height;
}

void RichText::place(const Line& line, float baseline) {
    for (const Line::Part& part : line.parts) {
        const Vec2 corner = part.corner + Vec2(0, baseline);
        const Rect box = part.node->getBoundingBox();
        part.node->setPosition(part.node->getPosition() + corner - box.origin);
        if (!part.link->empty()) links_.push_back({{corner, box.size}, *part.link});
    }
}

// --- links

std::string RichText::getLinkAt(Vec2 worldPoint) const {
    const Vec2 point = convertToNodeSpace(worldPoint);
    for (const Link& link : links_) {
        if (link.area.contains(point)) return link.address;
    }
    return "";
}

void RichText::onTouchEnded(Touch* touch, Event* event) {
    const bool isTap = touch->getLocation().distance(touch->getStartLocation()) < kTapEnds;
    if (isPressed() && isTap) openAddress(getLinkAt(touch->getLocation()));
    Widget::onTouchEnded(touch, event);
}

}  // namespace engine
