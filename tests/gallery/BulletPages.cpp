/*
 * Shows the bullets, beams and backdrops of the game in motion, and all bullet pictures in a
 * table. A page first calls begin(), which prepares the guns and lays the map, and then adds
 * weapons, enemies and captions. Gun records are built by small functions that take a gun by value
 * and hand back a changed one, so they can be nested. The finished record moves into a shared
 * store, where it can still be adjusted. An angle of 270 points up, from the player, and 90 down.
 */
#include <deque>

#include "engine/draw/Sprite.h"
#include "game/map/Map.h"
#include "game/map/MapManager.h"
#include "nodes/models/HeroParticles.h"
#include "tests/gallery/Page.h"
#include "tests/support/Guns.h"

using namespace zok;
using Gun = BulletEmitterM;

namespace gallery {

namespace {

// Rows of the sheet of bullet pictures.
constexpr int kCirclingSpark = 6, kHelixLeft = 11, kHelixRight = 12, kRicochet = 13, kRebound = 14;
// The sparks at the end of a beam.
constexpr int kBeamEnd = Gun::kParticleEffectBase + 5;

// Guns and bullets point into these.
std::deque<Gun> records;

void begin(Node& page, int backdrop) {
    prepareGuns();
    // The particles are shared by all pages, so only the first page that needs them loads them.
    if (HeroParticles::particles.empty()) {
        HeroParticles::initParticlesWithFile("particles/index.plist");
    }
    the<MapManager>().load("map/maps.bin");
    Map* map = Map::create(backdrop);
    map->resetSpeed();
    page.addChild(map);
}

// Gives the record, to be changed before the first shot.
Gun& addWeapon(Node& page, const std::string& caption, Side side, Vec2 place, int every,
               const Gun& gun) {
    // An interval of 0 keeps the gun's own timing, as the beams need it. From here on the stored
    // record is used, not the argument, which may be a temporary.
    Gun& record = records.emplace_back(every > 0 ? firingEvery(every, gun) : gun);
    addGun(page, record, side, place);
    addCaption(page, caption, place + Vec2(0, side == Side::kPlayer ? -30 : 24));
    return record;
}

Gun ofKind(int kind, Gun gun) {
    gun.bulletKind = kind;
    return gun;
}

Gun lasting(int frames, Gun gun) {
    // Numbers of this kind are kept as the text of an expression, so 60 frames become "60".
    gun.bulletLifeExpr = std::to_string(frames);
    return gun;
}

Gun wearing(int image, int angle, float speed) {
    // The picture comes from a row of the sheet, so the name is left empty.
    Gun gun = gunRecord("", angle, speed);
    gun.bulletImageId = image;
    return gun;
}

Gun fanOf(int count, int degrees, Gun gun) {
    gun.bulletsPerShotExpr = std::to_string(count);
    gun.spreadExpr = std::to_string(degrees);
    return gun;
}

void addEnemy(Node& page, Vec2 place) {
    // Static, because groups on several pages are given its address and outlive this call.
    static const BodyRecord enemy("hornet", Side::kEnemy, 1000000000);
    auto* group = BulletEmitterGroup::create(&enemy.group, false, true, false);
    page.addChild(group, 2);
    group->setPosition(place);
}

void showKinds(Node& page) {
    begin(page, 2);
    const auto add = [&](const char* caption, Vec2 place, int every, const Gun& gun) -> Gun& {
        return addWeapon(page, caption, Side::kPlayer, place, every, gun);
    };
    add("straight", {40, 480}, 7, gunRecord("bolt-ember", 270, 9));
    Gun& faster = add("faster", {105, 480}, 8, gunRecord("dart-amber", 270, 2));
    // The gun refers to the stored record, so changes made after adding still count. From speed 2
    // to 14 in steps of 0.25 takes 48 steps.
    faster.endSpeed = 14;
    faster.speedStep = 0.25f;
    faster.speedStepFrames = -1;
    add("circling", {185, 480}, 5, wearing(kHelixLeft, 270, 5));
    // The second half of the double helix fires from the same place; its caption is empty so as
    // not to cover the first.
    add("", {185, 480}, 5, wearing(kHelixRight, 270, 5));
    add("drilling", {275, 480}, 9, ofKind(Gun::kSlowedByHits, gunRecord("comet-coral", 270, 8)))
        .flags = Gun::kPiercing;
    addEnemy(page, {275, 700});
    add("bouncing", {370, 480}, 8, lasting(60, wearing(kRicochet, 310, 7)));

    add("missile", {50, 200}, 8, ofKind(Gun::kMissile, gunRecord("missile-ember", 270, 6)));
    add("waits, locks on", {110, 60}, 9, ofKind(Gun::kLockedLater, gunRecord("lance-mint", 0, 7)));
    addEnemy(page, {150, 380});
    // 300 degrees is 60 above the right, roughly towards the enemy placed at 390, 400.
    add("rebounding", {310, 230}, 9, lasting(60, wearing(kRebound, 300, 7))).flags = Gun::kPiercing;
    addEnemy(page, {390, 400});
}

void showBeams(Node& page) {
    begin(page, 3);
    const auto add = [&](const char* caption, int kind, const char* picture, Vec2 place) {
        Gun beam = ofKind(kind, gunRecord(picture, 270, 9));
        beam.flags = Gun::kAdditive;
        beam.bulletDieEffects = {kBeamEnd};
        addWeapon(page, caption, Side::kPlayer, place, 0, beam);
    };
    add("laser", Gun::kLaser, "laser-ember", {40, 60});
    add("stopped", Gun::kLaser, "laser-mint", {110, 60});
    // Right in the line of the second laser, which has to end there, while the first has a free
    // way.
    addEnemy(page, {110, 400});
    add("turning", Gun::kTurningLaser, "arc-amber", {190, 60});
    // Off to the side of the gun at 190, 60, so the beam has something to turn to.
    addEnemy(page, {270, 290});

    const auto addHostile = [&](const char* caption, Vec2 place, int every, const Gun& gun) {
        addWeapon(page, caption, Side::kEnemy, place, every, gun);
    };
    addHostile("enemy's", {440, 800}, 0, ofKind(Gun::kLaser, gunRecord("laser-magenta", 90, 6)));
    addHostile("ring", {240, 660}, 24, lasting(60, fanOf(14, 360, gunRecord("seed-cyan", 90, 3))));
    addHostile("circling", {370, 480}, 14, wearing(kCirclingSpark, 90, 3));
}

// A row for each shape, the player's colours at the left and the enemies' at the right.
void showPictures(Node& page) {
    begin(page, 2);
    float y = 830;
    // Strings rather than literals, so that the file name can be put together with plus signs.
    for (const std::string shape :
         {"bolt", "needle", "lance", "dart", "comet", "flame", "wave", "blade", "spark", "hoop",
          "shard", "orb", "pearl", "seed", "globe", "missile", "bomb", "crescent"}) {
        float x = 36;
        for (const char* colour :
             {"ember", "amber", "coral", "rose", "cream", "mint", "cyan", "magenta", "violet"}) {
            // Not every shape exists in every colour. A missing one leaves a gap, because the
            // column moves on all the same.
            if (auto* shot =
                    Sprite::createWithSpriteFrameName("bullets/" + shape + "-" + colour + ".png")) {
                shot->setPosition(x, y);
                page.addChild(shot);
            }
            x += 51;
        }
        y -= 46;
    }
}

// At the speed of a sprint, so that its planets come soon.
template <int kId>
void showBackdrop(Node& page) {
    // Seeded before the map is made, so that whatever it draws from rand() repeats from run to
    // run.
    std::srand(kId);
    begin(page, kId);
    for (const auto& child : page.getChildren()) {
        // begin() resets the map's speed and does not hand the map out, so it is looked up among
        // the children afterwards.
        if (auto* map = dynamic_cast<Map*>(child.get())) map->setSpeed(40);
    }
}

const Pages pages{{"bullet-kinds", 130, showKinds},
                  {"bullet-beams", 100, showBeams},
                  {"bullet-pictures", 2, showPictures},
                  {"backdrop-2", 26, showBackdrop<2>},
                  {"backdrop-3", 16, showBackdrop<3>}};

}  // namespace

}  // namespace gallery
