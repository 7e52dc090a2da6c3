#include "game/map/MapLayer.h"

#include "engine/draw/SparseSprite.h"
#include "engine/draw/SpriteBatchNode.h"
#include "engine/scene/Director.h"

namespace zok {

namespace {

constexpr int kCentred = 1;
constexpr int kRight = 2;

}  // namespace

void MapLayer::initWithPicture(const std::string& name, int16_t delay, bool visible) {
    active_ = visible;
    delay_ = delay;
    setVisible(visible);

    SpriteBatchNode* batch = SpriteBatchNode::create(name);
    pictureName_ = batch ? name : "";
    pictureSize_ = batch ? batch->getTexture()->getContentSize() : Size();
    batch_ = batch ? batch : Node::create();
    addChild(batch_);
}

void MapLayer::addPicture(float y) {
    if (pictureName_.empty()) return;
    Sprite* picture = engine::SparseSprite::create(pictureName_);
    picture->setAnchorPoint({});
    picture->setPosition(0, y);
    batch_->addChild(picture);
}

void MapLayer::setFlipX(bool flipped) {
    for (const RefPtr<Node>& picture : batch_->getChildren()) {
        static_cast<Sprite&>(*picture).setFlippedX(flipped);
    }
}

void MapLayer::setAnchor(int anchor) {
    const float window = Director::get().getWinSize().width;
    const int width = static_cast<int>(pictureSize_.width);
    if (anchor == kRight) batch_->setPositionX(window - float(width));
    if (anchor == kCentred) batch_->setPositionX(window / 2 - float(width / 2));
}

}  // namespace zok
