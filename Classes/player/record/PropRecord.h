#pragma once

#include "player/record/Saved.h"

namespace zok {

// The props that the player owns for battles: 0 fire power, 1 super power, 2 life, 3 bomb and
// 4 shield.
class PropRecord : SavedRecord {
public:
    // For a kind that does not exist, what the last call answered.
    int getPropCount(int kind);
    void setPropCount(int kind, int count) { counts_.add(kind, count); }  // adds
    void resetPropCount(int kind) { counts_.set(kind, 0); }

    void addFireCount(int count) { setPropCount(0, count); }
    void addMaxFireCount(int count) { setPropCount(1, count); }
    void addLifeCount(int count) { setPropCount(2, count); }
    void addBombCount(int count) { setPropCount(3, count); }
    void addShiledCount(int count) { setPropCount(4, count); }

    // Each kind is free once a day when it is taken along from the level map.
    bool getPropsRecords(int kind) const { return propsRecord_(kind); }
    void setPropsRecord(int kind) { propsRecord_.set(kind); }
    void resetPropsRecords() { propsRecord_.clear(); }

protected:
    using SavedRecord::load;

private:
    SavedList<int> counts_{
        this,
        {"propfirecount", "propmaxfirecount", "proplifecount", "propbombcount", "propshiledcount"}};
    SavedBits<5> propsRecord_{this, "MapinPropsKey"};
    int lastPropCount_ = 0;
};

}  // namespace zok
