#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

namespace engine {

class Value;

// Moves the nodes of a layout as its file says. The layout's root runs it, and it never ends by
// itself: after a single pass it stays at its last frame and can be played again.
//
// Each one is independent, also those of one file.
class Timeline : public Action {
public:
    // Null, with a log line, when the file is missing or has no timeline.
    static Timeline* create(const std::string& file);

    // Both show the first pose at once. An unknown name plays the whole timeline.
    void play(const std::string& animation, bool loop);
    void playAll(bool loop);

    // Called each time the last frame of what is played was shown, in loops too. It may do anything
    // to the timeline and to its node. Null for none.
    void setLastFrameCallback(std::function<void()> callback) {
        lastFrameCallback_ = std::move(callback);
    }

    void startWithTarget(Node* target) override;
    void stop() override;
    bool isDone() const override { return false; }
    void step(float dt) override;

private:
    struct Range {
        float first = 0, last = 0;
    };
    struct Animation {
        std::string name;
        Range range;
    };
    struct Track;

    Timeline();
    ~Timeline() override;
    void read(const Value& timeline);
    void play(Range range, bool loop);
    void show(float frame);

    std::string file_;
    float framesPerSecond_ = 60;
    Range whole_;
    std::vector<Animation> animations_;
    std::vector<Track> tracks_;

    Range range_;
    float frame_ = 0;
    bool playing_ = false;
    bool loop_ = false;
    unsigned playback_ = 0;  // counts the calls of `play`
    std::function<void()> lastFrameCallback_;
};

}  // namespace engine
