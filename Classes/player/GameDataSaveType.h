#pragma once

// What a manager of the player's progress is asked to save. Each stores the values that it owns and
// leaves the others alone.
enum GameDataSaveType {
    // The merge game: everything of it, or one part.
    SAVE_PARKING_ALL = 0,
    SAVE_WINGMAN_COIN = 1,
    SAVE_SMALL_AIR_BUY_COUNT = 2,
    SAVE_PARKING_IDS = 3,
    SAVE_PARKING_RUN = 4,
    SAVE_BEST_AIR = 5,
    SAVE_AD_SPEED_COUNT = 6,

    SAVE_STAR = 8,

    SAVE_BELL_ALL = 9,
    SAVE_BELL_TOTAL = 10,
    SAVE_BELL_CURRENT = 11,
};
