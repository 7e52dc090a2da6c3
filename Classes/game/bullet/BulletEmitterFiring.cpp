// Waves, shots and their bullets.
#include <algorithm>
#include <cmath>

#include "Static/PoolManager.h"
#include "core/Tools.h"
#include "data/StageTables.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Transforms.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "game/bullet/BulletEmitterGroup.h"
#include "game/bullet/Laser.h"
#include "game/bullet/Missile.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/AttackManager.h"
#include "player/GameData.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr int kLaserDepth = -2;
constexpr int kMuzzleDepth = 9;
// The share of their speed, and of the radius of a ring, that the enemies' bullets get.
constexpr float kEnemyPace = 0.85f;

int drawWhole(int base, const std::string& expression) {
    // The fraction is cut off, so a draw of 2.9 counts as 2.
    return static_cast<int>(BulletEmitterM::getRandomValue(static_cast<float>(base), expression));
}

Action* scaleFrom(Node& bullet, Vec2 from, Vec2 to) {
    // The start size is set at once and the action leads to the final one in 0.3 seconds: a bullet
    // of scale 1.5 that shrinks in begins at 3.
    bullet.setScale(from.x, from.y);
    return ScaleTo::create(0.3f, to.x, to.y);
}

// Sets the bullet up for one of the record's effects and gives its action.
Action* makeBulletEffect(Node& bullet, int effect, Vec2 scale) {
    switch (effect) {
        case BulletEmitterM::kFlicker:
            return RepeatForever::create(
                Sequence::create({TintTo::create(0.1f, 160, 160, 160), DelayTime::create(0.1f),
                                  TintTo::create(0.1f, 255, 255, 255), DelayTime::create(0.1f)}));
        case BulletEmitterM::kSpin:
            return RepeatForever::create(RotateBy::create(1, 360.0f));
        case BulletEmitterM::kPulse:
            // These sizes are absolute: whatever its own scale, the bullet swings between 2 and
            // 0.5.
            return RepeatForever::create(
                Sequence::create({ScaleTo::create(0.3f, 2.0f), ScaleTo::create(0.3f, 0.5f)}));
        case BulletEmitterM::kShrinkIn:
            return scaleFrom(bullet, scale * 2, scale);
        case BulletEmitterM::kGrowIn:
            return scaleFrom(bullet, {0, 0}, scale);
        case BulletEmitterM::kStretchIn:
            // Keeps the bullet's present height as the start, so the scale has to be set before
            // the effects are made.
            return scaleFrom(bullet, {0, bullet.getScaleY()}, scale);
        case BulletEmitterM::kFade:
            return FadeOut::create(0.5f);
        case BulletEmitterM::kFastSpin:
            return RepeatForever::create(RotateBy::create(1, 720.0f));
        default:
            return nullptr;
    }
}

}  // namespace

// --- waves

void BulletEmitter::emitOneWave() {
    lazyInit();
    // `emitOneBullet` compares this count with the number drawn next, so both have to stand before
    // the first shot. The number is drawn once for the wave, which fixes its length.
    shotsInWave_ = 0;
    shotsPerWave_ = drawWhole(values_.shotsPerWave, record_->shotsPerWaveExpr);
    // One angle for all shots of the wave, even if the emitter turns between them.
    if (record_->has(BulletEmitterM::kAnglePerWave)) waveAngle_ = drawBaseAngle();

    if (winsFireChance()) {
        emitOneBullet();
    } else {
        // A lost draw puts the whole wave off by a second and then draws everything anew. The wave
        // is not counted, so bad luck costs none of a limited number.
        runAction(
            Sequence::create({DelayTime::create(1), CallFunc::create([this] { emitOneWave(); })}));
    }
    playWaveSounds();
}

void BulletEmitter::lazyInit() {
    const std::string& image = record_->bulletImage;
    // Without an environment nothing is kept, and the next wave tries again.
    if (bulletParent_ || image.empty() || !bulletEnv_) return;

    bulletFrame_ = engine::SpriteFrameCache::get().getSpriteFrameByName(image);
    // A missing frame is expected for lasers and for bullets that go by an image id, so only the
    // rest is logged.
    if (!bulletFrame_ && !record_->firesLaser() && record_->bulletImageId < 1) {
        engine::log("There is no bullet picture %s", image.c_str());
    }
    GameLayer* layer = GameLayer::getCurrent();
    // `bulletEnv_` is not null here, so equality also proves that there is a layer. In either
    // branch the bullets hang outside the emitter and can outlive it.
    if (bulletEnv_ == layer) {
        bulletParent_ = layer->getBulletBatchNode(image.c_str(), bulletZ_,
                                                  record_->has(BulletEmitterM::kAdditive));
    } else {
        bulletParent_ = Node::create();
        bulletEnv_->addChild(bulletParent_.get(), bulletZ_);
    }
}

bool BulletEmitter::winsFireChance() {
    // The player's side and bosses fire every wave without a draw.
    if (isPlayerGroup() || !belongsToMonster()) return true;

    int chance = readObjectField(field::kFireChance);
    if (const int wave = findNormalWave(); wave >= 0)
        chance += the<RDWaveData>().getFireChange(wave);
    // An object's chance of 40 and a wave's change of 15 make 55 in 100.
    return Tools::canHappen(chance, 100);
}

void BulletEmitter::playWaveSounds() {
    const std::vector<std::string>& sounds = record_->sounds;
    // The list holds the file, then how often it plays, then the frames between. Without a number
    // of times it plays once.
    if (sounds.size() < 2) return playEmitBullutSoundEffect();

    // More would not be heard, and a damaged text may ask for any number.
    constexpr int kMostSounds = 64;
    const int count = std::min(cc::Tools::toInt(sounds[1]), kMostSounds);
    const int frames = sounds.size() > 2 ? cc::Tools::toInt(sounds[2]) : 0;
    if (frames <= 0) {
        for (int played = 0; played < count; ++played) playEmitBullutSoundEffect();
    } else if (count >= 1) {
        auto* play = CallFunc::create([this] { playEmitBullutSoundEffect(); });
        // The wait stands before the sound, so 3 times with 10 frames plays at about frames 10, 20
        // and 30, and not at once.
        runAction(Repeat::create(Sequence::create({FrameDelay::create(frames), play}), count));
    }
}

void BulletEmitter::playEmitBullutSoundEffect() {
    if (record_->sounds.empty()) return;
    the<cc::SoundManager>().playSound(record_->sounds[0], false, 1, nullptr);
}

void BulletEmitter::restartOneWave() {
    // The wave just fired is already counted: with a limit of 3, the third leaves 3 here and
    // nothing more is booked. A script that raises the limit gets the chain going again.
    if (values_.waveCount != BulletEmitterM::kEndless && wavesFired_ >= values_.waveCount) return;
    runAfter(drawWhole(values_.waveDelay, record_->waveDelayExpr), &BulletEmitter::emitOneWave,
             kNextWaveTag);
}

void BulletEmitter::restartOneBullet() {
    if (shotsInWave_ >= shotsPerWave_) return;
    int delay = drawWhole(values_.shotDelay, record_->shotDelayExpr);
    if (delay == 0) {
        // A fixed place, by which log readers know this report, wherever the code has moved.
        engine::reportAssertion("Frame Delay = 0", "Classes/game/bullet/BulletEmitter",
                                "restartOneBullet", 1343);
        // Drawn once more only. A second zero is accepted and the shot follows without a wait.
        delay = drawWhole(values_.shotDelay, record_->shotDelayExpr);
    }
    runAfter(delay, &BulletEmitter::emitOneBullet, kNextShotTag);
}

void BulletEmitter::runAfter(int frames, void (BulletEmitter::*step)(), int tag) {
    // The step is an action of the emitter, so it halts with a pause and is dropped by `inActive`.
    // A negative draw counts as no delay.
    auto* later = Sequence::create({FrameDelay::create(std::max(frames, 0)),
                                    CallFunc::create([this, step] { (this->*step)(); })});
    later->setTag(tag);
    runAction(later);
}

// --- shots

void BulletEmitter::emitOneBullet() {
    // The next step is booked before this shot is made, so a shot without bullets cannot break the
    // chain. With 3 shots per wave the first two book a shot and the third books a wave. Even a
    // wave of 0 shots fires once, since 1 is not below 0.
    if (++shotsInWave_ < shotsPerWave_) {
        restartOneBullet();
    } else {
        ++wavesFired_;
        restartOneWave();
    }
    playFireAnimation();

    const int count = drawWhole(values_.bulletsPerShot, record_->bulletsPerShotExpr);
    if (count < 1) return;
    // Stored in tenths: 45 becomes 4.5 points per frame.
    const float speed = BulletEmitterM::getRandomValue(values_.speed, record_->speedExpr) / 10;
    if (record_->firesLaser()) return fireLaser(speed);
    fireFan(count, speed);
}

void BulletEmitter::playFireAnimation() {
    cc::BaseAniPlayer* inner = getInnerPlayer();
    const int fireAction = record_->fireAniId;
    if (!inner || fireAction == BulletEmitterM::kNoAction) return;

    // A hidden picture has action -1 and would go back to that; it goes back to 0 instead.
    const int before = std::max(inner->getActionID(), 0);
    inner->setActionID(fireAction, true);
    // An earlier shot is still playing, and its callback remembers the true action. A new one
    // would only remember the fire action.
    if (before == fireAction) return;

    // A clip reports no end while it loops.
    if (inner->getPlayerType() == cc::BaseAniPlayer::kClipPlayer) {
        inner->setPlayState(cc::AniPlayState::Once, false);
    }
    const auto goBack = life_.guard([this, before] { returnFromFireAnimation(before); });
    inner->setPlayOverFunction([inner, goBack](void*) {
        // The return changes the player's action, so it waits until the player is done with its
        // own callback.
        engine::postToMainThread(goBack);
        // Clearing the function destroys the closure that is running, so nothing after it may use
        // the captures.
        inner->setPlayOverFunction(nullptr);
    });
}

void BulletEmitter::returnFromFireAnimation(int action) {
    cc::BaseAniPlayer* inner = getInnerPlayer();
    if (!inner) return;
    if (inner->getPlayerType() == cc::BaseAniPlayer::kClipPlayer) {
        inner->setPlayState(cc::AniPlayState::Loop, false);
    }
    // Only if the fire action still plays. An action that was set in the meantime stays.
    if (inner->getActionID() == record_->fireAniId) inner->setActionID(action, true);
}

void BulletEmitter::fireLaser(float speed) {
    // Whatever the drawn number of bullets, a shot gives one laser. As a child of the emitter it
    // moves and ends with it.
    Laser* laser = Laser::create(this);
    if (!laser) return;
    laser->setVelocity({0, speed});
    laser->setScale(values_.scaleX, values_.scaleY);
    applyTint(*laser);
    laser->setRotation(90);
    laser->setBulletZ(bulletZ_);
    addChild(laser, kLaserDepth, kLaserTag);
}

void BulletEmitter::fireFan(int count, float speed) {
    const float middle = record_->has(BulletEmitterM::kAnglePerWave) ? waveAngle_ : drawBaseAngle();
    const float spread =
        BulletEmitterM::getRandomValue(std::trunc(values_.spread), record_->spreadExpr);
    const Shot shot{findStartPoint(), speed, group_ ? Tools::getGlobalScale(this) : 1,
                    isPlayerGroup()};
    // Comes before the check, so the flash shows even when no bullet can be made.
    showEmitEffect(shot.start, values_.offsetAngle);
    if (!bulletParent_ || (!bulletFrame_ && record_->bulletImageId < 1)) return;

    // The spread is divided by the count and not by the gaps, so a full circle has no doubled
    // bullet. Four bullets over 360 about 90 fly at -45, 45, 135 and 225; three over 30 fly at 80,
    // 90 and 100.
    const float step = spread / static_cast<float>(count);
    const float first = middle + static_cast<float>(count - 1) * -0.5f * step;
    for (int k = 0; k < count; ++k) {
        fireBullet(shot, std::fmod(first + step * static_cast<float>(k), 360.0f));
    }
}

float BulletEmitter::drawBaseAngle() const {
    const bool aims = record_->has(BulletEmitterM::kAim);
    // `aimAtPlane` sets the global rotation, so an aiming emitter has to read that one back.
    // Others use their rotation within the parent.
    const float rotation = aims ? Tools::getGlobalRotation(this) : getRotation();
    return BulletEmitterM::getRandomValue(std::trunc(rotation), record_->angleExpr);
}

Vec2 BulletEmitter::findStartPoint() const {
    const Vec2 origin = record_->bulletKind == BulletEmitterM::kFromPlane
                            ? findPlanePosition()
                            : GameLayer::getBattlePoint(*this);
    // In a ring each bullet gets the distance along its own way in `fireBullet`. Adding it here as
    // well would shift the whole ring.
    if (record_->has(BulletEmitterM::kRingStart)) return origin;

    const bool aims = record_->has(BulletEmitterM::kAim);
    const float angle = aims ? Tools::getGlobalRotation(this) : values_.offsetAngle;
    return origin + Tools::angleSpeed2CoorSpeed(static_cast<int>(angle), values_.offsetDistance);
}

void BulletEmitter::showEmitEffect(const Vec2& position, float rotation) {
    GameLayer* layer = GameLayer::getCurrent();
    if (record_->muzzleAniId == BulletEmitterM::kNoAction || !layer) return;
    auto* flash = cc::AniPlayer::create(record_->aniFile, record_->muzzleAniId);
    if (!flash) return;

    flash->getInnerPlayer()->setPlayState(cc::AniPlayState::Once, false);
    flash->setPosition(position);
    flash->setRotation(rotation);
    // Added to the layer, so the flash stays where the shot was fired while the emitter moves on.
    layer->addChild(flash, kMuzzleDepth);
    flash->setPlayOverFunction([flash](void*) {
        // The reference keeps the flash alive until the posted call runs.
        engine::postToMainThread([over = RefPtr<Node>(flash)] {
            if (!player().leavingBattle) over->removeFromParent();
        });
    });
}

// --- bullets

void BulletEmitter::fireBullet(const Shot& shot, float angle) {
    const bool isMissile = record_->bulletKind == BulletEmitterM::kMissile;
    Bullet* bullet = isMissile ? the<MissilePoolManager>().getMissile()
                               : the<BulletPoolManager>().getBullet(Bullet::kSpecial);
    // Costs this bullet alone; the rest of the fan still flies.
    if (!bullet) return;
    bullet->initWith(bulletFrame_.get(), this);

    // The pace sits in the direction, so it shortens the ring as well as the speed: for an enemy,
    // radius 100 becomes 85 and speed 4 gives a velocity of 3.4. `setSpeed` below still gets the
    // full 4.
    const Vec2 direction = Bullet::directionOf(angle) * (shot.playerSide ? 1 : kEnemyPace);
    const int radius = record_->has(BulletEmitterM::kRingStart) ? values_.offsetDistance : 0;
    bullet->setPosition(shot.start + direction * static_cast<float>(radius));
    bullet->setRotation(angle);
    bullet->setVelocity(direction * shot.speed);
    bullet->setSpeed(shot.speed);

    // Follows the position and the velocity, so the missile sets off from its real place.
    if (isMissile) static_cast<Missile*>(bullet)->moveToTarget();
    bullet->scheduleUpdate();
    if (!isMissile) bullet->calculateStatics();

    bullet->setSceneObjectId(sceneObjectId_);
    bullet->setScale(values_.scaleX * shot.scale, values_.scaleY * shot.scale);
    applyTint(*bullet);
    bullet->setBulletZ(bulletZ_);
    bulletParent_->addChild(bullet);

    if (record_->bulletKind == BulletEmitterM::kLockedAtOnce) {
        const Node* target = the<AttackManager>().getNearestTarget(bullet);
        // The target's place is read once, at the moment of firing. Without a target no lock point
        // is set.
        if (target) bullet->setLockPoint(GameLayer::getBattlePoint(*target));
    }
    for (const int effect : record_->bulletEffects) {
        bullet->runAction(makeBulletEffect(*bullet, effect, {values_.scaleX, values_.scaleY}));
    }
}

void BulletEmitter::applyTint(Node& node) const {
    const Color4B tint = values_.tint;
    // The four bytes joined by "and" give 255 only if each is 255, which means opaque white and
    // nothing to change. A single 254 is enough to apply the tint.
    if ((tint.r & tint.g & tint.b & tint.a) == 255) return;
    node.setOpacity(tint.a);
    node.setColor(tint.rgb());
}

}  // namespace zok
