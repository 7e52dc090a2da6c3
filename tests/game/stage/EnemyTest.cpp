/*
 * Puts one enemy at a time on a stage of its own and checks its hit points, its drops, its dives
 * and, for bosses, the health bar, the slow death and the change of guns. An enemy is described by
 * the fields of its object; place() stages that object, waits until it has appeared and holds it
 * still, so that distances and times can be worked out. The fixtures for dives and bosses build on
 * this by setting further fields. Time passes through frames(), at 60 to the second, and results
 * are read from the shared player record and from what is left on the stage.
 */
#include "Static/PoolManager.h"
#include "data/RunDataManager.h"
#include "data/StageTables.h"
#include "engine/scene/Director.h"
#include "game/layer/GameManager.h"
#include "game/stage/Boss.h"
#include "game/stage/BossHpBar.h"
#include "game/stage/BuffItem.h"
#include "game/stage/Diamond.h"
#include "game/stage/ImpactBehavior.h"
#include "game/stage/Monster.h"
#include "tests/game/stage/OwnScene.h"
#include "zokCore/component/editorData/SceneDataManager.h"

using namespace zok;
using namespace zok::field;

namespace {

class EnemyTest : public OwnScene {
protected:
    // One that stands still there.
    template <class Kind = Monster>
    Kind& place(const Object& object, Vec2 position = {60, 700},
                const Sortie& sortie = Sortie::level(5)) {
        stage({object}, sortie);
        // The enemy is there to be found after a frame has run. Stopping its actions then keeps
        // its own movement from undoing the new position.
        frames();
        Kind& one = *all<Kind>().at(0);
        one.stopAllActions();
        one.setPosition(position);
        return one;
    }
};

TEST_F(EnemyTest, ItsObjectGivesItSizeAndHitPointsAndMayKeepItOutOfTheFire) {
    const int base = place(enemy(0)).getMaxHp();
    Monster& large = place(enemy(0, {{kExtraHp, 150}, {kScale, 140}}));
    // Extra hit points are a percentage on top of the base: 100 + 150 makes 5/2 of it.
    EXPECT_EQ(large.getCurHp(), base * 5 / 2);
    EXPECT_FLOAT_EQ(large.getScale(), 1.4f);

    place(enemy(0, {{kTargetKind, -1}}), {240, 200});
    EXPECT_TRUE(the<AttackManager>().getEnemyAttackables().empty());
    EXPECT_TRUE(waitUntil([] { return plane().hasDie(); }, 300));  // it still rams
}

TEST_F(EnemyTest, ItsDeathIsCountedAndLeavesJewelsAndDebris) {
    Monster& monster = place(enemy(0, {{kJewels0, 2}, {kJewels1, 1}}));
    const int beaten = player().accBeatEnemyCount(), forPass = player().killEnemyCount();
    kill(monster);
    EXPECT_TRUE(all<Monster>().empty());
    EXPECT_EQ(player().battleKillCount, 1);
    EXPECT_EQ(player().accBeatEnemyCount(), beaten + 1);
    EXPECT_EQ(player().killEnemyCount(), forPass + 1);
    ASSERT_EQ(all<Diamond>().size(), 3u);
    EXPECT_EQ(all<Diamond>()[1]->getKind(), 0);
    EXPECT_EQ(all<Diamond>()[2]->getKind(), 1);

    // Debris is borrowed from a shared pool, so parts still in use after the effect would never be
    // available again.
    const auto& debris = the<SpritePoolManager>().getPool();
    EXPECT_EQ(debris.getInUse().size(), 3u);  // the parts of a rock
    frames(95);
    EXPECT_TRUE(debris.getInUse().empty());
    frames(150);  // the jewels fall past the plane
    EXPECT_TRUE(all<Diamond>().empty());
    EXPECT_EQ(player().battleJewelCount, 0);
}

TEST_F(EnemyTest, DropsWhatItsKindOfDropSays) {
    constexpr int kNothing = -1;
    const struct {
        int kind, chance, level, fireLimit, unlocked;
        int type, plane;
    } kCases[] = {
        {-1, 100, 1, 3, 0, kNothing, 0},
        {1, 0, 1, 3, 0, kNothing, 0},
        {1, 1, 200, 3, 0, kNothing, 0},  // half of 1 for a plane that is too weak
        {2, 100, 1, 3, 0, 2, 0},
        {3, 100, 1, 3, 0, kNothing, 0},  // there is no other plane
        {7, 100, 1, 3, 0, 3, 6},
        {11, 100, 1, 3, 0, 3, 0},  // the fire level is at its limit
        {11, 100, 1, 4, 0, 1, 0},
        {12, 100, 1, 3, 0, 12, 0},
        {13, 100, 1, 3, 0, 3, 11},
        {3, 100, 1, 3, 5, 3, 5},
    };
    for (const auto& one : kCases) {
        SCOPED_TRACE(one.kind);
        player().setLevelLimit(0, one.fireLimit);
        player().setPlaneUnclock(one.unlocked);
        // Often enough for a chance of 1 in 100 to show.
        const int tries = one.chance == 1 ? 600 : 1;
        Monster& monster = place(enemy(0, {{kDropKind, one.kind}, {kDropChance, one.chance}}),
                                 {60, 700}, Sortie::level(one.level));
        // The qualified call rolls for the drop without killing the monster, so it can be
        // repeated. At 1 in 100, 600 rolls all miss with a chance of about 0.24 percent, so
        // finding nothing shows that the halved chance counts as 0.
        for (int i = 0; i < tries; ++i) monster.GameObject::doDropLogic();
        const auto items = all<BuffItem>();
        EXPECT_EQ(items.empty() ? kNothing : items[0]->getType(), one.type);
        EXPECT_EQ(items.empty() ? 0 : items[0]->getPlane(), one.plane);
    }
}

TEST_F(EnemyTest, APowerUpSinksToThePlaneAndIsGrantedOnce) {
    player().setLevelLimit(0, 9);
    kill(place(enemy(0, {{kDropKind, 1}, {kDropChance, 100}}), {260, 700}));
    const int before = plane().getFireLevel();
    frames(121);
    // After about two seconds it has sunk 1.5 * 213.5 = 320.25 points, to about 380.
    EXPECT_NEAR(all<BuffItem>().at(0)->getPositionY(), 700 - 1.5 * 854 / 4, 3);
    frames(120);
    EXPECT_EQ(plane().getFireLevel(), before + 1);
    EXPECT_TRUE(all<BuffItem>().empty());
}

TEST_F(EnemyTest, AJewelReachesTwiceAsFarAsItsPictureAndADeadPlaneGetsNone) {
    stage({});
    const auto dropStill = [](Vec2 position) {
        Diamond* jewel = Diamond::create(0);
        jewel->dropAt(position);
        // Without this the jewels would fall and their distance to the plane would change.
        jewel->stopAllActions();
    };
    // The frame is 96 wide, the plane reaches 20.
    dropStill({240 + 96 + 25, 200});
    // Half the frame, doubled, is 96, and the plane adds 20, which makes 116. This jewel is 101
    // away and is taken; the one before is 121 away and is not.
    dropStill({240 + 96 + 5, 200});
    frames(10);
    EXPECT_EQ(player().battleJewelCount, 1);

    dropStill({240, 230});
    // Long enough for the jewel to be noticed but not to be granted, so the plane dies while it is
    // still on its way.
    frames(2);
    ASSERT_TRUE(hitPlane());
    frames(10);
    EXPECT_EQ(player().battleJewelCount, 1);
}

// --- dives

class DiveTest : public EnemyTest {
protected:
    static constexpr Vec2 kHome{100, 700};

    Monster& diver(int kind, int row = 0) {
        Monster& monster = place(enemy(0, {{kImpactKind, kind}, {kImpactRow, row}}), kHome);
        // With the attack loop at rest the dives hurt nobody, and the plane survives to be reached
        // again.
        the<AttackManager>().pauseLoop();
        player().triggerFlags[0] = true;
        return monster;
    }
    // How often it reaches the plane meanwhile.
    static int countDives(Monster& monster, float seconds) {
        int dives = 0;
        bool near = false;
        for (int frame = 0; frame < int(seconds * 60); ++frame) {
            frames();
            // Counts the step from far to near, not the frames spent near, so a dive that stays
            // below 230 for several frames counts once.
            const bool wasNear = std::exchange(near, monster.getPositionY() < 230);
            dives += near && !wasNear;
        }
        return dives;
    }
    static const Imapct& record() {
        return the<RunDataManager>().getTable<RDImpactData>(RunDataManager::Impact)->at(0);
    }
    // The extra tenth of a second is slack for whole frames.
    static float oneDive() { return record().jumpSeconds + record().diveSeconds + 0.1f; }
};

TEST_F(DiveTest, TheFirstKindAnswersEachHitAtRestWithOneDive) {
    Monster& monster = diver(ImpactBehavior::kOnce);
    EXPECT_EQ(countDives(monster, oneDive()), 0);
    hit(monster, 1);
    frames(20);
    // This hit lands during the dive and must be lost, not saved up: two dives would fit into the
    // time that follows.
    hit(monster, 1);
    EXPECT_EQ(countDives(monster, 2 * oneDive()), 1);
    EXPECT_NEAR(monster.getPositionY(), kHome.y, 0.1);
    hit(monster, 1);
    EXPECT_EQ(countDives(monster, oneDive()), 1);
}

TEST_F(DiveTest, TheSecondKindGoesOnByItselfAndSavesNoDivesUpDuringAPause) {
    Monster& monster = diver(ImpactBehavior::kOnTimer);
    hit(monster, 1);
    // One dive at the hit, one after each of two intervals, and time for the third to arrive.
    EXPECT_EQ(countDives(monster, 2 * record().repeatSeconds + oneDive()), 3);

    battleClock().pauseAllGameAction();
    frames(int(5 * record().repeatSeconds * 60));
    battleClock().resumeAllGameAction();
    // Five intervals went by during the pause. Had they been saved up, several dives would follow
    // at once instead of one.
    EXPECT_EQ(countDives(monster, record().repeatSeconds), 1);
    EXPECT_NEAR(monster.getPositionY(), kHome.y, 0.1);
}

TEST_F(DiveTest, TheThirdKindNeedsNoHitAndNoneDivesWithoutARecord) {
    Monster& monster = diver(ImpactBehavior::kWithPauses);
    EXPECT_EQ(countDives(monster, 15), int(record().waits.size()));
    EXPECT_FALSE(player().triggerFlags[0]);
    // Row 99 has no record, so the monster stays where it is.
    EXPECT_EQ(countDives(diver(ImpactBehavior::kWithPauses, 99), 5), 0);
}

// --- bosses

class BossTest : public EnemyTest {
protected:
    Boss& boss(Fields fields, int hp = 1000) {
        Object object = enemy(0, fields);
        // This field alone turns the same object into a boss.
        object[kNoBoss] = 0;
        Boss& one = place<Boss>(object);
        one.getMainEmitter()->setMaxHp(hp);
        return one;
    }
};

TEST_F(BossTest, ItsBarEmptiesOnceForEachSegment) {
    const struct {
        int segments, damage;
        float percent;
    } kCases[] = {{5, 50, 75.5f}, {5, 200, 0.5f}, {5, 201, 100}, {0, 301, 70}, {2000, 7, 100}};
    // The bar shows (rest + 1) / size of the current segment. With 1000 hit points in 5 segments
    // of 200, 50 damage leaves 950, a rest of 150, and 151 / 200 is 75.5 percent. No segments
    // count as one: 700 / 1000 is 70. With 2000 a segment would be smaller than one hit point, so
    // its size is taken as 1 and the bar stays full.
    for (const auto& one : kCases) {
        Boss& target = boss({{kHpBarSegments, one.segments}});
        hit(target, one.damage);
        EXPECT_FLOAT_EQ(target.getHpBar()->getPercentage(), one.percent) << one.segments;
        EXPECT_TRUE(target.getHpBar()->getParent()->isVisible());
    }
    EXPECT_EQ(boss({{kNoHpBar, 1}}).getHpBar(), nullptr);
}

TEST_F(BossTest, ABombTakesAQuarterUnlessItsObjectSaysAll) {
    Boss& strong = boss({}, 1001);
    for (int bomb = 0; bomb < 4; ++bomb) the<AttackManager>().clearAllEnemys();
    // A bomb takes a quarter of the full hit points, rounded down: 1001 / 4 is 250, and four of
    // them leave 1. A quarter of what is left would leave far more.
    EXPECT_EQ(strong.getCurHp(), 1);
    boss({{kTargetKind, 4}});
    the<AttackManager>().clearAllEnemys();
    EXPECT_EQ(player().bossesKilled, 1);
}

TEST_F(BossTest, DiesForThreeSecondsInSlowMotionAndOnlyThenDropsAndGoes) {
    Boss& dying = boss({{kJewels0, 4}});
    // Held and counted now, because the bar can no longer be reached through the boss once he is
    // gone.
    const RefPtr<Node> holder = dying.getHpBar()->getParent();
    const size_t children = holder->getChildrenCount();
    kill(dying);
    EXPECT_EQ(player().bossesKilled, 1);
    EXPECT_EQ(player().battleKillCount, 0);

    std::vector<int> rates;
    for (int second = 0; second < 3; ++second) {
        // The samples fall on frames 55, 115 and 175, five before each full second, so that none
        // hits the moment when the rate changes.
        frames(second == 0 ? 55 : 60);
        rates.push_back(int(std::lround(1 / Director::get().getAnimationInterval())));
    }
    EXPECT_EQ(rates, (std::vector{20, 20, 40}));
    EXPECT_TRUE(all<Diamond>().empty());

    frames(9);
    EXPECT_DOUBLE_EQ(Director::get().getAnimationInterval(), 1 / 60.0);
    // Jewels come first and the boss leaves a few frames later, so for a moment both are on the
    // stage.
    EXPECT_EQ(all<Diamond>().size(), 4u);
    EXPECT_EQ(all<Boss>().size(), 1u);
    frames(10);
    EXPECT_TRUE(all<Boss>().empty());
    EXPECT_FALSE(holder->isVisible());
    EXPECT_EQ(holder->getChildrenCount(), children - 1);
}

TEST_F(BossTest, ItsAiChangesItsGunsWithItsHitPoints) {
    Boss& reaper = boss({{kGroup, groupOf("reaper")}, {kAiRow, 0}});
    const auto activeGuns = [&] {
        std::vector<int> guns;
        for (int slot = 0; slot < reaper.getSubCount(); ++slot) {
            if (reaper.getSubEmitter(slot)->isActive()) guns.push_back(slot);
        }
        return guns;
    };
    frames(120);
    EXPECT_EQ(activeGuns(), (std::vector{0, 1}));
    // Exactly half of his 1000 hit points, which is enough to end the first phase.
    hit(reaper, 500);
    frames(2);
    EXPECT_EQ(activeGuns(), std::vector<int>()) << "They rest before the next phase.";
    frames(45);
    EXPECT_EQ(activeGuns(), (std::vector{2, 3, 6}));
}

}  // namespace
