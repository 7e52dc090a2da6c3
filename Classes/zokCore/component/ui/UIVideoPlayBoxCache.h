#pragma once

#include <map>

#include "zokCore/component/SingletonT.h"

namespace cc {

class UIVideoPlayBox;

// All videos of the scene, so that they can be stopped together for a while.
class UIVideoPlayBoxCache : public SingletonT<UIVideoPlayBoxCache> {
public:
    void add(UIVideoPlayBox* box) { boxes_[box] = false; }
    void remove(UIVideoPlayBox* box) { boxes_.erase(box); }
    void clear() { boxes_.clear(); }

    void pauseAllVideoBoxPlayingStatus();
    // Only those that were paused together; not what a form has paused itself.
    void resumeAllVideoBoxStatus();

private:
    std::map<UIVideoPlayBox*, bool> boxes_;  // whether they were paused here
};

}  // namespace cc
