#pragma once

#include <functional>
#include <vector>

#include "engine/skeleton/Animation.h"

namespace engine::skeleton {

class TrackEntry;

// Something that happened to a playback. Whoever wants the entry or the event later, holds it.
struct Notice {
    enum class Type { Start, End, Complete, Event };

    Type type;
    RefPtr<TrackEntry> entry;
    RefPtr<Event> event;  // for `Type::Event`
};

// One playback of an animation on a track.
class TrackEntry : public Ref {
public:
    using Listener = std::function<void(TrackEntry*)>;

    TrackEntry(Animation* animation, bool loop);

    Animation* getAnimation() const { return animation_.get(); }

    bool isLooping() const { return loop_; }
    // A loop that is ended still finishes the running pass, and completes once more.
    void setLoop(bool loop);
    // A negative one plays backwards.
    float getTimeScale() const { return timeScale_; }
    void setTimeScale(float scale);
    // Seconds since the start of the first pass; they fall when it plays backwards.
    float getTrackTime() const { return float(time_); }
    void setTrackTime(float seconds);
    // The moment of the animation that is to be seen.
    float getAnimationTime() const { return getMoment(progress()); }

    // Called when this playback completes, before the node's own listener.
    void setCompleteListener(Listener listener) { completeListener_ = std::move(listener); }
    const Listener& getCompleteListener() const { return completeListener_; }

    // --- for the state

    // Steps that should meet the end of a pass may miss it by a rounding.
    static constexpr double kTiny = 1e-6;

    // Moves on and tells what was passed. One that makes room for the next begins no new pass.
    void advance(double seconds, bool makesRoom, std::vector<Notice>& notices);
    // Of its own time; 0 after the end.
    double leftOfPass() const;

private:
    double length() const { return animation_->duration; }
    // How far it has come in the direction of play, over all passes.
    double progress() const { return timeScale_ < 0 ? length() - time_ : time_; }
    double passesAt(double progress) const;
    float getMoment(double progress) const;
    float momentInPass(double inPass) const;
    void tellKeys(float from, float to, bool withFirst, std::vector<Notice>& notices);

    RefPtr<Animation> animation_;
    bool loop_;
    float timeScale_ = 1;
    Listener completeListener_;

    double time_ = 0;
    bool fresh_ = true;       // a key at this very moment has not been told
    bool completed_ = false;  // when it does not loop
};

}  // namespace engine::skeleton
