#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Transition.h"

// How the older screen kit changes scenes.
class TransitionEffect {
public:
    // Half a second long, by the number of the effect. At once for -1 and for an unknown number.
    static void replaceScene(engine::Scene* scene, int effect) {
        engine::Transition* transition = createTransition(effect, 0.5f, scene);
        engine::Director::get().replaceScene(transition ? transition : scene);
    }

    // Null for an unknown number. The depth test goes off, unless the effect turns a page.
    static engine::Transition* createTransition(int effect, float seconds, engine::Scene* scene) {
        return engine::Transition::create(effect, seconds, scene);
    }
};
