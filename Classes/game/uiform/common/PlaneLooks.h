#pragma once

#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

// A plane as forms show it, with its flames. Null for one without an animation.

// As it is before any advance.
cc::AniPlayer* createPlainLook(int plane);
// As the player's advances have made it.
cc::AniPlayer* createPresentLook(int plane);

// Lets a look float up and down about the origin of its parent.
void hover(Node* look);

}  // namespace zok
