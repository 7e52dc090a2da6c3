/*
 * Runs the wheel of the menus, whose prizes are flights and props. A spin is paid for in one of
 * three ways: with coins, with ten counted prizes, or with a video after a pause. Each way takes
 * its payment and calls theRotation() under one Hold, so that price and prize are stored together.
 * The base class then calls back to grant and count the prize, and to refresh the buttons after
 * the claim.
 */
#include "game/uiform/store/FormLotteryUI.h"

#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "platform/abManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kCoinsForSpin = 2500;
constexpr const char* kCountdown = "countdown";

// The types of prizes: flights with the planes 1 to 12, then these kinds of props.
constexpr int kFirstFlightType = 2;
constexpr int kFirstPropType = 14;
// Indexed by the type less 14: type 14 gives prop 0, 15 gives 1, 16 gives 4, 17 gives 3 and 18
// gives 2. Type 19, no prize, falls past the end.
constexpr int kPropOfType[] = {0, 1, 4, 3, 2};

}  // namespace

FormLotteryUI::FormLotteryUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    showTime();
    registerUiControl();
    buildWheel({"luckybox", "or42", "or43", "tb15"});
    showFreeLottery();
    showWatchCount();
    // The wheel stays marked as unvisited while a free spin waits. This must follow
    // showFreeLottery(), which brings the flag of the free spin up to date.
    if (!player().freeLotterySpin()) player().lotteryUnvisited = false;
}

FormLotteryUI::~FormLotteryUI() {
    forms().callUIRefreshFunctions(true);
    player().lotteryFromLevelStart = false;
}

void FormLotteryUI::registerUiControl() {
    onTap("or9", [] {
        if (remoteSwitches().gohomeads) player().showOneFullAD();
    });
    onBackKey([this] {
        // A spin has to run out before the back key can close the form.
        if (!isSpinning()) closeWithOutAction();
    });
    onTapPosted("or7", [this] { spinForCoins(); });
    onTapPosted("or4", [this] { spinForFree(); });

    video_.whenShown = [this](VideoOffer::State state) { showVideo(state); };
    video_.whenTapped = [this] { playVideo(); };
    video_.start(this, {"or6", "or38", "or35"}, {kFreeLotteryVideo});
    VideoOffer::onReward(this, kFreeLotteryVideo, [this] { postTask([this] { spinForVideo(); }); });
}

// --- prizes

const std::vector<LotteryReward>& FormLotteryUI::getPrizes(int topLevel) {
    // A top level of 101 or more uses the first table, 40 to 100 the second, 20 to 39 the third,
    // and anything lower the fourth.
    if (topLevel > 100) return the<RDLotteryData>().records();
    if (topLevel >= 40) return the<RDLotteryData_2>().records();
    if (topLevel >= 20) return the<RDLotteryData_3>().records();
    return the<RDLotteryData_4>().records();
}

const std::vector<LotteryReward>& FormLotteryUI::setLotteryType() const {
    return getPrizes(player().topLevel());
}

void FormLotteryUI::grant(int type, int amount) {
    if (type < kFirstFlightType) return;
    // Type 2 is a flight with plane 1, and type 13 one with plane 12. The types below 2 are no
    // prizes of this wheel and grant nothing.
    if (type < kFirstPropType) return player().addPlaneShipCount(type - 1, amount);
    const size_t prop = type - kFirstPropType;
    if (prop < std::size(kPropOfType)) player().setPropCount(kPropOfType[prop], amount);
}

void FormLotteryUI::countPrize() {
    player().setMainLotteryCount(1);
}

void FormLotteryUI::showClaimedPrize() {
    showFreeLottery();
    showWatchCount();
}

// --- for coins, and for nothing

void FormLotteryUI::spinForCoins() {
    if (!money().decideCoin(kCoinsForSpin, true)) return;
    const engine::KeyValueStore::Hold together;
    money().plusCoin(-kCoinsForSpin);
    theRotation();
}

void FormLotteryUI::showFreeLottery() {
    // The flag is worked out anew from the count each time, so the button and the check in
    // spinForFree() agree.
    const bool isDue = player().mainLotteryCount() >= kPrizesForBonus;
    player().setFreeSpin(isDue);
    show("or4", isDue);
    show("or14", !isDue);
}

void FormLotteryUI::showWatchCount() {
    showProgress("tb4", player().mainLotteryCount());
}

void FormLotteryUI::spinForFree() {
    // Two quick taps may post this twice; the second finds the flag cleared and spends nothing.
    if (!player().freeLotterySpin()) return;
    const engine::KeyValueStore::Hold together;
    // Takes ten off instead of setting the count to 0, so prizes beyond ten are kept. The free
    // spin counts as well: from 12 the count goes to 2, and theRotation() makes it 3.
    player().setMainLotteryCount(-kPrizesForBonus);
    player().setFreeSpin(false);
    hide("or4");
    show("or14");
    theRotation();
}

// --- for a video

void FormLotteryUI::showTime() {
    show("tb12");
    everySecond(kCountdown, [this] { refreshTime(); });
}

// Writes the time left each second until the video is due. Then it stops its own countdown,
// empties the label and has the offer shown anew.
void FormLotteryUI::refreshTime() {
    const int wait = player().kLotteryVideoPause - player().getLotteyTime();
    // What has been due stays due, also with a clock that is put back.
    if (!player().freeLotteryVideo()) return setText("tb12", Tools::toTime(wait));
    unschedule(kCountdown);
    setText("tb12", "");
    video_.renew();
}

void FormLotteryUI::showVideo(VideoOffer::State state) {
    // A spin needs a video that is ready and a pause that is over. If either is lacking, "or13"
    // takes the button's place, except without a network, when neither is shown.
    const bool canSpin = state == VideoOffer::kReady && player().freeLotteryVideo();
    show("or6", canSpin);
    show("or13", !canSpin && state != VideoOffer::kNoNetwork);
    show("tb12", state == VideoOffer::kReady);
}

void FormLotteryUI::playVideo() {
    // The offer's controls go before the video plays, and "or13" holds their place meanwhile.
    for (const char* control : {"or6", "or38", "or35", "tb12"}) hide(control);
    show("or13");
    VideoOffer::play({kFreeLotteryVideo, player().lotteryFromLevelStart
                                             ? "action, video_turntable_level_start_adc"
                                             : "action, video_turntable_home_adc"});
}

void FormLotteryUI::spinForVideo() {
    const engine::KeyValueStore::Hold together;
    GameData& data = player();
    data.setWatchADCount(1);
    data.setWatchVideo(false);
    // The pause starts with the reward, not with the tap on the offer.
    data.setLotteryTime(engine::Clock::seconds());
    video_.withdraw();
    show("or13");
    // refreshTime() ended the countdown when the video came due, so it has to be started again for
    // the new pause.
    showTime();
    theRotation();
    ZokSDK::trackEvent(
        data.lotteryFromLevelStart ? "turntable_level_start_ads" : "turntable_home_ads", "");
}

}  // namespace zok
