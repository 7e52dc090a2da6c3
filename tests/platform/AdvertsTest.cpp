/*
 * Exercises the code around adverts, remote switches and level reports, with a host whose calls
 * can be counted. Rewards pass through callbacks to the open form, where the tests note their
 * names in one shared list. The form has to be loaded, the form system set up and the callbacks
 * installed before a test pops anything up, which the fixture does. Switches and reports are
 * checked by what is read from a file and what reaches a local server.
 */
#include "engine/service/Settings.h"
#include "platform/ADs.h"
#include "platform/DcUtil.h"
#include "platform/abManager.h"
#include "platform/videoADManager.h"
#include "player/GameData.h"
#include "tests/support/CannedServer.h"
#include "tests/support/HostedScene.h"
#include "tests/support/Layouts.h"
#include "tools/assetc/base/Text.h"
#include "zokCore/component/ui/UICustomBase.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

class AdvertsTest : public HostedScene {
protected:
    AdvertsTest() {
        Layouts().form("shop").load();
        forms().initUISystem(scene.get());
        videoADManager::installCallbacks();
    }

    void listenTo(cc::UIBase* form, const std::string& name) {
        // The callback runs long after this call has returned, so it takes its own copy of the
        // name.
        form->onRefresh(name, [this, name] { heard.push_back(name); });
    }

    std::vector<std::string> heard;
};

TEST_F(AdvertsTest, EachVideoPaysItsOwnKind) {
    cc::UIBase* shop = popUp("shop");
    for (const char* name : {"RewardAD_Gift", "RewardAD_JewelAD", "RewardAD_freeNormalBox"})
        listenTo(shop, name);
    for (const int kind : {21, 22, 6, -1, 17}) ADs::showReward_AD(MovieType(kind));
    // The rewards need some frames to reach the form. Of the five videos, three bring a name that
    // it listens for, each once.
    frames(65);
    EXPECT_THAT(heard, ElementsAre("RewardAD_freeNormalBox", "RewardAD_Gift", "RewardAD_JewelAD"));
    EXPECT_EQ(called("trackEvent"), 1);
    EXPECT_EQ(called(R"(trackEvent("shop20times_ads", ""))"), 1);
}

TEST_F(AdvertsTest, AnInterstitialPaysOnlyInThePlaceOfAVideoAndOnlyOnce) {
    listenTo(popUp("shop"), "RewardAD_coinRain");
    player().pendingVideoKind = kCoinRainVideo;
    // Returns how many rewards have been heard in total, so the last two calls both giving 1 means
    // that the second paid nothing.
    const auto close = [&](int kind) {
        ZokSDK::adclosedCallback_(kind, "passlevel");
        frames(2);
        return heard.size();
    };
    EXPECT_EQ(close(1), 0u);
    player().interstitialInsteadOfVideo = true;
    EXPECT_EQ(close(2), 0u);
    EXPECT_EQ(close(1), 1u);
    EXPECT_EQ(close(1), 1u);
}

TEST_F(AdvertsTest, ShieldsLastTheirTime) {
    cc::UIBase* button = popUp("shop");
    for (const auto& [shield, length] :
         {std::pair{&ADs::shieldVideoButton, 96}, {&ADs::shieldPayButton, 30}}) {
        // A null button has to be accepted without effect.
        shield(nullptr);
        shield(button);
        // Looks two frames before the end and two after it: a lock of 96 frames still holds at 94
        // and is gone at 98.
        frames(length - 2);
        EXPECT_FALSE(button->getEnableUserTouch());
        frames(4);
        EXPECT_TRUE(button->getEnableUserTouch());
    }
}

TEST_F(AdvertsTest, FormsTakeTheRoomOfAMissingNotch) {
    cc::UIBase* form = popUp("shop");
    form->setDesignPosition({5, 100});
    ADs::fullScreenUI(form);
    EXPECT_EQ(form->getPosition(), Vec2(5, 130));
    // With this state the form stays at 130: it is neither raised by another 30 nor put back to
    // its design height of 100.
    ZokSDK::notchState_ = 1;
    ADs::fullScreenUI(form);
    EXPECT_EQ(form->getPosition(), Vec2(5, 130));
}

TEST_F(AdvertsTest, RemoteSwitchesComeFromTheHost) {
    const auto load = [&](const std::string& values) {
        std::filesystem::create_directories(folder.file("raw"));
        assetc::writeText(folder.file("raw/default.json"), "{\"remoteconfig\": {" + values + "}}");
        // The host is started anew after the file is written, and only then are the switches
        // loaded, so that they see the new values.
        stop();
        engine::JavaMethod("quorva/host/Host", "start")
            .call({folder.file(""), folder.file(""), true});
        remoteSwitches().load();
    };
    const abManager& switches = remoteSwitches();
    load(R"("inter_start_level": 8, "close_2nd_page": true, "levelConfigNum": 4,
            "level_1": "4/5", "level_2": "", "level_3": "6", "level_5": "9")");
    EXPECT_EQ(switches.inter_start_level, 8);
    EXPECT_TRUE(switches.close_2nd_page);
    EXPECT_EQ(switches.inter_interval, 0) << "unknown to the host";
    EXPECT_FALSE(switches.hero_mode);
    // levelConfigNum is 4, so level_5 is not read. The empty level_2 and the absent level_4 get no
    // entry.
    EXPECT_THAT(switches.levelConfigs, ElementsAre(Pair(1, "4/5"), Pair(3, "6")));

    // Loading again adds to the level texts without replacing or removing any: level_1 keeps
    // "4/5", level_2 gets in because it had no entry, and level_3 stays although the number is now
    // 2.
    load(R"("inter_start_level": 2, "levelConfigNum": 2, "level_1": "7", "level_2": "8")");
    EXPECT_EQ(switches.inter_start_level, 2);
    EXPECT_THAT(switches.levelConfigs, ElementsAre(Pair(1, "4/5"), Pair(2, "8"), Pair(3, "6")))
        << "the first text stays";
}

TEST_F(AdvertsTest, LevelsAreReportedWithTheirOutcome) {
    CannedServer server;
    engine::changeSetting("statisticsService", server.address());
    stop();
    // Written between stop and start, so that the host finds this state when it comes up.
    folder.write("host-state.json", R"({"client":"c1","installation":"{}"})");
    start();
    DcUtil::failLevel(11, 90);
    frames();
    EXPECT_THAT(server.take(), ElementsAre()) << "the host does not tell who plays";

    // An "&" would split the fields of the request, so it has to arrive as %26.
    DcUtil::uid = "a&b";
    DcUtil::failLevel(12, 95);
    DcUtil::finishLevel(1003, 40);
    frames();
    const std::string head =
        "POST /api/Dot/LevelCountUseLevelInfo "
        "&appid=7222&uid=a%26b&version=1.0.0&sub_version=&levelInfo=";
    const std::string tail = R"(,"videoRetry":0,"costRetry":0,"payRetry":0}])";
    // A failed level is sent with levelState 0 and a finished one with 1, in the order of the
    // calls. The report made without a uid is not sent later.
    EXPECT_THAT(server.take(),
                ElementsAre(head + R"([{"levelId":12,"levelState":0,"durTime":95)" + tail,
                            head + R"([{"levelId":1003,"levelState":1,"durTime":40)" + tail));
    EXPECT_EQ(called("getConfig"), 3);
}

}  // namespace
