/*
 * Holds the pictures of one backdrop layer and builds them only when needed: at once for a layer
 * built visible, otherwise in `appear`. `fadeOut` ends by removing them again, so `batch_` is null
 * whenever nothing is built. Flip and anchor are remembered apart from the pictures, and `load`
 * applies them to each new set.
 */
#include "game/map/MapLayer.h"

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/draw/SparseSprite.h"
#include "engine/draw/SpriteBatchNode.h"
#include "engine/scene/Director.h"

namespace zok {

namespace {

constexpr int kCentred = 1;
constexpr int kRight = 2;

constexpr float kFadeSeconds = 1;
constexpr int kFadeTag = 10001;

}  // namespace

void MapLayer::initWithPicture(const std::string& name, int16_t delay, bool visible) {
    active_ = visible;
    delay_ = delay;
    pictureName_ = name;
    startsInvisible_ = !visible;
    setVisible(visible);
    if (visible) load();
}

void MapLayer::readPicture() {
    // The picture outlives `unload`, so a layer that returns need not read it again.
    if (!picture_) picture_ = engine::SparseSprite::readPicture(pictureName_);
}

void MapLayer::load() {
    readPicture();
    pictureSize_ = picture_ ? picture_->getContentSize() : Size();
    // Without a picture an empty node stands in, so the code after it can use `batch_` all the
    // same.
    batch_ = picture_ ? SpriteBatchNode::createWithTexture(picture_.get()) : Node::create();
    addChild(batch_);
    addPictures();
    // Both may have been set while there was no batch to apply them to.
    setFlipX(flipped_);
    setAnchor(anchor_);
}

void MapLayer::unload() {
    setVisible(false);
    removeChild(batch_);
    batch_ = nullptr;
}

void MapLayer::appear() {
    if (!startsInvisible_) return;
    // Stopping a fade-out also drops the `unload` at its end, which would otherwise remove the
    // layer just shown.
    stopActionByTag(kFadeTag);
    setOpacity(255);
    if (batch_) return;
    load();
    // The fades change the layer's own opacity, which reaches the pictures only if both levels
    // pass it on.
    setCascadeOpacityEnabled(true);
    batch_->setCascadeOpacityEnabled(true);
    setVisible(true);
}

void MapLayer::fadeIn() {
    setOpacity(0);
    fade(FadeTo::create(kFadeSeconds, 255));
}

void MapLayer::fadeOut() {
    if (!startsInvisible_ || !batch_) return;
    fade(Sequence::create(
        {FadeTo::create(kFadeSeconds, 0), CallFunc::create([this] { unload(); })}));
}

void MapLayer::fade(Action* action) {
    stopActionByTag(kFadeTag);
    action->setTag(kFadeTag);
    runAction(action);
}

void MapLayer::addPicture(float y) {
    if (pictureSize_ == Size()) return;
    Sprite* picture = engine::SparseSprite::create(pictureName_);
    picture->setAnchorPoint({});
    picture->setPosition(0, y);
    batch_->addChild(picture);
}

void MapLayer::setFlipX(bool flipped) {
    flipped_ = flipped;
    if (!batch_) return;
    for (const RefPtr<Node>& picture : batch_->getChildren()) {
        static_cast<Sprite&>(*picture).setFlippedX(flipped);
    }
}

void MapLayer::setAnchor(int anchor) {
    anchor_ = anchor;
    if (!batch_) return;
    const float window = Director::get().getWinSize().width;
    const int width = static_cast<int>(pictureSize_.width);
    if (anchor == kRight) batch_->setPositionX(window - float(width));
    // Half the width is rounded down: a window of 480 and a picture of 601 give 240 - 300 = -60.
    // Other anchor values leave the position alone.
    if (anchor == kCentred) batch_->setPositionX(window / 2 - float(width / 2));
}

}  // namespace zok
