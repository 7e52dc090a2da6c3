/*
 * Picks a support plane at random, shows its picture and offers it for a video. The reward posts
 * takeOff, which prepares the repeated battle before it opens the entry form.
 */
#include "game/uiform/battle/FormLose4UI.h"

#include <cstdlib>

#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/VideoOffer.h"
#include "platform/ADs.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr struct {
    int plane;
    const char* picture;
} kSupports[] = {{9, "or7"}, {11, "or6"}, {12, "or8"}};

}  // namespace

FormLose4UI::FormLose4UI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    // Plane and picture come from the same row: a remainder of 1 gives plane 11 with "or6".
    const auto& support = kSupports[std::rand() % std::size(kSupports)];
    supportPlane_ = support.plane;
    show(support.picture);

    onTap("or4", [this] {
        ADs::shieldVideoButton(findChildByName("or4"));
        postTask([] { VideoOffer::play({kSupportVideo, "action, video_emergency_adc"}); });
    });
    VideoOffer::onReward(this, kSupportVideo, [this] { postTask([this] { takeOff(); }); });
}

void FormLose4UI::takeOff() {
    // The button goes first, so no further video can be asked for from here.
    hide("or4");
    battlePlan().repeatWithSupport(supportPlane_);
    popUp("_enter");
    ZokSDK::trackEvent("emergency_ads", "");
}

}  // namespace zok
