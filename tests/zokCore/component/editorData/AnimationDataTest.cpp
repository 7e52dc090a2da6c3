/*
 * Writes clips, skeletons and their lists to files and checks what the data managers read back or
 * refuse. Clips are built in memory, often damaged on purpose, written through the asset
 * compiler's writer and read by the game's own reader, so the two must agree on the format.
 * Skeletons are looked up by name, with an atlas of their own or one shared through a map file.
 * Each test has its own EditorDataManager, so nothing it has loaded is carried into the next.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "tests/support/Animations.h"
#include "tests/support/Skeletons.h"
#include "tools/assetc/animations/ClipFile.h"
#include "zokCore/component/InputStream.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/AnimationData.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/editorData/SpineAnimationData.h"

using namespace cc;

namespace {

class AnimationDataTest : public testing::Test {
protected:
    AnimationFiles files;
    EditorDataManager data;
};

TEST_F(AnimationDataTest, AClipComesBackAsItWasWritten) {
    // Key frames of all actions lie in one list: index 0 belongs to action 0, and 1 and 2 to
    // action 1. What is set on keyFrames[1] is therefore read back as action 1, key frame 0.
    AnimationData clip = flipBook({{3}, {2, 255}});
    clip.pictures = {{"vfs/a.png", {"vfs/b.png", "vfs/c.png"}}, {"vfs/d.png", {}}};
    // 300 and 400 are beyond one byte, and negative numbers follow in the parts and boxes, so lost
    // size or sign would show.
    clip.modules = {{0, Rect(1, 2, 30, 40)}, {1, Rect(300, 400, 5, 6)}};
    clip.parts = {{7, 1, Vec2(-20, 30), 0}, {0, 0, Vec2(5, -6), -1}};
    // The first two numbers choose the collision and the attack box. Key frame 0 of action 1 shows
    // frame 1, which starts with 1 and so gets collision box 1; frame 0 has 1 in second place and
    // gets attack box 1.
    clip.frames = {{0, 1, 0, 0}, {1, 0, 0, 2}};
    clip.tints = {{-90, 1.5f, -0.25f, {10, 20, 30, 40}}};
    clip.collisionBoxes = {Rect(), Rect(-8, -9, 16, 18)};
    clip.attackBoxes = {Rect(), Rect(1, 2, 3, 4)};
    clip.keyFrames[1].frame = 1;
    clip.keyFrames[1].sound = 12;
    clip.keyFrames[1].customValues = {{5, -7}, {-1, 8}};
    clip.keyFrames[2].zones = {{3, Rect(-1, -2, 3, 4)}};
    files.addClip("clip", clip);

    const auto read = data.getAnimationDataBy("clip");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->pictures[0].path, "vfs/a.png");
    EXPECT_THAT(read->pictures[0].alternatives, testing::ElementsAre("vfs/b.png", "vfs/c.png"));
    EXPECT_EQ(read->modules[1].rect, Rect(300, 400, 5, 6));
    EXPECT_EQ(read->parts[0].transform, 7);
    EXPECT_EQ(read->parts[0].corner, Vec2(-20, 30));
    EXPECT_EQ(read->parts[1].tint, -1);
    EXPECT_EQ(read->tints[0].rotation, -90);
    EXPECT_EQ(read->tints[0].scaleY, -0.25f);
    EXPECT_EQ(read->tints[0].color, Color4B(10, 20, 30, 40));
    EXPECT_EQ(read->getCollisionBox(1, 0), Rect(-8, -9, 16, 18));
    EXPECT_EQ(read->getAttackBox(0, 0), Rect(1, 2, 3, 4));
    // An action that does not exist gets the same box as action 0, key frame 0, not an empty one.
    EXPECT_EQ(read->getAttackBox(9, 9), Rect(1, 2, 3, 4));
    EXPECT_EQ(read->findKeyFrame(1, 1)->duration, 255);
    EXPECT_EQ(read->findKeyFrame(1, 0)->sound, 12);

    EXPECT_EQ(read->getKeyFrameBaseData(1, 1, 0), 3);
    EXPECT_FALSE(read->isKeyFrameBaseDataExist(1, 1, 3));
    EXPECT_EQ(read->getKeyFrameCustomData(1, 0, -1), 8);
    // A missing value reads as 0, a missing zone as a rectangle of four times -1, so a caller can
    // tell the latter from an empty zone.
    EXPECT_EQ(read->getKeyFrameCustomData(1, 1, 5), 0);
    EXPECT_EQ(read->getKeyFrameCustomZoneData(1, 1, 3), Rect(-1, -2, 3, 4));
    EXPECT_EQ(read->getKeyFrameCustomZoneData(1, 0, 3), Rect(-1, -1, -1, -1));
}

TEST_F(AnimationDataTest, DamagedClipsAreRefused) {
    const AnimationData good = [] {
        AnimationData clip = flipBook({{1}});
        clip.pictures = {{"vfs/a.png", {}}};
        clip.modules = {{0, Rect(0, 0, 1, 1)}};
        clip.parts = {{0, 0, {}, -1}};
        clip.frames = {{0, 0, 0, 1}};
        return clip;
    }();
    files.addClip("good", good);
    // The undamaged clip must load, or the refusals below would prove nothing about the single
    // damage in each.
    EXPECT_TRUE(data.getAnimationDataBy("good"));

    // Each damage makes one number point outside its list, which has a single entry, or none in
    // the case of tints. A tint of -1 is fine and means none, so 0 is already too far; transforms
    // end at 7.
    void (*const damages[])(AnimationData&) = {
        [](AnimationData& c) { c.modules[0].picture = 1; },
        [](AnimationData& c) { c.parts[0].module = 1; },
        [](AnimationData& c) { c.parts[0].module = -1; },
        [](AnimationData& c) { c.parts[0].transform = 8; },
        [](AnimationData& c) { c.parts[0].tint = 0; },
        [](AnimationData& c) { c.frames[0].partCount = 2; },
        [](AnimationData& c) { c.keyFrames[0].frame = -1; },
        [](AnimationData& c) { c.actions[0].keyFrameCount = 2; },
        [](AnimationData& c) { c.actions[0].firstKeyFrame = -1; },
    };
    for (const auto& damage : damages) {
        AnimationData clip = good;
        damage(clip);
        // The same name is written again each time, and each round expects a message of its own,
        // so a refused clip must not be remembered.
        files.addClip("bad", clip);
        const engine::LogCapture log;
        EXPECT_FALSE(data.getAnimationDataBy("bad"));
        EXPECT_EQ(log.count("ANIMATION/bad.actor is damaged"), 1);
    }
}

TEST_F(AnimationDataTest, AClipThatIsCutShortIsRefused) {
    zok::DataOutputStreamEx out("");
    assetc::writeClip(out, flipBook({{1, 1}, {1}}));
    const std::string whole = out.pending();
    // Tries every length from nothing up to the whole clip. Only the last is accepted, so even one
    // missing byte at the end has to be noticed.
    for (size_t size = 0; size <= whole.size(); ++size) {
        InputStream in(reinterpret_cast<const unsigned char*>(whole.data()), size);
        EXPECT_EQ(AnimationData().initWithStream(in), size == whole.size()) << size;
    }
}

TEST_F(AnimationDataTest, SkeletonsHaveTheEditorsActions) {
    // Three actions share two animations, as "hop" is both action 0 and action 2.
    files.addSkeleton("figure", smallSkeleton(R"("hop": {}, "walk": {})"), {"hop", "walk", "hop"});
    const auto figure = data.getSpineAnimationDataBy("figure");
    ASSERT_TRUE(figure);
    // Asking twice gives the same object, so the file is not read into a second one.
    EXPECT_EQ(data.getSpineAnimationDataBy("figure"), figure);
    EXPECT_EQ(figure->getActionCount(), 3);
    EXPECT_EQ(figure->getActionNameByIndex(1), "walk");
    EXPECT_EQ(figure->getActionNameByIndex(3), "");
    EXPECT_EQ(figure->getAttackBox(1), Rect(1, 2, 11, 21));
    // The boxes differ by action: 11 and 21 belong to action 1, 32 and 42 to action 2. Action 0
    // answers with those of 2.
    EXPECT_EQ(figure->getCollisionBox(0), Rect(3, 4, 32, 42));  // those of its last number
    EXPECT_EQ(figure->getAttackBox(3), Rect());
}

TEST_F(AnimationDataTest, SkeletonsMayShareAnAtlas) {
    files.addSkeleton("figure", smallSkeleton(R"("hop": {})"), {});
    files.write("EFFECT/twin.json", smallSkeleton(R"("hop": {})"));
    files.write("EFFECT/lost.json", smallSkeleton(R"("hop": {})"));
    // A line names the owner of an atlas, then the skeletons that use it. Empty names between
    // commas and a line without a colon do no harm. The owner "nowhere" has no atlas, so "lost" is
    // refused although its own file is there.
    files.write("EFFECT/atlas.map", "figure:,twin,,sister\r\nnowhere:lost\r\nalone\r\n");
    EXPECT_TRUE(data.getSpineAnimationDataBy("twin"));
    EXPECT_FALSE(data.getSpineAnimationDataBy("lost"));
    EXPECT_FALSE(data.getSpineAnimationDataBy("stranger"));
}

TEST_F(AnimationDataTest, AnimationsAreKnownByTheirNumbers) {
    files.addClip("second", flipBook({{1}}));
    files.number({"first", "second", "second"});
    auto& scenes = the<SceneCommonDataManager>();
    // "second" has the numbers 1 and 2, and the name leads to the later one. Either number leads
    // back to the name, which is how number 1 finds the clip.
    EXPECT_EQ(scenes.getClassIDByAniFileName("second"), 2);
    EXPECT_EQ(scenes.getClassIDByAniFileName("third"), -1);
    EXPECT_EQ(scenes.getAniFileNameByClassID(3), "__cantFind__");
    EXPECT_TRUE(data.getAnimationDataBy(1));
    // Number 0 is "first", which is listed but has no clip file.
    EXPECT_FALSE(data.getAnimationDataBy(0));
    EXPECT_FALSE(data.getAnimationDataBy(-1));
}

}  // namespace
