/*
 * Draws a percentage with a base shape and, one layer behind it, an optional trail, each of them a
 * loading bar or a radial timer. `setPercent` moves the base at once and notes where the trail
 * stands; `update` then takes the trail to the new value in equal steps. Frame updates are
 * requested by `startTrail`, so the function set from outside depends on a trail too. Looks are
 * passed straight on to the shapes and not kept here, so the shapes must exist before a direction
 * or insets are set.
 */
#include "zokCore/component/ui/UIProgressBar.h"

#include <algorithm>

#include "engine/draw/ProgressTimer.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

// "x|y|width|height"; empty for anything else.
Rect readCapInsets(const std::string& text) {
    // Four numbers of one digit and three separators make only seven characters, so "1|2|3|4"
    // counts as empty, while "10|2|3|4" has eight and is read.
    constexpr size_t kShortest = 8;
    const std::vector<std::string> parts = Tools::split(text, "|");
    if (text.size() < kShortest || parts.size() != 4) return {};
    const auto number = [&](size_t i) { return static_cast<float>(Tools::toInt(parts[i])); };
    return {number(0), number(1), number(2), number(3)};
}

}  // namespace

// --- making it

UIProgressBar::UIProgressBar(const std::string& formName, const std::string& elementName,
                             const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    setAnchorType(values.getInt("anchor"));

    // Here a frame in the layout lets the animation go on, and none holds its first picture.
    AniPlayer* decoration =
        createLayoutPlayer(UIEditorData::kAnimation, AniPlayState::Loop, AniPlayState::Over);
    // The trail lies at -1 and the base at 0, so -2 is behind both and 1 in front of both.
    if (decoration) addChild(decoration, values.getInt("decorationBelow") == 1 ? -2 : 1);

    const bool radial = values.getInt("radial") != 0;
    base_ = addShape(values.getString("picture"), values.getColor("colour"), radial, 0);
    base_.getNode()->setPosition(static_cast<float>(values.getInt("offsetX")),
                                 static_cast<float>(values.getInt("offsetY")));
    if (values.getInt("trail") == 1) {
        trail_ =
            addShape(values.getString("trailPicture"), values.getColor("trailColour"), radial, -1);
        startTrail(values.getInt("trailSpeed"));
    }
    const Rect capInsets = readCapInsets(values.getString("capInsets"));
    // Absent or malformed text has given the empty rectangle, and the bars then stay unsliced.
    if (capInsets != Rect()) {
        setScale9Enabled(true);
        setCapInsets(capInsets);
    }
    // Only now, when base and trail are both there, does the direction reach the two of them.
    setDirection(Direction(values.getInt("direction")));
    setPercent(static_cast<float>(values.getInt("percent")), true);
}

UIProgressBar::UIProgressBar(const std::string& picture, int trailingFrames, float percent,
                             Color3B color, Color3B trailingColor, Direction direction) {
    // The trail is made before `initWith`, so that the direction and the percentage set there
    // reach it as well.
    trail_ = addShape(picture, Color4B(trailingColor), false, -1);
    startTrail(trailingFrames);
    initWith(picture, percent, color, direction);
}

void UIProgressBar::initWith(const std::string& picture, float percent, Color3B color,
                             Direction direction) {
    // A base that is already there stays: a second call changes the direction and the percentage,
    // but neither picture nor colour.
    if (!base_.getNode()) base_ = addShape(picture, Color4B(color), false, 0);
    setDirection(direction);
    setPercent(percent, true);
}

void UIProgressBar::initWith(int formIndex, int elementIndex, const std::string& picture,
                             float percent, Color3B color, Direction direction) {
    initWithLayout(formIndex, elementIndex);
    initWith(picture, percent, color, direction);
}

UIProgressBar::Shape UIProgressBar::addShape(const std::string& picture, Color4B color, bool radial,
                                             int depth) {
    Shape shape;
    if (radial) {
        Sprite* sprite = Sprite::create();
        engine::showPicture(sprite, engine::findPicture(picture, engine::TextureKind::File));
        // The timer cuts its sector out of a sprite, so the picture is loaded into one first.
        shape.sector = ProgressTimer::create(sprite);
    } else {
        shape.bar = LoadingBarExtend::create(picture);
    }
    Node* node = shape.getNode();
    node->setColor(color.rgb());
    // The node takes colour and opacity apart, so the alpha of the record's colour goes in here.
    node->setOpacity(color.a);
    addChild(node, depth);
    return shape;
}

void UIProgressBar::startTrail(int frames) {
    // With 0 frames or fewer the trail does not lag: `setPercent` then moves it together with the
    // base.
    trailFrames_ = frames;
    scheduleUpdate();
}

// --- percent

Node* UIProgressBar::Shape::getNode() const {
    if (bar) return bar;
    return sector;
}

float UIProgressBar::Shape::getPercent() const {
    // Needs a shape that has one of the two; callers ask `getNode` first, since an absent trail
    // has neither.
    return bar ? bar->getPercent() : sector->getPercentage();
}

void UIProgressBar::Shape::setPercent(float percent) const {
    // In this order "not a number" becomes 0.
    const float shown = std::max(0.0f, std::min(percent, 100.0f));
    bar ? bar->setPercent(shown) : sector->setPercentage(shown);
}

void UIProgressBar::setPercent(float percent, bool immediate) {
    // An equal value changes nothing, so a trail that is under way keeps its start and its
    // remaining frames.
    if (percent == percent_) return;
    percent_ = percent;
    if (base_.getNode()) base_.setPercent(percent);
    if (!trail_.getNode()) return;
    // After an immediate change the trail already stands at the goal. The frames counted below
    // then lead from the goal to the goal, and nothing is seen to move.
    if (immediate || trailFrames_ <= 0) trail_.setPercent(percent);
    // The start is where the trail is shown now, not the former percentage. A second change in
    // mid-course therefore goes on from there without a jump, with the full number of frames
    // again.
    trailStart_ = trail_.getPercent();
    trailFramesLeft_ = std::max(0, trailFrames_);
}

void UIProgressBar::update(float) {
    // A copy runs, because the function may set another one.
    if (const auto function = updateFunction_) function(this);
    // Also guards the division below: frames are left only when `trailFrames_` is above 0.
    if (trailFramesLeft_ <= 0) return;
    // Counted down before use, so that the last step has 0 left and lands exactly on the goal.
    // From 80 to 50 in 10 frames, the first step has 9 left and shows 50 + 30 * 0.9 = 77.
    --trailFramesLeft_;
    const float wayLeft = static_cast<float>(trailFramesLeft_) / static_cast<float>(trailFrames_);
    trail_.setPercent(percent_ + (trailStart_ - percent_) * wayLeft);
}

// --- looks

template <class Function>
void UIProgressBar::forEachBar(Function function) const {
    // Sectors and a missing trail have a null bar and are passed over, so the setters built on
    // this do nothing for them.
    for (LoadingBarExtend* bar : {base_.bar, trail_.bar}) {
        if (bar) function(bar);
    }
}

void UIProgressBar::setDirection(Direction direction) {
    forEachBar([=](LoadingBarExtend* bar) { bar->setDirection(direction); });
    for (ProgressTimer* sector : {base_.sector, trail_.sector}) {
        if (sector) sector->setReverseDirection(direction != Direction::Left);
    }
}

void UIProgressBar::setScale9Enabled(bool enabled) {
    forEachBar([=](LoadingBarExtend* bar) { bar->setScale9Enabled(enabled); });
}

void UIProgressBar::setCapInsets(const Rect& middle) {
    forEachBar([&](LoadingBarExtend* bar) {
        bar->setCapInsets(middle);
        // The size is given again after the insets, so that the sliced bar fills the control.
        bar->setContentSize(getContentSize());
    });
}

void UIProgressBar::resetBarSize(Size size) {
    forEachBar([=](LoadingBarExtend* bar) {
        bar->setScale9Enabled(true);
        bar->setContentSize(size);
    });
    // A sector is resized by scaling its sprite. The scale is reckoned from the texture and not
    // from the present scale, so repeated calls do not add up: a picture 100 wide in a size of 200
    // gets 2 each time.
    for (const ProgressTimer* sector : {base_.sector, trail_.sector}) {
        const Texture* texture = sector ? sector->getSprite()->getTexture() : nullptr;
        if (!texture) continue;
        const Size picture = texture->getContentSize();
        sector->getSprite()->setScale(size.width / picture.width, size.height / picture.height);
    }
}

// Works for a bar only; a sector keeps the picture it was made with.
void UIProgressBar::setBaseLoadingBarTexture(const std::string& picture) {
    if (base_.bar) base_.bar->loadTexture(picture);
}

void UIProgressBar::setTrackLoadingBarTexture(const std::string& picture) {
    if (trail_.bar) trail_.bar->loadTexture(picture);
}

}  // namespace cc
