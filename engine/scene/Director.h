#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class ActionManager;
class EventDispatcher;
class Renderer;
class Scene;
class Scheduler;
class Transition;
class View;

// Owns the running scene and carries out the frame. One object, never destroyed, so that the
// game's managers can release nodes while the process ends.
class Director {
public:
    // The flag of the only camera, to compare with a node's camera mask.
    static constexpr unsigned short kCameraFlag = 1;

    static Director& get();

    // --- scenes. Null changes nothing.

    void runScene(Scene* scene) { replaceScene(scene); }
    // Carried out late in the frame; of several requests the last one counts. The scene may be a
    // `Transition`, which leads over to the one that it wraps.
    void replaceScene(Scene* scene);
    // During a transition this is the incoming scene.
    Scene* getRunningScene() const { return running_.get(); }
    // No touches and no keys are delivered meanwhile.
    bool isInTransition() const { return transition_.get(); }
    // Also before the transition, when another scene has been asked for.
    bool isSceneChanging() const { return next_.get() || isInTransition(); }
    // Asks the application to end its loop after this frame.
    void end() { ending_ = true; }
    bool isEnding() const { return ending_; }
    // Takes the running scene down and drops everything that is scheduled. A new scene may run
    // afterwards.
    void shutDown();

    // --- the frame

    // Queue, updates, scene change, drawing, deferred releases. Does nothing while stopped.
    void step(float dt);
    void stopAnimation() { stopped_ = true; }
    void startAnimation() { stopped_ = false; }
    bool isAnimationStopped() const { return stopped_; }
    // Seconds between two frames of the real loop.
    void setAnimationInterval(double seconds) { interval_ = seconds; }
    double getAnimationInterval() const { return interval_; }
    unsigned getTotalFrames() const { return totalFrames_; }
    // What all steps have been told together.
    double getTotalSeconds() const { return totalSeconds_; }

    // --- parts

    Scheduler* getScheduler() const { return scheduler_; }
    ActionManager* getActionManager() const { return actionManager_; }
    EventDispatcher* getEventDispatcher() const { return eventDispatcher_; }
    Renderer* getRenderer() const { return renderer_; }
    // Null until the platform has made one.
    View* getView() const { return view_; }
    void setView(View* view) { view_ = view; }

    // Window size, visible size and design resolution are the same; the frame size in pixels
    // until a design resolution is set.
    Size getWinSize() const;
    Size getVisibleSize() const { return getWinSize(); }
    // Whether that place of the world is in the picture. Without a view every place is.
    bool isInPicture(Vec2 worldPoint) const;

private:
    Director();
    void scheduleActions();
    void changeScene();
    void startTransition(Transition* transition);
    void finishTransition();
    void drawScene();

    Scheduler* scheduler_;
    ActionManager* actionManager_;
    EventDispatcher* eventDispatcher_;
    Renderer* renderer_;
    View* view_ = nullptr;
    RefPtr<Scene> running_;
    RefPtr<Scene> next_;
    RefPtr<Scene> outgoing_;
    RefPtr<Transition> transition_;
    double interval_ = 1.0 / 60;
    float deltaTime_ = 0;
    unsigned totalFrames_ = 0;
    double totalSeconds_ = 0;
    bool stopped_ = false;
    bool ending_ = false;
};

}  // namespace engine
