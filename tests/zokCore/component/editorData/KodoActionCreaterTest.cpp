/*
 * Runs editor actions on a node and compares where it stands, how it looks and what is still
 * running after a given time. The tests describe actions as ActionStep values; run() turns them
 * into records, loads these into the shared KodoActionDataManager and starts the action on the
 * fixture's node from the position (10, 20). look() flattens a node into a list of numbers, and
 * the tables of cases refer to places in that list. Whoever changes the order in look() has to
 * change those indices too.
 */
#include <gmock/gmock.h>

#include "engine/scene/Node.h"
#include "tests/engine/action/Runner.h"
#include "tests/support/ActionRecords.h"

using assetc::ActionStep;
using engine::Node;
using testing::FloatNear;
using testing::Pointwise;

namespace {

class KodoActionCreaterTest : public ActionTest {
protected:
    void run(const ActionStep& action) {
        ActionRecords records;
        // It has to be added first, so that it gets the number 0 and the tested action a later
        // one. Otherwise a value left at 0 would name the tested action itself.
        records.add(ActionStep("sequence"));  // what the value 0 names
        const int number = records.add(action);
        records.load();
        // The start is neither zero nor equal in x and y, so that a target, a way and swapped
        // coordinates lead to different places.
        node->setPosition(10, 20);
        cc::KodoActionDataManager::getInstance().runActionByNode(node.get(), number, -1);
    }
};

// Place, scale, turn, skew, opacity and colour.
std::vector<float> look(const Node& node) {
    // Places in the list: 0 and 1 are the position, 2 and 3 the scale, 4 to 6 the turn, 7 and 8
    // the skew, 9 the opacity and 10 to 12 the colour.
    const engine::Vec3 turn = node.getRotation3D();
    const engine::Color3B color = node.getColor();
    return {node.getPositionX(),
            node.getPositionY(),
            node.getScaleX(),
            node.getScaleY(),
            turn.x,
            turn.y,
            turn.z,
            node.getSkewX(),
            node.getSkewY(),
            float(node.getOpacity()),
            float(color.r),
            float(color.g),
            float(color.b)};
}

// The values are taken as a copy because the duration is added to them. With one second, half a
// second later is the middle of the way.
ActionStep second(const char* type, std::vector<std::pair<const char*, std::string>> values) {
    values.emplace_back("duration", "1");
    return step(type, values);
}

// Stops each kind of action half-way and compares the whole look, so that a value which lands in
// the wrong place is noticed there as well.
TEST_F(KodoActionCreaterTest, EveryValueHasItsPlace) {
    // Bezier, x: (10 + 3 * 20 + 3 * 40 + 70) / 8 = 32.5. Three jumps are at the top of the second
    // one after half the time, 8 above 20. An opacity of 311 keeps 311 - 256 = 55, and the middle
    // between 255 and 55 is 155. A point with a -1 in either coordinate is left out, so the
    // cardinal curves have four points and their middle lies between the second and the third: y
    // is 60 with tension 1, and 5 more when the curve is round.
    const struct {
        ActionStep action;
        std::vector<float> half;  // as far as it differs from the start
        // Index in the look where the numbers of half begin.
        size_t from;
    } kinds[] = {
        {second("moveTo", {{"to", "30 60"}}), {20, 40}, 0},
        {second("moveBy", {{"by", "30 60"}}), {25, 50}, 0},
        {second("scaleTo", {{"x", "2"}, {"y", "5"}}), {1.5f, 3}, 2},
        {second("scaleBy", {{"x", "2"}, {"y", "5"}}), {1.5f, 3}, 2},
        {second("rotateTo", {{"to", "20 40 60"}}), {10, 20, 30}, 4},
        {second("rotateBy", {{"by", "20 40 60"}}), {10, 20, 30}, 4},
        {second("skewTo", {{"x", "20"}, {"y", "40"}}), {10, 20}, 7},
        {second("skewBy", {{"x", "20"}, {"y", "40"}}), {10, 20}, 7},
        {second("jumpTo", {{"to", "30 20"}, {"height", "8"}, {"jumps", "3"}}), {20, 28}, 0},
        {second("jumpBy", {{"by", "30 0"}, {"height", "8"}, {"jumps", "3"}}), {25, 28}, 0},
        {second("bezierTo", {{"control1", "20 80"}, {"control2", "40 100"}, {"to", "70 20"}}),
         {32.5f, 72.5f},
         0},
        {second("bezierBy", {{"control1", "10 60"}, {"control2", "30 80"}, {"by", "60 0"}}),
         {32.5f, 72.5f},
         0},
        {second("fadeOut", {}), {127}, 9},
        // The opacity has eight bits.
        {second("fadeTo", {{"opacity", "311"}}), {155}, 9},
        {second("tintTo", {{"red", "155"}, {"green", "55"}, {"blue", "5"}}), {205, 155, 130}, 10},
        {second("tintBy", {{"red", "-100"}, {"green", "-200"}, {"blue", "-250"}}),
         {205, 155, 130},
         10},
        // Through places that the editor left empty; straight on, and in a curve.
        {second("cardinalTo", {{"tension", "1"},
                               {"point1", "10 20"},
                               {"point2", "-1 5"},
                               {"point3", "30 60"},
                               {"point4", "50 60"},
                               {"point5", "70 20"}}),
         {40, 60},
         0},
        {second("cardinalBy", {{"point1", "0 0"},
                               {"point2", "5 -1"},
                               {"point3", "20 40"},
                               {"point4", "40 40"},
                               {"point5", "60 0"}}),
         {40, 65},
         0},
        {second("curveTo", {{"point1", "10 20"}, {"point10", "50 40"}}), {30, 30}, 0},
        {second("curveBy", {{"point1", "0 0"}, {"point10", "40 20"}}), {30, 30}, 0},
    };
    for (const auto& kind : kinds) {
        node = Node::create();
        scene->addChild(node.get());
        std::vector<float> expected = look(*node);
        // run() places the node only after this look was taken, so the start is entered by hand.
        expected[0] = 10;
        expected[1] = 20;
        std::copy(kind.half.begin(), kind.half.end(), expected.begin() + int(kind.from));

        run(kind.action);
        seconds(0.5f);
        EXPECT_THAT(look(*node), Pointwise(FloatNear(1), expected)) << kind.action.type;
    }
}

// The node starts with scale 3, turn 15 and skew 7, so the two kinds end differently: scaleTo 2
// ends at 2, but scaleBy 2 multiplies to 6, while rotateBy and skewBy add up to 15 + 60 = 75 and 7
// + 20 = 27.
TEST_F(KodoActionCreaterTest, ToNamesTheEndAndByTheWay) {
    const struct {
        ActionStep action;
        size_t value;  // of the look
        float end;
    } kinds[] = {
        {second("scaleTo", {{"x", "2"}, {"y", "5"}}), 2, 2},
        {second("scaleBy", {{"x", "2"}, {"y", "5"}}), 2, 6},
        {second("rotateTo", {{"to", "0 0 60"}}), 6, 60},
        {second("rotateBy", {{"by", "0 0 60"}}), 6, 75},
        {second("skewTo", {{"x", "20"}, {"y", "40"}}), 7, 20},
        {second("skewBy", {{"x", "20"}, {"y", "40"}}), 7, 27},
    };
    for (const auto& kind : kinds) {
        node = Node::create();
        scene->addChild(node.get());
        node->setScale(3);
        node->setRotation(15);
        node->setSkewX(7);
        run(kind.action);
        // A little longer than the action lasts, so that it is over and must have stopped exactly
        // at its end.
        seconds(1.1f);
        EXPECT_NEAR(look(*node)[kind.value], kind.end, 0.01f) << kind.action.type;
    }
}

TEST_F(KodoActionCreaterTest, ActionsStandInsideOthers) {
    // Each move covers 60 in one second. After one and a half seconds a sequence has done the
    // first and half of the second, (60, 30), and a repeated move has come 90 far. Repeat and the
    // eases take just the first action inside, so y stays 0 there although up stands inside too.
    const ActionStep right = second("moveBy", {{"by", "60 0"}}),
                     up = second("moveBy", {{"by", "0 60"}});
    const struct {
        ActionStep action;
        engine::Vec2 way;  // after one and a half seconds
    } cases[] = {
        {step("sequence", {}, {right, up}), {60, 30}},
        {step("together", {}, {right, up}), {60, 60}},
        {step("repeat", {{"times", "1"}}, {right, up}), {60, 0}},
        {step("repeat", {{"times", "3"}}, {right, up}), {90, 0}},
        {step("forever", {}, {right}), {90, 0}},
        {step("sequence", {}, {second("wait", {}), right}), {30, 0}},
        {step("bounceOut", {}, {right, up}), {60, 0}},
    };
    for (const auto& each : cases) {
        // A repeat or a forever from the case before may still be running and would push the node
        // along in this one.
        node->stopAllActions();
        run(each.action);
        seconds(1.5f);
        EXPECT_NEAR(node->getPositionX() - 10, each.way.x, 0.01f) << each.action.type;
        EXPECT_NEAR(node->getPositionY() - 20, each.way.y, 0.01f) << each.action.type;
    }

    // The first half of the way takes three quarters of the time, or less than half.
    for (const auto& [type, past] : {std::pair("sineIn", false), std::pair("sineOut", true)}) {
        run(step(type, {}, {right}));
        seconds(0.5f);
        // 30 is half of the 60, the place where a move without easing would be by now.
        EXPECT_EQ(node->getPositionX() - 10 > 30, past);
        node->stopAllActions();
    }
}

TEST_F(KodoActionCreaterTest, NothingToDoIsNoAction) {
    // Every value is 0 or empty, and nothing stands inside.
    for (const assetc::ActionType& type : assetc::actionTypes()) {
        // A new node for each type, because one of the types takes the node out of its scene.
        node = Node::create();
        scene->addChild(node.get());
        run(ActionStep(type.name));
        frames(3);
        // Even a forever or a repeat must not keep running when there is nothing inside.
        EXPECT_EQ(node->getNumberOfRunningActions(), 0u) << type.name;
    }
    // It would last a second, so an action that had been made would still be counted here. Its
    // only given point has a -1 and does not count, which leaves the curve without points.
    run(second("curveTo", {{"point1", "-1 5"}}));
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

TEST_F(KodoActionCreaterTest, HidesShowsAndRemovesTheNode) {
    run(step("sequence", {}, {step("hide"), second("wait", {}), step("show"), step("remove")}));
    // Two frames are far less than the second of waiting, so just the hiding has happened.
    frames(2);
    EXPECT_FALSE(node->isVisible());
    seconds(1);
    // The node has left the scene by now. It can still be asked because the fixture holds on to
    // it.
    EXPECT_TRUE(node->isVisible());
    EXPECT_FALSE(node->getParent());
}

}  // namespace
