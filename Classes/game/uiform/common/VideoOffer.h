#pragma once

#include <functional>
#include <string>

#include "platform/MovieType.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

// A reward for a video: the button, or in its place a mark that says why there is none. It watches
// the network and the host's videos, and a tap plays one. The kit's `video-button` has the
// controls.
//
// It is a member of its form or row, one for each button:
//
//     video_.start(this, {"or3", "or7", "or6", "or5"}, {kCoinVideo, "action, video_space_adc"});
//     VideoOffer::onReward(this, kCoinVideo, [this] { grantCoins(); });
//
// A button without marks needs only `play`.
class VideoOffer {
public:
    // Only the hint may be missing. Without one of the others nothing is offered or changed.
    struct Controls {
        std::string button;
        std::string noNetwork;
        std::string noVideo;
        std::string hint = "";  // hides when the video starts
    };

    struct Video {
        MovieType kind;
        // For the analytics. Without parameters nothing is reported.
        const char* parameters = nullptr;
        const char* event = "reward_video_watch";
    };

    enum State { kReady, kNoVideoReady, kNoNetwork };

    // --- how this offer differs from the usual one; set before `start`

    // Otherwise the mark for no video takes its place at a tap.
    bool keepsButtonAtTap = false;
    // After a tap the network is not watched until there is another video.
    bool stopsWatchingAtTap = false;
    // Without a video the button comes after five seconds all the same, and plays an interstitial.
    bool takesInterstitial = false;
    // Runs for a tap instead of `take`, which it may call.
    std::function<void()> whenTapped;
    // Follows every change of the button and its marks, for controls that go with them.
    std::function<void(State)> whenShown;

    VideoOffer() = default;
    ~VideoOffer();
    VideoOffer(const VideoOffer&) = delete;
    VideoOffer& operator=(const VideoOffer&) = delete;

    // The controls stand below `owner`. False when some are missing.
    bool start(cc::UIBase* owner, const Controls& controls, const Video& video);
    // What a tap does: the button gives way and the video starts.
    void take();
    // From here on nothing is changed by itself; `withdraw` hides the button and its marks, too.
    void stop();
    void withdraw();
    // Asks the host anew and shows what it says, after `stop` too.
    void renew();

    // Starts a video behind the waiting form.
    static void play(const Video& video);
    // The task runs when a video of the kind was watched, as long as `owner` is in the scene.
    static void onReward(cc::UIBase* owner, MovieType kind, std::function<void()> task);

private:
    static void openWaitingForm(const Video& video, bool asInterstitial);
    void watchNetwork();
    void hearNetwork(int state);
    void networkConnected();
    void offerNewVideo();
    void show(State state);

    cc::UIBase* owner_ = nullptr;
    // It carries the watch and the listening, so that one form can have several offers.
    RefPtr<cc::UIBase> button_;
    cc::UIBase* noNetwork_ = nullptr;
    cc::UIBase* noVideo_ = nullptr;
    cc::UIBase* hint_ = nullptr;
    Video video_{kNoVideo};
    int lastNetState_ = 0;  // the last one reported; 0 is none
};

}  // namespace zok
