/*
 * Tests guns and the groups that carry them: when and where they fire, how scripts and properties
 * change them, how they are hit and die, and how strong the sample weapons are. A test fills in
 * records, launches a group built from them into an empty battle and counts frames, bullets,
 * sounds or hit points. The fixture owns the records while the group merely points to them, so a
 * record can be changed between launches, and the group has to go first at the end.
 */
#include <gmock/gmock.h>

#include <deque>

#include "Static/PoolManager.h"
#include "data/RDAirIDData.h"
#include "data/StageTables.h"
#include "engine/service/SoundRecorder.h"
#include "game/bullet/Bullet.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/GameManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/AttackManager.h"
#include "tests/support/Battle.h"
#include "tools/assetc/weapons/Guns.h"
#include "tools/assetc/weapons/Weapons.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/editorData/SceneDataManager.h"

using namespace zok;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;
using testing::Pointwise;
using Record = BulletEmitterM;
using Script = BulletScriptM;
using Emitter = BulletEmitter;
using Group = BulletEmitterGroup;

namespace {

// An attacker without a shape of its own: strike hands the group a box directly. It accepts each
// hit and counts it, since the raised count is above 0 and so true.
struct Probe final : Attacker {
    explicit Probe(int damage) : attack(damage) {}
    void getShapeAndTrans(int, b2PolygonShape&, b2Transform&) override {}
    void getAABB(int, AABB&) override {}
    int getAttack() override { return attack; }
    bool hasNearAttacked() override { return grazed; }
    void setNearAttacked(bool near) override { grazed = near; }
    bool onAttackedTarget(Attackable*, const Vec2&, const Vec2&) override { return ++hits; }

    // With a box of 2 x 2.
    bool strike(Group& group, Vec2 at) {
        b2PolygonShape box;
        // Box2D takes half the width and half the height.
        box.SetAsBox(1, 1);
        // The last argument is true for a bomb, as in the bomb test further down.
        return group.attackBy(this, box, {{at.x, at.y}, b2Rot(0)}, false);
    }

    int attack;
    int hits = 0;
    bool grazed = false;
};

// One step of a script. Without frames the value is set at once, with frames it is reached evenly
// over that many.
Script change(short prop, float value, std::vector<Script::Condition> conditions, int frames = 0,
              int8_t kind = Script::kAbsolute) {
    return {std::move(conditions),
            frames,
            prop,
            kind,
            frames > 0 ? Script::kLinear : Script::kAtOnce,
            value};
}

// Holds in a single frame, so a change with this condition starts once.
std::vector<Script::Condition> atFrame(float frame) {
    return {{Group::kFrame, Script::kEqual, frame}};
}

// An empty battle with a silent plane at (240, 200), and one enemy that the test puts together. Its
// body has a box of 12 x 16 within one of 52 x 52, and 500 hit points.
class EmitterTest : public Battle {
protected:
    explicit EmitterTest(Size pixels = {480, 854}) : Battle(true, pixels) {
        startEmpty();
        plane().pauseAllBulletEmitter();
        // Pausing stops new shots, but those the plane has already fired would still be in the
        // field.
        the<AttackManager>().clearPlayerBullets();
        body.aniFile = "sparrow";
        body.aniId = 0;
        // A negative life stands for hit points, here 500. A positive one counts frames, as the
        // gun with a life of 10 shows further down.
        body.life = -500;
        design.main = &body;
    }

    static Record plainRecord() {
        return assetc::Gun(assetc::Gun::kEnemy, assetc::Gun::kInGroup, 90).record;
    }

    // Fires one slow bullet down in the second frame.
    Record& addGun(Vec2 position = {}) {
        // The reference is kept by the caller and its address by the design, so both see what a
        // test sets afterwards.
        Record& gun = guns.emplace_back(plainRecord());
        gun.bulletImage = "bullets/pearl-cyan.png";
        gun.waveCount = 1;
        gun.speedExpr = "10";
        gun.index = -1;
        design.subs.push_back({&gun, position, true, false, 0, {}});
        return gun;
    }

    // A gun with a picture and 40 hit points that does not fire by itself, as it has no waves.
    Record& addTurret(Vec2 position) {
        Record& turret = addGun(position);
        turret.aniFile = "sparrow";
        turret.aniId = turret.waveCount = 0;
        turret.life = -40;
        return turret;
    }

    // Makes a new group from the design as it stands. The group before it loses this reference but
    // stays on the layer until it dies or is removed.
    Group& launch(bool playerSide = false, int sceneObject = -1) {
        group =
            engine::autoreleased(new Group(&design, playerSide, true, false, false, sceneObject));
        group->setPosition(100, 600);
        layer().addChild(group.get());
        return *group;
    }

    // Returns a copy in the order of firing, so a test can let each bullet vanish while the pool's
    // own list shrinks.
    static std::vector<Bullet*> bullets() {
        return the<BulletPoolManager>().getPool(Bullet::kSpecial).getInUse();
    }

    template <class Read>
    static std::vector<float> ofBullets(Read read) {
        std::vector<float> values;
        // With std::invoke a getter can be passed by its address, as in
        // ofBullets(&Bullet::getRotation).
        for (Bullet* bullet : bullets()) values.push_back(std::invoke(read, bullet));
        return values;
    }

    // The frames in which bullets appear, counted from 1.
    static std::vector<int> shotsWithin(int limit) {
        std::vector<int> shots;
        for (int frame = 1; frame <= limit; ++frame) {
            const size_t before = bullets().size();
            frames();
            // The frame is entered once for each bullet gained, so three at once in frame 6 give
            // 6, 6, 6. The maximum keeps the unsigned difference from wrapping round when bullets
            // have gone.
            shots.insert(shots.end(), std::max(bullets().size(), before) - before, frame);
        }
        return shots;
    }

    static size_t timesPlayed(const engine::SoundRecorder& recorder, const std::string& file) {
        const auto sounds = recorder.sounds();
        return size_t(std::count_if(sounds.begin(), sounds.end(),
                                    [&](const auto& sound) { return sound.file == file; }));
    }

    // The group is let go while the battle it belongs to still exists.
    void TearDown() override {
        group = nullptr;
        Battle::TearDown();
    }

    Record body = plainRecord();
    // A deque keeps its elements in place when it grows at the end. In a vector, a second gun
    // could leave the design with a pointer to nowhere.
    std::deque<Record> guns;
    BulletEmitterGroupM design;
    RefPtr<Group> group;
};

// --- firing

TEST_F(EmitterTest, WavesAndShotsKeepTheirTimesAndAScriptCanAddAWave) {
    Record& gun = addGun();
    gun.firstWaveDelay = 5;
    gun.waveCount = 2;
    gun.shotsPerWaveExpr = "3";
    gun.shotDelayExpr = "4";
    gun.waveDelayExpr = "20";
    Emitter& emitter = *launch().getSubEmitter(0);
    // The delay of 5 puts the first shot in frame 6, and shots follow 4 apart. The next wave
    // starts 20 after the last shot: 14 + 20 = 34.
    EXPECT_THAT(shotsWithin(80), ElementsAre(6, 10, 14, 34, 38, 42));

    // Three is the total, so one wave is added. It waits its 20 frames from here and starts in the
    // 21st.
    emitter.setProp(0, Emitter::kWaveCount, 3, {});
    EXPECT_THAT(shotsWithin(80), ElementsAre(21, 25, 29));
}

TEST_F(EmitterTest, AFanSharesItsSpreadOutAndEnemiesFireSlower) {
    Record& gun = addGun();
    gun.bulletsPerShotExpr = "3";
    gun.spreadExpr = "30";
    gun.speedExpr = "100";
    gun.offsetDistance = 30;
    gun.offsetAngle = 180;
    // A speed of 100 is 10 points a frame for the player's side and 8.5 for enemies.
    for (const auto& [playerSide, pace] : {std::pair(false, 8.5f), std::pair(true, 10.0f)}) {
        launch(playerSide);
        frames(2);
        // Three bullets share 30 degrees, which makes 10 between neighbours, centred on 90.
        ASSERT_THAT(ofBullets(&Bullet::getRotation), ElementsAre(80, 90, 100));
        const Vec2 before = bullets()[1]->getPosition();
        frames(4);
        // The offset of 30 at 180 degrees moves the start from 100 to 70. The middle bullet flies
        // straight down, so x stays there.
        EXPECT_NEAR(before.x, 70, 0.01);
        EXPECT_NEAR(before.y - bullets()[1]->getPositionY(), 4 * pace, 0.01);
        // Clears the field, so that the second round finds its own three bullets alone.
        for (Bullet* bullet : bullets()) bullet->vanish();
    }
}

TEST_F(EmitterTest, ARingStartsRoundTheGunAndTakesItsSizeAndTint) {
    Record& gun = addGun();
    gun.flags = Record::kRingStart;
    gun.bulletsPerShotExpr = "8";
    gun.spreadExpr = "360";
    gun.speedExpr = "0";
    gun.offsetDistance = 40;
    gun.scaleX = 1.5f;
    gun.color = 0x80FF4020;
    // Doubles the size of the bullets, 1.5 x 1 to 3 x 2, but not the ring's radius.
    launch().setScale(2);
    frames(2);
    ASSERT_EQ(bullets().size(), 8u);
    for (Bullet* bullet : bullets()) {
        const Vec2 spoke = bullet->getPosition() - Vec2(100, 600);
        // The radius is 34, which is 40 times the enemies' factor of 0.85.
        EXPECT_NEAR(std::hypot(spoke.x, spoke.y), 34, 0.01);
        EXPECT_EQ(Vec2(bullet->getScaleX(), bullet->getScaleY()), Vec2(3, 2));
        // The colour is packed as alpha, red, green and blue: 0x80 is the opacity of 128, and
        // FF4020 gives 255, 64 and 32.
        EXPECT_EQ(bullet->getColor(), Color3B(255, 64, 32));
        EXPECT_EQ(bullet->getOpacity(), 128);
    }
}

TEST_F(EmitterTest, AnAngleIsDrawnForEachShotOrOnceForTheWave) {
    Record& gun = addGun();
    // Whole degrees from 90 - 2 up to, but not including, 90 + 2. Sixty shots give each of the
    // four ample chances to come up.
    gun.angleExpr = "90+2";
    gun.shotsPerWaveExpr = "60";
    const auto anglesOfAWave = [&] {
        launch();
        frames(62);
        const std::vector<float> angles = ofBullets(&Bullet::getRotation);
        for (Bullet* bullet : bullets()) bullet->vanish();
        // The set drops repeated angles and sorts the rest, so the order of firing does not
        // matter.
        return std::set<float>(angles.begin(), angles.end());
    };
    EXPECT_THAT(anglesOfAWave(), ElementsAre(88, 89, 90, 91));
    gun.flags = Record::kAnglePerWave;
    EXPECT_EQ(anglesOfAWave().size(), 1u);
}

TEST_F(EmitterTest, OneGunAimsAtThePlaneAndAnotherFiresFromIt) {
    addGun().flags = Record::kAim;
    addGun().bulletKind = Record::kFromPlane;
    guns[1].baseAttack = 0;
    // The group's own turn must not reach the aimed shot, whose angle comes from the two positions
    // alone.
    launch().setRotation(30);
    // The aimed angle is cut to whole degrees, so 70.7 is expected as 70 below.
    frames(2);
    ASSERT_EQ(bullets().size(), 2u);
    // 140 to the right and 400 down are 70.7 degrees.
    EXPECT_NEAR(bullets()[0]->getRotation(), 70, 0.01);
    EXPECT_NEAR(bullets()[1]->getPositionX(), 240, 0.01);
    // Up to 1 off, as the bullet may have made its first step of 0.85.
    EXPECT_NEAR(bullets()[1]->getPositionY(), 200, 1);
}

TEST_F(EmitterTest, EffectsRunOnEveryBullet) {
    for (int effect = 0; effect < Record::kEffectCount; ++effect) {
        Record& gun = addGun();
        // One gun for each effect, in order, so the number of an effect is also the place of its
        // bullet in the list.
        gun.bulletEffects = {effect};
        // A scale other than 1 shows that the effects work from the bullet's own size: 4.5 is half
        // as much again, 1.5 is half.
        gun.scaleX = gun.scaleY = 3;
    }
    launch();
    // Two frames until the guns have fired, then nine at 60 a second.
    frames(2 + 9);

    // After 0.15 seconds.
    const auto near = [](std::vector<float> values) { return Pointwise(FloatNear(0.01f), values); };
    EXPECT_THAT(ofBullets(&Bullet::getScaleX), near({3, 3, 2.5, 4.5, 1.5, 1.5, 3, 3}));
    EXPECT_THAT(ofBullets(&Bullet::getScaleY), near({3, 3, 2.5, 4.5, 1.5, 3, 3, 3}));
    // The turning ones started at 90 as well: 54 degrees in 0.15 seconds is one full turn a
    // second, 108 is two.
    EXPECT_THAT(ofBullets(&Bullet::getRotation), near({90, 144, 90, 90, 90, 90, 90, 198}));
    EXPECT_EQ(bullets()[Record::kFlicker]->getColor().g, 160);
    EXPECT_NEAR(bullets()[Record::kFade]->getOpacity(), 178, 1);
}

TEST_F(EmitterTest, AMonsterThatHoldsItsFireTriesAgainAfterASecond) {
    auto& objects = the<cc::SceneDataManager>();
    objects.setObjectBaseInfo(0, 27, 1);
    objects.setObjectBaseInfo(0, 30, 0);
    addGun();
    // The last argument ties the group to scene object 0, whose values were set above.
    launch(false, 0);
    EXPECT_THAT(shotsWithin(100), IsEmpty());
    objects.setObjectBaseInfo(0, 30, 100);
    // The tries come 60 frames apart, in frames 2, 62 and 122. The first two fall into the hundred
    // before, the third is the 22nd of this count.
    EXPECT_THAT(shotsWithin(100), ElementsAre(22));
}

TEST_F(EmitterTest, LaterLevelsAndARunOfVictoriesMakeEnemiesFasterAndTougher) {
    // Starts the battle again at a later level, as the changes looked up below depend on the wave.
    startEmpty(Sortie::level(200, 2));
    the<DungeonManager>().beginWave();
    const int wave = the<DungeonManager>().getCurNormalWave();
    const int faster = the<RDWaveData>().getStartSpeedChange(wave);
    const int tougher = the<RDWaveData>().getHpChange(wave);
    // If either change were 0, the comparisons below would hold without proving anything.
    ASSERT_GT(faster * tougher, 0);
    the<cc::SceneDataManager>().setObjectBaseInfo(0, 27, 1);
    player().winStreak = 9;
    addGun().speedExpr = "40";

    const auto speedOf = [](Group& one) {
        return one.getSubEmitter(0)->getProp(0, Emitter::kSpeed);
    };
    // The player's side keeps the plain 40. An enemy without a scene object gets the wave's
    // change, and one with it gets 70 more for the run of victories.
    EXPECT_EQ(speedOf(launch(true, 0)), 40);
    EXPECT_EQ(speedOf(launch(false, -1)), 40 + faster);
    EXPECT_EQ(speedOf(launch(false, 0)), 40 + faster + 70);
    group->getMainEmitter()->addHpByPercent(50);
    // Half of the 500 is 250, which makes 750. Each percent of the wave's change is worth another
    // 5.
    EXPECT_NEAR(group->getMainEmitter()->getHp(), 750 + 5 * tougher, 1);
}

TEST_F(EmitterTest, TheFireAnimationPlaysOnceAndReturns) {
    Record& gun = addTurret({});
    gun.waveCount = 1;
    gun.aniId = 4;
    gun.fireAniId = gun.muzzleAniId = 7;
    const cc::BaseAniPlayer& picture = *launch().getSubEmitter(0)->getInnerPlayer();
    // The group's picture is drawn once before the frames are counted.
    draw();
    frames(5);
    // Counted while the flash at the muzzle is still on the layer; when it has gone there must be
    // one child less.
    const size_t withFlash = layer().getChildrenCount();
    EXPECT_EQ(picture.getActionID(), 7);
    frames(30);
    EXPECT_EQ(picture.getActionID(), 4);
    EXPECT_EQ(layer().getChildrenCount(), withFlash - 1);
}

TEST_F(EmitterTest, WavesWithoutADelayDoNotHoldTheFrameUp) {
    Record& gun = addGun();
    gun.waveCount = Record::kEndless;
    // Endless waves without a pause could keep a single frame busy for ever. About one shot a
    // frame is expected, with room for one more or less.
    gun.waveDelayExpr = "0";
    launch();
    const std::vector<int> shots = shotsWithin(20);
    EXPECT_GE(shots.size(), 19u);
    EXPECT_LE(shots.size(), 21u);
}

TEST_F(EmitterTest, ALockedShotFliesAtWhereItsTargetWasWhenItWasFired) {
    Record& gun = addGun();
    gun.bulletKind = Record::kLockedAtOnce;
    gun.speedExpr = "59";
    // Level with the group, so the shot has to fly straight to the right.
    plane().setPosition(400, 600);
    launch();
    frames(2);
    ASSERT_EQ(bullets().size(), 1u);
    const Vec2 before = bullets()[0]->getPosition();
    // Moved only after the shot, so a bullet that went on following the plane would turn down and
    // leave y = 600.
    plane().setPosition(240, 200);
    // A speed of 59 would be 5.9 a frame; cut to 5, it makes 50 in ten frames.
    frames(10);
    // At the whole part of its speed, and without the enemies' slower pace.
    EXPECT_NEAR(bullets()[0]->getPositionX() - before.x, 50, 0.05);
    EXPECT_NEAR(bullets()[0]->getPositionY(), 600, 1);
}

TEST_F(EmitterTest, AWaveSoundsAsOftenAndAsLateAsItsListSays) {
    const std::string file = "sounds/click.mp3";
    struct Case {
        std::vector<std::string> sounds;
        std::vector<int> frames;
    };
    // A list holds the file, how often it plays and the frames before each time. The wave starts
    // in frame 2, so three times with a gap of 6 are heard in 8, 14 and 20. The file alone plays
    // once at the start, and a count of 0 plays nothing.
    const Case cases[] = {{{}, {}},
                          {{file}, {2}},
                          {{file, "2", "0"}, {2, 2}},
                          {{file, "1", "6"}, {8}},
                          {{file, "3", "6"}, {8, 14, 20}},
                          {{file, "0", "6"}, {}}};
    Record& gun = addGun();
    // Three shots in one wave show that the sound belongs to the wave and not to each shot.
    gun.shotsPerWaveExpr = "3";
    for (const Case& c : cases) {
        // A new recorder for each case, so its count starts at 0.
        const engine::SoundRecorder recorder;
        gun.sounds = c.sounds;
        launch();
        std::vector<int> heard;
        for (int frame = 1; frame <= 40; ++frame) {
            frames();
            // Growing the list fills the new places with the current frame and leaves the earlier
            // ones, so two sounds in one frame enter it twice.
            heard.resize(timesPlayed(recorder, file), frame);
        }
        EXPECT_EQ(heard, c.frames) << testing::PrintToString(c.sounds);
    }
}

TEST_F(EmitterTest, ALaserRestsWithItsGunAndEndsWithIt) {
    Record& gun = addGun();
    gun.bulletKind = Record::kLaser;
    gun.bulletImage = "bullets/laser-cyan.png";
    launch();
    const auto& attackers = the<AttackManager>().getEnemyAttackers();
    frames(3);
    EXPECT_EQ(attackers.size(), 1u);
    // The beam leaves and rejoins the pass at once, with no frame in between.
    group->pauseAllBulletEmitter();
    EXPECT_EQ(attackers.size(), 0u);
    group->resumeAllBulletEmitter();
    EXPECT_EQ(attackers.size(), 1u);
    group->setProp(0, Group::kDeactivateEmitter, 0, {});
    EXPECT_EQ(attackers.size(), 0u);
    // Switching the gun off removes the beam's node as well, while the gun itself is still there.
    EXPECT_EQ(group->getSubEmitter(0)->getChildrenCount(), 0u);
}

// --- properties and scripts

TEST_F(EmitterTest, PropertiesKeepWhatTheirWidthAllows) {
    Emitter& emitter = *launch().getMainEmitter();
    // What is read need not be what was set. Whole numbers lose their fraction (17.9 reads as 17),
    // some values stop at 0 (-3 reads as 0), and a few ignore the new value (90 reads as 500).
    const struct {
        short prop;
        float set, read;
    } kCases[] = {
        {1, 7.5, 7.5},  {3, 90, 500},    {4, -3, 0},      {4, 6.9f, 6},  {5, 1.5, 1.5},
        {6, -2, 0},     {7, 45.5, 45.5}, {8, 2.5, 2.5},   {11, 4.7f, 4}, {12, 5, 5},
        {13, 2.5, 2.5}, {14, -1, -1},    {15, 8.5, 8.5},  {16, .5, .5},  {18, 3, 0},
        {20, 1.5, 1.5}, {21, .5, .5},    {22, 17.9f, 17}, {25, 99, 99},  {27, 6.5, 6},
        {28, 3, 1000},  {29, 4, 4},      {29, 5, 5},      {30, 3, 0},
    };
    for (const auto& [prop, set, read] : kCases) {
        emitter.setProp(2, prop, set, {});
        EXPECT_EQ(emitter.getProp(2, prop), read) << prop;
    }
    EXPECT_EQ(emitter.getRotation(), 45.5);
    // What the emitter wrote under index 2 is read through the group, and index 1 is untouched.
    EXPECT_EQ(group->getProp(2, Group::kVariable), 6);
    EXPECT_EQ(group->getProp(1, Group::kVariable), 0);
    // Reads as 7 after 2.5 is set, so the counter adds the whole part to what it held instead of
    // replacing it.
    group->setProp(0, Group::kCounter, 2.5, {});
    EXPECT_EQ(group->getProp(0, Group::kCounter), 7);

    // An action below 0 hides the picture, and the next valid one shows it again.
    emitter.setProp(0, Emitter::kAction, -1, {});
    EXPECT_FALSE(emitter.getAnimation()->isVisible());
    emitter.setProp(0, Emitter::kAction, 2.5, {});
    EXPECT_TRUE(emitter.getAnimation()->isVisible());
    EXPECT_EQ(emitter.getInnerPlayer()->getActionID(), 6);
}

TEST_F(EmitterTest, ThePauseSwitchClearsTheFieldAndSilencesThePlaneUntilItIsTurnedBack) {
    addGun();
    Emitter& gun = *launch().getSubEmitter(0);
    const AttackManager& pass = the<AttackManager>();
    const auto planeFires = [&] { return !pass.getPlayerAttackers().empty(); };
    plane().resumeAllBulletEmitter();
    // Both sides must have bullets in the field first, or the checks for their absence would prove
    // nothing.
    ASSERT_TRUE(waitUntil([&] { return planeFires() && !pass.getEnemyAttackers().empty(); }, 60));

    gun.setProp(0, Emitter::kPauseSwitch, 1, {});
    EXPECT_THAT(bullets(), IsEmpty());
    frames();
    // What the plane fired earlier has to go, so that a bullet seen from here on must be a new
    // one.
    the<AttackManager>().clearPlayerBullets();
    EXPECT_FALSE(waitUntil(planeFires, 60));

    gun.setProp(0, Emitter::kPauseSwitch, 2, {});
    EXPECT_TRUE(waitUntil(planeFires, 60));
}

TEST_F(EmitterTest, ScriptsSteerAGroupUntilThePause) {
    design.groupScripts = {
        {0, 0, {change(Group::kX, 40, atFrame(3), 4, Script::kSubtract)}},
        {0,
         0,
         {change(Group::kRotation, 90,
                 {{Group::kX, Script::kLess, 65}, {Group::kFrame, Script::kGreater, 8}}),
          change(Group::kSpeed, 5, {{Group::kRotation, Script::kEqual, 90}})}}};
    // Frame 3 starts the first script, which takes 10 off x in each of the frames 4 to 7, down to
    // 60. The second needs both x below 65 and a frame above 8, so it turns the group in frame 9.
    // With the rotation at 90 the speed of 5 follows, and y falls from frame 10 on.
    launch();
    std::vector<Vec2> path;
    for (int frame = 1; frame <= 11; ++frame) {
        frames();
        path.emplace_back(std::round(group->getPositionX()), std::round(group->getPositionY()));
    }
    EXPECT_THAT(path, ElementsAre(Vec2(100, 600), Vec2(100, 600), Vec2(100, 600), Vec2(90, 600),
                                  Vec2(80, 600), Vec2(70, 600), Vec2(60, 600), Vec2(60, 600),
                                  Vec2(60, 600), Vec2(60, 595), Vec2(60, 590)));
    battleClock().pauseAllGameAction();
    frames(5);
    // The frame counter stands still as well, so conditions on it cannot come true in a pause.
    EXPECT_EQ(group->getProp(1, Group::kFrame), 11);
}

TEST_F(EmitterTest, ADiveBlocksEasedChangesOnly) {
    design.groupScripts = {
        {0, 0, {change(Group::kX, 300, atFrame(1), 2), change(Group::kY, 500, atFrame(1))}}};
    // An action with this tag marks the dive. While it lasts, the change of x over two frames is
    // dropped and the immediate one of y goes through.
    launch().runAction(FrameDelay::create(9))->setTag(ScriptHolder::kKamikazeTag);
    frames(5);
    EXPECT_EQ(group->getPosition(), Vec2(100, 500));
}

TEST_F(EmitterTest, ANegativeChangeOfTheHitPointsRaisesTheTrigger) {
    design.groupScripts = {{0, 0, {change(Group::kHpPercent, -1, atFrame(2), 5, Script::kAdd)}}};
    launch();
    // The flag goes up in frame 2, when the condition holds, and does not wait for the five frames
    // of the change.
    frames();
    EXPECT_FALSE(player().triggerFlags[0]);
    frames();
    EXPECT_TRUE(player().triggerFlags[0]);
    EXPECT_EQ(group->getPosition(), Vec2(100, 600));
}

// The screen is 80 taller than the 854 of the other tests, which is 40 on either side of the
// middle.
struct TallEmitterTest : EmitterTest {
    TallEmitterTest() : EmitterTest({480, 934}) {}
};

TEST_F(TallEmitterTest, ScriptsAreWrittenForTheMiddleOfTheScreen) {
    // Eased targets move outwards by 40: 854 to 894 and -50 to -90. Set at once, 854 becomes the
    // new top, 934. An added value stays as it is, 600 - 50 = 550. Conditions are shifted too: the
    // group at 600 counts as being at 560.
    const std::pair<Script, float> kCases[] = {
        {change(Group::kY, 854, atFrame(1)), 934},
        {change(Group::kY, 854, atFrame(1), 2), 894},
        {change(Group::kY, -50, atFrame(1), 2), -90},
        {change(Group::kY, -50, atFrame(1), 2, Script::kAdd), 550},
        {change(Group::kY, 300, {{Group::kY, Script::kEqual, 560}}), 340},
    };
    for (const auto& [script, y] : kCases) {
        design.groupScripts = {{0, 0, {script}}};
        launch();
        frames(4);
        EXPECT_EQ(group->getPositionY(), y);
        // Takes the group off the layer, so that the next case runs alone.
        group->removeFromParent();
    }
}

// --- guns that come and go

TEST_F(EmitterTest, AnIdleGunWaitsAndADeadOneIsMadeAgain) {
    // A positive life is a number of frames: this gun is still there after nine and gone in the
    // tenth.
    addGun().life = 10;
    addGun();
    design.subs[1].startsIdle = true;
    launch();
    EXPECT_THAT(shotsWithin(9), ElementsAre(2));
    EXPECT_TRUE(group->getSubEmitter(0));
    frames();
    EXPECT_FALSE(group->getSubEmitter(0));
    frames();
    // What is left is the body and the idle gun.
    EXPECT_EQ(group->getChildrenCount(), 2u);

    for (const int slot : {1, 0}) {
        // The same call wakes the idle gun and makes the dead one again. Either way the gun starts
        // from the beginning and fires in its second frame.
        group->activeEmitter(slot);
        EXPECT_THAT(shotsWithin(5), ElementsAre(2)) << slot;
    }
}

TEST_F(EmitterTest, AGunPinsItsGroupUntilItIsShotOff) {
    addTurret({60, 0});
    design.subs[0].allowMove = false;
    // Moving still works before the first frame, so the group is pinned at 200 and not at 100.
    launch().setPosition(200, 600);
    frames();
    group->setPosition(300, 600);
    EXPECT_EQ(group->getPositionX(), 200);

    // Exactly the turret's 40 hit points. Once it is gone, nothing holds the group any more.
    EXPECT_TRUE(Probe(40).strike(*group, {260, 600}));
    EXPECT_FALSE(group->getSubEmitter(0));
    group->setPosition(300, 600);
    EXPECT_EQ(group->getPositionX(), 300);
}

// --- being hit

TEST_F(EmitterTest, HitsWearTheBodyDownAndItsDeathFiresTheEffects) {
    const BulletEmitterGroupM& sparrow = *the<BulletManager>().getGroup(0);
    // The group's death sets off a gun from the sample data, named by its index.
    design.groupDieEffects = {sparrow.subs[0].record->index};
    launch();
    Probe probe(125);
    // The body's edge is at 106 and the probe begins at 107, so it misses by 1. At twice the scale
    // the edge is at 112 and the same strike hits.
    EXPECT_FALSE(probe.strike(*group, {108, 600}));
    EXPECT_FALSE(probe.grazed);
    group->setScale(2);
    for (int hit = 0; hit < 3; ++hit) EXPECT_TRUE(probe.strike(*group, {108, 600}));
    // Three hits of 125 leave 125 of 500.
    EXPECT_EQ(group->getProp(0, Group::kHpPercent), 25);
    frames(7);
    EXPECT_EQ(group->getMainEmitter()->getAnimation()->getColor(), Color3B(255, 0, 0));

    EXPECT_TRUE(probe.strike(*group, {108, 600}));
    // The fourth hit killed the group, so a fifth finds nothing and is not counted.
    EXPECT_FALSE(probe.strike(*group, {108, 600}));
    EXPECT_EQ(probe.hits, 4);
    EXPECT_FALSE(group->getParent());
    // The body fires nothing, so this shot comes from the gun that the death set off.
    EXPECT_THAT(shotsWithin(3), ElementsAre(2));
}

TEST_F(EmitterTest, AtItsDeathTheGroupAndTheGunsThatAreLeftAreHeard) {
    addTurret({60, 0}).dieSound = "sounds/xxfei.mp3";
    addTurret({-60, 0}).dieSound = "sounds/click.mp3";
    design.groupDieSound = "sounds/takeoff.mp3";
    launch();
    const engine::SoundRecorder recorder;
    Probe probe(500);
    // Shoots one turret off before the group dies. Its sound must not be heard at the group's
    // death, unlike that of the other turret.
    EXPECT_TRUE(probe.strike(*group, {160, 600}));
    EXPECT_TRUE(probe.strike(*group, {100, 600}));
    EXPECT_EQ(timesPlayed(recorder, "sounds/xxfei.mp3"), 0u);
    EXPECT_EQ(timesPlayed(recorder, "sounds/click.mp3"), 1u);
    EXPECT_EQ(timesPlayed(recorder, "sounds/takeoff.mp3"), 1u);
}

TEST_F(EmitterTest, OneLockMarkAtATimeFollowsItAlsoInAPause) {
    const auto marks = [] {
        std::vector<Vec2> places;
        for (const RefPtr<Node>& child : layer().getChildren()) {
            // The lock marks are the Spine nodes directly on the layer.
            if (dynamic_cast<cc::Spine*>(child.get())) places.push_back(child->getPosition());
        }
        return places;
    };
    Emitter& emitter = *launch().getMainEmitter();
    // Marks that are there from the start must be gone before the test counts its own.
    ASSERT_TRUE(waitUntil([&] { return marks().empty(); }, 300));
    battleClock().pauseAllGameAction();
    for (const Vec2 place : {Vec2(300, 500), Vec2(120, 700)}) {
        emitter.lockedByMissileWhenPaused();
        // The second call must not add another mark, as the list below has room for one.
        emitter.lockedByMissileWhenPaused();
        // Moved after the mark was set: the mark has to follow although the battle is paused.
        group->setPosition(place);
        frames(2);
        EXPECT_THAT(marks(), ElementsAre(place));
        EXPECT_TRUE(waitUntil([&] { return marks().empty(); }, 300));
    }
}

TEST_F(EmitterTest, AGunsBoxGoesAlongWithItsGroup) {
    addTurret({60, 0});
    launch().setPosition(300, 500);
    EXPECT_TRUE(Probe(15).strike(*group, {360, 500}));
    EXPECT_EQ(group->getSubEmitter(0)->getHp(), 25);
    // The turret's box is 12 wide around 360, so it reaches to 366: 364 lies within, 370 outside.
    EXPECT_TRUE(group->getHitBounds().meets({364, 500, 365, 501}));
    EXPECT_FALSE(group->getHitBounds().meets({370, 500, 371, 501}));

    // The distance goes in as the limit and comes out as what was found. The turret is 40 away, so
    // a limit of 41 finds it and 39 does not.
    float distance = 41;
    EXPECT_EQ(group->getNearestTarget({400, 500}, distance), group->getSubEmitter(0));
    EXPECT_NEAR(distance, 40, 0.01);
    distance = 39;
    EXPECT_FALSE(group->getNearestTarget({400, 500}, distance));
}

TEST_F(EmitterTest, ABombThatTheBodySurvivesHitsEveryGun) {
    // Fixes the bomb's cost at 30 for each emitter, so the results can be told apart: 500 to 470,
    // 40 to 10, and 30 to 0, which removes the gun.
    struct Tough : Group {
        using Group::Group;
        int getBombCostHp(Emitter*) override { return 30; }
    };
    addTurret({60, 0});
    addTurret({-60, 0}).life = -30;
    group = engine::autoreleased(new Tough(&design, false, true, false, false, -1));
    layer().addChild(group.get());
    // A bomb needs neither an attacker nor a shape, so both are left empty.
    EXPECT_TRUE(group->attackBy(nullptr, {}, {}, true));
    EXPECT_EQ(group->getMainEmitter()->getHp(), 470);
    EXPECT_EQ(group->getSubEmitter(0)->getHp(), 10);
    EXPECT_FALSE(group->getSubEmitter(1));
}

TEST_F(EmitterTest, OnThePlayersSideAGrazeIsMarkedAndAnyHitCounts) {
    addTurret({60, 0});
    launch(true);
    Probe probe(1);
    // On this side the turret at 160 cannot be hit. At 120 the probe is within the outer box,
    // which ends at 126, but outside the body's, which ends at 106: a graze.
    EXPECT_FALSE(probe.strike(*group, {160, 600}));
    EXPECT_FALSE(probe.grazed);
    EXPECT_FALSE(probe.strike(*group, {120, 600}));
    EXPECT_TRUE(probe.grazed);
    EXPECT_TRUE(probe.strike(*group, {100, 600}));
    // A single point of damage was enough, although the body has 500 hit points.
    EXPECT_FALSE(group->getMainEmitter());
}

TEST_F(EmitterTest, OnlyTheSelectedPlaneWearsItsAdvancedLook) {
    // Builds the plane's group without adding it to a layer and measures the first part of its
    // picture. The picture is taken off its own clock and updated by 0, which sets the pose
    // without moving time on.
    const auto widthOf = [](int planeId) {
        const auto* record = the<BulletManager>().getGroup(the<RDAirIDData>().getGroupID(planeId));
        cc::BaseAniPlayer& picture =
            *Group::create(record, true, true, true)->getMainEmitter()->getInnerPlayer();
        picture.setSelfUpdate(false);
        picture.update(0);
        return picture.getChildren()[0]->getContentSize().width;
    };
    const float plain = widthOf(3);
    player().setAdvanceLevel(3, 1);
    // The advance alone changes nothing until the plane is also the selected one.
    EXPECT_EQ(widthOf(3), plain);
    player().setCurPlaneShipIndex(3);
    EXPECT_GT(widthOf(3), plain);
    EXPECT_EQ(widthOf(4), plain);
}

// --- the sample weapons

TEST_F(EmitterTest, EveryPlaneAndWingmanHitsHarderAtHigherLevels) {
    // Enough hit points for no brick to fall during a measurement, which would open a gap in the
    // wall.
    body.life = -1'000'000;
    // A wall across the screen, as thick as an enemy.
    std::vector<Emitter*> wall;
    // Ten bodies, each 12 wide and scaled by 4, stand 48 apart and so leave no gap. Their heights
    // differ slightly, so no two are level.
    for (float x = 24; x < 480; x += 48) {
        launch().setScale(4);
        group->setPosition(x, 600 + x / 100);
        wall.push_back(group->getMainEmitter());
    }
    const auto damageOf = [&](int position, float scale) {
        Group* armed = Group::create(the<BulletManager>().getGroup(position), true, false, false);
        armed->setPosition(230, 200);
        armed->setScale(scale);
        layer().addChild(armed);
        // The first 90 frames let the guns get going. The maximum is then set anew, and the 240
        // frames after that are the ones that count.
        frames(90);
        for (Emitter* brick : wall) brick->setMaxHp(-body.life);
        frames(240);
        int damage = 0;
        for (Emitter* brick : wall) damage += brick->getMaxHp() - brick->getHp();
        armed->removeFromParent();
        // Bullets still in flight would otherwise add to the damage of the next weapon.
        the<AttackManager>().clearPlayerBullets();
        // 240 frames are four seconds, so this is the damage in one second.
        return damage / 4;
    };
    // Declared outside the loop because its step uses the value found inside: each round jumps
    // over all levels of one plane or wingman.
    int levels = 0;
    for (int first = 0; first < assetc::kFirstEnemyGroup; first += levels) {
        const bool isPlane = first < assetc::kFirstWingmanGroup;
        levels = isPlane ? assetc::kPlaneLevels : assetc::kWingmanLevels;
        std::vector<int> damages;
        for (int level = 0; level < levels; ++level) {
            damages.push_back(damageOf(first + level, isPlane ? 0.6f : 0.9f));
        }
        SCOPED_TRACE(std::to_string(first) + ": " + testing::PrintToString(damages));
        EXPECT_GT(damages[0], 20);
        // The top level must deal more than four times the damage of the first.
        EXPECT_GT(damages.back(), 4 * damages[0]);
        // Planes must not lose strength from one level to the next, though equal levels pass. For
        // wingmen just the first and last are compared.
        if (isPlane) {
            EXPECT_TRUE(std::is_sorted(damages.begin(), damages.end()));
        }
    }
}

}  // namespace
