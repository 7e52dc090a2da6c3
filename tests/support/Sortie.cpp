/*
 * Runs battles by writing straight into the game's shared objects and stepping the director by
 * hand. loadGame comes first; startBattle then leaves a battle that still runs, seeds the random
 * numbers, has prepareSortie fill in the choices and shows the game scene. Frames and the clock
 * move on together through passFrames. leaveBattle shows an empty scene before the last cleanup.
 */
#include "tests/support/Sortie.h"

#include <cstdlib>

#include "Static/PoolManager.h"
#include "core/startup/scene/GameScene.h"
#include "core/startup/scene/PreloadScene.h"
#include "engine/app/Script.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/Director.h"
#include "engine/service/Files.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "game/layer/GameLayer.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "player/GameData.h"

namespace {

void showEmptyScene() {
    Director::get().replaceScene(engine::Scene::create());
    passFrames(2);
}

void drawRankedOpponents() {
    PVEDataManager& pvp = rankedPvp();
    liveRoom().pvpKind = PVPManager::kRankedMatch;
    pvp.paraDataLocal();
    pvp.matchOpponents = pvp.opponents;
    // The cut comes before the player's own entry is added, so the list ends with the player and
    // holds at most kOpponents + 1.
    pvp.matchOpponents.resize(std::min(pvp.opponents.size(), PVEDataManager::kOpponents));
    pvp.selfInfo = std::make_shared<UserInfo>();
    pvp.selfInfo->country = "WW";
    pvp.matchOpponents.push_back(pvp.selfInfo);
    pvp.matchDeathCount = 0;
    pvp.matchRunning = true;
    the<zok::DungeonManager>().loadPvp();
}

void meetRobot() {
    PVPManager& room = liveRoom();
    room.resetPvpData();
    room.pvpKind = PVPManager::kLiveMatch;
    room.opponentMode = PVPManager::kEasyRobot;
    room.creatPvpUserInfoMapInLocal();
    player().setCurWave(0);
}

}  // namespace

void passFrames(int count) {
    for (int i = 0; i < count; ++i) {
        // The clock goes first, so what runs in the step already reads the new time; 60 frames
        // make one second.
        engine::Clock::set(engine::Clock::secondsWithFraction() + 1 / 60.0);
        Director::get().step(1 / 60.0f);
    }
}

void loadGame(const std::string& assets) {
    engine::Clock::set(engine::Script::kFirstMoment);
    engine::Files::get().setAssetFolder(assets);
    engine::Files::get().addSearchPath("wqui");
    Director::get().replaceScene(zok::PreloadScene::create());
    passFrames(1 + 12);
    // Before it leads on to the logo.
    showEmptyScene();
}

void finishTutorials() {
    player().setHasShowTeachUI();
    for (const int tutorial : {7, 11, 1}) player().setIsLevelTeached(tutorial);
}

void prepareSortie(const Sortie& sortie) {
    GameData& data = player();
    auto& dungeons = the<zok::DungeonManager>();
    data.gameMode = sortie.mode;
    data.levelDifficulty = data.bossDifficulty = sortie.difficulty;
    data.setCurPlaneShipIndex(sortie.plane);
    data.battleLifeCount = sortie.lives;
    data.battleKillCount = data.bossesKilled = data.battleJewelCount = 0;
    data.leavingBattle = false;
    // -1 outside normal mode, so that the level of an earlier battle does not linger. The boss
    // index is written in boss mode only and otherwise keeps its value.
    dungeons.normalLevelIndex = sortie.mode == GameData::kNormalMode ? sortie.index : -1;
    if (sortie.mode == GameData::kBossMode) dungeons.bossLevelIndex = sortie.index;
    if (sortie.mode == GameData::kPvpMode) {
        sortie.index == PVPManager::kLiveMatch ? meetRobot() : drawRankedOpponents();
    }
}

void startBattle(const Sortie& sortie, unsigned seed) {
    if (zok::GameLayer::getCurrent()) leaveBattle();
    // Seeded after the old battle is gone, because random numbers drawn while leaving it would
    // shift those of the new one. std::rand and the engine have separate generators.
    std::srand(seed);
    engine::seedRandom(seed);
    prepareSortie(sortie);
    Director::get().replaceScene(zok::GameScene::create());
    passFrames(1);
}

void leaveBattle() {
    if (auto* layer = zok::GameLayer::getCurrent()) layer->destoryGame();
    showEmptyScene();
    zok::cleanUpAfterBattle();
}
