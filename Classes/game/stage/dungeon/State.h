#pragma once

#include "game/stage/dungeon/DungeonManager.h"

namespace zok {

// The game mode as the dungeon manager sees it: before each wave it points the manager at the
// stage that is being played.
class State {
public:
    virtual ~State() = default;
    virtual void execute() = 0;

protected:
    DungeonManager& dungeon_ = the<DungeonManager>();
};

class NormalState : public State {
public:
    void execute() override {
        dungeon_.curNormalLevel = dungeon_.normalDungeon.getNormalLevel(dungeon_.normalLevelIndex);
    }
};

class BossState : public State {
public:
    void execute() override {
        dungeon_.curBossLevel = dungeon_.bossDungeon.getBossLevel(dungeon_.bossLevelIndex);
    }
};

class EndlessState : public State {
public:
    void execute() override {
        dungeon_.curEndlessWave = dungeon_.endlessDungeon.getEndlessWave(dungeon_.endlessStage);
    }
};

class PvpState : public State {
public:
    void execute() override {
        dungeon_.curPvpWave = dungeon_.pvpDungeon.getPvpWave(dungeon_.pvpStage);
    }
};

class activityState : public State {
public:
    void execute() override {
        dungeon_.curActiWave = dungeon_.actiDungeon.getActiWave(dungeon_.actiStage);
    }
};

// These two play sequences that were drawn in advance, and have no stage.
class RealPvpState : public State {
public:
    void execute() override {}
};

class NewEndlessState : public State {
public:
    void execute() override {}
};

}  // namespace zok
