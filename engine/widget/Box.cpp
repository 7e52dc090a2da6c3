/*
 * A widget with a background of a colour, a picture or both, which can cut off what lies outside
 * it. The backgrounds are not added as children: the box is set as their parent, draws them itself
 * with its own transform, and has to pass on its size, opacity and colour. fitBackground does
 * this, and runs after each change of these values and for each new background.
 */
#include "engine/widget/Box.h"

#include "engine/draw/Clip.h"
#include "engine/draw/NineSliceSprite.h"
#include "engine/scene/ColorLayer.h"

namespace engine {

Box* Box::create(Size size) {
    Box* box = engine::create<Box>();
    box->setContentSize(size);
    return box;
}

Box::Box() {
    setAnchorPoint({0, 0});
}

Box::~Box() = default;

// --- background

void Box::setBackgroundColor(Color4B color) {
    color_ = ColorLayer::create(color, getContentSize());
    color_->setParent(this);
    fitBackground();
}

void Box::setBackgroundPicture(SpriteFrame* picture) {
    picture_ = picture ? NineSliceSprite::createWithSpriteFrame(picture) : nullptr;
    if (!picture_) return;
    picture_->setParent(this);
    // A new picture starts without insets, so those wanted have to be set after it; without a
    // picture they are dropped.
    setBackgroundInsets(0, 0, 0, 0);
    fitBackground();
}

void Box::setBackgroundInsets(float left, float right, float top, float bottom) {
    if (picture_) picture_->setInsets(left, right, top, bottom);
}

void Box::fitBackground() {
    for (Node* background :
         {static_cast<Node*>(color_.get()), static_cast<Node*>(picture_.get())}) {
        if (!background) continue;
        background->setContentSize(getContentSize());
        background->updateDisplayedOpacity(getDisplayedOpacity());
        background->updateDisplayedColor(getDisplayedColor());
    }
}

void Box::setContentSize(Size size) {
    Widget::setContentSize(size);
    fitBackground();
}

void Box::updateDisplayedOpacity(uint8_t parentOpacity) {
    // The base class comes first, since fitBackground reads the displayed opacity that it works
    // out.
    Widget::updateDisplayedOpacity(parentOpacity);
    fitBackground();
}

void Box::updateDisplayedColor(Color3B parentColor) {
    Widget::updateDisplayedColor(parentColor);
    fitBackground();
}

// --- drawing

void Box::visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) {
    if (!isVisible()) return;
    const auto drawContent = [&] { Widget::visit(renderer, parentTransform, parentFlags); };
    if (!clipping_) return drawContent();
    // The rectangle is in the box's own coordinates, so it needs the box's transform on top of the
    // parent's. Everything that Widget::visit draws is inside the clip.
    clipToRect(renderer, getEffectiveGlobalZOrder(), parentTransform * getNodeToParentTransform(),
               Rect({}, getContentSize()), drawContent);
}

void Box::draw(Renderer* renderer, const Transform& transform, uint32_t flags) {
    // The colour is drawn first and shows through where the picture is transparent.
    if (color_) color_->draw(renderer, transform, flags);
    if (picture_) picture_->draw(renderer, transform, flags);
}

bool Box::cutsOff(Vec2 worldPoint) const {
    // Without clipping nothing is cut off, wherever the point lies.
    return clipping_ && !Widget::containsPoint(worldPoint);
}

}  // namespace engine
