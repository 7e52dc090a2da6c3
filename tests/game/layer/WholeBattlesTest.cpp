// Battles of every mode from the fly-in to their end, with the sample campaign.

#include "Static/PoolManager.h"
#include "engine/scene/Director.h"
#include "fightServer/PVEDataManager.h"
#include "game/bullet/Bullet.h"
#include "nodes/models/AttackManager.h"
#include "tests/support/Battle.h"
#include "zokCore/component/UIManager.h"

using namespace zok;

namespace {

// Sixty seconds of 60 frames; the limits below are counted in frames.
constexpr int kMinute = 3600;

class WholeBattlesTest : public Battle {
protected:
    using Battle::Battle;

    // The form may be asked for some frames after the battle has ended, so a little more than a
    // second passes first.
    bool endsWith(const std::string& form) {
        frames(65);
        return wasAskedFor(form);
    }
    static bool hasEnded() { return layer().hasEnded(); }
};

class NewPlayerTest : public WholeBattlesTest {
protected:
    // The using-declaration above brings in Battle's constructors, but a fixture is built without
    // arguments, so passing false takes a class of its own.
    NewPlayerTest() : WholeBattlesTest(false) {}
};

TEST_F(NewPlayerTest, WinsTheFirstLevelWithinAMinute) {
    start(Sortie::level(1).with(0, 1));
    frames(30);
    forms().removePopUpForm();
    frames(2);
    ASSERT_TRUE(fly(kMinute));
    EXPECT_TRUE(endsWith("win1"));
    EXPECT_GT(player().battleKillCount, 5);
    EXPECT_GT(player().curWave, 1);
    EXPECT_EQ(player().accHeroDieCount(), 0);
}

TEST_F(WholeBattlesTest, ThePilotBeatsABoss) {
    player().setFirstCompeteBoss();
    player().setLevelLimit(0, 6);
    start(Sortie::boss(0).with(0, 2));
    ASSERT_TRUE(fly(4 * kMinute));
    EXPECT_TRUE(endsWith("bosswin"));
    EXPECT_EQ(player().bossesKilled, 1);
    EXPECT_EQ(Director::get().getAnimationInterval(), 1.0 / 60);
}

TEST_F(WholeBattlesTest, AnEndlessRunEndsInDeathAndSetsTheRecord) {
    start(Sortie::endless());
    // The pilot tires: it lets go after a while.
    fly(2 * kMinute);
    // The result of the flight above is not checked, since the run may end within those two
    // minutes or only after the pilot has let go.
    ASSERT_TRUE(waitUntil(hasEnded, 20 * kMinute));
    EXPECT_TRUE(plane().hasDie());
    EXPECT_TRUE(endsWith("endleswin1"));
    EXPECT_GT(player().curWave, 2);
    EXPECT_EQ(player().highWave(), player().curWave);
}

TEST_F(WholeBattlesTest, AnActivityEndsWithItsResult) {
    player().setLevelLimit(0, 9);
    start(Sortie::activity().with(0, 5));
    ASSERT_TRUE(fly(10 * kMinute));
    EXPECT_TRUE(endsWith("sdj_js"));
    EXPECT_GT(player().battleJewelCount, 0);
}

TEST_F(WholeBattlesTest, ARankedMatchEndsWithinItsThreeMinutes) {
    player().setLevelLimit(0, 9);
    start(Sortie::ranked().with(0, 5));
    // The 180 frames leave three seconds beyond the three minutes for the end to come.
    ASSERT_TRUE(fly(3 * kMinute + 180));
    EXPECT_TRUE(endsWith("pvp_end"));
    EXPECT_GT(player().battleScore, 0);
    // One score is noted every three seconds, so a sixth entry takes some 15 seconds of flight.
    EXPECT_GT(rankedPvp().selfInfo->score.size(), 5u);
}

TEST_F(WholeBattlesTest, WhoDoesNothingLosesAndCanGoOnAfterARevive) {
    start(Sortie::level(12));
    ASSERT_TRUE(waitUntil(hasEnded, 5 * kMinute));
    ASSERT_TRUE(wasAskedFor("saveme"));
    const int wave = player().curWave;
    frames(kMinute / 2);
    // A wave that was already due may still come, but half a minute must not bring two.
    EXPECT_LE(player().curWave, wave + 1) << "the waves do not go on behind the form";

    if (forms().isPopUpFormExit()) forms().removePopUpForm();
    player().battleLifeCount = 50;
    layer().reviveHero(0, 2);
    ASSERT_TRUE(fly(6 * kMinute));
    EXPECT_FALSE(plane().hasDie());
}

TEST_F(WholeBattlesTest, WhoDoesNothingOnTheSecondLevelIsRevivedUntilItIsOver) {
    start(Sortie::level(2));
    ASSERT_TRUE(waitUntil([] { return player().curWave > 0; }, kMinute));
    // The hit makes sure that the plane is lost at least once. The run still has to end with win1
    // and without the form saveme, so the revival comes without asking.
    hitPlane();
    ASSERT_TRUE(waitUntil(hasEnded, 6 * kMinute));
    EXPECT_GE(player().accHeroDieCount(), 1);
    EXPECT_TRUE(endsWith("win1"));
    EXPECT_FALSE(wasAskedFor("saveme"));
}

TEST_F(WholeBattlesTest, ASecondBattleGoesAsTheFirstDid) {
    // Every second: what is on the field and where the plane is.
    const auto play = [this] {
        // Four values a second for 25 seconds, compared exactly, the position included: what an
        // earlier battle leaves behind in shared objects can show up as a difference in one of
        // them.
        std::vector<std::tuple<size_t, size_t, int, float>> course;
        start(Sortie::level(8).with(0, 5), 7);
        for (int second = 0; second < 25; ++second) {
            fly(60);
            const auto& attacks = the<AttackManager>();
            course.emplace_back(attacks.getEnemyAttackers().size(),
                                attacks.getPlayerAttackers().size(), player().battleKillCount,
                                plane().getPositionX());
        }
        return course;
    };
    const auto first = play();
    EXPECT_GT(player().battleKillCount, 0);

    // One in between, which is left in the middle of a bomb.
    start(Sortie::boss(2).with(5, 9));
    fly(900);
    plane().useBomb();
    leaveBattle();
    // The pools outlive the battle, so a bullet or missile still in use here would reach into the
    // next one.
    EXPECT_TRUE(the<BulletPoolManager>().getPool(Bullet::kSpecial).getInUse().empty());
    EXPECT_TRUE(the<MissilePoolManager>().getPool().getInUse().empty());

    EXPECT_EQ(play(), first);
}

}  // namespace
