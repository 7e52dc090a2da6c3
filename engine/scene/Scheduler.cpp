#include "engine/scene/Scheduler.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace engine {

void Scheduler::scheduleUpdate(const Target& target, int priority, Callback callback) {
    TargetJobs& jobs = jobs_[target.address];
    uint8_t holds = target.waiting ? kWaiting : 0;
    if (jobs.update) {
        if (jobs.update->priority == priority) return;
        holds = jobs.update->holds;
        drop(*std::exchange(jobs.update, nullptr));
    }
    Update update;
    update.callback = std::move(callback);
    update.target = target.address;
    update.keepAlive = target.keepAlive;
    update.holds = holds;
    update.priority = priority;
    // It has had its turn; one that does this in every update would never come to an end.
    if (updating_ == target.address) update.notInTick = tickNumber_;
    std::deque<Update>& lane = lanes_[priority].updates;
    lane.push_back(std::move(update));
    jobs.update = &lane.back();
    sweep();
}

void Scheduler::unscheduleUpdate(const void* target) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end() || !found->second.update) return;

    drop(*std::exchange(found->second.update, nullptr));
    if (found->second.timers.empty()) jobs_.erase(found);
    sweep();
}

void Scheduler::schedule(const Target& target, const std::string& key, Callback callback,
                         float interval, int count, float delay) {
    unschedule(target.address, key);
    Timer timer;
    timer.callback = std::move(callback);
    timer.target = target.address;
    timer.keepAlive = target.keepAlive;
    timer.holds = target.waiting ? kWaiting : 0;
    timer.key = key;
    timer.interval = interval;
    timer.untilNext = delay >= 0 ? delay : interval;
    timer.countLeft = count;
    timer.notInTick = ticking_ ? tickNumber_ : 0;
    timers_.push_back(std::move(timer));
    jobs_[target.address].timers.push_back(&timers_.back());
}

void Scheduler::unschedule(const void* target, const std::string& key) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end()) return;

    std::vector<Timer*>& timers = found->second.timers;
    const auto timer =
        std::find_if(timers.begin(), timers.end(), [&](Timer* t) { return t->key == key; });
    if (timer == timers.end()) return;

    drop(**timer);
    timers.erase(timer);
    if (timers.empty() && !found->second.update) jobs_.erase(found);
    sweep();
}

bool Scheduler::isScheduled(const void* target, const std::string& key) const {
    const auto found = jobs_.find(target);
    if (found == jobs_.end()) return false;
    const std::vector<Timer*>& timers = found->second.timers;
    return std::any_of(timers.begin(), timers.end(), [&](Timer* t) { return t->key == key; });
}

void Scheduler::unscheduleAll(const void* target) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end()) return;

    const TargetJobs jobs = std::move(found->second);
    jobs_.erase(found);
    if (jobs.update) drop(*jobs.update);
    for (Timer* timer : jobs.timers) drop(*timer);
    sweep();
}

void Scheduler::removeEverything() {
    const auto all = std::move(jobs_);
    jobs_.clear();
    for (const auto& [target, jobs] : all) {
        if (jobs.update) drop(*jobs.update);
        for (Timer* timer : jobs.timers) drop(*timer);
    }
    sweep();
}

std::vector<const void*> Scheduler::pauseAllTargets() {
    std::vector<const void*> stopped;
    for (const auto& [target, jobs] : jobs_) {
        stopped.push_back(target);
        setHold(target, kAllPaused, true);
    }
    return stopped;
}

void Scheduler::resumeTargets(const std::vector<const void*>& targets) {
    for (const void* target : targets) setHold(target, kAllPaused, false);
}

void Scheduler::setHold(const void* target, Hold reason, bool on) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end()) return;
    if (found->second.update) setHold(*found->second.update, reason, on);
    for (Timer* timer : found->second.timers) setHold(*timer, reason, on);
}

void Scheduler::setHold(Job& job, Hold reason, bool on) {
    job.holds = static_cast<uint8_t>(on ? job.holds | reason : job.holds & ~reason);
}

void Scheduler::moveTarget(const void* target, Scheduler& to) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end() || &to == this) return;

    // What runs right now keeps its own function; the other scheduler gets copies.
    const TargetJobs jobs = found->second;
    if (const Update* update = jobs.update) {
        to.scheduleUpdate({target, update->keepAlive}, update->priority, update->callback);
        to.jobs_[target].update->holds = update->holds;
    }
    for (const Timer* timer : jobs.timers) {
        to.unschedule(target, timer->key);
        to.timers_.push_back(*timer);
        to.timers_.back().notInTick = 0;
        to.jobs_[target].timers.push_back(&to.timers_.back());
    }
    unscheduleAll(target);
}

// --- the frame

void Scheduler::tick(float dt) {
    // Thousands of targets do not fit into the cache; each is asked for so many turns before its
    // own.
    constexpr size_t kLookAhead = 8;
    ticking_ = true;
    ++tickNumber_;
    for (auto& [priority, lane] : lanes_) {
        // By index, because updates may be added to this lane meanwhile.
        for (size_t i = 0; i < lane.updates.size(); ++i) {
            if (i + kLookAhead < lane.updates.size()) {
                __builtin_prefetch(lane.updates[i + kLookAhead].keepAlive);
            }
            run(lane.updates[i], dt);
        }
    }
    for (size_t i = 0; i < timers_.size(); ++i) tickTimer(timers_[i], dt);
    ticking_ = false;
    sweep();
}

void Scheduler::tickTimer(Timer& timer, float dt) {
    if (!isDue(timer)) return;
    timer.untilNext -= dt;
    timer.sinceLast += dt;
    if (timer.untilNext > kTimeTolerance) return;

    // At most one call a frame; a remainder beyond one interval is not made up for.
    timer.untilNext = std::max(timer.untilNext + timer.interval, 0.0);
    const auto elapsed = static_cast<float>(std::exchange(timer.sinceLast, 0.0));
    const RefPtr<Ref> guard(timer.keepAlive);
    // The last call comes after the end, so that it can schedule the same key again. What was
    // dropped stays in place to the end of the tick.
    if (timer.countLeft != kForever && --timer.countLeft <= 0) unschedule(timer.target, timer.key);
    timer.callback(elapsed);
}

void Scheduler::run(Update& update, float dt) {
    if (!isDue(update)) return;
    const RefPtr<Ref> guard(update.keepAlive);
    updating_ = update.target;
    update.callback(dt);
    updating_ = nullptr;
}

bool Scheduler::isDue(const Job& job) const {
    return job.target && !job.holds && job.notInTick != tickNumber_;
}

void Scheduler::drop(Job& job, size_t& dead) {
    job.target = nullptr;
    job.living.reset();
    ++dead;
    dropped_.push_back(&job);
}

void Scheduler::sweep() {
    if (ticking_ || dropped_.empty()) return;
    // What the functions own may come back here when it goes, so they go at the very end.
    std::vector<Callback> graveyard;
    for (Job* job : dropped_) graveyard.push_back(std::move(job->callback));
    dropped_.clear();

    // Holes stay until they are many; then the index is written anew, because the jobs move.
    const auto compact = [](auto& list, size_t& dead) {
        if (dead < 16 || dead < list.size() / 4) return false;
        dead = 0;
        list.erase(std::remove_if(list.begin(), list.end(), [](Job& job) { return !job.target; }),
                   list.end());
        return true;
    };
    for (auto& [priority, lane] : lanes_) {
        if (!compact(lane.updates, lane.dead)) continue;
        for (Update& update : lane.updates) jobs_[update.target].update = &update;
    }
    if (compact(timers_, deadTimers_)) {
        for (Timer& timer : timers_) jobs_[timer.target].timers.clear();
        for (Timer& timer : timers_) jobs_[timer.target].timers.push_back(&timer);
    }
}

}  // namespace engine
