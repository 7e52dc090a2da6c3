#include "engine/scene/Scheduler.h"

#include <algorithm>

namespace engine {

namespace {

// Sums of 1/60 s meet their interval within this.
constexpr double kTimeTolerance = 0.0001;

}  // namespace

void Scheduler::scheduleUpdate(const Target& target, int priority, Callback callback) {
    TargetJobs& jobs = jobs_[target.address];
    bool paused = false;
    if (jobs.update) {
        if (jobs.update->priority == priority) return;
        paused = jobs.update->paused;
        drop(*std::exchange(jobs.update, nullptr));
    }
    Update update;
    update.callback = std::move(callback);
    update.target = target.address;
    update.keepAlive = target.keepAlive;
    update.paused = paused;
    update.waiting = target.waiting;
    update.priority = priority;
    std::deque<Update>& lane = lanes_[priority].updates;
    lane.push_back(std::move(update));
    jobs.update = &lane.back();
    sweepWhenIdle();
}

void Scheduler::unscheduleUpdate(const void* target) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end() || !found->second.update) return;

    drop(*std::exchange(found->second.update, nullptr));
    if (found->second.timers.empty()) jobs_.erase(found);
    sweepWhenIdle();
}

void Scheduler::schedule(const Target& target, const std::string& key, Callback callback,
                         float interval, int count, float delay) {
    unschedule(target.address, key);
    Timer timer;
    timer.callback = std::move(callback);
    timer.target = target.address;
    timer.keepAlive = target.keepAlive;
    timer.waiting = target.waiting;
    timer.key = key;
    timer.interval = interval;
    timer.untilNext = delay >= 0 ? delay : interval;
    timer.countLeft = count;
    timer.bornInTick = depth_ > 0 ? tickNumber_ : 0;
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
    sweepWhenIdle();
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
    sweepWhenIdle();
}

void Scheduler::removeEverything() {
    const auto all = std::move(jobs_);
    jobs_.clear();
    for (const auto& [target, jobs] : all) {
        if (jobs.update) drop(*jobs.update);
        for (Timer* timer : jobs.timers) drop(*timer);
    }
    sweepWhenIdle();
}

std::vector<const void*> Scheduler::pauseAllTargets() {
    std::vector<const void*> paused;
    for (const auto& [target, jobs] : jobs_) {
        bool any = jobs.update && !jobs.update->paused;
        for (const Timer* timer : jobs.timers) any = any || !timer->paused;
        if (any) paused.push_back(target);
    }
    for (const void* target : paused) pauseTarget(target);
    return paused;
}

void Scheduler::resumeTargets(const std::vector<const void*>& targets) {
    for (const void* target : targets) resumeTarget(target);
}

void Scheduler::moveTarget(const void* target, Scheduler& to) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end() || &to == this) return;

    // What runs right now keeps its own function; the other scheduler gets copies.
    const TargetJobs jobs = found->second;
    if (const Update* update = jobs.update) {
        to.scheduleUpdate({target, update->keepAlive, update->waiting}, update->priority,
                          update->callback);
        to.jobs_[target].update->paused = update->paused;
    }
    for (const Timer* timer : jobs.timers) {
        to.unschedule(target, timer->key);
        to.timers_.push_back(*timer);
        to.timers_.back().bornInTick = 0;
        to.jobs_[target].timers.push_back(&to.timers_.back());
    }
    unscheduleAll(target);
}

void Scheduler::tick(float dt) {
    ++depth_;
    ++tickNumber_;
    for (auto& [priority, lane] : lanes_) {
        // By index, because updates may be added to this lane meanwhile.
        for (size_t i = 0; i < lane.updates.size(); ++i) run(lane.updates[i], dt);
    }
    tickTimers(dt);
    if (--depth_ == 0) sweep();
}

void Scheduler::tickTimers(float dt) {
    for (size_t i = 0; i < timers_.size(); ++i) {
        Timer& timer = timers_[i];
        if (!timer.target || timer.paused || timer.waiting || timer.bornInTick == tickNumber_) {
            continue;
        }
        timer.untilNext -= dt;
        timer.sinceLast += dt;
        if (timer.untilNext > kTimeTolerance) continue;

        // At most one call a frame; a remainder beyond one interval is not made up for.
        timer.untilNext = std::max(timer.untilNext + timer.interval, 0.0);
        const auto elapsed = static_cast<float>(std::exchange(timer.sinceLast, 0.0));
        const bool last = timer.countLeft != kForever && --timer.countLeft <= 0;
        const RefPtr<Ref> guard(timer.keepAlive);
        if (!last) {
            run(timer, elapsed);
            continue;
        }
        // Gone before its call, so that the call can schedule the same key again.
        const Callback callback = timer.callback;
        unschedule(timer.target, std::string(timer.key));
        callback(elapsed);
    }
}

void Scheduler::setFlag(const void* target, bool Job::*flag, bool value) {
    const auto found = jobs_.find(target);
    if (found == jobs_.end()) return;
    if (found->second.update) found->second.update->*flag = value;
    for (Timer* timer : found->second.timers) timer->*flag = value;
}

void Scheduler::run(Job& job, float dt) {
    if (!job.target || job.paused || job.waiting) return;
    const RefPtr<Ref> guard(job.keepAlive);
    job.callback(dt);
}

void Scheduler::drop(Job& job, size_t& dead) {
    job.target = nullptr;
    ++dead;
    dropped_.push_back(&job);
}

// Outside ticks only: a function that is running must stay where it is.
void Scheduler::sweep() {
    // What the functions own may come back here when it goes, so they go at the very end.
    std::vector<Callback> graveyard;
    for (Job* job : dropped_) graveyard.push_back(std::move(job->callback));
    dropped_.clear();

    // Holes stay until they are many; then the index is written anew, because the jobs move.
    const auto isDead = [](const Job& job) { return !job.target; };
    const auto compact = [&](auto& list, size_t& dead) {
        if (dead < 16 || dead < list.size() / 4) return false;
        dead = 0;
        list.erase(std::remove_if(list.begin(), list.end(), isDead), list.end());
        return true;
    };
    for (auto& [priority, lane] : lanes_) {
        if (!compact(lane.updates, lane.dead)) continue;
        for (Update& update : lane.updates) jobs_[update.target].update = &update;
    }
    if (compact(timers_, deadTimers_)) {
        for (auto& [target, jobs] : jobs_) jobs.timers.clear();
        for (Timer& timer : timers_) jobs_[timer.target].timers.push_back(&timer);
    }
}

}  // namespace engine
