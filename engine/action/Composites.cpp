/*
 * Runs other actions in turn, repeatedly, side by side or at another speed. Composite::update
 * turns the share of the duration into seconds for advanceTo, and a composite inside another gets
 * seconds directly. Chain holds the loop for everything that runs in turn and asks getMember what
 * comes next. A member is started, advanced and stopped in that order; current_ and running_ tell
 * which ones are still to be stopped.
 */
#include "engine/action/Composites.h"

#include <algorithm>
#include <limits>

#include "engine/base/Clock.h"

namespace engine {

namespace {

// A group like that of `members`, each of them cloned or reversed; null when one cannot be.
template <class Group>
Group* createFromEach(const std::vector<RefPtr<FiniteTimeAction>>& members,
                      FiniteTimeAction* (FiniteTimeAction::*change)() const) {
    std::vector<FiniteTimeAction*> changed;
    for (const auto& member : members) {
        changed.push_back((*member.*change)());
        // Give up the whole group: create() leaves out null members, so the result would silently
        // lack a part.
        if (!changed.back()) return nullptr;
    }
    return Group::create(changed);
}

}  // namespace

DelayTime* DelayTime::create(float seconds) {
    return autoreleased(new DelayTime(seconds));
}

void Composite::update(float t) {
    // The product of nothing and an endless duration would be no number.
    advanceTo(t == 0 ? 0 : static_cast<double>(t) * getDuration());
}

// --- one after the other

void Chain::startWithTarget(Node* target) {
    Composite::startWithTarget(target);
    index_ = 0;
    begin_ = 0;
    // Without members current_ is null, and advanceTo() has nothing to do.
    current_ = getMember(0);
    if (current_) current_->startWithTarget(target);
}

void Chain::stop() {
    // Cleared before the call, so a stop that comes back here from within the member does not stop
    // it twice.
    if (current_) std::exchange(current_, nullptr)->stop();
    Composite::stop();
}

void Chain::advanceTo(double seconds) {
    // Every call into a member may stop the whole chain; there is no current member then.
    while (current_) {
        const double length = current_->getDuration();
        // The first member gets the seconds as they are, even below 0 when an easing swings out
        // before the start. Later ones are held at 0 or more.
        const double local = index_ == 0 ? seconds : std::max(seconds - begin_, 0.0);
        FiniteTimeAction* next = getMember(index_ + 1);
        // The last member has no successor, so it also gets times past its length and stays
        // current until stop().
        if (!next || local + kTimeTolerance < length) return current_->advanceTo(local);

        // Exactly the length, not the later time, so that the member lands on its end.
        current_->advanceTo(length);
        if (current_) current_->stop();
        if (!current_) return;
        ++index_;
        begin_ += length;
        current_ = next;
        // The loop then gives it the rest of the frame: with members of 1 s and 2 s, at 1.25 s the
        // first one ends and the second one starts and advances to 0.25. In a Repeat this is the
        // same object again, hence the stop before.
        current_->startWithTarget(getTarget());
    }
}

Sequence* Sequence::create(const std::vector<FiniteTimeAction*>& members) {
    auto* sequence = new Sequence;
    // Rounded once: the end of a sum of floats may lie before that of the last member.
    double duration = 0;
    for (FiniteTimeAction* member : members) {
        if (!member) continue;
        sequence->members_.emplace_back(member);
        duration += member->getDuration();
    }
    sequence->setDuration(static_cast<float>(duration));
    return autoreleased(sequence);
}

FiniteTimeAction* Sequence::getMember(size_t index) const {
    return index < members_.size() ? members_[index].get() : nullptr;
}

Sequence* Sequence::clone() const {
    return createFromEach<Sequence>(members_, &FiniteTimeAction::clone);
}

Sequence* Sequence::reverse() const {
    // Both the order and each member are turned round: A then B becomes B back, then A back.
    return createFromEach<Sequence>({members_.rbegin(), members_.rend()},
                                    &FiniteTimeAction::reverse);
}

Repeat* Repeat::create(FiniteTimeAction* round, int times) {
    if (!round) return nullptr;
    auto* repeat = new Repeat;
    repeat->round_ = round;
    const bool atOnce = round->getDuration() <= kTimeTolerance;
    // Chain runs all rounds without length in one call, so their number is capped: 50000 becomes
    // 10000. Rounds of 0.5 s keep their 50000. A negative number becomes 0.
    repeat->times_ = std::max(atOnce ? std::min(times, kMostAtOnce) : times, 0);
    // Left out for no rounds, as an endless round times 0 would be no number.
    if (times > 0) repeat->setDuration(round->getDuration() * static_cast<float>(repeat->times_));
    return autoreleased(repeat);
}

FiniteTimeAction* Repeat::getMember(size_t index) const {
    return index < static_cast<size_t>(times_) ? round_.get() : nullptr;
}

RepeatForever* RepeatForever::create(FiniteTimeAction* round) {
    if (!round) return nullptr;
    auto* repeat = new RepeatForever;
    repeat->round_ = round;
    // Chain never gets past an endless member, so whatever follows this one in a sequence does not
    // start.
    repeat->setDuration(std::numeric_limits<float>::infinity());
    return autoreleased(repeat);
}

void RepeatForever::advanceTo(double seconds) {
    if (round_->getDuration() > kTimeTolerance) return Chain::advanceTo(seconds);

    // Chain's loop would never end here, as there is always a next round and each is over at once.
    // One round runs per call instead, and current_ is checked each time because any of these
    // calls may stop us.
    if (current_) current_->advanceTo(0);
    if (current_) current_->stop();
    if (current_) current_->startWithTarget(getTarget());
}

// --- side by side

Spawn* Spawn::create(const std::vector<FiniteTimeAction*>& members) {
    auto* spawn = new Spawn;
    float duration = 0;
    for (FiniteTimeAction* member : members) {
        if (!member) continue;
        spawn->members_.emplace_back(member);
        duration = std::max(duration, member->getDuration());
    }
    spawn->setDuration(duration);
    return autoreleased(spawn);
}

void Spawn::startWithTarget(Node* target) {
    Composite::startWithTarget(target);
    running_.assign(members_.size(), true);
    for (const auto& member : members_) member->startWithTarget(target);
}

void Spawn::stop() {
    for (size_t i = 0; i < members_.size(); ++i) stopMember(i);
    Composite::stop();
}

void Spawn::stopMember(size_t index) {
    if (!running_[index]) return;
    // Cleared first, so that each start is met by one stop at most.
    running_[index] = false;
    members_[index]->stop();
}

void Spawn::advanceTo(double seconds) {
    for (size_t i = 0; i < members_.size(); ++i) {
        // Checked on every turn, since an earlier member may have stopped the whole group.
        if (!running_[i]) continue;
        const double length = members_[i]->getDuration();
        // The longest ones stay to the end: an easing may still swing back.
        const bool over =
            length + kTimeTolerance < getDuration() && seconds + kTimeTolerance >= length;
        // With lengths of 1 s and 3 s, at 1.5 s the first one gets 1 and is stopped, while the
        // second one gets 1.5.
        members_[i]->advanceTo(over ? length : seconds);
        if (over) stopMember(i);
    }
}

Spawn* Spawn::clone() const {
    return createFromEach<Spawn>(members_, &FiniteTimeAction::clone);
}

Spawn* Spawn::reverse() const {
    return createFromEach<Spawn>(members_, &FiniteTimeAction::reverse);
}

// --- speed

Speed* Speed::create(Action* inner, float factor) {
    if (!inner) return nullptr;
    auto* speed = new Speed;
    speed->inner_ = inner;
    speed->factor_ = factor;
    return autoreleased(speed);
}

void Speed::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    inner_->startWithTarget(target);
}

void Speed::stop() {
    inner_->stop();
    Action::stop();
}

}  // namespace engine
