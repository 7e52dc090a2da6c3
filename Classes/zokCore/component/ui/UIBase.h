#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/EngineNames.h"
#include "engine/base/Lifetime.h"
#include "engine/scene/Node.h"
#include "zokCore/component/CreateT.h"
#include "zokCore/component/Delegate.h"
#include "zokCore/component/baseAniplayer/AnimationID.h"
#include "zokCore/component/editorData/UIEditorData.h"

namespace cc {

class AniPlayer;

// Every form and every control. To a node it adds what the UI editor knows of it: its names, its
// place on screens of any size, its elements, and the actions with which it comes and goes.
//
// Elements are the children that the editor gave it. They are kept apart from the node's children,
// because some controls hang them deeper: a list view into cells, a clip box into its clip.
class UIBase : public CreateT<UIBase, Node> {
public:
    // The point of the control that its position names.
    enum UIAnchorType {
        kCenter,
        kTopLeft,
        kBottomLeft,
        kTopRight,
        kBottomRight,
        kTopCenter,
        kBottomCenter,
        kLeftCenter,
        kRightCenter
    };
    // See `createUIEaseAction`.
    using UIEaseType = int;
    using TouchCallback = std::function<void(UIBase*)>;
    // Gets the element's action, or null when it has none, and gives the one that is to run.
    using ActionWrapper = std::function<FiniteTimeAction*(FiniteTimeAction*)>;

    static constexpr int kEnterActionTag = 100;
    static constexpr int kOutActionTag = 101;

    UIBase();
    ~UIBase() override;
    bool init() override;

    // --- who it is

    // Finds the element's record in the editor's files, too.
    void setUIElementName(const std::string& formName, const std::string& elementName);
    const std::string& getFormName() const { return formName_; }
    const std::string& getElementName() const { return elementName_; }

    // --- elements

    // Appends it and hangs it in here, where it keeps its place on the screen. Nothing happens to
    // one that has a parent.
    virtual void addElement(UIBase* element);
    // For an element that hangs deeper inside this control.
    void recordElement(UIBase* element);
    // It stays where it hangs.
    void dropElement(UIBase* element);
    // For nodes that hold such elements: one that they lose is no element any more.
    static void dropIfElement(Node* child);
    const std::vector<UIBase*>& getElements() const { return elements_; }
    // With which it is added as an element.
    void setElementZOrder(int z) { elementZOrder_ = z; }
    int getElementZOrder() const { return elementZOrder_; }

    // This node or the first element below it that was made from the record, or null.
    UIBase* findChildByName(const std::string& formName, const std::string& elementName);
    UIBase* findChildByName(const std::string& elementName) {
        return findChildByName(formName_, elementName);
    }
    // Null also when the control is of another kind: `findChildByName<UIButton*>("bt1")`.
    template <class Control>
    Control findChildByName(const std::string& elementName) {
        UIBase* found = findChildByName(elementName);
        auto control = dynamic_cast<Control>(found);
        if (found && !control) noteMissing(elementName);
        return control;
    }
    UIBase* findChildByIndex(int formIndex, int elementIndex);

    using Node::addChild;
    void addChild(Node* node, int localZ, const char* name) {
        addChild(node, localZ, std::string(name));
    }
    // With `fitToParent` the node is scaled to this one's size.
    void addChild(Node* node, int localZ, bool fitToParent);

    // --- building and layout

    // The whole form is built: lays out this node, then its elements.
    void onFormReady();
    // Gives the node its place on this screen.
    virtual void onFormReadyLogic() { adaptToScreen(); }
    // All elements below are there.
    virtual void onChildCreateComplete();

    void setContentSize(Size size) override;
    // The touch rectangle follows with the next size.
    virtual void setAnchorType(int type);
    int getAnchorType() const { return anchorType_; }
    // Where the layout put the node in its parent; enter actions start there.
    Vec2 getDesignPosition() const { return designPosition_; }
    void setDesignPosition(Vec2 position);

    // Where touches are for this node: in its own space, and in the world.
    const Rect& getTouchRect() const { return touchRect_; }
    Rect getTouchRectInWorldTransform() const;
    // The sum of the positions up to the form; scales and turns do not count.
    Vec2 getWorldPosition() const;
    virtual bool isInScreen() const;
    // Stretches the node between two elements: from the left edge of `a` to the right edge of `b`,
    // or from the lower edge of `a` down to the upper edge of `b`.
    virtual void alignWith(bool vertical, UIBase* a, UIBase* b);

    void setCascadeColorAndOpacityEnabled(bool enabled);
    // Of the picture that the control shows; null when it has none.
    virtual GLProgramState* getBaseGLProgramState() { return nullptr; }

    // --- touch. The controls that take touches call the functions.

    virtual void setTouchEnterCallback(TouchCallback callback) {
        touchEnter_ = std::move(callback);
    }
    virtual void setTouchingCallback(TouchCallback callback) { touching_ = std::move(callback); }
    virtual void setTouchEndCallback(TouchCallback callback) { touchEnd_ = std::move(callback); }
    virtual void setTouchDoubleCallback(TouchCallback callback) {
        touchDouble_ = std::move(callback);
    }
    virtual void setTouchCancelCallback(TouchCallback callback) {
        touchCancel_ = std::move(callback);
    }
    virtual void setTouchAndHoldCallback(TouchCallback callback, float seconds) {
        touchAndHold_ = std::move(callback);
        holdSeconds_ = seconds;
    }

    virtual void setSwallowTouches(bool swallow);
    virtual bool isSwallowTouches() const;
    // Without touch, a blocker in front of the node takes every touch that would reach it or what
    // lies below.
    virtual void setTouchEnable(bool enable);
    virtual bool isTouchEnable() const { return !touchBlocker_; }
    // The same for so many seconds.
    void ignoreTouches(float seconds);
    // Asked by the controls before they take a touch.
    virtual void setEnableUserTouch(bool enable) { userTouchEnabled_ = enable; }
    virtual bool getEnableUserTouch() const { return userTouchEnabled_; }

    // --- coming and going. Each of these goes on to the elements.

    virtual void beforeRunEnterAction();
    virtual void runEnterAction() { runEnterActionBy(nullptr); }
    virtual void runEnterActionBy(const ActionWrapper& wrap);
    virtual void runOutAction() { runOutActionBy(nullptr); }
    virtual void runOutActionBy(const ActionWrapper& wrap);
    bool isRunningEnterOrOutAction() const;
    void setEnterActionID(int action) { enterActionID_ = action; }
    void setOutActionID(int action) { outActionID_ = action; }

    Delegate<void, UIBase*> entered;  // the scene
    Delegate<void, UIBase*> exiting;  // before it leaves the scene
    Delegate<void, UIBase*> enterActionStarted;
    Delegate<void, UIBase*> outActionStarted;

    // The action at the pace of `Ease`'s list for forms; as it is for a number beyond the list.
    static FiniteTimeAction* createUIEaseAction(UIEaseType type, FiniteTimeAction* action);

    // --- the words of forms and of their rows and cells, about the control of that name below
    // this one. A control that is missing, or of another kind, is harmless.

    using Task = std::function<void()>;

    void setText(const std::string& label, const std::string& text);
    void setText(const std::string& label, int number);
    void show(const std::string& control, bool shown = true);
    void hide(const std::string& control) { show(control, false); }
    bool isShown(const std::string& control);
    void allowTaps(const std::string& control, bool allowed);
    void setBar(const std::string& bar, float percent);
    // One of the three animations that the layout gives a box or a button, in a loop.
    void setState(const std::string& box, int state);
    // Null is skipped.
    void addTo(const std::string& control, Node* node);

    // A pop-up that has begun to close answers no taps.
    void onTap(const std::string& control, Task task);
    // The task runs at the start of the next frame. Taps that come while it waits do not count.
    void onTapPosted(const std::string& control, Task task);
    // Until this node leaves the scene. It has one task for each name, and one without a name.
    void onRefresh(const std::string& name, Task task);
    void onRefresh(Task task);
    // Runs the task now, and at each of these refreshes.
    void keepCurrent(std::initializer_list<const char*> refreshes, const Task& task);
    // Whether this is a pop-up, or stands in one, whose out action has begun or that was removed.
    bool isClosing() const;

    // --- work for later

    // Runs the task at the start of the next frame, unless the node has gone by then. A pop-up goes
    // in the order of the queue: what was posted before it was closed still runs.
    void postTask(Task task);
    // The same after so many seconds in the scene.
    void after(float seconds, Task task);
    // Runs the task now, and then every second until the key is unscheduled.
    void everySecond(const std::string& key, const Task& task);
    // For answers that may come late: the function does nothing once the node has gone.
    template <class Function>
    auto whileAlive(Function function) const {
        return life_.guard(std::move(function));
    }
    // Expires when the node is removed and cleaned up, or dies.
    std::weak_ptr<void> getLifeToken() const { return life_.token(); }

    void onEnter() override;
    void onExit() override;
    void cleanup() override;

protected:
    // `onFormReadyLogic` for controls whose anchor moves their position.
    void adaptAboutMiddle();
    // Stretches place and size as the layout asks.
    virtual void adaptToScreen();

    // What the editor says about every control: its names, depth, place, size, whether it hides,
    // and its enter and out action. The anchor is left to the control.
    void initWithRecord(const std::string& formName, const std::string& elementName,
                        const UISourceControlData& record);
    // Only the depth, the place, the size and whether it hides; for what code makes from a layout.
    void initWithLayout(int formIndex, int elementIndex);
    int16_t layoutValue(int type) const;
    // Plays the animation that the layout names in the three values from `first` on, or null. The
    // states are for an animation with a frame of its own and for one without.
    AniPlayer* createLayoutPlayer(UIEditorData::FormDataType first,
                                  AniPlayState withFrame = AniPlayState::Over,
                                  AniPlayState withoutFrame = AniPlayState::Loop) const;
    // The layout's rectangle as it is, and stretched with the screen.
    Rect getBlockRect() const;
    Rect getStretchedBlockRect() const;
    // Puts the node's position at the centre of a rectangle in the editor's space.
    void placeAtCenterOf(const Rect& designRect);
    void placeInWorld(Vec2 worldPosition);
    // Another point of the control becomes its position, and nothing moves on the screen.
    void moveAnchorTo(int anchorType);

    // A record of the action editor; -1 for none.
    void runGameAction(int action, int tag = -1);
    // Where the point is on a control, from the lower left corner and in shares of the size.
    static Vec2 getAnchorShare(int anchorType);
    // The control in which this one stands; null for what stands directly in the form.
    const UIBase* getFather() const;

    void onChildRemoved(Node* child) override;

    RefPtr<TouchListener> touchListener_;
    TouchCallback touchEnter_, touching_, touchEnd_, touchDouble_, touchCancel_, touchAndHold_;
    float holdSeconds_ = 0.5f;
    Rect designRect_;  // in the editor's space, which counts from the top left corner of the screen

private:
    friend class UIManager;

    void noteMissing(const std::string& elementName) const;
    // From the point that the anchor type names to the lower left corner.
    Vec2 getCorner(Size size) const;
    void runFormAction(int action, const ActionWrapper& wrap, int tag);

    std::string formName_;
    std::string elementName_;
    int formIndex_ = -1;
    int elementIndex_ = -1;
    std::vector<UIBase*> elements_;
    UIBase* holder_ = nullptr;  // whose element this is
    int elementZOrder_ = -1;

    int anchorType_ = kCenter;
    int alignment_ = -1;
    Vec2 designPosition_;
    Rect touchRect_;

    Node* touchBlocker_ = nullptr;
    bool userTouchEnabled_ = true;

    int enterActionID_ = -1;
    int outActionID_ = -1;
    bool closing_ = false;  // of a pop-up's root
    engine::Lifetime life_;
};

// The editor numbers its controls: `controlName("or", 12)` is "or12".
inline std::string controlName(const char* kind, int number) {
    return kind + std::to_string(number);
}

}  // namespace cc
