/*
 * Keeps the tree of nodes: where each one stands, how opacity and colour pass down, when nodes
 * enter and leave the running tree, and the order of drawing. Setters of place and z order only
 * mark a change; the matrix is computed when it is asked for, and children are sorted before they
 * are next walked. Calls that reach down the tree go over a copy of the child list on one shared
 * stack. Timers and actions are handed to the scheduler and the action manager.
 */
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/action/Action.h"
#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/draw/GLProgram.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"

namespace engine {

namespace {

// The children that walks are under way over. A walk goes over a copy, so that anything may be
// added or removed meanwhile; removed nodes live to the end of the frame.
std::vector<Node*>& walkStack() {
    // All nodes share this stack, so trees must be walked on one thread. A nested walk puts its
    // part on top and cuts it off afterwards. It is never deleted, so nodes that die at program
    // exit can still use it.
    static auto* stack = new std::vector<Node*>;
    return *stack;
}

// As `erase`, but the rest moves up in one block: a parent of thousands loses many in each frame.
void eraseChild(std::vector<RefPtr<Node>>& children, std::vector<RefPtr<Node>>::iterator child) {
    *child = nullptr;
    // Taking B out of A B C D: its place is emptied, two pointers move down to give A C D D, the
    // last D is overwritten without a release, and `pop_back` leaves A C D. The reference counts
    // of C and D never change.
    const auto behind = static_cast<size_t>(children.end() - child - 1);
    std::memmove(static_cast<void*>(&*child), &*child + 1, behind * sizeof(RefPtr<Node>));
    // The last place holds a copy that owns nothing.
    new (&children.back()) RefPtr<Node>();
    children.pop_back();
}

}  // namespace

Node* Node::create() {
    return engine::create<Node>();
}

Node::Node()
    : scheduler_(Director::get().getScheduler()),
      actionManager_(Director::get().getActionManager()) {}

Node::~Node() {
    // Children may outlive this node through other references. One whose parent was set elsewhere
    // by hand keeps it.
    for (const RefPtr<Node>& child : children_) {
        if (child->parent_ == this) child->parent_ = nullptr;
    }
    // The scheduled update captures a bare `this`, so no job may outlast the node.
    scheduler_->unscheduleAll(this);
    actionManager_->forgetTarget(this);
    getEventDispatcher()->removeListenersOf(this);
}

std::string Node::getDescription() const {
    return "<Node | Tag = " + std::to_string(tag_) + ">";
}

// --- place

void Node::setPosition(Vec2 position) {
    if (position_ == position) return;
    position_ = position;
    markTransformDirty();
}

void Node::setPosition3D(Vec3 position) {
    positionZ_ = position.z;
    setPosition(Vec2(position.x, position.y));
}

void Node::setRotation(float degrees) {
    rotationSkewX_ = rotationSkewY_ = degrees;
    markTransformDirty();
}

void Node::setRotation3D(Vec3 degrees) {
    rotationX_ = degrees.x;
    rotationY_ = degrees.y;
    setRotation(degrees.z);
}

void Node::setRotationSkewX(float degrees) {
    rotationSkewX_ = degrees;
    markTransformDirty();
}

void Node::setScale(float scale) {
    scaleX_ = scaleY_ = scaleZ_ = scale;
    markTransformDirty();
}

void Node::setScale(float x, float y) {
    setScaleX(x);
    setScaleY(y);
}

void Node::setScaleX(float scale) {
    scaleX_ = scale;
    markTransformDirty();
}

void Node::setScaleY(float scale) {
    scaleY_ = scale;
    markTransformDirty();
}

void Node::setSkewX(float degrees) {
    skewX_ = degrees;
    markTransformDirty();
}

void Node::setSkewY(float degrees) {
    skewY_ = degrees;
    markTransformDirty();
}

void Node::setAnchorPoint(Vec2 anchor) {
    anchor_ = anchor;
    markTransformDirty();
}

void Node::setIgnoreAnchorPointForPosition(bool ignore) {
    ignoreAnchor_ = ignore;
    markTransformDirty();
}

void Node::setContentSize(Size size) {
    if (size_ == size) return;
    size_ = size;
    markTransformDirty();
}

Rect Node::getBoundingBox() const {
    return getNodeToParentTransform().apply(Rect({}, size_));
}

// The steps act on a point from the last to the first: scale, skew, turn in space, turn in the
// plane, then the move to its place. The result is kept until a setter marks it dirty.
const Transform& Node::getNodeToParentTransform() const {
    if (!transformDirty_) return toParent_;
    // Only this flag is cleared. `changedSinceVisit_` waits for the next visit, so asking for the
    // matrix between frames does not hide the change from drawing.
    transformDirty_ = false;

    Transform t;
    if (rotationSkewX_ != 0 || rotationSkewY_ != 0) {
        const float x = toRadians(rotationSkewX_), y = toRadians(rotationSkewY_);
        // With both angles at 90 this is {0, -1, 1, 0}: the x axis points down, which is clockwise
        // when y points up.
        t = {std::cos(y), -std::sin(y), std::sin(x), std::cos(x), 0, 0};
    }
    if (rotationX_ != 0 || rotationY_ != 0) {
        // Turned in space and seen from straight ahead.
        const float x = toRadians(rotationX_), y = toRadians(rotationY_);
        t = t * Transform{std::cos(y), 0, std::sin(x) * std::sin(y), std::cos(x), 0, 0};
    }
    if (skewX_ != 0 || skewY_ != 0) {
        t = t * Transform{1, std::tan(toRadians(skewY_)), std::tan(toRadians(skewX_)), 1, 0, 0};
    }
    t.a *= scaleX_;
    t.b *= scaleX_;
    t.c *= scaleY_;
    t.d *= scaleY_;

    const Vec2 anchor = getAnchorPointInPoints();
    // `t` has no shift yet, so this finds the corner that puts the anchor on the position. For
    // size 100 x 50, anchor (0.5, 0.5), scale 2 and position (200, 100), the anchor is (50, 25) in
    // points and the corner (200 - 100, 100 - 50) = (100, 50). Ignoring the anchor adds (50, 25),
    // which gives (150, 75); at scale 1 it gives the position itself.
    const Vec2 corner = t.apply(-anchor) + position_ + (ignoreAnchor_ ? anchor : Vec2());
    t.tx = corner.x;
    t.ty = corner.y;
    toParent_ = t;
    return toParent_;
}

Transform Node::getNodeToWorldTransform() const {
    Transform result = getNodeToParentTransform();
    for (const Node* node = parent_; node; node = node->parent_) {
        result = node->getNodeToParentTransform() * result;
    }
    return result;
}

Vec2 Node::convertToNodeSpace(Vec2 worldPoint) const {
    return getNodeToWorldTransform().inverted().apply(worldPoint);
}

Vec2 Node::convertToWorldSpace(Vec2 nodePoint) const {
    return getNodeToWorldTransform().apply(nodePoint);
}

// --- colour

void Node::setVisible(bool visible) {
    visible_ = visible;
    // Nobody told a hidden node what moved above it.
    changedSinceVisit_ = true;
}

void Node::setOpacity(uint8_t opacity) {
    opacity_ = opacity;
    // The parent's value counts only while it cascades; otherwise 255 is passed, as from an opaque
    // parent.
    updateDisplayedOpacity(parent_ && parent_->cascadeOpacity_ ? parent_->displayedOpacity_ : 255);
}

void Node::setColor(Color3B color) {
    color_ = color;
    updateDisplayedColor(parent_ && parent_->cascadeColor_ ? parent_->displayedColor_ : Color3B());
}

void Node::setCascadeOpacityEnabled(bool enabled) {
    if (cascadeOpacity_ == enabled) return;
    cascadeOpacity_ = enabled;
    forEachChild(
        [&](Node* child) { child->updateDisplayedOpacity(enabled ? displayedOpacity_ : 255); });
}

void Node::setCascadeColorEnabled(bool enabled) {
    if (cascadeColor_ == enabled) return;
    cascadeColor_ = enabled;
    forEachChild(
        [&](Node* child) { child->updateDisplayedColor(enabled ? displayedColor_ : Color3B()); });
}

void Node::updateDisplayedOpacity(uint8_t parentOpacity) {
    displayedOpacity_ = share(opacity_, parentOpacity);
    if (!cascadeOpacity_) return;
    forEachChild([this](Node* child) { child->updateDisplayedOpacity(displayedOpacity_); });
}

void Node::updateDisplayedColor(Color3B parentColor) {
    displayedColor_ = share(color_, parentColor);
    if (!cascadeColor_) return;
    forEachChild([this](Node* child) { child->updateDisplayedColor(displayedColor_); });
}

// --- tree

template <class Function>
void Node::forEachChild(Function function) {
    if (children_.empty()) return;
    std::vector<Node*>& stack = walkStack();
    const size_t begin = stack.size();
    // `getChildren` sorts first, so the walk follows the draw order. Children added during the
    // walk are not in the copy and are not reached by it.
    for (const RefPtr<Node>& child : getChildren()) stack.push_back(child.get());
    const size_t end = stack.size();
    // By index, because a nested walk may grow the stack and move its memory. A child that has
    // left meanwhile no longer has this parent and is passed over.
    for (size_t i = begin; i < end; ++i) {
        if (stack[i]->parent_ == this) function(stack[i]);
    }
    stack.resize(begin);
}

void Node::addChild(Node* child) {
    if (child) insertChild(child, child->localZ_);
}

void Node::addChild(Node* child, int localZ) {
    if (child) insertChild(child, localZ);
}

void Node::addChild(Node* child, int localZ, int tag) {
    if (!child) return;
    child->setTag(tag);
    insertChild(child, localZ);
}

void Node::addChild(Node* child, int localZ, const std::string& name) {
    if (!child) return;
    child->setName(name);
    insertChild(child, localZ);
}

void Node::insertChild(Node* child, int localZ) {
    // Without clean-up, so that a moving node keeps its actions and timers.
    if (child->movesWhenAdded()) child->removeFromParentAndCleanup(false);
    if (child->parent_) {
        ENGINE_ASSERT(!child->parent_, "the child already has a parent");
        return;
    }
    // While the flag is off the list is sorted, so the last child alone decides. After z 0, 0, 5,
    // adding 3 sets the flag; adding another 5 does not, as it belongs at the end.
    childrenUnsorted_ =
        childrenUnsorted_ || (!children_.empty() && children_.back()->localZ_ > localZ);
    static unsigned arrivals = 0;
    // `std::sort` may swap equal elements, so this number decides between siblings of equal z. A
    // node that is added again gets a new number and goes behind its equals.
    child->arrival_ = ++arrivals;
    child->localZ_ = localZ;
    child->parent_ = this;
    child->changedSinceVisit_ = true;
    children_.emplace_back(child);

    // A child that comes from a cascading parent still shows the old share, so it is worked out
    // anew even when this node does not cascade.
    if (cascadeOpacity_ || child->displayedOpacity_ != child->opacity_) {
        child->updateDisplayedOpacity(cascadeOpacity_ ? displayedOpacity_ : 255);
    }
    if (cascadeColor_ || child->displayedColor_ != child->color_) {
        child->updateDisplayedColor(cascadeColor_ ? displayedColor_ : Color3B());
    }

    // The child may take itself out again in `onEnter`.
    const RefPtr<Node> guard(child);
    if (running_) child->onEnter();
    if (transitionFinished_ && child->parent_ == this && child->running_) {
        child->onEnterTransitionDidFinish();
    }
}

void Node::removeFromParent() {
    removeFromParentAndCleanup(true);
}

void Node::removeFromParentAndCleanup(bool cleanup) {
    if (parent_) parent_->removeChild(this, cleanup);
}

// The child exits and is cleaned up while it is still in the list with its parent set; only then
// is it unlinked and `onChildRemoved` called. Null, or a node that is no child of this one, is not
// found and changes nothing.
void Node::removeChild(Node* node, bool cleanup) {
    const auto position = [&] { return std::find(children_.begin(), children_.end(), node); };
    const auto index = static_cast<size_t>(position() - children_.begin());
    // A node that removes itself once more while it leaves is on its way already.
    if (index == children_.size() || node->leaving_) return;

    const RefPtr<Node> child(node);
    // While this is set, a second removal returns early and the parent's `onExit` passes the child
    // over.
    child->leaving_ = true;
    if (child->running_) {
        child->onExitTransitionDidStart();
        child->onExit();
    }
    if (cleanup) child->cleanup();
    child->leaving_ = false;

    // The calls above may have changed the list.
    const bool stayed = index < children_.size() && children_[index].get() == node;
    // The old index is tried first, which spares a second search through a long list.
    eraseChild(children_, stayed ? children_.begin() + std::ptrdiff_t(index) : position());
    child->parent_ = nullptr;
    // The autorelease pool takes over one reference, because walks under way may still hold the
    // node as a bare pointer.
    child->retain();
    child->autorelease();
    onChildRemoved(node);
}

void Node::removeChildByTag(int tag, bool cleanup) {
    removeChild(getChildByTag(tag), cleanup);
}

void Node::removeAllChildren(bool cleanup) {
    forEachChild([&](Node* child) { removeChild(child, cleanup); });
}

const std::vector<RefPtr<Node>>& Node::getChildren() const {
    if (childrenUnsorted_) sortChildren();
    return children_;
}

void Node::sortChildren() const {
    childrenUnsorted_ = false;
    std::sort(children_.begin(), children_.end(), [](const RefPtr<Node>& a, const RefPtr<Node>& b) {
        return a->localZ_ != b->localZ_ ? a->localZ_ < b->localZ_ : a->arrival_ < b->arrival_;
    });
}

Node* Node::getChildByTag(int tag) const {
    for (const RefPtr<Node>& child : getChildren()) {
        if (child->tag_ == tag) return child.get();
    }
    return nullptr;
}

Node* Node::getChildByName(const std::string& name) const {
    for (const RefPtr<Node>& child : getChildren()) {
        if (child->name_ == name) return child.get();
    }
    return nullptr;
}

void Node::setLocalZOrder(int z) {
    if (localZ_ == z) return;
    localZ_ = z;
    // The arrival number stays as it was: if A and B were added in that order at z 0, and A goes
    // to 1 and back to 0, A comes before B again.
    if (parent_) parent_->childrenUnsorted_ = true;
}

float Node::getEffectiveGlobalZOrder() const {
    // A 0 means that the parent decides, so below a parent with 3 a node that sets 0 is still
    // drawn with 3.
    const Node* node = this;
    while (node->globalZ_ == 0 && node->parent_) node = node->parent_;
    return node->globalZ_;
}

// --- entering and leaving

void Node::onEnter() {
    // Set before the walk, so that `insertChild` enters a child that is added during it. The check
    // below keeps such a child from entering twice.
    running_ = true;
    setWaiting(false);
    forEachChild([](Node* child) {
        if (!child->running_) child->onEnter();
    });
}

void Node::onEnterTransitionDidFinish() {
    transitionFinished_ = true;
    forEachChild([](Node* child) {
        if (child->running_) child->onEnterTransitionDidFinish();
    });
}

void Node::onExitTransitionDidStart() {
    transitionFinished_ = false;
    forEachChild([](Node* child) { child->onExitTransitionDidStart(); });
}

void Node::onExit() {
    running_ = false;
    transitionFinished_ = false;
    setWaiting(true);
    forEachChild([](Node* child) {
        // A leaving child gets its `onExit` from `removeChild` and must not get a second one here.
        if (child->running_ && !child->leaving_) child->onExit();
    });
    // A copy runs: the callback may set another one.
    if (const auto callback = onExitCallback_) callback();
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAllCallbacks();
    forEachChild([](Node* child) { child->cleanup(); });
}

void Node::setWaiting(bool waiting) {
    scheduler_->setTargetWaiting(this, waiting);
    actionManager_->setTargetWaiting(this, waiting);
}

// --- drawing

void Node::visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) {
    if (!visible_) return;
    uint32_t flags = 0;
    const Transform world = beginVisit(parentTransform, parentFlags, flags);
    if (!children_.empty()) visitChildrenBelow(renderer, world, flags);
    // The mask governs this node's own drawing; its children are visited either way and go by
    // their own masks.
    if (isSeenByCamera()) draw(renderer, world, flags);
    if (!children_.empty()) visitChildrenAbove(renderer, world, flags);
}

Transform Node::beginVisit(const Transform& parentTransform, uint32_t parentFlags,
                           uint32_t& flags) {
    // The flags carry a change down to the nodes below, whose own matrices have not changed.
    flags = parentFlags | (changedSinceVisit_ ? kTransformChanged : 0);
    changedSinceVisit_ = false;
    return parentTransform * getNodeToParentTransform();
}

void Node::visitChildrenBelow(Renderer* renderer, const Transform& transform, uint32_t flags) {
    // Called for its sorting, since the count stops at the first z that is not negative. With z
    // -2, -1, 0, 4 it is 2: the first two children are visited before this node draws, the others
    // after.
    getChildren();
    visitChildren(renderer, transform, flags, 0, countChildrenBelow());
}

void Node::visitChildrenAbove(Renderer* renderer, const Transform& transform, uint32_t flags) {
    // Sorted and counted anew, because the visits and the drawing in between may have changed the
    // children.
    getChildren();
    visitChildren(renderer, transform, flags, countChildrenBelow(), children_.size());
}

size_t Node::countChildrenBelow() const {
    size_t count = 0;
    while (count < children_.size() && children_[count]->localZ_ < 0) ++count;
    return count;
}

void Node::visitChildren(Renderer* renderer, const Transform& transform, uint32_t flags,
                         size_t from, size_t to) {
    std::vector<Node*>& stack = walkStack();
    const size_t begin = stack.size();
    for (size_t i = from; i < to; ++i) stack.push_back(children_[i].get());
    const size_t end = stack.size();
    for (size_t i = begin; i < end; ++i) {
        if (stack[i]->parent_ == this) stack[i]->visit(renderer, transform, flags);
    }
    stack.resize(begin);
}

void Node::draw(Renderer*, const Transform&, uint32_t) {}

void Node::setGLProgramState(GLProgramState* state) {
    programState_ = state;
}

GLProgramState* Node::getGLProgramState() const {
    return programState_.get();
}

void Node::setCameraMask(unsigned short mask, bool applyToChildren) {
    cameraMask_ = mask;
    if (applyToChildren) forEachChild([&](Node* child) { child->setCameraMask(mask, true); });
}

bool Node::isSeenByCamera() const {
    return cameraMask_ & Director::kCameraFlag;
}

// --- time

void Node::scheduleUpdate(int priority) {
    // The first `this` is the key for the node's jobs, the second keeps the node alive during the
    // call, and outside the running tree the job starts out waiting. Asking again with the same
    // priority changes nothing; another priority replaces the job.
    scheduler_->scheduleUpdate({this, this, !running_}, priority, [this](float dt) { update(dt); });
}

void Node::unscheduleUpdate() {
    scheduler_->unscheduleUpdate(this);
}

void Node::schedule(const std::string& key, std::function<void(float)> callback, float interval,
                    int count, float delay) {
    // A timer of this node with the same key is replaced. A negative delay puts the first call one
    // interval away.
    scheduler_->schedule({this, this, !running_}, key, std::move(callback), interval, count, delay);
}

void Node::scheduleOnce(const std::string& key, std::function<void(float)> callback, float delay) {
    schedule(key, std::move(callback), 0, 1, delay);
}

void Node::unschedule(const std::string& key) {
    scheduler_->unschedule(this, key);
}

bool Node::isScheduled(const std::string& key) const {
    return scheduler_->isScheduled(this, key);
}

void Node::unscheduleAllCallbacks() {
    scheduler_->unscheduleAll(this);
}

Action* Node::runAction(Action* action) {
    if (action) actionManager_->addAction(action, this);
    return action;
}

void Node::stopAction(Action* action) {
    actionManager_->removeAction(action);
}

void Node::stopAllActions() {
    actionManager_->removeAllActionsFromTarget(this);
}

void Node::stopActionByTag(int tag) {
    actionManager_->removeActionsByTag(tag, this);
}

Action* Node::getActionByTag(int tag) const {
    return actionManager_->getActionByTag(tag, this);
}

size_t Node::getNumberOfRunningActions() const {
    return actionManager_->countActions(this);
}

void Node::pause() {
    scheduler_->pauseTarget(this);
    actionManager_->pauseTarget(this);
    getEventDispatcher()->pauseListenersOf(this);
}

void Node::resume() {
    scheduler_->resumeTarget(this);
    actionManager_->resumeTarget(this);
    getEventDispatcher()->resumeListenersOf(this);
}

void Node::setScheduler(Scheduler* scheduler) {
    if (scheduler_ == scheduler) return;
    // Comes before the assignment, which may release the old scheduler. Jobs are copied with their
    // holds and then dropped from the old one. The new scheduler must not be null.
    scheduler_->moveTarget(this, *scheduler);
    scheduler_ = scheduler;
}

void Node::setActionManager(ActionManager* manager) {
    if (actionManager_ == manager) return;
    actionManager_->moveTarget(this, *manager);
    actionManager_ = manager;
}

EventDispatcher* Node::getEventDispatcher() const {
    return Director::get().getEventDispatcher();
}

}  // namespace engine
