/*
 * Builds a box from its layout entry and record: an animation player and, where the record asks
 * for one, a coloured ground behind it. The start looks up the ids of three animations, plays the
 * first and, for two of the play states, lets the second follow. Later changes go through
 * `setAnimationID`, which drops the callback for the end of the old animation and prepares the
 * inner player again, so a new callback has to be set after it. Without a player the animation
 * calls return early.
 */
#include "zokCore/component/ui/UIAniBox.h"

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/extension/WhiteTexture.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

constexpr int kWhiteSide = 4;
// Covers every screen, wherever the box stands.
constexpr float kEndless = 10000;

}  // namespace

// --- making it

UIAniBox::UIAniBox(const std::string& formName, const std::string& elementName,
                   const UISourceControlData& record) {
    initWith(formName, elementName, record, true);
}

void UIAniBox::initWith(const std::string& formName, const std::string& elementName,
                        const UISourceControlData& record, bool full) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    // `localised_` and `playState_` must be set before `initAnimations`, which reads both while it
    // makes the player. Without `full` the state stays `kLoop`.
    localised_ = values.getInt("localised") == 1;
    if (full) {
        playState_ = values.getInt("playState");
        if (values.getUInt("background") != 0) {
            const bool wholeScreen =
                !values.has("wholeScreen") || values.getInt("wholeScreen") == 1;
            addBackground(values.getColor("background"), wholeScreen);
        }
        catchTouches(values.getInt("touchMode"), values.getInt("outsideAction"));
    }
    initAnimations();
    // Last, because moving the anchor also shifts the children the other way; the ground and the
    // player must already be there to stay where they are seen.
    setAnchorType(values.getInt("anchor"));
}

void UIAniBox::initWith(int formIndex, int elementIndex) {
    initWithLayout(formIndex, elementIndex);
    initAnimations();
}

void UIAniBox::initAnimations() {
    animations_ = {findAnimation(UIEditorData::kAnimation),
                   findAnimation(UIEditorData::kSecondAnimation),
                   findAnimation(UIEditorData::kThirdAnimation)};
    setAniPlayer(createLayoutPlayer(UIEditorData::kAnimation, getFirstState(), getFirstState()));
    scalePlayer({1, 1});
    setAniplayerPlayerState();
}

// The layout may have hidden the box before there was a player, so the player takes over the box's
// visibility here.
void UIAniBox::setAniPlayer(AniPlayer* player) {
    player_ = player;
    if (!player) return;
    preparePlayer();
    player->setVisible(isVisible());
    addChild(player);
}

// After every change of the animation, which may have made a new inner player.
void UIAniBox::preparePlayer() {
    BaseAniPlayer* inner = player_->getInnerPlayer();
    if (!inner) return;
    inner->pauseWhenParentHidden = true;
    if (!localised_) return;
    inner->setI18nFunc(
        [](const std::string& path) {
            return MultiLanguageManager::getInstance().getCurrentLanguageFontPath(path);
        },
        "");
}

// `first` is the layout field with the animation's number, and the field after it holds the
// action. The number leads to a file name, and that to the class id in the scene data. A negative
// number gives a default id.
AnimationID UIAniBox::findAnimation(int first) const {
    AnimationID id;
    const int animation = layoutValue(first);
    if (animation < 0) return id;
    const auto& scenes = the<SceneCommonDataManager>();
    const auto& manager = forms();
    id.animationId = scenes.getClassIDByAniFileName(manager.getAniFileNameByUIAniID(animation));
    id.actionId = layoutValue(first + 1);
    return id;
}

// A frame in the layout is a still picture.
AniPlayState UIAniBox::getFirstState() const {
    // The states other than `kLoop` need an animation that ends. With `kLoop`, frame -1 gives
    // `Loop`, while frame 12 gives `Over` and stands still.
    if (playState_ != kLoop) return AniPlayState::Once;
    return layoutValue(UIEditorData::kAnimationFrame) == -1 ? AniPlayState::Loop
                                                            : AniPlayState::Over;
}

void UIAniBox::addBackground(Color4B color, bool wholeScreen) {
    Texture* white = getWhiteTexture("/zok_4x4_white_image", kWhiteSide);
    ENGINE_ASSERT(white, "The 4x4 empty texture was created unsuccessfully.");
    if (!white) return;
    hasEndlessBackground_ = wholeScreen;
    background_ = Sprite::createWithTexture(white);
    background_->setColor(color.rgb());
    background_->setOpacity(color.a);
    background_->setScale(kEndless);
    addChild(background_, -1);
    fitBackground();
}

// A side that reaches the screen's length becomes endless, the others fit the box: 200 x 100 on a
// 1280 x 720 screen gives the scales 200 / 4 = 50 and 100 / 4 = 25. `setContentSize` also calls
// this before there is a ground.
void UIAniBox::fitBackground() {
    if (!background_ || hasEndlessBackground_) return;
    const Size size = getContentSize(), screen = Director::get().getWinSize();
    background_->setAnchorPoint({0, 0});
    background_->setPosition(getTouchRect().origin);
    background_->setScale(size.width >= screen.width ? kEndless : size.width / kWhiteSide,
                          size.height >= screen.height ? kEndless : size.height / kWhiteSide);
}

// --- animations

void UIAniBox::setAnimationID(const AnimationID& id) {
    if (!player_) return;
    // Otherwise the callback of the old animation would run at the end of the new one.
    player_->setPlayOverFunction(nullptr);
    player_->resetAnimation(id);
    preparePlayer();
}

void UIAniBox::setAnimationID(const std::string& name, int action, int keyFrame, bool selfUpdate,
                              AniPlayState state) {
    const auto& scenes = the<SceneCommonDataManager>();
    setAnimationID({scenes.getClassIDByAniFileName(name), action, keyFrame, selfUpdate, state});
}

const AnimationID& UIAniBox::getAnimationIdByEditorAniId(EditorAniID id) const {
    static const AnimationID kNone;
    // A negative id becomes a huge number here and so also gets the empty entry.
    const auto place = static_cast<size_t>(id);
    return place < animations_.size() ? animations_[place] : kNone;
}

void UIAniBox::setAnimationIDByEditorAniID(EditorAniID id, AniPlayState state,
                                           std::function<void(void*)> onOver) {
    // A copy, so that the state set below doesn't change the stored entry.
    AnimationID animation = getAnimationIdByEditorAniId(id);
    if (!player_ || animation.animationId < 0 || animation.actionId < 0) return;
    animation.state = state;
    setAnimationID(animation);
    if (state == AniPlayState::Once && onOver) {
        callWhenOver([onOver = std::move(onOver)] { onOver(nullptr); });
    }
}

// The function is posted, not called from within the player's callback, because it may call
// `setAnimationID`, which replaces that very callback.
void UIAniBox::callWhenOver(std::function<void()> function) {
    player_->setPlayOverFunction(
        [this, function = std::move(function)](void*) { postTask(function); });
}

// The player has been given its first state; this lets the second animation follow.
void UIAniBox::setAniplayerPlayerState() {
    if (!player_ || (playState_ != kThenLoop && playState_ != kThenOnce)) return;
    // Starting the second animation clears this callback, so the change happens once. If the
    // layout has no second one, the first stays at its end.
    callWhenOver([this] {
        setAnimationIDByEditorAniID(
            kSecondAnimation, playState_ == kThenLoop ? AniPlayState::Loop : AniPlayState::Once,
            nullptr);
    });
}

void UIAniBox::reset() {
    AnimationID first = animations_[kFirstAnimation];
    if (!player_ || first.animationId < 0) return;
    // Frame -1 stands for no frame and becomes 0, the start.
    first.keyFrame = std::max<int>(0, layoutValue(UIEditorData::kAnimationFrame));
    first.state = getFirstState();
    setAnimationID(first);
    // `setAnimationID` has just dropped the callback that brings the second animation, so it is
    // set again.
    setAniplayerPlayerState();
}

void UIAniBox::resizeAniplayerByCollisionBox(AniPlayer* player) const {
    if (!player || !player->getInnerPlayer()) return;
    const Size size = getContentSize(), box = player->getInnerPlayer()->getCollisionBox().size;
    // An empty collision box leaves the scale as it was and avoids a division by zero. A box 200
    // wide over a collision box 100 wide gives 2.
    if (box.width > 0 && box.height > 0) {
        player->setScale(size.width / box.width, size.height / box.height);
    }
}

GLProgramState* UIAniBox::getBaseGLProgramState() {
    const BaseAniPlayer* inner = player_ ? player_->getInnerPlayer() : nullptr;
    return inner ? inner->getBaseGLProgramState() : nullptr;
}

// --- place

void UIAniBox::scalePlayer(Vec2 factor) {
    // The layout gives percentages: 150 with a factor of 1 becomes 1.5. The scale is worked out
    // from the layout anew, so repeated calls don't add up.
    if (!player_) return;
    player_->setScale(factor.x * layoutValue(UIEditorData::kScaleX) / 100,
                      factor.y * layoutValue(UIEditorData::kScaleY) / 100);
}

void UIAniBox::setVisible(bool visible) {
    CreateT::setVisible(visible);
    if (!player_) return;
    player_->setVisible(visible);
    // This also happens when the box was visible already. It restarts what the inner player has
    // now, not the first animation as `reset` does.
    if (visible && replaysOnShow_ && player_->getInnerPlayer()) player_->getInnerPlayer()->reset();
}

void UIAniBox::setContentSize(Size size) {
    CreateT::setContentSize(size);
    fitBackground();
}

void UIAniBox::onFormReadyLogic() {
    adaptAboutMiddle();
    // With 1 the box itself has just been stretched and the player keeps its scale; above 1 the
    // box keeps its size and the player is scaled to the screen.
    if (layoutValue(UIEditorData::kAdapt) <= 1) return;
    scalePlayer(forms().getScreenScale());
}

}  // namespace cc
