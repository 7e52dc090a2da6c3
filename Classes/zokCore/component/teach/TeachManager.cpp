/*
 * Keeps one tutorial running and passes what its overlay hears to the callbacks registered for the
 * current step's type. The data gives the type of each step, and the callbacks do the showing and
 * decide when runNextTeachData is due. The tutorial, its step and its overlay change together, and
 * an overlay that is no longer the current one reaches no callbacks.
 */
#include "zokCore/component/teach/TeachManager.h"

#include <utility>

#include "zokCore/component/UIManager.h"
#include "zokCore/component/teach/TeachDataManager.h"
#include "zokCore/component/teach/UITeachLayerBase.h"

namespace cc {

void TeachManager::registerTeachSourceTypeCallBack(int sourceType,
                                                   TeachSourceTypeCallBackData&& callbacks) {
    callbacks.sourceType = sourceType;
    sourceTypeCallBacks_[sourceType] = std::move(callbacks);
}

void TeachManager::runTeachByIndex(int tutorial, std::function<void()> whenSeen) {
    const int steps = the<TeachDataManager>().getTeachDataCountByIndex(tutorial);
    Node* aboveForms = forms().getTeachLayer();
    if (!aboveForms) return;
    // An unknown tutorial, with -1 steps, leaves the running one alone, while an empty one still
    // ends it. Both report themselves as seen. An ended tutorial's own whenSeen_ is dropped
    // without being called.
    if (steps >= 0) setTeachEnd();
    // Nothing would ever end it.
    if (steps <= 0) return whenSeen ? whenSeen() : void();

    // All of this is set before enterStep, which finds the step's callbacks by these members.
    whenSeen_ = std::move(whenSeen);
    teachIndex_ = tutorial;
    stepIndex_ = 0;
    teachLayer_ = UITeachLayerBase::create();
    aboveForms->addChild(teachLayer_);
    enterStep();
}

void TeachManager::runNextTeachData() {
    if (!isRunning()) return;
    countAsSeen();
    forms().setIgnoreScrollCheck(false);
    // With three steps the index goes 0, 1, 2, and reaching 3 ends the tutorial.
    if (++stepIndex_ >= the<TeachDataManager>().getTeachDataCountByIndex(teachIndex_)) {
        return setTeachEnd();
    }
    enterStep();
}

void TeachManager::enterStep() {
    teachLayer_->beginStep();
    if (const auto* step = findCallbacks(teachLayer_)) {
        step->onEnter_(teachLayer_, teachIndex_, stepIndex_);
    }
}

void TeachManager::countAsSeen() {
    // The member is emptied before the call, so it runs once, and a tutorial started from inside
    // it keeps the callback it sets.
    if (const auto seen = std::exchange(whenSeen_, nullptr)) seen();
}

void TeachManager::giveUp() {
    countAsSeen();
    setTeachEnd();
}

void TeachManager::setTeachEnd() {
    UITeachLayerBase* layer = teachLayer_;
    if (!layer) return;
    // Forgetting comes first: until the posted removal runs, the old overlay may still report
    // touches and frames, and findCallbacks then turns them away. The removal waits so that the
    // overlay is not taken out during one of its own calls.
    clear();
    layer->postTask([layer] { layer->removeFromParent(); });
}

void TeachManager::clear() {
    teachIndex_ = -1;
    teachLayer_ = nullptr;
    whenSeen_ = nullptr;
    // Lets the lists move again.
    forms().setIgnoreScrollCheck(false);
}

// The pointer stays good while a callback registers other types, since a std::map does not move
// its entries.
const TeachSourceTypeCallBackData* TeachManager::findCallbacks(
    const UITeachLayerBase* layer) const {
    if (layer != teachLayer_) return nullptr;
    const int type = the<TeachDataManager>().getTeachDataSourceTypeByIndex(teachIndex_, stepIndex_);
    const auto found = sourceTypeCallBacks_.find(type);
    return found == sourceTypeCallBacks_.end() ? nullptr : &found->second;
}

bool TeachManager::doTouchBegan(UITeachLayerBase* layer, Touch* touch, Event* event) {
    const auto* step = findCallbacks(layer);
    // Without callbacks the touch is not claimed.
    return step && step->onTouchBeganCallBack_(layer, touch, event, teachIndex_, stepIndex_);
}

void TeachManager::doTouchMoved(UITeachLayerBase* layer, Touch* touch, Event* event) {
    if (const auto* step = findCallbacks(layer)) {
        step->onTouchMovedCallBack_(layer, touch, event, teachIndex_, stepIndex_);
    }
}

void TeachManager::doTouchEnded(UITeachLayerBase* layer, Touch* touch, Event* event) {
    if (const auto* step = findCallbacks(layer)) {
        step->onTouchEndedCallBack_(layer, touch, event, teachIndex_, stepIndex_);
    }
}

void TeachManager::update(UITeachLayerBase* layer, float seconds) {
    if (const auto* step = findCallbacks(layer)) {
        step->onUpdateCallBack_(layer, teachIndex_, stepIndex_, seconds);
    }
}

}  // namespace cc
