/*
 * Compiles small particle sources, or takes the game's own compiled assets, and plays the result
 * in a live scene. Most tests go through compile(), which writes pictures and effects, points the
 * engine at the output folder and returns the compiler's problems; an empty list means that the
 * files can be loaded. The group tests then fill the shared ExtendParticleDataManager from
 * particle.bin and look at its maps before they create nodes from them. Their log capture starts
 * before the loading, so that messages from it count too.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "tests/support/LiveScene.h"
#include "tests/support/ParticleRecords.h"
#include "tests/support/SmallSources.h"
#include "zokCore/component/extension/particle/Particle.h"

using Data = cc::ExtendParticleData;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class ParticlesTest : public LiveScene {
protected:
    // The model "dot" is the least that can be seen.
    std::vector<std::string> compile(const std::string& effects) {
        sources.write("pictures/dots.svg",
                      "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 8 8'>"
                      "<g id='corner'><rect x='6' width='1' height='1'/></g></svg>");
        // Both pictures come from the same 8 unit drawing, "b" at twice the size of "a", so a test
        // can tell by the size which of them it got.
        sources.write(
            "pictures/dots.csv",
            "picture,layers,width\nparticles/a.png,corner,8\nparticles/b.png,corner,16\n");
        sources.write(
            "particles/all.xml",
            "<particles><model name='dot' picture='a' size='10'/>\n" + effects + "</particles>");
        engine::Files::get().setAssetFolder(sources.output(""));
        return sources.compile();
    }

    SmallSources sources;
};

TEST_F(ParticlesTest, AListGivesAsManyAsItsCountSays) {
    ASSERT_THAT(compile("<list name='one' like='dot' seconds='0.01' life='0.42'/>"
                        "<list name='many' like='one' count='26' seconds='0.1' blend='paint'/>"
                        "<list name='steady' like='dot' count='12' life='0.1'/>"),
                IsEmpty());
    for (const auto& [name, count] : {std::pair("one", 1), {"many", 26}, {"steady", 11}}) {
        ParticleSystem* system = cc::Particle::create("particles/" + std::string(name) + ".plist");
        scene->addChild(system);
        frames(15);
        // The tolerance is a bool used as a number: a system that is still active may be off by
        // one particle, and a finished one must match exactly.
        EXPECT_NEAR(system->getParticleCount(), count, system->isActive()) << name;
        EXPECT_NE(system->getTexture(), nullptr);
        // The count of 26 picks out "many", the one list here with blend='paint'; the other two
        // must add their light.
        EXPECT_EQ(system->getBlendFunc() == BlendFunc::kAdditive, count != 26);
    }
}

TEST_F(ParticlesTest, TheGameReadsAGroupWithAllThatItUses) {
    ASSERT_THAT(compile(R"(
        <zone name='corner' picture='a'/>
        <frames name='blink' pictures='b a' steps='3' play='once'/>
        <path name='way' from='1 2 ~ 3 4' loops='forever'>
          <curve first='5 6' second='7 8' by='9 10' ease='bounceOut'><sound file='beep'/></curve>
        </path>
        <group name='g'>
          <emitter name='z' frames='blink' size='0:4 100:8 ~ 2 to 20' seconds='2' every='0.4' count='5' fan='30'
                   colour='#80ff4000~#100000 to #0000ff' zone='corner' path='way' death='g' at='3 -4'>
            <spawn group='g' percent='70' of='life'/><spawn group='g' percent='20' of='life'/>
            <emitter like='dot' inherits='colour' movesWith='nothing' seconds='1'/>
          </emitter>
          <emitter name='a' like='dot' radius='30'/>
        </group>)"),
                IsEmpty());
    const engine::LogCapture log;
    auto& manager = the<cc::ExtendParticleDataManager>();
    manager.initWithFile("ParticleEx/particle.bin");

    // The key is the path of group, layer and emitter. The source names no layer, and the emitter
    // is found under "main".
    const Data& z = manager.emitterData.at("g\\main\\z");
    const auto end = [&](int type) {
        return z.timeLines.at(Data::TimeLineType(type)).points.back().value;
    };
    // The expected values can be found in the source: 8, 2 and 20 in the size, 30 in the fan, and
    // the colour bytes as decimals, 0x40 = 64, 0x80 = 128, 0x10 = 16 and 0xff = 255.
    EXPECT_THAT((std::vector{end(24), end(25), end(26), end(44), end(46), end(47), end(50), end(53),
                             end(62)}),
                testing::ElementsAre(8, 2, 20, 64, 128, 16, 0, 255, 30));
    EXPECT_EQ(z.maxParticles, 15);
    EXPECT_TRUE(z.removeOnFinish && z.fanEmission && !z.continuousEmission && !z.loopForever);
    // The source has the spawn at 70 per cent first, yet the one at 20 must lead the list: events
    // are ordered by time.
    EXPECT_EQ(z.particleEvents.at(0).time, 20);
    // A nested emitter without a name goes by that of its model, below the path of its parent.
    const Data& sub = manager.emitterData.at("g\\main\\z\\dot");
    EXPECT_TRUE(sub.inheritColor && sub.positionType == Data::Free && !sub.removeOnFinish);
    // The drawing's single square lies at x 6 and y 0, and "a" has one pixel for each unit. The
    // point packs x into the upper 16 bits, so 6 << 16 leaves 0 for y.
    EXPECT_THAT(manager.createZones.at("corner").points, testing::ElementsAre(6 << 16));
    // The frames are listed as 'b a', so the first one is the picture of 16 pixels.
    EXPECT_EQ(manager.packedData.at("all").frames.at("blink").at(0).size, Size(16, 16));
    const cc::PathPointData& curve = manager.getPathData("way").points.at(0);
    EXPECT_EQ(std::tie(curve.control2, curve.moveEase), std::tuple(Vec3(7, 8, 0), 6));
    EXPECT_EQ(curve.events.at(0).stringValue, "sounds/beep.mp3");
    EXPECT_EQ(log.count("damaged"), 0);

    const Node* group = manager.createParticleGroupByName("g");
    EXPECT_EQ(group->getChildByName("main")->getChildren().back()->getName(), "a")
        << "in the source's order";
    EXPECT_NE(emitterOf(group, "z", "main")->getActionByTag(345), nullptr);
}

TEST_F(ParticlesTest, RefusesWhatWouldFailWithoutAWord) {
    const std::pair<const char*, const char*> kMistakes[] = {
        {"<list name='x' picture='a'/>", "all.xml:2: \"x\" needs a size"},
        {"<list like='dot' picture='c'/>", "there is no picture \"particles/c.png\""},
        {"<list name='x' like='blot'/>", "there is no list or model \"blot\" above"},
        {"<list like='dot' sped='3'/>", "has no use for \"sped\""},
        {"<list like='dot' radius='9' speed='3'/>", "has no use for \"speed\""},
        {"<list like='dot' speed='0:1 100:2'/>", "only the emitters of groups can have speed"},
        {"<list like='dot' colour='red'/>", "\"colour\" cannot be \"red\""},
        {"<list like='dot'/><list like='dot'/>", "there are two of the particle list \"dot\""},
        {"<group name='g'/>", "\"g\" has a layer without emitters"},
        {"<group name='g'><emitter like='dot' speed='0:1 90:2'/></group>", "\"speed\" cannot be"},
        {"<group name='g'><emitter like='dot' speed='0:1 60:2 50:2 100:3'/></group>",
         "\"speed\" cannot be"},
        {"<group name='g'><emitter like='dot' death='h'/></group>",
         "there is no particle group \"h\""},
        {"<group name='g'><emitter like='dot'/><emitter like='dot'/></group>",
         "there are two emitters"},
    };
    // Each round writes the sources afresh, so no mistake reaches the next. Of the two "speed"
    // curves refused inside groups, one stops at 90 instead of 100 and the other steps back from
    // 60 to 50.
    for (const auto& [source, problem] : kMistakes)
        EXPECT_THAT(compile(source), Contains(HasSubstr(problem)));
}

TEST_F(ParticlesTest, EveryGroupOfTheGameShowsSomethingAndThoseOfBattlesLeave) {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    const engine::LogCapture log;
    auto& manager = the<cc::ExtendParticleDataManager>();
    manager.initWithFile("ParticleEx/particle.bin");
    for (const auto& group : manager.groupData)
        scene->addChild(manager.createParticleGroupByName(group.first));

    // Emitters may show at different times and be gone again, so what was visible is gathered over
    // all 240 frames and compared at the end. An emitter counts once it has both a living particle
    // and a texture.
    std::set<std::string> seen;
    for (int frame = 0; frame < 240; ++frame) {
        frames();
        for (const cc::ParticleSystemExtend* system :
             cc::ParticleSystemExtend::getAllParticleSystems()) {
            if (system->getParticleCount() > 0 && system->getTexture())
                seen.insert(system->editorPath);
        }
    }
    for (const auto& emitter : manager.emitterData) EXPECT_THAT(seen, Contains(emitter.first));
    for (const char* name : {"sdj", "PVP_baoshi1", "PVP_baoshi2", "attack1", "attack2", "shengdan",
                             "goldout", "gold1", "gold2"}) {
        EXPECT_EQ(scene->getChildByName(name), nullptr) << name;
    }
    EXPECT_EQ(log.count("Assert failed"), 0);
}

}  // namespace
