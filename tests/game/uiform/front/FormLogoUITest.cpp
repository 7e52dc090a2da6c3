/*
 * Plays the logo form against a list of files and counts the frames until it hands over to a game
 * state. The constructor registers callbacks that note which state was entered, show() writes the
 * list and opens the form, and the tests then step it with frames(). The form also decides where a
 * new player goes, recounts his stars and brings payments that were reported before it ran. Those
 * are sent in through the Java methods and read back as waiting jewels.
 */
#include "core/GameState.h"
#include "core/ResourcePManager.h"
#include "core/startup/RuntimeConfigManager.h"
#include "engine/service/KeyValueStore.h"
#include "platform/abManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/HostedScene.h"
#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "tests/support/LoadedPlayer.h"
#include "tools/assetc/base/Text.h"
#include "zokCore/component/GameStateManager.h"
#include "zokCore/component/ui/UILabelBase.h"

namespace {

class FormLogoUITest : public LiveScene {
protected:
    FormLogoUITest() {
        for (const int state : {zok::kCoverState, zok::kGameState}) {
            cc::GameStateManager::getInstance().regiterGameState(state, [this, state] {
                shown = state;
                return Scene::create();
            });
        }
        zok::RuntimeConfigManager::getInstance().registerUI();
        Layouts().form("logo").add("tb1", "label", {200, 700, 80, 40}).set("text", "-").load();
    }

    // With a list of so many files.
    void show(int resources) {
        std::string list;
        // The entries share one name and are parted by commas, so 2 gives "x","x" and 0 leaves an
        // empty list.
        for (int i = 0; i < resources; ++i) list += (i > 0 ? ",\"x\"" : "\"x\"");
        const TempFolder folder;
        assetc::writeText(folder.file("list.json"), "{\"music\": [" + list + "]}");
        the<ResourcePManager>().loadResourceConfig(folder.file("list.json").c_str());
        ui.initUISystem(scene.get());
        ui.runWithFormByName("logo", 0);
        label = ui.getRunningForm(0)->findChildByName<cc::UILabelBase*>("tb1");
    }

    cc::UIManager& ui = forms();
    cc::UILabelBase* label = nullptr;
    int shown = 0;  // the state of the game
};

TEST_F(FormLogoUITest, CountsWhatItLoadsAndLeadsOnToTheTitle) {
    player().setHasShowTeachUI();
    show(4);
    // One file of four is worth 25, and the label shows one more: 26, 51, 76. The fourth frame
    // leaves the number as it is.
    for (const char* percent : {"26%", "51%", "76%", "76%"}) {
        frames();
        EXPECT_EQ(label->getString(), percent);
    }
    frames(17);
    EXPECT_EQ(shown, 0);
    frames(2);
    EXPECT_EQ(shown, zok::kCoverState);
    EXPECT_FALSE(label->isVisible());
}

TEST_F(FormLogoUITest, ANewPlayerGoesStraightIntoTheFirstBattle) {
    remoteSwitches().hero_mode = false;
    // Both marks are set beforehand, so the form has to take them back when the switch is off.
    player().setIsHeroMode(true);
    player().heroModeActive = true;
    show(0);
    frames(1 + 89);
    EXPECT_EQ(shown, 0);
    frames(2);
    EXPECT_EQ(shown, zok::kGameState);
    EXPECT_FALSE(player().isHeroMode());
    EXPECT_FALSE(player().heroModeActive);
    EXPECT_EQ(player().battleLifeCount, 1);
    EXPECT_FALSE(player().oneInterstitialFlag);
}

TEST_F(FormLogoUITest, ThePublisherCanSendANewPlayerOnToTheHeroMap) {
    remoteSwitches().hero_mode = true;
    show(0);
    frames(92);
    EXPECT_EQ(shown, zok::kGameState);
    EXPECT_TRUE(player().isHeroMode());
    EXPECT_TRUE(player().heroModeActive);
    EXPECT_EQ(player().battleLifeCount, 0);
}

TEST_F(FormLogoUITest, CountsTheStarsOfTheLevelsBehindThePlayer) {
    money().plusStars(100);
    player().setTopLevel(5);
    show(0);
    // Four levels lie behind level 5, at three stars each, which makes 12. The 100 from before are
    // replaced and not added to.
    EXPECT_EQ(money().stars(), 12);
    EXPECT_EQ(engine::KeyValueStore::get().getInt("star", 0), 12);
}

// The store reports what was paid while the game was not running.
class EarlyPaymentsTest : public HostedScene {
protected:
    EarlyPaymentsTest() {
        loadPlayerWithTables();
        zok::RuntimeConfigManager::getInstance().registerUI();
        Layouts().form("logo").load();
        forms().initUISystem(scene.get());
        ZokSDK::isInit_ = false;
    }

    void report(const char* number) {
        engine::JavaMethod("com/android/client/Kodo", "pn").call({8, number});
        engine::JavaMethod("com/android/client/Kodo", "pr").call({8, 0});
        frames();
    }
    // Of 200 jewels each.
    static int paid() { return money().getTempJewelNum() / 200; }
};

TEST_F(EarlyPaymentsTest, BringTheirGoodsOnceWithTheLogo) {
    report("a");
    // The game is killed, which has brought nothing yet.
    ZokSDK::earlyPayments_.clear();
    // Payments are told apart by their number: a comes twice here but counts once, so a and b make
    // 2. In the later round b and a are known already, and only c adds one.
    for (const char* number : {"a", "b", "a"}) report(number);
    EXPECT_EQ(paid(), 0);
    forms().runWithFormByName("logo", 0);
    EXPECT_EQ(paid(), 2);
    for (const char* number : {"b", "c", "a"}) report(number);
    EXPECT_EQ(paid(), 3);
}

}  // namespace
