#pragma once

namespace zok {

// Whether the level is one of the first four and its lesson has yet to be finished. The game mode
// is the caller's to test.
bool isLevelStillTaught(int levelId);
// The same for the battle that is being played, which must be a normal level.
bool isBattleALesson();
// Finishes the lesson of a level that was won, and that of the first one.
void teachAbout(int wonLevelId);

// The level of the battle: 0 is the trial flight, -1 stands for the other modes.
int currentLevelId();

}  // namespace zok
