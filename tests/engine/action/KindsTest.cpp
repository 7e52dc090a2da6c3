/*
 * Runs actions on a node frame by frame and compares what the node shows with values worked out by
 * hand. A table drives the first test: each row makes an action, reads one property of the node
 * and gives its values halfway and at the end, and the relative kinds are also run backwards to
 * the start. The later tests cover zero duration, moves that overlap, the setters a change must go
 * through, and kinds that switch or call instead of sliding.
 */
#include <gmock/gmock.h>

#include <functional>

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/draw/Sprite.h"
#include "tests/engine/action/Runner.h"

using namespace engine;
using testing::FloatNear;
using testing::Pointwise;

namespace {

using Values = std::vector<float>;

// This and the readers below turn a property into floats, in the order x, y, z or red, green,
// blue, so one comparison serves every row.
Values place(const Node& node) {
    return {node.getPositionX(), node.getPositionY()};
}
Values scale(const Node& node) {
    return {node.getScaleX(), node.getScaleY(), node.getScaleZ()};
}
Values turn(const Node& node) {
    const Vec3 rotation = node.getRotation3D();
    return {rotation.x, rotation.y, rotation.z};
}
Values skew(const Node& node) {
    return {node.getSkewX(), node.getSkewY()};
}
Values opacity(const Node& node) {
    return {float(node.getOpacity())};
}
Values color(const Node& node) {
    const Color3B c = node.getColor();
    return {float(c.r), float(c.g), float(c.b)};
}

// Each kind leads the node from where it stands to an end, in one second.
struct Kind {
    const char* name;
    // A function, not an action, because the table is a static object: the action is made only
    // when its row is tried.
    std::function<FiniteTimeAction*()> make;
    Values (*read)(const Node&);
    Values half, end;
    bool leadsBack = false;  // when reversed
};

const std::vector<Kind> kKinds = {
    {"move to",
     [] {
         return MoveTo::create(1, {110, 0});
     },
     place,
     {60, 10},
     {110, 0}},
    {"move by",
     [] {
         return MoveBy::create(1, {100, -20});
     },
     place,
     {60, 10},
     {110, 0},
     true},
    {"jump to",
     [] {
         // Halfway the node is 50 down and the arc adds its full height of 50, so y is 20 again.
         return JumpTo::create(1, {10, -80}, 50, 1);
     },
     place,
     {10, 20},
     {10, -80}},
    {"jump by",
     [] {
         return JumpBy::create(1, {0, -100}, 50, 1);
     },
     place,
     {10, 20},
     {10, -80},
     true},
    {"curve to",
     [] {
         // With both control points at y 120, halfway is (20 + 3 * 120 + 3 * 120 + 20) / 8 = 95.
         return BezierTo::create(1, {10, 120}, {110, 120}, {110, 20});
     },
     place,
     {60, 95},
     {110, 20}},
    {"curve by",
     [] {
         return BezierBy::create(1, {0, 100}, {100, 100}, {100, 0});
     },
     place,
     {60, 95},
     {110, 20},
     true},
    {"spline to, tight",
     [] {
         // Tension 1 leaves no slope at the points, so halfway is the plain middle of the inner
         // two. With 0.5 below, the slopes there are 10 and -10, which lifts the middle by (10 +
         // 10) / 8 = 2.5; the loose spline doubles that to 5.
         return CardinalSplineTo::create(1, 1, {{10, 20}, {50, 60}, {70, 60}, {110, 20}});
     },
     place,
     {60, 60},
     {110, 20}},
    {"spline by, half tight",
     [] {
         return CardinalSplineBy::create(1, 0.5f, {{0, 0}, {40, 40}, {60, 40}, {100, 0}});
     },
     place,
     {60, 62.5f},
     {110, 20},
     true},
    {"spline by, loose",
     [] {
         return CatmullRomBy::create(1, {{0, 0}, {40, 40}, {60, 40}, {100, 0}});
     },
     place,
     {60, 65},
     {110, 20},
     true},
    {"scale to", [] { return ScaleTo::create(1, 3); }, scale, {2, 2.5f, 1}, {3, 3, 1}},
    {"scale x to", [] { return ScaleTo::createX(1, 3); }, scale, {2, 2, 1}, {3, 2, 1}},
    {"scale by",
     [] {
         return ScaleBy::create(1, {2, 2, 3});
     },
     scale,
     {1.5f, 3, 2},
     {2, 4, 3},
     true},
    {"rotate to", [] { return RotateTo::create(1, 42); }, turn, {0, 0, 0}, {0, 0, 42}},
    {"rotate to, past 0", [] { return RotateTo::create(1, 300); }, turn, {0, 0, 309}, {0, 0, 300}},
    {"rotate by",
     [] {
         return RotateBy::create(1, {360, 0, 90});
     },
     turn,
     {180, 0, 3},
     {360, 0, 48},
     true},
    {"skew to", [] { return SkewTo::create(1, 20, 30); }, skew, {15, 15}, {20, 30}},
    {"skew by", [] { return SkewBy::create(1, 10, -20); }, skew, {15, -10}, {20, -20}, true},
    {"fade in", [] { return FadeIn::create(1); }, opacity, {228}, {255}},
    {"fade out", [] { return FadeOut::create(1); }, opacity, {100}, {0}},
    {"fade to", [] { return FadeTo::create(1, 100); }, opacity, {150}, {100}},
    {"tint to", [] { return TintTo::create(1, 0, 50, 100); }, color, {50, 100, 150}, {0, 50, 100}},
    {"tint by",
     [] { return TintBy::create(1, -50, 0, 40); },
     color,
     {75, 150, 220},
     {50, 150, 240},
     true},
};

struct Kinds : ActionTest {
    void resetNode() {
        node->setPosition(10, 20);
        node->setScale(1, 2);
        node->setScaleZ(1);
        // -42 is also 318. Turning to 300 takes the shorter way, 18 degrees back through 309, and
        // turning to 42 passes 0 halfway.
        node->setRotation3D({0, 0, -42});
        node->setSkewX(10);
        node->setSkewY(0);
        // Fading in sets out from this 200, not from 0: halfway is 227.5, rounded to 228.
        node->setOpacity(200);
        node->setColor({100, 150, 200});
    }
};

TEST_F(Kinds, LeadFromTheStartToTheEnd) {
    const auto areNear = [](const Values& expected) {
        return Pointwise(FloatNear(0.001f), expected);
    };
    for (const Kind& kind : kKinds) {
        SCOPED_TRACE(kind.name);
        resetNode();
        const Values start = kind.read(*node);
        // A copy, because prototypes are made once and never run themselves.
        const RefPtr<FiniteTimeAction> action(kind.make()->clone());
        node->runAction(action.get());
        frames(31);
        EXPECT_THAT(kind.read(*node), areNear(kind.half));
        frames(30);
        EXPECT_THAT(kind.read(*node), areNear(kind.end));
        EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
        if (!kind.leadsBack) continue;

        // The RefPtr above still holds the action, which the node has dropped by now. Its reverse
        // sets out from the end just reached.
        node->runAction(action->reverse());
        frames(61);
        EXPECT_THAT(kind.read(*node), areNear(start));
    }
}

TEST_F(Kinds, WithoutDurationTakeTheirWholeEffectInTheFirstStep) {
    node->runAction(MoveBy::create(0, {7, 0}));
    node->runAction(FadeOut::create(0));
    frames(1);
    EXPECT_EQ(node->getPositionX(), 7);
    EXPECT_EQ(node->getOpacity(), 0);
}

TEST_F(Kinds, MovesAddUpWithEverythingElseThatMovesTheNode) {
    node->runAction(MoveBy::create(1, {100, 0}));
    node->runAction(JumpBy::create(0.5f, {0, 10}, 30, 2));
    // Each move must add only its own change since the last frame. Were one to write a position
    // counted from its start, it would wipe out the other move and the 1 added by hand here; so y
    // ends at 10 + 61.
    for (int i = 0; i < 61; ++i) {
        frames();
        node->setPositionY(node->getPositionY() + 1);
    }
    EXPECT_NEAR(node->getPositionX(), 100, 0.001);
    EXPECT_NEAR(node->getPositionY(), 10 + 61, 0.001);
}

// Bullets, backdrops and enemies watch their own position there.
TEST_F(Kinds, MovesGoThroughTheNodesOwnSetterInEveryFrame) {
    struct Watcher : Node {
        using Node::setPosition;
        void setPosition(Vec2 position) override {
            ++calls;
            Node::setPosition(position);
        }
        int calls = 0;
    };
    const auto watcher = RefPtr<Watcher>::adopt(new Watcher);
    scene->addChild(watcher.get());
    // Even a move by nothing must call the setter, in each of the 31 frames that half a second
    // takes.
    watcher->runAction(MoveBy::create(0.5f, {0, 0}));
    watcher->runAction(BezierTo::create(0.5f, {}, {}, {9, 9}));
    seconds(0.5f);
    EXPECT_EQ(watcher->calls, 2 * 31);
}

// Bullets renew their collision boxes there, and players of pictures hand the colour on.
TEST_F(Kinds, ChangesOfTheLooksGoThroughTheNodesOwnSetters) {
    struct Watcher : Node {
        // x starts the text and y adds to it, so "xy" shows that both ran, in this order.
        void setScaleX(float scale) override { seen = "x", Node::setScaleX(scale); }
        void setScaleY(float scale) override { seen += "y", Node::setScaleY(scale); }
        void setRotation(float degrees) override { seen = "turn", Node::setRotation(degrees); }
        void setOpacity(uint8_t opacity) override { seen = "opacity", Node::setOpacity(opacity); }
        void setColor(Color3B color) override { seen = "colour", Node::setColor(color); }
        void setVisible(bool visible) override { seen = "visible", Node::setVisible(visible); }
        std::string seen;
    };
    const auto watcher = RefPtr<Watcher>::adopt(new Watcher);
    scene->addChild(watcher.get());
    // Held here so that the later actions outlast the frames run for the earlier ones.
    const std::pair<RefPtr<Action>, const char*> kRows[] = {
        {ScaleTo::create(1, 2), "xy"},
        {RotateBy::create(1, 5), "turn"},
        {RotateTo::create(1, {5, 5, 5}), "turn"},
        {FadeOut::create(1), "opacity"},
        {TintTo::create(1, 0, 0, 0), "colour"},
        {Hide::create(), "visible"},
        {Show::create(), "visible"},
    };
    for (const auto& [action, setter] : kRows) {
        watcher->runAction(action.get());
        frames();
        EXPECT_EQ(watcher->seen, setter);
        watcher->stopAllActions();
    }
}

TEST_F(Kinds, BlinkingLeavesTheNodeAsVisibleAsItWas) {
    node->runAction(Blink::create(1, 2));
    std::string seen;
    for (int i = 0; i < 60; ++i) {
        frames();
        // Each blink lasts 30 frames, hidden for the first 15. Samples at 5, 20, 35 and 50 keep
        // clear of the switches.
        if (i % 15 == 5) seen += node->isVisible() ? 'x' : '.';
    }
    EXPECT_EQ(seen, ".x.x");
    frames();
    EXPECT_TRUE(node->isVisible());

    node->runAction(Blink::create(1, 1));
    // Stopped in the hidden half, the action must give the visibility back although it did not
    // reach its end.
    frames(5);
    EXPECT_FALSE(node->isVisible());
    node->stopAllActions();
    EXPECT_TRUE(node->isVisible());
}

TEST_F(Kinds, PictureAnimationShowsEachFrameInTurnAndKeepsTheBlending) {
    const uint8_t pixels[16] = {};
    Texture* texture = Texture::create(pixels, 4, 1, true);
    std::vector<SpriteFrame*> pictures;
    for (int i = 0; i < 3; ++i)
        pictures.push_back(SpriteFrame::create(texture, Rect(float(i), 0, 1, 1)));
    Sprite* sprite = Sprite::createWithTexture(texture);
    sprite->setBlendFunc(BlendFunc::kAdditive);
    scene->addChild(sprite);

    // Three pictures of two frames each, played twice, take 12 frames; the two beyond that still
    // show the last picture. The left edge of the texture rect tells which one is shown.
    sprite->runAction(Animate::create(Animation::create(pictures, 2 / 60.0f, 2)));
    std::string seen;
    for (int i = 0; i < 14; ++i) {
        frames();
        seen += std::to_string(int(sprite->getTextureRect().minX()));
    }
    EXPECT_EQ(seen, "00112200112222");
    EXPECT_EQ(sprite->getBlendFunc(), BlendFunc::kAdditive);
}

TEST_F(Kinds, InstantsActOnTheNodeOnce) {
    Node* called = nullptr;
    int calls = 0;
    node->runAction(CallFuncN::create([&](Node* target) { called = target, ++calls; }));
    node->runAction(Hide::create());
    frames(3);
    EXPECT_EQ(called, node.get());
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(node->isVisible());

    node->runAction(Sequence::create({Show::create(), DelayTime::create(1), RemoveSelf::create()}));
    // The delay is one frame short of its end here; RemoveSelf comes with the 61st frame. The
    // fixture's own RefPtr keeps the node alive once it has no parent.
    frames(60);
    EXPECT_TRUE(node->isVisible());
    EXPECT_EQ(node->getParent(), scene.get());
    frames();
    EXPECT_EQ(node->getParent(), nullptr);
}

}  // namespace
