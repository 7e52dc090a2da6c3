/*
 * Tells the hangar's forms which items have a cell, which grade and mark belong to an advance
 * level, when the wingman slots are open and what a material is called and how many are owned.
 * cellOf() and keepInGrid() both search the lists of listedItems(), so a cell number and a
 * corrected choice fit the same grid. The lists are built once and kept, while levels and counts
 * are read from the player's data at each call.
 */
#include "game/uiform/hangar/HangarItems.h"

#include <algorithm>
#include <iterator>

#include "core/Constants.h"
#include "data/RDAirIDData.h"
#include "data/RDEndlessBoxData.h"
#include "data/RDGoodsData.h"
#include "data/SheetRow.h"
#include "engine/base/MainThread.h"
#include "engine/draw/Sprite.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/SceneChanges.h"
#include "player/GameData.h"
#include "player/record/PlaneUpgrade.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr int kLeftSlotLevel = 13, kRightSlotLevel = 17;

// allBut(2, 5) gives 0, 1, 3, 4. The order is ascending, which the binary search in keepInGrid()
// relies on.
std::vector<int> allBut(int unlisted, int count) {
    std::vector<int> items;
    for (int item = 0; item < count; ++item) {
        if (item != unlisted) items.push_back(item);
    }
    return items;
}

Material materialOfGoods(int goods, int count) {
    const GoodsFragment& row = the<RDEndlessBoxData>().fragments.at(goods);
    return {row.goodsName, row.goodsIcon, count};
}

}  // namespace

const std::vector<int>& listedItems(HangarMode mode) {
    // The rows stand in the order of HangarMode, which indexes them.
    static const std::vector<int> kItems[kHangarModeCount] = {
        allBut(kUnlistedPlane, kPlaneCount),
        allBut(kUnlistedWingman, kWingmanCount),
        {0, 1, 2, 3, 4},
    };
    return kItems[mode];
}

int cellOf(HangarMode mode, int item) {
    const std::vector<int>& items = listedItems(mode);
    const auto found = std::find(items.begin(), items.end(), item);
    return found == items.end() ? -1 : int(found - items.begin());
}

int keepInGrid(HangarMode mode, int item) {
    const std::vector<int>& items = listedItems(mode);
    // Finds the first listed item above the wanted one and steps back by one. A listed item comes
    // back unchanged, an unlisted 5 becomes 4, and what lies below the whole list becomes its
    // first item.
    const auto above = std::upper_bound(items.begin(), items.end(), item);
    return above == items.begin() ? items.front() : *std::prev(above);
}

// --- planes

int gradeOf(int advanceLevel) {
    if (advanceLevel < 1 || advanceLevel > kLastAdvance) return 0;
    // Two levels share a grade: 1 and 2 give 1, 3 and 4 give 2, as long as they are below the last
    // level, which has grade 6 for itself.
    return advanceLevel == kLastAdvance ? 6 : (advanceLevel + 1) / 2;
}

std::string levelMark(int level) {
    return level < 1 ? "" : "+" + std::to_string(level);
}

void startTrialFlight(int plane) {
    // A plane that the grid does not list is turned away before the battle plan or the showcase is
    // touched.
    if (plane != keepInGrid(kPlaneMode, plane)) return;

    engine::postToMainThread([] {
        stopBattle();
        goThroughLoadingTo(kGameState);
    });
    battlePlan().skipPreparation(BattleChoice::level(0), 1);
    player().showcasePlaneId = plane;
}

// --- wingmen

bool isLeftSlotOpen() {
    return player().highestLevel() >= kLeftSlotLevel;
}

bool isRightSlotOpen() {
    return player().highestLevel() >= kRightSlotLevel;
}

Node* createWingmanPicture(int wingman) {
    // The pictures are counted from 1: wingman 0 has "img/big_wq1.png".
    return Sprite::createWithSpriteFrameName("img/big_wq" + std::to_string(wingman + 1) + ".png");
}

// --- materials

Material getMaterial(int material) {
    // Materials 4 and 3 have sources of their own and leave here, so the plane table below is
    // asked for 0 to 2; material 2 reads plane 6.
    if (material == 4) return materialOfGoods(kDebrisGoods, player().titanDebrisCount());
    if (material == 3) {
        return materialOfGoods(kWingmanFragmentGoods, player().getFragment(kWingmanFragments));
    }
    // Planes 0, 3 and 6 advance with one kind each.
    const AirAdvanceData advance = the<RDAirIDData>().getAdvanceData(3 * material, 1);
    return {advance.fragmentName, advance.fragmentAnimation, advance.ownedFragments};
}

Node* createMaterialIcon(const std::vector<int>& icon) {
    return cc::AniPlayer::create(toPicture(icon));
}

}  // namespace zok
