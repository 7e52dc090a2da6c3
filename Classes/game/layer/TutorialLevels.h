#pragma once

namespace zok {

// Whether the level is one of the first four and its lesson has yet to be finished. The game mode
// is the caller's to test.
bool isLevelStillTaught(int levelId);

}  // namespace zok
