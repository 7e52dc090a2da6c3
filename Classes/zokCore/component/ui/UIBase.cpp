/*
 * Gives a form's controls their place, size, depth and visibility from the editor's layout, and
 * carries them through the life of a form. Besides the engine's children, a control keeps a list
 * of its elements, and readiness, searches and the enter and out actions pass down that list from
 * holder to element. Layout rectangles count from the top of the screen and are turned into world
 * positions, then into the parent's space. `designPosition_` remembers the resting place, since
 * actions may move the node away from it.
 */
#include "zokCore/component/ui/UIBase.h"

#include <algorithm>
#include <cmath>

#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"
#include "zokCore/component/ui/UIControlTypes.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace cc {

namespace {

// High enough to lie above the control's ordinary children.
constexpr int kTouchBlockerDepth = 100000;
constexpr float kNotchHeight = 70;

Vec2 centerOf(const Rect& rect) {
    return {rect.origin.x + rect.size.width / 2, rect.origin.y + rect.size.height / 2};
}

// A node without a parent keeps the world point as its position; `addElement` converts it once
// there is a parent.
Vec2 toSpaceOf(const Node* parent, Vec2 worldPoint) {
    return parent ? parent->convertToNodeSpace(worldPoint) : worldPoint;
}

}  // namespace

UIBase::UIBase() = default;

// The list and `holder_` are plain pointers to each other, so both sides must be cleared before
// this control is gone.
UIBase::~UIBase() {
    for (UIBase* element : elements_) element->holder_ = nullptr;
    if (holder_) holder_->dropElement(this);
    forms().forget(this);
}

bool UIBase::init() {
    setCascadeColorAndOpacityEnabled(true);
    return true;
}

void UIBase::initWithRecord(const std::string& formName, const std::string& elementName,
                            const UISourceControlData& record) {
    // The names come first, as they give the indices by which the layout is read.
    setUIElementName(formName, elementName);
    initWithLayout(formIndex_, elementIndex_);

    const UIControlValues values(record);
    if (values.has("enterAction")) setEnterActionID(values.getInt("enterAction"));
    if (values.has("outAction")) setOutActionID(values.getInt("outAction"));
}

void UIBase::initWithLayout(int formIndex, int elementIndex) {
    formIndex_ = formIndex;
    elementIndex_ = elementIndex;
    setElementZOrder(layoutValue(UIEditorData::kDepth));
    // This also sets `designRect_`, from which the next line takes the size.
    placeAtCenterOf(getBlockRect());
    setContentSize(designRect_.size);
    setVisible(layoutValue(UIEditorData::kHidden) != 1);
}

// Reads three fields in a row: animation, action and frame. Frame -1 starts at 0 in the state
// `withoutFrame`; frame 12 starts at 12 in the state `withFrame`. A negative animation gives no
// player.
AniPlayer* UIBase::createLayoutPlayer(UIEditorData::FormDataType first, AniPlayState withFrame,
                                      AniPlayState withoutFrame) const {
    const int animation = layoutValue(first), frame = layoutValue(first + 2);
    if (animation < 0) return nullptr;
    const std::string& name = forms().getAniFileNameByUIAniID(animation);
    return AniPlayer::create(name, layoutValue(first + 1), std::max(0, frame), true,
                             frame == -1 ? withoutFrame : withFrame);
}

// --- who it is

void UIBase::setUIElementName(const std::string& formName, const std::string& elementName) {
    formName_ = formName;
    elementName_ = elementName;
    const auto& index = forms().getUIDataIndexByName(formName, elementName);
    formIndex_ = index.formIndex;
    elementIndex_ = index.elementIndex;
    if (!elementName.empty()) alignment_ = layoutValue(UIEditorData::kAlignment);
}

int16_t UIBase::layoutValue(int type) const {
    return forms().getBlockDataByType(formIndex_, elementIndex_, type);
}

// --- elements

void UIBase::addElement(UIBase* element) {
    if (!element || element->getParent()) return;
    recordElement(element);
    addChild(element, element->elementZOrder_);
    // Until now the element had no parent, so its position was a world position. With the parent's
    // origin at (400, 200), unscaled, (500, 300) becomes (100, 100).
    element->placeInWorld(element->getPosition());
}

// Dropping it from its former holder first keeps an element in one list, and once in it, even if
// the holder stays the same.
void UIBase::recordElement(UIBase* element) {
    if (element->holder_) element->holder_->dropElement(element);
    element->holder_ = this;
    elements_.push_back(element);
}

void UIBase::dropElement(UIBase* element) {
    const auto found = std::find(elements_.begin(), elements_.end(), element);
    // An element that already belongs to another holder must keep its `holder_`.
    if (found == elements_.end()) return;
    elements_.erase(found);
    element->holder_ = nullptr;
}

void UIBase::dropIfElement(Node* child) {
    auto* element = dynamic_cast<UIBase*>(child);
    if (element && element->holder_) element->holder_->dropElement(element);
}

void UIBase::onChildRemoved(Node* child) {
    // Somebody else may remove the blocker, and the pointer must not outlast it.
    if (child == touchBlocker_) touchBlocker_ = nullptr;
    if (auto* element = dynamic_cast<UIBase*>(child)) dropElement(element);
}

UIBase* UIBase::findChildByName(const std::string& formName, const std::string& elementName) {
    const auto& index = forms().getUIDataIndexByName(formName, elementName);
    UIBase* found = findChildByIndex(index.formIndex, index.elementIndex);
    if (!found) forms().noteMissing(formName, elementName);
    return found;
}

void UIBase::noteMissing(const std::string& elementName) const {
    forms().noteMissing(formName_, elementName);
}

// Searches depth first, beginning with this control. Negative indices find nothing, even if a
// control has the same ones.
UIBase* UIBase::findChildByIndex(int formIndex, int elementIndex) {
    if (formIndex < 0 || elementIndex < 0) return nullptr;
    if (formIndex == formIndex_ && elementIndex == elementIndex_) return this;
    for (UIBase* element : elements_) {
        if (UIBase* found = element->findChildByIndex(formIndex, elementIndex)) return found;
    }
    return nullptr;
}

void UIBase::addChild(Node* node, int localZ, bool fitToParent) {
    ENGINE_ASSERT(node, "Argument must be non-nil");
    if (!node) return;
    if (fitToParent) {
        const Size mine = getContentSize(), its = node->getContentSize();
        // Both axes are scaled on their own: a node of 100 x 100 in a control of 200 x 100 gets 2
        // and 1, which distorts it.
        node->setScale(mine.width / its.width, mine.height / its.height);
    }
    addChild(node, localZ);
}

// --- building and layout

void UIBase::onFormReady() {
    // The control goes before its elements, because their world positions are converted through
    // its final place.
    onFormReadyLogic();
    // A copy, since what an element does here may change the list.
    const std::vector<UIBase*> elements = elements_;
    for (UIBase* element : elements) element->onFormReady();
}

void UIBase::adaptToScreen() {
    if (layoutValue(UIEditorData::kAdapt) != 1) return;
    placeAtCenterOf(getStretchedBlockRect());
    setContentSize(designRect_.size);
}

// A layout's rectangle gives the place of the centre.
void UIBase::adaptAboutMiddle() {
    const int anchor = getAnchorType();
    // Where `setAnchorType` moves the anchor, as in `UIAniBox`, the position is the centre while
    // the rectangle is applied, and the last call moves it back to the wanted point.
    setAnchorType(kCenter);
    adaptToScreen();
    setAnchorType(anchor);
}

Rect UIBase::getBlockRect() const {
    return forms().getBlockRect(formIndex_, elementIndex_);
}

// The four parts are cut to whole numbers one by one: a width of 101 at a scale of 1.5 gives 151.
Rect UIBase::getStretchedBlockRect() const {
    const Vec2 scale = forms().getScreenScale();
    const Rect rect = getBlockRect();
    return {std::trunc(rect.origin.x * scale.x), std::trunc(rect.origin.y * scale.y),
            std::trunc(rect.size.width * scale.x), std::trunc(rect.size.height * scale.y)};
}

void UIBase::placeAtCenterOf(const Rect& designRect) {
    designRect_ = designRect;
    const Vec2 center = centerOf(designRect);
    // The rectangle counts downwards and the world upwards. On a screen 720 high, a rectangle at
    // (100, 50) of 200 x 100 has its centre at (200, 100) and is placed at (200, 620).
    placeInWorld({center.x, Director::get().getWinSize().height - center.y});
}

void UIBase::placeInWorld(Vec2 worldPosition) {
    setDesignPosition(toSpaceOf(getParent(), worldPosition));
}

void UIBase::setDesignPosition(Vec2 position) {
    designPosition_ = position;
    setPosition(position);
}

// The editor's alignment has a group of bits for each direction; of several the first one counts.
void UIBase::onChildCreateComplete() {
    if (alignment_ == -1 || !getParent()) return;

    const Size screen = Director::get().getWinSize();
    const UIBase* father = getFather();
    // A father gives the frame to align in; a control directly in a form uses the whole screen.
    const Rect frame = father ? father->designRect_ : Rect({}, screen);

    // Bits 0 to 2 are left, middle and right; 3 and 6 are top, with and without room for the
    // notch; 4 and 5 are middle and bottom. An alignment of 34 has bits 1 and 5: middle and
    // bottom.
    const auto has = [this](int bit) { return (alignment_ >> bit & 1) != 0; };
    const Vec2 center = centerOf(designRect_);
    Vec2 place;
    if (has(0)) {
        place.x = center.x;
    } else if (has(1)) {
        // Keeps the distance from the middle: with a screen 1280 wide, a centre at 700 and a frame
        // 400 wide, this gives 200 - (640 - 700) = 260.
        place.x = frame.size.width / 2 - (screen.width / 2 - center.x);
    } else if (has(2)) {
        // Keeps the distance from the right edge: a centre at 1200 on that screen is 80 from the
        // edge, so the frame of 400 gives 320.
        place.x = frame.size.width - (screen.width - center.x);
    }
    if (has(3)) {
        place.y = center.y + (ZokSDK::hasNotch() ? kNotchHeight : 0);
    } else if (has(6)) {
        place.y = center.y;
    } else if (has(4)) {
        place.y = frame.size.height / 2 - (screen.height / 2 - center.y);
    } else if (has(5)) {
        place.y = frame.size.height - (screen.height - center.y);
    }
    placeInWorld({place.x + frame.origin.x, frame.size.height - (place.y + frame.origin.y)});
}

Vec2 UIBase::getAnchorShare(int anchorType) {
    // The index is the anchor type, and y grows upwards, so {0, 1} is the top left.
    // `setAnchorType` keeps `anchorType_` within the table.
    static constexpr Vec2 kShares[] = {{0.5f, 0.5f}, {0, 1},    {0, 0},    {1, 1},   {1, 0},
                                       {0.5f, 1},    {0.5f, 0}, {0, 0.5f}, {1, 0.5f}};
    return kShares[anchorType];
}

// The lower left corner as seen from the anchor: a size of 200 x 100 gives (-100, -50) for the
// centre and (-200, -100) for the top right.
Vec2 UIBase::getCorner(Size size) const {
    const Vec2 share = getAnchorShare(anchorType_);
    return {-share.x * size.width, -share.y * size.height};
}

const UIBase* UIBase::getFather() const {
    const auto* father = dynamic_cast<const UIBase*>(getParent());
    // A form's root has the form's name, and the form object that may stand below it has none.
    const bool isForm =
        father && (father->elementName_.empty() || father->elementName_ == father->formName_);
    return isForm ? nullptr : father;
}

// This only stores the type; `touchRect_` follows with the next `setContentSize`.
void UIBase::setAnchorType(int type) {
    anchorType_ = type >= kCenter && type <= kRightCenter ? type : kCenter;
}

void UIBase::setContentSize(Size size) {
    CreateT::setContentSize(size);
    touchRect_ = {getCorner(size), size};
}

// The node moves by the difference of the two corners and its children move back by the same. For
// 200 x 100, going from the centre to the lower left changes the corner from (-100, -50) to (0,
// 0), so the node goes 100 left and 50 down, and the children 100 right and 50 up.
void UIBase::moveAnchorTo(int anchorType) {
    const Vec2 corner = touchRect_.origin;
    // Named with the class on purpose: an override such as that of `UIAniBox` calls `moveAnchorTo`
    // and would come back here without end.
    UIBase::setAnchorType(anchorType);
    UIBase::setContentSize(getContentSize());
    const Vec2 way = corner - touchRect_.origin;
    if (way == Vec2()) return;

    // The transform takes the node's scale and rotation into account. Subtracting the position
    // leaves only the shift, which is added to the resting place rather than to where an action
    // has the node now.
    setDesignPosition(designPosition_ + getNodeToParentTransform().apply(way) - getPosition());
    for (const RefPtr<Node>& child : getChildren()) {
        if (auto* element = dynamic_cast<UIBase*>(child.get())) {
            element->setDesignPosition(element->getDesignPosition() - way);
        } else {
            child->setPosition(child->getPosition() - way);
        }
    }
}

Rect UIBase::getTouchRectInWorldTransform() const {
    return {convertToWorldSpace({}) + getCorner(touchRect_.size), touchRect_.size};
}

// Adds up positions for as long as the parents are `UIBase`; a parent of another kind ends the
// sum.
Vec2 UIBase::getWorldPosition() const {
    const auto* father = dynamic_cast<const UIBase*>(getParent());
    return father ? father->getWorldPosition() + getPosition() : getPosition();
}

bool UIBase::isInScreen() const {
    const Rect screen({}, Director::get().getWinSize());
    return screen.intersects({convertToWorldSpace({}), getContentSize()});
}

// Positions count as centres. Vertically this fills the gap from the lower edge of `a` to the
// upper edge of `b`: centres at 500 and 200, both 100 high, give 450 - 250 = 200 and a centre at
// 350. Horizontally it spans both, from the left edge of `a` to the right edge of `b`: centres at
// 100 and 400, both 100 wide, give 400 and a centre at 250.
void UIBase::alignWith(bool vertical, UIBase* a, UIBase* b) {
    const Vec2 from = a->getWorldPosition(), to = b->getWorldPosition();
    Vec2 position = getWorldPosition();
    Size size = getContentSize();
    if (vertical) {
        const float upper = from.y - a->getContentSize().height / 2;
        size.height = upper - (to.y + b->getContentSize().height / 2);
        position.y = upper - size.height / 2;
    } else {
        const float left = from.x - a->getContentSize().width / 2;
        size.width = to.x + b->getContentSize().width / 2 - left;
        position.x = left + size.width / 2;
    }
    placeInWorld(position);
    setContentSize(size);
}

void UIBase::setCascadeColorAndOpacityEnabled(bool enabled) {
    setCascadeColorEnabled(enabled);
    setCascadeOpacityEnabled(enabled);
}

// --- touch

void UIBase::setSwallowTouches(bool swallow) {
    if (touchListener_) touchListener_->setSwallowTouches(swallow);
}

bool UIBase::isSwallowTouches() const {
    return touchListener_ && touchListener_->isSwallowTouches();
}

void UIBase::setTouchEnable(bool enable) {
    if (enable == isTouchEnable()) return;
    if (enable) {
        // The layer is removed by a later task, which holds it until then. `touchBlocker_` is
        // cleared at once, so a new blocker made in the meantime isn't affected by that removal.
        engine::postToMainThread(
            [blocker = RefPtr<Node>(touchBlocker_)] { blocker->removeFromParent(); });
        touchBlocker_ = nullptr;
        return;
    }
    touchBlocker_ = Layer::create();
    addChild(touchBlocker_, kTouchBlockerDepth);
    TouchListener* listener = TouchListener::create();
    listener->setSwallowTouches(true);
    // Takes a touch wherever it lies, as nothing compares it with the control's box.
    listener->onTouchBegan = [](Touch*, Event* event) {
        event->stopPropagation();
        return true;
    };
    getEventDispatcher()->addListener(listener, touchBlocker_);
}

void UIBase::ignoreTouches(float seconds) {
    setTouchEnable(false);
    after(seconds, [this] { setTouchEnable(true); });
}

// --- coming and going

void UIBase::beforeRunEnterAction() {
    const std::vector<UIBase*> elements = elements_;
    for (UIBase* element : elements) element->beforeRunEnterAction();
}

void UIBase::runEnterActionBy(const ActionWrapper& wrap) {
    // The elements don't start their actions either, and `enterActionStarted` isn't sent.
    if (forms().isElementSkipEnterAction(formName_, elementName_)) return;
    closing_ = false;
    // An earlier out action may have left the node elsewhere.
    setPosition(designPosition_);
    runFormAction(enterActionID_, wrap, kEnterActionTag);
    const std::vector<UIBase*> elements = elements_;
    // `wrap` is for this control alone; the elements start their own actions without it.
    for (UIBase* element : elements) element->runEnterAction();
    enterActionStarted(this);
}

void UIBase::runOutActionBy(const ActionWrapper& wrap) {
    // The out action of a pop-up begins at its root, or at the form object below that.
    UIBase* root = elementName_.empty() && holder_ ? holder_ : this;
    // Marks a pop-up only when the action begins at its root, not when a single control inside it
    // goes out. `runEnterActionBy` takes the mark back.
    if (root->elementName_ == formName_ && forms().isPopUp(root)) root->closing_ = true;
    runFormAction(outActionID_, wrap, kOutActionTag);
    const std::vector<UIBase*> elements = elements_;
    for (UIBase* element : elements) element->runOutAction();
    outActionStarted(this);
}

void UIBase::runFormAction(int action, const ActionWrapper& wrap, int tag) {
    // Both are stopped, so that an enter and an out action don't pull at the node together.
    stopActionByTag(kEnterActionTag);
    stopActionByTag(kOutActionTag);
    if (action != -1) {
        KodoActionDataManager::getInstance().runActionByNodeBy(this, action, wrap, tag);
    } else if (wrap) {
        // Without an action, `wrap` still gets its turn, so it must accept null and return
        // something that can run.
        runAction(wrap(nullptr));
    }
}

void UIBase::runGameAction(int action, int tag) {
    KodoActionDataManager::getInstance().runActionByNode(this, action, tag);
}

bool UIBase::isRunningEnterOrOutAction() const {
    return getActionByTag(kEnterActionTag) || getActionByTag(kOutActionTag);
}

FiniteTimeAction* UIBase::createUIEaseAction(UIEaseType type, FiniteTimeAction* action) {
    Ease* eased = Ease::create(action, EaseList::Form, type);
    // If no ease can be made, the action runs as it is.
    return eased ? eased : action;
}

// --- work for later

void UIBase::postTask(Task task) {
    engine::postToMainThread(whileAlive(std::move(task)));
}

// The waiting is an action of this node, so it depends on the node's actions being run, unlike
// `postTask`.
void UIBase::after(float seconds, Task task) {
    runAction(Sequence::create({DelayTime::create(seconds), CallFunc::create(std::move(task))}));
}

void UIBase::onEnter() {
    CreateT::onEnter();
    entered(this);
}

void UIBase::onExit() {
    // Sent before the engine's own exit, while the node is still in the running scene; `entered`
    // likewise comes after the engine's enter.
    exiting(this);
    CreateT::onExit();
    forms().forget(this);
}

// The node itself lasts to the end of the frame, and may be put back into a scene.
void UIBase::cleanup() {
    life_.renew();
    CreateT::cleanup();
}

}  // namespace cc
