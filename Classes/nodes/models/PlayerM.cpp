/*
 * Lists plane ids by walking bitsets upwards from bit 0: the unlocked set as it stands, and the
 * locked one as what remains without unlocked and never offered planes.
 */
#include "nodes/models/PlayerM.h"

#include "player/GameData.h"

namespace {

using Planes = std::bitset<zok::kPlaneCount>;

constexpr Planes kNeverOffered(1 << 1 | 1 << 2 | 1 << 9 | 1 << 10 | 1 << 12);

std::vector<int> idsOf(const Planes& planes) {
    std::vector<int> ids;
    for (size_t id = 0; id < planes.size(); ++id) {
        if (planes[id]) ids.push_back(int(id));
    }
    return ids;
}

}  // namespace

std::vector<int> PlayerM::getUnLockPlane() {
    return idsOf(player().planeUnlockStatus());
}

std::vector<int> PlayerM::getLockPlane() {
    return idsOf(~(player().planeUnlockStatus() | kNeverOffered));
}
