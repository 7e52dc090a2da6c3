// The emitter as something that is hit: its boxes and its hit points.
#include <algorithm>

#include "actions/Movements.h"
#include "core/Tools.h"
#include "data/StageTables.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/base/Numbers.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

namespace {

// Both are half sizes: the pick-up box is 40 points wide and high, the wide one 200.
constexpr float kPickUpReach = 20;
constexpr float kWideReach = 100;

}  // namespace

// --- boxes

std::optional<BulletEmitter::HitBox> BulletEmitter::findBox(int index) const {
    const cc::BaseAniPlayer* inner = getInnerPlayer();
    if (!inner) return {};
    const auto scaled = [](const Rect& box, float scale) {
        // The scale stretches the box about its own centre. A box from (-10, -20) of size 20 by 40
        // at scale 1.5 keeps its centre (0, 0) and gets the half size (15, 30).
        const Vec2 half = box.size.middle();
        return HitBox{box.origin + half, half * scale};
    };
    const float groupScale = group_ ? group_->getScale() : 1;

    switch (index) {
        case kAttackShape:
            return scaled(inner->getAttackBox(), 1);
        case kBodyShape:
            return scaled(inner->getCollisionBox(), groupScale);
        case kPickUpShape:
            // `getShapeAndTrans` relies on this check when it asks the plane about its sprint.
            if (!GameLayer::currentPlayer()) return {};
            return HitBox{{}, {kPickUpReach, kPickUpReach}};
        case kNearMissShape:
            // The same box as the attack shape, but it grows with the group, so the two differ
            // only in a scaled group.
            return scaled(inner->getAttackBox(), groupScale);
        case kWideShape:
            return HitBox{{}, {kWideReach, kWideReach}};
        default:
            return {};
    }
}

void BulletEmitter::getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) {
    // Without a picture neither argument is written, and without a box only the transform is.
    // Callers pass a fresh shape and can tell by its missing corners that nothing was found.
    if (!animation_) return;
    // Node rotation is clockwise in degrees and Box2D's anticlockwise in radians, hence the minus:
    // 90 becomes minus half of pi.
    transform.Set({battlePos_.x, battlePos_.y},
                  Tools::getGlobalRotation(animation_) * -kDegreesToRadians);

    std::optional<HitBox> box = findBox(index);
    if (!box) return;
    // Unlike its upright box, this shape has its whole size only in a sprint.
    if (index == kPickUpShape && !GameLayer::currentPlayer()->isSprinting()) {
        // Leaves a reach of 10 points from the centre, while `getAABB` keeps 20.
        box->half = box->half / 2;
    }
    shape.SetAsBox(box->half.x, box->half.y, {box->centre.x, box->centre.y}, 0);
}

void BulletEmitter::getAABB(int index, AABB& box) {
    const std::optional<HitBox> own = findBox(index);
    // `box` then stays as the caller passed it.
    if (!own) return;
    const Vec2 lower = battlePos_ - own->half;
    const Vec2 upper = battlePos_ + own->half;
    box = {{lower.x, lower.y, 0}, {upper.x, upper.y, 0}};
}

bool BulletEmitter::checkAABB(AABB& box) {
    if (!animation_) return false;
    AABB body;
    getAABB(kBodyShape, body);
    return body.intersects(box);
}

void BulletEmitter::addToBounds(int index, Bounds& bounds) {
    b2PolygonShape shape;
    b2Transform transform;
    getShapeAndTrans(index, shape, transform);
    // A shape without corners has nothing to add, and would otherwise be counted into the bounds.
    if (shape.m_count > 0) bounds.add(shape, transform);
}

std::optional<Contact> BulletEmitter::touch(int index, const b2PolygonShape& shape,
                                            const b2Transform& transform) {
    b2PolygonShape own;
    b2Transform place;
    getShapeAndTrans(index, own, place);
    return findContact(shape, transform, own, place);
}

Vec2 BulletEmitter::getRandomHurtPos() const {
    const cc::BaseAniPlayer* inner = getInnerPlayer();
    if (!inner) return getPosition();
    const Rect box = inner->getCollisionBox();
    const auto within = [](float start, float length) {
        // Start and length are cut to whole points before the draw: a start of -30.5 counts as
        // -30.
        return static_cast<float>(static_cast<int>(start) +
                                  Tools::nextValue(static_cast<int>(length), 0));
    };
    return {within(box.origin.x, box.size.width), within(box.origin.y, box.size.height)};
}

// --- hits

void BulletEmitter::addHpByPercent(int percent) {
    if (maxHp_ < 0) return;
    if (const int wave = findNormalWave(); wave >= 0)
        percent += the<RDWaveData>().getHpChange(wave);
    // The wave's percentage is added to the caller's before it is applied: 10 and 15 raise a
    // maximum of 200 to 250. The sum is made in double and then bounded, so a huge maximum does
    // not overflow.
    const double raised = maxHp_ + percent * 0.01 * maxHp_;
    setMaxHp(engine::toBoundedInt(raised));
}

bool BulletEmitter::checkAttack(Attacker* attacker, const b2PolygonShape& shape,
                                const b2Transform& transform, bool nearTest) {
    if (const std::optional<Contact> hit = touch(kBodyShape, shape, transform)) {
        // The result is dropped here: this method reports the contact, not whether the emitter was
        // destroyed.
        attackBy(attacker, false);
        attacker->onAttackedTarget(group_, hit->point, hit->normal);
        return true;
    }
    // The mark sits on the attacker, so one bullet that passes several emitters reports a single
    // graze until its mark is cleared. A graze still returns false.
    if (!nearTest || attacker->hasNearAttacked()) return false;

    if (const std::optional<Contact> graze = touch(kNearMissShape, shape, transform)) {
        attacker->setNearAttacked(true);
        if (group_) group_->onEmitterNearAttack(this, graze->point);
    }
    return false;
}

bool BulletEmitter::attackBy(Attacker* attacker, bool byBomb) {
    // Later hits on a destroyed emitter stop here, so its group is not told of the death again.
    if (hasDie()) return true;
    // A bomb's cost is the group's choice. Without a group it takes the whole maximum.
    const int bombCost = byBomb && group_ ? group_->getBombCostHp(this) : maxHp_;
    // Only a bomb may come with a null attacker. The result stops at zero: 30 hit points less an
    // attack of 50 leave 0.
    hp_ = std::max(hp_ - (byBomb ? bombCost : attacker->getAttack()), 0);

    // Whatever its hit points, the plane decides by itself what a hit costs.
    if (!isPlayerGroup()) {
        // A deadly hit is reported too, with 0 hit points, before the death itself.
        if (group_) group_->onEmitterHurtBy(this, hp_, maxHp_);
        if (hp_ > 0) {
            showHurtTint();
            return false;
        }
    }
    // On the player's side each hit that gets this far ends here, even with hit points left.
    if (group_) group_->onEmitterDie(this);
    return true;
}

void BulletEmitter::showHurtTint() {
    // The flag holds for the 0.2 seconds of the tint, so a burst of hits neither restarts it nor
    // repeats the sound.
    if (!animation_ || std::exchange(hurtTint_, true)) return;
    the<cc::SoundManager>().playSound("sounds/hit.mp3", false, 1, nullptr);
    animation_->runAction(
        Sequence::create({TintTo::create(0.1f, 255, 0, 0), TintTo::create(0.1f, 255, 255, 255),
                          CallFunc::create([this] { hurtTint_ = false; })}));
}

void BulletEmitter::lockedByMissileWhenPaused() {
    constexpr int kMarkDepth = 9;
    GameLayer* layer = GameLayer::getCurrent();
    cc::Spine* mark = lockMarked_ || !layer ? nullptr : cc::Spine::create("spinetx");
    if (!mark) return;

    lockMarked_ = true;
    mark->setAnimation(0, "spiStr", true);
    layer->addChild(mark, kMarkDepth);
    layer->runActionWhenPaused(FollowThis::create(this, Vec2()), mark);
    // The mark hangs on the layer and can outlast the emitter, so its callback reaches the flag
    // through the guard.
    const auto allowNext = life_.guard([this] { lockMarked_ = false; });
    mark->setCompleteListener([mark, allowNext](auto*) {
        allowNext();
        // Comes last, because the removal may destroy the mark and this listener with it.
        mark->removeFromParent();
    });
}

void BulletEmitter::showDieSound() {
    if (record_->dieSound.empty()) return;
    the<cc::SoundManager>().playSound(record_->dieSound, false, 1, nullptr);
}

}  // namespace zok
