#pragma once

#include <map>
#include <vector>

#include "tools/assetc/stages/SceneObjects.h"

namespace assetc {

// Lets the player's guns grow while a level is flown. So many of its enemies leave fire behind,
// couriers among them, until two thirds of its waves are over. Then a reactor brings the super
// form, right before the hardest wave that is still to come, but for the very last. Who comes later
// holds out longer, for better guns.
//
// `waves` are the numbers of each wave's first object, `hitPoints` those of the emitter groups.
void addSupplies(std::vector<SceneObject>& level, const std::vector<size_t>& waves, int fire,
                 const SceneObject& reactor, const std::map<int, int>& hitPoints);

}  // namespace assetc
