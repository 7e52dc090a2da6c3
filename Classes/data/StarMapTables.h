/*
 * Turns rows of five sheets into records for the star map. Each record has a constructor that
 * picks its cells out of a `SheetRow` by index, so those indexes and the columns of the sheet have
 * to change together. Areas name their orbits and orbits their stars by row number, not by
 * pointer, so a caller walks down the map by looking a number up in the next table.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "data/RDTable.h"

namespace zok {

// The star map of the endless mode: areas of orbits of stars, and events on the way.
constexpr int kStarOrbitSheet = 38;
// This number and the one above serve twice, as the sheet of a table and as the argument of
// `linksTo`. Sharing the constant keeps the row numbers in the links and the table that they index
// together.
constexpr int kStarSheet = 39;

struct starArea {
    starArea() = default;
    explicit starArea(const SheetRow& row) : bossWaves(row.numbers(0)) {
        // Just the row of a link is kept here; an orbit also uses the two values of its links.
        for (const auto& link : row.linksTo(kStarOrbitSheet)) orbits.push_back(link.row);
    }

    std::vector<int> bossWaves;
    std::vector<int> orbits;
};

class RDstarAreaData : public RDTable<starArea, 37> {
public:
    // Gives the whole list of boss waves, as a copy that the caller may change without touching
    // the table.
    std::vector<int> getBossID(int area) const { return at(area).bossWaves; }
};

struct starOrbit {
    struct Star {
        int group, row, weight;
    };

    starOrbit() = default;
    // The cells are not read in column order: the list follows the declaration of the members,
    // which is the order in which C++ initializes them.
    explicit starOrbit(const SheetRow& row)
        : waveCount(row.number(3)),
          bossWaves(row.numbers(1)),
          monsterWaves(row.numbers(0)),
          mysteryWaves(row.numbers(2)) {
        for (const auto& link : row.linksTo(kStarSheet)) {
            // The order has to match group, row, weight in `Star`. All three are plain ints, so a
            // swap would still compile. A link to row 5 with the values 2 and 30 becomes {2, 5,
            // 30}.
            stars.push_back({link.value1, link.row, link.value2});
        }
    }

    int waveCount = 0;  // monster waves that a run on this orbit draws
    std::vector<int> bossWaves, monsterWaves, mysteryWaves;
    std::vector<Star> stars;
};

class RDstarOrbitData : public RDTable<starOrbit, kStarOrbitSheet> {
public:
    // A single count, the `waveCount` from column 3, not a pair of bounds.
    int getScendRange(int orbit) const { return at(orbit).waveCount; }
    std::vector<int> getMonterWaveID(int orbit) const { return at(orbit).monsterWaves; }
    std::vector<int> getBossWaveID(int orbit) const { return at(orbit).bossWaves; }
};

struct starStr {
    starStr() = default;
    explicit starStr(const SheetRow& row)
        : number(row.number(0)),
          closed(row.picture(1)),
          open(row.picture(2)),
          selected(row.picture(3)),
          name(row.text(4)) {}

    int number = 0;
    cc::AnimationID closed, open, selected;
    std::string name;
};

class RDstarData : public RDTable<starStr, kStarSheet> {};

struct unknowStr {
    unknowStr() = default;
    explicit unknowStr(const SheetRow& row)
        : picture(row.picture(4)), texts{row.text(5), row.text(6), row.text(7)} {
        // Columns 0 to 3 fill `kinds`, which is why the picture and the texts begin at column 4. A
        // fifth kind would shift them all.
        for (int i = 0; i < 4; ++i) kinds[i] = row.target(i);
    }

    // The -1 stays just in a record made without a row; the other constructor overwrites all four.
    std::array<int, 4> kinds{-1, -1, -1, -1};
    cc::AnimationID picture;
    std::array<std::string, 3> texts;
};

class RDUnknowData : public RDTable<unknowStr, 41> {};

struct unknowTypeStr {
    unknowTypeStr() = default;
    explicit unknowTypeStr(const SheetRow& row)
        : first(row.number(0)), second(row.number(1)), text(row.text(2)) {}

    int first = 0, second = 0;
    std::string text;
};

class RDUnknowTypeData : public RDTable<unknowTypeStr, 42> {};

}  // namespace zok
