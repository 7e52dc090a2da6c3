/*
 * Holds the tables for levels, waves, bosses, endless and live battles, and dives; `RDTable` fills
 * each from its own sheet. Levels, bosses and wave ranges do not describe their waves but list
 * rows of `RDWaveData`, so renumbering the wave sheet means changing those lists too. Most lookups
 * go through `at`, which answers a missing row with the record's defaults; the dives use `find`
 * and give null instead.
 */
#pragma once

#include <string>
#include <vector>

#include "data/RDTable.h"

namespace zok {

// What a battle is made of. Lists of waves hold rows of the wave table.
using WaveIds = std::vector<int>;

struct NormalData {
    NormalData() = default;
    // Cells are taken by column number, so a column moved in the sheet has to be moved here as
    // well.
    explicit NormalData(const SheetRow& row)
        : headLine(row.text(0)),
          intr(row.text(1)),
          attack(row.number(2)),
          degree(row.number(3)),
          mapId(row.number(4)),
          normalWaveIds(row.numbers(5)),
          hardWaveIds(row.numbers(6)),
          hellWaveIds(row.numbers(7)),
          openHardStars(row.number(8)),
          openHellStars(row.number(9)) {}

    std::string headLine;
    std::string intr;
    // `getPower` lines these up by difficulty: 0 gives `attack`, 1 `degree` and 2 `mapId`.
    int attack = 0, degree = 0, mapId = 0;  // recommended power: normal, hard, hell
    // An empty cell reads as the list {0}. The empty record starts with the same, so a caller
    // finds at least one entry either way.
    WaveIds normalWaveIds{0}, hardWaveIds{0}, hellWaveIds{0};
    int openHardStars = 0, openHellStars = 0;
};

// The levels of the level map.
class RDNormalData : public RDTable<NormalData, 0> {
public:
    std::string getHeadLine(int stage) const { return at(stage).headLine; }
    std::string getIntr(int stage) const { return at(stage).intr; }
    int getAttack(int stage) const { return at(stage).attack; }
    int getDegree(int stage) const { return at(stage).degree; }
    int getMapID(int stage) const { return at(stage).mapId; }
    // The recommended one for a difficulty: 0 normal, 1 hard, 2 hell.
    int getPower(int stage, int difficulty) const;
    // The publisher may have put others in their place.
    WaveIds getNormalWaveID(int stage) const;
    // The hard and hell lists come straight from the sheet; only the normal one can be replaced by
    // the publisher.
    WaveIds getHardWaveID(int stage) const { return at(stage).hardWaveIds; }
    WaveIds getHellWaveID(int stage) const { return at(stage).hellWaveIds; }
    int getOpenHardStars(int stage) const { return at(stage).openHardStars; }
    int getOpenHellStars(int stage) const { return at(stage).openHellStars; }
};

struct WaveData {
    WaveData() = default;
    // The first two columns hold numbers and the other four hold texts, which is why the readers
    // differ.
    explicit WaveData(const SheetRow& row)
        : id(row.number(0)),
          posY(row.number(1)),
          hpChange(row.numberInText(2)),
          fireChange(row.numberInText(3)),
          startSpeedChange(row.numberInText(4)),
          endSpeedChange(row.numberInText(5)) {}

    int id = 0;                                    // of its scene
    int posY = 0;                                  // where it starts in the scrolling scene
    int hpChange = 0, fireChange = 0;              // per cent
    // A value of 15 stands for 1.5.
    int startSpeedChange = 0, endSpeedChange = 0;  // tenths
};

class RDWaveData : public RDTable<WaveData, 1> {
public:
    // This is not the wave's row. Lists of waves hold rows, which are what these getters take.
    int getId(int wave) const { return at(wave).id; }
    int getPosY(int wave) const { return at(wave).posY; }
    int getHpChange(int wave) const { return at(wave).hpChange; }
    int getFireChange(int wave) const { return at(wave).fireChange; }
    int getStartSpeedChange(int wave) const { return at(wave).startSpeedChange; }
    int getEndSpeedChange(int wave) const { return at(wave).endSpeedChange; }
};

struct BossData {
    BossData() = default;
    // The picture columns must hold exactly two numbers, animation and action; another count reads
    // as no picture.
    explicit BossData(const SheetRow& row)
        : bossName(row.text(0)),
          rewardImage(row.picture(1)),
          rewardNum(row.number(2)),
          dropNum(row.number(3)),
          normalBoss(row.numbers(4)),
          hardBoss(row.numbers(5)),
          hellBoss(row.numbers(6)),
          rewardType(row.number(7)),
          closeBoss(row.picture(8)),
          openBoss(row.picture(9)),
          coreLowNum(row.number(10)),
          coreHightNum(row.number(11)) {}

    std::string bossName;
    cc::AnimationID rewardImage;
    int rewardNum = 0;
    int dropNum = 0;
    // Rows of the wave table, one list for each difficulty, with {0} for an empty cell as in the
    // levels.
    WaveIds normalBoss{0}, hardBoss{0}, hellBoss{0};
    int rewardType = 0;
    cc::AnimationID closeBoss, openBoss;
    int coreLowNum = 0, coreHightNum = 0;
};

class RDBosssData : public RDTable<BossData, 2> {
public:
    std::string getBossName(int boss) const { return at(boss).bossName; }
    cc::AnimationID getRewardImage(int boss) const { return at(boss).rewardImage; }
    int getRewardNum(int boss) const { return at(boss).rewardNum; }
    int getDropNum(int boss) const { return at(boss).dropNum; }
    // Returns a copy, so changing the list leaves the table as it was.
    WaveIds getNormalBoss(int boss) const { return at(boss).normalBoss; }
    WaveIds getHardBoss(int boss) const { return at(boss).hardBoss; }
    WaveIds getHellBoss(int boss) const { return at(boss).hellBoss; }
    int getRewardType(int boss) const { return at(boss).rewardType; }
    cc::AnimationID getClsoeBoss(int boss) const { return at(boss).closeBoss; }
    cc::AnimationID getOpenBoss(int boss) const { return at(boss).openBoss; }
    int getCoreLowNum(int boss) const { return at(boss).coreLowNum; }
    int getCoreHightNum(int boss) const { return at(boss).coreHightNum; }
};

// Waves of a battle without an end, and how many have been played when the next row takes over.
struct WaveRange {
    WaveRange() = default;
    explicit WaveRange(const SheetRow& row)
        : scendRange(row.number(0)), normalWaveIds(row.numbers(1)) {}

    int scendRange = 0;
    // {0} matches what an empty cell gives, so the list of a missing row is not empty either.
    WaveIds normalWaveIds{0};
};

// The sheet is part of the type, so each alias below is a class of its own with its own records.
template <int sheet>
class WaveRanges : public RDTable<WaveRange, sheet> {
public:
    // `this->` is required: the base depends on the template parameter, and a bare `at` would not
    // be looked up in it.
    int getScendRange(int row) const { return this->at(row).scendRange; }
    WaveIds getNormalWaveID(int row) const { return this->at(row).normalWaveIds; }
};

using RDEndlessData = WaveRanges<3>;
using RDNewPvpData = WaveRanges<36>;  // live one-against-one battles

// How a kamikaze dives.
struct Imapct {
    Imapct() = default;
    // The sheet holds the times and the height as texts, which are converted while the record is
    // built.
    explicit Imapct(const SheetRow& row);

    float jumpSeconds = 0;
    float diveSeconds = 0;
    float repeatSeconds = 0;
    float unused = 0;
    float jumpHeight = 0;
    std::string waitText;
    // Parsed from `waitText`, so "12/15" gives 12 and 15. An empty text is not parsed, because
    // that would give one pause of 0 instead of none.
    std::vector<int> waits;  // pauses between dives
};

// A pointer from here leads into the table's own records, so it does not outlive another `init`.
class RDImpactData : public RDTable<Imapct, 9> {
public:
    // Null for a row that is not there: such an enemy does not dive.
    const Imapct* getImapctByIndex(int row) const { return find(row); }
};

}  // namespace zok
