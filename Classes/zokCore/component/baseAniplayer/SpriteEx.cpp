/*
 * Gives a sprite its texture, with a small white one standing in for null, and tests whether a
 * placed rectangle touches the window.
 */
#include "zokCore/component/baseAniplayer/SpriteEx.h"

#include "engine/scene/Director.h"
#include "zokCore/component/extension/WhiteTexture.h"

namespace cc {

void SpriteEx::setTextureWithCustomGLShader(Texture* texture, const std::string& shader) {
    setTexture(texture ? texture : getWhiteTexture("/zok_2x2_white_image", 2));
    if (shader.empty()) setGLProgramState(nullptr);
}

bool SpriteEx::checkVisibility(const Transform& transform, Size size) {
    return transform.apply(Rect({}, size)).intersects({{}, Director::get().getWinSize()});
}

}  // namespace cc
