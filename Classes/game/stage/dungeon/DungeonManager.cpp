/*
 * Leads a battle from wave to wave in the mode that the player data names. beginWave resets the
 * counters, installs the mode's state and calls nextWave, which runs the state, chooses and loads
 * a wave and moves the scene to its start. The counters rise as a wave loads, so from then on they
 * give its number counted from 1, which the caption shows. The mode is read anew at each step and
 * picks both the stage and the counter, so it has to stay the same during a battle.
 */
#include "game/stage/dungeon/DungeonManager.h"

#include <algorithm>
#include <optional>

#include "data/RunDataManager.h"
#include "data/StageTables.h"
#include "data/StarMapTables.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameLayer.h"
#include "game/stage/Scene.h"
#include "game/stage/dungeon/State.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/ui/UILabelBase.h"

namespace zok {

namespace {

constexpr int kPointsPerStep = 32;  // of a wave's start
constexpr float kCaptionSeconds = 1.5f;

// In ranked and activity battles the rows of the sheet set the number of waves, not the length of
// the list they are drawn from.
int rowsOf(int sheet) {
    return the<cc::EditorDataManager>().getDataCountByType(sheet);
}

// Null for a difficulty that does not exist.
const std::vector<int>* byDifficulty(int difficulty, const std::vector<int>& normal,
                                     const std::vector<int>& hard, const std::vector<int>& hell) {
    // The order gives the difficulties their numbers: 0 normal, 1 hard, 2 hell.
    const std::vector<int>* lists[] = {&normal, &hard, &hell};
    return difficulty >= 0 && difficulty < 3 ? lists[difficulty] : nullptr;
}

// Null without a stage, or for a difficulty that does not exist.
template <class Stage>
const std::vector<int>* findWaves(const Stage* stage) {
    // For stages with a single list. The plain overloads below win over this template for DungeonM
    // and BossM, whose lists depend on the difficulty.
    return stage ? &stage->waves : nullptr;
}

const std::vector<int>* findWaves(const DungeonM* level) {
    if (!level) return nullptr;
    return byDifficulty(player().levelDifficulty, level->normalWaves, level->hardWaves,
                        level->hellWaves);
}

const std::vector<int>* findWaves(const BossM* boss) {
    if (!boss) return nullptr;
    return byDifficulty(player().bossDifficulty, boss->normalBoss, boss->hardBoss, boss->hellBoss);
}

// `last` is a place in the list and not a wave number. From {7, 9, 12}, place 2 gives wave 12.
// When nothing can be drawn the result is -1, which loadDrawnWave ignores.
int drawWave(const std::vector<int>& waves, int& last) {
    const int place = drawWithoutRepeat(int(waves.size()), last);
    return place < 0 ? -1 : waves[size_t(place)];
}

// Called once a normal or a drawn wave has been loaded.
void clearTriggerFlags() {
    player().triggerFlags = {};
}

// `total` is that of the numbered waves; a battle without an end has none.
void showCaption(int wave, std::optional<int> total) {
    // A wave beyond the total gets no caption.
    if (total && wave > *total) return;
    cc::UIBase* form = BattleHud::findForm();
    auto* caption = form ? form->findChildByName<cc::UILabelBase*>("tb3") : nullptr;
    auto* number = form ? form->findChildByName<cc::UILabelBase*>("tb4") : nullptr;
    if (!caption || !number) return;

    const auto show = [caption, number](bool visible) {
        caption->setVisible(visible);
        number->setVisible(visible);
    };
    show(true);
    // Reached only when the caption is shown, so the player data keeps its former number
    // otherwise.
    player().setCurWave(wave);
    // Wave 3 reads "3/10" with a total of 10 and "3" without one.
    number->setString(std::to_string(wave) + (total ? "/" + std::to_string(*total) : ""));
    // Runs on the form that holds both labels, and hides them again after the delay.
    form->runAction(Sequence::create(
        {DelayTime::create(kCaptionSeconds), CallFunc::create([show] { show(false); })}));
}

}  // namespace

void DungeonManager::load() {
    normalDungeon.load();
    bossDungeon.load();
    endlessDungeon.load();
    newEndlessDungeon.load();
    loadPvp();
    realPvpDungeon.load();
    actiDungeon.load();
}

void DungeonManager::loadPvp() {
    // Dropped before the records are loaded again, so that no pointer from before the reload is
    // used. chooseRankedWave refuses to go on while it is null.
    curPvpWave = nullptr;
    pvpDungeon.load();
}

// --- waves

void DungeonManager::beginWave() {
    normalWaveCount = bossWaveCount = realPvpWaveIndex = sceneOffsetY = 0;
    endlessStage = endlessWaveCount = pvpStage = actiStage = newEndlessOrbit = 0;
    // 0 is a place in the list, so -1 stands for no earlier draw.
    lastEndlessPick = -1;
    // Has to come before nextWave, which runs the state at once.
    installState();
    nextWave();
}

// The state finds its stage anew before every wave.
void DungeonManager::installState() {
    switch (player().gameMode) {
        case BattleRun::kNormalMode:
            state = std::make_shared<NormalState>();
            return;
        case BattleRun::kBossMode:
            state = std::make_shared<BossState>();
            return;
        case BattleRun::kEndlessMode:
            state = std::make_shared<EndlessState>();
            return;
        case BattleRun::kActivityMode:
            state = std::make_shared<activityState>();
            return;
        case BattleRun::kPvpMode:
            if (GameLayer::isPvpMode()) {
                state = std::make_shared<RealPvpState>();
                // Fetched once for the battle; chooseLiveWave then goes through this list by its
                // counter.
                realPvpWaves = realPvpDungeon.getRandWaveVec();
            } else {
                state = std::make_shared<PvpState>();
            }
    }
}

// One step of the battle. When chooseWave returns false, the scene stays where it is and no
// caption appears, though the state and the plane have already been told.
void DungeonManager::nextWave() {
    if (state) state->execute();
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer || !layer->getScene()) return;
    if (Player* plane = layer->getPlayer()) plane->nextWava();
    if (!chooseWave()) return;

    // Fetched only now, since loading the wave may have replaced the scene.
    Scene* scene = layer->getScene();
    // With a start at step 100, and window and scene both 1136 high, the offset is 3200 - 1136 =
    // 2064 and enemies become active from 2064 + 1136 = 3200.
    scene->setEnemyActiveBeginY(Scene::getWindowHeight() + sceneOffsetY);
    scene->setPositionY(float(sceneOffsetY));
    scene->resetActiveInfo();
    showWaveNum();
}

// False means that there is no further wave or no stage to take one from. A mode without a case
// goes on with the offset as it is.
bool DungeonManager::chooseWave() {
    switch (player().gameMode) {
        case BattleRun::kNormalMode:
            return chooseNormalWave();
        case BattleRun::kBossMode:
            return chooseBossWave();
        case BattleRun::kEndlessMode:
            return chooseEndlessWave();
        case BattleRun::kPvpMode:
            return GameLayer::isPvpMode() ? chooseLiveWave() : chooseRankedWave();
        case BattleRun::kActivityMode:
            return chooseActivityWave();
    }
    return true;
}

bool DungeonManager::chooseNormalWave() {
    if (!curNormalLevel) return false;
    DungeonM& level = *curNormalLevel;
    // Copied before each wave. With an unknown difficulty the former list stays.
    if (const auto* waves = findWaves(curNormalLevel)) level.currentWaves = *waves;
    if (size_t(normalWaveCount) >= level.currentWaves.size()) return false;
    // The counter is used as an index and then raised: the first wave is at place 0 and leaves the
    // counter at 1.
    loadWave(level, level.currentWaves[size_t(normalWaveCount++)]);
    clearTriggerFlags();
    return true;
}

bool DungeonManager::chooseBossWave() {
    if (!curBossLevel) return false;
    BossM& level = *curBossLevel;
    if (const auto* waves = findWaves(curBossLevel)) level.currentWaves = *waves;
    if (size_t(bossWaveCount) >= level.currentWaves.size()) return false;
    loadWave(level, level.currentWaves[size_t(bossWaveCount++)]);
    return true;
}

bool DungeonManager::chooseEndlessWave() {
    if (!curEndlessWave) return false;
    loadDrawnWave(*curEndlessWave, getRandomWave(lastEndlessPick), endlessWaveCount);
    // The counter has risen by now, so a range of 5 raises the stage with the fifth wave, in time
    // for the next step.
    if (endlessWaveCount >= curEndlessWave->scendRange) ++endlessStage;
    return true;
}

bool DungeonManager::chooseLiveWave() {
    // The wave is the standing in the match, and a lost plane gets no further when its enemies
    // leave.
    Player* plane = GameLayer::currentPlayer();
    if (plane && plane->hasDie()) return false;
    // Without a list the step still goes on, but no wave is loaded and the counter stays.
    if (realPvpWaves.empty()) return true;
    // The last wave repeats. It counts on, so that one of two who are equal wins in the end.
    const int place = std::min(realPvpWaveIndex, int(realPvpWaves.size()) - 1);
    // With three waves and a counter of 5, place 2 is loaded and the counter becomes 6.
    loadDrawnWave(realPvpDungeon, realPvpWaves[size_t(place)], realPvpWaveIndex);
    return true;
}

bool DungeonManager::chooseRankedWave() {
    if (!curPvpWave) return false;
    // After the last row nothing more is loaded, but the result is still true, so nextWave places
    // the scene again at the offset of the last wave.
    if (pvpStage < rowsOf(rankedPvpSheet())) {
        loadDrawnWave(*curPvpWave, getPvpRandomWave(), pvpStage);
    }
    return true;
}

bool DungeonManager::chooseActivityWave() {
    if (!curActiWave) return false;
    if (actiStage < rowsOf(kActivitySheet)) {
        loadDrawnWave(*curActiWave, getActiRandomWave(), actiStage);
    }
    return true;
}

// `counter` is the caller's own field and rises only when a wave was really loaded. A negative
// number leaves everything as it was.
void DungeonManager::loadDrawnWave(WaveStart& record, int wave, int& counter) {
    if (wave < 0) return;
    loadWave(record, wave);
    ++counter;
    clearTriggerFlags();
}

// Needs a layer with a scene, which nextWave has checked before it chooses.
void DungeonManager::loadWave(WaveStart& record, int wave) {
    GameLayer* layer = GameLayer::getCurrent();
    // The height is that of the scene in place before a replacement. sceneId is read only after
    // loadWaveD.
    sceneOffsetY = record.loadWaveD(wave) * kPointsPerStep - layer->getScene()->getHeight();
    if (record.sceneId != layer->getScene()->getSceneId()) layer->replaceScene(record.sceneId);
}

// The scenes that the first stage of the mode can ask for, each once even if several waves share
// it. Empty when there is no such stage.
std::set<int> DungeonManager::findFirstScenes() {
    std::set<int> scenes;
    if (const std::vector<int>* waves = findFirstWaves()) {
        for (const int wave : *waves) scenes.insert(the<RDWaveData>().getId(wave));
    }
    return scenes;
}

// Looks the stage up by index in the loaded dungeons instead of using the current pointers, so it
// does not need a state that has run.
const std::vector<int>* DungeonManager::findFirstWaves() {
    switch (player().gameMode) {
        case BattleRun::kNormalMode:
            return findWaves(normalDungeon.getNormalLevel(normalLevelIndex));
        case BattleRun::kBossMode:
            return findWaves(bossDungeon.getBossLevel(bossLevelIndex));
        case BattleRun::kEndlessMode:
            return findWaves(endlessDungeon.getEndlessWave(0));
        case BattleRun::kPvpMode:
            if (!GameLayer::isPvpMode()) return findWaves(pvpDungeon.getPvpWave(0));
            return realPvpDungeon.records.empty() ? nullptr : &realPvpDungeon.records[0].waves;
        case BattleRun::kActivityMode:
            return findWaves(actiDungeon.getActiWave(0));
    }
    return nullptr;
}

// --- numbers

void DungeonManager::showWaveNum() {
    switch (player().gameMode) {
        case BattleRun::kNormalMode:
            if (!curNormalLevel) return;
            // The last wave of the list is not numbered. Six waves count from 1/5 to 5/5, and the
            // sixth exceeds the total and shows no caption.
            return showCaption(normalWaveCount, int(curNormalLevel->currentWaves.size()) - 1);
        case BattleRun::kEndlessMode:
            return showCaption(endlessWaveCount, {});
        case BattleRun::kPvpMode:
            if (GameLayer::isPvpMode()) return showCaption(realPvpWaveIndex, {});
            return showCaption(pvpStage, rowsOf(rankedPvpSheet()) - 1);
        case BattleRun::kActivityMode:
            return showCaption(actiStage, rowsOf(kActivitySheet) - 1);
    }
}

// Leaves out the last wave, as the caption does. In other modes, or when the level is not found,
// the value from before is returned.
int DungeonManager::getNormalTotalWave() {
    const int mode = player().gameMode;
    if (mode == BattleRun::kActivityMode) totalWave = rowsOf(kActivitySheet) - 1;
    if (mode == BattleRun::kPvpMode) totalWave = rowsOf(rankedPvpSheet()) - 1;
    if (mode == BattleRun::kNormalMode) {
        const auto* waves = findWaves(normalDungeon.getNormalLevel(normalLevelIndex));
        if (waves) totalWave = int(waves->size()) - 1;
    }
    return totalWave;
}

// The number of the wave loaded last, not its place, or -1 before the first one. The counter is
// already one ahead, hence the - 1.
int DungeonManager::getCurNormalWave() const {
    if (!curNormalLevel || normalWaveCount < 1) return -1;
    const std::vector<int>& waves = curNormalLevel->currentWaves;
    return size_t(normalWaveCount) <= waves.size() ? waves[size_t(normalWaveCount - 1)] : -1;
}

int DungeonManager::getRandomWave(int& last) const {
    return curEndlessWave ? drawWave(curEndlessWave->waves, last) : -1;
}

int DungeonManager::getActiRandomWave() const {
    // A fresh -1 for each draw, so nothing is remembered and the same wave may come twice in a
    // row. getPvpRandomWave does likewise.
    int none = -1;
    return curActiWave ? drawWave(curActiWave->waves, none) : -1;
}

int DungeonManager::getPvpRandomWave() const {
    int none = -1;
    return curPvpWave ? drawWave(curPvpWave->waves, none) : -1;
}

int DungeonManager::getNewEndlessWave() const {
    // Anything but 0 here gives 1 without a look at the orbit table. Otherwise the number comes
    // from the table, or is 0 when there is none.
    if (newEndlessDone != 0) return 1;
    const auto* orbits = the<RunDataManager>().getTable<RDstarOrbitData>(RunDataManager::StarOrbit);
    return orbits ? orbits->getScendRange(newEndlessOrbit) : 0;
}

}  // namespace zok
