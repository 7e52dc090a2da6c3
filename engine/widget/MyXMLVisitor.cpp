#include "engine/widget/MyXMLVisitor.h"

#include <algorithm>
#include <cstdlib>
#include <pugixml.hpp>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

constexpr float kSmall = 0.8f, kBig = 1.25f;
// Players write some of the texts, and a picture of any width would have to be painted.
constexpr float kWidestOutline = 32;

std::map<std::string, MyXMLVisitor::TagDescription>& descriptions() {
    static auto* instance = new std::map<std::string, MyXMLVisitor::TagDescription>;
    return *instance;
}

Color4B readColor(pugi::xml_node tag, Color4B otherwise) {
    return parseMarkupColor(tag.attribute("color").value()).value_or(otherwise);
}

void readFont(pugi::xml_node tag, RichStyle& style) {
    style.face = tag.attribute("face").as_string(style.face.c_str());
    style.size = tag.attribute("size").as_float(style.size);
    style.color = readColor(tag, style.color);
}

void readOutline(pugi::xml_node tag, RichStyle& style) {
    style.outlineColor = readColor(tag, style.outlineColor);
    style.outlineWidth = std::min(tag.attribute("size").as_float(1), kWidestOutline);
}

void readShadow(pugi::xml_node tag, RichStyle& style) {
    style.shadowColor = readColor(tag, {0, 0, 0, 255});
    style.shadowOffset = {tag.attribute("offsetWidth").as_float(2),
                          tag.attribute("offsetHeight").as_float(-2)};
    style.shadowBlur = tag.attribute("blurRadius").as_float();
}

// What a tag says about all that stands in it.
using StyleTag = void (*)(pugi::xml_node tag, RichStyle& style);
const std::map<std::string, StyleTag> kStyleTags = {
    {"font", readFont},
    {"b", [](pugi::xml_node, RichStyle& style) { style.bold = true; }},
    {"i", [](pugi::xml_node, RichStyle& style) { style.italic = true; }},
    {"u", [](pugi::xml_node, RichStyle& style) { style.underline = true; }},
    {"del", [](pugi::xml_node, RichStyle& style) { style.strikethrough = true; }},
    {"small", [](pugi::xml_node, RichStyle& style) { style.size *= kSmall; }},
    {"big", [](pugi::xml_node, RichStyle& style) { style.size *= kBig; }},
    {"a", [](pugi::xml_node tag, RichStyle& style) { style.link = tag.attribute("href").value(); }},
    {"outline", readOutline},
    {"shadow", readShadow},
    {"glow", [](pugi::xml_node tag, RichStyle& style) { style.glowColor = readColor(tag, {}); }},
};

Sprite* readPicture(pugi::xml_node tag) {
    return MyXMLVisitor::createPicture(tag.attribute("src").value(),
                                       tag.attribute("width").as_float(),
                                       tag.attribute("height").as_float());
}

class Walker : public pugi::xml_tree_walker {
public:
    explicit Walker(const RichStyle& outside) : styles_{outside} {}

    bool for_each(pugi::xml_node& node) override {
        styles_.resize(size_t(depth()) + 1);
        styles_.push_back(styles_.back());
        if (node.type() == pugi::node_element) {
            readTag(node, styles_.back());
        } else {
            elements.push_back({node.value(), nullptr, styles_.back()});
        }
        return true;
    }

    std::vector<RichElement> elements;

private:
    void readTag(pugi::xml_node tag, RichStyle& style) {
        const std::string name = tag.name();
        if (const auto found = descriptions().find(name); found != descriptions().end()) {
            MyXMLVisitor::Attributes attributes;
            for (const auto& one : tag.attributes()) attributes[one.name()] = one.value();
            elements.push_back(found->second(attributes));
            elements.back().style = style;
        } else if (name == "br") {
            elements.push_back({"\n", nullptr, style});
        } else if (name == "img") {
            if (Sprite* picture = readPicture(tag)) elements.push_back({"", picture, style});
        } else if (const auto known = kStyleTags.find(name); known != kStyleTags.end()) {
            known->second(tag, style);
        }
    }

    std::vector<RichStyle> styles_;  // by depth, the outermost first
};

}  // namespace

std::optional<Color4B> parseMarkupColor(const std::string& text) {
    if (text.empty()) return std::nullopt;
    std::string digits = text.substr(1);
    if (digits.size() == 3) {
        digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
    }
    if (digits.size() == 6) digits += "ff";
    if (digits.size() != 8 || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos) {
        return std::nullopt;
    }
    const unsigned long value = std::strtoul(digits.c_str(), nullptr, 16);
    return Color4B(uint8_t(value >> 24), uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value));
}

std::string toMarkupColor(Color3B color) {
    return formatText("#%02x%02x%02x", color.r, color.g, color.b);
}

std::vector<RichElement> MyXMLVisitor::read(const std::string& markup, const RichStyle& outside) {
    pugi::xml_document document;
    const unsigned options = pugi::parse_default | pugi::parse_ws_pcdata | pugi::parse_fragment;
    if (!document.load_buffer(markup.data(), markup.size(), options, pugi::encoding_utf8)) {
        return {{markup, nullptr, outside}};
    }
    Walker walker(outside);
    document.traverse(walker);
    return std::move(walker.elements);
}

Sprite* MyXMLVisitor::createPicture(const std::string& source, float width, float height) {
    Sprite* picture = Files::get().exists(source) ? Sprite::create(source)
                                                  : Sprite::createWithSpriteFrameName(source);
    if (!picture) {
        log("a text names a picture that is missing: %s", source.c_str());
        return nullptr;
    }
    const Size size = picture->getContentSize();
    const float scaleX = width / size.width, scaleY = height / size.height;
    // One side alone keeps the shape.
    if (width > 0 || height > 0) {
        picture->setScale(width > 0 ? scaleX : scaleY, height > 0 ? scaleY : scaleX);
    }
    return picture;
}

void MyXMLVisitor::setTagDescription(const std::string& tag, TagDescription description) {
    descriptions()[tag] = std::move(description);
}

}  // namespace engine
