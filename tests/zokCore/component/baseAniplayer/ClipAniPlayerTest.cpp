/*
 * Steps a clip player by hand and compares the key frames it passes, the ends it reports and the
 * sounds it plays. In play(), flipBook() gets a list of durations for each action, and its key
 * frames are numbered from 1 through all the actions. The key frame shown at the start counts as
 * its own first step, so one that lasts 2 steps is left with the second update.
 */
#include <gmock/gmock.h>

#include "engine/service/SoundRecorder.h"
#include "tests/support/Animations.h"
#include "zokCore/component/baseAniplayer/ClipAniPlayer.h"

using namespace cc;

namespace {

// A clip that its owner steps. Where it is, is told by the numbers of key frames.
class ClipAniPlayerTest : public testing::Test {
protected:
    // Replaces the player of an earlier call, but leaves ends as it is; a test that plays several
    // times must set it back itself.
    ClipAniPlayer* play(AnimationData clip, AniPlayState state,
                        AniPlayType type = AniPlayType::Forward, int action = 0, int keyFrame = 0) {
        player = ClipAniPlayer::create(std::make_shared<AnimationData>(std::move(clip)),
                                       {-1, action, keyFrame, false, state, type});
        player->setPlayOverFunction([this](void*) { ++ends; });
        return player.get();
    }
    // After each of so many steps.
    std::vector<int> steps(int count) {
        // The starting place is not in the list, since each entry is read after an update.
        std::vector<int> places;
        for (; count > 0; --count) {
            player->update(0);
            places.push_back(player->getKeyFrameBaseData(0));
        }
        return places;
    }

    RefPtr<ClipAniPlayer> player;
    int ends = 0;
};

using testing::ElementsAre;

TEST_F(ClipAniPlayerTest, KeyFramesFollowEachOtherInTheWayOfThePlayState) {
    // Action 1 has the key frames 2, 3 and 4, which last 2, 1 and 3 steps. Forward, the start uses
    // up one step of key frame 2, so the updates give 2, 3, 4, 4, 4 and then 2 again. Backward it
    // begins at 4, with two steps left. A player that runs once rests at its last key frame and
    // reports one end, while one that is over stays at the first and reports an end with each
    // step.
    const AnimationData clip = flipBook({{1}, {2, 1, 3}});
    const struct {
        AniPlayState state;
        AniPlayType type;
        std::vector<int> places;
        int ends;
    } cases[] = {
        {AniPlayState::Loop, AniPlayType::Forward, {2, 3, 4, 4, 4, 2, 2, 3}, 0},
        {AniPlayState::Loop, AniPlayType::Backward, {4, 4, 3, 2, 2, 4, 4, 4}, 0},
        {AniPlayState::Once, AniPlayType::Forward, {2, 3, 4, 4, 4, 4, 4, 4}, 1},
        {AniPlayState::Once, AniPlayType::Backward, {4, 4, 3, 2, 2, 2, 2, 2}, 1},
        {AniPlayState::Over, AniPlayType::Forward, {2, 2, 2, 2, 2, 2, 2, 2}, 8},
    };
    for (const auto& c : cases) {
        ends = 0;
        play(clip, c.state, c.type, 1);
        EXPECT_EQ(steps(8), c.places);
        EXPECT_EQ(ends, c.ends);
    }
}

TEST_F(ClipAniPlayerTest, AStillPictureShowsItsKeyFrame) {
    // The last argument counts from 0 within the action, so 2 is key frame number 3.
    play(flipBook({{1, 1, 1}}), AniPlayState::Over, AniPlayType::Forward, 0, 2);
    EXPECT_THAT(steps(2), ElementsAre(3, 3));
}

TEST_F(ClipAniPlayerTest, ANewActionStartsEvenWhenTheLastOneHasEnded) {
    play(flipBook({{1}, {1, 1}}), AniPlayState::Once);
    steps(3);
    // The same action without force changes nothing: the player has ended and stays so. After
    // reset() it plays and ends again.
    player->setActionID(0, false);
    steps(3);
    EXPECT_EQ(ends, 1);
    player->reset();
    steps(3);
    EXPECT_EQ(ends, 2);
    // Another action starts even without force: key frame 2 is the start, the first update gives
    // 3, and there it ends for the third time.
    player->setActionID(1, false);
    EXPECT_THAT(steps(3), ElementsAre(3, 3, 3));
    EXPECT_EQ(ends, 3);
}

TEST_F(ClipAniPlayerTest, TheEndMayStartTheNextAction) {
    // Takes the place of the counter set by play() and removes itself when it is called. The first
    // update ends action 0, and the new action must be visible within that same update, so the
    // list begins with 2 and not with 1.
    play(flipBook({{1}, {1, 1}}), AniPlayState::Once)->setPlayOverFunction([this](void*) {
        player->setPlayOverFunction(nullptr);
        player->setActionID(1, true);
        player->setPlayState(AniPlayState::Loop, true);
    });
    EXPECT_THAT(steps(4), ElementsAre(2, 3, 2, 3));
}

// Somebody waits for its end.
TEST_F(ClipAniPlayerTest, AnActionThatTheClipLacksEndsAtOnce) {
    // The clip has one action and number 7 is asked for; the end must still be reported, and just
    // once.
    play(flipBook({{5}}), AniPlayState::Once, AniPlayType::Forward, 7);
    steps(3);
    EXPECT_EQ(ends, 1);
}

TEST_F(ClipAniPlayerTest, ExtraStepsHoldOneKeyFrameOnly) {
    // The first key frame lasts 2 + 3 = 5 steps, one of which is the start, so it fills four
    // updates; the second keeps its 2.
    play(flipBook({{2, 2}}), AniPlayState::Loop)->setExDuration(3);
    EXPECT_THAT(steps(8), ElementsAre(1, 1, 1, 1, 2, 2, 1, 1));
}

TEST_F(ClipAniPlayerTest, StandsStillBehindAHiddenParentWhenItShall) {
    const RefPtr<Node> parent = Node::create();
    parent->addChild(play(flipBook({{1, 1, 1, 1, 1}}), AniPlayState::Loop));
    parent->setVisible(false);
    // By default a hidden parent does not stop the player; with the switch on it waits at key
    // frame 3 and later goes on from there.
    EXPECT_THAT(steps(2), ElementsAre(2, 3));
    player->pauseWhenParentHidden = true;
    EXPECT_THAT(steps(2), ElementsAre(3, 3));
    parent->setVisible(true);
    EXPECT_THAT(steps(2), ElementsAre(4, 5));
}

TEST_F(ClipAniPlayerTest, TellsHowLongUntilItAttacks) {
    AnimationData clip = flipBook({{2, 3, 4}, {5}});
    clip.frames.push_back({0, 1, 0, 0});
    clip.attackBoxes = {Rect(), Rect(0, 0, 5, 5)};
    // Only the third key frame shows the added frame with the attack box. It comes after 2 + 3 = 5
    // steps, and the number falls with each step down to 0. Action 1 has no such frame, which
    // gives 10000.
    clip.keyFrames[2].frame = 1;
    play(clip, AniPlayState::Loop);
    EXPECT_EQ(player->getGoAttackSequenceFrame(), 5);
    steps(1);
    EXPECT_EQ(player->getGoAttackSequenceFrame(), 4);
    steps(4);
    EXPECT_EQ(player->getGoAttackSequenceFrame(), 0);
    player->setActionID(1, true);
    EXPECT_EQ(player->getGoAttackSequenceFrame(), 10000);
}

TEST_F(ClipAniPlayerTest, ASoundComesWithTheBeginningOfItsKeyFrame) {
    const AnimationFiles files;
    files.addSounds({"step", "stamp"});
    const engine::SoundRecorder recorder;
    AnimationData clip = flipBook({{2, 2}, {1}});
    // The indexes here count from 0, so the second key frame plays "stamp" and the one of action 1
    // plays "step".
    clip.keyFrames[1].sound = 1;
    clip.keyFrames[2].sound = 0;

    play(clip, AniPlayState::Loop);
    steps(2);
    // The second key frame has been reached, but its sound is not played yet.
    EXPECT_EQ(recorder.sounds().size(), 0u);
    steps(1);
    // Turning the player around in the middle of a key frame must not play the sound again.
    player->setFlippedX(true);
    steps(1);
    ASSERT_EQ(recorder.sounds().size(), 1u);
    EXPECT_EQ(recorder.sounds()[0].file, "sounds/stamp.mp3");

    player->setActionID(1, true);
    // The action loops over a single key frame, yet five steps add only one sound.
    steps(5);
    EXPECT_EQ(recorder.sounds().size(), 2u);
    player->setEnablePlaySound(false);
    // Begins the key frame again, which would be heard if sounds were still on.
    player->reset();
    steps(1);
    EXPECT_EQ(recorder.sounds().size(), 2u);
}

TEST_F(ClipAniPlayerTest, ACopyStandsAtTheSameKeyFrame) {
    play(flipBook({{1}, {1, 1, 1}}), AniPlayState::Once, AniPlayType::Backward, 1);
    steps(1);
    player->setRotation(30);
    player->setScale(2, 3);
    // The copy takes over the place, the way and the state: it goes on from 3 back to 2 and rests
    // there.
    player = player->clone(false);
    EXPECT_EQ(player->getKeyFrameBaseData(0), 3);
    EXPECT_THAT(steps(2), ElementsAre(2, 2));
    EXPECT_EQ(player->getRotation(), 30);
    EXPECT_EQ(player->getScaleY(), 3);
}

}  // namespace
