#pragma once

#include <memory>
#include <set>
#include <vector>

#include "game/stage/dungeon/DungeonRecords.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

class State;

// Decides which wave comes next in every mode, moves the stage scene to its start and shows its
// number. Reached through `the<DungeonManager>()`; the forms write the level before a battle.
class DungeonManager {
public:
    // Reads the stage tables, once at start.
    void load();
    // Reads the ranked stages again: they depend on the player's rank.
    void loadPvp();

    // The first wave of a battle.
    void beginWave();
    // May replace the stage scene.
    void nextWave();
    void showWaveNum();
    // Where the battle that is about to begin flies: all of a level's or a boss's scenes. Where
    // waves are drawn, it is those of the first stage.
    std::set<int> findFirstScenes();
    // How many waves of this battle have a number; the closing one has none.
    int getNormalTotalWave();
    // The row in the wave table of the running wave of a normal level; -1 before the first.
    int getCurNormalWave() const;

    // A wave of the current stage; -1 when it has none. `last` is the position not to repeat.
    int getRandomWave(int& last) const;
    int getActiRandomWave() const;
    int getPvpRandomWave() const;
    int getNewEndlessWave() const;

    NormalDungeonM normalDungeon;
    BossDungeonM bossDungeon;
    EndlessDungeonM endlessDungeon;
    NewEndlessDungeonM newEndlessDungeon;
    PVPDungeonM pvpDungeon;
    RealPvpDungeonM realPvpDungeon;
    ActiDungeonM actiDungeon;

    int sceneOffsetY = 0;  // the scene's y at the start of the running wave

    int endlessStage = 0;
    int endlessWaveCount = 0;
    int lastEndlessPick = -1;
    EndlessWaveM* curEndlessWave = nullptr;

    int newEndlessDone = 0;
    int newEndlessOrbit = 0;

    int realPvpWaveIndex = 0;  // waves that have begun; the last of `realPvpWaves` repeats
    std::vector<int> realPvpWaves;

    int pvpStage = 0;
    PVPWaveM* curPvpWave = nullptr;

    int actiStage = 0;
    ActiWaveM* curActiWave = nullptr;

    int normalLevelIndex = -1;  // -1 in all other modes
    int normalWaveCount = 0;    // waves that have begun
    DungeonM* curNormalLevel = nullptr;

    int bossLevelIndex = 0;
    int bossWaveCount = 0;
    BossM* curBossLevel = nullptr;

    std::shared_ptr<State> state;
    int totalWave = 0;

private:
    void installState();
    const std::vector<int>* findFirstWaves();

    // Each gives whether the scene is to be placed at `sceneOffsetY`.
    bool chooseWave();
    bool chooseNormalWave();
    bool chooseBossWave();
    bool chooseEndlessWave();
    bool chooseLiveWave();
    bool chooseRankedWave();
    bool chooseActivityWave();

    // Counts the wave, unless the draw has given none.
    void loadDrawnWave(WaveStart& record, int wave, int& counter);
    void loadWave(WaveStart& record, int wave);
};

}  // namespace zok
