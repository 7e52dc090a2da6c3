#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"

// What the forms of the hangar know alike about planes, wingmen and materials.

namespace zok {

enum HangarMode { kPlaneMode, kWingmanMode, kMaterialMode, kHangarModeCount };

// What the hangar lists, cell by cell. One plane and one wingman are left out.
const std::vector<int>& listedItems(HangarMode mode);
// -1 for an item that it does not list.
int cellOf(HangarMode mode, int item);
// The nearest item that it lists.
int keepInGrid(HangarMode mode, int item);

// --- planes

// From 0 to 6: which colour a plane's frames and badges have.
int gradeOf(int advanceLevel);
// "+3", and nothing below 1.
std::string levelMark(int level);

// Level 0 with this plane and one life, from the menu or from the end of a battle.
void startTrialFlight(int plane);

// --- wingmen

// The two places beside the plane open with the best level of either map.
bool isLeftSlotOpen();
bool isRightSlotOpen();
Node* createWingmanPicture(int wingman);

// --- materials

struct Material {
    std::string name;
    std::vector<int> icon;
    int count = 0;  // that the player has
};
// 0 to 2 are the fragments of planes, 3 those of wingmen, 4 is titan debris.
Material getMaterial(int material);
// From an animation and an action; null for any other list.
Node* createMaterialIcon(const std::vector<int>& icon);

}  // namespace zok
