#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Node.h"

namespace engine {

class Sprite;

// How a part of a rich text looks.
struct RichStyle {
    std::string face;  // the system's font when empty
    float size = 20;
    Color4B color;
    bool bold = false, italic = false, underline = false, strikethrough = false;
    float outlineWidth = 0;
    Color4B outlineColor{0, 0, 0, 255};
    Color4B glowColor{0, 0, 0, 0};
    Color4B shadowColor{0, 0, 0, 0};
    Vec2 shadowOffset;
    float shadowBlur = 0;
    std::string link;  // the address that a tap opens
};

// A text, in which a line feed breaks the line, or a node that stands in the line like a picture.
struct RichElement {
    std::string text;
    RefPtr<Node> node = nullptr;
    RichStyle style = {};
};

// A colour in mark-up: any character, then 3, 6 or 8 hexadecimal digits.
std::optional<Color4B> parseMarkupColor(const std::string& text);
std::string toMarkupColor(Color3B color);

// Reads mark-up into elements. Tags nest, and what is inside takes over what the outer ones say.
class MyXMLVisitor {
public:
    using Attributes = std::map<std::string, std::string>;
    using TagDescription = std::function<RichElement(const Attributes&)>;

    // A text that is no sound mark-up is shown as it is.
    static std::vector<RichElement> read(const std::string& markup, const RichStyle& outside);

    // Adds a tag, or replaces one. Its style is that of the place where it stands.
    static void setTagDescription(const std::string& tag, TagDescription description);
    // A file or a picture of an atlas, for a tag. It has these sides, or its own where they are 0.
    // Null when it is missing.
    static Sprite* createPicture(const std::string& source, float width, float height);
};

}  // namespace engine
