/*
 * Checks the game states and the scenes behind them: which form each shows, how the loading scene
 * cleans up and leads on, what happens to a fee that was taken, and what the back key does. The
 * constructor loads the layouts and registers the scenes, then enter() or enterToNextScene()
 * changes the scene and frames() lets the change finish. The managers are shared objects that
 * outlive a test, so some tests put back what they set.
 */
#include <gmock/gmock.h>

#include "Static/PoolManager.h"
#include "core/GameState.h"
#include "core/startup/RuntimeConfigManager.h"
#include "core/startup/scene/GameScene.h"
#include "core/startup/scene/LoadingScene.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/input/EventDispatcher.h"
#include "game/bullet/SpecialBullet.h"
#include "game/uiform/front/FormLoadingUI.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/GameStateManager.h"

using engine::LogCapture;

namespace {

template <class SceneClass>
SceneClass* running() {
    // Null if another kind of scene is running, so it also serves as a check of the type.
    return dynamic_cast<SceneClass*>(Director::get().getRunningScene());
}

class ScenesTest : public LiveScene {
protected:
    ScenesTest() {
        // The scenes look up their forms by name, so the layouts have to be loaded before a state
        // is entered.
        Layouts layouts;
        for (const char* form : {"cover", "interface", "battle_ui", "loading", "pause", "help"}) {
            layouts.form(form);
        }
        layouts.load();
        zok::RuntimeConfigManager::getInstance().registerScenes();
    }

    // As if the scene were made anew for each state.
    void enter(zok::GameState state) {
        EXPECT_TRUE(states.setGameState(state, false, nullptr));
        // Long enough for the change of scenes to end, which the next line makes sure of.
        frames(62);
        EXPECT_FALSE(Director::get().isInTransition());
    }
    // How often the host was asked to quit, which is missing here.
    static int press(int key) {
        const LogCapture log;
        Director::get().getEventDispatcher()->dispatchKey(key, false);
        frames(2);
        // Quitting calls a Java method that cannot be found in a test. Each try logs this error
        // once, so counting the errors counts the requests.
        return log.count("error to get methodInfo");
    }

    cc::GameStateManager& states = cc::GameStateManager::getInstance();
    cc::UIManager& ui = forms();
};

TEST_F(ScenesTest, AnUnknownStateChangesNothing) {
    // 100 is registered but makes no scene, while 0 and 99 have no entry. All three must be
    // refused.
    states.regiterGameState(100, [] { return nullptr; });
    for (const int state : {0, 99, 100}) {
        EXPECT_FALSE(states.setGameState(state, false, nullptr)) << state;
    }
    // A scene set by mistake would only come in with the next frames.
    frames();
    EXPECT_EQ(running<Scene>(), scene.get());
}

TEST_F(ScenesTest, EachShowsItsForm) {
    const std::pair<zok::GameState, const char*> cases[] = {{zok::kCoverState, "cover"},
                                                            {zok::kMainMenuState, "interface"},
                                                            {zok::kGameState, "battle_ui"},
                                                            {zok::kLoadingState, "loading"}};
    for (const auto& [state, form] : cases) {
        enter(state);
        ASSERT_TRUE(ui.getRunningForm(0)) << form;
        EXPECT_EQ(ui.getRunningForm(0)->getFormName(), form);
    }
}

TEST_F(ScenesTest, TheLoadingSceneLeadsOn) {
    auto& config = zok::RuntimeConfigManager::getInstance();
    std::string order;
    config.enterToNextScene([&] { order += "a"; });
    frames(47);
    EXPECT_TRUE(running<zok::LoadingScene>());
    // The loading scene is already there but must not lead on yet; the callback comes within the
    // next three frames.
    EXPECT_EQ(order, "");
    frames(3);
    EXPECT_EQ(order, "a");
    // Asked for while a loading scene is still running. Only the new callback may run, so the
    // order ends as "ab" and not "aab".
    config.enterToNextScene([&] {
        order += "b";
        states.setGameState(zok::kGameState, false, nullptr);
    });
    frames(50);
    EXPECT_EQ(order, "ab");
    EXPECT_TRUE(running<zok::GameScene>());

    // With no callback there is nowhere to go, and the loading scene stays.
    config.enterToNextScene(nullptr);
    frames(60);
    EXPECT_TRUE(running<zok::LoadingScene>());
}

// On a slow phone, too, where its last work would fall into the battle that fades in.
TEST_F(ScenesTest, TheLoadingSceneHasCleanedUpWhenItLeadsOn) {
    zok::RuntimeConfigManager::getInstance().registerUI<zok::FormLoadingUI>("loading");
    the<zok::BulletPoolManager>().registerCreateFunction(zok::SpecialBullet::create,
                                                         zok::Bullet::kSpecial);
    auto& pools = the<zok::BulletPoolManager>();
    // A reference to the pool's own list, so it shows the bullets in use at the time of each
    // check.
    const auto& flying = pools.getPool(zok::Bullet::kSpecial).getInUse();
    // Left in use on purpose, as if a battle had ended with a bullet in the air.
    pools.getBullet(zok::Bullet::kSpecial);
    zok::Bullet* shot = nullptr;
    zok::RuntimeConfigManager::getInstance().enterToNextScene([&] {
        EXPECT_THAT(flying, testing::IsEmpty());
        // Stands for the first shot of the new battle. If the loading scene still cleaned up after
        // this call, the shot would go back to the pool and the last check would fail.
        shot = pools.getBullet(zok::Bullet::kSpecial);
    });
    // Steps of a thirtieth make half as many frames in the same time, so work spread over frames
    // ends later.
    for (int frame = 0; frame < 60; ++frame) Director::get().step(1 / 30.0f);
    EXPECT_THAT(flying, testing::ElementsAre(shot));
}

TEST_F(ScenesTest, AMenuGivesBackWhatABattleWouldHaveTaken) {
    for (const auto state : {zok::kCoverState, zok::kMainMenuState}) {
        money().plusCoin(500);
        const int coins = money().getCoin();
        // The fee leaves the purse at once but is only held; entering a menu, where no battle can
        // use it, pays it back.
        zok::escrow().takeFee(300);
        EXPECT_EQ(money().getCoin(), coins - 300);
        enter(state);
        EXPECT_EQ(money().getCoin(), coins);
    }
}

TEST_F(ScenesTest, TheBackKeyAsksToQuitOutsideTheBattle) {
    for (const auto state : {zok::kCoverState, zok::kMainMenuState}) {
        enter(state);
        EXPECT_EQ(press(engine::key::kBack), 1);
        EXPECT_EQ(press(engine::key::kMenuBack), 1);
        // Another key must do nothing, which shows that the count is not raised by just any key.
        EXPECT_EQ(press(engine::key::kBomb), 0);
        ui.popUpFormByName("help", false);
        // With a form popped up, the back key must not ask to quit.
        EXPECT_EQ(press(engine::key::kBack), 0);
        ui.removePopUpForm();
        // While a form is moving out the key is ignored; the flag is shared, so it is reset for
        // the next state.
        player().isUIOutActionRunning = true;
        EXPECT_EQ(press(engine::key::kBack), 0);
        player().isUIOutActionRunning = false;
    }
}

TEST_F(ScenesTest, TheBackKeyPausesABattle) {
    // A fixed time lets pauseStartTime be compared exactly. The clock is shared, so the real time
    // is put back at the end.
    engine::Clock::set(1700000000);
    enter(zok::kGameState);
    player().gameMode = GameData::kPvpMode;
    press(engine::key::kBack);
    EXPECT_FALSE(ui.isPopUpFormExit()) << "the others would not wait";

    player().gameMode = GameData::kEndlessMode;
    // The second press comes while the pause form is open and must not open another, so removing
    // one leaves none.
    for (int i = 0; i < 2; ++i) press(engine::key::kBack);
    EXPECT_EQ(player().pauseStartTime, 1700000000);
    ui.removePopUpFormByName("pause");
    EXPECT_FALSE(ui.isPopUpFormExit()) << "there was one";
    engine::Clock::useSystemTime();
}

}  // namespace
