/*
 * Tests the pools that hand out bullets, missiles, particle systems and sprites and take them back
 * for another use. Each test makes its own pool manager, takes objects out, returns or removes
 * them, and checks which pointer comes back or which of the free and in-use lists holds it. Where
 * frames() is called in between, objects that nobody owns are released, which shows whether a pool
 * really holds what it lists.
 */
#include <gmock/gmock.h>

#include "Static/PoolManager.h"
#include "engine/base/Value.h"
#include "engine/particle/ParticleSystem.h"
#include "game/bullet/Missile.h"
#include "game/bullet/SpecialBullet.h"
#include "tests/support/Stage.h"

using namespace zok;
using testing::ElementsAre;

namespace {

using PoolManagerTest = Stage;

TEST_F(PoolManagerTest, BulletsAreMadeOnlyWhenAllAreOutAndComeBackOnce) {
    BulletPoolManager bullets;
    bullets.registerCreateFunction(SpecialBullet::create, Bullet::kSpecial);
    // This maker for the same kind yields null, yet two free bullets are expected below.
    bullets.registerCreateFunction([] { return nullptr; }, Bullet::kSpecial);
    bullets.preCreate(2, 7);
    EXPECT_EQ(bullets.getBullet(7), nullptr);
    const auto& pool = bullets.getPool(Bullet::kSpecial);
    EXPECT_EQ(pool.getFree().size(), 2u);

    // Two bullets are free, so the third request has to make one.
    Bullet* out[3];
    for (Bullet*& bullet : out) bullet = bullets.getBullet(Bullet::kSpecial);
    frames(1);
    // Bullet 2 comes back twice. If the second time counted, the pool could give one bullet to two
    // users. The free list then reads 2, 0, and the next request takes its last entry, 0.
    for (const int i : {2, 0, 2}) bullets.recoverBullet(out[i]);
    EXPECT_THAT(pool.getFree(), ElementsAre(out[2], out[0]));
    EXPECT_EQ(bullets.getBullet(Bullet::kSpecial), out[0]);

    // One of the removed bullets is in use, the other free. Handing a removed one back must not
    // list it again.
    bullets.removeBullet(out[1]);
    bullets.removeBullet(out[2]);
    bullets.recoverBullet(out[1]);
    EXPECT_TRUE(pool.getFree().empty());
    EXPECT_THAT(pool.getInUse(), ElementsAre(out[0]));
}

TEST_F(PoolManagerTest, ByForceBulletsLeaveTheirParentsAndMissilesStay) {
    BulletPoolManager bullets;
    MissilePoolManager missiles;
    EXPECT_EQ(missiles.getMissile(), nullptr);
    bullets.registerCreateFunction(SpecialBullet::create, Bullet::kSpecial);
    missiles.setFactory(Missile::create);
    Node* field = Node::create();
    Missile* missile = missiles.getMissile();
    field->addChild(missile);
    field->addChild(bullets.getBullet(Bullet::kSpecial));

    // Both kinds become free, but a missile stays a child of the field while a bullet is taken off
    // it.
    bullets.forceRecoverAllUsingObject();
    missiles.forceRecoverAllUsingObject();
    EXPECT_EQ(bullets.getPool(Bullet::kSpecial).getFree().size(), 1u);
    EXPECT_THAT(missiles.getPool().getFree(), ElementsAre(missile));
    EXPECT_THAT(field->getChildren(), ElementsAre(RefPtr<Node>(missile)));
}

TEST_F(PoolManagerTest, ParticlesAreKeptByTheirFileUntilTheyAreCleared) {
    ParticlePoolManager particles;
    EXPECT_EQ(particles.getParticleSystem("a"), nullptr);
    particles.setFactory([](const std::string&) { return ParticleSystem::create(Value(), ""); });
    // The reference keeps the system alive once clearData() has made the pool forget it, so its
    // address can still be compared.
    const RefPtr<ParticleSystem> first = particles.getParticleSystem("a");
    // It was taken for "a", so handing it back for "b" must not make it available there.
    particles.recoverParticleSystem("b", first.get());
    EXPECT_NE(particles.getParticleSystem("b"), first.get());
    particles.recoverParticleSystem("a", first.get());
    EXPECT_EQ(particles.getParticleSystem("a"), first.get());

    particles.clearData();
    particles.recoverParticleSystem("a", first.get());
    EXPECT_NE(particles.getParticleSystem("a"), first.get());
    frames(1);
    EXPECT_EQ(first->getReferenceCount(), 1u);
}

TEST_F(PoolManagerTest, ASpriteOutlivesTheLayerThatItWasUsedIn) {
    SpritePoolManager sprites;
    Sprite* sprite = sprites.getSprite();
    // Nothing owns this layer, so it goes with the next frame; the sprite has to survive that and
    // lose its parent.
    Node::create()->addChild(sprite);
    sprites.recoverSprite(sprite);
    frames(1);
    EXPECT_EQ(sprites.getSprite(), sprite);
    EXPECT_EQ(sprite->getParent(), nullptr);
}

}  // namespace
