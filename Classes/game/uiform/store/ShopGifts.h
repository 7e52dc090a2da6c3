#pragma once

// What the shop gives away, without a screen.

namespace zok {

// Three free boxes a day, each four hours after the one before. The day check lets them begin anew.
class DailyBoxes {
public:
    static constexpr int kCount = 3;

    struct Contents {
        int coins = 0;
        int jewels = 0;
    };

    // For the player's highest level of both maps.
    static Contents contents(int box, int level, bool isSunday);
    // Until the next one can be opened; 0 or less when it can.
    static int secondsToWait();
    // One that was opened already gives nothing.
    static void open(int box, const Contents& contents);
};

// A gift for every twenty videos, wherever they were watched. It is never the same twice in a row.
class VideoGift {
public:
    static constexpr int kKinds = 3;
    static constexpr int kVideos = 20;

    static bool isEarned();
    // Takes the videos off the count, grants the gift and draws the next.
    static void claim();
    static void randGiftType();
    // Of a week that begins with each claim, and again when it is over. It is only shown.
    static int countDownWeek();
};

}  // namespace zok
