#pragma once

#include "core/Constants.h"
#include "player/record/Saved.h"

namespace zok {

// One of the four kinds of fragments.
using FragmentType = int;
constexpr FragmentType kWingmanFragments = 3;

// The player's planes, numbered from 0, and what they are upgraded with.
class PlaneRecord : SavedRecord {
public:
    SavedBits<kPlaneCount> planeUnlockStatus{this, "planeunclockstatus", 1};
    void setPlaneUnclock(int plane);
    // The refresh that follows.
    static constexpr const char* kPlaneUnlocked = "planeUnlocked";
    SAVED_BITS(kPlaneCount, planeRemind, setPlaneRemind, "keyplaneremain");  // hinted at

    // The levels of each plane; "PlaneUpgrade.h" says how far they go. A setter raises the level by
    // one when it is given a number below 0.
    SavedList<int> levelLimit{this, numbered("planelevellimit", kPlaneCount), 3};  // of its fire
    SavedList<int> powerLevel{this, numbered("planepowerlevel", kPlaneCount)};
    SavedList<int> dodgeLevel{this, numbered("keyplanedodgelevel", kPlaneCount)};
    SavedList<int> advanceLevel{this, numbered("keyplanedAdvanceLevel", kPlaneCount)};
    SavedList<int> superTimeLevel{this, numbered("keyPlaneSuperTimeLevel", kPlaneCount)};
    void setLevelLimit(int plane, int level) { levelLimit.setOrRaise(plane, level); }
    void setPowerLevel(int plane, int level) { powerLevel.setOrRaise(plane, level); }
    void setDodgeLevel(int plane, int level) { dodgeLevel.setOrRaise(plane, level); }
    void setAdvanceLevel(int plane, int level) { advanceLevel.setOrRaise(plane, level); }
    void setSuperTimeLevel(int plane, int level) { superTimeLevel.setOrRaise(plane, level); }

    // Pieces of a plane. Each lets it fly one battle.
    SavedList<int> planeShipCount{this, numbered("planeshipcount", kPlaneCount)};
    void addPlaneShipCount(int plane, int count);
    void resetPlaneShipCount(int plane) { planeShipCount.set(plane, 0); }

    int getFragment(FragmentType kind) const { return fragments_(kind); }
    void setFragment(FragmentType kind, int count);  // adds
    void resetFragment(FragmentType kind) { setFragment(kind, -getFragment(kind)); }
    // What an upgrade of a wingman can take: its own cards, which go first, and the fragments that
    // serve all.
    int getWingmanFragments(int wingman) const;
    void spendWingmanFragments(int wingman, int count);

    SavedMasked titanDebrisCount{this, "debriscount", 12};
    void setTitanDebrisCount(int count);  // adds
    void resetTitanDebrisCount() { setTitanDebrisCount(-titanDebrisCount()); }

    // Whoever buys a plane's gift has the plane.
    bool getPlaneGiftIsBuy(int plane) const { return planeUnlockStatus(plane); }

    // The damage of a bullet that is designed for `base`.
    int getPowerAttack(int plane, int base) const;
    // What the advances of a plane add to it: now, after the next one and after all of them.
    int getPlaneBtpsAddDam(int plane) const;
    int getPlanBtpsnextAddDam(int plane) const;
    int getPlaneBtpsTotalAddDam(int plane) const;
    // The strength of everything that flies, as menus show it and PVP compares it.
    int planeTotalPower() const;
    // What a PVP tier adds to it.
    static int getTierPower(int tier) { return 650 * tier * tier; }

    // What the player can afford now, for the red points of the hangar.
    bool isPlaneCanAdvance(int plane) const;
    bool isWingManCanUpgrade(int wingman) const;
    bool isCanShowPoint() const;                    // the fire or power of any plane
    bool isSpecialPlaneShowPoint(int plane) const;  // anything of this plane
    bool isPlaneCanshowPoint() const;               // anything at all
    int getPlane1FormRedPointNum() const;           // planes and wingmen

    std::string getPlaneLevelLimitKey(int plane) const { return levelLimit.key(plane); }
    std::string getPlanePowerLevelKey(int plane) const { return powerLevel.key(plane); }
    std::string getPlaneDodgeLevelKey(int plane) const { return dodgeLevel.key(plane); }
    std::string getPlaneAdvaneceLevelKey(int plane) const { return advanceLevel.key(plane); }
    std::string getPlaneSuperTimeKey(int plane) const { return superTimeLevel.key(plane); }
    std::string getPlaneShipKey(int plane) const { return planeShipCount.key(plane); }

protected:
    void load();

private:
    int sumOfAdvances(int plane, int count) const;

    SavedList<int> fragments_{this, {"fragment1", "fragment2", "fragment3", "fragment4"}};
};

}  // namespace zok
