#pragma once

#include "engine/scene/TransitionCanvas.h"

namespace engine {

// Leads over from the running scene to the one that it wraps: hand it to
// `Director::replaceScene`. Both scenes are alive and act until it is over.
class Transition : public Scene {
public:
    static constexpr int kFadeThroughBlack = 17;

    // Numbers go from 0 to 40; `Transition.cpp` has the table of their effects. Null for any other
    // number and without a scene.
    static Transition* create(int number, float seconds, Scene* incoming);

    Scene* getIncoming() const { return incoming_.get(); }

    // For the director, which drives it: whether the transition is over after this frame's time.
    bool advance(float dt);
    void show(Renderer* renderer, Scene* outgoing);

private:
    Transition(int number, float seconds, Scene* incoming)
        : number_(number), seconds_(seconds), incoming_(incoming) {}

    int number_;
    double seconds_;
    double elapsed_ = 0;
    RefPtr<Scene> incoming_;
    TransitionCanvas canvas_;
};

}  // namespace engine
