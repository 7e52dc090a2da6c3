#pragma once

#include "player/record/MergeRecord.h"
#include "player/record/WingmanRecord.h"
#include "zokCore/component/SingletonT.h"

// The player's wingmen, and the merge game that is played beside the battles. Reached through
// `cc::SingletonT`; main thread only.
class WingmanManager : public zok::WingmanRecord, public zok::MergeRecord {
public:
    // After `GameData`, which knows the offsets of the masked counters.
    void load() {
        WingmanRecord::load();
        MergeRecord::load();
    }
};

inline WingmanManager& wingmen() {
    return the<WingmanManager>();
}
