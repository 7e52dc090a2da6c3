/*
 * Runs the forms that offer a video against a host whose network, videos and interstitials are
 * switched by named settings. The fixture builds small layouts from kForms; open() pops one up and
 * remembers its row, and tap() and seen() then work on that row's controls. Time passes only
 * through frames(), so a test changes a setting, lets frames go by and then looks at the marks,
 * the player's data or the count of calls the host received.
 */
#include "core/startup/RuntimeConfigManager.h"
#include "game/uiform/common/VideoOffer.h"
#include "platform/videoADManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/Finger.h"
#include "tests/support/HostedScene.h"
#include "tests/support/Layouts.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/ui/UICustomBase.h"

using zok::VideoOffer;

namespace {

// Ties a layout to the controls its offer works with, to the kind the player's data holds once its
// button is tapped, and to the name reported with "reward_video_watch".
struct VideoForm {
    const char* name;
    VideoOffer::Controls controls;
    int kind;
    const char* report;
};

const VideoForm kForms[] = {
    {"ads", {"or3", "or7", "or6", "or5"}, 0, "video_space_adc"},
    {"feidie2", {"or4", "or9", "or6", "or7"}, 17, "video_ufo_adc"},
    {"offline", {"or4", "or8", "or6", "or7"}, 12, "video_merge_2income_adc"},
    {"21quads", {"or3", "or6", "or5", "or7"}, 14, "video_OneDayAD"},
    {"plain", {"bt1", "or1", "or2", "or3"}, 0, ""},  // without a class
};
// These names pick rows by position, so a row put in between has to move them too.
const VideoForm &kCoins = kForms[0], &kSaucer = kForms[1], &kIncome = kForms[2], &kDay = kForms[3],
                &kPlain = kForms[4];

// From a tap to its reward: the waiting form, an interstitial's second, and the posts between them.
constexpr int kVideoFrames = 72 + 60 + 10;

class VideoFormsTest : public HostedScene {
protected:
    VideoFormsTest() {
        the<zok::RuntimeConfigManager>().registerUI();
        Layouts layouts;
        for (const VideoForm& each : kForms) {
            // The button's 200 by 200 box stays clear of the marks at 300, 300, so a tap meant for
            // it cannot land on one of them.
            layouts.form(each.name).add(each.controls.button, "button", {0, 0, 200, 200});
            for (const std::string& mark :
                 {each.controls.noNetwork, each.controls.noVideo, each.controls.hint}) {
                layouts.add(mark, "animationBox", {300, 300, 50, 50});
            }
            layouts.add("tb1", "label", {0, 400, 200, 40}).add("tb2", "label", {0, 450, 200, 40});
        }
        layouts.form("loading2").load();
        forms().initUISystem(scene.get());
        videoADManager::installCallbacks();
        // The host announces its first video.
        frames(30);
    }

    void open(const VideoForm& which) {
        shown = &which;
        form = popUp(which.name);
        frames();
    }
    void close() {
        removeAllPopUps();
        frames(2);
    }
    void tap() {
        Finger().tap(form->findChildByName(shown->controls.button)->convertToWorldSpace({}));
    }
    // Which of the button and its marks can be seen.
    std::string seen() const {
        const VideoOffer::Controls& controls = shown->controls;
        // The texts are joined without a gap, so two visible controls give "buttonno network".
        // Comparing the whole string thus also proves that the others are hidden.
        return std::string(form->isShown(controls.button) ? "button" : "") +
               (form->isShown(controls.noNetwork) ? "no network" : "") +
               (form->isShown(controls.noVideo) ? "no video" : "");
    }
    std::string text(const char* label) const { return labelText(label, form); }
    void change(const char* setting, const char* value) {
        set(setting, value);
        // One frame more than a second, counted as sixty frames, for the form to notice the new
        // value.
        frames(61);
    }

    const VideoForm* shown = nullptr;
    cc::UIBase* form = nullptr;
};

TEST_F(VideoFormsTest, FollowTheNetworkAndTheVideosAndPlayTheirOwnKind) {
    set("videoResult", "failed");
    // The list holds copies that live as long as the loop, and open() keeps the address of one, so
    // shown is good only inside it.
    for (const VideoForm& each : {kCoins, kSaucer, kIncome, kDay}) {
        SCOPED_TRACE(each.name);
        set("video", "none");
        open(each);
        EXPECT_EQ(seen(), "no video");
        change("network", "off");
        EXPECT_EQ(seen(), "no network");
        // A video that loads while the network is off must not bring the button back.
        ZokSDK::onADLoaded_Globle_(1);
        frames(2);
        EXPECT_EQ(seen(), "no network") << "a video is of no use now";
        change("network", "on");
        EXPECT_EQ(seen(), "no video");
        change("video", "ready");
        EXPECT_EQ(seen(), "button");

        const int videos = called("showRewardAd");
        tap();
        tap();
        // Seventy frames end just before the 72 of the waiting form, so the tap is reported but no
        // video has started. The 75 that follow carry it past that point, and the two taps must
        // have led to a single video.
        frames(70);
        EXPECT_EQ(seen(), "no video");
        EXPECT_FALSE(form->isShown(each.controls.hint));
        EXPECT_EQ(player().pendingVideoKind, each.kind);
        EXPECT_EQ(called(R"(trackEvent("reward_video_watch", "action, )" +
                         std::string(each.report) + '"'),
                  1);
        EXPECT_EQ(called("showRewardAd"), videos);
        frames(75);
        EXPECT_EQ(called(R"(showRewardAd("freevideo")"), videos + 1);
        EXPECT_EQ(forms().getTopPopUpForm(), form) << "a video that is broken off earns nothing";

        EXPECT_EQ(seen(), "button") << "there is another one";
        change("network", "off");
        EXPECT_EQ(seen(), "no network");
        set("network", "on");
        close();
    }
    EXPECT_EQ(player().watchADCount(), 0);
    // With the last form closed, the count of network questions must stand still; an offer that
    // outlived its form would go on asking.
    const int questions = called("isNetworkConnected");
    frames(130);
    EXPECT_EQ(called("isNetworkConnected"), questions);
}

TEST_F(VideoFormsTest, FreeCoinsGrowWithTheLevelOfTheMapThatIsShown) {
    player().setTopLevel(23);
    player().setHeroLevel(4);
    // The map decides which level counts: normal level 23 is worth 1700 coins, hero level 4 is
    // worth 1500.
    for (const auto& [hero, coins] : {std::pair{false, 1700}, {true, 1500}}) {
        player().heroModeActive = hero;
        const int before = money().getCoin();
        open(kCoins);
        EXPECT_EQ(text("tb2"), std::to_string(coins));
        tap();
        frames(kVideoFrames);
        EXPECT_FALSE(forms().isPopUpFormExit("ads"));
        EXPECT_EQ(player().pendingRewardValue, coins);
        money().resetTempCoinNum();
        EXPECT_EQ(money().getCoin(), before + coins);
    }
    EXPECT_EQ(player().watchADCount(), 2);
    EXPECT_EQ(called(R"(trackEvent("space_ads", ""))"), 2);
}

TEST_F(VideoFormsTest, AVideoPaysTheIncomeOnceMore) {
    int told = 0;
    // The plain form stays open underneath as a listener and counts how often the payment is
    // announced.
    popUp("plain")->onRefresh("OfflineReward", [&] { ++told; });
    wingmen().offlineCoin = 2500;
    // The starting amount is captured once, so each check measures the gain since the start of the
    // test, not since the last video.
    const auto expectGain = [before = std::stoi(wingmen().wingmanCoin())](int gain) {
        EXPECT_EQ(wingmen().wingmanCoin(), std::to_string(before + gain));
    };

    open(kIncome);
    tap();
    frames(kVideoFrames);
    expectGain(2500);
    EXPECT_EQ(told, 1);

    // The form has gone when its video ends.
    open(kIncome);
    tap();
    // Sixty frames fall short of the waiting form's 72, so the offer's form is removed before the
    // video begins.
    frames(60);
    forms().removePopUpFormByName("offline");
    frames(60);
    // Still 2500 in total: the second video announces a refresh but adds no coins, and the watch
    // count stays at one.
    expectGain(2500);
    EXPECT_EQ(told, 2);
    EXPECT_EQ(player().watchADCount(), 1);
}

TEST_F(VideoFormsTest, AnInterstitialEarnsTheDayWhenNoVideoComes) {
    set("video", "none");
    open(kDay);
    // The wait before an interstitial may stand in lasts about 300 frames: after 295 the mark is
    // still there, after seven more the button has taken its place.
    frames(295);
    EXPECT_EQ(seen(), "no video");
    frames(7);
    EXPECT_EQ(seen(), "button");
    tap();
    frames(kVideoFrames);
    EXPECT_EQ(called("showFullAd"), 1);
    EXPECT_EQ(called("showRewardAd"), 0);
    EXPECT_TRUE(player().removeOneDayAD());
    EXPECT_FALSE(forms().isPopUpFormExit());
    EXPECT_EQ(player().watchADCount(), 1);
}

TEST_F(VideoFormsTest, ALaterInterstitialPaysForNothing) {
    set("video", "none");
    set("interstitial", "none");
    open(kDay);
    frames(305);
    tap();
    frames(kVideoFrames);
    // Reports the end of a different interstitial, after the tapped offer got none. If that offer
    // were still waiting, this would pay for it.
    ZokSDK::adclosedCallback_(1, "passlevel");
    frames(3);
    EXPECT_FALSE(player().removeOneDayAD());

    // Nor does one that was never reported turn the next video into an interstitial.
    set("interstitial", "ready");
    player().interstitialInsteadOfVideo = true;
    VideoOffer::play({kReviveVideo});
    frames(kVideoFrames);
    EXPECT_EQ(called("showFullAd"), 0);
}

TEST_F(VideoFormsTest, AnOfferCanBeWithdrawnAndRenewed) {
    open(kPlain);
    VideoOffer offer;
    // One control missing from the layout makes start() refuse, and it leaves the visibility of
    // the others untouched.
    EXPECT_FALSE(offer.start(form, {"bt1", "or1", "missing"}, {kMergeShopVideo}));
    EXPECT_EQ(seen(), "buttonno networkno video") << "as the layout has it";

    int taps = 0;
    // With whenTapped set, a tap runs the callback in place of the video, so the waiting form
    // "loading2" must not appear.
    offer.whenTapped = [&] { ++taps; };
    ASSERT_TRUE(offer.start(form, kPlain.controls, {kMergeShopVideo}));
    tap();
    frames(2);
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(forms().isPopUpFormExit("loading2"));

    // While withdrawn, the offer shows neither button nor mark, whatever the host reports. renew()
    // brings back the current state at once, without a frame in between.
    offer.withdraw();
    ZokSDK::onADLoaded_Globle_(1);
    change("network", "off");
    EXPECT_EQ(seen(), "");
    offer.renew();
    EXPECT_EQ(seen(), "no network");
    change("network", "on");
    EXPECT_EQ(seen(), "button");
}

}  // namespace
