#pragma once

#include <map>
#include <set>

#include "core/Constants.h"
#include "tools/assetc/Workshop.h"
#include "tools/assetc/stages/SceneSources.h"

namespace assetc {

// The emitter groups: those of each plane at all its fire levels, then the wingmen's, then enemies.
constexpr int kPlaneLevels = 10, kWingmanLevels = 9;
constexpr int kFirstWingmanGroup = kPlaneLevels * zok::kPlaneCount;
constexpr int kFirstEnemyGroup = kFirstWingmanGroup + kWingmanLevels * zok::kWingmanCount;

// Makes the two weapon files and the list of linked particles from "weapons/", and each enemy known
// as an "emitter group", also those that only a flight puts together. The rows of the sheets and
// the particle sets must have their names by then. Gives the enemies' hit points by their group.
std::map<int, int> makeWeapons(Workshop& workshop, const std::set<Flight>& flights);

}  // namespace assetc
