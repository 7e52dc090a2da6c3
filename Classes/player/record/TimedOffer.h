#pragma once

#include "player/record/Saved.h"

namespace zok {

// A pack that is on offer for some hours from the moment when the player first sees it. The forms
// that show it read their countdown here, and hear its refresh when it comes or goes.
class TimedOffer {
public:
    TimedOffer(SavedRecord* owner, int hours, const char* onKey, const char* startKey,
               const char* refresh)
        : on_(owner, onKey), start_(owner, startKey), seconds_(3600 * hours), refresh_(refresh) {}

    // In the write that notes that it was shown: then the player finds it again, whatever happens.
    void begin();
    // It was bought.
    void end();

    bool isOn() { return secondsLeft() > 0; }
    // 0 when it is not on. Ends it when its time is over.
    int secondsLeft();

private:
    Saved<bool> on_;
    SavedTime start_;
    const int seconds_;
    const char* const refresh_;
};

}  // namespace zok
