#pragma once

#include "engine/widget/Box.h"

namespace engine {

// Stands in for a video, because this layer decodes none: for one second it shows the picture that
// has the name of the video with the ending ".png", or black.
class VideoPlayer : public Box {
public:
    enum class VideoEvent { Playing, Paused, Completed };
    using VideoHandler = std::function<void(VideoPlayer*, VideoEvent)>;

    static VideoPlayer* create(Size size = {});
    VideoPlayer();

    // A new source waits for `play`.
    void setFileName(const std::string& file);
    // Nothing is loaded from an address.
    void setURL(const std::string& address);

    // Goes on when it was paused, and begins anew otherwise.
    void play();
    void pause();
    void resume();
    bool isPlaying() const { return state_ == State::Playing; }

    // The end is told from a frame, never from inside `play`, so the handler may play again.
    void setVideoHandler(VideoHandler handler) { handler_ = std::move(handler); }

    void onEnter() override;

private:
    enum class State { Stopped, Playing, Paused };

    void runClock();
    void tick(float dt);
    void tell(VideoEvent event);

    State state_ = State::Stopped;
    float seconds_ = 0;
    VideoHandler handler_;
};

}  // namespace engine
