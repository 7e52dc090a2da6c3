/*
 * Builds gallery pages out of particle systems and a tile map. The particle pages go through
 * addParticles, which steps a new system by hand, so that it appears in the middle of its run. The
 * table at the end ties each page's name to the function that fills it.
 */
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/tilemap/TileMap.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// Has run for some frames already, and begins anew when it is over.
void addParticles(Node& page, const std::string& file, Vec2 position, int frames) {
    ParticleSystem* system = ParticleSystem::create(file);
    system->setPosition(position);
    page.addChild(system);
    // At a sixtieth of a second for each step, 40 frames bring a system about 0.67 seconds into
    // its run.
    for (int i = 0; i < frames; ++i) system->update(1 / 60.0f);
    // Set only after the steps above, so the callback cannot run during them.
    system->setFinishCallback([system] { system->resetSystem(); });
}

// The same explosion at five moments.
void showExplosion(Node& page) {
    const struct {
        Vec2 position;
        int frames;
    } moments[] = {
        {{110, 720}, 4}, {{350, 680}, 10}, {{130, 460}, 18}, {{350, 400}, 28}, {{220, 180}, 40}};
    for (const auto& moment : moments) {
        addParticles(page, "explosion.plist", moment.position, moment.frames);
        addParticles(page, "sparks.plist", moment.position, moment.frames);
    }
}

void showFlame(Node& page) {
    addParticles(page, "vortex.plist", {240, 640}, 120);
    addParticles(page, "flame.plist", {240, 130}, 120);
    addParticles(page, "flame.plist", {90, 130}, 90);
    addParticles(page, "flame.plist", {390, 130}, 70);
}

// A ship for each object of the map.
void showTileMap(Node& page) {
    TileMap* map = TileMap::create("island.tmx");
    map->setPosition(0, 7);
    page.addChild(map);
    // The ships go to the map, not to the page, so the objects' coordinates serve without adding
    // the map's offset.
    for (const Value& object : map->getObjects("obj")) {
        addPicture(*map, "ship.png", {object["x"].toFloat(), object["y"].toFloat()})
            ->setScale(0.6f);
    }
}

const Pages pages{{"particle-explosion", 1, showExplosion},
                  {"particle-flame", 1, showFlame},
                  {"tile-map", 1, showTileMap}};

}  // namespace

}  // namespace gallery
