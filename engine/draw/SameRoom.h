#pragma once

#include "engine/draw/Sprite.h"

namespace engine {

// Gives the sprite another picture, and scales it so that it takes the room that the old one had.
inline void showInSameRoom(Sprite* sprite, Texture* picture) {
    const Size before = sprite->getContentSize();
    const Size after = picture->getContentSize();
    sprite->setTexture(picture);
    if (before.width <= 0 || before.height <= 0) return;
    sprite->setScale(sprite->getScaleX() * before.width / after.width,
                     sprite->getScaleY() * before.height / after.height);
}

}  // namespace engine
