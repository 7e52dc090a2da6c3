/*
 * Reads the player's records in a fixed order and stores the two bell counters when asked.
 */
#include "player/GameData.h"

#include "core/EngineNames.h"
#include "engine/service/KeyValueStore.h"

void GameData::load() {
    // The offsets have to be there before a masked counter is read.
    zok::SaveMasks::get().load();
    SettingsRecord::load();
    LevelRecord::load();
    BossRecord::load();
    PlaneRecord::load();
    PropRecord::load();
    BoxRecord::load();
    DailyRecord::load();
    AchievementRecord::load();
    OfferRecord::load();
    LotteryRecord::load();
    EventRecord::load();
    BattlePassRecord::load();
}

void GameData::save(GameDataSaveType type) {
    const KeyValueStore::Hold together;
    // A type that is not one of the bells' stores nothing here.
    if (type == SAVE_BELL_ALL || type == SAVE_BELL_TOTAL) totalBellCount.save();
    if (type == SAVE_BELL_ALL || type == SAVE_BELL_CURRENT) curBellCount.save();
}
