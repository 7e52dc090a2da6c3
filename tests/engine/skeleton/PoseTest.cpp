#include <gmock/gmock.h>

#include "tests/support/Skeletons.h"

using namespace engine;
using namespace engine::skeleton;
using testing::FloatNear;

namespace {

// A skeleton in its setup pose.
class Posed : public Skeleton {
public:
    explicit Posed(const std::string& json) : Skeleton(readSkeleton(json)) { updateWorld(); }

    Vec2 place(const std::string& bone) { return findBone(bone)->getWorldPosition(); }
    // Where the end of a bone lies that is 10 long.
    Vec2 tip(const std::string& bone) { return findBone(bone)->world.apply(Vec2(10, 0)); }
    float turn(const std::string& bone) { return findBone(bone)->getWorldRotation(); }
};

testing::Matcher<Vec2> near(float x, float y) {
    return testing::AllOf(testing::Field(&Vec2::x, FloatNear(x, 0.03f)),
                          testing::Field(&Vec2::y, FloatNear(y, 0.03f)));
}

// --- bones

TEST(PoseTest, ABoneTakesFromItsParentWhatItsModeSays) {
    // The parent maps (x, y) to (y, 2x): it turns, stretches and mirrors.
    const struct {
        const char* mode;
        Vec2 x, y;  // the axes of a child that is turned by 30 degrees
    } rows[] = {
        {"normal", {0.5f, 1.732f}, {0.866f, -1}},
        {"onlyTranslation", {0.866f, 0.5f}, {-0.5f, 0.866f}},
        {"noRotationOrReflection", {0.866f, 1}, {-0.5f, 1.732f}},
        {"noScale", {0.277f, 0.961f}, {0.961f, -0.277f}},
        {"noScaleOrReflection", {0.277f, 0.961f}, {-0.961f, 0.277f}},
    };
    for (const auto& [mode, x, y] : rows) {
        SCOPED_TRACE(mode);
        Posed skeleton(R"({"bones": [
            {"name": "root", "rotation": 90, "scaleX": 2, "scaleY": -1},
            {"name": "child", "parent": "root", "x": 10, "y": 3, "rotation": 30, "transform": ")" +
                       std::string(mode) + "\"}]}");
        const Transform& world = skeleton.findBone("child")->world;
        EXPECT_THAT(skeleton.place("child"), near(3, 20));
        EXPECT_THAT(Vec2(world.a, world.b), near(x.x, x.y));
        EXPECT_THAT(Vec2(world.c, world.d), near(y.x, y.y));
    }
}

TEST(PoseTest, ShearTurnsEachAxisByItself) {
    Posed skeleton(R"({"bones": [{"name": "root", "rotation": 20, "shearX": 10, "shearY": -20}]})");
    const Transform& world = skeleton.findBone("root")->world;
    EXPECT_THAT(Vec2(world.a, world.b), near(0.866f, 0.5f));
    EXPECT_THAT(Vec2(world.c, world.d), near(0, 1));
}

TEST(PoseTest, AFlippedSkeletonIsTheMirrorImageWithAllItsConstraints) {
    Posed skeleton(R"({"bones": [{"name": "root", "x": 5}, {"name": "goal", "x": 30, "y": 10},
                                 {"name": "arm", "parent": "root", "length": 10}],
                       "ik": [{"name": "aim", "bones": ["arm"], "target": "goal"}]})");
    const Vec2 tip = skeleton.tip("arm");
    skeleton.setScaleX(-1);
    skeleton.updateWorldIfChanged();
    EXPECT_THAT(skeleton.tip("arm"), near(-tip.x, tip.y));
    EXPECT_THAT(skeleton.place("root"), near(-5, 0));
}

// --- reaching

std::string arm(const std::string& ik, const std::string& upper = "") {
    return R"({"bones": [
        {"name": "root", "rotation": 90}, {"name": "goal", "x": 10, "y": 10},
        {"name": "upper", "parent": "root", "length": 10)" +
           upper + R"(}, {"name": "lower", "parent": "upper", "x": 10, "length": 10}],
        "ik": [{"name": "reach", "target": "goal", )" +
           ik + "}]}";
}

TEST(PoseTest, OneBonePointsAtItsTarget) {
    const struct {
        const char *ik, *upper;
        Vec2 tip;
    } rows[] = {
        {"", "", {7.071f, 7.071f}},
        {R"(, "mix": 0.5)", "", {3.827f, 9.239f}},
        {R"(, "mix": 0)", "", {0, 10}},
        {"", R"(, "scaleX": -1)", {7.071f, 7.071f}},
        {R"(, "stretch": true)", "", {10, 10}},
        {R"(, "compress": true)", "", {7.071f, 7.071f}},
        {R"(, "compress": true)", R"(, "scaleX": 3)", {10, 10}},
        {"", R"(, "transform": "onlyTranslation")", {7.071f, 7.071f}},
        {"", R"(, "transform": "noScale")", {7.071f, 7.071f}},
    };
    for (const auto& [ik, upper, tip] : rows) {
        SCOPED_TRACE(std::string(ik) + upper);
        Posed skeleton(arm(R"("bones": ["upper"])" + std::string(ik), upper));
        EXPECT_THAT(skeleton.tip("upper"), near(tip.x, tip.y));
        // What hangs on it comes along.
        EXPECT_THAT(skeleton.place("lower"), near(tip.x, tip.y));
    }
}

TEST(PoseTest, TwoBonesReachForTheirTarget) {
    const struct {
        const char *ik, *upper;
        Vec2 elbow, hand;
    } rows[] = {
        {"", "", {10, 0}, {10, 10}},
        {R"(, "bendPositive": false)", "", {0, 10}, {10, 10}},
        // The upper bone hangs out of reach, 40 units away.
        {"", R"(, "x": 10, "y": 30)", {-20, 10}, {-10, 10}},
        {R"(, "stretch": true)", R"(, "x": 10, "y": 30)", {-10, 10}, {10, 10}},
    };
    for (const auto& [ik, upper, elbow, hand] : rows) {
        SCOPED_TRACE(std::string(ik) + upper);
        Posed skeleton(arm(R"("bones": ["upper", "lower"])" + std::string(ik), upper));
        EXPECT_THAT(skeleton.place("lower"), near(elbow.x, elbow.y));
        EXPECT_THAT(skeleton.tip("lower"), near(hand.x, hand.y));
    }
}

TEST(PoseTest, AnUnevenlyScaledArmReachesItsTargetToo) {
    for (const char* scale : {R"(, "scaleY": 0.6)", R"(, "scaleY": -0.6)", R"(, "shearY": 20)"}) {
        SCOPED_TRACE(scale);
        Posed skeleton(arm(R"("bones": ["upper", "lower"])", scale));
        EXPECT_THAT(skeleton.tip("lower"), near(10, 10));
        EXPECT_GT(skeleton.place("lower").x, skeleton.place("lower").y);  // the same side
    }
}

TEST(PoseTest, ASoftArmSlowsDownBeforeItIsStraight) {
    float reached = 0, step = 100;
    for (float away = 14; away < 26; away += 2) {
        Posed skeleton(R"({"bones": [
            {"name": "goal", "x": )" +
                       std::to_string(away) + R"(},
            {"name": "upper", "length": 10}, {"name": "lower", "parent": "upper", "x": 10, "length": 10}],
            "ik": [{"name": "reach", "bones": ["upper", "lower"], "target": "goal", "softness": 4}]})");
        const float now = skeleton.tip("lower").length();
        EXPECT_LE(now, std::min(away, 20.0f) + 0.01f);
        EXPECT_LE(now - reached, step + 0.01f);
        step = now - reached;
        reached = now;
    }
    EXPECT_NEAR(reached, 20, 0.01f);
}

// --- following

TEST(PoseTest, BonesTakeOverHowTheirTargetIsPlaced) {
    const struct {
        const char* constraint;
        Vec2 place, x, y;  // of a bone at (10, 0) that is turned by 90 degrees
    } rows[] = {
        // The target is at (0, 20), turned by 30 degrees and twice as long.
        {"", {0, 20}, {1.732f, 1}, {-0.5f, 0.866f}},
        {R"(, "x": 5, "rotation": 60, "scaleX": 1)", {8.66f, 25}, {0, 3}, {-1, 0}},
        {R"(, "rotateMix": 0.5, "translateMix": 0.5, "scaleMix": 0)",
         {5, 10},
         {0.5f, 0.866f},
         {-0.866f, 0.5f}},
        {R"(, "relative": true)", {10, 20}, {-1, 1.732f}, {-0.866f, -0.5f}},
        // Seen from the parents the target is at (20, 0) and turned by -60.
        {R"(, "local": true)", {0, 20}, {1.732f, 1}, {-0.5f, 0.866f}},
        {R"(, "local": true, "relative": true)", {10, 20}, {1.732f, 1}, {-0.5f, 0.866f}},
    };
    for (const auto& [constraint, place, x, y] : rows) {
        SCOPED_TRACE(constraint);
        Posed skeleton(R"({"bones": [
            {"name": "root", "rotation": 90},
            {"name": "leader", "parent": "root", "x": 20, "rotation": -60, "scaleX": 2},
            {"name": "bone", "parent": "root", "y": -10},
            {"name": "child", "parent": "bone", "x": 1}],
            "transform": [{"name": "follow", "bones": ["bone"], "target": "leader")" +
                       std::string(constraint) + "}]}");
        const Transform& world = skeleton.findBone("bone")->world;
        EXPECT_THAT(skeleton.place("bone"), near(place.x, place.y));
        EXPECT_THAT(Vec2(world.a, world.b), near(x.x, x.y));
        EXPECT_THAT(Vec2(world.c, world.d), near(y.x, y.y));
        EXPECT_THAT(skeleton.place("child"), near(place.x + x.x, place.y + x.y));
    }
}

TEST(PoseTest, ConstraintsOfAllKindsRunInTheirOrder) {
    // The goal first goes up to the leader, and then the arm points at it; or the other way round.
    for (const bool aimsLast : {true, false}) {
        Posed skeleton(R"({"bones": [{"name": "leader", "y": 10}, {"name": "goal", "x": 10},
                                     {"name": "arm"}],
            "ik": [{"name": "aim", "bones": ["arm"], "target": "goal", "order": 1}],
            "transform": [{"name": "lift", "bones": ["goal"], "target": "leader", "order": )" +
                       std::string(aimsLast ? "0" : "2") + "}]}");
        EXPECT_NEAR(skeleton.turn("arm"), aimsLast ? 90 : 0, 0.01f);
    }
}

// --- paths

// Three bones in a row, each 10 long, and a path from (0, 0) that goes up for 100 units.
std::string train(const std::string& constraint, const std::string& path = "") {
    return R"({"bones": [{"name": "root"}, {"name": "a", "length": 10},
        {"name": "b", "parent": "a", "x": 10, "length": 10},
        {"name": "c", "parent": "b", "x": 10, "length": 10}],
        "slots": [{"name": "rail", "bone": "root", "attachment": "rail"}],
        "skins": [{"name": "default", "attachments": {"rail": {"rail": {"type": "path",
            "vertexCount": 6, "vertices": [0, -9, 0, 0, 0, 20, 0, 80, 0, 100, 0, 109],
            "lengths": [100, 200])" +
           path + R"(}}}}],
        "path": [{"name": "ride", "bones": ["a", "b", "c"], "target": "rail")" +
           constraint + "}]}";
}

TEST(PoseTest, BonesStandAlongAPath) {
    const struct {
        const char* constraint;
        Vec2 a, b, c;
        float turn;
    } rows[] = {
        {"", {0, 0}, {0, 10}, {0, 20}, 90},
        {R"(, "position": 0.5, "spacing": 5)", {0, 50}, {0, 65}, {0, 80}, 90},
        {R"(, "positionMode": "fixed", "position": 30, "spacingMode": "fixed", "spacing": 4)",
         {0, 30},
         {0, 34},
         {0, 38},
         90},
        {R"(, "spacingMode": "percent", "spacing": 0.25, "rotation": 30)",
         {0, 0},
         {0, 25},
         {0, 50},
         120},
        {R"(, "position": 0.95)", {0, 95}, {0, 105}, {0, 115}, 90},
        {R"(, "position": 0.5, "translateMix": 0, "rotateMix": 0.5)", {0, 0}, {10, 0}, {20, 0}, 45},
    };
    for (const auto& [constraint, a, b, c, turn] : rows) {
        SCOPED_TRACE(constraint);
        Posed skeleton(train(constraint));
        EXPECT_THAT(skeleton.place("a"), near(a.x, a.y));
        EXPECT_THAT(skeleton.place("b"), near(b.x, b.y));
        EXPECT_THAT(skeleton.place("c"), near(c.x, c.y));
        EXPECT_NEAR(skeleton.turn("b"), turn, 0.1f);
    }
}

TEST(PoseTest, AClosedPathGoesRound) {
    // Up and down again in two curves.
    Posed skeleton(train(R"(, "position": 0.95)", R"(, "closed": true)"));
    EXPECT_NEAR(skeleton.place("a").y, 10, 1);
    EXPECT_NEAR(skeleton.place("b").y, 0, 1);
    EXPECT_NEAR(skeleton.place("c").y, 10, 1);
}

TEST(PoseTest, APathOfUnevenSpeedIsMeasuredByItsCurves) {
    Posed skeleton(train(R"(, "position": 0.25)", R"(, "constantSpeed": false)"));
    EXPECT_THAT(skeleton.place("a"), near(0, 21.25f));
}

TEST(PoseTest, AChainPointsFromBoneToBone) {
    // A quarter of a circle of radius 20 around the origin, from the right to the top.
    const auto pose = [](const char* mode) {
        return std::make_unique<Posed>(R"({"bones": [{"name": "root"}, {"name": "a", "length": 10},
            {"name": "b", "parent": "a", "length": 10}],
            "slots": [{"name": "rail", "bone": "root", "attachment": "rail"}],
            "skins": [{"name": "default", "attachments": {"rail": {"rail": {"type": "path",
                "vertexCount": 6, "vertices": [20, -1, 20, 0, 20, 11.046, 11.046, 20, 0, 20, -1, 20]}}}}],
            "path": [{"name": "ride", "bones": ["a", "b"], "target": "rail", "spacingMode": "percent",
                      "spacing": 0.5, "rotateMode": ")" +
                                       std::string(mode) + "\"}]}");
    };
    EXPECT_NEAR(pose("tangent")->turn("a"), 90, 0.5f);
    EXPECT_NEAR(pose("chain")->turn("a"), 112.5f, 0.5f);
    EXPECT_THAT(pose("chain")->place("b"),
                near(pose("chain")->tip("a").x, pose("chain")->tip("a").y));

    const auto stretched = pose("chainScale");
    EXPECT_THAT(stretched->place("b"), near(14.14f, 14.14f));
    EXPECT_THAT(stretched->tip("a"), near(14.14f, 14.14f));
}

// --- meshes

TEST(PoseTest, WeightedVerticesFollowTheirBones) {
    Posed skeleton(R"({"bones": [{"name": "a"}, {"name": "b", "x": 20, "rotation": 90}],
        "slots": [{"name": "s", "bone": "a", "attachment": "box"}],
        "skins": [{"name": "default", "attachments": {"s": {"box": {"type": "boundingbox",
            "vertexCount": 3, "vertices": [1, 0, 5, 0, 1,  1, 1, 5, 0, 1,  2, 0, 5, 0, 0.5, 1, 5, 0, 0.5]}}}}]})");
    const Slot& slot = *skeleton.findSlot("s");
    std::vector<Vec2> places;
    skeleton.getWorldVertices(slot, *slot.attachment, places);
    EXPECT_THAT(places, testing::ElementsAre(near(5, 0), near(20, 5), near(12.5f, 2.5f)));
}

}  // namespace
