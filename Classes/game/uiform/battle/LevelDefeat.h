#pragma once

namespace zok {

// What a lost level has brought.
struct LevelDefeat {
    // Of the battle that has just ended. Stores all of it in one write, the coins as waiting ones.
    static LevelDefeat record();

    int level = 0;
    int enemies = 0;  // a coin for each
    int losses = 0;   // since the level's last first clear
};

}  // namespace zok
