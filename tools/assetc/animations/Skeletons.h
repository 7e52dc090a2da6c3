#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// Skeletal animations. "skeletons/NAME.json" is the published form as it is; the pictures that it
// shows are those named "effect/NAME/...". A skeleton that serves as a picture says so in its
// member "actions": the names of its animations, numbered in that order.
void makeSkeletons(Workshop& workshop);

}  // namespace assetc
