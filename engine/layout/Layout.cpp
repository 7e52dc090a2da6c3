/*
 * Builds a tree of nodes from the "root" object of a layout file. For each element, Builder makes
 * a node by its type, applies the members that all types share, and then builds the children in
 * the order of the file. An element of type "layout" leads back into buildFile, so open_ is a
 * stack of the files under way and stops one from embedding itself.
 */
#include "engine/layout/Layout.h"

#include <algorithm>
#include <vector>

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutFile.h"
#include "engine/text/Label.h"
#include "engine/widget/Button.h"
#include "engine/widget/ScrollView.h"

namespace engine {

namespace {

Node* makeNode(const Value&) {
    return Node::create();
}

Node* makePanel(const Value& element) {
    Box* box = Box::create();
    if (SpriteFrame* picture = readPicture(element["picture"])) {
        // Only a default: dress runs later and replaces it when the element has a "size".
        box->setContentSize(picture->getOriginalSize());
        box->setBackgroundPicture(picture);
    }
    const Value& insets = element["insets"];
    if (insets.isArray()) {
        const auto inset = [&](size_t side) { return insets[side].asFloat(); };
        box->setBackgroundInsets(inset(0), inset(1), inset(2), inset(3));
    }
    box->setClippingEnabled(element["clip"].asBool());
    return box;
}

Node* makeSprite(const Value& element) {
    Sprite* sprite = Sprite::create();
    showPicture(sprite, readPicture(element["picture"]));
    return sprite;
}

Node* makeButton(const Value& element) {
    Button* button = engine::create<Button>();
    button->setPictures(readPicture(element["normal"]), readPicture(element["pressed"]),
                        readPicture(element["disabled"]));
    return button;
}

Node* makeLabel(const Value& element) {
    const std::string &font = element["font"].asString(), &text = element["text"].asString();
    const float size = element["fontSize"].asFloat();
    Label* label = nullptr;
    // Longer than the ending itself, so a bare ".fnt" does not count. The length check also keeps
    // the subtraction from wrapping around.
    if (font.size() > 4 && font.compare(font.size() - 4, 4, ".fnt") == 0) {
        label = Label::createWithBMFont(font, text);
        if (label) label->setBMFontSize(size);
    }
    // Also reached when the bitmap font gave no label. A size that is missing or not positive
    // becomes 12.
    if (!label) label = Label::createWithTTF({font, size > 0 ? size : 12, 0}, text);
    // The same "size" is read again in dress, there as the content size of the node.
    const Vec2 dimensions = readPair(element["size"]);
    label->setDimensions(dimensions.x, dimensions.y);
    const std::string& align = element["align"].asString();
    // An unknown or missing word means left.
    label->setAlignment(align == "center"  ? TextHAlignment::Center
                        : align == "right" ? TextHAlignment::Right
                                           : TextHAlignment::Left);
    return label;
}

Node* makeScrollView(const Value& element) {
    const Vec2 size = readPair(element["size"]), inner = readPair(element["innerSize"]);
    const std::string& direction = element["direction"].asString();
    // Anything but "horizontal" and "both" scrolls vertically.
    ScrollView* view = ScrollView::create(
        {size.x, size.y}, direction == "horizontal" ? ScrollView::Direction::Horizontal
                          : direction == "both"     ? ScrollView::Direction::Both
                                                    : ScrollView::Direction::Vertical);
    view->setInnerContainerSize({inner.x, inner.y});
    return view;
}

// A new type needs a maker and a row here. "layout" has no row, because it needs the stack of the
// Builder.
constexpr struct {
    const char* type;
    Node* (*make)(const Value& element);
} kKinds[] = {
    {"node", makeNode},     {"panel", makePanel}, {"sprite", makeSprite},
    {"button", makeButton}, {"label", makeLabel}, {"scroll", makeScrollView},
};

// What every element may say; the node keeps what it does not.
void dress(Node& node, const Value& element) {
    // Calls the setter only for a member that is there, so that defaults and what a maker has set
    // stay in place.
    const auto on = [&](const char* member, auto set) {
        const Value& value = element[member];
        if (!value.isNull()) set(value);
    };
    on("name", [&](const Value& v) { node.setName(v.asString()); });
    on("size", [&](const Value& v) {
        const Vec2 size = readPair(v);
        node.setContentSize({size.x, size.y});
    });
    on("position", [&](const Value& v) { node.setPosition(readPair(v)); });
    on("anchor", [&](const Value& v) { node.setAnchorPoint(readPair(v)); });
    on("scale", [&](const Value& v) {
        const Vec2 scale = readPair(v);
        node.setScale(scale.x, scale.y);
    });
    on("rotation", [&](const Value& v) { node.setRotation(v.asFloat()); });
    // Clamped before it is narrowed: 300 becomes 255, while the bare cast would make it 44.
    on("opacity", [&](const Value& v) { node.setOpacity(uint8_t(std::clamp(v.asInt(), 0, 255))); });
    on("color", [&](const Value& v) {
        // A box takes the colour with its alpha for its background; other nodes take the three
        // colour parts and lose the alpha.
        if (auto* box = dynamic_cast<Box*>(&node)) {
            box->setBackgroundColor(readColor(v));
        } else {
            node.setColor(readColor(v).rgb());
        }
    });
    on("visible", [&](const Value& v) { node.setVisible(v.asBool(true)); });
    on("z", [&](const Value& v) { node.setLocalZOrder(v.asInt()); });
}

class Builder {
public:
    Node* buildFile(const std::string& file) {
        // If a embeds b and b embeds a, the stack holds a and b when a is asked for again, and
        // that inner one becomes null. The same file twice side by side is fine, since it is
        // popped in between.
        if (std::find(open_.begin(), open_.end(), file) != open_.end()) {
            log("the layout %s holds itself", file.c_str());
            return nullptr;
        }
        const Value root = readLayoutPart(file, "root");
        // readLayoutPart has already written the log line.
        if (root.isNull()) return nullptr;
        open_.push_back(file);
        Node* node = build(root);
        open_.pop_back();
        return node;
    }

private:
    Node* build(const Value& element) {
        Node* node = make(element);
        if (!node) return nullptr;
        node->setCascadeColorEnabled(true);
        node->setCascadeOpacityEnabled(true);
        // The root of an embedded file passes here twice: first with its own element, then with
        // the one that embeds it. So the outer members win, those it leaves out stay, and its
        // children are added after the inner ones.
        dress(*node, element);
        for (const Value& child : element["children"].items()) node->addChild(build(child));
        return node;
    }

    Node* make(const Value& element) {
        const std::string& type = element["type"].asString();
        // The root of an embedded layout stands there itself, so that timelines of its file can run
        // on it.
        if (type == "layout") return buildFile(element["file"].asString());
        for (const auto& kind : kKinds) {
            if (type == kind.type) return kind.make(element);
        }
        // A plain node takes the place, so the common members and the children of the element
        // still count. The stack is not empty here, because build runs inside buildFile.
        log("the layout %s has an element of unknown type \"%s\"", open_.back().c_str(),
            type.c_str());
        return Node::create();
    }

    std::vector<std::string> open_;  // the files that are being built, from outside inwards
};

}  // namespace

Node* createLayout(const std::string& file) {
    return Builder().buildFile(file);
}

}  // namespace engine
