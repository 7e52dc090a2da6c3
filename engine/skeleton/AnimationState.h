#pragma once

#include <map>

#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/TrackEntry.h"

namespace engine::skeleton {

// Plays animations on numbered tracks. Lower tracks come first, so that a higher one wins where
// both change the same thing.
class AnimationState {
public:
    explicit AnimationState(SkeletonData* data);
    ~AnimationState();

    // Replaces what plays on the track and what waits there. Null for an unknown name, which
    // changes nothing.
    TrackEntry* setAnimation(int track, const std::string& name, bool loop);
    // Plays it after all others of the track. A `delay` above 0 counts from the start of the one
    // before, another one from its end, or from that of its running pass when it loops.
    TrackEntry* addAnimation(int track, const std::string& name, bool loop, float delay = 0);
    // The pose stays as it is.
    void clearTrack(int track);

    // What plays there, or null. One that has ended still counts.
    TrackEntry* getCurrent(int track) const;
    // Of all tracks in their order.
    std::vector<TrackEntry*> getCurrentEntries() const;

    // --- the frame

    void advance(float seconds);
    void apply(Skeleton& skeleton);
    // Whether the skeleton still has to get what was set last.
    bool isChanged() const { return changed_; }
    // What has happened since the last call, in its order.
    std::vector<Notice> takeNotices() { return std::exchange(notices_, {}); }

private:
    struct Track;

    RefPtr<TrackEntry> createEntry(const std::string& name, bool loop);
    void start(Track& track, const RefPtr<TrackEntry>& entry);
    void timeNext(Track& track);
    void advance(Track& track, double seconds);

    RefPtr<SkeletonData> data_;
    std::map<int, Track> tracks_;
    bool changed_ = true;
    std::vector<Notice> notices_;

    std::vector<RefPtr<TrackEntry>> replaced_;  // whose marks on the pose are to be wiped off
    // By property: the number of the pose in which something changed it last.
    std::vector<unsigned> changedIn_;
    unsigned poseNumber_ = 0;
};

}  // namespace engine::skeleton
