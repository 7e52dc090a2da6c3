#include "player/record/BattlePassRecord.h"

#include <algorithm>

#include "core/EngineNames.h"
#include "data/RDBattlePassData.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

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

void BattlePassRecord::checkBattlePassMonth() {
    const std::tm today = engine::Clock::localTime();
    const int month = today.tm_mon + 1;
    battlePassOpen = today.tm_mday <= 28;

    // The month counts as begun only together with all that it resets.
    const KeyValueStore::Hold together;
    if (battlePassMon() != 0 && battlePassMon() != month) {
        resetBattlePassComplete();
        resetKillEnemyCount();
        resetBattlePassLevel();
    }
    setBattlePassMon(month);
}

}  // namespace zok
