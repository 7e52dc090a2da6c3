#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "tools/assetc/base/Names.h"

namespace assetc {

// How much harder a wave is than its scene says; a row of "strengths.csv".
struct Strength {
    int hitPoints = 0;   // percent more
    int fire = 0;        // percentage points more to shoot
    int startSpeed = 0;  // of the bullets, in tenths
    int endSpeed = 0;
};

// The waves of all scenes. The game's table has a row for each wave at each strength that somebody
// plays; rows are made as they are asked for.
class Waves {
public:
    struct Row {
        int scene = 0;
        int start = 0;  // height in the scene, in units of 32 points from its top
        Strength strength;
    };

    Waves(Names& names, Problems& problems) : names_(names), problems_(problems) {}

    void addWave(const std::string& name, int scene, int start, const Place& place);
    void addStrength(const std::string& name, const Strength& strength, const Place& place);
    // A name for several waves in a row, written like any list.
    void addSet(const std::string& name, const std::string& list, const Place& place);

    // "scouts/belt@hard/eyes" -> rows; "@" gives the strength of a wave or of a whole set.
    std::vector<int> rows(const std::string& list, const Place& place);
    const std::vector<Row>& rows() const { return rows_; }

private:
    static constexpr int kFirstSet = 1000000;  // sets share the waves' names

    void append(const std::string& list, const std::string& strength, const Place& place, int depth,
                std::vector<int>& rows);
    int row(int wave, int strength);

    Names& names_;
    Problems& problems_;
    std::vector<Row> waves_;  // without strength
    std::vector<Strength> strengths_;
    std::vector<std::string> sets_;
    std::vector<Row> rows_;
    std::map<std::pair<int, int>, int> rowOf_;  // wave and strength -> row
};

}  // namespace assetc
