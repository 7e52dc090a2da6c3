/*
 * Checks the application object: how launch fits the design of 480 by 854 to a screen, what going
 * to the background and back does to frames and sounds, and what the live rooms are told before
 * and after the player's consent. The results are read from shared objects such as GlobleConfig,
 * uiData and player(), which keep their values between the steps of a test.
 */
#include "core/startup/GameApplication.h"
#include "core/startup/scene/PreloadScene.h"
#include "engine/draw/View.h"
#include "engine/service/Audio.h"
#include "engine/service/SoundRecorder.h"
#include "extension/io/uiData.h"
#include "player/GameData.h"
#include "tests/support/HostedScene.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Sounds.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace {

class GameApplicationTest : public LiveScene {};

TEST_F(GameApplicationTest, FitsTheDesignToTheScreen) {
    const cc::GlobleConfig& config = the<cc::GlobleConfig>();
    struct Case {
        Size screen, shown;
        int roomAbove, roomBeside;
    };
    // The width stays 480 and a taller screen adds height: 2340 * 480 / 1080 = 1040, and 1040 -
    // 854 = 186 is the room above. A wider screen keeps the design and has room beside it: 1536 *
    // 854 / 2048 is about 640, less 480 is 160.
    const Case cases[] = {
        {{1080, 2340}, {480, 1040}, 186, 0},
        {{1080, 1920}, {480, 854}, 0, 0},
        {{1536, 2048}, {480, 854}, 0, 160},
        {{480, 854}, {480, 854}, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.screen.height);
        engine::View view("test", c.screen);
        Director::get().setView(&view);
        EXPECT_TRUE(zok::GameApplication().launch());
        EXPECT_EQ(view.getDesignResolution(), c.shown);
        EXPECT_EQ(config.designSize, Size(480, 854));
        EXPECT_EQ(config.designResolutionSize, c.shown);
        EXPECT_EQ(config.halfDesignResolutionSize, Size(240, c.shown.height / 2));
        EXPECT_EQ(forms().getScreenScale(), Vec2(1, c.shown.height / 854));
        EXPECT_EQ(uiData::mobileOffY, c.roomAbove);
        EXPECT_EQ(uiData::mobileOffX, c.roomBeside);
        EXPECT_EQ(uiData::mobile_NeedRightUI, c.shown.height == 854);
        // The view ends with this turn of the loop, so the director must let go of it first.
        Director::get().setView(nullptr);
    }
}

TEST_F(GameApplicationTest, StandsStillInTheBackground) {
    const TempFolder folder;
    const engine::SoundRecorder recorder;
    Audio::get().play(makeSound(folder.file("music.wav"), 1), true);
    int frame = 0;
    scene->schedule("count", [&](float) { ++frame; });
    {
        // The block ends the application before the last check, which is about its destructor.
        zok::GameApplication game;
        // The order matters: the frames in the background must add nothing, so that the count is
        // exactly 3 after the return.
        for (const bool away : {true, false}) {
            away ? game.enterBackground() : game.enterForeground();
            frames(3);
            EXPECT_EQ(frame, away ? 0 : 3);
            EXPECT_EQ(recorder.sounds()[0].paused, away);
        }
    }
    EXPECT_FALSE(recorder.sounds()[0].playing) << "the application ends all sounds";
}

using FirstLaunch = HostedScene;

// It asks for the player's consent, and the preload comes only then.
TEST_F(FirstLaunch, KeepsLiveRoomsOpenThatAreReadyBeforeThePreload) {
    const zok::GameApplication game;
    const engine::JavaMethod ready("com/p2p/chat/core/ChatRoomKodo", "onInit");
    // A code other than kSuccess must not open the rooms.
    ready.call({5});
    frames();
    EXPECT_FALSE(player().livePvp);
    ready.call({ChatSDK::kSuccess});
    frames();
    Director::get().replaceScene(zok::PreloadScene::create());
    // The preload runs to its end here, so the check shows that it does not reset livePvp.
    frames(1 + 12);
    EXPECT_TRUE(player().livePvp);
}

TEST_F(FirstLaunch, TellsTheRoomsNothingBeforeThePlayerHasAgreed) {
    zok::GameApplication game;
    // Set first, so that only the missing consent can hold the call back.
    player().livePvp = true;
    // As when he reads the page about privacy.
    ZokSDK::isInit_ = false;
    game.enterBackground();
    EXPECT_EQ(called("setCloudData"), 0);
    ZokSDK::isInit_ = true;
    game.enterBackground();
    EXPECT_EQ(called("setCloudData"), 1);
}

}  // namespace
