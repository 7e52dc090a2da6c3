/*
 * Runs particle systems for a number of frames and checks counts, callbacks and pixels. Most cases
 * start from a list that gives a single bright square and change a few of its values, so one pixel
 * tells where that particle is. A second is 60 frames, which makes a check after 60 frames the
 * middle of a life of 2 seconds. Cases that share a loop remove their system or layer at the end,
 * as what is left of one would light pixels of the next.
 */
#include <fstream>

#include "engine/base/Log.h"
#include "engine/base/Value.h"
#include "engine/particle/ParticleSystem.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

// Bright squares of 20 units. With these numbers the first update gives one particle, which lives
// for 2 seconds, and no more follow.
Value oneParticle(const Value::Object& changes = {}) {
    // 180 particles in 2 seconds are 90 a second, or 1.5 in a frame, of which one whole particle
    // appears. The duration of 0 then ends the emission. A final size of -1 means that the size
    // stays as it was at the start.
    Value list(Value::Object{{"maxParticles", 180},
                             {"particleLifespan", 2},
                             {"duration", 0},
                             {"startParticleSize", 20},
                             {"finishParticleSize", -1}});
    for (const char* color : {"startColor", "finishColor"}) {
        for (const char* channel : {"Red", "Green", "Blue", "Alpha"}) {
            list.set(std::string(color) + channel, 1);
        }
    }
    // Comes last so that a case can overrule the values above.
    for (const Value::Member& change : changes) list.set(change.name, change.value);
    return list;
}

class ParticleSystemTest : public Stage {
protected:
    ParticleSystem* make(const Value& list) {
        // The list names no picture, so the texture is set by hand. It is read from the member at
        // this moment, and a test may exchange that first.
        ParticleSystem* system = ParticleSystem::create(list, "");
        system->setTexture(white.get());
        return system;
    }
    ParticleSystem* add(const Value& list, Vec2 position = {}) {
        ParticleSystem* system = make(list);
        system->setPosition(position);
        scene->addChild(system);
        return system;
    }

    RefPtr<Texture> white = Texture::create(plainPicture(kWhite, 4, 4));
};

TEST_F(ParticleSystemTest, KeepsItsCapacityAliveOnceItRuns) {
    const ParticleSystem* system =
        add(Value::Object{{"maxParticles", 100}, {"particleLifespan", 2}, {"duration", -1}});
    frames(60);
    // 100 / 2 = 50 are born in a second. From the second second on as many die as are born, and
    // the count stays near 100.
    EXPECT_NEAR(int(system->getParticleCount()), 50, 1);
    frames(300);
    EXPECT_NEAR(int(system->getParticleCount()), 100, 2);
}

TEST_F(ParticleSystemTest, FinishesOnceInEachRun) {
    int ends = 0;
    ParticleSystem* system =
        add(Value::Object{{"maxParticles", 100}, {"particleLifespan", 1}, {"duration", 0.1}});
    system->setFinishCallback([&] { ++ends; });
    for (int run = 1; run <= 2; ++run) {
        // The last particle is born after 0.1 seconds and lives for one more, so the end falls
        // near frame 66, between the checks at 63 and 69.
        frames(63);
        EXPECT_EQ(ends, run - 1);
        frames(6);
        EXPECT_EQ(ends, run);
        frames(60);
        // Another second passes without a second call, until the reset starts a new run.
        EXPECT_EQ(ends, run);
        system->resetSystem();
    }
}

TEST_F(ParticleSystemTest, ParticlesMoveWithWhatTheirTypeSays) {
    const struct {
        ParticleSystem::PositionType type;
        Vec2 place;
    } cases[] = {{ParticleSystem::PositionType::Free, {100, 400}},
                 {ParticleSystem::PositionType::Relative, {100, 200}},
                 {ParticleSystem::PositionType::Grouped, {300, 200}}};
    for (const auto& c : cases) {
        Node* layer = Node::create();
        layer->setPosition(50, 300);
        layer->setScale(2);
        scene->addChild(layer);
        ParticleSystem* system = make(oneParticle());
        system->setPositionType(c.type);
        system->setPosition(25, 50);
        layer->addChild(system);
        frames();
        // The layer doubles lengths: 50 + 2 * 25 = 100 and 300 + 2 * 50 = 400.
        EXPECT_EQ(pixel(100, 400), kWhite);

        layer->setPosition(50, 100);
        system->setPosition(125, 50);
        frames();
        // The source is now at (300, 200). A free particle stays at (100, 400), a relative one
        // follows the layer alone to (100, 200), and a grouped one goes with the source.
        EXPECT_EQ(pixel(c.place.x, c.place.y), kWhite) << int(c.type);
        EXPECT_EQ(pixel(300, 400), kBlack);
        layer->removeFromParent();
    }
}

// As the battle uses them: the pool gets them back while they still lie in a layer.
TEST_F(ParticleSystemTest, APooledSystemStartsAnewUnderAnyParent) {
    const RefPtr<Node> layers[] = {Node::create(), Node::create()};
    for (const auto& layer : layers) scene->addChild(layer.get());

    int returned = 0;
    const RefPtr<ParticleSystem> system = make(oneParticle());
    // The reset makes the system ready to emit again. With its update off it does nothing until
    // the next use, and its count stays 0.
    system->setFinishCallback([&] {
        system->unscheduleUpdate();
        system->resetSystem();
        ++returned;
    });
    LogCapture log;
    for (int use = 0; use < 3; ++use) {
        system->setPosition(100, 100 + 100 * float(use));
        system->resetSystem();
        Node* layer = layers[use % 2].get();
        // The system still lies in the other layer from its use before. Adding it here has to take
        // it out there, without a line in the log.
        layer->addChild(system.get(), 6);
        system->scheduleUpdate();
        EXPECT_EQ(system->getParent(), layer);
        EXPECT_EQ(layers[1 - use % 2]->getChildrenCount(), 0u);
        frames();
        EXPECT_EQ(pixel(100, 100 + 100 * float(use)), kWhite);
        // 300 frames are more than twice the life of the particle, so a system that started again
        // by itself would have been returned more often.
        frames(300);
        EXPECT_EQ(returned, use + 1) << "it would go off for ever";
        EXPECT_EQ(system->getParticleCount(), 0u);
    }
    EXPECT_EQ(log.lines().size(), 0u);
}

TEST_F(ParticleSystemTest, WhatCannotBeReadIsFinishedAtItsFirstUpdate) {
    LogCapture log;
    for (const bool fromFile : {true, false}) {
        ParticleSystem* system = fromFile ? ParticleSystem::create("no/such.plist")
                                          : ParticleSystem::create(Value(), "");
        // A system comes back even if the list is unreadable, so callers can go on using the
        // pointer.
        ASSERT_TRUE(system);
        int ends = 0;
        system->setFinishCallback([&] { ++ends; });
        system->setAutoRemoveOnFinish(true);
        scene->addChild(system);
        frames();
        EXPECT_EQ(ends, 1);
        // It takes itself out of the scene in the same frame in which it calls back.
        EXPECT_EQ(scene->getChildrenCount(), 0u);
    }
    EXPECT_EQ(log.lines().size(), 1u);
}

TEST_F(ParticleSystemTest, APausedEmissionWaitsForItsTurn) {
    ParticleSystem* system = add(oneParticle(), {100, 100});
    system->setAutoRemoveOnFinish(true);
    system->pauseEmissions();
    frames(60);
    // With its short duration it would long have been finished and removed. While paused, its time
    // does not run.
    EXPECT_EQ(system->getParent(), scene.get());
    system->resumeEmissions();
    frames();
    EXPECT_EQ(system->getParticleCount(), 1u);

    system->pauseEmissions();
    frames(130);
    // A pause holds back new particles only. The one that is out dies after 120 frames, and the
    // system then finishes and is removed.
    EXPECT_EQ(scene->getChildrenCount(), 0u);
}

// Where a particle is, seen from its source, after a second.
TEST_F(ParticleSystemTest, MovesByTheRulesOfItsKind) {
    // Accelerations add half their value in the first second: 200 gives 100 units. The squares
    // reach 10 units to each side, which leaves room for rounding and for the curved path in the
    // case driven aside. The kinds with a radius lie opposite to their angle: at 90 degrees the
    // place is (0, -100), and a radius that has shrunk from 100 to 50 gives (-50, 0).
    const struct {
        const char* what;
        Value::Object list;
        Vec2 place;
    } cases[] = {
        {"straight on", {{"angle", 90}, {"speed", 100}}, {0, 100}},
        {"in a file that counts downwards",
         {{"angle", 90}, {"speed", 100}, {"yCoordFlipped", -1}},
         {0, -100}},
        {"falling", {{"speed", "100"}, {"gravityy", -200}}, {100, -100}},
        {"driven outwards", {{"speed", 10}, {"radialAcceleration", 200}}, {110, 0}},
        {"driven aside", {{"speed", 100}, {"tangentialAcceleration", 80}}, {95, 39}},
        {"round its source",
         {{"emitterType", 1}, {"maxRadius", 100}, {"minRadius", -1}, {"rotatePerSecond", 90}},
         {0, -100}},
        {"towards its source", {{"emitterType", 1}, {"maxRadius", 100}}, {-50, 0}},
    };
    for (const auto& c : cases) {
        ParticleSystem* system = add(oneParticle(c.list), {240, 427});
        frames(60);
        EXPECT_EQ(pixel(240 + c.place.x, 427 + c.place.y), kWhite) << c.what;
        system->removeFromParent();
    }
}

TEST_F(ParticleSystemTest, ChangesItsLooksWithAge) {
    // Four colours in one picture show turning, which a plain white square would hide.
    white = Texture::create(fourColours(20, 20));
    // What is seen is the middle of the life, the mean of start and finish: sizes 0 and 80 give
    // 40, angles 60 and 120 give 90. The tiny speed of 0.01 gives a direction without moving the
    // particle visibly.
    const struct {
        const char* what;
        Value::Object list;
        const char* looks;  // of the inner 40 units
    } cases[] = {
        {"as it is", {{"startParticleSize", 40}}, "rg bw"},
        {"growing", {{"startParticleSize", 0}, {"finishParticleSize", 80}}, "rg bw"},
        {"vanishing", {{"startParticleSize", 40}, {"finishParticleSize", -40}}, "rg bw"},
        {"turned clockwise",
         {{"startParticleSize", 40}, {"rotationStart", 60}, {"rotationEnd", 120}},
         "br wg"},
        {"looking where it goes",
         {{"startParticleSize", 40}, {"angle", 90}, {"speed", 0.01}, {"rotationIsDir", 1}},
         "gw rb"},
        {"losing its red",
         {{"startParticleSize", 40}, {"startColorRed", 0.2}, {"finishColorRed", -5}},
         ".g b?"},
    };
    for (const auto& c : cases) {
        ParticleSystem* system = add(oneParticle(c.list), {240, 427});
        frames(60);
        // A final size of -40 counts as 0, unlike the special -1, so the square has shrunk from 40
        // to 20 and reaches 10 units to each side.
        const float reach = c.what == std::string("vanishing") ? 10 : 20;
        EXPECT_EQ(sketch({240 - reach, 427 - reach, 2 * reach, 2 * reach}, 2, 2), c.looks)
            << c.what;
        system->removeFromParent();
    }
}

TEST_F(ParticleSystemTest, GlowsKeepTheirLightWhenTheyFade) {
    // Lists give the blend factors as the plain numbers of OpenGL, so the cases do the same.
    constexpr int kOne = 1, kSourceAlpha = 770, kOneMinusSourceAlpha = 771;
    // An opacity of 102 is 0.4 of 255. It dims the light in each row but the one that adds a
    // premultiplied picture with a factor of one, which stays at 255.
    const struct {
        int source, destination;
        bool premultiplied;
        int light;
    } cases[] = {{kOne, kOneMinusSourceAlpha, true, 102},
                 {kOne, kOneMinusSourceAlpha, false, 102},
                 {kOne, kOne, true, 255},
                 {kSourceAlpha, kOne, true, 102}};
    for (const auto& c : cases) {
        ParticleSystem* system = add(
            oneParticle({{"blendFuncSource", c.source}, {"blendFuncDestination", c.destination}}),
            {100, 100});
        // White and fully opaque, so the same bytes are valid whether the alpha is multiplied in
        // or not.
        const std::vector<uint8_t> pixels(64, 255);
        system->setTexture(Texture::create(pixels.data(), 4, 4, c.premultiplied));
        system->setOpacity(102);
        frames();
        EXPECT_TRUE(isNear(pixel(100, 100), Color4B(c.light, c.light, c.light, 255)))
            << c.source << " " << c.destination;
        system->removeFromParent();
    }
}

TEST_F(ParticleSystemTest, ReadsTheListsOfEditors) {
    TempFolder folder;
    plainPicture(kGreen, 8, 8).savePng(folder.file("green.png"));
    constexpr const char *kRedPng =
                             "H4sIAAAAAAACA+sM8HPn5ZLiYmBg4PX0cAkC0iwgzMEGJFd+nFcHpIQ8XRxDKm4l/z"
                             "h/4IO8pPEEPQYGGwf5h1Kfl3oAZRk8Xf1c1jklNAEA0kWSzUsAAAA=",
                         *kTiff = "eNrz9NRi4GAAAQAG9QDF";
    // Writes a list in the form of a property list and loads it. The numbers stand in string,
    // integer and real elements on purpose, as each of these has to be read as a number.
    const auto read = [&](const std::string& picture, const std::string& embedded) {
        std::ofstream(folder.file("effect.plist"))
            << "<plist><dict><key>maxParticles</key><string>180</string>"
               "<key>particleLifespan</key><integer>2</integer>"
               "<key>sourcePositionx</key><real>100</real>"
               "<key>sourcePositiony</key><string>200.0</string>"
               "<key>startParticleSize</key><real>20</real>"
               "<key>startColorRed</key><real>1</real><key>startColorGreen</key><real>1</real>"
               "<key>startColorAlpha</key><real>1</real><key>finishColorAlpha</key><real>1</real>"
               "<key>textureFileName</key><string>"
            << picture << "</string><key>textureImageData</key><string>" << embedded
            << "</string></dict></plist>";
        return ParticleSystem::create(folder.file("effect.plist"));
    };
    // The folder in the name does not exist here; the last part alone is looked up beside the
    // list. A picture found there wins over the embedded one.
    scene->addChild(read("/home/artist/green.png", kRedPng));
    frames();
    // The list has no final red and green, so the colour fades to nothing in 120 frames, about 2
    // of 255 in each. The tolerance of 5 covers that.
    EXPECT_TRUE(isNear(pixel(100, 200), kGreen, 5));

    scene->removeAllChildren();
    // No such file exists, so the embedded picture has to be used.
    scene->addChild(read("gone.png", kRedPng));
    frames();
    EXPECT_TRUE(isNear(pixel(100, 200), kRed, 5));

    LogCapture log;
    // Embedded data that gives no picture leaves the system without a texture and costs one line,
    // which names the picture so that the list can be found.
    EXPECT_FALSE(read("gone.png", kTiff)->getTexture());
    EXPECT_FALSE(read("gone.png", "?")->getTexture());
    EXPECT_EQ(log.count("gone.png"), 2);
}

}  // namespace
