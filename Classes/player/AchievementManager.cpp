#include "player/AchievementManager.h"

#include "data/RDAirIDData.h"
#include "data/RunDataManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/SignInManager.h"
#include "player/WingmanManager.h"

namespace {

constexpr int kTypes = 27;

template <class Manager>
Manager& the() {
    return cc::SingletonT<Manager>::getInstance();
}

const zok::RDAchievementData& table() {
    return the<zok::RunDataManager>().getTable<zok::RDAchievementData>();
}

int passedLevels() {
    int levels = 0;
    for (int level = 1; level <= 260; ++level) {
        levels += the<GameData>().getIsPassLevelMode(level, 0);
    }
    return levels;
}

// The first one is given.
int planesWon() {
    int planes = -1;
    const int count = the<zok::RunDataManager>().getTable<zok::RDAirIDData>().count();
    for (int plane = 0; plane < count; ++plane) planes += the<GameData>().planeUnlockStatus(plane);
    return planes;
}

int masteredWingmen() {
    int wingmen = 0;
    for (int wingman = 0; wingman < 10; ++wingman) {
        wingmen += the<WingmanManager>().wingmanLevelLimit(wingman) >= 9;
    }
    return wingmen;
}

bool isOfMergeGame(int type) {
    return type >= 17 && type <= 19;
}

}  // namespace

std::vector<int> AchievementManager::getCurAchievementNumber() const {
    const GameData& player = the<GameData>();
    const WingmanManager& wingmen = the<WingmanManager>();
    const int levels = passedLevels();
    std::vector<int> counts = {
        levels,
        levels,
        levels,
        the<ECOManager>().stars(),
        planesWon(),
        player.highWave(),
        player.accCostCoinCount(),
        player.accCostJewelCount(),
        player.diffModeBossDieCount(0),
        player.diffModeBossDieCount(1),
        player.diffModeBossDieCount(2),
        player.accBeatEnemyCount(),
        player.accBeatBossCount(),
        player.accBuyPropCount(),
        player.accPlayLuckyCount(),
        player.accHeroDieCount(),
        the<SignInManager>().getSignInIndex(),
        wingmen.bestAirId(),
        wingmen.tenDrawCount(),
        wingmen.ufoAirCount(),
        static_cast<int>(wingmen.wingmanUnlockStatus().count()),
        masteredWingmen(),
    };
    counts.resize(kTypes);
    return counts;
}

int AchievementManager::getLevel(Type type) const {
    return the<GameData>().getAchievementLevel(type);
}

int AchievementManager::getNumberByThisTaskNeed(Type type) const {
    return table().getAchievementNumber(type, getLevel(type));
}

bool AchievementManager::isGetComlete(Type type) const {
    return the<GameData>().getAchievementComplete(type);
}

bool AchievementManager::isCompleteWithType(Type type) const {
    return type >= 0 && type < kTypes && !isGetComlete(type) &&
           getCurAchievementNumber()[type] >= getNumberByThisTaskNeed(type);
}

void AchievementManager::setComplete(Type type) {
    the<GameData>().setAchievementComplete(type);
}

int AchievementManager::getRewardNumber(Type type) const {
    return table().getRewardNum(type);
}

std::string AchievementManager::getAchievementDescribtion(Type type) const {
    return table().getRewardDescribtion(type);
}

int AchievementManager::getAchievementRedPointNum() const {
    int levels = 0;
    for (int type = 0; type < kTypes; ++type) {
        levels += !isOfMergeGame(type) && isCompleteWithType(type);
    }
    return levels;
}
