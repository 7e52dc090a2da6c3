/*
 * Decides what the free boxes and the video gift bring, and books it in the player's data, with no
 * screen of its own. The caller computes a box's contents first and passes them to `open`, which
 * trusts the wait to have been checked through `secondsToWait`. Likewise `claim` does not ask
 * `isEarned` itself.
 */
#include "game/uiform/store/ShopGifts.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kSecondsBetweenBoxes = 14400;
constexpr int kRicherFromLevel = 20;
constexpr int kBoxCoins[][2] = {{500, 1000}, {1000, 1000}, {1500, 2000}};
static_assert(std::size(kBoxCoins) == DailyBoxes::kCount);
constexpr int kSundayJewels = 2;

constexpr int kWeek = 604800;

struct Gift {
    int coins;
    int jewels;
    int normalBoxes;
    std::vector<int> planes;  // a ship of each
};

const Gift kGifts[] = {
    {0, 9, 0, {8, 6}},
    {10000, 0, 0, {7, 5}},
    {10000, 3, 1, {}},
};
static_assert(std::size(kGifts) == VideoGift::kKinds);

void grant(const Gift& gift) {
    money().plusTempCoinNum(gift.coins);
    money().plusTempJewelNum(gift.jewels);
    if (gift.normalBoxes > 0) player().setNormalBoxCount(gift.normalBoxes);
    for (const int plane : gift.planes) player().addPlaneShipCount(plane, 1);
}

}  // namespace

// `box` must lie in 0 to 2, as it indexes the table unchecked. The level comparison picks the
// column: box 1 brings 1000 coins on either side, box 2 brings 1500 at level 19 and 2000 at level
// 20. On Sundays box 2 brings 2 jewels and no coins.
DailyBoxes::Contents DailyBoxes::contents(int box, int level, bool isSunday) {
    if (isSunday && box == kCount - 1) return {0, kSundayJewels};
    return {kBoxCoins[box][level >= kRicherFromLevel], 0};
}

int DailyBoxes::secondsToWait() {
    return std::max(0, kSecondsBetweenBoxes - player().dailyThreeBoxLastTime.passed());
}

void DailyBoxes::open(int box, const Contents& contents) {
    if (player().dailyThreeBox(box)) return;
    const KeyValueStore::Hold together;
    player().setDailyThreeBoxLastTime(Tools::getCurrentTime());
    player().setDailyThreeBox(box);
    money().plusTempCoinNum(contents.coins);
    money().plusTempJewelNum(contents.jewels);
}

bool VideoGift::isEarned() {
    return player().watchADCount() >= kVideos;
}

void VideoGift::claim() {
    const KeyValueStore::Hold together;
    player().setgiftTime(engine::Clock::seconds());
    // The setter takes a difference: of 23 videos, 3 stay for the next gift.
    player().setWatchADCount(-kVideos);
    const int kind = player().giftType();
    // A stored kind outside the table brings no goods, but the draw below still replaces it.
    if (kind >= 0 && kind < kKinds) grant(kGifts[kind]);
    randGiftType();
}

void VideoGift::randGiftType() {
    // Begins with the current kind so that the loop draws at least once.
    int kind = player().giftType();
    while (kind == player().giftType()) kind = Tools::nextValue(kKinds, 0);
    player().setGiftType(kind);
}

int VideoGift::countDownWeek() {
    // Reading can write: after a full week the start moves to now, so the count begins anew.
    if (player().giftTime.passed() >= kWeek) player().setgiftTime(engine::Clock::seconds());
    return kWeek - player().giftTime.passed();
}

}  // namespace zok
