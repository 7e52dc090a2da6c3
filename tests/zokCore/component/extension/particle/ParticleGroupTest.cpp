/*
 * Plays particle groups in a live scene and checks when they end, what they spawn and how they
 * follow a path. The fixture puts two emitter records into the shared manager; a test alters these
 * records and then calls play, which builds a group from them. So changes come before play, except
 * where a test edits a group that is already there. After that frames move everything on, 60 to a
 * second, and callbacks, tags and positions tell what happened. The last test reads a path from
 * text and needs no scene.
 */
#include <gmock/gmock.h>

#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/service/SoundRecorder.h"
#include "tests/support/Animations.h"
#include "tests/support/LiveScene.h"
#include "tests/support/ParticleRecords.h"

using cc::ParticleGroup;
using Data = cc::ExtendParticleData;

namespace {

// "boom" has a layer that is over after 0.1 s and one that lasts 0.5 s.
class ParticleGroupTest : public LiveScene {
protected:
    // The reference in the result keeps the group alive after it has left the scene, so a test can
    // still ask it for its parent.
    RefPtr<ParticleGroup> play(const std::string& name = "boom") {
        ParticleGroup* group = manager.createParticleGroupByName(name);
        scene->addChild(group);
        return group;
    }
    // Of one stretch: 60 to the right in a second.
    cc::PathData& addPath() {
        // Assigning an empty path first drops what an earlier call left, so a loop over cases can
        // call this again.
        cc::PathData& path = manager.pathData["way"] = {};
        path.name = manager.groupData["boom"].runPathName = "way";
        path.points.emplace_back();
        path.points[0].duration = 1;
        path.points[0].endPoint = {60, 0, 0};
        return path;
    }

    cc::ExtendParticleDataManager& manager = particleEditor();
    // Two particles that live 0.1 s, and below five that live 0.5 s.
    Data& flash = makeOneShot(addEmitter("boom\\layer\\flash"), 2, 0.1f);
    Data& smoke = makeOneShot(addEmitter("boom\\back\\smoke"), 5, 0.5f);
};

TEST_F(ParticleGroupTest, LeavesAfterItsLastEmitter) {
    flash.removeOnFinish = smoke.removeOnFinish = true;
    EXPECT_EQ(manager.createParticleGroupByName("nothing"), nullptr);
    const auto group = play();
    std::string told;
    group->emissionEndCallback = [&](ParticleGroup*) { told += "ended "; };
    group->finishCallback = [&](ParticleGroup* each) {
        told += each->isVisible() ? "leaves" : "late";
    };
    // A third of a second is past the flash but not past the smoke, which has to keep the group
    // going.
    frames(20);
    EXPECT_EQ(emitterOf(group.get(), "flash"), nullptr);
    EXPECT_TRUE(group->isRunning());

    // Goes frame by frame and stops at the callbacks, because the state in between lasts one
    // frame: the group is still visible inside the callback, hidden right after it, and out of the
    // scene a frame later.
    for (int i = 0; i < 20 && told.empty(); ++i) frames();
    EXPECT_EQ(told, "ended leaves");
    EXPECT_FALSE(group->isVisible());
    EXPECT_EQ(group->getParent(), scene.get());
    frames();
    EXPECT_EQ(group->getParent(), nullptr);
}

TEST_F(ParticleGroupTest, MayBeGoneBeforeItsOwnRemoval) {
    flash.removeOnFinish = smoke.removeOnFinish = true;
    // The callback takes the group out before the group would do so itself, which then has to cope
    // with having no parent. The second group has no callback and goes the usual way.
    play()->finishCallback = [](ParticleGroup* group) { group->removeFromParent(); };
    scene->addChild(manager.createParticleGroupByName("boom", {30, 40}));
    EXPECT_EQ(scene->getChildren()[1]->getPosition(), Vec2(30, 40));
    EXPECT_FALSE(scene->getChildren()[1]->isRunning());
    frames(40);
    EXPECT_EQ(scene->getChildrenCount(), 0u);
}

TEST_F(ParticleGroupTest, OneThatStaysPlaysAgainWhenItIsShown) {
    const auto group = play();
    int ends = 0;
    group->emissionEndCallback = [&](ParticleGroup*) { ++ends; };
    frames(40);
    group->setVisible(false);
    EXPECT_FALSE(group->isRunning());
    group->setVisible(true);
    EXPECT_TRUE(group->isRunning());

    // A pause straight after the restart holds the burst back without losing it: the five
    // particles come once the pause is over.
    group->setPauseEmissions(true);
    frames(3);
    EXPECT_EQ(emitterOf(group.get(), "smoke", "back")->getParticleCount(), 0);
    group->setPauseEmissions(false);
    frames();
    EXPECT_EQ(emitterOf(group.get(), "smoke", "back")->getParticleCount(), 5);
    frames(40);
    // One end for each of the two plays; the pause adds none.
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(group->getParent(), scene.get());
}

TEST_F(ParticleGroupTest, EventsPlaySoundsAndSpawnGroupsJustAboveIt) {
    const AnimationFiles files;
    files.addSounds({"shot"});
    const engine::SoundRecorder recorder;
    addEmitter("echo\\layer\\e");
    flash.emitterEvents = {
        {0, 0, "", 0, 0, "sounds/shot.mp3"}, {1, 0, "echo", 0, 0, ""}, {1, 0, "nothing", 0, 0, ""}};
    cc::ParticleGroupEditorData& boom = manager.groupData["boom"];
    // The new group appears where the emitter is, summed over group, layer and emitter: 100 + 10 +
    // 1 and 200 + 20 + 2. Its order is one above the 7 of its source.
    boom.position = {100, 200};
    boom.zOrder = 7;
    boom.layers["layer"].position = {10, 20};
    boom.layers["layer"].emitters["flash"].position = {1, 2};
    play();
    frames(3);
    // The group that fired and the echo; the name without a record adds nothing.
    ASSERT_EQ(scene->getChildrenCount(), 2u);
    const Node* echo = scene->getChildByTag(678);
    EXPECT_EQ(echo->getPosition(), Vec2(111, 222));
    EXPECT_EQ(echo->getLocalZOrder(), 8);
    ASSERT_EQ(recorder.sounds().size(), 1u);

    // Without a group there is no place for another.
    scene->addChild(cc::ParticleSystemExtend::createWithExtendParticalDataNamePath(flash.namePath));
    frames(3);
    // The third child is the lone emitter itself.
    EXPECT_EQ(scene->getChildrenCount(), 3u);
}

TEST_F(ParticleGroupTest, ThePreviewMarksAndHidesInsteadOfRemoving) {
    flash.removeOnFinish = smoke.removeOnFinish = manager.previewMode = true;
    cc::ParticleSystemExtend::ParticleDebugShowOpacity = 50;
    const auto group = play(), spawned = play();
    // The tag is that of groups spawned by events. These are removed even in the preview, while
    // the others are just hidden.
    spawned->setTag(678);
    EXPECT_EQ(group->getChildren()[0]->getBoundingBox(), Rect(-50, -50, 100, 100));
    frames(40);
    EXPECT_FALSE(group->isVisible());
    EXPECT_FALSE(emitterOf(group.get(), "flash")->isVisible());
    EXPECT_EQ(group->getParent(), scene.get());
    EXPECT_EQ(spawned->getParent(), nullptr);
}

TEST_F(ParticleGroupTest, TheEditorChangesAGroupThatPlays) {
    const auto group = play();
    addEmitter("boom\\layer\\ring", 2);
    Data& dust = addEmitter("boom\\layer\\ring\\dust", 4);
    // The first path adds the ring. The second is there already, the third has no record and the
    // last names no emitter, so the layer ends with flash and ring.
    for (const char* path :
         {"boom\\layer\\ring", "boom\\layer\\ring", "boom\\layer\\none", "boom"}) {
        group->addParticleSystem("layer", path);
    }
    EXPECT_EQ(group->getChildByName("layer")->getChildrenCount(), 2u);
    const auto* ring = emitterOf(group.get(), "ring");
    dust.maxParticles = 9;
    // Carries the new limit from the record to sub-systems that exist already; the second of them
    // stands for the rest.
    group->refreshParticleSystemBaseOptions(dust.namePath);
    EXPECT_EQ(ring->getSubSystems("dust").at(1)->getTotalParticles(), 9);

    EXPECT_EQ(manager.getParticleEmitterEditorData({"boom", "layer", "ring", "dust"})->name,
              "dust");
    // Two parts lead to a layer, which is not an emitter.
    EXPECT_EQ(manager.getParticleEmitterEditorData({"boom", "layer"}), nullptr);
    manager.DeleteParticleEditorDataByPath("boom\\layer\\ring\\dust");
    // A path with an unknown layer changes nothing, and the name of a group alone takes the whole
    // group away.
    manager.DeleteParticleEditorDataByPath("boom\\none\\ring");
    EXPECT_TRUE(manager.getParticleEmitterEditorData({"boom", "layer", "ring"})->children.empty());
    manager.DeleteParticleEditorDataByPath("boom");
    EXPECT_TRUE(manager.groupData.empty());
}

// --- paths

TEST_F(ParticleGroupTest, GoesItsPathAsOftenAsThatSays) {
    manager.groupData["boom"].position = {100, 200};
    // Starting from 100 + 5, a cycle adds 60. Two cycles end at 225. An endless path has done two
    // and a half by then: it carries on to 255, or with fresh cycles starts from 105 again and
    // stands at 135. No repeats means no movement.
    const struct {
        bool forever, fresh;
        int repeats;
        float x;  // after 2.5 s, from 105
    } cases[] = {{false, false, 2, 225},
                 {false, true, 2, 225},
                 {true, false, 1, 255},
                 {true, true, 1, 135},
                 {false, false, 0, 105}};
    for (const auto& each : cases) {
        cc::PathData& path = addPath();
        path.startOffset = {5, -8, 0};
        path.loopForever = each.forever;
        path.freshEachCycle = each.fresh;
        path.repeatCount = each.repeats;
        const auto group = play();
        frames(150);
        EXPECT_NEAR(group->getPositionX(), each.x, 3.5) << each.forever << each.fresh;
        EXPECT_EQ(group->getPositionY(), 192);
        // Paths with an end take two seconds at most and are over by now, so the tag finds just
        // the endless ones, which the reset must stop.
        EXPECT_EQ(group->getActionByTag(345) != nullptr, each.forever);
        group->reset();
        EXPECT_EQ(group->getNumberOfRunningActions(), 0u);
    }
}

TEST_F(ParticleGroupTest, AStretchCurvesTurnsScalesAndFiresItsEvents) {
    addEmitter("echo\\layer\\e");
    cc::PathPointData& curve = addPath().points.emplace_back();
    curve.segmentType = cc::PathPointData::Bezier;
    curve.duration = 1;
    // After 90 frames the group is halfway through this second stretch. The curve is at 3/8 x 80 +
    // 3/8 x 80 = 60, the turn at 100 + 40 x 0.5 x 0.5 = 110 because of its ease, and the scale,
    // which is not relative, halfway from 2 to 3.
    curve.control1 = curve.control2 = {0, 80, 0};
    curve.rotationEnabled = curve.rotationRelative = curve.scaleEnabled = curve.skewEnabled = true;
    curve.rotation = {0, 0, 40};
    curve.rotationEase = 19;  // quadratic in
    curve.scale = {3, 3, 1};
    curve.skew = {10, 20};
    curve.events = {{1, 0, "echo", 0, 0, ""}};
    const auto group = play();
    group->setRotation(100);
    group->setScale(2);
    frames(55);
    // The event sits at the start of the second stretch, so it must wait for the first one to end,
    // at x = 60.
    EXPECT_EQ(scene->getChildByTag(678), nullptr);
    frames(35);
    EXPECT_NEAR(group->getPositionY(), 60, 0.5);
    EXPECT_NEAR(group->getRotation(), 110, 1);
    EXPECT_NEAR(group->getScaleX(), 2.5, 0.03);
    EXPECT_NEAR(group->getSkewY(), 10, 0.5);
    EXPECT_NEAR(scene->getChildByTag(678)->getPositionX(), 60, 0.01);
}

TEST_F(ParticleGroupTest, AnEmitterStartsItsPathAnewWhenItIsReset) {
    cc::PathData& path = addPath();
    // Around a duration of 1 this reaches from -4 to 6. What falls below 0 becomes 0, which the
    // smallest of the 40 draws shows.
    path.points[0].durationVariance = 5;
    std::set<float> durations;
    for (int i = 0; i < 40; ++i)
        durations.insert(manager.getPathAction("way", scene.get())->getDuration());
    EXPECT_NEAR(*durations.begin(), 0, 1e-5);
    EXPECT_GT(*durations.rbegin(), 3);
    EXPECT_EQ(manager.getPathAction("none", scene.get()), nullptr);
    EXPECT_EQ(manager.createEaseAction(31, DelayTime::create(1)), nullptr);

    path.points[0].durationVariance = 0;
    flash.movePathName = "way";
    const auto group = play();
    // The path is over after 60 frames. Half a second after the reset the emitter is at 30 again,
    // so it went back to its start and did not go on from 60.
    frames(70);
    group->reset();
    frames(30);
    EXPECT_NEAR(emitterOf(group.get(), "flash")->getPositionX(), 30, 1.1);
}

TEST(PathDataTest, ReadsTheEditorsText) {
    // A field holds its own position as its value, so an expected value tells which field it was
    // read from. Just the first and the 24th are 1, and of the two flags checked below one comes
    // out set.
    std::string numbers;
    for (int field = 1; field <= 47; ++field)
        numbers += (field == 24 ? "1" : std::to_string(field)) + "&";
    cc::PathData path;
    // The points from before must be replaced and not added to. Of the three parts between the
    // bars the middle one is too short to be a point, and the last one's event has too few parts
    // to count.
    path.points.resize(5);
    path.parseStringToPathPointData(numbers + "1#echo#7#0.5#|1&2|" + numbers + "1#echo");
    ASSERT_EQ(path.points.size(), 2u);
    const cc::PathPointData& point = path.points[0];
    EXPECT_EQ(point.moveEase, 4);
    EXPECT_EQ(point.control2Variance, Vec3(20, 21, 22));
    EXPECT_TRUE(point.rotationEnabled && !point.rotationRelative);
    EXPECT_EQ(point.scale, Vec3(35, 36, 37));
    EXPECT_EQ(point.skewVariance, Vec2(46, 47));
    ASSERT_EQ(point.events.size(), 1u);
    EXPECT_EQ(point.events[0].name, "echo");
    EXPECT_EQ(point.events[0].floatValue, 0.5f);
    EXPECT_TRUE(path.points[1].events.empty());
}

}  // namespace
