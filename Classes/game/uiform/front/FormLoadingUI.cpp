/*
 * Shows a looping sign and counts frames, with one piece of clearing on each of three fixed
 * frames, so that no single frame bears all the work. finish runs the frames that are left in one
 * go.
 */
#include "game/uiform/front/FormLoadingUI.h"

#include "Static/PoolManager.h"
#include "engine/draw/Texture.h"
#include "nodes/models/AttackManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

FormLoadingUI::FormLoadingUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    if (cc::Spine* sign = cc::Spine::create("xiaoloading")) {
        sign->setScale(1.3f);
        sign->setAnimation(0, "heidiloading", true);
        addTo("or1", sign);
    }
    scheduleUpdate();
}

void FormLoadingUI::update(float) {
    // The count is compared before it is raised, so case 2 is met by the third call.
    switch (frameCount_++) {
        case 2:
            return the<AttackManager>().reset();
        case 35:
            return TextureCache::get().removeUnusedTextures();
        case 45:
            return resetPools();
    }
}

void FormLoadingUI::finish() {
    constexpr int kFrames = 48;  // that the scene lasts
    // Unscheduled first, so the scheduler adds no frames of its own. The loop continues from the
    // current count and repeats nothing: begun at 40, it meets only case 45, and a second call
    // does nothing.
    unscheduleUpdate();
    while (frameCount_ < kFrames) update(0);
}

}  // namespace zok
