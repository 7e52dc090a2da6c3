#include "player/record/BattlePassRecord.h"

#include <algorithm>
#include <sstream>

#include "core/EngineNames.h"
#include "data/RDBattlePassData.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/service/KeyValueStore.h"
#include "zokCore/component/SingletonT.h"

namespace zok {
namespace {

int countMonths(int year, int month) {
    return 12 * year + month;
}

// After an empty battery a phone has none: it begins in 1970, or by its time zone on the evening
// before.
bool isDate(int month) {
    return month >= countMonths(1971, 1);
}

}  // namespace

int PassSeason::monthOf(std::time_t moment) {
    const std::tm date = engine::Clock::localTime(moment);
    return countMonths(date.tm_year + 1900, date.tm_mon + 1);
}

void readSaved(const std::string& key, PassSeason& season) {
    std::string text;
    readSaved(key, text);
    std::istringstream(text) >> season.month >> season.kills >> season.level >> season.taken;
}

void writeSaved(const std::string& key, const PassSeason& season) {
    writeSaved(key, engine::formatText("%d %d %d %s", season.month, season.kills, season.level,
                                       season.taken.to_string().c_str()));
}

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

// --- the seasons

void BattlePassRecord::checkBattlePassMonth() {
    const int now = PassSeason::monthOf(engine::Clock::seconds());
    const int last = countMonths(battlePassYear_(), battlePassMon());
    if (!isDate(now) || now == (earlierMonth_() != 0 ? earlierMonth_() : last)) return;

    // The month counts as begun only together with all that it resets.
    const KeyValueStore::Hold together;
    PassSeason season = getSeason();
    if (now != getMonth()) {
        const PassSeason ended = findEnded(now);  // first, as it may have to make room
        keepEnded(season);
        // Either this date is wrong, or that of the season was: what has begun goes on.
        const bool isUnclear = now < getMonth() && earlierMonth_() == 0 && ended.month == 0;
        if (isUnclear && season.hasBegun()) {
            earlierMonth_ = now;
            return;
        }
        season = ended;
    }
    season.month = now;
    setSeason(season);
}

void BattlePassRecord::adoptSeason(PassSeason season) {
    if (!isDate(season.month)) return;
    // One of a later month means a wrong date, there or here. Where nothing has begun, it goes on.
    const bool goesOn = season.month > getSeason().month && !getSeason().hasBegun();
    const bool isRunning = battlePassMon() == 0 || season.month == getMonth() ||
                           season.month == earlierMonth_() || goesOn;
    season.taken |= (isRunning ? getSeason() : findEnded(season.month)).taken;
    isRunning ? setSeason(season) : keepEnded(season);
    checkBattlePassMonth();
}

int BattlePassRecord::getMonth() const {
    const int now = PassSeason::monthOf(engine::Clock::seconds());
    if (battlePassMon() == 0) return now;
    // Earlier versions have stored no year: it is the last such month.
    if (battlePassYear_() == 0) return now - (now - battlePassMon()) % 12;
    return countMonths(battlePassYear_(), battlePassMon());
}

PassSeason BattlePassRecord::getSeason() const {
    return {earlierMonth_() != 0 ? earlierMonth_() : getMonth(), killEnemyCount(),
            battlePassLevel(), taken_()};
}

void BattlePassRecord::setSeason(const PassSeason& season) {
    battlePassYear_ = (season.month - 1) / 12;
    battlePassMon = (season.month - 1) % 12 + 1;
    earlierMonth_ = 0;
    killEnemyCount = season.kills;
    battlePassLevel = season.level;
    taken_ = season.taken;
}

PassSeason BattlePassRecord::findEnded(int month) const {
    for (int i = 0; i < kEndedSeasons; ++i) {
        if (ended_(i).month == month) return ended_(i);
    }
    return {};
}

void BattlePassRecord::keepEnded(const PassSeason& season) {
    if (!season.hasBegun()) return;
    int place = 0;
    while (place < kEndedSeasons - 1 && ended_(place).month != season.month) ++place;
    for (; place > 0; --place) ended_.set(place, ended_(place - 1));
    ended_.set(0, season);
}

}  // namespace zok
