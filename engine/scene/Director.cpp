/*
 * Carries out the frame and leads from scene to scene. A request is only noted in `next_` and
 * carried out after the updates, so no scene is taken down in the middle of them. During a
 * transition `running_` is already the incoming scene and `outgoing_` the old one; `outgoing_` and
 * `transition_` are set and cleared together.
 */
#include "engine/scene/Director.h"

#include "engine/action/ActionManager.h"
#include "engine/base/MainThread.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scheduler.h"
#include "engine/scene/Transition.h"

namespace engine {

Director& Director::get() {
    static auto* instance = new Director;
    return *instance;
}

Director::Director()
    : scheduler_(new Scheduler),
      actionManager_(new ActionManager),
      eventDispatcher_(new EventDispatcher),
      renderer_(new Renderer) {
    scheduleActions();
}

void Director::scheduleActions() {
    scheduler_->scheduleUpdate({actionManager_}, Scheduler::kSystemPriority,
                               [this](float dt) { actionManager_->tick(dt); });
}

// --- scenes

namespace {

void enter(Scene& scene) {
    scene.onEnter();
    scene.onEnterTransitionDidFinish();
}

void leave(const RefPtr<Scene>& scene) {
    scene->onExit();
    scene->cleanup();
    // Lives to the end of the frame, like every node that is removed.
    scene->retain();
    scene->autorelease();
}

}  // namespace

void Director::replaceScene(Scene* scene) {
    if (scene) next_ = scene;
}

void Director::changeScene() {
    // Another request ends a transition at once, without advancing it. It is finished first, so
    // that the incoming scene has fully entered before it is replaced in turn.
    if (transition_ && (next_ || transition_->advance(deltaTime_))) finishTransition();
    if (!next_) return;

    // None goes on into the next scene.
    if (view_) view_->restTouches();
    // Emptied before any scene is told, so that a request made while entering or leaving is kept
    // for the next frame.
    const RefPtr<Scene> next = std::exchange(next_, nullptr);
    auto* transition = dynamic_cast<Transition*>(next.get());
    if (transition && running_) {
        startTransition(transition);
        return;
    }
    if (running_) {
        running_->onExitTransitionDidStart();
        leave(running_);
    }
    // With no scene to lead over from, a transition is skipped and its incoming scene enters
    // directly.
    running_ = transition ? transition->getIncoming() : next;
    enter(*running_);
}

void Director::startTransition(Transition* transition) {
    transition_ = transition;
    // Exchanged before the scenes are told, so that both already find the incoming one as the
    // running scene.
    outgoing_ = std::exchange(running_, transition->getIncoming());
    outgoing_->onExitTransitionDidStart();
    running_->onEnter();
}

void Director::finishTransition() {
    // Cleared first, so that the scenes no longer see a transition when they are told of its end.
    transition_ = nullptr;
    leave(std::exchange(outgoing_, nullptr));
    running_->onEnterTransitionDidFinish();
}

void Director::shutDown() {
    next_ = nullptr;
    if (transition_) finishTransition();
    if (running_) {
        running_->onExitTransitionDidStart();
        leave(running_);
        running_ = nullptr;
    }
    // Again, because a scene may have asked for another one while it was leaving.
    next_ = nullptr;
    actionManager_->removeEverything();
    scheduler_->removeEverything();
    // The actions' own tick was dropped with everything else, and a later scene needs it.
    scheduleActions();
    drainDeferredReleases();
}

// --- the frame

void Director::step(float dt) {
    if (stopped_) return;
    deltaTime_ = dt;
    ++totalFrames_;
    totalSeconds_ += dt;
    runMainThreadQueue();
    scheduler_->tick(dt);
    changeScene();
    drawScene();
    // Comes after drawing, so what was released during the updates outlasts the picture.
    drainDeferredReleases();
}

void Director::drawScene() {
    if (!running_ || !view_) return;
    renderer_->begin({0, view_->getViewportInPixels(), view_->getViewport()});
    renderer_->clear({0, 0, 0, 1});
    if (transition_) {
        transition_->show(renderer_, outgoing_.get());
    } else {
        running_->visit(renderer_, {}, 0);
    }
    renderer_->end();
}

Size Director::getWinSize() const {
    return view_ ? view_->getDesignResolution() : Size();
}

bool Director::isInPicture(Vec2 worldPoint) const {
    return !view_ || view_->getViewport().contains(worldPoint);
}

}  // namespace engine
