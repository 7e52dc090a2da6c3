/*
 * Puts a few enemies, cameras and lairs into a scene of its own, lets the battle run a counted
 * number of frames, and looks at which monsters stand in the layer, how far the scene has scrolled
 * and which wave is on. The frame counts rest on a scroll of 1.5 a frame. An enemy names its
 * camera by that camera's place in the list given to stage(), counted from 0, so an object put in
 * before a camera shifts the number.
 */
#include "game/stage/Lair.h"
#include "game/stage/Monster.h"
#include "tests/game/stage/OwnScene.h"
#include "zokCore/component/editorData/SceneDataManager.h"

using namespace zok;
using namespace zok::field;

namespace {

class StageSceneTest : public OwnScene {
protected:
    // The next wave is the second one of the level, which lies in another scene.
    void stageAsFirstWave(const std::vector<Object>& objects) {
        // stage() has to come first, since it starts the battle and writes the scene file. The
        // scene is put in again once the wave has begun, so that the wave runs in it from its
        // start.
        stage(objects);
        dungeon.beginWave();
        layer().replaceScene(kOwnScene);
    }

    DungeonManager& dungeon = the<DungeonManager>();
};

TEST_F(StageSceneTest, BringsAnEnemyInWhenItsRowReachesTheTop) {
    // The last two bring no monster: one has flags of 0, the other the group number 30000.
    stage({enemy(30), enemy(30, {{kSpawnOffset, 100}, {kX, 480 + 400}}), enemy(30, {{kFlags, 0}}),
           enemy(30, {{kGroup, 30000}})});
    // 19 * 1.5 = 28.5 falls short of 30, which the 20th frame reaches.
    frames(19);
    EXPECT_TRUE(all<Monster>().empty());
    frames();
    ASSERT_EQ(all<Monster>().size(), 1u);
    EXPECT_EQ(all<Monster>()[0]->getPosition(), Vec2(60, 824));

    // The offset of 100 counts twice: the enemy is due at 30 + 100 = 130, and stands at 824 + 100
    // = 924.
    frames(66);
    EXPECT_EQ(all<Monster>().size(), 1u);
    frames();  // 87 * 1.5 >= 130
    ASSERT_EQ(all<Monster>().size(), 2u);
    EXPECT_EQ(all<Monster>()[1]->getPosition(), Vec2(400, 924));
}

TEST_F(StageSceneTest, ACameraHoldsUntilItsEnemiesHaveDiedOrLeft) {
    stageAsFirstWave({enemy(0, {{kCamera, 3}}), enemy(0, {{kCamera, 3}}), enemy(0), camera(15)});
    // The camera's row is reached after 10 frames, and the other 30 do not scroll.
    frames(40);
    EXPECT_EQ(stageScene().getPositionY(), -15);

    kill(*all<Monster>()[0]);
    // The list is read anew and the first dead one is gone from it, so this is the third enemy
    // placed.
    kill(*all<Monster>()[1]);  // not one of the camera's
    frames(200);
    EXPECT_EQ(dungeon.normalWaveCount, 1);
    EXPECT_TRUE(stageScene().isWaitingCamera());

    // The enemy left over sinks out of the window, which releases the camera as a death would.
    ASSERT_TRUE(waitUntil([&] { return dungeon.normalWaveCount == 2; }, 300));
    EXPECT_EQ(player().battleKillCount, 2);  // leaving is no kill
    EXPECT_NE(stageScene().getSceneId(), kOwnScene);
}

TEST_F(StageSceneTest, ACameraWhoseEnemiesAreDeadAlreadyStartsTheNextWaveBeforeTheRestOfItsRow) {
    stageAsFirstWave({enemy(0, {{kCamera, 1}}), camera(30), enemy(30)});
    frames(5);
    kill(*all<Monster>()[0]);
    frames(14);
    EXPECT_EQ(dungeon.normalWaveCount, 1);
    // 20 * 1.5 = 30 reaches the camera and the last enemy together. The camera stands before it in
    // the list and replaces the scene first.
    frames();
    EXPECT_EQ(dungeon.normalWaveCount, 2);
    EXPECT_TRUE(all<Monster>().empty());
}

// Its height is no whole number of points, and the enemy's row lies just below the top.
TEST_F(StageSceneTest, ACameraComesAfterItsEnemyOnATallPhone) {
    setWindowSize({1080, 2400});
    view.setDesignResolution({480, 854}, engine::ResolutionPolicy::FixedWidth);
    // The window is 480 * 2400 / 1080 = 1066.67 high, 212.67 more than 854. With its offset the
    // enemy is due at 212 + 100 = 312, the camera's own row, so the order of the two is what
    // counts.
    stageAsFirstWave({enemy(212, {{kSpawnOffset, 100}, {kCamera, 1}}), camera(312)});
    ASSERT_TRUE(waitUntil([] { return stageScene().isWaitingCamera(); }, 100));
    EXPECT_EQ(all<Monster>().size(), 1u);
}

TEST_F(StageSceneTest, ACameraWithoutEnemiesOnlyChangesTheSpeed) {
    stageAsFirstWave({camera(15, {{kScrollSpeed, 400}})});
    // Ten frames reach row 15, then five go by at 400 hundredths, which is 4 a frame.
    frames(10 + 5);
    EXPECT_EQ(stageScene().getPositionY(), -15 - 5 * 4);
    EXPECT_EQ(dungeon.normalWaveCount, 1);
}

TEST_F(StageSceneTest, TheLastEnemyBeforeABossClearsTheField) {
    stage({enemy(0, {{kCamera, 3}}), enemy(0, {{kCamera, 3}}), enemy(0),
           camera(900, {{kResyncFrames, 4}, {kNoBoss, 0}})});
    frames(5);
    // The camera, 600 frames away, has no part in this: the death of its second enemy is what
    // removes the third, which names no camera.
    kill(*all<Monster>()[0]);
    frames(2);
    ASSERT_EQ(all<Monster>().size(), 2u);
    kill(*all<Monster>()[0]);
    frames(2);
    EXPECT_TRUE(all<Monster>().empty());
}

TEST_F(StageSceneTest, AnEnemyOfAnOlderSceneKeepsWhatItIsAndReleasesNoCamera) {
    stageAsFirstWave({enemy(0, {{kCamera, 1}, {kDropKind, 2}, {kDropChance, 200}}), camera(0)});
    frames(5);
    Monster* old = all<Monster>()[0];
    layer().replaceScene(kOwnScene);
    // Changes the data just loaded, so a drop read from there at the moment of death would yield
    // no pickup.
    the<cc::SceneDataManager>().setObjectBaseInfo(0, kDropKind, -1);
    frames(5);

    kill(*old);
    EXPECT_EQ(the<AttackManager>().getPickups().size(), 1u);
    EXPECT_TRUE(stageScene().isWaitingCamera());
    EXPECT_EQ(dungeon.normalWaveCount, 1);
}

// --- lairs

class LairTest : public OwnScene {
protected:
    // What enemy() sets and this list does not name stays, such as the camera of -1.
    static Object lair(int waves, int perWave, int gap, int pause, int discards = 0) {
        return enemy(0, {{kLair, 1},
                         {kGroup, groupOf("rift")},
                         {kMonsterGroup, groupOf("rock")},
                         {kWaves, waves},
                         {kMonstersPerWave, perWave},
                         {kMonsterFrames, gap},
                         {kWaveFrames, pause},
                         {kDiscardsMonsters, discards}});
    }
};

TEST_F(LairTest, ReleasesItsWavesAndGoesWithTheLastMonster) {
    const struct {
        Object lair;
        std::vector<int> releases;  // frames after its entry
    } kCases[] = {
        {lair(2, 3, 10, 40), {0, 10, 20, 60, 70, 80}},
        {lair(1, 1, 10, 40), {0}},
        {lair(0, 3, 10, 40), {}},
        {lair(1, 3, 0, 0), {0, 1, 2}},
        {lair(1, 2, 10, 40, 1), {}},
    };
    for (const auto& one : kCases) {
        stage({one.lair});
        std::vector<int> releases;
        for (int frame = 0; frame < 100; ++frame) {
            frames();
            // Each new monster adds an entry with the present frame. A monster that left would cut
            // off the last entry, so they have to stay for the 100 frames.
            releases.resize(all<Monster>().size(), frame);
        }
        ASSERT_EQ(releases.size(), one.releases.size());
        // The first delay starts with the frame after the entry.
        for (size_t i = 0; i < releases.size(); ++i) EXPECT_NEAR(releases[i], one.releases[i], 1);
        EXPECT_TRUE(all<Lair>().empty());
    }
}

TEST_F(LairTest, OneOfAnOlderSceneStillReleasesMonstersWhichARunOfVictoriesMakesFaster) {
    Object old = lair(1, 3, 10, 0);
    old[kMonsterGroup] = groupOf("gunner");
    stage({old});
    the<DungeonManager>().beginWave();
    layer().replaceScene(kOwnScene);
    player().winStreak = 0;
    frames(5);
    player().winStreak = 3;
    layer().replaceScene(kOwnScene);
    the<cc::SceneDataManager>().setObjectBaseInfo(0, kNoBoss, 0);
    // Keeps the new scene's lair out, so the second monster can come from the old lair alone.
    the<cc::SceneDataManager>().setObjectBaseInfo(0, kFlags, 0);
    frames(10);

    const auto speedOf = [](Monster* one) {
        return one->getSubEmitter(0)->getProp(0, BulletEmitter::kSpeed);
    };
    ASSERT_EQ(all<Monster>().size(), 2u);
    // Three victories make 30 more.
    EXPECT_EQ(speedOf(all<Monster>()[1]), speedOf(all<Monster>()[0]) + 30);
}

TEST_F(LairTest, CannotBeHitAndRestsWhileTheSceneSaysSo) {
    stage({lair(1, 5, 10, 0)});
    frames(5);
    // The lair and its first monster are both there, but just one of them can be attacked.
    EXPECT_EQ(the<AttackManager>().getEnemyAttackables().size(), 1u);
    stageScene().pauseLair();
    frames(60);
    EXPECT_EQ(all<Monster>().size(), 1u);
    stageScene().resumeLair();
    frames(60);
    EXPECT_EQ(all<Monster>().size(), 5u);
}

}  // namespace
