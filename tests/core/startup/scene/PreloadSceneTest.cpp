/*
 * Runs the preload scene and checks what it leaves behind: the SDK started, old match records
 * cleared, and language, music and sound taken from the store. Each test fills the store first and
 * then calls preload(), since the scene reads it while it runs. The last checks of each test look
 * at the shared state or at the scene that follows.
 */
#include <cstdlib>

#include "core/SoundManager.h"
#include "core/startup/scene/LogoScene.h"
#include "core/startup/scene/PreloadScene.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "player/GameData.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/ui/UILabelTTF.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

class PreloadSceneTest : public LiveScene {
protected:
    // To the end of its steps.
    static void preload() {
        Director::get().replaceScene(zok::PreloadScene::create());
        // The new scene comes in with a frame, not with the call above, hence the one extra.
        frames(1 + 12);
    }

    KeyValueStore& store = KeyValueStore::get();
};

TEST_F(PreloadSceneTest, LeadsToTheLogo) {
    preload();
    EXPECT_TRUE(ZokSDK::isInit_);
    // The logo must not come early: after 29 frames no change has begun, and two more bring it.
    frames(29);
    EXPECT_FALSE(Director::get().isInTransition());
    frames(2);
    EXPECT_TRUE(dynamic_cast<zok::LogoScene*>(Director::get().getRunningScene()));
}

TEST_F(PreloadSceneTest, ForgetsMatchesUnderTheFirstRulesOnce) {
    // A stored version of 0 marks the records as old, so the wins and rewards set below must go.
    store.setInt("pvpversion", 0);
    store.setInt("pvpstar", 6);
    store.setInt("pvpwincount", 4);
    store.setString("getrankreward", "0000011");
    preload();
    EXPECT_EQ(rankedPvp().pvpWinCount(), 0);
    EXPECT_EQ(rankedPvp().pvpRank(), 2);
    EXPECT_FALSE(rankedPvp().rankRewardBits(1));

    // Wins made after the clearing must survive the next preload, or each start would wipe them.
    rankedPvp().setPvpWinCount(3);
    preload();
    EXPECT_EQ(rankedPvp().pvpWinCount(), 3);
}

TEST_F(PreloadSceneTest, TakesOverThePlayersSettings) {
    struct Case {
        const char *device, *saved, *language;
        bool music, sound;
    };
    // A saved language wins over the device, but an unknown one such as "x" counts as none. A
    // device language without a translation, here French, falls back to English. The switches go
    // through all four pairs, so that one cannot pass for the other.
    const Case cases[] = {
        {"ko_KR.UTF-8", "", "kr", true, false},
        {"zh_CN.UTF-8", "x", "cn", false, true},
        {"fr_FR.UTF-8", "", "en", true, true},
        {"ko_KR.UTF-8", "jp", "jp", false, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.language);
        // The 1 overwrites the value left by the case before.
        setenv("LC_ALL", c.device, 1);
        store.setString("setlanguage", c.saved);
        store.setBool("musicswitch", c.music);
        store.setBool("soundswitch", c.sound);
        preload();
        EXPECT_EQ(player().language(), c.language);
        EXPECT_EQ(store.getString("setlanguage", ""), c.language) << "it holds from now on";
        EXPECT_EQ(cc::UILabelTTF::globalUseSystemFont, c.language != std::string("en"));
        EXPECT_EQ(SoundManager::isMusicCanPlay(), c.music);
        EXPECT_EQ(SoundManager::isSoundCanPlay(), c.sound);
    }
}

}  // namespace
