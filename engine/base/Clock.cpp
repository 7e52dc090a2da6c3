#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>
#include <cmath>
#include <thread>

namespace engine {

namespace {

constexpr double kRunning = -1;
std::atomic<double> moment{kRunning};
void (*tickOfSetClock)() = nullptr;

std::function<void(double)>& follower() {
    static auto* const instance = new std::function<void(double)>;
    return *instance;
}

double systemSeconds() {
    using namespace std::chrono;
    return static_cast<double>(
               duration_cast<microseconds>(system_clock::now().time_since_epoch()).count()) /
           1e6;
}

}  // namespace

int64_t Clock::seconds() {
    return static_cast<int64_t>(std::floor(secondsWithFraction()));
}

double Clock::secondsWithFraction() {
    const double fixed = moment;
    return fixed == kRunning ? systemSeconds() : fixed;
}

std::tm Clock::localTime(std::time_t secondsSince1970) {
    std::tm result{};
    // Without it the zone stays the one in which the game has started.
    tzset();
    localtime_r(&secondsSince1970, &result);
    return result;
}

void Clock::set(double secondsSince1970) {
    const int64_t before = seconds();
    moment = secondsSince1970;
    for (int64_t second = before; tickOfSetClock && second < seconds(); ++second) tickOfSetClock();
    if (follower()) follower()(secondsSince1970);
}

void Clock::useSystemTime() {
    moment = kRunning;
}

void Clock::setFollower(std::function<void(double)> newFollower) {
    follower() = std::move(newFollower);
}

void Clock::everySecond(void (*tick)()) {
    if (moment != kRunning) {
        tickOfSetClock = tick;
        return;
    }
    std::thread([tick] {
        while (true) {
            std::this_thread::sleep_for(std::chrono::seconds(1));
            tick();
        }
    }).detach();
}

}  // namespace engine
