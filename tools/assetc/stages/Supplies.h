#pragma once

#include <map>
#include <vector>

#include "tools/assetc/stages/SceneObjects.h"

namespace assetc {

// Lets the player's guns grow while a level is flown. In the first two thirds of its waves so many
// enemies leave fire behind for certain, couriers among them, and who comes later holds out longer.
// Then a reactor brings the super form, right before the hardest wave that has none yet, if any.
//
// `firsts` are the numbers of each wave's first object, `hitPoints` those of the emitter groups.
// Changes nothing and gives false when too few enemies come in that time.
bool addSupplies(std::vector<SceneObject>& level, const std::vector<size_t>& firsts, int fire,
                 const SceneObject& reactor, const std::map<int, int>& hitPoints);

}  // namespace assetc
