#pragma once

#include <string>

#include "Static/PoolManager.h"
#include "engine/draw/SpriteFrame.h"
#include "game/bullet/BulletEmitterGroup.h"
#include "game/layer/GameManager.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/ShapeManager.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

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

// A body without guns that looks like the first action of a clip.
struct BodyRecord {
    BodyRecord(const std::string& clip, Side side, int hitPoints)
        : body(gunRecord("", side == Side::kPlayer ? 270 : 90, 0)) {
        body.aniFile = clip;
        body.aniId = body.waveCount = 0;
        body.life = -hitPoints;
        group.main = &body;
    }
    BodyRecord(const BodyRecord&) = delete;

    zok::BulletEmitterM body;
    zok::BulletEmitterGroupM group;
};

// Loads what bullets need outside a battle, and starts the collision pass with nobody in it.
inline void prepareGuns() {
    the<cc::EditorDataManager>().initGameDataWithFile("gamedata.bin");
    the<cc::SceneCommonDataManager>().initWithFile("Scene/scene.config");
    SpriteFrameCache::get().addSpriteFramesWithFile("bullets.plist");
    zok::cleanUpAfterBattle();
    the<zok::ShapeManager>().initWithFile("shapes.plist");
    the<zok::ShapeManager>().initBulletImageInfo();
    if (the<zok::MissilePoolManager>().getPool().getFree().empty()) zok::stockBulletPools();
    zok::battleClock().init();
    the<zok::AttackManager>().startLoop();
}
