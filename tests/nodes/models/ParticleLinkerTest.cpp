/*
 * Checks two lookups of particle effects against small tables made in the tests. The linker's
 * table goes through the asset compiler and is loaded from its output, and its effects are then
 * attached to a scene by number. The hero particles are fed from a dictionary and read back as
 * lists of file names.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/base/Value.h"
#include "nodes/models/HeroParticles.h"
#include "nodes/models/ParticleLinker.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"
#include "tools/assetc/weapons/BattleLists.h"

using namespace zok;
using assetc::ParticleLink;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using ParticleLinkerTest = Stage;

TEST_F(ParticleLinkerTest, AGroupGetsItsCompiledLinksAsChildrenAndLosesJustThose) {
    const TempFolder folder;
    assetc::Workshop workshop(folder.file("in"), folder.file("out"));
    assetc::writeParticleLinks(workshop, {{ParticleLink::Group, 4, "left", -7, -20, -1, {}},
                                          {ParticleLink::Bullet, 4, "trail", 0, 0, 0, {}},
                                          {ParticleLink::Group, 4, "right", 7, -21, 2, {}}});
    ParticleLinker linker;
    EXPECT_FALSE(linker.initWithFile("missing.plist"));
    ASSERT_TRUE(linker.initWithFile(folder.file("out/particles/links.plist").c_str()));
    EXPECT_EQ(linker.getLinkedBulletParticles(4).at(0).file, "particles/trail.plist");

    // This child carries the tag right after those of the two group links, 100 and 101, so a
    // removal that ran one too far would take it as well.
    scene->addChild(Node::create(), 0, 102);
    // Number 5 has no links, so the scene keeps its single child.
    linker.addLinkedGroupParticles(scene.get(), 5, 100);
    EXPECT_EQ(scene->getChildrenCount(), 1u);
    linker.addLinkedGroupParticles(scene.get(), 4, 100);
    EXPECT_EQ(scene->getChildByTag(100)->getLocalZOrder(), -1);
    // The bullet row between the group rows uses up no tag, so "right" gets 101.
    EXPECT_EQ(scene->getChildByTag(101)->getPosition(), Vec2(7, -21));

    linker.removeLinkedGroupParticles(scene.get(), 4, 100);
    ASSERT_EQ(scene->getChildrenCount(), 1u);
    EXPECT_TRUE(scene->getChildByTag(102));
}

TEST(HeroParticlesTest, SetsCountFromOne) {
    const engine::LogCapture log;
    const Value first = Value::Object{{"files", Value::Array{"a", "b"}}};
    const Value second = Value::Object{{"files", Value::Array{"c"}}};
    HeroParticles::initParticlesWithDictionary(
        Value::Object{{"particles", Value::Array{first, second}}});
    // The sets are read only after this failed load, which must leave them as they were.
    EXPECT_FALSE(HeroParticles::initParticlesWithFile("missing.plist"));
    EXPECT_EQ(log.count("Assert failed: Particles: file not found"), 1);

    EXPECT_THAT(HeroParticles::getParticles(1), ElementsAre("a", "b"));
    EXPECT_THAT(HeroParticles::getParticles(2), ElementsAre("c"));
    for (const int missing : {-9996, 0, 3}) {
        EXPECT_THAT(HeroParticles::getParticles(missing), IsEmpty());
    }
}

}  // namespace
