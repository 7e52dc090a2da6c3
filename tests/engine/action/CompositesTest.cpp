/*
 * Puts actions together in sequences, groups, repeats and changes of speed, and checks in which
 * frame each part runs. Notes write a letter when their turn comes, and watch adds a dot after
 * each frame, so a string shows the whole timing. An action's first step counts as time zero,
 * which is why a length of n frames ends in frame n + 1. Where exact times matter, the tests step
 * the director by hand.
 */
#include <climits>

#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "tests/engine/action/Runner.h"

using namespace engine;

namespace {

struct Composites : ActionTest {
    FiniteTimeAction* note(char letter) {
        return CallFunc::create([=] { log += letter; });
    }
    // What was noted in each of the next frames, with a dot for each frame.
    std::string watch(int count) {
        // Drops what was noted earlier, so the result covers just these frames.
        log.clear();
        for (int i = 0; i < count; ++i) {
            frames();
            log += '.';
        }
        return log;
    }
    std::string log;
};

// Counts frames whatever time says, as the battle's own actions do.
struct FrameCounter : FiniteTimeAction {
    // The length in seconds is what a sequence plans with, although the counter itself ignores
    // time.
    explicit FrameCounter(int count) : count(count) { setDuration(float(count) / 60); }
    void startWithTarget(Node* target) override {
        FiniteTimeAction::startWithTarget(target);
        // The first step raises this to 0, so the first update gets 0 and the one after count more
        // steps gets 1.
        frame = -1;
    }
    void step(float) override { update(float(++frame) / float(count)); }
    bool isDone() const override { return frame >= count; }
    void update(float t) override { seen.push_back(t); }
    int count, frame = -1;
    std::vector<float> seen;
};

TEST_F(Composites, SequenceRunsItsMembersInTurn) {
    node->runAction(Sequence::create({note('a'), DelayTime::create(2 / 60.0f), nullptr, note('b'),
                                      DelayTime::create(0), note('c'),
                                      autoreleased(new FrameCounter(3)), note('d')}));
    // The delay of two frames lets b come in the third. The null member is skipped and the empty
    // delay takes no time, so c shares that frame. The counter fills three frames before d.
    EXPECT_EQ(watch(8), "a..bc...d...");
}

TEST_F(Composites, DelayOfPointEightSecondsEnds48FramesAfterTheFirstStep) {
    node->runAction(Sequence::create({DelayTime::create(0.8f), note('x')}));
    // 0.8 * 60 = 48 frames pass, and the note comes in the 49th.
    EXPECT_EQ(watch(50), std::string(48, '.') + "x..");
}

TEST_F(Composites, MembersReachTheirEndBeforeTheNextOneReadsItsStart) {
    // The second member starts in the middle of a long frame and gets what is left of it.
    node->runAction(Sequence::create({MoveTo::create(0.1f, {10, 0}), MoveTo::create(0.1f, {0, 0}),
                                      MoveBy::create(0.1f, {0, 5})}));
    // The first step sets the start at time zero; only the next one moves the node.
    Director::get().step(0);
    Director::get().step(0.15f);
    // Of 0.15 seconds the first move uses 0.1 and ends at 10. The second has run half its time
    // from there back to 0, so it stands at 5.
    EXPECT_NEAR(node->getPositionX(), 5, 0.001);
    Director::get().step(0.2f);
    EXPECT_NEAR(node->getPositionX(), 0, 0.001);
    EXPECT_NEAR(node->getPositionY(), 5, 0.001);
}

TEST_F(Composites, CounterOfFramesGetsItsShareOfTimeInASequence) {
    // Keeps a reference of its own, so that the values can be read after the action has ended.
    const auto counter = RefPtr<FrameCounter>::adopt(new FrameCounter(2));
    node->runAction(counter.get());
    frames(5);
    EXPECT_EQ(counter->seen, (std::vector<float>{0, 0.5f, 1}));
}

TEST_F(Composites, LongSequencesRunToTheirLastMember) {
    std::vector<FiniteTimeAction*> members(1000, nullptr);
    for (auto& member : members) member = DelayTime::create(0.1f);
    members.push_back(note('x'));
    node->runAction(Sequence::create(members));
    Director::get().step(0);
    // A single step has to pass through all thousand delays to the note.
    Director::get().step(100);
    EXPECT_EQ(log, "x");
}

TEST_F(Composites, GroupEndsWithItsLongestMember) {
    node->runAction(Sequence::create(
        {Spawn::create({note('a'), Sequence::create({DelayTime::create(1 / 60.0f), note('b')}),
                        nullptr, DelayTime::create(3 / 60.0f)}),
         note('c')}));
    // The longest member lasts three frames, so c comes in the fourth, two after b.
    EXPECT_EQ(watch(5), "a.b..c..");
}

TEST_F(Composites, RepeatsCarryTimeOverIntoTheNextRound) {
    auto* round = Sequence::create({note('x'), DelayTime::create(0.025f)});
    node->runAction(RepeatForever::create(round));
    // A round lasts 1.5 frames. Rounds start at 0, 1.5, 3, 4.5 and 6 frames and show in the next
    // whole one, so the gaps alternate between two frames and one. Starting afresh each time would
    // make them all equal.
    EXPECT_EQ(watch(7), "x..x.x..x.x.");
}

struct RepeatCase {
    const char* name;
    // Builds the action around a fresh note for each case.
    std::function<Action*(FiniteTimeAction*)> make;
    const char* seen;
};

TEST_F(Composites, RoundsWithoutLength) {
    const RepeatCase cases[] = {
        {"for ever: one a frame", [](auto* x) { return RepeatForever::create(x); }, "x.x.x."},
        {"counted: all at once", [](auto* x) { return Repeat::create(x, 3); }, "xxx..."},
        {"none", [](auto* x) { return Repeat::create(x, 0); }, "..."},
        {"for ever, after a delay",
         [](auto* x) {
             return Sequence::create({DelayTime::create(1 / 60.0f), RepeatForever::create(x)});
         },
         ".x.x."},
    };
    for (const RepeatCase& c : cases) {
        SCOPED_TRACE(c.name);
        node->runAction(c.make(note('x')));
        EXPECT_EQ(watch(3), c.seen);
        // The endless ones would otherwise go on writing into the next case.
        node->stopAllActions();
    }
}

TEST_F(Composites, ADamagedCountOfRoundsWithoutLengthDoesNotHoldUpTheFrame) {
    node->runAction(Repeat::create(MoveBy::create(0, {1, 0}), INT_MAX));
    frames();
    // The rounds stop at the limit, and the action then counts as finished rather than going on in
    // the next frame.
    EXPECT_EQ(node->getPositionX(), Repeat::kMostAtOnce);
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

TEST_F(Composites, CopiesShareNothing) {
    const RefPtr<Action> first(
        Repeat::create(Sequence::create({note('x'), DelayTime::create(1 / 60.0f)}), 2));
    Node* other = Node::create();
    scene->addChild(other);
    node->runAction(first.get());
    frames();
    // Copied while the first is in its second round, yet the copy starts from the beginning.
    other->runAction(first->clone());
    // The first frame has the original's second note and the copy's first, the next one the copy's
    // second.
    EXPECT_EQ(watch(4), "xx.x...");
}

TEST_F(Composites, AMemberMayEndTheWhole) {
    const auto stop = [this] { node->stopAllActions(); };
    node->runAction(Sequence::create({CallFunc::create(stop), note('a')}));
    node->runAction(Spawn::create({CallFunc::create(stop), note('b')}));
    node->runAction(Ease::in(RepeatForever::create(CallFunc::create(stop)), 2));
    // The callback stops the node's actions while their containers are still at work, so neither a
    // nor b may follow.
    EXPECT_EQ(watch(3), "...");
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

TEST_F(Composites, SpeedMayChangeWhileTheActionRuns) {
    Action* lap =
        node->runAction(Speed::create(RepeatForever::create(MoveBy::create(1, {60, 0})), 1));
    lap->setTag(101);
    frames(11);
    // Eleven frames make ten intervals, as the first step has no length: 10 / 60 of a second at 60
    // a second is 10.
    EXPECT_NEAR(node->getPositionX(), 10, 0.01);
    static_cast<Speed*>(node->getActionByTag(101))->setSpeed(2);
    frames(10);
    // Ten more frames at double speed add 20; the distance already covered is not scaled again.
    EXPECT_NEAR(node->getPositionX(), 30, 0.01);
}

TEST_F(Composites, NothingToRepeatGivesNoAction) {
    EXPECT_EQ(Repeat::create(nullptr, 3), nullptr);
    EXPECT_EQ(RepeatForever::create(nullptr), nullptr);
    EXPECT_EQ(Speed::create(nullptr, 1), nullptr);
    EXPECT_EQ(Ease::in(nullptr, Curve::Back), nullptr);
    // A sequence without members, unlike a repeat of nothing, can be run and ends within a frame.
    node->runAction(Sequence::create({}));
    frames();
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

}  // namespace
