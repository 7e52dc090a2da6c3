#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Transition.h"

// How the older screen kit changes scenes.
class TransitionEffect {
public:
    // Half a second long, by the number of the effect. At once for -1 and for an unknown number.
    static void replaceScene(engine::Scene* scene, int effect) {
        engine::Transition* transition = engine::Transition::create(effect, 0.5f, scene);
        engine::Director::get().replaceScene(transition ? transition : scene);
    }
};
