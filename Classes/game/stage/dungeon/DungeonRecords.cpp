/*
 * Turns rows of the design tables into records and answers which stage, or which list of waves, a
 * mode plays. One template fills the tables from a sheet, a record to a row, so a table has to be
 * loaded before it is asked. Levels and bosses are looked up strictly, while the modes that draw
 * their waves fall back to the last stage. The star map and the live match instead draw a whole
 * sequence ahead, where each draw avoids the position before it.
 */
#include "game/stage/dungeon/DungeonRecords.h"

#include <algorithm>

#include "core/Tools.h"
#include "data/PvpTables.h"
#include "data/RunDataManager.h"
#include "data/StageTables.h"
#include "data/StarMapTables.h"
#include "engine/base/Lists.h"
#include "fightServer/PVEDataManager.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace zok {

namespace {

constexpr int kLevelSheet = 0;
constexpr int kBossSheet = 2;
constexpr int kEndlessSheet = 3;
constexpr int kLiveSheet = 36;
// From the lowest rank to the highest.
constexpr int kFirstRankedSheet = 31;
constexpr int kSecondRankedSheet = 22;
constexpr int kThirdRankedSheet = 29;

constexpr int kLiveMatchWaves = 30;

// `assign` replaces the old rows, so a second load with fewer rows leaves none behind. It also
// invalidates the pointers that earlier lookups gave out.
template <class Record>
void loadTable(std::vector<Record>& table, int sheet) {
    table.assign(size_t(the<cc::EditorDataManager>().getDataCountByType(sheet)), {});
    for (size_t row = 0; row < table.size(); ++row) table[row].load(int(row));
}

// The pointer leads into the table itself and holds only until that table is loaded again. `auto*`
// lets a const table give a pointer to const.
template <class Table>
auto* recordAt(Table& table, int row) {
    return engine::hasIndex(table, row) ? &table[size_t(row)] : nullptr;
}

// In a table of five stages, row 2 gives that stage and row 7 gives row 4, the last. Only an empty
// table gives null.
template <class Record>
Record* recordOrLast(std::vector<Record>& table, int row) {
    Record* record = recordAt(table, row);
    return record || table.empty() ? record : &table.back();
}

// An empty list draws -1, for which `recordAt` gives null, so nothing is appended and `last` stays
// as it was. A sequence can therefore be shorter than the number of draws.
void appendDraw(const std::vector<int>& waves, int& last, std::vector<int>& sequence) {
    if (const int* wave = recordAt(waves, drawWithoutRepeat(int(waves.size()), last))) {
        sequence.push_back(*wave);
    }
}

// Starting from -1 rules out no position, so each entry of the list can be drawn. The result has
// one element, or none for an empty list.
std::vector<int> drawOne(const std::vector<int>& waves) {
    std::vector<int> drawn;
    int none = -1;
    appendDraw(waves, none, drawn);
    return drawn;
}

const RDstarOrbitData* orbits() {
    return the<RunDataManager>().getTable<RDstarOrbitData>(RunDataManager::StarOrbit);
}

}  // namespace

int WaveStart::loadWaveD(int waveRow) {
    sceneId = the<RDWaveData>().getId(waveRow);
    posY = the<RDWaveData>().getPosY(waveRow);
    return posY;
}

// Draws again until the position differs from `last`. A single wave has to skip that loop:
// position 0 could never differ from a `last` of 0, and the loop would not end. It compares
// positions, so a wave that is listed twice can still follow itself.
int drawWithoutRepeat(int count, int& last) {
    if (count < 1) return -1;
    int drawn = Tools::nextValue(count, 0);
    while (count != 1 && drawn == last) drawn = Tools::nextValue(count, 0);
    return last = drawn;
}

int rankedPvpSheet() {
    const int rank = rankedPvp().pvpRank();
    // Rank 0 and below take the first sheet, ranks 1 and 2 the second, and 3 upwards the third.
    return rank <= 0 ? kFirstRankedSheet : rank <= 2 ? kSecondRankedSheet : kThirdRankedSheet;
}

// --- levels and bosses

void DungeonM::load(int row) {
    const RDNormalData& levels = the<RDNormalData>();
    headLine = levels.getHeadLine(row);
    intr = levels.getIntr(row);
    attack = levels.getAttack(row);
    degree = levels.getDegree(row);
    mapId = levels.getMapID(row);
    normalWaves = levels.getNormalWaveID(row);
    hardWaves = levels.getHardWaveID(row);
    hellWaves = levels.getHellWaveID(row);
}

void NormalDungeonM::load() {
    loadTable(*this, kLevelSheet);
}

DungeonM* NormalDungeonM::getNormalLevel(int level) {
    return recordAt(*this, level);
}

void BossM::load(int row) {
    normalBoss = the<RDBosssData>().getNormalBoss(row);
    hardBoss = the<RDBosssData>().getHardBoss(row);
    hellBoss = the<RDBosssData>().getHellBoss(row);
}

void BossDungeonM::load() {
    loadTable(*this, kBossSheet);
}

BossM* BossDungeonM::getBossLevel(int level) {
    return recordAt(*this, level);
}

// --- stages to draw waves from

void EndlessWaveM::load(int row) {
    scendRange = the<RDEndlessData>().getScendRange(row);
    waves = the<RDEndlessData>().getNormalWaveID(row);
}

void EndlessDungeonM::load() {
    loadTable(*this, kEndlessSheet);
}

EndlessWaveM* EndlessDungeonM::getEndlessWave(int stage) {
    return recordOrLast(*this, stage);
}

// The sheet is asked for again with each row, and `PVPDungeonM::load` takes its row count from the
// same function. The rank must not change during a load, or count and rows would come from
// different sheets.
void PVPWaveM::load(int row) {
    const int sheet = rankedPvpSheet();
    waves = sheet == kFirstRankedSheet    ? the<RDPvp11Data>().getNormalWaveID(row)
            : sheet == kSecondRankedSheet ? the<RDPvpData>().getNormalWaveID(row)
                                          : the<RDPvp1Data>().getNormalWaveID(row);
}

void PVPDungeonM::load() {
    loadTable(*this, rankedPvpSheet());
}

PVPWaveM* PVPDungeonM::getPvpWave(int stage) {
    return recordOrLast(*this, stage);
}

void ActiWaveM::load(int row) {
    const auto& list = the<cc::EditorDataManager>().getString<std::string>(kActivitySheet, row, 0);
    // A cell with "3/7/12" becomes the waves 3, 7 and 12.
    waves = cc::Tools::toInts(cc::Tools::split(list, "/"));
}

void ActiDungeonM::load() {
    loadTable(*this, kActivitySheet);
}

ActiWaveM* ActiDungeonM::getActiWave(int stage) {
    return recordOrLast(*this, stage);
}

// --- sequences that are drawn in advance

void NewEndlessWaveM::load(int row) {
    // Without the table the record keeps a range of 0 and empty lists, so its orbit yields no
    // waves.
    if (!orbits()) return;
    scendRange = orbits()->getScendRange(row);
    monsterWaves = orbits()->getMonterWaveID(row);
    bossWaves = orbits()->getBossWaveID(row);
}

void NewEndlessDungeonM::load() {
    loadTable(records, kStarOrbitSheet);
}

// With the waves 5 and 8 and a range of 4 the result is 8, 5, 8, 5, because `last` starts at
// position 0 and each draw avoids the one before. An orbit outside the table gives an empty
// sequence.
std::vector<int> NewEndlessDungeonM::getEndelssWaveVec(int orbit) {
    randomWaves.clear();
    const NewEndlessWaveM* record = recordAt(records, orbit);
    int last = 0;
    for (int i = 0; record && i < record->scendRange; ++i) {
        appendDraw(record->monsterWaves, last, randomWaves);
    }
    return randomWaves;
}

std::vector<int> NewEndlessDungeonM::getsBossWaveVec(int orbit) const {
    const NewEndlessWaveM* record = recordAt(records, orbit);
    return record ? drawOne(record->bossWaves) : std::vector<int>();
}

std::vector<int> NewEndlessDungeonM::getbBossWaveVec(int area) const {
    const auto* areas = the<RunDataManager>().getTable<RDstarAreaData>(RunDataManager::StarArea);
    return areas ? drawOne(areas->getBossID(area)) : std::vector<int>();
}

void RealPvpWaveM::load(int row) {
    scendRange = the<RDNewPvpData>().getScendRange(row);
    waves = the<RDNewPvpData>().getNormalWaveID(row);
}

void RealPvpDungeonM::load() {
    loadTable(records, kLiveSheet);
}

std::vector<int> RealPvpDungeonM::getRandWaveVec() {
    randomWaves.clear();
    size_t stage = 0;
    int last = 0;
    for (int place = 0; place < kLiveMatchWaves && !records.empty(); ++place) {
        // The ranges are places in the whole sequence, not lengths. With ranges 10 and 20, places
        // 0 to 9 draw from the first stage and place 10 moves on to the second. The last stage
        // serves all remaining places, whatever its range.
        if (place >= records[stage].scendRange && stage + 1 < records.size()) ++stage;
        appendDraw(records[stage].waves, last, randomWaves);
    }
    return randomWaves;
}

int RealPvpDungeonM::getRealPvpWave(int place) const {
    const int* wave = recordAt(randomWaves, place);
    return wave ? *wave : 0;
}

}  // namespace zok
