#pragma once

#include <cstdint>
#include <ctime>
#include <functional>

namespace engine {

// Seconds. Sums of frames of 1/60 s reach a given duration within this.
constexpr double kTimeTolerance = 0.0001;

// The wall clock, which tests can set. The frame step does not come from here, so a changed
// clock never makes the game jump.
class Clock {
public:
    // Seconds since 1970.
    static int64_t seconds();
    static double secondsWithFraction();
    // The local calendar of now or of another moment, as the C library writes it (year - 1900,
    // month from 0).
    static std::tm localTime() { return localTime(seconds()); }
    static std::tm localTime(std::time_t secondsSince1970);

    // From here on the clock stands still at this moment, however slow the machine; tests and
    // scripts only.
    static void set(double secondsSince1970);
    static void useSystemTime();
    // Hears of every `set`; for who keeps a time of his own beside this one.
    static void setFollower(std::function<void(double secondsSince1970)> follower);

    // Calls `tick` for every second up to the end of the process: from a thread of its own, or
    // from `set` when the clock stands still at this call.
    static void everySecond(void (*tick)());
};

}  // namespace engine
