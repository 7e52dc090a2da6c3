#include "player/record/BattlePassRecord.h"

#include <algorithm>

#include "core/EngineNames.h"
#include "data/RDBattlePassData.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "zokCore/component/SingletonT.h"

namespace zok {
namespace {

int countMonths(int year, int month) {
    return 12 * year + month;
}

}  // namespace

void BattlePassRecord::load() {
    SavedRecord::load();
    checkBattlePassMonth();
}

int BattlePassRecord::getTargetNumByLevel(int row) const {
    return the<RDBattlePassData>().at(std::min(row, 19)).targetNum;
}

int BattlePassRecord::getNexttartgetNum() const {
    int enemies = 0;
    for (int row = 0; row <= std::min(battlePassLevel(), 19); ++row) {
        enemies += getTargetNumByLevel(row);
    }
    return enemies;
}

int BattlePassRecord::getBattlePassCanGetNum() const {
    int open = 0;
    for (int reward = 0; reward < 2 * std::min(battlePassLevel(), 20); ++reward) {
        if (!getBattlePassComplete(reward)) ++open;
    }
    return open;
}

bool BattlePassRecord::isBattlePassOpen() {
    return engine::Clock::localTime().tm_mday <= 28;
}

void BattlePassRecord::checkBattlePassMonth() {
    const std::tm today = engine::Clock::localTime();
    const int year = today.tm_year + 1900, month = today.tm_mon + 1;
    // After an empty battery a phone has no date yet.
    if (year < 1971) return;

    const bool hasYear = battlePassYear_() != 0;
    const int now = countMonths(year, month);
    const int season = countMonths(battlePassYear_(), battlePassMon());
    // Either this date is wrong or that of the season was. If the months go on from here, it was
    // that of the season.
    // The season that a later date has ended comes back with its month.
    int endedMonth = 0;
    readSaved("battlePassEndedMon", endedMonth);
    const bool comesBack = endedMonth == now;
    if (!comesBack && hasYear && now < season && (earlierMonth_() == 0 || earlierMonth_() == now)) {
        earlierMonth_ = now;
        return;
    }

    // The month counts as begun only together with all that it resets.
    const KeyValueStore::Hold together;
    if (battlePassMon() != 0 && (hasYear ? now != season : month != battlePassMon())) {
        int kills = 0, level = 0;
        std::bitset<40> taken;
        if (comesBack) {
            readSaved("battlePassEndedKills", kills);
            readSaved("battlePassEndedLevel", level);
            readSaved("battlePassEndedTaken", taken);
        }
        // One without a kill takes no other's place.
        if (killEnemyCount() > 0 || taken_().any()) {
            writeSaved("battlePassEndedMon", season);
            writeSaved("battlePassEndedKills", killEnemyCount());
            writeSaved("battlePassEndedLevel", battlePassLevel());
            writeSaved("battlePassEndedTaken", taken_());
        }
        killEnemyCount = kills;
        battlePassLevel = level;
        taken_.unsaved() = taken;
        taken_.save();
    }
    setBattlePassMon(month);
    battlePassYear_ = year;
    earlierMonth_ = 0;
}

}  // namespace zok
