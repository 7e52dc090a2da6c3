/*
 * Changes the player's planes and the materials for upgrading them, and refreshes the forms by
 * name after each change. On loading it also mends the unlocked planes, which needs the saved
 * levels to be read first.
 */
#include "player/record/PlaneRecord.h"

#include "zokCore/component/Tools.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

void PlaneRecord::load() {
    SavedRecord::load();

    // Nobody upgrades a plane that is locked. The next plane to be unlocked stores what this mends.
    std::bitset<kPlaneCount> unlocked = planeUnlockStatus();
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        // Fire starts at level 3, power and dodge at 0, so anything higher shows that the plane
        // was upgraded and must have been unlocked.
        if (levelLimit(plane) > 3 || powerLevel(plane) > 0 || dodgeLevel(plane) > 0) {
            unlocked.set(plane);
        }
    }
    planeUnlockStatus.unsaved() = unlocked;
}

void PlaneRecord::setPlaneUnclock(int plane) {
    if (!isBit(planeUnlockStatus(), plane)) return;
    planeUnlockStatus.set(plane);
    forms().callUIRefreshFunctionsWithName(kPlaneUnlocked, true);
    // Planes count from 0 here but from 1 in the event: plane 0 is reported as fighter_1.
    ZokSDK::trackEvent("fighter_unlocked",
                       cc::Tools::string_format("action, fighter_%d", plane + 1));
}

void PlaneRecord::addPlaneShipCount(int plane, int count) {
    planeShipCount.add(plane, count);
    forms().callUIRefreshFunctionsWithName("propPlaneC", true);
}

void PlaneRecord::setFragment(FragmentType kind, int count) {
    fragments_.add(kind, count);
    cc::UIManager::getInstance().callUIRefreshFunctionsWithName("advanceRefresh", true);
}

void PlaneRecord::setTitanDebrisCount(int count) {
    // A negative count takes debris away; `resetTitanDebrisCount` passes the whole stock negated
    // to reach 0.
    titanDebrisCount += count;
    auto& forms = cc::UIManager::getInstance();
    forms.callUIRefreshFunctions(true);
    forms.callUIRefreshFunctionsWithName("UpdateTitanDebris", true);
    forms.callUIRefreshFunctionsWithName("advanceRefresh", true);
}

}  // namespace zok
