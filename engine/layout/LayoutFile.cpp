/*
 * Turns the JSON values of layout files into engine types, with a fallback for what is missing or
 * malformed.
 */
#include "engine/layout/LayoutFile.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/service/Files.h"
#include "engine/service/Json.h"
#include "engine/widget/MyXMLVisitor.h"

namespace engine {

Value readLayoutPart(const std::string& file, const char* part) {
    Value found = parseJson(Files::get().readText(file))[part];
    // A part that is there but is an array or a number counts as missing, too.
    if (!found.isObject()) {
        log("the layout %s is missing or has no \"%s\"", file.c_str(), part);
        return {};
    }
    return found;
}

Vec2 readPair(const Value& value) {
    if (value.isNumber()) return {value.asFloat(), value.asFloat()};
    // The casts choose the access by index; a bare 0 could also pass for a null pointer to a name.
    return {value[size_t(0)].asFloat(), value[size_t(1)].asFloat()};
}

Color4B readColor(const Value& value) {
    return parseMarkupColor(value.asString()).value_or(Color4B());
}

SpriteFrame* readPicture(const Value& value) {
    const std::string& name = value.asString();
    if (name.empty()) return nullptr;
    SpriteFrame* frame = SpriteFrameCache::get().getSpriteFrameByName(name);
    return frame ? frame : SpriteFrame::createFromFile(name);
}

}  // namespace engine
