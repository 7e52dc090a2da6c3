/*
 * Checks the short loading scene before an advert and the rules for when it comes. The host counts
 * the calls that would show an advert, and the callback counts how often the game has gone on.
 * Whether a scene comes depends on the level, the remaining cool-down, the remote switches and the
 * advert's readiness, which the tests set beforehand. Whatever the decision, the callback must run
 * once, or the game would stand still.
 */
#include "engine/text/Label.h"
#include "extension/io/uiData.h"
#include "layers/LayerAdLoading.h"
#include "platform/abManager.h"
#include "player/GameData.h"
#include "tests/support/HostedScene.h"
#include "tests/support/KitLayouts.h"
#include "tests/support/LanguageFiles.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/editorData/ActionCommands.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"

namespace {

constexpr const char* kShown = R"(showFullAd("passlevel"))";

class LayerAdLoadingTest : public HostedScene {
protected:
    // Its animation has 30 frames.
    void addLayout() { layouts.add("wqui/ui_ad_loading/Scene_AD_Loading.csb"); }

    KitLayouts layouts;
    int wentOn = 0;
    const std::function<void()> next = [this] { ++wentOn; };
};

TEST_F(LayerAdLoadingTest, PlaysThenShowsTheAdvertThenGoesOn) {
    addLayout();
    LayerAdLoading::afterInterstitial(5, next);
    ASSERT_EQ(scene->getChildrenCount(), 1u);
    EXPECT_EQ(scene->getChildren().front()->getLocalZOrder(), 9999);
    // The 30 frames of the animation come first, then the advert is asked for, and only some
    // frames later the game goes on.
    frames(29);
    EXPECT_EQ(called(kShown), 0);
    frames(3);
    EXPECT_EQ(called(kShown), 1);
    EXPECT_EQ(wentOn, 0);
    frames(5);
    EXPECT_EQ(wentOn, 1);
    EXPECT_EQ(scene->getChildrenCount(), 0u);
}

TEST_F(LayerAdLoadingTest, SpeaksThePlayersLanguage) {
    // The language files have to exist before the manager reads them in the next line.
    const LanguageFiles languages;
    the<cc::MultiLanguageManager>().initWithFile("i18n/i18n.bin");
    the<cc::MultiLanguageManager>().changeLanguageByTag("cn");
    KitLayouts labelled;
    labelled.add("wqui/ui_ad_loading/Scene_AD_Loading.csb",
                 R"(, {"type": "label", "name": "Text", "text": "Start"})");
    LayerAdLoading::afterInterstitial(5, next);
    // The first child of the scene is the loading layer, and its first child is the root of the
    // layout.
    const Node& root = *scene->getChildren().front()->getChildren().front();
    EXPECT_EQ(dynamic_cast<engine::Label&>(*root.getChildByName("Text")).getString(), "开始");
}

TEST_F(LayerAdLoadingTest, ComesOnlyLateEnoughAndSeldomEnough) {
    remoteSwitches().inter_start_level = 7;
    remoteSwitches().inter_interval = 45;
    // This holds for all the cases, and still the second one shows an advert.
    player().setRemoveOneDayAD(true);
    const struct {
        int level, coolDown;
        const char* interstitial;
        bool comes;
        // Level 6 is too low, while 7 is just enough and starts the cool-down of 45. A remaining 1
        // still blocks. With no advert ready nothing comes, yet the cool-down starts all the same.
        int coolDownAfter;
    } cases[] = {{6, 0, "ready", false, 0},
                 {7, 0, "ready", true, 45},
                 {9, 1, "ready", false, 1},
                 {9, 0, "none", false, 45}};
    // The game goes on even without the layout.
    for (const auto& each : cases) {
        SCOPED_TRACE(testing::Message() << each.level << ' ' << each.coolDown);
        set("interstitial", each.interstitial);
        uiData::inter_intervalTime = each.coolDown;
        wentOn = 0;
        LayerAdLoading::afterInterstitial(each.level, next);
        // If no advert comes, the callback has already run within the call; otherwise it takes a
        // few frames.
        EXPECT_EQ(wentOn, each.comes ? 0 : 1);
        EXPECT_EQ(uiData::inter_intervalTime, each.coolDownAfter);
        frames(10);
        EXPECT_EQ(wentOn, 1);
    }
    EXPECT_EQ(called(kShown), 1);
}

TEST_F(LayerAdLoadingTest, LeavingAPageShowsOneOnlyWhenThePublisherWants) {
    addLayout();
    LayerAdLoading::ShowAdLoadingSecondAction(true, next);
    frames(40);
    // None of the three is negative, so a sum of 0 means that nothing at all has happened.
    EXPECT_EQ(wentOn + called(kShown) + uiData::inter_intervalTime, 0);

    remoteSwitches().close_2nd_page = true;
    for (int page = 0; page < 2; ++page) {
        // The command is given twice, but the count stays at 1: the second page brings no further
        // advert.
        cc::findActionCommand(64)(scene.get(), cc::ActionValues(cc::ActionData{}));
        frames(40);
        EXPECT_EQ(called(kShown), 1);
    }
}

}  // namespace
