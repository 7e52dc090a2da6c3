#pragma once

#include <functional>

// Counts seconds down and says once a second how many are left.
class MyTimer {
public:
    MyTimer() = default;
    ~MyTimer() { closeUpdate(); }
    MyTimer(const MyTimer&) = delete;
    MyTimer& operator=(const MyTimer&) = delete;

    // Set these first. Either function may destroy the timer.
    float secondsLeft = 0;
    std::function<void(float secondsLeft)> onStep;
    std::function<void()> onEnd;

    // Reports the full time at once.
    void openUpdate();
    void closeUpdate();
    void executeOneStep(float elapsed);
};
