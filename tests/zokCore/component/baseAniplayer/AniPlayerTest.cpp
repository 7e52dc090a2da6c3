/*
 * Checks the player that looks at the files of an animation and puts a matching inner player, for
 * clips or for skeletons, below itself. Changing the animation keeps the inner player when the
 * kind stays the same and replaces it otherwise; the last of such a change comes with the next
 * frame.
 */
#include <gmock/gmock.h>

#include "tests/support/Animations.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Skeletons.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

using namespace cc;

namespace {

// Numbers of animations, which must stand in the same order as the names given to files.number().
enum { kClip, kOtherClip, kSkeleton, kMissing };

class AniPlayerTest : public LiveScene {
protected:
    AniPlayerTest() {
        files.addClip("clip", flipBook({{1}, {1, 1}}));
        files.addClip("other", flipBook({{1}, {1}, {1}}));
        files.addSkeleton("skeleton", smallSkeleton(R"("go": {})"), {"go"});
        // There are two kinds of files for "clip"; the clip is expected to win.
        files.addSkeleton("clip", smallSkeleton(R"("go": {})"), {"go"});
        files.number({"clip", "other", "skeleton", "missing"});
    }
    AniPlayer* show(int animation, int action) {
        AniPlayer* player = AniPlayer::create(animation, action);
        scene->addChild(player);
        return player;
    }

    AnimationFiles files;
};

TEST_F(AniPlayerTest, TheFilesDecideWhoPlays) {
    EXPECT_EQ(AniPlayer::create("clip", 0)->getPlayerType(), BaseAniPlayer::kClipPlayer);
    EXPECT_EQ(AniPlayer::create(kSkeleton, 0)->getPlayerType(), BaseAniPlayer::kSkeletonPlayer);
    // The first has a number but no files, the other two are not numbers of any animation.
    for (const int animation : {int(kMissing), 99, -1}) {
        EXPECT_FALSE(AniPlayer::create(animation, 0));
    }
    // The length is given because the text begins with a zero byte and would otherwise end there.
    files.write("ANIMATION/damaged.actor", std::string("\0\1\0\3pic", 7));
    EXPECT_FALSE(AniPlayer::create("damaged", 0));
}

TEST_F(AniPlayerTest, AnotherAnimationOfTheSameKindKeepsTheInnerPlayer) {
    AniPlayer* player = show(kClip, 0);
    BaseAniPlayer* inner = player->getInnerPlayer();
    player->resetAnimation({kClip, 1});
    EXPECT_EQ(inner->getActionID(), 1);
    player->resetAnimation({kOtherClip, 2});
    // The other clip is not in place yet: the old one has 2 actions, the new one 3.
    EXPECT_EQ(inner->getActionCount(), 2);
    frames();
    EXPECT_EQ(inner->getActionCount(), 3);
    EXPECT_EQ(inner->getActionID(), 2);
    EXPECT_EQ(player->getInnerPlayer(), inner);
}

TEST_F(AniPlayerTest, AnAnimationOfTheOtherKindBringsANewOne) {
    AniPlayer* player = show(kClip, 0);
    // Holds on to the old player so that it can still be looked at after it has been detached.
    const RefPtr<BaseAniPlayer> old = player->getInnerPlayer();
    player->resetAnimation({kSkeleton, 0});
    EXPECT_EQ(player->getPlayerType(), BaseAniPlayer::kSkeletonPlayer);
    EXPECT_FALSE(old->isVisible());
    EXPECT_TRUE(old->getParent());
    frames();
    EXPECT_FALSE(old->getParent());
    EXPECT_EQ(player->getChildrenCount(), 1u);

    // Without files the outer player is left empty but usable, and the next animation fills it
    // again.
    player->resetAnimation({kMissing, 0});
    frames();
    EXPECT_EQ(player->getChildrenCount(), 0u);
    player->resetAnimation({kClip, 0});
    EXPECT_EQ(player->getPlayerType(), BaseAniPlayer::kClipPlayer);
}

TEST_F(AniPlayerTest, ACopyHasTheShapeButNotThePlace) {
    AniPlayer* player = show(kClip, 1);
    player->setPosition(10, 20);
    player->setRotation(45);
    player->setScale(2, 3);
    const AniPlayer* copy = player->clone(false);
    EXPECT_EQ(copy->getInnerPlayer()->getActionID(), 1);
    // The original is at (10, 20); a copy starts at zero.
    EXPECT_EQ(copy->getPosition(), Vec2());
    EXPECT_EQ(copy->getRotation(), 45);
    EXPECT_EQ(copy->getScaleX(), 2);
    EXPECT_EQ(copy->getScaleY(), 3);
}

}  // namespace
