/*
 * Fires beams on the range and checks whom they hurt, where they end, how they turn and what they
 * look like. A test builds its record with beam, gets the laser from light and then runs frames.
 * Dummies are moved or marked dead between frames, so the order of these steps decides what is
 * hit.
 */
#include <gmock/gmock.h>

#include "engine/draw/Texture.h"
#include "engine/scene/ColorLayer.h"
#include "game/bullet/Laser.h"
#include "tests/support/FiringRange.h"

using namespace zok;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The beam is 32 wide.
class LaserTest : public FiringRange {
protected:
    static Record beam(int kind = Record::kLaser, int angle = 270) {
        Record record = gunRecord("laser-amber", angle, 3);
        record.bulletKind = kind;
        record.baseAttack = 12;
        return record;
    }
    // The laser is the child with tag 1 of what shoot returns. The cast is unchecked, so the
    // record must be of a laser kind.
    Laser& light(const Record& record, Side side, Vec2 from) {
        return static_cast<Laser&>(*shoot(record, side, from).getChildByTag(1));
    }
};

TEST_F(LaserTest, EndsAtTheLowestEnemyAndHurtsThatInEveryFrame) {
    Dummy& upper = addDummy({100, 700});
    Dummy& lower = addDummy({130, 500});
    // Lower than the one that is hit, but 37 off the beam's middle instead of 30, which is just
    // too far to be touched.
    Dummy& beside = addDummy({137, 400});
    Dummy& behind = addDummy({100, 250});
    Laser& laser = light(beam(), Side::kPlayer, {100, 300});
    frames(3);
    EXPECT_THAT(lower.hits, ElementsAre(2, 2, 2));
    EXPECT_THAT(upper.hits, IsEmpty());
    EXPECT_NEAR(laser.getBeamEndY(), 500, 1);
    EXPECT_TRUE(isAt(*laser.getChildren().at(0), {0, 200}, 1)) << "its sparks";

    lower.dead = true;
    frames(1);
    EXPECT_THAT(upper.hits, ElementsAre(2));
    upper.dead = true;
    frames(1);
    EXPECT_EQ(laser.getBeamEndY(), 2 * 854);
    EXPECT_THAT(beside.hits, IsEmpty());
    EXPECT_THAT(behind.hits, IsEmpty());
}

TEST_F(LaserTest, AnEnemysBeamReachesDownFromItsGun) {
    Dummy& below = addDummy({100, 40}, 20, Side::kPlayer);
    Dummy& above = addDummy({100, 625}, 20, Side::kPlayer);
    light(beam(Record::kLaser, 90), Side::kEnemy, {100, 600});
    frames(1);
    // With this one dead, the second frame would hurt the dummy 25 above the gun if the beam also
    // reached up.
    below.dead = true;
    frames(1);
    EXPECT_THAT(below.hits, ElementsAre(2));
    EXPECT_THAT(above.hits, IsEmpty());
}

TEST_F(LaserTest, ASeekingBeamTurnsLessThan70DegreesTowardsWhatIsNearestToItsGun) {
    addDummy({10, 10});  // nearest to the beam's place inside its gun
    Dummy& prey = addDummy({}, 10);
    Laser& laser = light(beam(Record::kTurningLaser), Side::kPlayer, {240, 400});
    // Degrees count clockwise from straight up, where the beam's rotation is 90: 60 gives 150 and
    // -69 gives 21. For 80 and 180 it returns to 90.
    const struct { float degrees, rotation; } cases[] = {{60, 150}, {-69, 21}, {80, 90}, {180, 90}};
    for (const auto& [degrees, rotation] : cases) {
        prey.setPosition(Vec2(240, 400) + Vec2(0, 200).rotated(-engine::toRadians(degrees)));
        // The first frame turns the beam. Its hits are dropped so that the second alone counts,
        // with one hit or none.
        frames(1);
        prey.hits.clear();
        frames(1);
        EXPECT_NEAR(laser.getRotation(), rotation, 0.01) << degrees;
        EXPECT_EQ(prey.hits.size(), rotation != 90) << degrees;
        if (rotation != 90) {
            EXPECT_NEAR(laser.getBeamLength(), 200, 35) << degrees;
        }
    }
}

TEST_F(LaserTest, OnlyASeekingBeamEndsWithItsLife) {
    for (const int kind : {Record::kLaser, Record::kTurningLaser}) {
        Record record = beam(kind);
        record.bulletLifeExpr = "5";
        // Holding a reference lets the laser be asked for its parent after its removal.
        const RefPtr<Laser> laser = &light(record, Side::kPlayer, {100, 300});
        frames(4);
        EXPECT_TRUE(laser->getParent());
        frames(1);
        EXPECT_EQ(laser->getParent() != nullptr, kind == Record::kLaser);
        EXPECT_EQ(pass().getPlayerAttackers().contains(laser.get()), kind == Record::kLaser);
    }
}

TEST_F(LaserTest, ItsPictureRepeatsAndRunsAlongIt) {
    TextureCache::get().addImage(fourColours(32, 64), "bullets/stripes.png");
    Record record = beam();
    record.bulletImage = "bullets/stripes.png";
    record.speedExpr = "160";
    layer().addChild(ColorLayer::create({0, 0, 0, 255}), 2);
    // From 300 to 476 the beam fills 11 cells; the sketch covers 13, so one empty cell shows at
    // either end.
    addDummy({100, 476});
    light(record, Side::kPlayer, {100, 300});
    draw();

    // Its left half from the top down, in cells of 16: the beam ends in the dummy.
    for (const char* expected :
         {". b b r r b b r r b b r .", ". b r r b b r r b b r r .", ". r r b b r r b b r r b .",
          ". r b b r r b b r r b b .", ". b b r r b b r r b b r ."}) {
        // A frame moves the stripes up one cell of 16. The picture is 64 high, so the fifth sketch
        // equals the first.
        frames(1);
        EXPECT_EQ(sketch({84, 284, 16, 208}, 1, 13), expected);
    }
}

}  // namespace
