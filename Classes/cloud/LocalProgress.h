#pragma once

#include "cloud/StorageDataKit.h"

namespace zok {

// The player's data as a record for the cloud, with the time of now.
StorageDataKit recordProgress();

// Makes a record from the cloud the player's own, whatever numbers it holds, and stores that in one
// write. The levels go back to where the record is. Nothing else is locked again, no reward can be
// taken again but those for stars and achievements, and the best endless wave stays when it is
// higher.
void adoptProgress(const StorageDataKit& record);

}  // namespace zok
