/*
 * Plays one animation per numbered track, with a queue behind it, and turns their times into a
 * pose. Setting, queueing and clearing change the tracks at once and record notices, but leave the
 * skeleton alone. In a frame, advance moves the clocks and starts queued entries that are due, and
 * apply then writes the pose. Replaced entries stay referenced until that apply, because their
 * timelines must reset the skeleton before the current ones are laid over it.
 */
#include "engine/skeleton/AnimationState.h"

#include <deque>

#include "engine/base/Log.h"

namespace engine::skeleton {

// A track in the map has a current entry: setAnimation fills it right after making the track, and
// clearTrack removes the track as a whole. So the other methods dereference it without asking.
struct AnimationState::Track {
    struct Waiting {
        RefPtr<TrackEntry> entry;
        float delay;
    };
    RefPtr<TrackEntry> current;
    double played = 0;  // by the current one, in its own seconds, whatever the direction
    std::deque<Waiting> queue;
    double nextAt = 0;  // when the first of the queue starts, in the played time of the current one
};

AnimationState::AnimationState(SkeletonData* data)
    : data_(data), changedIn_(size_t(data->propertyCount)) {}

AnimationState::~AnimationState() = default;

// --- tracks

RefPtr<TrackEntry> AnimationState::createEntry(const std::string& name, bool loop) {
    Animation* animation = data_->findAnimation(name);
    if (!animation) {
        log("the skeleton %s has no animation %s", data_->name.c_str(), name.c_str());
        return nullptr;
    }
    return RefPtr<TrackEntry>::adopt(new TrackEntry(animation, loop));
}

TrackEntry* AnimationState::setAnimation(int number, const std::string& name, bool loop) {
    // Made before the track is touched: with an unknown name, tracks_[number] would leave a track
    // without a current entry.
    const RefPtr<TrackEntry> entry = createEntry(name, loop);
    if (!entry) return nullptr;
    Track& track = tracks_[number];
    track.queue.clear();
    start(track, entry);
    return entry.get();
}

TrackEntry* AnimationState::addAnimation(int number, const std::string& name, bool loop,
                                         float delay) {
    if (!getCurrent(number)) return setAnimation(number, name, loop);
    const RefPtr<TrackEntry> entry = createEntry(name, loop);
    if (!entry) return nullptr;
    Track& track = tracks_[number];
    track.queue.push_back({entry, delay});
    // nextAt belongs to the first in the queue; those behind it are timed when they move up.
    if (track.queue.size() == 1) timeNext(track);
    return entry.get();
}

void AnimationState::start(Track& track, const RefPtr<TrackEntry>& entry) {
    if (track.current) {
        replaced_.push_back(track.current);
        notices_.push_back({Notice::Type::End, track.current, nullptr});
    }
    track.current = entry;
    track.played = 0;
    notices_.push_back({Notice::Type::Start, entry, nullptr});
    changed_ = true;
}

void AnimationState::timeNext(Track& track) {
    if (track.queue.empty()) return;
    const float delay = track.queue.front().delay;
    // With 1.5 played, 0.5 left of the pass and a delay of -0.2, the next starts at 1.8.
    track.nextAt = delay > 0 ? delay : track.played + track.current->leftOfPass() + delay;
}

void AnimationState::clearTrack(int number) {
    const auto track = tracks_.find(number);
    if (track == tracks_.end()) return;
    // Not added to replaced_, so the next apply resets nothing for it.
    notices_.push_back({Notice::Type::End, track->second.current, nullptr});
    tracks_.erase(track);
}

TrackEntry* AnimationState::getCurrent(int number) const {
    const auto track = tracks_.find(number);
    return track == tracks_.end() ? nullptr : track->second.current.get();
}

std::vector<TrackEntry*> AnimationState::getCurrentEntries() const {
    std::vector<TrackEntry*> entries;
    for (const auto& [number, track] : tracks_) entries.push_back(track.current.get());
    return entries;
}

// --- time

void AnimationState::advance(float seconds) {
    if (seconds == 0) return;
    for (auto& [number, track] : tracks_) advance(track, seconds);
}

void AnimationState::advance(Track& track, double seconds) {
    while (seconds != 0) {
        const double step = seconds * std::abs(track.current->getTimeScale());
        track.played += step;
        const bool nextIsDue =
            !track.queue.empty() && track.played + TrackEntry::kTiny >= track.nextAt;
        track.current->advance(seconds, nextIsDue, notices_);
        if (!nextIsDue) return;

        // What is left of the time belongs to the next one.
        const double late = std::clamp(track.played - track.nextAt, 0.0, std::max(0.0, step));
        seconds = step > 0 ? seconds * late / step : 0;
        const RefPtr<TrackEntry> next = track.queue.front().entry;
        track.queue.pop_front();
        start(track, next);
        timeNext(track);
    }
}

// --- pose

void AnimationState::apply(Skeleton& skeleton) {
    changed_ = false;
    for (const RefPtr<TrackEntry>& entry : replaced_) {
        for (const Timeline& timeline : entry->getAnimation()->timelines) timeline.reset(skeleton);
    }
    replaced_.clear();

    // Counted up before use, since changedIn_ begins with zeros and pose 0 would look changed
    // already.
    ++poseNumber_;
    for (const auto& [number, track] : tracks_) {
        const float time = track.current->getAnimationTime();
        for (const Timeline& timeline : track.current->getAnimation()->timelines) {
            unsigned& changedIn = changedIn_[size_t(timeline.property)];
            // In pose 7, track 0 finds an older number and is first; track 1 then finds 7 for the
            // same property and is not.
            const bool first = std::exchange(changedIn, poseNumber_) != poseNumber_;
            timeline.apply(skeleton, time, first);
        }
    }
    skeleton.markChanged();
}

}  // namespace engine::skeleton
