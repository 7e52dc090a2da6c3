#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>
#include <cmath>

namespace engine {

namespace {

std::atomic<double> offset{0};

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
    return systemSeconds() + offset;
}

std::tm Clock::localTime() {
    const std::time_t now = seconds();
    std::tm result{};
    localtime_r(&now, &result);
    return result;
}

void Clock::set(double secondsSince1970) {
    offset = secondsSince1970 - systemSeconds();
    if (follower()) follower()(secondsSince1970);
}

void Clock::useSystemTime() {
    offset = 0;
}

void Clock::setFollower(std::function<void(double)> newFollower) {
    follower() = std::move(newFollower);
}

}  // namespace engine
