/*
 * Steers the plane in each frame by weighing places to go against boxes that hurt. steer() first
 * collects the threats and their speeds, then stores them with a goal in a memory, takes back what
 * was seen some frames ago, and picks the cheapest move from that. Errors of eye and hand come
 * from one seeded generator. Speeds are differences between two calls, so steer() has to run once
 * in every frame.
 */
#include "tests/support/Pilot.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "zokCore/component/UIManager.h"

using zok::GameLayer;

namespace {

constexpr float kTopSpeed = 9;  // points a frame
constexpr float kSight = 240;
constexpr float kBodyRadius = 16;
constexpr float kWantedRoom = 42;
constexpr float kHomeHeight = 170;
// A move is judged as if it went on for so many frames.
constexpr int kMoveFrames = 9;
// The steps grow wider with time, so the near future is checked more closely than the far one.
constexpr int kLooksAhead[] = {1, 3, 5, 8, 11, 15, 20, 27};
// Looks again after so many frames, and errs anew.
constexpr int kGlanceFrames = 20;

// In a window of 480 x 854 this leaves x from 14 to 466 and y from 50 to about 598.
Vec2 keepInside(Vec2 point) {
    const Size window = Director::get().getWinSize();
    return {std::clamp(point.x, 14.0f, window.width - 14),
            std::clamp(point.y, 50.0f, window.height * 0.7f)};
}

}  // namespace

bool Pilot::isDone() {
    const GameLayer* layer = GameLayer::getCurrent();
    return !layer || layer->hasEnded() || forms().isPopUpFormExit();
}

void Pilot::steer() {
    // What was seen in the last call becomes the past, and the present starts empty. After a call
    // that returns early, things count as new and have no speed for one frame.
    seen_.swap(seenBefore_);
    seen_.clear();
    zok::Player* plane = GameLayer::currentPlayer();
    if (!plane || plane->hasDie() || zok::battleClock().isPaused() ||
        Director::get().isInTransition()) {
        return letGo();
    }

    const Vec2 before = plane->getPosition();
    watchThreats(before);
    // Here recallGoal() moves the fresh threats into the memory and puts the remembered ones in
    // their place, so watchThreats() must come before it and chooseMove() after it.
    Vec2 move = chooseMove(before, recallGoal(before));
    // The slip grows with the move: with a hand error of 0.25, a move of 8 points goes astray by 2
    // at most.
    move += anyError(senses_.handError * move.length());
    if (move.length() < 0.1f) return;
    // The finger goes down at a fixed point and not on the plane, since only its shifts matter
    // from here on.
    if (!std::exchange(touching_, true)) finger_.press({240, 400});
    finger_.moveBy(move);
    // Something else has taken the touch.
    if (plane->getPosition() == before) letGo();
}

void Pilot::letGo() {
    // Lifts only a finger that is down, so repeated calls, and the one in the destructor, do
    // nothing more.
    if (std::exchange(touching_, false)) finger_.lift();
}

Vec2 Pilot::track(const void* thing, Vec2 position) {
    seen_[thing] = position;
    const auto found = seenBefore_.find(thing);
    const Vec2 way = found == seenBefore_.end() ? Vec2() : position - found->second;
    // A bullet that jumps has been fired anew.
    return way.length() < 40 ? way : Vec2();
}

// Moves the point back instead of the box ahead, then measures in the box's own axes; inside the
// box the distance is 0. For an unturned box of 5 points each way at the origin that moves by (0,
// -10), the point (0, -40) in 3 frames counts as (0, -10), which is 5 away.
float Pilot::Threat::distanceTo(Vec2 point, int framesAhead) const {
    const Vec2 seen = point - velocity * float(framesAhead);
    const b2Vec2 local = b2MulT(place, b2Vec2(seen.x, seen.y));
    return (local - b2Clamp(local, lower, upper)).Length();
}

void Pilot::watchThreats(Vec2 plane) {
    threats_.clear();
    for (zok::Attacker* attacker : the<zok::AttackManager>().getEnemyAttackers().members()) {
        if (attacker->hasLeftPlay()) continue;
        b2PolygonShape shape;
        Threat threat;
        threat.place.SetIdentity();
        attacker->getShapeAndTrans(zok::ShapeDelegate::kAttackShape, shape, threat.place);
        if (shape.m_count == 0) continue;

        // The box is taken along the shape's own axes and turns with its place, so a slanted
        // bullet does not get a box that is too wide.
        threat.lower = threat.upper = shape.m_vertices[0];
        for (int i = 1; i < shape.m_count; ++i) {
            threat.lower = b2Min(threat.lower, shape.m_vertices[i]);
            threat.upper = b2Max(threat.upper, shape.m_vertices[i]);
        }
        // What is out of sight is not tracked either, so a threat has no speed in the first frame
        // in which it comes near.
        if (threat.distanceTo(plane, 0) > kSight) continue;
        threat.velocity = track(attacker, {threat.place.p.x, threat.place.p.y});
        threats_.push_back(threat);
    }
    watchBeamWarnings();
}

// A gun that is about to fire a beam shows a line down the screen.
void Pilot::watchBeamWarnings() {
    for (zok::Attackable* target : the<zok::AttackManager>().getEnemyAttackables().members()) {
        const auto* enemy = dynamic_cast<zok::BulletEmitterGroup*>(target);
        if (!enemy) continue;
        enemy->forEachEmitter([&](zok::BulletEmitter& gun) {
            if (!gun.isActive() || !gun.getRecord()->firesLaser()) return;
            const Vec2 muzzle = gun.convertToWorldSpace({0, 0});
            const b2Transform place({muzzle.x, muzzle.y}, b2Rot(0));
            // The box is 28 points wide and reaches from the muzzle down to the bottom of the
            // screen: a muzzle at (200, 700) covers x from 186 to 214 and y from 0 to 700.
            threats_.push_back({place, {-14, -muzzle.y}, {14, 0}, track(&gun, muzzle)});
        });
    }
}

Vec2 Pilot::recallGoal(Vec2 plane) {
    memory_.push_back({std::move(threats_), chooseGoal(plane)});
    // The age grows from 0 to the delay and then stays there, as each call adds one sight and
    // drops one. With a delay of 0 the new sight is used at once.
    const int age = int(memory_.size()) - 1;
    Sight& seen = memory_.front();
    // Copied before pop_front(), which destroys the sight that the reference points to.
    threats_ = seen.threats;
    const Vec2 goal = seen.goal;
    if (age >= senses_.delay) memory_.pop_front();

    // One error is shared by all the threats and kept for 20 frames, so the picture is shifted as
    // a whole and does not tremble.
    if (frame_++ % kGlanceFrames == 0) misjudged_ = anyError(senses_.eyeError);
    for (Threat& threat : threats_) {
        // Carries old places forward: kHuman, with a delay of 15 and a foresight of 0.25, adds
        // 3.75 frames of movement and stays 11.25 behind.
        const Vec2 since = threat.velocity * (float(age) * senses_.foresight) + misjudged_;
        threat.place.p += b2Vec2(since.x, since.y);
    }
    if (threats_.size() > senses_.threatsInView) {
        const auto nearer = [plane](const Threat& a, const Threat& b) {
            return a.distanceTo(plane, 0) < b.distanceTo(plane, 0);
        };
        const auto last = threats_.begin() + long(senses_.threatsInView);
        std::nth_element(threats_.begin(), last, threats_.end(), nearer);
        threats_.erase(last, threats_.end());
    }
    return goal;
}

Vec2 Pilot::anyError(float most) {
    if (most == 0) return {};
    std::uniform_real_distribution<float> part(0, 1);
    const float length = most * part(errors_);
    return Vec2(length, 0).rotated(engine::toRadians(360 * part(errors_)));
}

// The cheapest place wins, and without any candidate the plane goes home to the middle. An enemy
// costs at least 130, a drop just its distance, so a drop that is 100 points away goes before any
// enemy.
Vec2 Pilot::chooseGoal(Vec2 plane) {
    const Size window = Director::get().getWinSize();
    Vec2 goal(window.width / 2, kHomeHeight);
    float lowestCost = 1e9f;
    const auto consider = [&](Vec2 place, float cost) {
        if (cost >= lowestCost) return;
        lowestCost = cost;
        goal = place;
    };

    for (zok::Attackable* target : the<zok::AttackManager>().getEnemyAttackables().members()) {
        auto* enemy = dynamic_cast<zok::BulletEmitterGroup*>(target);
        if (!enemy || !enemy->getMainEmitter() || !enemy->getMainEmitter()->canBeAttackBy()) {
            continue;
        }
        const Vec2 place = enemy->convertToWorldSpace({});
        const Vec2 velocity = track(target, place);
        if (!Rect(0, 90, window.width, window.height - 90).contains(place)) continue;
        // Where it will be when the shots arrive.
        const float x = place.x + velocity.x * std::max(0.0f, place.y - plane.y) / 20;
        // An enemy that is less than 40 points above the plane, or below it, is a goal only when
        // little else is left.
        const float behind = place.y < plane.y + 40 ? 500 : 0;
        // Stays 120 points below a low enemy: at a height of 250 the goal is 130, not the usual
        // 170.
        consider({x, std::min(kHomeHeight, place.y - 120)},
                 100 + behind + std::abs(x - plane.x) + place.y / 3);
    }
    for (zok::ShapeDelegate* drop : the<zok::AttackManager>().getPickups().members()) {
        b2PolygonShape shape;
        b2Transform place;
        drop->getShapeAndTrans(zok::ShapeDelegate::kBodyShape, shape, place);
        if (shape.m_count == 0 || place.p.y < 40 || place.p.y > window.height * 0.55f) continue;
        const Vec2 at(place.p.x, place.p.y);
        consider(at, at.distance(plane));
    }
    return keepInside(goal);
}

float Pilot::dangerOf(Vec2 plane, Vec2 move) const {
    float danger = 0;
    for (const int ahead : kLooksAhead) {
        // The plane stops after kMoveFrames while the threats go on, so a long look ahead does not
        // carry it across the screen.
        const Vec2 then = keepInside(plane + move * float(std::min(ahead, kMoveFrames)));
        for (const Threat& threat : threats_) {
            const float distance = threat.distanceTo(then, ahead);
            if (distance >= kWantedRoom) continue;
            const float squeeze = kWantedRoom - distance;
            // Nearness counts by its square, a touch adds 8000, and later frames weigh less. At a
            // distance of 12, one frame ahead costs (900 + 8000) / 4 = 2225, and 27 frames ahead
            // about 297.
            danger += (squeeze * squeeze + (distance < kBodyRadius ? 8000 : 0)) / float(ahead + 3);
        }
    }
    return danger;
}

Vec2 Pilot::chooseMove(Vec2 plane, Vec2 goal) const {
    const auto costOf = [&](Vec2 move) {
        return dangerOf(plane, move) + goal.distance(keepInside(plane + move * 3));
    };
    const Vec2 way = (goal - plane) / 3;
    Vec2 best = way.length() > kTopSpeed ? way * (kTopSpeed / way.length()) : way;
    // The direct way is taken when nothing comes within kWantedRoom of it. Otherwise it competes
    // with standing still and with three speeds in twelve directions, 37 moves in all.
    if (dangerOf(plane, best) == 0) return best;

    float lowestCost = costOf(best);
    for (const float speed : {0.0f, 2.0f, 5.0f, kTopSpeed}) {
        for (int direction = 0; direction < (speed > 0 ? 12 : 1); ++direction) {
            const float angle = engine::toRadians(float(direction) * 30);
            const Vec2 move = Vec2(speed, 0).rotated(angle);
            const float cost = costOf(move);
            if (cost >= lowestCost) continue;
            lowestCost = cost;
            best = move;
        }
    }
    // During the fly-in the plane is still outside, and must not be pulled in at one go.
    return keepInside(plane) == plane ? keepInside(plane + best) - plane : best;
}
