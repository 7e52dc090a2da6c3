#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>

#include "engine/draw/Texture.h"

namespace engine {

// A part of a texture that stands for a whole picture.
//
// A trimmed frame knows its untrimmed size and how far its centre lies from that one's centre. A
// rotated one is stored turned 90 degrees clockwise; its rectangle has the size before turning.
class SpriteFrame : public Ref {
public:
    static SpriteFrame* create(Texture* texture, const Rect& rect);
    static SpriteFrame* create(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                               Size originalSize);
    // The whole picture of a file; null when it is missing.
    static SpriteFrame* createFromFile(const std::string& file);

    Texture* getTexture() const { return texture_.get(); }
    const Rect& getRect() const { return rect_; }
    bool isRotated() const { return rotated_; }
    Vec2 getOffset() const { return offset_; }
    Size getOriginalSize() const { return originalSize_; }

private:
    SpriteFrame() = default;

    RefPtr<Texture> texture_;
    Rect rect_;
    bool rotated_ = false;
    Vec2 offset_;
    Size originalSize_;
};

// The frames of all atlases that were loaded, by name; they hold their textures.
class SpriteFrameCache {
public:
    static SpriteFrameCache& get();

    // Reads an atlas list (XML property list), once. False when it or its picture is missing.
    bool addSpriteFramesWithFile(const std::string& plist);
    void addSpriteFrame(SpriteFrame* frame, const std::string& name);
    SpriteFrame* getSpriteFrameByName(const std::string& name) const;

private:
    SpriteFrameCache() = default;
    std::unordered_map<std::string, RefPtr<SpriteFrame>> frames_;
    std::unordered_set<std::string> lists_;
};

}  // namespace engine
