#pragma once

#include <functional>
#include <map>

#include "core/EngineNames.h"
#include "zokCore/component/SingletonT.h"

namespace cc {

class UITeachLayerBase;

// What the steps of one type do. The two numbers are those of the tutorial and of the step.
struct TeachSourceTypeCallBackData {
    template <class Result>
    using TouchCallback = std::function<Result(UITeachLayerBase*, Touch*, Event*, int, int)>;

    int sourceType = -1;
    // True claims the touch for the overlay.
    TouchCallback<bool> onTouchBeganCallBack_ = [](auto...) { return true; };
    TouchCallback<void> onTouchMovedCallBack_ = [](auto...) {};
    TouchCallback<void> onTouchEndedCallBack_ = [](auto...) {};
    std::function<void(UITeachLayerBase*, int, int, float)> onUpdateCallBack_ = [](auto...) {};
    std::function<void(UITeachLayerBase*, int, int)> onEnter_ = [](auto...) {};
};

// Runs a tutorial, one step after the other, on an overlay above all forms. It does not remember
// which of them the player has seen, and tells it who does.
class TeachManager : public SingletonT<TeachManager> {
public:
    // A later one for the same type replaces it.
    void registerTeachSourceTypeCallBack(int sourceType, TeachSourceTypeCallBackData&& callbacks);

    // Ends the one that runs. `whenSeen` is called when the player has taken the first step, and
    // for a tutorial that has nothing to show.
    void runTeachByIndex(int tutorial, std::function<void()> whenSeen = {});
    // After the last step the tutorial is over.
    void runNextTeachData();
    // What it points at is not there any more. It counts as seen, or it would come again for ever.
    void giveUp();
    // The overlay goes with the next frame. It also ends its tutorial when it leaves the scene.
    void setTeachEnd();
    // Forgets the tutorial, and leaves its overlay where it is.
    void clear();

    bool isRunning() const { return teachIndex_ >= 0; }
    // -1 when none runs.
    int teachIndex() const { return teachIndex_; }
    int stepIndex() const { return stepIndex_; }
    // Null when none runs.
    UITeachLayerBase* teachLayer() const { return teachLayer_; }

    // --- from the overlay to the step. One whose tutorial is over is not heard any more.

    bool doTouchBegan(UITeachLayerBase* layer, Touch* touch, Event* event);
    void doTouchMoved(UITeachLayerBase* layer, Touch* touch, Event* event);
    void doTouchEnded(UITeachLayerBase* layer, Touch* touch, Event* event);
    void update(UITeachLayerBase* layer, float seconds);

private:
    void enterStep();
    void countAsSeen();
    // Those of the step that this overlay shows, or null.
    const TeachSourceTypeCallBackData* findCallbacks(const UITeachLayerBase* layer) const;

    int teachIndex_ = -1;
    int stepIndex_ = -1;
    std::function<void()> whenSeen_;
    std::map<int, TeachSourceTypeCallBackData> sourceTypeCallBacks_;
    UITeachLayerBase* teachLayer_ = nullptr;  // of the scene
};

}  // namespace cc

inline cc::TeachManager& tutorials() {
    return the<cc::TeachManager>();
}
