#pragma once

namespace zok {

// The time of doubled income and faster planes: 150 seconds for each video. It lasts in the
// player's record; only what is cut off beyond half an hour belongs to this object.
class MergeSpeedUp {
public:
    // Of the planes on the track.
    static float factor();
    // False with half an hour left.
    static bool takesAnotherVideo();

    // Begins it or makes it longer.
    static void extend();
    // Counts half an hour from now when there is more left.
    void cut();
    // 0 once it has run out; it stays on until `end`.
    int secondsLeft() const;
    static void end();

private:
    int cutSeconds_ = 0;
};

}  // namespace zok
