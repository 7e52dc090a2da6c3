/*
 * Turns atlas lists into named frames, each a rectangle of a shared texture. Loading reads the
 * property list, gets its picture through the texture cache, converts the entries by the list's
 * format number and stores them by name. One cache holds the frames and the set of lists already
 * read; a list enters that set only after its frames are stored, so a failed one is tried again on
 * the next call.
 */
#include "engine/draw/SpriteFrame.h"

#include <array>
#include <cstdlib>
#include <cstring>

#include "engine/base/Log.h"
#include "engine/service/PropertyList.h"

namespace engine {

namespace {

// The numbers of a text like "{{1,2},{3,4}}"; what is missing is 0.
std::array<float, 4> readNumbers(const std::string& text) {
    std::array<float, 4> numbers = {};
    const char* at = text.c_str();
    for (float& number : numbers) {
        // Where no number follows, strtof gives 0 and sets end to where it began, so the pointer
        // never runs past the terminator: "{5,7}" becomes 5, 7, 0, 0.
        at += std::strspn(at, "{}, ");
        char* end = nullptr;
        number = std::strtof(at, &end);
        at = end;
    }
    return numbers;
}

Rect readRect(const Value& text) {
    const auto [x, y, width, height] = readNumbers(text.asString());
    return {x, y, width, height};
}

Vec2 readPair(const Value& text) {
    const auto numbers = readNumbers(text.asString());
    return {numbers[0], numbers[1]};
}

SpriteFrame* readFrame(const Value& entry, int format, Texture* texture) {
    Rect rect;
    Vec2 offset, size;
    bool rotated = false;
    switch (format) {
        case 0:
            rect = {entry["x"].toFloat(), entry["y"].toFloat(), entry["width"].toFloat(),
                    entry["height"].toFloat()};
            offset = {entry["offsetX"].toFloat(), entry["offsetY"].toFloat()};
            size = {entry["originalWidth"].toFloat(), entry["originalHeight"].toFloat()};
            break;
        case 1:
        case 2:
            rect = readRect(entry["frame"]);
            offset = readPair(entry["offset"]);
            size = readPair(entry["sourceSize"]);
            // A "rotated" entry counts only in format 2; in format 1 it is ignored.
            rotated = format == 2 && entry["rotated"].toBool();
            break;
        case 3:
            rect = readRect(entry["textureRect"]);
            offset = readPair(entry["spriteOffset"]);
            size = readPair(entry["spriteSourceSize"]);
            rotated = entry["textureRotated"].toBool();
            break;
    }
    return SpriteFrame::create(texture, rect, rotated, offset, {size.x, size.y});
}

// The picture's name is relative to the list; without one it is the list's own, as a PNG.
std::string pictureOf(const std::string& plist, const std::string& name) {
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the folder part is empty.
    const size_t folder = plist.rfind('/') + 1;
    if (!name.empty()) return plist.substr(0, folder) + name;
    const size_t dot = plist.rfind('.');
    // A dot before the last slash belongs to a folder, not to an ending: "ui/hero.plist" gives
    // "ui/hero.png", but "v1.2/hero" gives "v1.2/hero.png".
    return (dot == std::string::npos || dot < folder ? plist : plist.substr(0, dot)) + ".png";
}

}  // namespace

SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& rect) {
    return create(texture, rect, false, {}, rect.size);
}

SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                 Size originalSize) {
    if (!texture) return nullptr;
    auto* frame = autoreleased(new SpriteFrame);
    frame->texture_ = texture;
    frame->rect_ = rect;
    frame->rotated_ = rotated;
    frame->offset_ = offset;
    frame->originalSize_ = originalSize;
    return frame;
}

SpriteFrame* SpriteFrame::createFromFile(const std::string& file) {
    Texture* texture = TextureCache::get().addImage(file);
    return texture ? create(texture, Rect({}, texture->getContentSize())) : nullptr;
}

SpriteFrameCache& SpriteFrameCache::get() {
    static auto* instance = new SpriteFrameCache;
    return *instance;
}

bool SpriteFrameCache::addSpriteFramesWithFile(const std::string& plist) {
    if (lists_.count(plist)) return true;
    const Value list = readPropertyList(plist);
    const Value& metadata = list["metadata"];
    const int format = metadata["format"].toInt();
    // Formats outside 0 to 3 must stop here, because the switch in readFrame has no case for them
    // and would leave the rectangle at its default.
    if (!list["frames"].isObject() || format < 0 || format > 3) {
        log("no sprite frames in %s", plist.c_str());
        return false;
    }
    Texture* texture =
        TextureCache::get().addImage(pictureOf(plist, metadata["textureFileName"].asString()));
    if (!texture) return false;
    for (const Value::Member& entry : list["frames"].members()) {
        addSpriteFrame(readFrame(entry.value, format, texture), entry.name);
    }
    lists_.insert(plist);
    return true;
}

void SpriteFrameCache::addSpriteFrame(SpriteFrame* frame, const std::string& name) {
    // A later frame of the same name replaces the earlier one in the map.
    if (frame) frames_[name] = frame;
}

SpriteFrame* SpriteFrameCache::getSpriteFrameByName(const std::string& name) const {
    const auto found = frames_.find(name);
    return found == frames_.end() ? nullptr : found->second.get();
}

}  // namespace engine
