#pragma once

#include <string>

#include "game/bullet/BulletEmitter.h"

// Guns that are made in code, for tests, benchmarks and the gallery.

// Fires one bullet without a time limit, once. The speed is in points per frame.
inline zok::BulletEmitterM gunRecord(const std::string& picture, int angle, float speed) {
    zok::BulletEmitterM gun;
    gun.index = -1;
    gun.bulletImage = "bullets/" + picture + ".png";
    gun.angleExpr = std::to_string(angle);
    gun.speedExpr = std::to_string(static_cast<int>(speed * 10));
    gun.endSpeed = speed;
    gun.bulletsPerShotExpr = gun.shotsPerWaveExpr = gun.shotDelayExpr = "1";
    gun.bulletLifeExpr = "-1";
    gun.waveCount = 1;
    gun.baseAttack = 10;
    gun.scaleX = gun.scaleY = 1;
    gun.color = zok::BulletEmitterM::kNoTint;
    gun.aniId = gun.fireAniId = gun.muzzleAniId = zok::BulletEmitterM::kNoAction;
    return gun;
}

// The same gun, firing without end.
inline zok::BulletEmitterM firingEvery(int frames, zok::BulletEmitterM gun) {
    gun.waveCount = zok::BulletEmitterM::kEndless;
    gun.waveDelayExpr = std::to_string(frames);
    return gun;
}

enum class Side { kPlayer, kEnemy };

// An emitter without a group whose bullets go into `field`. The record must outlive both.
inline zok::BulletEmitter* addGun(Node& field, const zok::BulletEmitterM& record, Side side,
                                  Vec2 place, bool firesByItself = true) {
    auto* gun = zok::BulletEmitter::create(&record, nullptr, !firesByItself, false, 0, -1);
    gun->setPlayerGroupAlone(side == Side::kPlayer);
    gun->setBulletEnv(&field, 3);
    gun->setPosition(place);
    field.addChild(gun, 3);
    return gun;
}
