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

// Runs a tutorial, one step after the other, on an overlay above all forms. It does not know which
// of them the player has seen.
class TeachManager : public SingletonT<TeachManager> {
public:
    // A later one for the same type replaces it.
    void registerTeachSourceTypeCallBack(int sourceType, TeachSourceTypeCallBackData&& callbacks);

    // Ends the one that runs. Nothing happens for a number that no tutorial has.
    void runTeachByIndex(int tutorial);
    // After the last step the tutorial is over.
    void runNextTeachData();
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
    // Those of the step that this overlay shows, or null.
    const TeachSourceTypeCallBackData* findCallbacks(const UITeachLayerBase* layer) const;

    int teachIndex_ = -1;
    int stepIndex_ = -1;
    std::map<int, TeachSourceTypeCallBackData> sourceTypeCallBacks_;
    UITeachLayerBase* teachLayer_ = nullptr;  // of the scene
};

}  // namespace cc

inline cc::TeachManager& tutorials() {
    return the<cc::TeachManager>();
}
