/*
 * Checks when the particles in a box start, end, leave and start again, for a single particle file
 * as well as for a group from the particle editor's data. The tests choose the source and its
 * timing through layout, open the box, let frames pass and count particles. The frame counts lie a
 * little to either side of a limit: a delay of 0.5 s is about 30 frames, and the 0.2 s that the
 * sparks last in all is about 12.
 */
#include <fstream>

#include "engine/particle/ParticleSystem.h"
#include "engine/service/Files.h"
#include "tests/support/ParticleRecords.h"
#include "tests/zokCore/component/ui/SingleControlTest.h"
#include "zokCore/component/ui/UIParticleBox.h"

using cc::UIParticleBox;
using engine::ParticleSystem;

namespace {

// Its particles come for 0.1 s and live for 0.1 s.
class UIParticleBoxTest : public SingleControlTest<UIParticleBox> {
protected:
    UIParticleBoxTest() : SingleControlTest("particleBox") {
        engine::Files::get().setAssetFolder(folder.file(""));
        // The stream is a temporary, so the file is closed at the end of this statement, before a
        // box can read it.
        std::ofstream(folder.file("sparks.plist"))
            << "<plist><dict><key>maxParticles</key><integer>100</integer>"
               "<key>particleLifespan</key><real>0.1</real>"
               "<key>duration</key><real>0.1</real></dict></plist>";
        layout.set("particles", "sparks.plist");
    }

    // Null when it has left.
    static ParticleSystem* particlesOf(const UIParticleBox* box) {
        if (box->getChildrenCount() == 0) return nullptr;
        // A first child of another type also gives null, because the cast is checked at run time.
        return dynamic_cast<ParticleSystem*>(box->getChildren().front().get());
    }

    TempFolder folder;
};

TEST_F(UIParticleBoxTest, BeginsAfterItsDelay) {
    const ParticleSystem* particles = particlesOf(open());
    EXPECT_EQ(particles->getPosition(), engine::Vec2());
    frames(2);
    EXPECT_GT(particles->getParticleCount(), 0u);

    layout.set("delay", "0.5");
    const UIParticleBox* late = open();
    // One frame short of the delay, and the check below comes four frames later, past it.
    frames(29);
    EXPECT_EQ(particlesOf(late)->getParticleCount(), 0u);
    frames(4);
    EXPECT_GT(particlesOf(late)->getParticleCount(), 0u);
}

TEST_F(UIParticleBoxTest, LeavesOrStaysWhenItIsOver) {
    UIParticleBox* box = open();
    frames(20);
    EXPECT_EQ(particlesOf(box), nullptr);
    // Once the particles have been removed, a reset has nothing to start and must not bring them
    // back.
    box->reset();
    frames(2);
    EXPECT_EQ(particlesOf(box), nullptr);

    layout.set("autoRemove", "0");
    box = open();
    frames(20);
    // The particle system stays in the box with no particles left, which is what allows the reset
    // to play it again.
    EXPECT_EQ(particlesOf(box)->getParticleCount(), 0u);
    box->reset();
    frames(2);
    EXPECT_GT(particlesOf(box)->getParticleCount(), 0u);
}

TEST_F(UIParticleBoxTest, PlaysAGroupAgainWheneverItIsShown) {
    makeOneShot(addEmitter("puff\\layer\\dust"), 3, 0.1f);
    particleEditor().groupData["puff"].position = {30, 40};
    layout.set("particles", "puff");
    UIParticleBox* box = open();
    const cc::ParticleGroup* group = box->getParticleGroup();
    EXPECT_EQ(group->getParent(), box);
    // The box decides where the group stands: the position (30, 40) from the editor's data is not
    // taken over.
    EXPECT_EQ(group->getPosition(), engine::Vec2());
    frames(20);
    EXPECT_FALSE(group->isRunning());

    box->setVisible(false);
    // Hiding the box does not start the group; showing it again does, and a frame later its three
    // particles are there.
    EXPECT_FALSE(group->isRunning());
    box->setVisible(true);
    frames();
    EXPECT_EQ(emitterOf(group, "dust")->getParticleCount(), 3);
}

TEST_F(UIParticleBoxTest, AShortGroupOutlastsItsDelay) {
    makeOneShot(addEmitter("puff\\layer\\dust"), 3, 0.1f).removeOnFinish = true;
    layout.set("particles", "puff").set("delay", "0.5");
    const UIParticleBox* box = open();
    const cc::ParticleGroup* group = box->getParticleGroup();
    // The particles live for 0.1 s and are removed when done. If their time ran during the delay,
    // they would be gone by now.
    frames(28);
    EXPECT_FALSE(group->isVisible());
    frames(4);
    // The lines below read the group's emitter, so the test stops here if the group has not come
    // out.
    ASSERT_TRUE(group->isVisible());
    EXPECT_EQ(emitterOf(group, "dust")->getParticleCount(), 3);
    frames(20);
    EXPECT_EQ(box->getChildrenCount(), 0u);
}

TEST_F(UIParticleBoxTest, IsEmptyWithoutItsFile) {
    layout.set("particles", "none.plist");
    UIParticleBox* box = open();
    EXPECT_EQ(particlesOf(box), nullptr);
    // With no particles loaded, a reset has to pass without effect.
    box->reset();
}

}  // namespace
