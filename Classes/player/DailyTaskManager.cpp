/*
 * Starts each calendar day for the player and tells how far its tasks have come. `initDailyTask`
 * looks in the store for the day's key; when there is none, it marks the day, resets the daily
 * state, draws one of three task tables and notes the balances the day starts with. The queries
 * read a slot's row in the drawn table and compare its target with the counter of its type. They
 * rely on `initDailyTask` having run, or they still answer for the day before.
 */
#include "player/DailyTaskManager.h"

#include <cstdlib>

#include "core/EngineNames.h"
#include "data/RunDataManager.h"
#include "data/TaskTables.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/SignInManager.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"

namespace {

constexpr int kTasks = 6;
constexpr int kSteps = 3;
constexpr int kTypes = 11;
constexpr DailyTaskType kStars = 5;

// The day keeps the table that was drawn for it.
const zok::DailyTaskRow& task(int slot) {
    auto& tables = the<zok::RunDataManager>();
    switch (player().todayTaskIndex()) {
        case 1:
            return tables.getTable<zok::RDDailyTaskData_2>().at(slot);
        case 2:
            return tables.getTable<zok::RDDailyTaskData_3>().at(slot);
        default:
            return tables.getTable<zok::RDDailyTaskData_1>().at(slot);
    }
}

int progress(DailyTaskType type) {
    // Stars are measured against the balance noted when the day began: 40 then and 47 now make 7.
    if (type == kStars) return money().stars() - player().todayFirstInGameStarsNum();
    return player().getDailyNumManager(type);
}

std::string keyOf(const std::tm& date) {
    // `tm_year` counts from 1900 and `tm_mon` from 0, so 9 March 2024 becomes
    // "124Y_2M_9D_everyDay". Another format would not match the stored key, and the running day
    // would be reset once more.
    return cc::Tools::string_format("%dY_%dM_%dD_everyDay", date.tm_year, date.tm_mon,
                                    date.tm_mday);
}

std::tm dayAfter(std::tm date) {
    // `mktime` turns a day past the end of the month into a real date, such as 32 January into 1
    // February. Noon keeps an hour of daylight saving from shifting the date.
    ++date.tm_mday;
    date.tm_hour = 12;
    std::mktime(&date);
    return date;
}

bool hasDayBegun() {
    const std::tm date = engine::Clock::localTime();
    const KeyValueStore& store = KeyValueStore::get();
    // A clock that is corrected around midnight, or a flight to the west, leads back by a day. That
    // day was there already, and so will be the next one.
    return store.getBool(keyOf(date), false) || store.getBool(keyOf(dayAfter(date)), false);
}

// For a day that comes again, as a wrong date was corrected meanwhile: a start on the evening
// before may have led back to the last month's battle pass.
void followMonth() {
    const int month = player().battlePassMon();
    player().checkBattlePassMonth();
    if (player().battlePassMon() != month) forms().callUIRefreshFunctions(true);
}

// The store holds the key of the last day only.
void markDay() {
    const std::string today = keyOf(engine::Clock::localTime());
    KeyValueStore& store = KeyValueStore::get();
    // The old key has to go before its name is overwritten below. Left behind, it would make that
    // day count as begun if the clock ever returned to it.
    store.remove(store.getString("lastrefreshday", "emptyday"));
    store.setString("lastrefreshday", today);
    store.setBool(today, true);
}

}  // namespace

bool DailyTaskManager::initDailyTask() {
    if (hasDayBegun()) {
        followMonth();
        return false;
    }

    // The day counts as begun only together with all that it resets.
    const KeyValueStore::Hold together;
    markDay();

    player().setDailyRewardPending(true);
    player().setShowPasslevelCount(-1);
    player().setRemoveOneDayAD(false);
    player().setIntervalDay();
    player().setIsFBLink(true);
    player().jewelUFOCount = player().jewelUFOCount.first();
    player().chirsShopRefCount = player().chirsShopRefCount.first();
    player().setIsFreeOneAD(true);
    the<SignInManager>().initToday();
    player().setFirstHasShowToday(false);

    player().resetDailyTaskComplete();
    // For the stars this is not what sets them back; `initECODailyNum` does it by noting a new
    // starting balance.
    for (int type = 0; type < kTypes; ++type) player().setDailyNumManager(type, 0);
    player().resetAccDailyTaskReward();
    randomDailyNum();
    initECODailyNum();

    // Boxes that are not all marked are carried into the new day, together with their last time.
    if (player().dailyThreeBox().all()) {
        player().resetDailyThreeBox();
        player().setDailyThreeBoxLastTime(0);
    }
    // No comparison of months is needed here, as the refresh below reaches the forms in any case.
    // That refresh comes last so that they read a day that is fully reset.
    player().checkBattlePassMonth();
    player().resetBossPlayEvery();
    player().resetPropsRecords();
    forms().callUIRefreshFunctions(true);
    return true;
}

// Draws until the table differs from that of the day before: after table 1 only 0 or 2 can follow.
// The old index must therefore still be in place when this runs.
void DailyTaskManager::randomDailyNum() {
    int table;
    do {
        table = std::rand() % 3;
    } while (table == player().todayTaskIndex());
    player().setTodayTaskIndex(table);
}

void DailyTaskManager::initECODailyNum() {
    player().setTodayFirstInGameStarsNum(money().stars());
    player().setTodayFirstInGameCoinNum(money().getCoin());
    player().setTodayFirstInGameDiamondNum(money().getJewel());
}

void DailyTaskManager::initCurrentTaskTypeVec() {
    currentTaskTypes_.clear();
    for (int slot = 0; slot < 6; ++slot) currentTaskTypes_.push_back(getTaskType(slot));
}

DailyTaskType DailyTaskManager::getTaskType(int slot) const {
    return task(slot).type;
}

int DailyTaskManager::getTaskCompleteNum(int slot) const {
    return task(slot).target;
}

std::string DailyTaskManager::getTaskDescribtion(int slot) const {
    return task(slot).description;
}

cc::AnimationID DailyTaskManager::getTaskPicture(int slot) const {
    return task(slot).picture;
}

std::vector<int> DailyTaskManager::getCalculatedDailyNum() const {
    std::vector<int> counts;
    for (int type = 0; type < kTypes; ++type) counts.push_back(progress(type));
    return counts;
}

// The type is checked, but the slot must be from 0 to 5, as it goes straight to the table.
bool DailyTaskManager::isCompleteWithType(DailyTaskType type, int slot) const {
    return type >= 0 && type < kTypes && progress(type) >= getTaskCompleteNum(slot);
}

// Stays true after the reward was taken; `openTasks` leaves those slots out.
bool DailyTaskManager::canShowRewardButton(int slot) const {
    return isCompleteWithType(getTaskType(slot), slot);
}

int DailyTaskManager::getCompletedTaskCount() const {
    return static_cast<int>(player().isDailyTaskComplete().count());
}

// Steps 0, 1 and 2 need 1, 3 and 5 tasks. A task counts once its own reward was taken, so reaching
// its target is not enough.
bool DailyTaskManager::canShowAccButton(int step) const {
    return step >= 0 && step < kSteps && !player().isGetAccDailyTaskReward(step) &&
           getCompletedTaskCount() >= 2 * step + 1;
}

int DailyTaskManager::openTasks() const {
    int open = 0;
    for (int slot = 0; slot < kTasks; ++slot) {
        if (!player().isDailyTaskComplete(slot) && canShowRewardButton(slot)) ++open;
    }
    return open;
}

// With three tasks to collect, one collected before and step 0 not yet taken, this gives 4.
int DailyTaskManager::getCanGetRedPointNum() const {
    int rewards = openTasks();
    for (int step = 0; step < kSteps; ++step) rewards += canShowAccButton(step);
    return rewards;
}
