// The shop's daily boxes and its gift for videos.

#include <cstdio>
#include <iterator>

#include "core/Tools.h"
#include "data/RDMessageBoxData.h"
#include "engine/base/Clock.h"
#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/store/FormShop.h"
#include "game/uiform/store/ShopGifts.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// The names of the controls that belong to one daily box. The rows stand in the order of the box
// numbers, which the methods below use as index.
struct DailyBoxControls {
    const char* button;
    const char* amount;
    const char* openLabel;
    const char* takenMark;
    const char* waitingMark;
    const char* waitingLabel;
};

constexpr DailyBoxControls kDailyBoxes[] = {
    {"bt2", "tb68", "tb69", "or69", "or70", "tb70"},
    {"bt3", "tb71", "tb72", "or72", "or73", "tb73"},
    {"bt4", "tb74", "tb75", "or75", "or76", "tb76"},
};
// A change of the number of boxes must be matched in the table, or this does not compile.
static_assert(std::size(kDailyBoxes) == DailyBoxes::kCount);

// The animations of a daily box.
enum Look { kReady, kClosed, kTaken };

constexpr const char* kGiftIcons[] = {"or61", "or62", "or63"};
static_assert(std::size(kGiftIcons) == VideoGift::kKinds);

std::string clockText(int seconds) {
    // 3725 seconds become 1 hour, 2 minutes and 5 seconds, written "1:02:05".
    return FormShop::getHMS(seconds / 3600, seconds / 60 % 60, seconds % 60);
}

int secondsToMidnight() {
    const std::tm now = engine::Clock::localTime();
    // At 23:59:50 this gives 10, and at midnight itself a full 86400.
    return 86400 - (3600 * now.tm_hour + 60 * now.tm_min + now.tm_sec);
}

}  // namespace

std::string FormShop::getHMS(int hours, int minutes, int seconds) {
    // Three ints of up to 11 characters, two colons and the closing zero need 36 bytes, so 40 hold
    // any input.
    char text[40];
    std::snprintf(text, sizeof text, "%d:%02d:%02d", hours, minutes, seconds);
    return text;
}

// --- the gift for videos

void FormShop::initGiftAD() {
    // Also leaves out showTime below. refreshTime writes to videoGift_ without a check, so it is
    // scheduled only when the section exists.
    if (!videoGift_) return;
    VideoOffer::onReward(this, kShopGiftVideo, [this] {
        // Two shops may hear of the same video, and it must count once.
        if (isInFront()) player().setWatchADCount(1);
    });
    const auto showGift = [this] {
        initGiftTypeUI();
        showCurWatchAdCount();
    };
    showGift();
    onRefresh("UpdateGiftADC", showGift);

    if (UIBase* button = videoGift_->findChildByName("or47")) {
        button->setSwallowTouches(false);
        videoGift_->onTap("or47", [this, button] {
            // The button is shielded at once, while the tap itself is handled in a later task.
            ADs::shieldVideoButton(button);
            postTask([this] { tapVideoGift(); });
        });
    }
    showTime();
}

void FormShop::initGiftTypeUI() {
    const int current = player().giftType();
    // The type serves as an index into the icons. One out of range leaves them as they are.
    if (current < 0 || current >= VideoGift::kKinds) return;
    for (int kind = 0; kind < VideoGift::kKinds; ++kind) {
        videoGift_->show(kGiftIcons[kind], kind == current);
    }
}

void FormShop::showCurWatchAdCount() {
    const int videos = player().watchADCount();
    videoGift_->setText("tb65", Tools::fraction(videos, VideoGift::kVideos));
    // The bar takes a percentage: half of the videos give 50. The cast keeps the fraction that a
    // division of integers would cut off.
    videoGift_->setBar("or119", static_cast<float>(videos) * 100 / VideoGift::kVideos);
    // The count and the bar give way to the other two controls once the gift is earned, so just
    // one of the pairs is visible.
    for (const char* control : {"tb65", "or119"}) videoGift_->show(control, !VideoGift::isEarned());
    for (const char* control : {"tb64", "or120"}) videoGift_->show(control, VideoGift::isEarned());
}

void FormShop::tapVideoGift() {
    // One button, two meanings: until the gift is earned it plays a video, afterwards it claims
    // the gift.
    if (!VideoGift::isEarned()) {
        return VideoOffer::play({kShopGiftVideo, "action, video_shop20times_adc"});
    }
    ZokSDK::trackEvent("ads_reward_collect");
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::Received);
    VideoGift::claim();
}

// --- every second

void FormShop::showTime() {
    everySecond("gifts", [this] { refreshTime(); });
}

void FormShop::refreshTime() {
    videoGift_->setText("tb53", Tools::toTimeDHMS(VideoGift::countDownWeek(), player().language()));
    // Stands before the return below, so the newcomer pack is offered even when the daily boxes
    // are not there.
    offerNewcomerPack();
    if (!dailyBoxes_) return;
    showDailyContents(engine::Clock::localTime().tm_wday == 0);
    showDailyBoxes();
}

// A tap grants what was shown, also just after midnight.
void FormShop::showDailyContents(bool isSunday) {
    for (int box = 0; box < DailyBoxes::kCount; ++box) {
        const auto contents = DailyBoxes::contents(box, player().highestLevel(), isSunday);
        // One number stands for both kinds: 100 coins and no jewels read "x100".
        dailyBoxes_->setText(kDailyBoxes[box].amount,
                             "x" + std::to_string(contents.coins + contents.jewels));
        // Bound anew every second with a copy of the contents, so the tap matches the amount on
        // the label.
        dailyBoxes_->onTap(kDailyBoxes[box].button,
                           [box, contents] { DailyBoxes::open(box, contents); });
    }
    dailyBoxes_->setState("or74", isSunday);
}

void FormShop::showDailyBoxes() {
    const int next = player().getDailyThreeBoxMinUnget();
    const bool areAllTaken = next == DailyBoxes::kCount;
    const int wait = DailyBoxes::secondsToWait();
    // Also read by updateFreeBoxTime for the red point, so it has to be set even when all boxes
    // are taken.
    isDailyBoxReady_ = !areAllTaken && wait <= 0;

    for (int box = 0; box < DailyBoxes::kCount; ++box) {
        const DailyBoxControls& controls = kDailyBoxes[box];
        // The boxes open in order. With next 1 and 90 seconds to wait, box 0 is taken, box 1 shows
        // "0:01:30" and box 2 is closed; at 0 seconds box 1 becomes ready. When all are taken,
        // next equals no box.
        const bool isReady = box == next && isDailyBoxReady_;
        const bool waits = box == next && !isDailyBoxReady_;
        // Only the ready box takes taps, though all three have a handler.
        dailyBoxes_->allowTaps(controls.button, isReady);
        dailyBoxes_->setState(controls.button, box < next ? kTaken : isReady ? kReady : kClosed);
        dailyBoxes_->show(controls.openLabel, isReady);
        dailyBoxes_->show(controls.takenMark, box < next);
        dailyBoxes_->show(controls.waitingMark, waits);
        dailyBoxes_->show(controls.waitingLabel, waits);
        if (waits) dailyBoxes_->setText(controls.waitingLabel, clockText(wait));
    }
    dailyBoxes_->show("tb78", areAllTaken);
    // Counts down to the next day once all are taken, and is emptied otherwise so that no old time
    // remains.
    dailyBoxes_->setText("tb67", areAllTaken ? clockText(secondsToMidnight()) : "");
}

}  // namespace zok
