/*
 * Plays a clip by putting the parts of each key frame together from a fixed set of sprites. The
 * setters mostly note what has changed, and the next `step` plays the sound, lays out the sprites
 * and counts the time, in this order. Steps come from `visit` if the player updates itself and
 * from `update` otherwise. The clip's data is shared and constant; what belongs to one player,
 * such as its key frame, alternatives and the textures found, is kept apart from it.
 */
#include "zokCore/component/baseAniplayer/ClipAniPlayer.h"

#include "engine/base/Lists.h"
#include "engine/base/MainThread.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/baseAniplayer/SpriteEx.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/extension/ShaderManager.h"

namespace cc {

namespace {

// How a part lies on the screen: mirrored first, then turned clockwise.
struct PartTransform {
    bool flipped;
    float rotation;
    bool swapped;  // width and height have changed places
    // Mirroring changes the flip and turns the other way round: number 1, unflipped at 270
    // degrees, becomes number 6, flipped at 90. The relation goes both ways, so 6 leads back to 1.
    int mirrored;  // the transform that shows the mirror image
};
// Indexed by `Part::transform`, so the order of the entries belongs to the data format.
constexpr PartTransform kTransforms[] = {
    {false, 0, false, 4}, {false, 270, true, 6}, {false, 180, false, 5}, {false, 90, true, 7},
    {true, 0, false, 0},  {true, 180, false, 2}, {true, 90, true, 1},    {true, 270, true, 3},
};

// A box without width or height counts as none.
bool isArea(const Rect& box) {
    return box.size.width > 0 && box.size.height > 0;
}

}  // namespace

// One switch for all clip players. It reaches a texture when `chooseLook` next picks it, so a
// change shows with the next layout.
bool ClipAniPlayer::sUseAntialiasTextures_ = true;

ClipAniPlayer* ClipAniPlayer::create(std::shared_ptr<const AnimationData> data,
                                     const AnimationID& id) {
    if (!data) return nullptr;
    auto* player = engine::autoreleased(new ClipAniPlayer);
    player->setCascadeColorEnabled(true);
    player->setCascadeOpacityEnabled(true);
    player->setSelfUpdate(id.selfUpdate);
    player->play(std::move(data), id);
    return player;
}

ClipAniPlayer* ClipAniPlayer::clone(bool) const {
    // The start key frame given here does not matter, because `setSequenceID` then moves the copy
    // to the one shown now, with its time counted from 0. The play-over function, translation,
    // blend function and shader are not taken along.
    ClipAniPlayer* copy = create(data_, {-1, action_, 0, selfUpdate_, state_, type_});
    copy->setSequenceID(keyFrame_);
    copy->setFlippedX(flippedX_);
    copy->setSuitChangeMap(suit_);
    copy->setRotation(getRotation());
    copy->setScale(getScaleX(), getScaleY());
    return copy;
}

void ClipAniPlayer::resetAnimation(const AnimationID& id) {
    auto data = the<EditorDataManager>().getAnimationDataBy(id.animationId);
    if (!data) return;
    // Numbers the requests. If B and then C are asked for before the posted function runs, B's
    // finds 2 instead of its 1 and does nothing. Playing the present clip again cancels a waiting
    // change in the same way.
    const int reset = ++resets_;
    if (data == data_) return play(std::move(data), id);
    // Later, because the player's own callback may have called this. Whoever waits for an end does
    // not wait for that of the old clip.
    state_ = AniPlayState::Once;
    // `enter` leaves this flag alone, so the old clip may run on to its last key frame without a
    // report.
    over_ = true;
    engine::postToMainThread([player = RefPtr<ClipAniPlayer>(this), data, id, reset] {
        if (player->resets_ == reset) player->play(data, id);
    });
}

// The data and the play type must be set before the action, since `autoSetSequenceID` takes the
// first key frame from them. `id.keyFrame` counts for a still picture alone.
void ClipAniPlayer::play(std::shared_ptr<const AnimationData> data, const AnimationID& id) {
    if (data_ != data) {
        data_ = std::move(data);
        initAllPlayerAniChildren();
    }
    state_ = id.state;
    type_ = id.type;
    setActionID(id.actionId, true);
    if (state_ == AniPlayState::Over) setSequenceID(id.keyFrame);
}

// Makes as many sprites as the frame with the most parts needs, so that changing key frames
// creates none. Sprite `i` shows part `i`, and its place in the drawing order puts later parts on
// top.
void ClipAniPlayer::initAllPlayerAniChildren() {
    for (Sprite* sprite : sprites_) sprite->removeFromParent();
    sprites_.clear();
    looks_.assign(data_->pictures.size(), std::nullopt);
    for (int i = 0; i < data_->getMaxPartCount(); ++i) {
        sprites_.push_back(SpriteEx::create());
        addChild(sprites_.back(), i);
    }
    // The new sprites know nothing of the shader yet. A copy is passed because the method assigns
    // to `shaderFile_` itself.
    if (!shaderFile_.empty()) setUseCustomFSHShader(std::string(shaderFile_));
}

// --- what plays

void ClipAniPlayer::setActionID(int action, bool force, int) {
    // Lets a caller ask for the same action again and again without restarting it.
    if (!force && action == action_) return;
    action_ = action;
    autoSetSequenceID();
}

void ClipAniPlayer::autoSetSequenceID() {
    // With 5 key frames, playing backwards starts at 4. An action without any starts at 0 and not
    // at -1.
    const int last = std::max(0, getSequenceCount() - 1);
    setSequenceID(type_ == AniPlayType::Backward ? last : 0);
}

// Clearing `over_` lets an action that plays once report its end again.
void ClipAniPlayer::setSequenceID(int keyFrame) {
    elapsed_ = 0;
    over_ = false;
    enter(keyFrame);
}

// Two flags, because a new key frame needs its sound and a layout, while a change of looks such as
// `setFlippedX` needs the layout alone and must not repeat the sound.
void ClipAniPlayer::enter(int keyFrame) {
    keyFrame_ = keyFrame;
    entered_ = changed_ = true;
}

void ClipAniPlayer::setPlayState(AniPlayState state, bool restart) {
    state_ = state;
    over_ = false;
    if (restart) autoSetSequenceID();
}

void ClipAniPlayer::setPlayType(AniPlayType type, bool restart) {
    type_ = type;
    over_ = false;
    if (restart) autoSetSequenceID();
}

// --- steps

void ClipAniPlayer::update(float) {
    // A player that updates itself steps in `visit`, and would run at double speed if this counted
    // too. The time passed is ignored.
    if (selfUpdate_) return;
    if (pauseWhenParentHidden && getParent() && !getParent()->isVisible()) return;
    step();
}

void ClipAniPlayer::visit(Renderer* renderer, const Transform& parentTransform,
                          uint32_t parentFlags) {
    if (selfUpdate_) {
        // Time stands still while the player is hidden or has another camera mask, and it is not
        // drawn then either.
        if (!isVisible() || getCameraMask() != engine::Director::kCameraFlag) return;
        step();
    }
    BaseAniPlayer::visit(renderer, parentTransform, parentFlags);
}

// The flags are cleared before the work. Time comes after the layout, so a key frame is shown
// before it can be left, and whatever the play-over function starts is laid out in the next step.
void ClipAniPlayer::step() {
    if (std::exchange(entered_, false)) playSound();
    if (std::exchange(changed_, false)) updateChildrenSprite();
    updateAnimation();
    if (outlines_) drawOutlines();
}

void ClipAniPlayer::playSound() const {
    const auto* keyFrame = data_->findKeyFrame(action_, keyFrame_);
    // A negative sound number means none.
    if (!playsSound_ || !keyFrame || keyFrame->sound < 0) return;
    SoundManager::getInstance().playSound(keyFrame->sound, false);
}

void ClipAniPlayer::updateAnimation() {
    // A still picture reports at each step and never moves on.
    if (state_ == AniPlayState::Over) return reportEnd();

    elapsed_ += 1;
    if (!isNeedUpdateSequence()) return;
    exDuration_ = 0;
    elapsed_ = 0;

    // Without key frames this is -1, so no next one fits and an action that plays once goes
    // straight to its end.
    const int last = getSequenceCount() - 1;
    const bool backward = type_ == AniPlayType::Backward;
    const int next = keyFrame_ + (backward ? -1 : 1);
    if (next >= 0 && next <= last) {
        enter(next);
    } else if (state_ == AniPlayState::Once) {
        // The last key frame's time keeps running out again and again; `over_` makes it one
        // report.
        if (!over_) reportEnd();
    } else if (last > 0) {
        enter(backward ? last : 0);
    }
}

void ClipAniPlayer::reportEnd() {
    // Set before the call: the function may start another action, which clears the flag, and
    // setting it afterwards would swallow that action's end.
    over_ = true;
    // A copy runs, because the function may set another one.
    if (const PlayOverFunction playOver = playOver_) playOver(nullptr);
}

float ClipAniPlayer::getDuration(const AnimationData::KeyFrame* keyFrame) const {
    const auto& config = the<GlobleConfig>();
    return keyFrame ? config.clipFrameTimeFactor * float(keyFrame->duration) : 0;
}

// With a factor of 2 and a duration of 3, a key frame stays for 6 steps. The extra duration is
// added before the factor applies, so 2 more make it 10.
bool ClipAniPlayer::isNeedUpdateSequence() const {
    const auto& config = the<GlobleConfig>();
    const auto* keyFrame = data_->findKeyFrame(action_, keyFrame_);
    const int duration = exDuration_ + (keyFrame ? keyFrame->duration : 0);
    return elapsed_ >= config.clipFrameTimeFactor * float(duration);
}

// Counts the steps until an attack box appears: 0 if there is one now, 10000 if none lies ahead.
// With a factor of 1, a key frame of 4 steps of which 1 has passed, then one of 3 and then the
// box, it gives 3 + 3 = 6. It looks forward without wrapping round, whatever the play type, and
// leaves out the extra duration.
int ClipAniPlayer::getGoAttackSequenceFrame() const {
    if (isArea(getAttackBox())) return 0;
    auto steps = int(getDuration(data_->findKeyFrame(action_, keyFrame_)) - elapsed_);
    for (int next = keyFrame_ + 1; next < getSequenceCount(); ++next) {
        if (isArea(data_->getAttackBox(action_, next))) return steps;
        steps += int(getDuration(data_->findKeyFrame(action_, next)));
    }
    return 10000;
}

// --- the picture

void ClipAniPlayer::updateChildrenSprite() {
    const AnimationData::Frame* frame = data_->findFrame(action_, keyFrame_);
    // Without a frame all sprites are hidden. With 8 sprites and a frame of 5 parts, the last 3
    // are.
    const auto count = frame ? size_t(frame->partCount) : 0;
    for (size_t i = 0; i < sprites_.size(); ++i) {
        sprites_[i]->setVisible(i < count);
        if (i >= count) continue;
        const AnimationData::Part& part = data_->parts[size_t(frame->firstPart) + i];
        const AnimationData::Module& module = data_->modules[size_t(part.module)];
        const Look& look = chooseLook(module.picture);
        sprites_[i]->setTexture(look.texture.get());
        sprites_[i]->setTextureRect(module.rect);
        // An additive picture keeps its blending even if a custom one is set.
        sprites_[i]->setBlendFunc(look.additive ? engine::BlendFunc::kAdditive
                                                : customBlend_.value_or(engine::BlendFunc()));
        placePart(*sprites_[i], part, module.rect.size);
    }
}

// Keeps one look for each picture, so the texture is searched again only if the alternative
// changes or translation is on. The reference is good until `looks_` is filled anew.
const ClipAniPlayer::Look& ClipAniPlayer::chooseLook(int picture) {
    const int alternative = getSuitChangeID(picture);
    std::optional<Look>& look = looks_[size_t(picture)];
    // A translated picture is asked for anew, because the language may have changed.
    if (!look || look->alternative != alternative || i18n_) look = findLook(picture, alternative);
    if (look->texture) look->texture->setSmooth(sUseAntialiasTextures_);
    return *look;
}

ClipAniPlayer::Look ClipAniPlayer::findLook(int number, int alternative) const {
    const AnimationData::Picture& picture = data_->pictures[size_t(number)];
    std::string path = picture.path;
    // An alternative is used as it is, untranslated. The -1 of a picture without a choice is no
    // index and leads to the picture itself.
    if (engine::hasIndex(picture.alternatives, alternative)) {
        path = picture.alternatives[size_t(alternative)];
    } else if (i18n_) {
        path = i18n_(path);
    }
    // Keeps the alternative that was asked for, even one that does not exist; otherwise
    // `chooseLook` would search again each time.
    return {engine::TextureCache::get().addImage(path),
            the<SceneCommonDataManager>().isImageNeedBlendAdditive(path), alternative};
}

void ClipAniPlayer::placePart(Sprite& sprite, const AnimationData::Part& part, Size size) const {
    const auto tint = part.tint < 0 ? AnimationData::Tint() : data_->tints[size_t(part.tint)];
    sprite.setColor(tint.color.rgb());
    sprite.setOpacity(tint.color.a);

    const PartTransform& own = kTransforms[part.transform];
    const PartTransform& shown = flippedX_ ? kTransforms[own.mirrored] : own;
    sprite.setFlippedX(shown.flipped);
    // Seen in the mirror, the tint's own turn goes the other way: 30 degrees become 330.
    sprite.setRotation(shown.rotation + (flippedX_ ? 360 - tint.rotation : tint.rotation));
    sprite.setScale(tint.scaleX, tint.scaleY);
    // A quarter turn lays the sprite's own width along the screen's height. So the scales change
    // places, and a part of 20 by 8 is placed as one of 8 by 20.
    if (shown.swapped) {
        sprite.setScale(tint.scaleY, tint.scaleX);
        std::swap(size.width, size.height);
    }
    // Mirrors about x = 0. A part 30 wide at 10 has its centre at 25; flipped, its left edge is at
    // -40 and the centre at -25.
    const float left = flippedX_ ? -part.corner.x - size.width : part.corner.x;
    sprite.setPosition(left + size.width / 2, part.corner.y - size.height / 2);
}

void ClipAniPlayer::setFlippedX(bool flipped) {
    if (flippedX_ == flipped) return;
    flippedX_ = flipped;
    changed_ = true;
}

void ClipAniPlayer::setCustomBlendFunc(engine::BlendFunc blend) {
    customBlend_ = blend;
    changed_ = true;
}

void ClipAniPlayer::setI18nFunc(I18nFunction function, const std::string&) {
    i18n_ = std::move(function);
    // Looks found with the former function, or without one, must not be used again.
    looks_.assign(looks_.size(), std::nullopt);
    changed_ = true;
}

// Does not ask for a layout, so the change waits for the next one.
void ClipAniPlayer::setSuitChange(int picture, int alternative) {
    if (alternative < 0) {
        suit_.erase(picture);
    } else {
        suit_[picture] = alternative;
    }
}

int ClipAniPlayer::getSuitChangeID(int picture) const {
    const auto found = suit_.find(picture);
    return found == suit_.end() ? -1 : found->second;
}

// --- shaders

void ClipAniPlayer::setGLProgramState(GLProgramState* state) {
    if (!state) return;
    for (Sprite* sprite : sprites_) sprite->setGLProgramState(state);
}

GLProgramState* ClipAniPlayer::getBaseGLProgramState() const {
    return sprites_.empty() ? nullptr : sprites_[0]->getGLProgramState();
}

// The name is kept for the sprites of later clips. Each sprite gets its own copy of the state, so
// a uniform has to be set on all of them, and again after a change to another clip.
void ClipAniPlayer::setUseCustomFSHShader(const std::string& file) {
    shaderFile_ = file;
    auto& shaders = the<ShaderManager>();
    const auto* state = file.empty() ? nullptr : shaders.getOrCreateWithGLProgram(file, false);
    for (Sprite* sprite : sprites_) sprite->setGLProgramState(state ? state->clone() : nullptr);
}

template <class... Values>
void ClipAniPlayer::setUniform(void (GLProgramState::*set)(const std::string&, Values...),
                               const std::string& name, Values... values) {
    for (const Sprite* sprite : sprites_) {
        // Sprites without a state are passed over.
        if (GLProgramState* state = sprite->getGLProgramState()) (state->*set)(name, values...);
    }
}

void ClipAniPlayer::setUniformInt(const std::string& name, int value) {
    setUniform(&GLProgramState::setUniformInt, name, value);
}

void ClipAniPlayer::setUniformFloat(const std::string& name, float value) {
    setUniform(&GLProgramState::setUniformFloat, name, value);
}

void ClipAniPlayer::setUniformVec2(const std::string& name, Vec2 value) {
    setUniform(&GLProgramState::setUniformVec2, name, value);
}

void ClipAniPlayer::setUniformVec3(const std::string& name, Vec3 value) {
    setUniform(&GLProgramState::setUniformVec3, name, value);
}

void ClipAniPlayer::setUniformVec4(const std::string& name, float x, float y, float z, float w) {
    setUniform(&GLProgramState::setUniformVec4, name, x, y, z, w);
}

void ClipAniPlayer::setUniformMat4(const std::string& name, const float matrix[16]) {
    setUniform(&GLProgramState::setUniformMat4, name, matrix);
}

void ClipAniPlayer::setUniformTexture(const std::string& name, Texture* texture) {
    setUniform(&GLProgramState::setUniformTexture, name, texture);
}

// --- outlines

void ClipAniPlayer::setShowColAtkBoxRect(bool show) {
    showsBoxes_ = show;
    makeOutlines();
}

void ClipAniPlayer::setShowColAtkBoxRect(bool show, bool recreate) {
    if (recreate && outlines_) std::exchange(outlines_, nullptr)->removeFromParent();
    setShowColAtkBoxRect(show);
}

void ClipAniPlayer::setShowCustomZoneBox(int zone, bool show, Color4F color) {
    // Erased first, because `emplace` would keep the old color of a zone that is shown already.
    shownZones_.erase(zone);
    if (show) shownZones_.emplace(zone, color);
    makeOutlines();
}

void ClipAniPlayer::makeOutlines() {
    constexpr int kAboveAllParts = 1000;
    // Parts are ordered from 0 up, so the outlines lie above them. Once made, the node stays and
    // is redrawn at each step, even with nothing to show.
    if (!outlines_) addChild(outlines_ = engine::DrawNode::create(), kAboveAllParts);
    drawOutlines();
}

void ClipAniPlayer::drawOutlines() {
    outlines_->clear();
    // Boxes have y pointing down, so it is negated for the screen. A box at (10, 20) of 30 by 40
    // goes from (10, -20) to (40, -60), and flipped from (-10, -20) to (-40, -60).
    const auto draw = [this](const Rect& box, Color4F color) {
        const float width = flippedX_ ? -box.size.width : box.size.width;
        const Vec2 corner(flippedX_ ? -box.minX() : box.minX(), -box.minY());
        outlines_->drawRect(corner, corner + Vec2(width, -box.size.height), color);
    };
    if (showsBoxes_) {
        draw(getCollisionBox(), Color4F(0, 1, 0, 1));
        draw(getAttackBox(), Color4F(1, 0, 0, 1));
    }
    for (const auto& [zone, color] : shownZones_) {
        if (isKeyFrameCustomZoneDataExist(zone)) draw(getKeyFrameCustomZoneData(zone), color);
    }
}

}  // namespace cc
