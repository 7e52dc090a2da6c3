#include "engine/draw/SpriteFrame.h"

namespace engine {

SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& rect) {
    return create(texture, rect, false, {}, rect.size);
}

SpriteFrame* SpriteFrame::create(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                 Size originalSize) {
    if (!texture) return nullptr;
    auto* frame = new SpriteFrame;
    frame->texture_ = texture;
    frame->rect_ = rect;
    frame->rotated_ = rotated;
    frame->offset_ = offset;
    frame->originalSize_ = originalSize;
    frame->autorelease();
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

void SpriteFrameCache::addSpriteFrame(SpriteFrame* frame, const std::string& name) {
    if (frame) frames_[name] = frame;
}

SpriteFrame* SpriteFrameCache::getSpriteFrameByName(const std::string& name) const {
    const auto found = frames_.find(name);
    return found == frames_.end() ? nullptr : found->second.get();
}

void SpriteFrameCache::removeSpriteFrames() {
    frames_.clear();
}

}  // namespace engine
