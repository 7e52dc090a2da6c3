#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Counted.h"
#include "engine/base/Ref.h"

namespace engine {

// Calls functions in every frame (updates) or now and then (timers).
//
// What a function belongs to is told by its target's address; nodes and plain objects both serve.
// A counted target is given as `keepAlive` too and is then held during each call. Inside every
// call anything may be scheduled, unscheduled or destroyed, the caller itself included.
class Scheduler : public Ref {
public:
    using Callback = std::function<void(float dt)>;

    static constexpr int kForever = -1;
    // The action managers run at the first of these; the game's lowest priority is the second.
    static constexpr int kSystemPriority = -2147483647 - 1;
    static constexpr int kLowestGamePriority = kSystemPriority + 1;

    // How a target stands when something is scheduled for it.
    struct Target {
        const void* address;
        Ref* keepAlive = nullptr;
        bool waiting = false;  // a node outside the running tree
    };

    // One update a target. Lower priorities run first, equal ones in the order of scheduling.
    // Scheduling again with the same priority changes nothing.
    void scheduleUpdate(const Target& target, int priority, Callback callback);
    void unscheduleUpdate(const void* target);

    // `interval` 0 means every frame. The first call comes after one interval, or after `delay`
    // when that is not negative; never at once. `count` is how often it is called. A timer of the
    // same key and target is replaced and counts anew.
    void schedule(const Target& target, const std::string& key, Callback callback, float interval,
                  int count = kForever, float delay = -1);
    void unschedule(const void* target, const std::string& key);
    bool isScheduled(const void* target, const std::string& key) const;

    void unscheduleAll(const void* target);
    void removeEverything();

    // Pausing holds for what the target has at this moment; what is added later runs.
    void pauseTarget(const void* target) { setHold(target, kPaused, true); }
    void resumeTarget(const void* target) { setHold(target, kPaused, false); }
    // Waiting is the state of nodes outside the running tree; it is independent of pausing.
    void setTargetWaiting(const void* target, bool waiting) { setHold(target, kWaiting, waiting); }

    // Stops everything, and tells what now stands still through this, after a second call too. What
    // had been paused one by one stays so when the others are resumed.
    std::vector<const void*> pauseAllTargets();
    void resumeTargets(const std::vector<const void*>& targets);

    // Hands everything that `target` has over to another scheduler.
    void moveTarget(const void* target, Scheduler& to);

    // The updates and timers of all schedulers.
    static int countJobs() { return Living::countLiving(); }

    // One frame: the updates, then the timers.
    void tick(float dt);

private:
    // Why a job stands still; any of them is enough.
    enum Hold : uint8_t { kPaused = 1, kWaiting = 2, kAllPaused = 4 };

    struct Living : Counted<Scheduler> {
        Living() {}
    };
    struct Job {
        std::optional<Living> living = Living();  // a hole is no job
        Callback callback;
        const void* target = nullptr;  // null: unscheduled, to be swept away
        Ref* keepAlive = nullptr;
        uint8_t holds = 0;
        unsigned notInTick = 0;  // made in this tick, for the next one
    };
    struct Update : Job {
        int priority = 0;
    };
    struct Timer : Job {
        std::string key;
        double interval = 0;
        double untilNext = 0;
        double sinceLast = 0;
        int countLeft = kForever;
    };
    // Deques keep their elements in place when they grow, even while one of them is running.
    struct Lane {
        std::deque<Update> updates;
        size_t dead = 0;
    };
    struct TargetJobs {
        Update* update = nullptr;
        std::vector<Timer*> timers;
    };

    void setHold(const void* target, Hold reason, bool on);
    static void setHold(Job& job, Hold reason, bool on);
    bool isDue(const Job& job) const;
    void run(Update& update, float dt);
    void tickTimer(Timer& timer, float dt);
    void drop(Job& job, size_t& dead);
    void drop(Update& update) { drop(update, lanes_[update.priority].dead); }
    void drop(Timer& timer) { drop(timer, deadTimers_); }
    // Removes what was dropped, unless a tick is under way: a running function stays in place.
    void sweep();

    std::map<int, Lane> lanes_;
    std::deque<Timer> timers_;
    size_t deadTimers_ = 0;
    std::unordered_map<const void*, TargetJobs> jobs_;
    std::vector<Job*> dropped_;  // their functions may be running and go after the tick
    bool ticking_ = false;
    const void* updating_ = nullptr;  // whose update is running
    unsigned tickNumber_ = 0;
};

}  // namespace engine
