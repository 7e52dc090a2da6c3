/*
 * Adds to an average player what a keen one also collects: gifts, the calendar, tasks, the pass,
 * achievements and boxes. Each win plays one level, with evenings of twenty levels around it. The
 * extra pay passes through take, which books it under its source and puts it into the average
 * player's purse, so that he can spend it on upgrades. The books then tell how much of the income
 * comes from battles.
 */
#include "tests/support/EagerPlayer.h"

#include <algorithm>
#include <utility>

#include "data/RDBattlePassData.h"
#include "data/RDGoodsData.h"

namespace {

// As many as tests/play/evening.txt flies.
constexpr int kLevelsAnEvening = 20;

// What the forms pay.
constexpr int kGiftJewels = 10;
constexpr int kTasks = 4;  // for levels, a boss, stars and props
// 4 * 500 + 500 + 2000 = 4500 coins.
constexpr int kTaskCoins = kTasks * 500 + 500 + 2000;

constexpr int kBoxPrice = 10;
// The average box: 79 of 100 hold 5000 coins, which makes 3950.
constexpr int kBoxCoins = 5000 * 79 / 100;  // the others hold debris

// Recognises coins or jewels by their icon, since the calendar gives only a picture. For any other
// picture it returns -1.
int goodsShownAs(const cc::AnimationID& picture) {
    for (const int goods : {zok::kCoinGoods, zok::kJewelGoods}) {
        const std::vector<int>& icon = the<zok::RDGoodsData>().at(goods).iconAniId;
        if (icon == std::vector<int>{picture.animationId, picture.actionId}) return goods;
    }
    return -1;
}

}  // namespace

int EagerPlayer::Income::worth() const {
    // In coins. A jewel counts as its share of a box, so 3 jewels are 3 * 3950 / 10 = 1185.
    // Multiplying first keeps the rounding small.
    return coins + boxes * kBoxCoins + jewels * kBoxCoins / kBoxPrice;
}

int EagerPlayer::evening() const {
    // Levels 1 to 20 are evening 1, and level 21 begins evening 2.
    return 1 + (average.level - 1) / kLevelsAnEvening;
}

int EagerPlayer::shareOfBattles() const {
    int all = 0;
    for (const Income& each : income) all += each.worth();
    // A whole percentage, rounded down. The lower bound of 1 avoids a division by zero before
    // anything is earned.
    return 100 * (income[kLevels].worth() + income[kPass].worth()) / std::max(all, 1);
}

void EagerPlayer::win() {
    // Both are settled before average.win(), which raises the level. Levels 1 and 21 begin an
    // evening, 20 and 40 end one.
    const bool begins = average.level % kLevelsAnEvening == 1;
    const bool ends = average.level % kLevelsAnEvening == 0;
    if (begins) beginEvening();
    const AveragePlayer before = average;
    average.win();
    // The average player books his own earnings, so the level's part is the difference from the
    // copy.
    income[kLevels].coins += average.coins.earned - before.coins.earned;
    income[kLevels].jewels += average.jewels.earned - before.jewels.earned;
    takePass();
    if (ends) endEvening();
    takeAchievements();
    openBoxes();
    // He has already shopped inside average.win(), but the rewards since then may pay for more.
    average.goShopping();
}

void EagerPlayer::beginEvening() {
    take(kGift, zok::kJewelGoods, kGiftJewels);
    take(kGift, zok::kNormalBoxGoods, 1);
    const auto& calendar = the<zok::RDSignData>();
    // Evenings count from 1, the days of the calendar from 0.
    const int day = evening() - 1;
    take(kCalendar, goodsShownAs(calendar.getRewardImage(day)), calendar.getRewardNumber(day));
}

void EagerPlayer::endEvening() {
    take(kTasks, zok::kCoinGoods, kTaskCoins);
}

void EagerPlayer::takePass() {
    const auto& pass = the<zok::RDBattlePassData>();
    int needed = 0;
    for (int level = 0; level < pass.count(); ++level) {
        const zok::BattlePassLevel& row = pass.at(level);
        // Targets add up, so the levels already taken must be summed as well. With targets of 100
        // and 150, the second level opens at 250 enemies.
        needed += row.targetNum;
        if (level < passLevel_) continue;
        if (average.enemies < needed) return;
        take(kPass, row.reward1Goods, row.reward1Amount);
        take(kPass, row.reward2Goods, row.reward2Amount);
        ++passLevel_;
    }
}

// Those that come with the levels, by their types.
void EagerPlayer::takeAchievements() {
    const int levels = average.level - 1;
    const std::pair<zok::AchievementRewardType, int> counts[] = {
        {0, levels},
        {1, levels},
        {2, levels},
        {3, average.stars()},
        {4, int(average.planes.count()) - 1},
        {6, average.coins.spent},
        {7, average.jewels.spent},
        {11, average.enemies},
        {12, average.bosses},
        {16, evening()},
        {20, int(average.wingmen.count())},
    };
    const auto& achievements = the<zok::RDAchievementData>();
    for (const auto& [type, count] : counts) {
        int& level = achievementLevels_[type];
        // One win can reach several levels of an achievement. The bound comes first, so that no
        // number beyond the last level is asked for.
        while (level < zok::kAchievementLevels &&
               count >= achievements.getAchievementNumber(type, level)) {
            take(kAchievements, zok::kJewelGoods, achievements.getRewardNum(type));
            ++level;
        }
    }
}

void EagerPlayer::take(Source source, int goods, int amount) {
    Income& gained = income[source];
    if (goods == zok::kCoinGoods) {
        gained.coins += amount;
        average.coins.earned += amount;
    } else if (goods == zok::kJewelGoods) {
        gained.jewels += amount;
        average.jewels.earned += amount;
    } else if (goods == zok::kNormalBoxGoods || goods == zok::kEpicBoxGoods) {
        gained.boxes += amount;
        openedBoxes += amount;
        // The purse gets the average coins at once, but the books keep only the box. worth turns
        // it into coins, so adding them there too would count them twice.
        average.coins.earned += amount * kBoxCoins;
    }
}

void EagerPlayer::openBoxes() {
    // Boxes are bought only when no upgrade is on offer for jewels, not when one is merely too
    // dear. Their coins are not booked as income, because worth already values the jewels by them.
    while (!average.findNext(1) && average.jewels.left() >= kBoxPrice) {
        average.jewels.spent += kBoxPrice;
        average.coins.earned += kBoxCoins;
        ++openedBoxes;
    }
}
