#include "zokCore/component/ui/UIVideoPlayBoxCache.h"

#include "engine/widget/VideoPlayer.h"
#include "zokCore/component/ui/UIVideoPlayBox.h"

namespace cc {

void UIVideoPlayBoxCache::pauseAllVideoBoxPlayingStatus() {
    for (auto& [box, isPaused] : boxes_) {
        if (!box->getPlayer()->isPlaying()) continue;
        box->getPlayer()->pause();
        isPaused = true;
    }
}

void UIVideoPlayBoxCache::resumeAllVideoBoxStatus() {
    for (auto& [box, isPaused] : boxes_) {
        if (std::exchange(isPaused, false)) box->getPlayer()->resume();
    }
}

}  // namespace cc
