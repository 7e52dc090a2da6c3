#pragma once

#include <string>
#include <vector>

namespace zok {

// The battle's view of the design tables: for each mode a table of stages, each with the waves
// that it may play. A wave is a row of the wave table.

// Where the wave that was loaded last begins.
struct WaveStart {
    // Gives `posY`.
    int loadWaveD(int waveRow);

    int sceneId = 0;
    int posY = 0;  // from the scene's top to the window's bottom, in steps of 32 points
};

// A position in a list of `count` waves that is not `last`, unless there is no other; it becomes
// `last`. -1 for an empty list.
int drawWithoutRepeat(int count, int& last);

// The sheet of the ranked stages for the player's rank.
int rankedPvpSheet();
constexpr int kActivitySheet = 34;

// --- levels and bosses: a fixed list for each difficulty

struct DungeonM : WaveStart {
    void load(int row);

    int attack = 0, degree = 0, mapId = 0;  // the power that it asks for, by difficulty
    std::string headLine, intr;
    std::vector<int> normalWaves, hardWaves, hellWaves;
    std::vector<int> currentWaves;  // those of the difficulty that is being played
};

struct NormalDungeonM : std::vector<DungeonM> {
    void load();
    // Null outside the table.
    DungeonM* getNormalLevel(int level);
};

struct BossM : WaveStart {
    void load(int row);

    std::vector<int> normalBoss, hardBoss, hellBoss;
    std::vector<int> currentWaves;
};

struct BossDungeonM : std::vector<BossM> {
    void load();
    // Null outside the table.
    BossM* getBossLevel(int level);
};

// --- stages to draw waves from. Outside a table its last stage is given; null when it is empty.

struct EndlessWaveM : WaveStart {
    void load(int row);

    int scendRange = 0;  // after so many waves of the run the next stage takes over
    std::vector<int> waves;
};

struct EndlessDungeonM : std::vector<EndlessWaveM> {
    void load();
    EndlessWaveM* getEndlessWave(int stage);
};

struct PVPWaveM : WaveStart {
    void load(int row);

    std::vector<int> waves;
};

struct PVPDungeonM : std::vector<PVPWaveM> {
    void load();
    PVPWaveM* getPvpWave(int stage);
};

struct ActiWaveM : WaveStart {
    void load(int row);

    std::vector<int> waves;
};

struct ActiDungeonM : std::vector<ActiWaveM> {
    void load();
    ActiWaveM* getActiWave(int stage);
};

// --- sequences that are drawn in advance

// An orbit of the star map.
struct NewEndlessWaveM {
    void load(int row);

    int scendRange = 0;  // the number of its waves
    std::vector<int> monsterWaves, bossWaves;
};

struct NewEndlessDungeonM : WaveStart {
    void load();
    std::vector<int> getEndelssWaveVec(int orbit);
    // One boss of the orbit, or of the area.
    std::vector<int> getsBossWaveVec(int orbit) const;
    std::vector<int> getbBossWaveVec(int area) const;

    std::vector<int> randomWaves;  // the sequence drawn last
    std::vector<NewEndlessWaveM> records;
};

struct RealPvpWaveM {
    void load(int row);

    int scendRange = 0;  // from this place of the sequence on the next stage takes over
    std::vector<int> waves;
};

struct RealPvpDungeonM : WaveStart {
    void load();
    // Draws the 30 waves of a live match.
    std::vector<int> getRandWaveVec();
    // 0 outside the sequence.
    int getRealPvpWave(int place) const;

    std::vector<int> randomWaves;  // the sequence drawn last
    std::vector<RealPvpWaveM> records;
};

}  // namespace zok
