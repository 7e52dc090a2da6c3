/*
 * Plays a video in appearance only: a state, a count of seconds and a still background picture.
 * `play` starts a named timer, whose `tick` adds up the time and reports the end once `kLength` is
 * reached. Pausing or setting a new source just changes the state, and the next tick then removes
 * the timer.
 */
#include "engine/widget/VideoPlayer.h"

#include "engine/service/Files.h"

namespace engine {

namespace {

constexpr float kLength = 1;
const char* const kClock = "video";

}  // namespace

VideoPlayer* VideoPlayer::create(Size size) {
    VideoPlayer* player = engine::create<VideoPlayer>();
    player->setContentSize(size);
    return player;
}

VideoPlayer::VideoPlayer() {
    setAnchorPoint({0.5f, 0.5f});
    setBackgroundColor({0, 0, 0, 255});
}

void VideoPlayer::setFileName(const std::string& file) {
    // "intro.mp4" gives "intro.png"; a name without a dot is kept whole and gets the ending too.
    const std::string picture = file.substr(0, file.rfind('.')) + ".png";
    const bool exists = Files::get().exists(picture);
    setBackgroundPicture(exists ? SpriteFrame::createFromFile(picture) : nullptr);
    state_ = State::Stopped;
}

void VideoPlayer::setURL(const std::string&) {
    setBackgroundPicture(nullptr);
    state_ = State::Stopped;
}

void VideoPlayer::play() {
    if (state_ == State::Playing) return;
    // After a pause the count is kept, so just the rest of the time is played.
    if (state_ == State::Stopped) seconds_ = 0;
    state_ = State::Playing;
    runClock();
    tell(VideoEvent::Playing);
}

void VideoPlayer::pause() {
    if (state_ != State::Playing) return;
    state_ = State::Paused;
    tell(VideoEvent::Paused);
}

void VideoPlayer::resume() {
    if (state_ == State::Paused) play();
}

void VideoPlayer::onEnter() {
    Box::onEnter();
    // Whoever took the player out may have ended its timers.
    if (isPlaying()) runClock();
}

void VideoPlayer::runClock() {
    schedule(kClock, [this](float dt) { tick(dt); });
}

void VideoPlayer::tick(float dt) {
    if (isPlaying()) seconds_ += dt;
    if (isPlaying() && seconds_ < kLength) return;
    // Removed before the handler is told, since a handler that plays again schedules a timer under
    // the same name.
    unschedule(kClock);
    if (!isPlaying()) return;
    state_ = State::Stopped;
    tell(VideoEvent::Completed);
}

void VideoPlayer::tell(VideoEvent event) {
    callHandler(handler_, this, event);
}

}  // namespace engine
