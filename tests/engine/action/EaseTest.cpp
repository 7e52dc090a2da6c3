/*
 * Checks easing first as a plain function, at both ends and around the middle, then through
 * actions stepped by hand on a node. A move of length 1 is wrapped in an Ease and stopped partway,
 * so the node's x is the eased fraction itself and can be compared with a table or a formula. The
 * last tests ease a whole sequence and reverse an eased move.
 */
#include <cmath>

#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "tests/engine/action/Runner.h"

using namespace engine;

namespace {

// Counts the values from 0 up to Sine, so a curve declared after Sine would escape the loop below.
constexpr int kCurveCount = static_cast<int>(Curve::Sine) + 1;

TEST(Ease, CurvesBeginAndEndExactly) {
    for (int i = 0; i < kCurveCount; ++i) {
        SCOPED_TRACE(i);
        const auto curve = static_cast<Curve>(i);
        for (Pace pace : {Pace::In, Pace::Out, Pace::InOut}) {
            EXPECT_EQ(ease(curve, pace, 0), 0);
            EXPECT_EQ(ease(curve, pace, 1), 1);
            EXPECT_NEAR(ease(curve, pace, 0.4999f), ease(curve, pace, 0.5001f), 0.03);
        }
    }
}

struct Eased : ActionTest {
    // How far an eased move has come after 0.3 of its time; -1 when there is no such easing.
    float progress(Ease* eased) {
        if (!eased) return -1;
        // MoveBy starts from where the node stands, so without this each result would add to the
        // one before.
        node->setPosition(0, 0);
        node->runAction(eased);
        // One frame at time 0 and 18 more of 1/60 make 0.3.
        frames(19);
        node->stopAllActions();
        return node->getPositionX();
    }
    FiniteTimeAction* move() { return MoveBy::create(1, {1, 0}); }
};

TEST_F(Eased, ListsNumberTheSameCurvesInTheirOwnOrders) {
    struct Case {
        EaseList list;
        int number;
        float progress;
    };
    // The same curve has another number in each list: 0.9071 is 32, 3 and 1. Rows with -1 stand
    // just outside a list's numbers, where create must give null. As an example of the values,
    // 0.7599 is 1 - 0.7^4.
    const Case cases[] = {
        {EaseList::ActionFile, 27, -1},
        {EaseList::ActionFile, 28, 0.0694f},
        {EaseList::ActionFile, 32, 0.9071f},
        {EaseList::ActionFile, 36, -0.0156f},
        {EaseList::ActionFile, 37, 0.0078f},
        {EaseList::ActionFile, 42, 0.2061f},
        {EaseList::ActionFile, 43, -1},
        {EaseList::Path, 0, -1},
        {EaseList::Path, 1, -0.0802f},
        {EaseList::Path, 2, -0.0788f},
        {EaseList::Path, 3, 0.9071f},
        {EaseList::Path, 7, 0.0461f},
        {EaseList::Path, 11, 0.1080f},
        {EaseList::Path, 24, 0.7599f},
        {EaseList::Path, 30, 0.4540f},
        {EaseList::Path, 31, -1},
        {EaseList::Form, -1, -1},
        {EaseList::Form, 1, 0.9071f},
        {EaseList::Form, 2, -0.0788f},
        {EaseList::Form, 20, 0.1800f},
        {EaseList::Form, 25, 0.8319f},
        {EaseList::Form, 29, 0.2061f},
        {EaseList::Form, 30, -1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << "list " << int(c.list) << ", number " << c.number);
        EXPECT_NEAR(progress(Ease::create(move(), c.list, c.number)), c.progress, 0.0002);
    }
}

TEST_F(Eased, RatesBendTheSameCurve) {
    EXPECT_NEAR(progress(Ease::in(move(), 3)), 0.027, 0.0001);
    EXPECT_NEAR(progress(Ease::out(move(), 2)), std::sqrt(0.3), 0.0001);
    // Each half runs at double speed, so 0.3 becomes 0.6 and the result is halved: 0.6^5 / 2 =
    // 0.0389.
    EXPECT_NEAR(progress(Ease::inOut(move(), 5)), std::pow(0.6, 5) / 2, 0.0001);
}

// A whole path may swing past its end; calls on the way are made once all the same.
TEST_F(Eased, SequencesFollowAnEasingThatSwingsBack) {
    int calls = 0;
    node->runAction(Ease::out(
        Sequence::create({MoveBy::create(0.5f, {50, 0}), CallFunc::create([&] { ++calls; }),
                          MoveBy::create(0.5f, {50, 0})}),
        Curve::Elastic));
    float farthest = 0;
    for (int i = 0; i < 61; ++i) {
        frames();
        farthest = std::max(farthest, node->getPositionX());
    }
    EXPECT_GT(farthest, 110);
    EXPECT_NEAR(node->getPositionX(), 100, 0.001);
    EXPECT_EQ(calls, 1);
}

TEST_F(Eased, TheWayBackIsEasedTheOtherWayRound) {
    const RefPtr<Ease> there(Ease::in(move(), Curve::Quadratic));
    // Backwards, in becomes out: -(1 - 0.7^2) = -0.51, where easing in again would give -0.09.
    EXPECT_NEAR(progress(there->reverse()), -0.51, 0.0001);
}

}  // namespace
