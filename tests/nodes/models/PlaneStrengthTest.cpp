#include <numeric>

#include "tests/support/Battle.h"
#include "tests/support/FiringRange.h"

namespace {

// Planes with all their guns against a boss that stands still.
class PlaneStrengthTest : public Battle {
protected:
    int damageInSixSeconds(int planeId) {
        constexpr int kFullFire = 8;
        constexpr float kHalfABoss = 85;
        startEmpty(Sortie::level(5).with(planeId));
        plane().setFireLevel(planeId, kFullFire);
        Dummy* boss = engine::autoreleased(new Dummy(Side::kEnemy, kHalfABoss));
        boss->setPosition(plane().getPositionX(), 630);
        layer().addChild(boss);
        the<zok::AttackManager>().regiestAttackable(boss);
        frames(90);  // until all shots have arrived
        boss->hits.clear();
        frames(360);
        return std::accumulate(boss->hits.begin(), boss->hits.end(), 0);
    }
};

// Its ripples hurt in every frame that they spend in a large body.
TEST_F(PlaneStrengthTest, HeronIsNoStrongerThanPlanesThatComeMuchLater) {
    constexpr int kHeron = 3;
    const int heron = damageInSixSeconds(kHeron);
    for (const int later : {6, 7, 8, 10}) EXPECT_LT(heron, damageInSixSeconds(later)) << later;
}

}  // namespace
