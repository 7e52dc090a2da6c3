#pragma once

namespace zok {

// What the end of a level, in a normal or a hero run, changes in the player's data and tells the
// analytics. The reports go out with the next frame.
class LevelOutcome {
public:
    // Of the battle that has just ended.
    LevelOutcome();

    int getLevel() const { return level_; }

    // --- a victory

    // When this was the highest one.
    void openNextLevel();
    // Reports it, and stores which reports come only once: too slow for a frame of the flight.
    void eventStatistics() const;
    // Until `addStar`: the level has never been won in this kind of run.
    bool isFirstClear() const;
    // Marks the level as won. True when that gives a new star.
    bool addStar();
    bool asksForRating() const;

    // --- a defeat

    // Counts and reports it. Gives how often the level was lost since its last first clear.
    int countLoss();

private:
    void reportVictory() const;
    void reportMilestones() const;
    void reportDefeat() const;

    int level_;
    bool isHeroRun_;
    int previousTopLevel_;
};

}  // namespace zok
