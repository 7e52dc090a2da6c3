#include "engine/skeleton/AnimationState.h"

#include <deque>

#include "engine/base/Log.h"

namespace engine::skeleton {

// A playback that counts for the pose.
struct AnimationState::Layer {
    RefPtr<TrackEntry> entry;
    double played = 0;  // in its own seconds, whatever the direction
    float mixTime = 0;  // in which it takes over from the layer below
    float mixed = 0;
    std::vector<Timeline::Share> shares;  // one for each timeline, while several layers play

    float getMix() const { return mixed < mixTime ? mixed / mixTime : 1; }
};

struct AnimationState::Track {
    struct Waiting {
        RefPtr<TrackEntry> entry;
        float delay;
    };
    std::vector<Layer> layers;  // the last one is the current one; the others are fading out
    std::deque<Waiting> queue;
    double nextAt = 0;  // when the first of the queue starts, in the played time of the current one
};

AnimationState::AnimationState(SkeletonData* data)
    : data_(data), changedIn_(size_t(data->propertyCount)), taken_(size_t(data->propertyCount)) {}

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
    if (track.queue.size() == 1) timeNext(track);
    return entry.get();
}

void AnimationState::start(Track& track, const RefPtr<TrackEntry>& entry) {
    // What cannot fade changes at once.
    if (mixTime_ > 0 && !track.layers.empty()) replaced_.push_back(track.layers.back().entry);
    track.layers.push_back({entry, 0, mixTime_, 0, {}});
    if (mixTime_ <= 0) dropBelow(track, track.layers.size() - 1);
    notices_.push_back({Notice::Type::Start, entry, nullptr});
    changed_ = true;
}

void AnimationState::timeNext(Track& track) {
    if (track.queue.empty()) return;
    const Layer& current = track.layers.back();
    const float delay = track.queue.front().delay;
    track.nextAt = delay > 0 ? delay : current.played + current.entry->leftOfPass() + delay;
}

void AnimationState::dropBelow(Track& track, size_t layer) {
    const auto end = track.layers.begin() + std::ptrdiff_t(layer);
    for (auto it = track.layers.begin(); it != end; ++it) {
        replaced_.push_back(it->entry);
        notices_.push_back({Notice::Type::End, it->entry, nullptr});
    }
    track.layers.erase(track.layers.begin(), end);
}

void AnimationState::clearTrack(int number) {
    const auto track = tracks_.find(number);
    if (track == tracks_.end()) return;
    for (const Layer& layer : track->second.layers) {
        notices_.push_back({Notice::Type::End, layer.entry, nullptr});
    }
    tracks_.erase(track);
}

TrackEntry* AnimationState::getCurrent(int number) const {
    const auto track = tracks_.find(number);
    return track == tracks_.end() ? nullptr : track->second.layers.back().entry.get();
}

std::vector<TrackEntry*> AnimationState::getCurrentEntries() const {
    std::vector<TrackEntry*> entries;
    for (const auto& [number, track] : tracks_) entries.push_back(track.layers.back().entry.get());
    return entries;
}

// --- time

void AnimationState::advance(float seconds) {
    if (seconds == 0) return;
    for (auto& [number, track] : tracks_) advance(track, seconds);
}

void AnimationState::advance(Track& track, double seconds) {
    fade(track, seconds);
    while (seconds != 0) {
        Layer& current = track.layers.back();
        const double step = seconds * std::abs(current.entry->getTimeScale());
        current.played += step;
        const bool nextIsDue =
            !track.queue.empty() && current.played + TrackEntry::kTiny >= track.nextAt;
        current.entry->advance(seconds, nextIsDue, notices_);
        if (!nextIsDue) return;

        // What is left of the time belongs to the next one.
        const double late = std::clamp(current.played - track.nextAt, 0.0, std::max(0.0, step));
        seconds = step > 0 ? seconds * late / step : 0;
        const RefPtr<TrackEntry> next = track.queue.front().entry;
        track.queue.pop_front();
        start(track, next);
        timeNext(track);
    }
}

void AnimationState::fade(Track& track, double seconds) {
    size_t lowest = 0;
    for (size_t i = 1; i < track.layers.size(); ++i) {
        track.layers[i - 1].entry->moveOn(seconds);
        track.layers[i].mixed += float(seconds);
        if (track.layers[i].getMix() == 1) lowest = i;
    }
    dropBelow(track, lowest);
}

// --- pose

void AnimationState::apply(Skeleton& skeleton) {
    changed_ = false;
    for (const RefPtr<TrackEntry>& entry : replaced_) {
        for (const Timeline& timeline : entry->getAnimation()->timelines) timeline.reset(skeleton);
    }
    replaced_.clear();

    ++poseNumber_;
    for (auto& [number, track] : tracks_) {
        if (track.layers.size() > 1) weigh(track);
        for (Layer& layer : track.layers) apply(layer, track.layers.size() > 1, skeleton);
    }
    skeleton.markChanged();
}

void AnimationState::apply(Layer& layer, bool shared, Skeleton& skeleton) {
    const std::vector<Timeline>& timelines = layer.entry->getAnimation()->timelines;
    const float time = layer.entry->getAnimationTime();
    for (size_t i = 0; i < timelines.size(); ++i) {
        unsigned& changedIn = changedIn_[size_t(timelines[i].property)];
        const bool first = std::exchange(changedIn, poseNumber_) != poseNumber_;
        Timeline::Share all;
        timelines[i].apply(skeleton, time, first, shared ? layer.shares[i] : all);
    }
}

// Each layer takes its mix of what the newer ones leave of the pose; what a newer one does not
// change, it leaves wholly to the setup pose. As the layers are applied one after the other, the
// weight is the share of what the newer ones have not taken.
void AnimationState::weigh(Track& track) {
    std::fill(taken_.begin(), taken_.end(), 0.0f);
    float left = 1;
    for (size_t i = track.layers.size(); i-- > 0;) {
        Layer& layer = track.layers[i];
        const std::vector<Timeline>& timelines = layer.entry->getAnimation()->timelines;
        const float mix = i == 0 ? 1 : layer.getMix();
        const float share = left * mix;
        left -= share;
        layer.shares.resize(timelines.size());
        for (size_t t = 0; t < timelines.size(); ++t) {
            float& taken = taken_[size_t(timelines[t].property)];
            layer.shares[t].weight = taken < 1 ? share / (1 - taken) : 0;
            layer.shares[t].leaving = i + 1 < track.layers.size();
            taken += share;
        }
    }
}

}  // namespace engine::skeleton
