#pragma once

#include <map>
#include <string>

#include "zokCore/component/ui/UIBase.h"

namespace cc {

class ClippingNode;

// The overlay of a tutorial. It lies above all forms, hears every touch before them, and hands
// touches and frames to the step that runs, which decides what it shows and what gets through.
class UITeachLayerBase : public CreateSimpleT<UITeachLayerBase, UIBase> {
public:
    UITeachLayerBase();
    ~UITeachLayerBase() override;

    // What hangs in the clip is drawn everywhere but on the shapes that hang in the stencil.
    ClippingNode* clipNode() const { return clipNode_; }
    Node* stencilNode() const { return stencilNode_; }

    void beginStep() { stepFrames_ = 0; }
    // Both are 0 during the first frame.
    int totalFrames() const { return totalFrames_; }
    int stepFrames() const { return stepFrames_; }

    // The step's verdict on a touch, from its start to its end: a locked one does not count.
    void setTouchCallBackLocked(bool locked) { touchCallBackLocked_ = locked; }
    bool isTouchCallBackLocked() const { return touchCallBackLocked_; }

    // For steps to remember something. What was never set is 0, and cannot be changed.
    void setDataValueByName(const std::string& name, float value) { dataValues_[name] = value; }
    float getDataValueByName(const std::string& name) const;
    void changeDataValueByName(const std::string& name, float amount);

    void update(float seconds) override;
    void onExit() override;
    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);

private:
    void endOwnTutorial();

    Node* stencilNode_;
    ClippingNode* clipNode_;
    int totalFrames_ = 0;
    int stepFrames_ = 0;
    bool touchCallBackLocked_ = false;
    std::map<std::string, float> dataValues_;
};

}  // namespace cc
