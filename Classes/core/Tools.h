#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"

namespace zok {

// Which parts a clock text has: 0 seconds, 1 minutes and seconds, from 2 on hours too.
using TimeShowType = int;
constexpr TimeShowType kWithHours = 2;

// The game's small helpers: chance, directions, and numbers and times as the player reads them.
class Tools {
public:
    // --- chance, from the C library's generator

    // Seeds it with the time in seconds.
    static void initRandomSeed();
    // One of the `count` numbers from `base` on; 0 when there are none.
    static int nextValue(int count, int base);
    // Between -limit and limit, both left out.
    static int nextPMVave(int limit);
    // True `chances` times out of `of`.
    static bool canHappen(int chances, int of);
    // At whole steps from the rectangle's origin.
    static Vec2 getRandomPosInRect(const Rect& rect);

    // --- nodes and directions; degrees turn clockwise

    // With everything above the node; 0 and 1 without a node.
    static float getGlobalRotation(const Node* node);
    static float getGlobalScale(const Node* node);
    static float getGlobalScaleY(const Node* node);
    // Turns the node so that it stands at this angle on the screen.
    static void setGlobalRotation(Node* node, float degrees);
    static Vec2 angleSpeed2CoorSpeed(int degrees, int speed);
    static Vec2 angleSpeed2CoorSpeedF(float radians, float speed);

    // The greatest (smallest) value and its first place. An empty list writes nothing, and
    // `index` is left alone when the first value is the one.
    static void findBigNum(const std::vector<int>& values, int* best, int* index);
    static void findSmallNum(const std::vector<int>& values, int* best, int* index);

    // --- texts

    // The pieces between the whole separators, without the empty ones.
    static std::vector<std::string> componentsSeparatedByString(const std::string& text,
                                                                const std::string& separator);

    // Shortens a number: `step` digits at a time give way to the next unit until at most 6 are
    // left or the units end. Numbers without a unit get a space.
    static std::string digitalUnit(const std::string& digits, int step);
    // Separates the thousands of such a number.
    static std::string integerStringWithDigitalUnit(std::string text, const std::string& separator);

    // "3/5"
    static std::string fraction(int count, int whole);

    // --- the device

    static void vibrate(int milliseconds);
    static void cancelVibrate();

    // --- times

    // Seconds since 1970, with fractions.
    static double getCurrentTime();
    // Parts below 10 have a leading zero.
    static std::string toTimeHMS(int seconds, TimeShowType kind);
    // "1day:01:01:01"
    static std::string toTimeDHMS(int seconds, const std::string& language);
    // Minutes, as many as there are, and seconds.
    static std::string toTime(int seconds);
};

}  // namespace zok
