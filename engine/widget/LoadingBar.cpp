/*
 * Shows progress by cutting a picture down to a share of its length, or by giving a nine-slice
 * sprite that share of the widget's size. Just one renderer is in use at a time: the nine-slice
 * sprite while scale9_ is set, otherwise the plain one. The layout runs in steps: setupTexture()
 * puts in the picture and may take over its size, adaptRenderers() places, flips and scales, and
 * updateProgressBar() applies the percentage. A setter enters at the first step that its value
 * affects.
 */
#include "engine/widget/LoadingBar.h"

#include <algorithm>

namespace engine {

LoadingBar* LoadingBar::create() {
    return engine::create<LoadingBar>();
}

LoadingBar* LoadingBar::create(const std::string& picture, float percent) {
    return create(picture, TextureKind::File, percent);
}

LoadingBar* LoadingBar::create(const std::string& picture, TextureKind kind, float percent) {
    LoadingBar* bar = create();
    bar->loadTexture(picture, kind);
    bar->setPercent(percent);
    return bar;
}

LoadingBar::LoadingBar() : plain_(Sprite::create()), growth_{{0, 0.5f}, false, false, false} {
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    addChild(plain_.get());
}

void LoadingBar::loadTexture(const std::string& picture, TextureKind kind) {
    loadTexture(findPicture(picture, kind));
}

void LoadingBar::loadTexture(SpriteFrame* picture) {
    picture_ = picture;
    setupTexture();
}

void LoadingBar::setDirection(Direction direction) {
    static constexpr Growth kGrowths[] = {{{0, 0.5f}, false, false, false},
                                          {{1, 0.5f}, false, true, false}};
    // The enum's value is the index, so the rows must keep the order of Direction.
    setGrowth(kGrowths[static_cast<int>(direction)]);
}

void LoadingBar::setGrowth(const Growth& growth) {
    growth_ = growth;
    adaptRenderers();
}

void LoadingBar::setPercent(float percent) {
    percent_ = percent;
    updateProgressBar();
}

void LoadingBar::setScale9Enabled(bool enabled) {
    if (enabled == isScale9Enabled()) return;
    // getBarRenderer() answers by scale9_, so the old renderer has to be taken out before scale9_
    // changes and the new one added after.
    removeChild(getBarRenderer());
    scale9_ = enabled ? engine::create<NineSliceSprite>() : nullptr;
    addChild(getBarRenderer());
    setupTexture();
}

void LoadingBar::setCapInsets(const Rect& middle) {
    capInsets_ = middle;
    if (scale9_) scale9_->setCapInsets(middle);
}

void LoadingBar::setContentSize(Size size) {
    // From now on a new picture no longer changes the size.
    hasOwnSize_ = true;
    Widget::setContentSize(size);
    adaptRenderers();
}

// --- steps of the layout

void LoadingBar::setupTexture() {
    showPicture(getBarRenderer(), picture_.get());
    // A nine-slice sprite just made by setScale9Enabled() has not been given them yet.
    if (scale9_) scale9_->setCapInsets(capInsets_);
    // Calls the base class directly, because the override would mark the size as set from outside.
    if (!hasOwnSize_) Widget::setContentSize(getPictureSize());
    adaptRenderers();
}

void LoadingBar::adaptRenderers() {
    const Size size = getContentSize();
    Sprite* renderer = getBarRenderer();
    renderer->setAnchorPoint(growth_.from);
    // Anchor and position use the same share, which pins the edge the bar grows from: with from.x
    // = 1 and a width of 200, the right edge stays at 200 however short the bar is.
    renderer->setPosition(size.width * growth_.from.x, size.height * growth_.from.y);
    handleSpriteFlip();
    barRendererScaleChangedWithSize();
    updateProgressBar();
}

void LoadingBar::handleSpriteFlip() {
    plain_->setFlippedX(growth_.flippedX);
    plain_->setFlippedY(growth_.flippedY);
}

void LoadingBar::barRendererScaleChangedWithSize() {
    const Size size = getContentSize(), picture = getPictureSize();
    if (picture.width > 0 && picture.height > 0) {
        // The scale comes from the whole picture and not from the part shown. A picture 100 wide
        // in a bar of 200 gets scale 2, so 25 percent uncovers 25 and covers 50.
        plain_->setScale(size.width / picture.width, size.height / picture.height);
    }
}

void LoadingBar::updateProgressBar() {
    if (scale9_) {
        setScale9Scale();
        return;
    }
    const Size picture = getPictureSize();
    const float share = getShownShare();
    uncover(growth_.upright ? Size(picture.width, picture.height * share)
                            : Size(picture.width * share, picture.height));
}

void LoadingBar::setScale9Scale() {
    const Size size = getContentSize();
    const float share = getShownShare();
    // Measured in the widget's size and not the picture's, since this sprite is resized and not
    // scaled.
    scale9_->setContentSize(growth_.upright ? Size(size.width, size.height * share)
                                            : Size(size.width * share, size.height));
}

// --- parts

Sprite* LoadingBar::getBarRenderer() const {
    return scale9_ ? scale9_.get() : plain_.get();
}

Size LoadingBar::getPictureSize() const {
    return picture_ ? picture_->getRect().size : Size();
}

float LoadingBar::getShownShare() const {
    // In this order "not a number" becomes 0.
    return std::max(0.0f, std::min(percent_, 100.0f)) / 100;
}

void LoadingBar::uncover(Size part) {
    if (!picture_) return;
    // Only a cut in height moves the origin, and only for a turned picture: one 40 high cut to 10
    // moves x by 30, while a cut in width moves nothing.
    Rect rect(picture_->getRect().origin, part);
    // Stored turned clockwise, the picture's upper edge lies on the right.
    if (picture_->isRotated()) rect.origin.x += getPictureSize().height - part.height;
    plain_->setTextureRect(rect, picture_->isRotated(), part);
}

LoadingBar* LoadingBar::clone() {
    LoadingBar* copy = createCloneInstance();
    copy->copySpecialProperties(this);
    return copy;
}

LoadingBar* LoadingBar::createCloneInstance() {
    return create();
}

void LoadingBar::copySpecialProperties(LoadingBar* model) {
    picture_ = model->picture_;
    capInsets_ = model->capInsets_;
    growth_ = model->growth_;
    percent_ = model->percent_;
    // May run the whole layout, so picture, insets, growth and percentage are copied before it.
    setScale9Enabled(model->isScale9Enabled());
    hasOwnSize_ = model->hasOwnSize_;
    // Leaves hasOwnSize_ as copied, so the copy of a bar that follows its picture's size goes on
    // doing so.
    Widget::setContentSize(model->getContentSize());
    setColor(model->getColor());
    setOpacity(model->getOpacity());
    // Needed even after setScale9Enabled(), which returns at once when both bars use the same kind
    // of renderer.
    setupTexture();
}

}  // namespace engine
