#pragma once

#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "tests/steps/Steps.h"

// Plays without sense: taps and drags on whatever is there, presses back, puts the game away,
// changes the host's mind and the clock. It prefers the controls that it has tapped least.
//
// It fails the script when a balance falls below 0, and when nothing leads on for half a minute.
class Monkey {
public:
    Monkey(Script& script, unsigned seed) : script_(script), random_(seed) {}

    // False when it has failed.
    bool play(int taps);
    const std::set<std::string>& getFormsSeen() const { return formsSeen_; }

private:
    void act();
    void tapControl();
    void tapControlTwice();
    void tapTwoControls();
    void tapAnywhere();
    void drag();
    void pressBack();
    void leaveAndReturn();
    void changeHost();
    void moveClock();
    void wait();
    void fly();

    engine::Vec2 chooseTarget();
    engine::Vec2 anywhere();
    void tap(engine::Vec2 place);
    void runFrames(int count);
    void stayInGame();
    int below(int end) { return int(random_() % unsigned(end)); }

    // Differs whenever the player has come somewhere else.
    std::string describePlace() const;
    bool findsAWayOn();

    Script& script_;
    std::mt19937 random_;
    std::map<std::string, int> tapsOn_;
    std::set<std::string> formsSeen_;
    int taps_ = 0;
    std::string place_;
    int framesInPlace_ = 0;
};
