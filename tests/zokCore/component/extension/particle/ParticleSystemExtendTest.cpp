/*
 * Steps one emitter by hand and checks how its particles are born, move, look and die. A test
 * fills the record, then build or buildWith makes a group from it and keeps its emitter at hand.
 * Time passes through run, which calls update directly, by 0.25 s unless told otherwise, so counts
 * and places can be worked out beforehand. The arrays behind p() hold the state of the particles
 * and quad() the corners drawn from it. Most changes to the record are followed by a new build.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <set>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Value.h"
#include "tests/support/ParticleRecords.h"
#include "tests/support/Stage.h"

using cc::ParticleSystemExtend;
using Data = cc::ExtendParticleData;
using testing::Each;
using testing::ElementsAre;
using testing::FloatNear;
using testing::Pointwise;

namespace {

// The first argument is evaluated twice, so it must have no side effects. Expected values that are
// not constants have to be floats, because the braces refuse to narrow them.
#define EXPECT_NEAR_POINT(actual, expectedX, expectedY)       \
    EXPECT_THAT((std::vector<float>{(actual).x, (actual).y}), \
                Pointwise(FloatNear(0.005f), std::vector<float>{expectedX, expectedY}))

// One emitter, which the tests update by hand in steps that floats hold exactly.
class ParticleSystemExtendTest : public Stage {
protected:
    ParticleSystemExtendTest() {
        // Both generators are seeded, as the code under test may draw from either, and the tests
        // need the same numbers in each run.
        std::srand(7);
        engine::seedRandom(7);
        TextureCache::get().addImage(fourColours(64, 32), "four.png");
    }

    // From `data` as it is now.
    void build() {
        // Building again adds another group to the scene and turns both references to the new one,
        // so a loop can build once for each case.
        group = particleEditor().createParticleGroupByName("g");
        scene->addChild(group.get());
        system = emitterOf(group.get(), "e");
    }
    // These births do not wait for an update, so the particles start with their whole life ahead.
    void buildWith(int particles) {
        build();
        system->addParticles(particles);
    }
    // How many live after each update.
    std::vector<int> run(int updates, float dt = 0.25f) {
        std::vector<int> counts;
        while (updates-- > 0) system->update(dt), counts.push_back(system->getParticleCount());
        return counts;
    }
    const cc::ParticleDataExtend& p() const { return system->getParticles(); }
    // Living particles fill the front of the arrays, so the count marks where to stop.
    std::vector<float> all(const float* array) const {
        return {array, array + system->getParticleCount()};
    }
    Vec2 place(int slot) const { return {p().x[slot], p().y[slot]}; }
    const engine::Quad& quad(size_t slot = 0) const { return system->getQuads()[slot]; }
    // Puts four channels on four lines in a row, beginning with the given type. Colour lines that
    // are still missing are set to 0 first and existing ones are kept, so a second call does not
    // undo the first.
    void setColors(int type, const std::array<float, 4>& channels) {
        for (int each = Data::StartColor; each < Data::InitialRotation; ++each) {
            if (!data.getTimeLineByType(Data::TimeLineType(each))) hold(data, {{each, 0}});
        }
        for (const float channel : channels) hold(data, {{type++, channel}});
    }

    Data& data = addEmitter("g\\layer\\e");
    RefPtr<cc::ParticleGroup> group;
    RefPtr<cc::ParticleSystemQuadExtend> system;
};

TEST(TimeLineTest, GoesStraightFromPointToPointInAnyOrderOfAsking) {
    // Points are percent and value. A time of 1 out of 4 is 25 percent, halfway from 2 to 12, so
    // 7; a time of 3 is 75 percent, 25/30 of the way from 12 to 6, so 7 again. The times jump back
    // and forth on purpose.
    Data::TimeLine line{{{0, 2}, {50, 12}, {80, 6}, {100, 0}}};
    Data::TimeLineChecker checker{-1, &line};
    const std::pair<float, float> kValues[] = {{1, 7},    {2, 12}, {3, 7},   {4, 0},
                                               {0.4f, 4}, {0, 2},  {3.6f, 3}};
    for (const auto& [time, value] : kValues)
        EXPECT_NEAR(checker.getTimeLineValue(time, 4), value, 1e-4);

    // What only a damaged file has.
    line.points = {{30, 5}, {60, 8}, {60, 9}};
    // Before the first point its value holds, and after the last one that one's, even with two
    // points at 60. A total of 0 gives the first value instead of a division by zero.
    EXPECT_EQ(checker.getTimeLineValue(0.4f, 4), 5);
    EXPECT_EQ(checker.getTimeLineValue(3, 4), 9);
    EXPECT_EQ(checker.getTimeLineValue(3, 0), 5);
    line.points.clear();
    EXPECT_EQ(checker.getTimeLineValue(1, 4), 0);

    const engine::LogCapture log;
    EXPECT_EQ(Data::TimeLineChecker().getTimeLineValue(1, 4), 0);
    EXPECT_GT(log.count("srcTimeLinePtr_ value cant be nullptr"), 0);
}

// --- emission

TEST_F(ParticleSystemExtendTest, EmitsItsCountInEachLifeAndOneAtOnce) {
    data.duration = 100;
    hold(data, {{Data::Count, 8}});  // two a second
    build();
    // The first one is an advance on the first half second.
    EXPECT_THAT(run(8), ElementsAre(1, 1, 1, 2, 2, 3, 3, 4));
    // Two a second with a life of 4 s settle at 8, as deaths then keep pace with births.
    EXPECT_EQ(run(40).back(), 8);

    // Half the count makes one a second, but a step now counts as 0.5 s. So the births fall on the
    // same updates as at the start.
    ParticleSystemExtend::setTotalParticleCountFactor(0.5f);
    ParticleSystemExtend::globleTimeScale_ = 2;
    system->resetSystem();
    EXPECT_THAT(run(4), ElementsAre(1, 1, 1, 2));
    ParticleSystemExtend::allPause_ = true;
    // The pause for all systems stops births and deaths alike, so the count stays where it was.
    EXPECT_THAT(run(4), Each(2));
}

TEST_F(ParticleSystemExtendTest, BurstsAsFarAsThereIsRoom) {
    data.continuousEmission = false;
    data.maxParticles = 8;
    data.duration = 100;
    hold(data, {{Data::Count, 3}});
    build();
    // Three in each update until the limit: the third burst has room for two.
    EXPECT_THAT(run(4), ElementsAre(3, 6, 8, 8));
    EXPECT_TRUE(system->isFull());

    hold(data, {{Data::BurstInterval, 0.5f}});
    build();
    // With steps of 0.25 s a burst comes in every third update, not yet in the second, where
    // exactly 0.5 s have passed. The last one is cut to two by the limit.
    EXPECT_THAT(run(9), ElementsAre(0, 0, 3, 3, 3, 6, 6, 6, 8));
}

TEST_F(ParticleSystemExtendTest, ReadsItsLinesAtTheMomentOfEachBirth) {
    data.continuousEmission = false;
    data.duration = 0.5f;
    hold(data, {{Data::Count, 1}});
    // The line runs over the emitter's 0.5 s and not over a life. Births at 0, 50 and 100 percent
    // get 10, 20 and 30, then the next loop begins at 10.
    data.timeLines[Data::StartSize].points = {{0, 10}, {100, 30}};
    build();
    run(5);
    EXPECT_THAT(all(p().size), ElementsAre(10, 20, 30, 10, 20));
}

TEST_F(ParticleSystemExtendTest, FinishesAfterItsLoopsAndItsLastParticle) {
    // A loop of 0.4 s takes two updates, so two loops give four births. The first particle dies in
    // the fourth update, in which the last one is born, and so the count stays at 3 there.
    makeOneShot(data, 1, 1).duration = 0.4f;
    data.loopCount = 2;
    build();
    int finished = 0;
    system->finishedCallback = [&] { ++finished; };
    EXPECT_THAT(run(6), ElementsAre(1, 2, 3, 3, 2, 1));
    // Emission is over while one particle still lives. The callback waits for that one and comes
    // in the next update.
    EXPECT_TRUE(system->isPaused());
    EXPECT_EQ(finished, 0);
    run(1);
    EXPECT_EQ(finished, 1);
    frames(5);
    EXPECT_EQ(finished, 1);
    EXPECT_NE(system->getParent(), nullptr);

    // A stopped one never does.
    system->resetSystem();
    run(1);
    // The particle lives out its time after the stop, but its death does not count as a finish.
    system->stop();
    EXPECT_THAT(run(5), ElementsAre(1, 1, 0, 0, 0));
    EXPECT_EQ(finished, 1);
}

// --- birth

TEST_F(ParticleSystemExtendTest, DrawsItsVariancesFromOneShortGenerator) {
    hold(data, {{Data::Life + 1, 1}});
    build();
    std::srand(11);
    // Learns which number the emitter is going to draw; seeding again below rewinds the generator
    // for it. The emitter takes one such number for the batch and goes on from there by itself.
    unsigned seed = unsigned(std::rand());
    std::srand(11);
    system->addParticles(3);
    for (int i = 0; i < 3; ++i) {
        // One step for each particle. The remainder of 32768 over 16384, less 1, lies from -1 up
        // to but not including 1 and is multiplied by the variance of 1 around a life of 4.
        seed = (seed * 33797 + 1) % 65536;
        EXPECT_FLOAT_EQ(p().lifeSpan[i], 4 + float(seed % 32768) / 16384 - 1);
    }
}

TEST_F(ParticleSystemExtendTest, IsBornInItsZone) {
    hold(data, {{Data::AreaWidth, 80}, {Data::AreaHeight, 20}});
    const struct {
        int zone;
        bool border;
    } cases[] = {{Data::Rectangle, false},
                 {Data::Rectangle, true},
                 {Data::Ellipse, false},
                 {Data::Ellipse, true}};
    for (const auto& each : cases) {
        data.createZoneType = each.zone;
        data.zoneBorderOnly = each.border;
        buildWith(100);
        int inner = 0;
        std::set<int> quarters;
        for (int i = 0; i < 100; ++i) {
            // Half the area is 40 by 10, so 1 is the edge in both directions. An ellipse is
            // measured by distance, a rectangle by the larger of the two sides.
            const Vec2 share(p().x[i] / 40, p().y[i] / 10);
            const float out = each.zone == Data::Ellipse
                                  ? share.length()
                                  : std::max(std::abs(share.x), std::abs(share.y));
            EXPECT_LE(out, 1.001f);
            inner += out < 0.999f;
            // One number from 0 to 3 for each pair of signs; four different ones mean that no
            // quarter is left out.
            quarters.insert((share.x > 0) + 2 * (share.y > 0));
        }
        // Leaves room for two points of the full zone that fall on the edge by chance.
        EXPECT_NEAR(inner, each.border ? 0 : 100, 2);
        EXPECT_EQ(quarters.size(), 4u);
    }
}

TEST_F(ParticleSystemExtendTest, IsBornOnThePixelsOfADrawnZone) {
    data.createZoneType = Data::CustomZone;
    data.createZoneName = "dots";
    hold(data, {{Data::AreaWidth, 80}});
    buildWith(5);
    EXPECT_THAT(all(p().x), Each(0)) << "a missing zone is the source";

    // A pixel packs its column above the lower 16 bits and its row in them. Measured from (10, 20)
    // with rows counted downwards, (13, 25) becomes (3, -5) and (4, 2) becomes (-6, 18).
    particleEditor().createZones["dots"] = {"dots", {10, 20}, {13 << 16 | 25, 4 << 16 | 2}};
    hold(data, {{Data::AreaWidth, 0}});
    buildWith(30);
    std::set<std::pair<float, float>> places;
    // Thirty births are plenty to hit both pixels, and the set drops the repeats.
    for (int i = 0; i < 30; ++i) places.emplace(p().x[i], p().y[i]);
    EXPECT_THAT(places, ElementsAre(std::pair(-6, 18), std::pair(3, -5)));
}

TEST_F(ParticleSystemExtendTest, SpreadsABatchOverAFan) {
    data.fanEmission = data.rotationIsDir = true;
    hold(data,
         {{Data::Angle, 90}, {Data::FanHalfAngle, 30}, {Data::FanJitter, 0}, {Data::Speed, 50}});
    buildWith(4);
    // The fan goes from 60 to 120 degrees in four steps of 15 and leaves out its far end. A
    // picture turns clockwise, hence the minus signs.
    EXPECT_THAT(all(p().rotation), Pointwise(FloatNear(0.01f), {-60.f, -75.f, -90.f, -105.f}));
    // The first one flies at 60 degrees: 50 x cos 60 = 25.
    EXPECT_NEAR(p().dirX[0], 25, 0.01);
}

TEST_F(ParticleSystemExtendTest, ChangesTheChannelsThatItsModeNames) {
    setColors(Data::StartColor, {255, 51, 0, 255});
    setColors(Data::EndColor, {51, 51, 0, 0});
    // Red falls from 1 to 0.2 and alpha from 1 to 0, so a quarter of the way is 0.8 and 0.75. Mode
    // 0 changes both, 2 just alpha, 3 just the colour, and 1 or an unknown number neither.
    const struct {
        int mode;
        float red, alpha;  // after a quarter of the life
    } cases[] = {{0, 0.8f, 0.75f}, {1, 1, 1}, {2, 1, 0.75f}, {3, 0.8f, 1}, {9, 1, 1}};
    for (const auto& each : cases) {
        data.endColorMode = each.mode;
        buildWith(1);
        run(4);
        EXPECT_NEAR(p().color[0][0], each.red, 1e-4) << each.mode;
        EXPECT_NEAR(p().color[3][0], each.alpha, 1e-4) << each.mode;
    }

    data.endColorMode = 0;
    // Below 0 the line has no say, so at 25 percent alpha still follows the end colour. At 50
    // percent the line takes over with 102 / 255 = 0.4.
    data.timeLines[Data::AlphaOverLife].points = {{0, -1}, {30, -1}, {40, 102}, {100, 102}};
    buildWith(1);
    run(4);
    EXPECT_NEAR(p().color[3][0], 0.75, 1e-4);
    run(4);
    EXPECT_NEAR(p().color[3][0], 0.4, 1e-4);
}

TEST_F(ParticleSystemExtendTest, ABatchMayShareItsColourAndSize) {
    setColors(Data::StartColor, {128, 0, 0, 255});
    setColors(Data::StartColorVariance, {100, 0, 0, 0});
    hold(data, {{Data::StartSize + 1, 5}, {Data::EndSize, 50}});
    // Counts the different values in the first six slots, which are two batches of three.
    const auto kinds = [&](const float* array) { return std::set<float>(array, array + 6).size(); };
    for (const bool shared : {false, true}) {
        data.batchStartColor = data.batchStartSize = data.constantSize = shared;
        buildWith(3);
        system->addParticles(3);
        EXPECT_EQ(kinds(p().color[0]), shared ? 2u : 6u);
        EXPECT_EQ(kinds(p().size), shared ? 2u : 6u);
        // The size grows evenly over the life of 4 s, unless it is constant.
        EXPECT_FLOAT_EQ(p().deltaSize[4], shared ? 0 : (50 - p().size[4]) / 4);
    }
}

// --- movement

TEST_F(ParticleSystemExtendTest, FliesByItsForces) {
    // The speed changes before the place does. With a gravity of -100 it is -50 in the first step
    // and -100 in the second, so y goes to -25 and then to -75. The lines over life are
    // percentages: 50 halves the way, and a factor of 50 halves its force.
    const struct {
        std::map<int, float> lines;
        float x, y;  // after two steps of 0.5 s, from a speed of 40 to the right
    } cases[] = {
        {{}, 40, 0},
        {{{Data::GravityX, 8}, {Data::GravityY, -100}}, 46, -75},
        {{{Data::GravityY, -100}, {Data::SpeedOverLife, 50}}, 20, -37.5f},
        // Nothing is outwards at the source, so these act in the second step only.
        {{{Data::RadialAcceleration, 80}, {Data::RadialFactor, 50}}, 50, 0},
        {{{Data::TangentialAcceleration, 80}, {Data::TangentialFactor, 25}}, 40, 5},
        {{{Data::TurnOverLife, 90}}, -20.016f, -20.016f},  // pi is 3.14 here
    };
    for (const auto& each : cases) {
        // Adding the same path again clears the record in place. So data still refers to it, and
        // no line is left from the case before.
        hold(addEmitter("g\\layer\\e"), {{Data::Speed, 40}});
        hold(data, each.lines);
        buildWith(1);
        run(2, 0.5f);
        EXPECT_NEAR_POINT(place(0), each.x, each.y);
    }
}

TEST_F(ParticleSystemExtendTest, CirclesAndMayFaceItsWay) {
    data.emitterMode = Data::Radius;
    hold(data, {{Data::StartRadius, 100},
                {Data::EndRadius, 20},
                {Data::RotatePerSecond, 90},
                {Data::SpeedOverLife, 50}});
    buildWith(1);
    run(4);
    // Over 4 s the radius would lose 80, so 20 in the first second; the speed line halves that to
    // 10. A quarter turn from the left side then leads to the bottom.
    EXPECT_NEAR_POINT(place(0), 0, -90);

    const engine::LogCapture log;
    EXPECT_EQ(system->getEndRadius(), 20);
    EXPECT_TRUE(log.lines().empty());
    // A speed belongs to the other mode: the value is stored all the same, but the log complains.
    system->setSpeed(3);
    EXPECT_EQ(system->getSpeed(), 3);
    EXPECT_GT(log.count("Particle Mode should be Gravity"), 0);

    // From (-100, 0) to (100, 0): the picture's left side leads.
    data.rotationIsDir = true;
    // An end radius of -1 means that the radius stays at 100.
    hold(data, {{Data::EndRadius, -1}, {Data::RotatePerSecond, 180}});
    buildWith(1);
    run(1, 1);
    // Turned by 180 degrees, the corner that was at (-5, 5) is now at (5, -5) from the centre.
    EXPECT_NEAR_POINT(quad().topLeft, 105, -5);
}

// --- quads

TEST_F(ParticleSystemExtendTest, AQuadHasTheSizeAndTheSpinOfItsAge) {
    data.separateXYSize = true;
    hold(data, {{Data::StartWidth, 20},
                {Data::EndWidth, 60},
                {Data::StartHeight, 10},
                {Data::EndHeight, 10},
                {Data::InitialRotation, 30},
                {Data::StartSpin, 20},
                {Data::EndSpin, 100}});
    // At half the life this line is at 300 percent and makes 30 out of the height of 10. The spin
    // lines give an angle and not a rate: 30 + 60 is the quarter turn.
    data.timeLines[Data::HeightOverLife].points = {{0, 100}, {100, 500}};
    buildWith(1);
    run(8);  // 40 x 30, and a quarter turn clockwise
    // Before the turn this corner is at (-20, 15).
    EXPECT_NEAR_POINT(quad().topLeft, 15, 20);
    EXPECT_NEAR_POINT(quad().bottomLeft, -15, 20);
    EXPECT_NEAR_POINT(quad().bottomRight, -15, -20);
}

TEST_F(ParticleSystemExtendTest, ParticlesMoveWithWhatTheirTypeNames) {
    // The group moves by 100 and the emitter by 7.
    for (const auto& [type, moved] :
         {std::pair(Data::Free, 0.f), {Data::Relative, 100}, {Data::Grouped, 107}}) {
        data.positionType = type;
        build();
        group->setPosition(50, 60);
        system->addParticles(1);
        group->setPositionX(150);
        system->setPositionX(7);
        run(1);
        EXPECT_NEAR_POINT(system->convertToWorldSpace({quad().topRight.x, quad().topRight.y}),
                          55 + moved, 65);
    }
}

TEST_F(ParticleSystemExtendTest, ShowsItsPictureUprightAndAboveItsSubSystems) {
    data.texturePath = "four.png";
    hold(data, {{Data::StartSize, 80}});
    Data& below = addEmitter("g\\layer\\e\\below");
    below.texturePath = "four.png";
    hold(below, {{Data::Count, 1}, {Data::StartSize, 160}, {Data::InitialRotation, 180}});
    build();
    group->setPosition(200, 300);
    system->addParticles(1);
    frames(2);
    // The middle four cells are the upper picture, red and green over blue and white. The ring
    // around them is the sub-system's, twice as large and turned by 180 degrees.
    EXPECT_EQ(sketch({120, 220, 160, 160}, 4, 4), "wwbb wrgb gbwr ggrr");
}

TEST_F(ParticleSystemExtendTest, TakesColourAndOpacityFromItsGroup) {
    data.texturePath = "four.png";
    setColors(Data::StartColor, {255, 127.5f, 0, 127.5f});
    data.endColorMode = Data::NoChannel;
    buildWith(1);
    group->setOpacity(200);
    group->setColor({100, 50, 255});
    system->setOpacityModifyRGB(true);
    run(1);
    // Alpha is half of 200. With the opacity worked into the colours they shrink by it too, 255 to
    // 100 and 127.5 to 50, and the group's colour has no part in this.
    EXPECT_EQ(quad().topRight.color, Color4B(100, 50, 0, 100));
    system->setBlendAdditive(true);
    run(1);
    // Here the group's colour counts instead: full red gives its 100, half green gives 25 out of
    // its 50.
    EXPECT_EQ(quad().bottomLeft.color, Color4B(100, 25, 0, 100));
}

TEST_F(ParticleSystemExtendTest, GoesThroughItsFrames) {
    particleEditor().clipTextures["grid"] = {"grid", "four.png", 4, 2};
    data.dynamicTextureName = "blink";
    // A frame is a cell and how many updates it lasts. Of four columns and two rows, cell 5 is the
    // second in the lower row and cell 3 the last in the upper one. Mode 0 starts over, mode 1
    // stays on the last frame and mode 2 on the one it began with.
    const std::pair<int, std::vector<float>> cases[] = {
        {0, {0.25f, 0.25f, 0.75f, 0.25f, 0.25f, 0.75f}},
        {1, {0.25f, 0.25f, 0.75f, 0.75f, 0.75f, 0.75f}},
        {2, std::vector(6, 0.25f)}};
    for (const auto& [mode, lefts] : cases) {
        particleEditor().dynamicTextures["blink"] = {
            "blink", mode, false, "grid", {{5, 2}, {3, 1}}};
        buildWith(1);
        for (const float left : lefts) {
            run(1);
            EXPECT_EQ(quad().topLeft.u, left) << mode;
            EXPECT_EQ(quad().bottomRight.u, left + 0.25f);
            EXPECT_EQ(quad().bottomRight.v, left == 0.25f ? 1 : 0.5f);
        }
    }
}

TEST_F(ParticleSystemExtendTest, TakesPicturesFromAnAtlasAndKeepsItsFrameWhenItChangesSlots) {
    particleEditor().packedData["page"] = {
        "page", "four.png", {{"dot", {{16, 8, 32, 16}}}, {"strip", {{0, 0, 8, 8}, {8, 0, 8, 8}}}}};
    data.packedTextureName = "page";
    data.texturePath = "dot";
    buildWith(1);
    // The part begins at 16 of 64 across and ends at 8 + 16 = 24 of 32 down.
    EXPECT_NEAR_POINT(Vec2(quad().topLeft.u, quad().bottomRight.v), 0.25f, 0.75f);
    data.texturePath = "lost";
    build();
    EXPECT_EQ(system->getTexture(), nullptr);

    // The second frame is not there, so the last one stands in.
    particleEditor().clipTextures["grid"] = {"grid", "strip", 1, 1};
    particleEditor().dynamicTextures["blink"] = {"blink", 1, false, "grid", {{0, 10}, {7, 1}}};
    data.dynamicTextureName = "blink";
    buildWith(1);
    // Past the ten updates of the first frame, while the second particle below starts on that
    // frame.
    run(13);
    system->addParticles(1);
    run(1);
    EXPECT_EQ(quad(0).topLeft.u, 0.125f);
    // The older particle has now reached its 4 s. The younger one moves into slot 0 and must bring
    // its own frame along, not take over the one that was shown there.
    EXPECT_EQ(run(2).back(), 1);
    EXPECT_EQ(quad(0).topLeft.u, 0);
}

// --- sub-systems, deaths and events

TEST_F(ParticleSystemExtendTest, ASubSystemFollowsItsParticleAndInheritsFromIt) {
    data.maxParticles = 3;
    hold(data, {{Data::Angle, 90}, {Data::Speed, 8}});
    setColors(Data::StartColor, {51, 0, 0, 255});
    Data& tail = addEmitter("g\\layer\\e\\tail");
    tail.inheritAngle = tail.inheritSpeed = tail.inheritColor = true;
    buildWith(1);
    const auto& tails = system->getSubSystems("tail");
    // One sub-system stands ready for each particle there is room for, and those without a
    // particle are paused.
    ASSERT_EQ(tails.size(), 3u);
    EXPECT_TRUE(tails[1]->isPaused());
    ParticleSystemExtend *first = tails[0], *second = tails[1];
    first->addParticles(1);
    const cc::ParticleDataExtend& born = first->getParticles();
    // Straight up with a speed of 8, as the parent flies. Red is 51 / 255, and alpha goes from 1
    // to 0 in 4 s.
    EXPECT_NEAR_POINT(Vec2(born.dirX[0], born.dirY[0]), 0, 8);
    EXPECT_NEAR_POINT(Vec2(born.color[0][0], born.deltaColor[3][0]), 0.2f, -0.25f);

    run(12);
    system->addParticles(1);
    EXPECT_EQ(run(4).back(), 1);
    EXPECT_TRUE(first->isPaused());
    EXPECT_FALSE(second->isPaused());
    // When the first particle dies the second moves to its slot, and the sub-systems change places
    // with them, so that each stays with its particle.
    EXPECT_EQ(tails[0], second);
    EXPECT_NEAR_POINT(second->getPosition(), 0, 8);

    system->setTotalParticles(5);
    EXPECT_EQ(tails.size(), 5u);
    // A new limit lays out the slots again and drops the particles that were there.
    EXPECT_EQ(system->getParticleCount(), 0);
    system->setTotalParticles(2);
    EXPECT_EQ(system->getDescription(),
              "<ParticleSystemQuadExtend | Tag = -1, Total Particles = 2>");
}

TEST_F(ParticleSystemExtendTest, SubSystemsNestAndNeverLeave) {
    data.maxParticles = 2;
    makeOneShot(addEmitter("g\\layer\\e\\tail", 3), 1, 0.05f).removeOnFinish = true;
    addEmitter("g\\layer\\e\\tail\\dust");
    buildWith(1);
    // Neither call adds a child: the first kind is there already and the second has no record.
    system->addParticleSystem({"tail"}, 0);
    system->addParticleSystem({"unknown"}, 0);
    frames(20);
    ASSERT_EQ(system->getChildrenCount(), 2u);
    // Its particles are long gone and the record asks for removal, but a sub-system is just
    // paused, to serve a later particle.
    EXPECT_TRUE(system->getSubSystems("tail")[0]->isPaused());
    const auto& dust = system->getSubSystems("tail")[1]->getSubSystems("dust");
    ASSERT_EQ(dust.size(), 3u);
    EXPECT_EQ(dust[2]->ownerGroup, group.get());
    // The emitter, its two tails and three dusts in each of those.
    EXPECT_EQ(ParticleSystemExtend::getAllParticleSystems().size(), 9u);
    // The fixture still holds the group, so the list names the systems in a scene and not those in
    // memory.
    group->removeFromParent();
    EXPECT_TRUE(ParticleSystemExtend::getAllParticleSystems().empty());
}

TEST_F(ParticleSystemExtendTest, EachDeathLeavesOneGroup) {
    addEmitter("puff\\layer\\e");
    data.deathGroupName = "puff";
    data.continuousEmission = false;
    // Born one an update, they die in the fourth; all but the second.
    data.timeLines[Data::Life].points = {{0, 1}, {25, 9}, {50, 0.5f}, {75, 0}, {100, 0}};
    hold(data, {{Data::Count, 1}, {Data::Speed, 40}});
    build();
    // By the fourth update the first has had 4 x 0.25 s and the third 2 x 0.25 s, while the fourth
    // has no life at all.
    EXPECT_THAT(run(4), ElementsAre(1, 2, 3, 1));
    EXPECT_EQ(p().lifeSpan[0], 9);
    std::multiset<float> places;
    for (const auto& child : system->getChildren()) {
        EXPECT_EQ(child->getTag(), 678);
        places.insert(child->getPositionX());
    }
    // The update that ends a life does not move the particle any more: the first has made three
    // moves of 10, the third one and the last none.
    EXPECT_THAT(places, ElementsAre(0, 10, 30));
}

TEST_F(ParticleSystemExtendTest, FiresTheEventsThatAnUpdatePasses) {
    std::string fired;
    Vec2 where;
    particleEditor().eventHandlers[5] = [&](int, const std::string& name, int, float,
                                            const std::string&, Node*, cc::ParticleGroup*, float x,
                                            float y) {
        fired += name, where = {x, y};
    };
    const auto event = [](float kind, float time, const char* name) {
        return cc::EventData{kind, time, name, 0, 0, ""};
    };
    data.duration = 2;
    data.emitterEvents = {event(5, 0, "a"), event(6, 10, "?"), event(5, 30, "b"),
                          event(5, 50, "c")};
    data.particleEvents = {event(5, 40, "x"), event(5, 100, "y")};
    hold(data, {{Data::Life, 1.5f}, {Data::Speed, 8}});
    buildWith(1);
    scene->setPosition(1000, 0);
    group->setPosition(100, 200);
    group->setScale(2);
    for (int i = 0; i < 6; ++i) run(1), fired += '|';
    // The emitter's events are percentages of its 2 s, the particle's of its 1.5 s. So b at 0.6 s
    // and x at 0.6 s meet in the third update. Both ends of an update count, and c, at exactly 1
    // s, belongs to the fourth and the fifth. The kind without a handler passes silently.
    EXPECT_EQ(fired, "a||bx|c|c|y|");
    // At its end the particle is 5 x 2 = 10 from the source, which the group's scale makes 20. The
    // position of the scene is not part of it.
    EXPECT_NEAR_POINT(where, 120, 200);

    // A pause silences the emitter's own; a particle without a life meets all of its own.
    fired.clear();
    hold(data, {{Data::Life, 0}});
    buildWith(1);
    system->pauseEmissions();
    system->addParticles(1);
    EXPECT_THAT(run(3), Each(0));
    EXPECT_EQ(fired, "xy");
}

TEST_F(ParticleSystemExtendTest, WithoutSettingsItOnlyComplains) {
    const engine::LogCapture log;
    ParticleSystemExtend* lost = ParticleSystemExtend::createWithExtendParticalDataNamePath("lost");
    EXPECT_GT(log.count("extendParticalDataPtr_ cant find in manangerData!"), 0);
    auto* plain = cc::ParticleSystemQuadExtend::create(
        Value(Value::Object{{"maxParticles", 12}, {"speed", 30}}));
    EXPECT_EQ(plain->getTotalParticles(), 12);
    EXPECT_EQ(plain->getSpeed(), 30);
    // Neither has a record behind it, so an update has to leave them empty and not fail.
    for (ParticleSystemExtend* each : {lost, static_cast<ParticleSystemExtend*>(plain)}) {
        each->update(1);
        EXPECT_EQ(each->getParticleCount(), 0);
    }
    EXPECT_GT(log.count("extendParticalDataPtr_ value cant be nullptr"), 0);
}

TEST_F(ParticleSystemExtendTest, ThePreviewShowsTheZoneOfTheSelectedEmitter) {
    data.timeLines[Data::AreaWidth].points = {{0, 50}, {100, 250}};
    build();
    auto& manager = particleEditor();
    manager.previewMode = true;
    manager.previewSelection = "g\\layer\\e";
    manager.previewZoneCommand = 119;
    // Three quarters along the line from 50 to 250 the zone is 200 wide.
    manager.previewTimePercent = 75;
    run(2);
    const auto& markers = system->getChildren();
    // Two updates make one pair of markers; the second update uses them again.
    ASSERT_EQ(markers.size(), 2u);
    // A scale of 1 stands for 100, so 200 is 2. The zone has no height, but its marker keeps a
    // thickness of 3 to stay visible.
    EXPECT_NEAR_POINT(Vec2(markers[0]->getScaleX(), markers[0]->getScaleY()), 2, 0.03f);
    EXPECT_EQ(markers[1]->getScaleX(), 1);
    manager.previewZoneCommand = 0;
    run(1);
    EXPECT_FALSE(markers[1]->isVisible());
}

}  // namespace
