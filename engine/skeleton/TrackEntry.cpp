/*
 * Turns elapsed seconds into a position within an animation and lists what was passed on the way.
 * progress() turns time_ into a distance that grows in the direction of play, so passes and ends
 * are reckoned alike both ways; momentInPass turns it back into a moment of the animation. advance
 * compares the progress before and after a step and collects notices instead of calling listeners.
 */
#include "engine/skeleton/TrackEntry.h"

namespace engine::skeleton {

TrackEntry::TrackEntry(Animation* animation, bool loop) : animation_(animation), loop_(loop) {}

void TrackEntry::setLoop(bool loop) {
    if (loop_ == loop) return;
    // The passes so far no longer count.
    const double earlier = passesAt(progress()) * length();
    // At length 2 and time 5, two passes are taken off: time 1 remains, and one more second at
    // scale 1 completes it.
    if (loop_) time_ += timeScale_ < 0 ? earlier : -earlier;
    loop_ = loop;
    completed_ = false;
}

void TrackEntry::setTimeScale(float scale) {
    const bool turns = (scale < 0) != (timeScale_ < 0);
    timeScale_ = scale;
    if (!turns || loop_) return;
    // The way back begins at the end, however long it has been waiting there.
    time_ = std::clamp(time_, 0.0, length());
    completed_ = false;
}

void TrackEntry::setTrackTime(float seconds) {
    time_ = seconds;
    fresh_ = true;
    completed_ = completed_ && progress() >= length();
}

// Full ones, for loops.
double TrackEntry::passesAt(double progress) const {
    return loop_ && length() > 0 ? std::floor((progress + kTiny) / length()) : 0;
}

float TrackEntry::momentInPass(double inPass) const {
    // Within kTiny of its end a loop already counts as in the next pass, which puts inPass just
    // below 0.
    inPass = std::clamp(inPass, 0.0, length());
    return float(timeScale_ < 0 ? length() - inPass : inPass);
}

float TrackEntry::getMoment(double progress) const {
    return momentInPass(progress - passesAt(progress) * length());
}

double TrackEntry::leftOfPass() const {
    const double now = progress();
    return std::max(0.0, (passesAt(now) + 1) * length() - now);
}

void TrackEntry::advance(double seconds, bool makesRoom, std::vector<Notice>& notices) {
    const double before = progress();
    time_ += seconds * timeScale_;
    const double after = progress();
    // After completion time_ runs on, but nothing more is told. A step without movement leaves
    // fresh_ set for the next one.
    if (after == before || completed_) return;

    const bool withFirst = std::exchange(fresh_, false);
    const bool beginsPass = passesAt(after) > passesAt(before);
    completed_ = !loop_ && after + kTiny >= length();
    const bool atEnd = beginsPass || completed_;
    // In a loop of length 2, a step from 1.75 to 2.25 tells the keys after 1.75 up to 2, then
    // Complete, then those from 0 to 0.25.
    tellKeys(getMoment(before), atEnd ? momentInPass(length()) : getMoment(after), withFirst,
             notices);
    if (atEnd || length() == 0) notices.push_back({Notice::Type::Complete, this, nullptr});
    if (beginsPass && !makesRoom) tellKeys(momentInPass(0), getMoment(after), true, notices);
}

// Of the keys between two moments, the one at `from` counts only with `withFirst`.
void TrackEntry::tellKeys(float from, float to, bool withFirst, std::vector<Notice>& notices) {
    const bool backwards = timeScale_ < 0;
    for (const Timeline& timeline : animation_->timelines) {
        const size_t count = timeline.events.size();
        for (size_t i = 0; i < count; ++i) {
            const size_t key = backwards ? count - 1 - i : i;
            const float time = timeline.times[key];
            // The step before has already told a key at `from`.
            const bool passed = backwards ? time < from && time >= to : time > from && time <= to;
            if (!passed && !(withFirst && time == from)) continue;
            notices.push_back({Notice::Type::Event, this, timeline.events[key]});
        }
    }
}

}  // namespace engine::skeleton
