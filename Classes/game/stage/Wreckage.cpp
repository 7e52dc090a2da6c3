/*
 * Shows how an enemy breaks up: its visible parts fly apart as pooled sprites, and particle
 * effects mark the explosion. scatterDebris() copies the parts of the animation, places them
 * behind the enemy and starts their flight; each piece returns itself to the pool at the end. The
 * two explosions only add effects to the current battle layer, and do nothing without one.
 */
#include "game/stage/Wreckage.h"

#include "Static/PoolManager.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "game/layer/GameLayer.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

namespace {

Sprite* copyPart(const Sprite& part) {
    Sprite* piece = the<SpritePoolManager>().getSprite();
    piece->setTexture(part.getTexture());
    piece->setTextureRect(part.getTextureRect());
    piece->setFlippedX(part.isFlippedX());
    piece->setRotation(part.getRotation());
    piece->setBlendFunc(part.getBlendFunc());
    // An earlier flight leaves a pooled sprite black and hidden, so its colour and visibility have
    // to be set anew.
    piece->setColor({255, 255, 255});
    piece->setVisible(true);
    return piece;
}

void putBehind(Sprite& piece, const Node& enemy) {
    // A piece that already hangs under the right parent is kept there; any other has to leave its
    // old parent before it can be added.
    if (piece.getParent() != enemy.getParent()) {
        piece.removeFromParent();
        enemy.getParent()->addChild(&piece);
    }
    piece.setLocalZOrder(enemy.getLocalZOrder() - 1);
}

// Away from the middle: `place` is where the part was in its animation.
void fly(Sprite* piece, Vec2 place, const DebrisFlight& flight) {
    const auto outwards = [&](float side) {
        const int distance = engine::randomInt(flight.nearest, flight.farthest);
        // A part at x 12 and y -3, with distances from 50 to 90, flies 50 to 90 to the right and
        // as far down. A part exactly in the middle counts as right and up.
        return float(side >= 0 ? distance : -distance);
    };
    const Vec2 way{outwards(place.x), outwards(place.y)};
    const float seconds = engine::randomUnit() + flight.leastSeconds;
    const float endScale = engine::randomUnit() * flight.endScaleRange + flight.leastEndScale;
    int turn = engine::randomInt(160, 720);
    if (engine::randomInt(0, 1) == 0) turn = -turn;

    // The four changes share one duration and so end together. The exponential ease keeps the
    // colour for most of the flight and darkens it near the end.
    Spawn* tumble =
        Spawn::create({Ease::out(MoveBy::create(seconds, way), Curve::Sine),
                       ScaleTo::create(seconds, endScale), RotateBy::create(seconds, float(turn)),
                       Ease::in(TintTo::create(seconds, 0, 0, 0), Curve::Exponential)});
    CallFunc* giveBack =
        CallFunc::create([piece] { the<SpritePoolManager>().recoverSprite(piece); });
    // The sprite is given back last, because from then on it may be handed out for another piece.
    piece->runAction(Sequence::create({tumble, Hide::create(), giveBack}));
}

}  // namespace

void scatterDebris(const Node& enemy, cc::AniPlayer& animation, float scale,
                   const DebrisFlight& flight) {
    const Node* inner = animation.getInnerPlayer();
    // An animation made of a single child has no parts to separate, and leaves no debris.
    if (!enemy.getParent() || !inner || inner->getChildrenCount() == 1) return;

    const Vec2 origin = GameLayer::getBattlePoint(animation);
    for (const auto& child : inner->getChildren()) {
        const auto* part = dynamic_cast<const Sprite*>(child.get());
        if (!part || !part->isVisible()) return;
        Sprite* piece = copyPart(*part);
        piece->setScale(scale);
        // Only the piece itself is scaled; its distance from the animation's origin is used as it
        // stands.
        piece->setPosition(origin + part->getPosition());
        putBehind(*piece, enemy);
        fly(piece, part->getPosition(), flight);
    }
}

void showSmallExplosion(Vec2 position) {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    layer->addParticleEffect("particles/baozhaguangquan1.plist", position);
    layer->addParticleEffect("particles/baozha_s.plist", position);
    // The particles take their position in the call, but the flash has to be placed afterwards, if
    // there is one.
    if (cc::Spine* flash = layer->addSpineEffect("baozha", "16")) flash->setPosition(position);
}

void showLargeExplosion(Vec2 position) {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    // The lists all start together at the same point and overlap into one large explosion.
    for (const char* list :
         {"particles/baozhalizi_l.plist", "particles/baozha_s1.plist", "particles/baozha_s2.plist",
          "particles/baozha_s3.plist", "particles/baozha_s4.plist",
          "particles/baozhaguangquan2.plist", "particles/baozha_l.plist"}) {
        layer->addParticleEffect(list, position);
    }
}

}  // namespace zok
