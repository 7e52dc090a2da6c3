#pragma once

#include "player/BackKey.h"
#include "player/BattleRun.h"
#include "player/GameDataSaveType.h"
#include "player/MenuState.h"
#include "player/record/AchievementRecord.h"
#include "player/record/BattlePassRecord.h"
#include "player/record/BossRecord.h"
#include "player/record/BoxRecord.h"
#include "player/record/DailyRecord.h"
#include "player/record/EventRecord.h"
#include "player/record/LevelRecord.h"
#include "player/record/LotteryRecord.h"
#include "player/record/OfferRecord.h"
#include "player/record/PlaneRecord.h"
#include "player/record/PropRecord.h"
#include "player/record/SaveMasks.h"
#include "player/record/SettingsRecord.h"
#include "zokCore/component/SingletonT.h"

// Everything that the game remembers of its player, and what it must not forget until it ends.
// Reached through `cc::SingletonT`; main thread only.
//
// The records say what there is. What they hold is saved the moment it changes, except the bells.
class GameData : public zok::SettingsRecord,
                 public zok::LevelRecord,
                 public zok::BossRecord,
                 public zok::PlaneRecord,
                 public zok::PropRecord,
                 public zok::BoxRecord,
                 public zok::DailyRecord,
                 public zok::AchievementRecord,
                 public zok::OfferRecord,
                 public zok::LotteryRecord,
                 public zok::EventRecord,
                 public zok::BattlePassRecord,
                 public zok::BattleRun,
                 public zok::MenuState,
                 public zok::BackKey {
public:
    // Reads everything, once, before any other manager reads what it has saved.
    void load();
    // Stores the bells.
    void save(GameDataSaveType type);

    // The offsets of masked counters; see `SaveMasks`.
    void setConfusionCoefficient(int slot) { zok::SaveMasks::get().redraw(slot); }
    int getConfusionCoefficient(int slot) const { return zok::SaveMasks::get().offset(slot); }
};

inline GameData& player() {
    return the<GameData>();
}
