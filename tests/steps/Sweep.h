#pragma once

#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "tests/steps/Snapshot.h"
#include "tests/steps/Steps.h"
#include "tests/steps/Targets.h"

// Looks for buttons at which a quick finger does what the player has not seen. It goes wherever
// they lead, taps each once, and then two to four times from the same state: that must not cost
// more, nor lead elsewhere. Where a button stays under the finger, all taps are meant.
class Sweep {
public:
    Sweep(Script& script, unsigned seed) : script_(script), random_(seed) {}

    // Ends after so many places, or when no button leads to new ones. Fails the script when there
    // are faults; the log lists them.
    void play(int places);

private:
    // Steps of a script, each ended by ";".
    using Way = std::string;

    struct Outcome {
        std::string place;
        std::map<std::string, int> purse;
        int payments = 0;
        bool stays = true;  // the button, under the finger
    };

    void sweep(const Way& way);
    void judge(const Way& way, const Target& target);
    void go(const Way& way);
    Outcome tap(const Way& way, const Target& target, int times, int pause);
    static std::string describeFault(const Outcome& once, const Outcome& more);
    bool isAnythingNew() const;

    Script& script_;
    std::mt19937 random_;
    Snapshot start_;
    double beginning_ = script_.getTime();
    std::vector<Way> ways_;
    std::set<std::string> tapped_;  // names of targets
    int faults_ = 0;
};
