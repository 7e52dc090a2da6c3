#include "engine/scene/Director.h"

#include "engine/action/ActionManager.h"
#include "engine/base/MainThread.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scheduler.h"

namespace engine {

Director& Director::get() {
    static auto* instance = new Director;
    return *instance;
}

Director::Director()
    : scheduler_(new Scheduler),
      actionManager_(new ActionManager),
      eventDispatcher_(new EventDispatcher) {
    scheduler_->scheduleUpdate({actionManager_}, Scheduler::kSystemPriority,
                               [this](float dt) { actionManager_->tick(dt); });
}

// --- scenes

void Director::runScene(Scene* scene) {
    replaceScene(scene);
}

void Director::replaceScene(Scene* scene) {
    if (scene) next_ = scene;
}

Scene* Director::getRunningScene() const {
    return running_.get();
}

bool Director::isInTransition() const {
    return false;
}

void Director::changeScene() {
    if (!next_) return;
    if (running_) {
        running_->onExitTransitionDidStart();
        running_->onExit();
        running_->cleanup();
    }
    running_ = std::exchange(next_, nullptr);
    running_->onEnter();
    running_->onEnterTransitionDidFinish();
}

void Director::shutDown() {
    next_ = nullptr;
    if (running_) {
        running_->onExitTransitionDidStart();
        running_->onExit();
        running_->cleanup();
        running_ = nullptr;
    }
    scheduler_->removeEverything();
    drainDeferredReleases();
}

// --- the frame

void Director::step(float dt) {
    if (stopped_) return;
    deltaTime_ = dt;
    ++totalFrames_;
    runMainThreadQueue();
    scheduler_->tick(dt);
    changeScene();
    drawScene();
    drainDeferredReleases();
}

void Director::drawScene() {
    if (!running_ || !view_ || !renderer_) return;
    const Size size = getWinSize();
    renderer_->begin({0, view_->getViewportInPixels(), Rect({}, size)});
    renderer_->clear({0, 0, 0, 1});
    running_->visit(renderer_, {}, 0);
    renderer_->end();
}

void Director::setView(View* view) {
    view_ = view;
    // Needs the GL, which comes with the view.
    if (view_ && !renderer_) renderer_ = new Renderer;
}

Size Director::getWinSize() const {
    return view_ ? view_->getDesignResolution() : Size();
}

void Director::setDepthTest(bool) {}

}  // namespace engine
