/*
 * Plays whole battles through the game layer and checks when one begins, stands still, goes on, is
 * decided and is stored. A test starts a sortie, brings about an event such as a hit, a closed
 * form or a lost focus, lets frames pass and then looks at the clock, the forms asked for and the
 * player's data. Layer, clock, forms and player are shared through global accessors, and player
 * data outlives a single battle, so the order of rounds within a loop often matters. Times are
 * counted in frames, sixty to the second unless a test slows the clock down.
 */
#include "Static/PoolManager.h"
#include "core/startup/scene/LoadingScene.h"
#include "engine/base/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/input/EventDispatcher.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/skeleton/Skeleton.h"
#include "fightServer/PVEDataManager.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/stage/Scene.h"
#include "game/stage/script/ScriptRunner.h"
#include "nodes/models/AttackManager.h"
#include "platform/ADs.h"
#include "player/ECOManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Shot.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"

using namespace zok;

namespace {

class GameLayerTest : public Battle {
protected:
    using Battle::Battle;

    static bool hudTakesTouches() { return forms().getRunningForm(0)->isTouchEnable(); }
    // Lets one frame pass to find out, so a call also moves a running battle on by that frame.
    static bool stageScrolls() {
        const Vec2 before = layer().getScene()->getPosition();
        frames();
        return layer().getScene()->getPosition() != before;
    }
    // As the pause form does it when it opens.
    static void pauseByForm() {
        // Calls off a countdown that may still be running from an earlier pause; otherwise it
        // would resume the clock under the open form.
        layer().removePauseTime();
        battleClock().pauseAllGameAction();
    }
};

class FirstBattleTest : public GameLayerTest {
protected:
    // With false the early levels still have their lessons to give, which the tests of this
    // fixture rely on.
    FirstBattleTest() : GameLayerTest(false) {}
};

TEST_F(FirstBattleTest, WaitsUntilTheLessonIsClosed) {
    start(Sortie::level(1));
    frames(60);
    ASSERT_TRUE(forms().isPopUpFormExit("teach"));
    // Neither plane nor stage may exist while the lesson is open; both appear within two frames of
    // its closing.
    EXPECT_FALSE(layer().getPlayer() || layer().getScene());

    forms().removePopUpForm();
    frames(2);
    EXPECT_TRUE(layer().getPlayer() && stageScrolls());
    EXPECT_FALSE(layer().hud().control("bt1")->isVisible());
}

TEST_F(FirstBattleTest, DoesNotBeginWhileItsSceneGoes) {
    start(Sortie::level(1));
    // Serves as a marker: making a plane would overwrite the -1. The scene is left right after the
    // start, before the battle gets its turn.
    player().curPowerWave = -1;
    leaveBattle();
    EXPECT_EQ(player().curPowerWave, -1) << "no plane was made";
    EXPECT_FALSE(GameLayer::getCurrent());
}

TEST_F(FirstBattleTest, ALevelWithALessonHasNoPauseAndNoLimit) {
    // Pairs a level with the number under which its lesson is stored as taught; the two differ, as
    // in level 2 and lesson 7.
    for (const auto& [level, tutorial] : {std::pair{2, 7}, {3, 11}, {4, 1}}) {
        for (const bool lesson : {true, false}) {
            start(Sortie::level(level));
            EXPECT_EQ(layer().hud().control("bt1")->isVisible(), !lesson) << level;
            EXPECT_EQ(player().flyingTrialPlane, lesson) << level;
            // Prepares the second round: the same level is started again, now without its lesson,
            // so the pause button is back and no trial plane flies.
            player().setIsLevelTeached(tutorial);
        }
    }
}

// Fire levels count from 0 and limits from 1, so limit 3 allows level 2 at most. A level begins at
// 2; the prop adds one if the limit leaves room, and so does rank 4. In an endless run both add up
// to 4, and a boss battle begins at its limit, 7 - 1 = 6.
TEST_F(GameLayerTest, TheFireLevelAtTheStart) {
    struct Case {
        Sortie sortie;
        int limit;
        bool prop;
        int rank, level;
    };
    for (const Case& c :
         {Case{Sortie::level(5), 3, true, 3, 2}, Case{Sortie::level(5), 4, true, 3, 3},
          Case{Sortie::level(5), 4, false, 4, 3}, Case{Sortie::endless(), 6, true, 4, 4},
          Case{Sortie::boss(0), 7, true, 4, 6}}) {
        // The limit belongs to plane 2, the one that the sortie is flown with.
        player().setLevelLimit(2, c.limit);
        player().setPropType(GameData::kPowerProp, c.prop);
        rankedPvp().pvpRank = c.rank;
        start(c.sortie.with(2));
        EXPECT_EQ(plane().getPlaneId(), 2);
        EXPECT_EQ(plane().getFireLevel(), c.level) << c.limit << " " << c.rank;
    }
}

TEST_F(GameLayerTest, TheFieldIsClearedWhenWhatIsPendingIsABoss) {
    start(Sortie::boss(0));
    // The plane has to survive for up to 30 seconds while more than six attackers gather.
    plane().beginImmunity(0);
    const auto& hostile = the<AttackManager>().getEnemyAttackers();
    ASSERT_TRUE(waitUntil([&] { return hostile.size() > 6; }, 1800));
    int boss = 0, other = 0;
    // Keeps the last number of either kind below 200: one object that the scene calls a boss and
    // one that it does not.
    for (int object = 0; object < 200; ++object) {
        (layer().getScene()->isBoss(object) ? boss : other) = object;
    }

    player().bossPending = true;
    // A pending object that is no boss must leave the announcement standing.
    player().pendingBossId = other;
    frames();
    EXPECT_TRUE(player().bossPending);
    player().pendingBossId = boss;
    frames(2);  // the deaths of the boss's escort announce it once more
    EXPECT_FALSE(player().bossPending);
    // There were more than six, so fewer than four means that the field was cleared. Zero is not
    // demanded.
    EXPECT_LT(hostile.size(), 4u);
}

// It comes in after the start, when reading it would hold up a frame.
TEST_F(GameLayerTest, TheSkyOfTheRegionIsReadWithTheBattle) {
    // Asks the cache without loading anything, so the question itself cannot make the answer true.
    const auto isRead = [](const char* sky) {
        return TextureCache::get().getTextureForKey(std::string("map/") + sky + ".png") != nullptr;
    };
    start(Sortie::level(25));
    EXPECT_TRUE(isRead("glass-reef"));
    EXPECT_FALSE(isRead("home-orbit"));
}

TEST_F(GameLayerTest, ADefeatOffersTwoRevives) {
    // The number of revives already used picks the form: 0 and 1 lead to two different offers, 2
    // or more to the defeat. An endless run offers none and ends at once.
    struct Case {
        Sortie sortie;
        int revives;
        const char* form;
    };
    for (const Case& c :
         {Case{Sortie::level(4), 0, "saveme"}, Case{Sortie::level(4), 1, "savemezuan"},
          Case{Sortie::level(4), 2, "lose"}, Case{Sortie::boss(3), 0, "saveme"},
          Case{Sortie::boss(3), 1, "savemezuan"}, Case{Sortie::boss(3), 5, "bosslose"},
          Case{Sortie::endless(), 0, "bosslose"}}) {
        const bool boss = c.sortie.mode == GameData::kBossMode;
        // The counter of the other mode is set to 9, so a layer that read the wrong one would show
        // the defeat instead of the offer.
        player().levelVideoReviveCount[4] = boss ? 9 : c.revives;
        player().bossVideoReviveCount[3] = boss ? c.revives : 9;
        start(c.sortie);
        layer().gameEnd(false);
        EXPECT_TRUE(wasAskedFor(c.form)) << c.form;
        EXPECT_FALSE(stageScrolls());
    }
}

TEST_F(GameLayerTest, AVictoryFliesOutAndCountsOnceAndOnlyWithoutARevive) {
    // The first round, without a revive, raises the streak from 4 to 5. The second had a revive,
    // so the streak has to stay at 5.
    player().winStreak = 4;
    for (const int revives : {0, 1}) {
        player().levelVideoReviveCount[4] = revives;
        startEmpty(Sortie::level(4));
        layer().gameEnd(true);
        Finger finger;
        // A finger that drags during the flight out must not steer: x is still 240 at the end, and
        // the plane has left at the top.
        finger.press({240, 400});
        finger.moveEvenly({100, 0}, 58);
        finger.lift();
        // The second call comes shortly before the form is due. It must neither start the wait
        // again nor count the victory twice.
        layer().gameEnd(true);
        EXPECT_FALSE(wasAskedFor("win1"));
        frames(4);
        EXPECT_TRUE(wasAskedFor("win1"));
        EXPECT_EQ(plane().getPositionX(), 240);
        EXPECT_GT(plane().getPositionY(), 950);
        frames(100);
        EXPECT_EQ(player().winStreak, 5);
    }
}

// The game may end before the form that shows it.
TEST_F(GameLayerTest, AResultIsStoredOnceAndAsSoonAsItIsCertain) {
    // The rounds build on each other: level 4 is won for the first time for 712 coins, which makes
    // it the second round's repeated win for 237. The last one, level 0, is the trial flight and
    // stores nothing.
    const struct {
        Sortie sortie;
        bool hasBanner, isStored;
        int coins;
    } victories[] = {{Sortie::level(4), true, true, 712},
                     {Sortie::level(4), false, true, 237},  // won before
                     {Sortie::boss(3, 1), true, true, 2000},
                     {Sortie::level(0), true, false, 0}};
    player().setTopLevel(4);
    for (const auto& each : victories) {
        SCOPED_TRACE(&each - victories);
        startEmpty(each.sortie);
        player().battleKillCount = 12;
        const int coins = money().getTempCoinNum(), battles = player().gameEndCount();
        if (each.hasBanner) {
            // With the plane hit, the announced victory is not yet certain and nothing may be
            // stored. The revive settles it, and the result is stored in that same call.
            ASSERT_TRUE(hitPlane());
            layer().announceVictory();
            EXPECT_EQ(player().gameEndCount(), battles) << "the revive may be refused";
            layer().reviveHero(0, 2);
        } else {
            layer().declareVictory();
        }
        // isStored counts as 1 or 0 here, so a trial flight has to leave the number of battles as
        // it was.
        EXPECT_EQ(player().gameEndCount(), battles + each.isStored);
        EXPECT_EQ(money().getTempCoinNum(), coins + each.coins);

        // More kills after the result is stored must not change the coins, even when the victory
        // is declared again.
        player().battleKillCount = 50;
        layer().declareVictory();
        frames(70);
        EXPECT_EQ(player().gameEndCount(), battles + each.isStored);
        EXPECT_EQ(money().getTempCoinNum(), coins + each.coins);
    }
    EXPECT_EQ(player().topLevel(), 5);
}

TEST_F(GameLayerTest, TheTrialFlightLeadsBackToItsOfferWhateverTheOutcome) {
    // The plane on offer wins over the sortie's own choice: plane 6 flies although plane 2 was
    // asked for.
    player().showcasePlaneId = 6;
    for (const bool victory : {true, false}) {
        // The round before has set it, so without this the wait below would end at once.
        player().showcaseOfferPending = false;
        startEmpty(Sortie::level(0).with(2));
        EXPECT_EQ(plane().getPlaneId(), 6);
        layer().gameEnd(victory);
        EXPECT_TRUE(waitUntil([] { return player().showcaseOfferPending; }, 65));
        frames();
        EXPECT_TRUE(dynamic_cast<LoadingScene*>(Director::get().getRunningScene()));
    }
}

TEST_F(GameLayerTest, AVictoryOverADeadPlaneWaitsForItsRevive) {
    startEmpty(Sortie::level(4));
    hitPlane();
    // The declared victory has to wait while the plane is lost. The offer of a revive comes first,
    // and the winning form follows within 65 frames of the revive.
    layer().declareVictory();
    frames(200);
    EXPECT_TRUE(wasAskedFor("saveme"));
    EXPECT_FALSE(wasAskedFor("win1"));
    layer().reviveHero(0, 2);
    frames(65);
    EXPECT_TRUE(wasAskedFor("win1"));
}

TEST_F(GameLayerTest, AnAnnouncedVictoryCannotBeLostOrLeft) {
    startEmpty(Sortie::level(4));
    frames(100);
    hitPlane();
    frames(30);
    layer().announceVictory();
    EXPECT_FALSE(layer().isDecided()) << "while the plane is lost";
    layer().reviveHero(0, 2);
    EXPECT_TRUE(layer().isDecided());
    // The shield of the revive has to be gone first, or it would be the shield that stops the hit
    // and not the decided battle.
    EXPECT_TRUE(waitUntil([] { return !plane().isShielded(); }, 400));
    EXPECT_FALSE(hitPlane()) << "by a last shot";

    // Coming back to the game usually asks for a pause; after an announced victory it must not.
    ADs::enterForeground();
    frames(2);
    EXPECT_FALSE(wasAskedFor("pause"));
}

TEST_F(GameLayerTest, AFastFingerDoesNotCarryThePlaneOffTheScreenAsItFliesIn) {
    // Three ways in which the plane flies by itself: at the start, after a revive and in a sprint.
    const std::function<void()> flights[] = {
        [this] { start(Sortie::level(5)); },
        [this] {
            startEmpty();
            hitPlane();
            frames(100);
            forms().removePopUpForm();
            layer().reviveHero(0, 2);
            frames(20);
        },
        [this] {
            startEmpty();
            plane().designerSprit(200);
        },
    };
    for (const auto& begin : flights) {
        begin();
        frames(10);
        Finger finger;
        finger.press({240, 50});
        // The finger moves up 900, more than the 854 up to which the plane may go, while the plane
        // is still on its own way.
        finger.moveEvenly({0, 900}, 10);
        float highest = 0;
        // Watches the peak over 150 frames, since the plane could shoot past the top and come back
        // before the end.
        for (int frame = 0; frame < 150; ++frame) {
            frames();
            highest = std::max(highest, plane().getPositionY());
        }
        EXPECT_LE(highest, 854) << &begin - flights;
        finger.lift();
    }
}

TEST_F(GameLayerTest, APauseInSlowMotionShowsItsFormsAtFullSpeed) {
    startEmpty();
    // Slow motion stretches the frame interval to 1/20 second. A pause has to restore 1/60 for its
    // forms and bring 1/20 back when it ends.
    battleClock().setFrameRate(20);
    battleClock().pauseAllGameAction();
    EXPECT_EQ(Director::get().getAnimationInterval(), 1.0 / 60);
    battleClock().resumeAllGameAction();
    EXPECT_EQ(Director::get().getAnimationInterval(), 1.0 / 20);
}

TEST_F(GameLayerTest, ANewSceneBehindADeathStandsStillUntilTheRevive) {
    startEmpty(Sortie::endless());
    hitPlane();
    // The stage is exchanged while the plane is dead, and the new one must not scroll until the
    // revive.
    layer().replaceScene(0);
    EXPECT_FALSE(stageScrolls());
    // Set after the battle has started, so it is the revive that meets the high rank and sets off
    // the bomb.
    rankedPvp().pvpRank = 6;
    layer().reviveHero(0, 5);
    EXPECT_EQ(plane().getFireLevel(), 2) << "halved in an endless run";
    EXPECT_TRUE(battleClock().isPaused()) << "by the bomb of a high rank";
    EXPECT_TRUE(waitUntil(stageScrolls, 120));
}

TEST_F(GameLayerTest, ANewSceneBehindTheEndStartsNeitherItsScriptsNorTheCollisionPass) {
    // Counts how often the collision pass calls an attacker, which shows whether that pass runs at
    // all.
    struct Probe final : Shot {
        void attackLogic(const Targets&) override { ++turns; }
        int turns = 0;
    } probe;
    for (const bool hasEnded : {false, true}) {
        startEmpty(Sortie::level(4));
        if (hasEnded) layer().declareVictory();
        layer().replaceScene(0);
        // Counting starts after the exchange of scenes, so the turns belong to the new stage.
        probe.turns = 0;
        the<AttackManager>().regiestAttacker(&probe);
        frames(5);
        // The probe lives on the stack of this test, so the manager must not keep its address.
        the<AttackManager>().removeAttacker(&probe);
        EXPECT_EQ(probe.turns > 0, !hasEnded);
        EXPECT_EQ(the<ScriptRunner>().isRunning(), !hasEnded);
    }
}

TEST_F(GameLayerTest, OnlyAShortPauseByTheBackKeyEndsWithoutACountdown) {
    startEmpty();
    // Seconds since the back key; -1 is the HUD's button.
    for (const auto& [seconds, countdown] : {std::pair{6, false}, {7, true}, {-1, true}}) {
        // A start time of 0 stands for a pause that did not come from the back key.
        player().pauseStartTime = seconds < 0 ? 0 : double(engine::Clock::seconds() - seconds);
        pauseByForm();
        layer().onPausePopUpClose();
        frames(60);
        // After 60 frames a countdown is still running and the HUD takes no touches; 130 frames
        // later both are over.
        EXPECT_EQ(battleClock().isPaused(), countdown) << seconds;
        EXPECT_EQ(hudTakesTouches(), !countdown);
        frames(130);
        EXPECT_FALSE(battleClock().isPaused());
        EXPECT_TRUE(hudTakesTouches());
    }

    // The last round left the start time at 0, so closing this pause begins a countdown. The new
    // pause 30 frames later has to stop it for good.
    pauseByForm();
    layer().onPausePopUpClose();
    frames(30);
    pauseByForm();
    frames(300);
    EXPECT_TRUE(battleClock().isPaused()) << "the countdown has been called off";
}

TEST_F(GameLayerTest, TheBombDoesNotCutACountdownShort) {
    startEmpty();
    plane().useBomb();
    pauseByForm();
    layer().onPausePopUpClose();
    // The bomb pauses the clock too, and its end falls within these 120 frames. It must not resume
    // the battle before the countdown has run out, which it has 60 frames later.
    frames(120);
    EXPECT_TRUE(battleClock().isPaused());
    frames(60);
    EXPECT_FALSE(battleClock().isPaused());

    // The bomb ends in the frame in which the form is closed.
    player().pauseStartTime = 0;
    ASSERT_TRUE(GameLayer::popUpPause());
    frames(5);
    forms().removePopUpForm();
    // Takes the part of the bomb's end: the form has just been closed, and the countdown that
    // follows has to keep the clock paused.
    layer().resumeUnlessHeld();
    frames(60);
    EXPECT_TRUE(battleClock().isPaused());
}

TEST_F(GameLayerTest, TheBombDoesNotResumeTheBattleUnderAFormThatPausedIt) {
    startEmpty();
    // Bare forms: only their names count here.
    Layouts().form("pause").form("choose").form("other").load();
    // The names pause and choose hold the battle beyond the bomb's end; any other form lets it go
    // on.
    for (const std::string form : {"pause", "choose", "other"}) {
        plane().useBomb();
        ASSERT_TRUE(forms().popUpFormByName(form, false));
        frames(120);
        EXPECT_EQ(battleClock().isPaused(), form != "other") << form;
        forms().removePopUpForm();
        frames(240);  // the countdown behind a pause would hold the next one
    }
}

TEST_F(GameLayerTest, ABattleCanBePausedWhileItIsUnderWay) {
    // A running level and an endless run can be paused. Ranked and live battles cannot, nor can
    // one that is announced as won, has ended, has lost its plane or lies under another form.
    const struct {
        Sortie sortie;
        std::function<void()> before;
        bool pauses;
    } cases[] = {{Sortie::level(5), [] {}, true},
                 {Sortie::endless(), [] {}, true},
                 {Sortie::ranked(), [] {}, false},
                 {Sortie::live(), [] {}, false},
                 {Sortie::level(5), [] { layer().announceVictory(); }, false},
                 {Sortie::level(5), [] { layer().gameEnd(true); }, false},
                 {Sortie::level(5), [] { EXPECT_TRUE(hitPlane()); }, false},
                 {Sortie::level(5), [] { forms().popUpFormByName("setting", false); }, false}};
    // One that has been on the button before.
    Finger finger;
    const std::function<void()> ways[] = {
        ADs::enterForeground,
        [] { Director::get().getEventDispatcher()->dispatchKey(engine::key::kBack, false); },
        [&] { finger.lift(); },
    };
    for (const auto& each : cases) {
        for (const auto& way : ways) {
            startEmpty(each.sortie);
            // The finger goes down on the pause button before the event, so that its release
            // afterwards is tested as the third way.
            finger.press(layer().hud().control("bt1")->convertToWorldSpace({}));
            each.before();
            way();
            frames(2);
            // The differences of addresses print the numbers of the case and of the way that
            // failed.
            EXPECT_EQ(wasAskedFor("pause"), each.pauses) << &each - cases << ' ' << &way - ways;
        }
    }
}

TEST_F(GameLayerTest, WhoTurnsAwayBeforeTheBattleHasBegunFindsItPausedUnlessHeIsBack) {
    for (const bool isBack : {false, true}) {
        // The focus is lost before the battle exists, and the return to the foreground comes too
        // early for a pause. The wish has to be kept until the battle has begun.
        view.loseFocus();
        start(Sortie::level(5));
        frames(40);
        ADs::enterForeground();
        frames(10);
        EXPECT_FALSE(wasAskedFor("pause")) << "too early";
        // Whoever looks at the game again by then needs no pause.
        if (isBack) view.regainFocus();
        frames(20);
        ASSERT_EQ(forms().isPopUpFormExit("pause"), !isBack);
        if (isBack) continue;

        forms().removePopUpForm();
        // Long enough for the countdown to pass. The kept wish is used up, so no second pause may
        // follow.
        frames(300);
        EXPECT_FALSE(forms().isPopUpFormExit()) << "again";
    }
}

// The first one leaves only in the next frame.
TEST_F(GameLayerTest, APauseThatComesAsAnotherOneIsClosedHolds) {
    for (const bool byBackKey : {false, true}) {
        startEmpty();
        frames(60);
        // A start time of now would let the first pause end without a countdown, 0 would let it
        // end with one. Neither may resume the battle under the second pause.
        player().pauseStartTime = byBackKey ? double(engine::Clock::seconds()) : 0;
        ASSERT_TRUE(GameLayer::popUpPause());
        frames(30);
        forms().removePopUpForm();
        // Asked for right after the removal, with no frame in between, so the first form is still
        // on its way out.
        ASSERT_TRUE(GameLayer::popUpPause());
        frames(300);
        EXPECT_TRUE(battleClock().isPaused()) << byBackKey;
        forms().removePopUpForm();
        frames(300);
        EXPECT_FALSE(battleClock().isPaused()) << byBackKey;
    }
}

// The plane comes back by itself, as in a lesson, or for a video that ends later.
TEST_F(GameLayerTest, WhoTurnsAwayWhenNothingCanBePausedFindsTheRevivedPlanePaused) {
    for (const bool isBack : {false, true}) {
        startEmpty();
        frames(60);
        ASSERT_TRUE(hitPlane());
        view.loseFocus();
        // The plane is lost, so no pause is possible now. It is made up for at the revive unless
        // the player is back by then.
        ADs::enterForeground();
        ASSERT_TRUE(waitUntil([] { return forms().isPopUpFormExit("saveme"); }, 400));
        EXPECT_FALSE(wasAskedFor("pause"));
        if (isBack) view.regainFocus();
        frames(2);
        forms().removePopUpForm();
        layer().reviveHero(0, 2);
        frames(2);
        EXPECT_EQ(forms().isPopUpFormExit("pause"), !isBack);
        // The round in which the player stayed away would otherwise pass its lost focus on to
        // whatever follows.
        view.regainFocus();
    }
}

// It was put down before the battle, or during the countdown after a pause.
TEST_F(GameLayerTest, AThumbThatLiesOnTheGlassSteersFromItsNextMoveOn) {
    // Moves in two halves and returns how far the plane went. From 100 to 140 it has to be the
    // full 40, so the very first move already counts from where the thumb lay.
    const auto slide = [&](float from, float to) {
        const float before = plane().getPositionX();
        view.touchMove(0, view.viewToFrame({(from + to) / 2, 700}));
        view.touchMove(0, view.viewToFrame({to, 700}));
        return plane().getPositionX() - before;
    };
    // The touch begins before the battle does, so the HUD has seen no beginning of it.
    view.touchBegin(0, view.viewToFrame({100, 700}));
    startEmpty();
    EXPECT_FLOAT_EQ(slide(100, 140), 40);

    pauseByForm();
    ASSERT_TRUE(forms().popUpFormByName("pause", false));
    EXPECT_EQ(slide(140, 180), 0) << "under the form";
    view.touchEnd(0, {});
    forms().removePopUpForm();
    frames(30);
    ASSERT_FALSE(hudTakesTouches());
    // Put down during the countdown, while the HUD takes no touches. The thumb keeps lying there
    // until the battle goes on, and then its move from 100 to 60 has to carry the plane by -40.
    view.touchBegin(0, view.viewToFrame({100, 700}));
    frames(200);
    ASSERT_TRUE(hudTakesTouches());
    EXPECT_FLOAT_EQ(slide(100, 60), -40);
}

TEST_F(GameLayerTest, AFreezeEndsWithTheNextTouchOrWithTheBattle) {
    startEmpty();
    layer().pauseAllActions();
    // The frozen stage is looked at for one frame and the freed one for another. The counter may
    // rise by 1 in all, so the frozen frame must not count.
    const int frame = battleClock().frameCounter;
    EXPECT_FALSE(stageScrolls());
    Finger().tap({10, 400});
    EXPECT_TRUE(stageScrolls());
    EXPECT_EQ(battleClock().frameCounter, frame + 1);

    layer().pauseAllActions();
    // Leaves a freeze and slow motion behind for the next battle, which has to begin with neither.
    battleClock().setFrameRate(20);
    start(Sortie::level(5));
    EXPECT_TRUE(stageScrolls());
    EXPECT_EQ(Director::get().getAnimationInterval(), 1.0 / 60);
}

TEST_F(GameLayerTest, ParticlesWaitForTheBattleAndAreUsedAgain) {
    const char* file = "particles/baozha_s.plist";
    const auto& pool = the<ParticlePoolManager>().getPool(file);
    startEmpty();
    battleClock().pauseAllGameAction();
    layer().addParticleEffect(file, {100, 500});
    // During the pause the effect must not run out: 200 frames later it is still in use.
    frames(200);
    ASSERT_EQ(pool.getInUse().size(), 1u);
    // Remembers which system it is, so that the second use can be told from a newly made one.
    const ParticleSystem* system = pool.getInUse()[0];
    battleClock().resumeAllGameAction();

    // The second round watches the effect added at the end of the first: the returned system has
    // to give off particles again and then go back to the pool.
    for (int use = 0; use < 2; ++use) {
        EXPECT_TRUE(waitUntil([&] { return system->getParticleCount() > 0; }, 20)) << use;
        EXPECT_TRUE(waitUntil([&] { return pool.getInUse().empty(); }, 300)) << use;
        layer().addParticleEffect(file, {300, 500});
        EXPECT_EQ(pool.getInUse()[0], system);
    }
}

TEST_F(GameLayerTest, SkeletonsPlayDuringAPauseAndAMissingOneHoldsNothingUp) {
    startEmpty();
    battleClock().pauseAllGameAction();
    // The reference keeps the caption alive after the layer has removed it, so that its parent can
    // still be asked for below.
    const RefPtr<Node> caption = layer().addSpineEffect("victory", "victory");
    int followed = 0;
    // One skeleton is missing, the other lacks the animation. Both calls return nothing, yet what
    // was to follow still happens, so nobody waits forever.
    EXPECT_FALSE(layer().playSkeleton("nothing", "victory", 0, {}, 9, [&] { ++followed; }));
    EXPECT_FALSE(layer().playSkeleton("victory", "nothing", 0, {}, 9, [&] { ++followed; }));
    frames();
    EXPECT_EQ(followed, 2);
    EXPECT_TRUE(waitUntil([&] { return !caption->getParent(); }, 200));
}

TEST_F(GameLayerTest, ACaptionIsInChineseWhenItCanBe) {
    startEmpty();
    // Japanese stands for a language without captions of its own and gets the English ones.
    for (const auto& [language, skin] : {std::pair{"cn", "cn"}, {"jp", "en"}}) {
        player().setLanguage(language);
        for (const auto& [name, animation] : {std::pair{"warning", "z_danger"},
                                              {"battelstart", "battelstart"},
                                              {"victory", "victory"}}) {
            cc::Spine* caption = layer().addSpineEffect(name, animation);
            // A skin that is not found would be null and could equal an unset one, so the
            // comparison needs this first.
            ASSERT_TRUE(caption->findSkin(skin)) << name;
            EXPECT_EQ(caption->getSkeleton()->getSkeleton()->getSkin(), caption->findSkin(skin))
                << name << " in " << language;
        }
    }
    player().setLanguage("cn");
    // This caption wears its English skin even when the language is Chinese.
    cc::Spine* miss = layer().addSpineEffect("miss", "jinchang");
    EXPECT_EQ(miss->getSkeleton()->getSkeleton()->getSkin(), miss->findSkin("en"));
}

TEST_F(GameLayerTest, AGunOfItsOwnFiresForItsSideAndOnlyANegativeNumberTurnsIt) {
    startEmpty();
    plane().pause(0);
    const BulletEmitterM* record = plane().getSubEmitter(0)->getRecord();
    // Finds the number of the plane's own gun by comparing records; the search ends because that
    // gun is one of the manager's emitters.
    int gun = 0;
    while (the<BulletManager>().getEmitter(gun) != record) ++gun;

    // Where its first bullet is after a few frames.
    const auto fire = [](int index, bool playerSide) {
        auto& attacks = the<AttackManager>();
        const auto& side = playerSide ? attacks.getPlayerAttackers() : attacks.getEnemyAttackers();
        attacks.clearPlayerBullets();
        layer().addEmitterEffect(index, {100, 500}, playerSide, 7, 90, 0, 33, 1);
        // Without a shot the zero vector comes back, which fails both comparisons below, as 0 is
        // not greater than 0.
        if (!waitUntil([&] { return !side.empty(); }, 30)) return Vec2();
        frames(4);
        return dynamic_cast<Node&>(*side.members()[0]).getPosition() - Vec2(100, 500);
    };
    // The positive number has to fire mostly upwards for the player, the negative one mostly to
    // the right for the enemy.
    const Vec2 straight = fire(gun, true), turned = fire(-gun, false);
    EXPECT_GT(straight.y, 2 * std::abs(straight.x));
    EXPECT_GT(turned.x, 2 * std::abs(turned.y));
}

TEST_F(GameLayerTest, SkyAndRedFlashReachTheBordersOfAShakenPicture) {
    startEmpty();
    draw();
    // The red and the blue of the outermost columns, from left to right, below the HUD.
    const auto sumBorders = [this] {
        const engine::Image image = picture();
        std::array<Vec2, 2> sums;
        for (int y = 180; y < image.height; ++y) {
            for (const int side : {0, 1}) {
                const uint8_t* point =
                    &image.pixels[size_t(y * image.width + side * (image.width - 1)) * 4];
                // Red is summed in x and blue in y, one vector for the left border and one for the
                // right.
                sums[size_t(side)] += Vec2(point[0], point[2]);
            }
        }
        return sums;
    };
    frames(5);
    const auto atRest = sumBorders();
    layer().setShakeScreen(10, 10);
    layer().setHurtScreen();
    int thrown = 0;
    for (int frame = 0; frame < 16; ++frame) {
        frames();
        // A frame in which the layer is not displaced sideways shows no uncovered border and
        // proves nothing.
        if (layer().getPositionX() == 0) continue;
        ++thrown;
        const auto shaken = sumBorders();
        for (const size_t side : {0, 1}) {
            EXPECT_GT(shaken[side].x, atRest[side].x) << "no flash in frame " << frame;
            // Blue may fall under the flash, but less than a third of its value at rest would mean
            // that the border is bare.
            EXPECT_GT(shaken[side].y, atRest[side].y / 3) << "no sky in frame " << frame;
        }
    }
    // Makes sure that enough displaced frames were looked at.
    EXPECT_GT(thrown, 5);
}

TEST_F(GameLayerTest, ANewShakeReplacesTheOldOne) {
    startEmpty();
    layer().setShakeScreen(100, 20);
    frames(2);
    layer().setShakeScreen(3, 5);
    float widest = 0;
    // The first look comes before any frame has passed, so the old shake, which could reach 20,
    // has to be gone at once.
    for (int frame = 0; frame < 14; ++frame, frames()) {
        widest = std::max(widest, std::abs(layer().getPositionX()));
    }
    // The widest throw is exactly that of the new shake. Afterwards no action may be left running,
    // and the layer is back at its origin.
    EXPECT_EQ(widest, 5);
    EXPECT_EQ(layer().getNumberOfRunningActions(), 0u);
    EXPECT_EQ(layer().getPosition(), Vec2());
}

}  // namespace
