#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Counted.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Action;
class ActionManager;
class EventDispatcher;
class GLProgramState;
class Renderer;
class Scheduler;

// A thing in the tree that is drawn: it has a place in its parent, children, a colour, actions
// and timers. Everything works from the constructor on and outside any scene; what is scheduled
// or run there waits until the node enters the running tree.
//
// Parents own their children. A removed node lives at least to the end of the frame, and a parent
// that dies clears the parent pointers of its children.
class Node : public Ref, public Counted<Node> {
public:
    static constexpr int kInvalidTag = -1;
    // Set in the flags that `visit` hands down when a transform above has changed.
    static constexpr uint32_t kTransformChanged = 1;

    static Node* create();
    Node();
    ~Node() override;
    virtual bool init() { return true; }
    virtual std::string getDescription() const;

    // --- place. Degrees turn clockwise; x points right and y up, in the parent's space.

    // Every mover and every other setter of the position comes through here.
    virtual void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition(Vec2(x, y)); }
    void setPositionX(float x) { setPosition(Vec2(x, position_.y)); }
    void setPositionY(float y) { setPosition(Vec2(position_.x, y)); }
    Vec2 getPosition() const { return position_; }
    float getPositionX() const { return position_.x; }
    float getPositionY() const { return position_.y; }
    virtual void setPosition3D(Vec3 position);
    void setPositionZ(float z) { positionZ_ = z; }
    float getPositionZ() const { return positionZ_; }

    virtual void setRotation(float degrees);
    float getRotation() const { return rotationSkewX_; }
    // Turns about the x, y and z axes; z is the rotation above.
    void setRotation3D(Vec3 degrees);
    Vec3 getRotation3D() const { return {rotationX_, rotationY_, rotationSkewX_}; }
    // Turns the y axis alone.
    void setRotationSkewX(float degrees);

    virtual void setScale(float scale);
    void setScale(float x, float y);
    virtual void setScaleX(float scale);
    virtual void setScaleY(float scale);
    void setScaleZ(float scale) { scaleZ_ = scale; }
    float getScale() const { return scaleX_; }
    float getScaleX() const { return scaleX_; }
    float getScaleY() const { return scaleY_; }
    float getScaleZ() const { return scaleZ_; }
    void setSkewX(float degrees);
    void setSkewY(float degrees);
    float getSkewX() const { return skewX_; }
    float getSkewY() const { return skewY_; }

    void setAnchorPoint(Vec2 anchor);
    Vec2 getAnchorPoint() const { return anchor_; }
    Vec2 getAnchorPointInPoints() const {
        return {anchor_.x * size_.width, anchor_.y * size_.height};
    }
    // With true the position is that of the lower left corner, whatever the anchor; turns and
    // scales still go about the anchor.
    void setIgnoreAnchorPointForPosition(bool ignore);
    virtual void setContentSize(Size size);
    Size getContentSize() const { return size_; }
    // In the parent's space.
    Rect getBoundingBox() const;

    // --- colour

    virtual void setVisible(bool visible);
    bool isVisible() const { return visible_; }
    virtual void setOpacity(uint8_t opacity);
    uint8_t getOpacity() const { return opacity_; }
    uint8_t getDisplayedOpacity() const { return displayedOpacity_; }
    virtual void setColor(Color3B color);
    virtual Color3B getColor() const { return color_; }
    Color3B getDisplayedColor() const { return displayedColor_; }
    // Whether the children take a share of this node's opacity and colour; both off by default.
    void setCascadeOpacityEnabled(bool enabled);
    void setCascadeColorEnabled(bool enabled);
    bool isCascadeColorEnabled() const { return cascadeColor_; }
    virtual void updateDisplayedOpacity(uint8_t parentOpacity);
    virtual void updateDisplayedColor(Color3B parentColor);
    // For nodes that draw: whether red, green and blue are multiplied by the opacity.
    virtual void setOpacityModifyRGB(bool) {}
    virtual bool isOpacityModifyRGB() const { return false; }

    // --- tree

    virtual void addChild(Node* child);
    virtual void addChild(Node* child, int localZ);
    virtual void addChild(Node* child, int localZ, int tag);
    virtual void addChild(Node* child, int localZ, const std::string& name);
    virtual void removeFromParent();
    void removeFromParentAndCleanup(bool cleanup);
    virtual void removeChild(Node* child, bool cleanup = true);
    void removeChildByTag(int tag, bool cleanup = true);
    virtual void removeAllChildren(bool cleanup = true);
    // In draw order: by local z, equal ones in the order of adding.
    const std::vector<RefPtr<Node>>& getChildren() const;
    size_t getChildrenCount() const { return children_.size(); }
    // Direct children only; the first that fits, or null.
    virtual Node* getChildByTag(int tag) const;
    virtual Node* getChildByName(const std::string& name) const;
    Node* getParent() const { return parent_; }
    // For nodes that are entered and drawn by hand and stand in nobody's child list.
    void setParent(Node* parent) { parent_ = parent; }

    void setTag(int tag) { tag_ = tag; }
    int getTag() const { return tag_; }
    void setName(const std::string& name) { name_ = name; }
    const std::string& getName() const { return name_; }

    void setLocalZOrder(int z);
    int getLocalZOrder() const { return localZ_; }
    // Comes before everything else in the draw order, and holds for the whole subtree when not 0.
    virtual void setGlobalZOrder(float z) { globalZ_ = z; }
    // The global z that this node is drawn with: its own or that of the nearest node above.
    float getEffectiveGlobalZOrder() const;

    // --- entering and leaving the running tree

    virtual void onEnter();
    virtual void onExit();
    virtual void onEnterTransitionDidFinish();
    virtual void onExitTransitionDidStart();
    // Ends the actions, updates and timers of this node and of all below it.
    virtual void cleanup();
    virtual bool isRunning() const { return running_; }
    // What the engine itself goes by: some kinds of node answer `isRunning` in their own way.
    bool isInRunningTree() const { return running_; }
    void setOnExitCallback(std::function<void()> callback) {
        onExitCallback_ = std::move(callback);
    }

    // --- drawing

    virtual void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags);
    virtual void draw(Renderer* renderer, const Transform& transform, uint32_t flags);
    // Whether a clip of this node hides its children at a point of the world.
    virtual bool cutsOff(Vec2) const { return false; }
    virtual void setGLProgramState(GLProgramState* state);
    GLProgramState* getGLProgramState() const;
    virtual void setCameraMask(unsigned short mask, bool applyToChildren = true);
    unsigned short getCameraMask() const { return cameraMask_; }

    // --- spaces. Right at any time, also outside a scene and before the first frame.

    const Transform& getNodeToParentTransform() const;
    Transform getNodeToWorldTransform() const;
    Vec2 convertToNodeSpace(Vec2 worldPoint) const;
    Vec2 convertToWorldSpace(Vec2 nodePoint) const;

    // --- time

    virtual void update(float) {}
    // Calls `update` in every frame.
    void scheduleUpdate(int priority = 0);
    void unscheduleUpdate();
    // See `Scheduler::schedule`.
    void schedule(const std::string& key, std::function<void(float)> callback, float interval = 0,
                  int count = -1, float delay = -1);
    void scheduleOnce(const std::string& key, std::function<void(float)> callback, float delay);
    void unschedule(const std::string& key);
    bool isScheduled(const std::string& key) const;
    void unscheduleAllCallbacks();

    // Null does nothing and gives null.
    Action* runAction(Action* action);
    void stopAction(Action* action);
    void stopAllActions();
    void stopActionByTag(int tag);
    Action* getActionByTag(int tag) const;
    size_t getNumberOfRunningActions() const;

    // What the node has at this moment: updates, timers, actions, listeners; not its children's.
    void pause();
    void resume();

    // What already runs moves over. Children do not inherit either of them.
    void setScheduler(Scheduler* scheduler);
    Scheduler* getScheduler() const { return scheduler_.get(); }
    void setActionManager(ActionManager* manager);
    virtual ActionManager* getActionManager() { return actionManager_.get(); }
    EventDispatcher* getEventDispatcher() const;

protected:
    // Called for every child that has left, whichever call removed it.
    virtual void onChildRemoved(Node*) {}
    // Whether adding the node takes it out of the parent that it still has, without clean-up. For
    // all others that is a mistake.
    virtual bool movesWhenAdded() const { return false; }

    // The steps of `visit`, for nodes that draw in another order.
    // Gives the node's world transform, and the flags for its children.
    Transform beginVisit(const Transform& parentTransform, uint32_t parentFlags, uint32_t& flags);
    void visitChildrenBelow(Renderer* renderer, const Transform& transform, uint32_t flags);
    void visitChildrenAbove(Renderer* renderer, const Transform& transform, uint32_t flags);
    // False when the camera's flag is not in the mask: such a node is not drawn.
    bool isSeenByCamera() const;

    void markTransformDirty() { transformDirty_ = changedSinceVisit_ = true; }

private:
    friend class ActionManager;

    void insertChild(Node* child, int localZ);
    void sortChildren() const;
    template <class Function>
    void forEachChild(Function function);
    void visitChildren(Renderer* renderer, const Transform& transform, uint32_t flags, size_t from,
                       size_t to);
    size_t countChildrenBelow() const;
    void setWaiting(bool waiting);

    // What every frame touches stands first.
    mutable Transform toParent_;
    mutable bool transformDirty_ = true;
    mutable bool childrenUnsorted_ = false;
    bool changedSinceVisit_ = true;
    bool visible_ = true;
    bool running_ = false;
    bool leaving_ = false;
    bool transitionFinished_ = false;
    bool ignoreAnchor_ = false;
    bool cascadeOpacity_ = false;
    bool cascadeColor_ = false;
    uint8_t opacity_ = 255;
    uint8_t displayedOpacity_ = 255;
    Color3B color_;
    Color3B displayedColor_;
    unsigned short cameraMask_ = 1;
    float globalZ_ = 0;
    int localZ_ = 0;
    unsigned arrival_ = 0;  // orders siblings of equal local z
    Node* parent_ = nullptr;
    mutable std::vector<RefPtr<Node>> children_;

    Vec2 position_;
    Vec2 anchor_;
    Size size_;
    float scaleX_ = 1, scaleY_ = 1;
    float rotationSkewX_ = 0, rotationSkewY_ = 0;
    float skewX_ = 0, skewY_ = 0;
    float rotationX_ = 0, rotationY_ = 0;
    float positionZ_ = 0, scaleZ_ = 1;

    int tag_ = kInvalidTag;
    std::string name_;
    RefPtr<Scheduler> scheduler_;
    RefPtr<ActionManager> actionManager_;
    RefPtr<GLProgramState> programState_;
    std::function<void()> onExitCallback_;
};

}  // namespace engine
