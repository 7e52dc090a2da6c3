/*
 * Shows a nine-slice picture that follows the size of the control, over an optional background of
 * one colour. The constructor sets up background and touches first and the picture last, so a box
 * without a picture keeps both. A switch in the layout gives the sprite a dissolve shader, whose
 * state others reach through `getBaseGLProgramState` to drive its uniforms.
 */
#include "zokCore/component/ui/UIScale9SpriteBox.h"

#include "engine/draw/GLProgram.h"
#include "engine/draw/NineSliceSprite.h"
#include "engine/scene/ColorLayer.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/extension/ShaderManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIScale9SpriteBox::UIScale9SpriteBox(const std::string& formName, const std::string& elementName,
                                     const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    // The colour is tested as one number: 0 means that there is no background.
    if (values.getUInt("background") != 0) {
        constexpr float kEndless = 10000;
        ColorLayer* background = ColorLayer::create(values.getColor("background"));
        background->setScale(kEndless);
        addChild(background, -1);
    }
    catchTouches(values.getInt("touchMode"), values.getInt("outsideAction"));

    const std::string& picture = values.getString("picture");
    if (!picture.empty()) sprite_ = NineSliceSprite::create(picture);
    if (!sprite_) return;
    sprite_->setInsets(values.getFloat("insetLeft"), values.getFloat("insetRight"),
                       values.getFloat("insetTop"), values.getFloat("insetBottom"));
    // `setContentSize` skips the sprite as long as there is none, so the size set up to here is
    // made up for.
    sprite_->setContentSize(getContentSize());
    if (layoutValue(UIEditorData::kSwitch) == 1) makeDissolvable();
    addChild(sprite_);
}

void UIScale9SpriteBox::makeDissolvable() {
    auto& shaders = the<ShaderManager>();
    GLProgramState* state = shaders.getOrCreateWithGLProgram("shader/dissolve.fsh", false);
    // Without the shader the sprite is drawn in the ordinary way.
    if (!state) return;
    Texture* map = engine::TextureCache::get().addImage("CodeUse/dissolve.png");
    state->setUniformTexture("_DissolveMap", map);
    // At 0 the picture is still whole.
    state->setUniformFloat("_DissolveThreshold", 0);
    state->setUniformVec4("_Color", 0, 0, 0, 0);
    sprite_->setGLProgramState(state);
}

GLProgramState* UIScale9SpriteBox::getBaseGLProgramState() {
    // Null without a picture, so callers have to check.
    return sprite_ ? sprite_->getGLProgramState() : nullptr;
}

void UIScale9SpriteBox::setContentSize(Size size) {
    CreateT::setContentSize(size);
    if (sprite_) sprite_->setContentSize(size);
}

}  // namespace cc
