/*
 * Draws one sprite that shows the frame for the current state, stretched to the widget's size.
 * Changes of pictures, size, enabled state and press all end in show(), which works out frame,
 * place and scale anew from what is stored, so the state has to be set before it runs.
 */
#include "engine/widget/Button.h"

#include <utility>

#include "engine/draw/Sprite.h"

namespace engine {

Button* Button::create(const std::string& normal, const std::string& pressed,
                       const std::string& disabled, TextureKind kind) {
    const auto find = [kind](const std::string& name) {
        return name.empty() ? nullptr : findPicture(name, kind);
    };
    Button* button = engine::create<Button>();
    button->setPictures(find(normal), find(pressed), find(disabled));
    return button;
}

Button::Button() : picture_(Sprite::create()) {
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    addChild(picture_.get());
    setTouchEnabled(true);
}

void Button::setPictures(SpriteFrame* normal, SpriteFrame* pressed, SpriteFrame* disabled) {
    normal_ = normal;
    pressed_ = pressed;
    disabled_ = disabled;
    // Without a normal picture the size stays as it was.
    if (normal) setContentSize(normal->getOriginalSize());
    show();
}

void Button::setEnabled(bool enabled) {
    Widget::setEnabled(enabled);
    show();
}

void Button::setContentSize(Size size) {
    Widget::setContentSize(size);
    show();
}

void Button::setPressed(bool pressed) {
    const float zoom = pressed && zoomsChildren_ ? 1.1f : 1;
    // Scaling by a ratio keeps a child's own scale: 2 becomes 2.2 when pressed, and 2.2 / 1.1 = 2
    // when let go.
    const float change = zoom / std::exchange(zoom_, zoom);
    for (const RefPtr<Node>& child : getChildren()) {
        child->setScale(child->getScaleX() * change, child->getScaleY() * change);
    }
    show();
}

void Button::show() {
    // Being disabled wins over being pressed.
    const RefPtr<SpriteFrame>& special = isEnabled() ? pressed_ : disabled_;
    const bool isSpecial = special && (isPressed() || !isEnabled());
    showPicture(picture_.get(), isSpecial ? special.get() : normal_.get());

    const Size size = getContentSize(), picture = picture_->getContentSize();
    picture_->setPosition(size.middle());
    // An empty picture would make the scale a division by zero.
    if (picture.width > 0 && picture.height > 0) {
        picture_->setScale(size.width / picture.width, size.height / picture.height);
    }
}

}  // namespace engine
