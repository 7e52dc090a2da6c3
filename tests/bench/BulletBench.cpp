/*
 * Measures battle frames with thousands of bullets, and beside them a plain loop over points and
 * boxes as a lower bound. bullets() builds a hidden scene with one plane and 40 enemies, fills it
 * with bullets from two guns over 300 frames, and then measures either full frames or bare flight.
 * The director, the pools and the attack manager are shared by the process, so each run has to
 * clean them up before the next begins.
 */
#include <random>

#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Files.h"
#include "game/bullet/Bullet.h"
#include "tests/bench/Bench.h"
#include "tests/support/Guns.h"

using namespace zok;

namespace {

constexpr int kEnemies = 40;
// Far more than shots of attack 1 can use up here, and still within the range of an int.
constexpr int kHitPoints = 1000000000;

Vec2 placeOfEnemy(int number) {
    // Rows of eight, 60 apart: number 39 is in column 7 and row 4, at (450, 800), still inside the
    // view of 480 by 854.
    return {30 + 60.0f * float(number % 8), 560 + 60.0f * float(number / 8)};
}

class Survivor : public BulletEmitterGroup {
public:
    Survivor(const BodyRecord& record, Side side)
        : BulletEmitterGroup(&record.group, side == Side::kPlayer, true, false, false, -1) {}
    // Refusing the death keeps the number of targets the same throughout the measurement.
    bool onEmitterDie(BulletEmitter*) override { return false; }
};

void addBody(Node& field, const BodyRecord& record, Side side, Vec2 place) {
    auto* group = engine::autoreleased(new Survivor(record, side));
    field.addChild(group);
    group->setPosition(place);
}

BulletEmitterM fanOfTen(const std::string& picture, int angle, float speed) {
    BulletEmitterM gun = gunRecord(picture, angle, speed);
    // Ten bullets leave with each wave, so the filling loops in bullets() can overshoot their
    // number by up to nine.
    gun.bulletsPerShotExpr = "10";
    gun.spreadExpr = "70";
    gun.baseAttack = 1;
    return gun;
}

enum Flight {
    kWithHits,  // they hit and leave, and the guns make up for them at once
    kToAndFro,  // the same bullets all the time
};

void turnBulletsRound() {
    for (Bullet* bullet : the<BulletPoolManager>().getPool(Bullet::kSpecial).getInUse()) {
        // Reversed before each step, a bullet goes back the way it came and stays near its place,
        // so none has to be replaced.
        bullet->setVelocity(-bullet->getVelocity());
    }
}

// Half of the bullets are each side's.
template <size_t kBullets, Flight kFlight = kWithHits>
void bullets(benchmark::State& state) {
    engine::View view("bench", {480, 854});
    Director& director = Director::get();
    director.setView(&view);
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    prepareGuns();
    engine::Scene* field = engine::Scene::create();
    // A hidden scene leaves drawing out of the figure.
    field->setVisible(false);
    director.replaceScene(field);
    director.step(1 / 60.0f);

    // The groups get pointers into these two records, which therefore stay in scope until the
    // battle is cleaned up.
    const BodyRecord enemy("hornet", Side::kEnemy, kHitPoints);
    const BodyRecord plane("hornet", Side::kPlayer, kHitPoints);
    const BulletEmitterM down = fanOfTen("orb-cyan", 90, 4), up = fanOfTen("bolt-ember", 270, 6);
    addBody(*field, plane, Side::kPlayer, {240, 100});
    for (int i = 0; i < kEnemies; ++i) addBody(*field, enemy, Side::kEnemy, placeOfEnemy(i));
    // One gun fires for all enemies, so that their bullets share a parent as they do in a battle.
    BulletEmitter* enemyGun = addGun(*field, down, Side::kEnemy, {}, false);
    BulletEmitter* playerGun = addGun(*field, up, Side::kPlayer, {240, 100}, false);

    const AttackManager& pass = the<AttackManager>();
    int turn = 0;
    size_t wanted = 0;
    const auto frame = [&] {
        // Each wave must enter the attackers' list at once, or this loop would not end. In the
        // measured frames it replaces what was lost to hits or left the field.
        while (pass.getEnemyAttackers().size() < wanted / 2) {
            // The next enemy's place for each wave, so that the bullets don't all start from one
            // point.
            enemyGun->setPosition(placeOfEnemy(++turn % kEnemies));
            enemyGun->emitOneWave();
        }
        while (pass.getPlayerAttackers().size() < wanted / 2) playerGun->emitOneWave();
        director.step(1 / 60.0f);
    };
    for (size_t i = 1; i <= 300; ++i) {
        // Multiplied before dividing, to keep the steps even: for 2,000 bullets the first frame
        // wants 20 and frame 100 all of them. The other 200 frames let the battle settle.
        wanted = std::min(kBullets, kBullets * i / 100);
        frame();
    }
    if (kFlight == kWithHits) {
        measure(state, frame);
    } else {
        // A few still hit or leave at first; those that make up for them start in the open.
        playerGun->setPosition(240, 300);
        const auto swing = [&] {
            turnBulletsRound();
            director.step(1 / 60.0f);
        };
        // These rounds top up the number; the measured ones only turn and step, so that no shot is
        // part of the figure.
        for (int i = 0; i < 20; ++i) {
            while (pass.getEnemyAttackers().size() + pass.getPlayerAttackers().size() < kBullets) {
                playerGun->emitOneWave();
            }
            swing();
        }
        measure(state, swing);
    }

    cleanUpAfterBattle();
    director.shutDown();
    // The view is a local variable, so the director must let go of it before it is destroyed.
    director.setView(nullptr);
}

// FIGURE is a macro and would take the comma between the template arguments for one of its own, so
// this pair needs a name without a comma.
void flightAlone(benchmark::State& state) {
    bullets<2000, kToAndFro>(state);
}

// What no design can do without: the moves and the tests of boxes.
template <size_t kBullets>
void bareLoop(benchmark::State& state) {
    struct Point {
        Vec2 place, velocity;
    };
    // The default seed gives the same points in each run.
    std::minstd_rand random;
    std::vector<Point> points(kBullets);
    for (Point& point : points) point = {{float(random() % 480), float(random() % 854)}, {0, 5}};
    std::vector<Bounds> boxes;
    for (int i = 0; i < kEnemies; ++i) {
        const auto [x, y] = placeOfEnemy(i);
        boxes.push_back({x - 20, y - 20, x + 20, y + 20});
    }
    measure(state, [&] {
        int hits = 0;
        for (size_t i = 0; i < kBullets; ++i) {
            Vec2& place = points[i].place += points[i].velocity;
            if (place.y > 854) place.y = 0;
            const Bounds reach{place.x - 8, place.y - 8, place.x + 8, place.y + 8};
            // The enemies' half has only the plane to hit.
            const size_t targets = i < kBullets / 2 ? boxes.size() : 1;
            // For 2,000 bullets that makes 1,000 * 40 + 1,000 * 1 = 41,000 tests a call.
            for (size_t k = 0; k < targets; ++k) hits += boxes[k].meets(reach);
        }
        // Without a use of the sum the compiler could drop the tests.
        benchmark::DoNotOptimize(hits);
    });
}

FIGURE(bullets<2000>, "battle: 2,000 bullets, 40 enemies, the collision pass", "1 ms");
FIGURE(flightAlone, "battle: 2,000 bullets that only fly", "no allocation");
FIGURE(bareLoop<2000>, "battle: 2,000 points and their boxes in a bare loop", "the floor");
FIGURE(bullets<10000>, "battle: 10,000 bullets, 40 enemies, the collision pass", "6 times 2,000");
FIGURE(bareLoop<10000>, "battle: 10,000 points and their boxes in a bare loop", "the floor");

}  // namespace
