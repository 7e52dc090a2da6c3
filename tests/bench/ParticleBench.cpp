/*
 * Measures frames with 5,000 living particles, once in systems made from a plain list of values
 * and once in groups made from the particle editor's data. Both set up a scene with 20 emitters of
 * 250 particles, let it run until births and deaths balance, and then measure single steps of the
 * director. Each gives up its scene and its view at the end, since the director is shared.
 */
#include "engine/base/Value.h"
#include "engine/draw/View.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "tests/bench/Bench.h"
#include "tests/support/ParticleRecords.h"

using namespace engine;

namespace {

void particles(benchmark::State& state) {
    View view("bench", {480, 854});
    Director::get().setView(&view);
    Scene* scene = Scene::create();
    // 16 * 16 pixels of four bytes are the 1,024 bytes.
    Texture* texture = Texture::create(std::vector<uint8_t>(1024, 255).data(), 16, 16, true);
    const Value list = Value::Object{
        {"maxParticles", 250},     {"particleLifespan", 1}, {"duration", -1},
        {"angleVariance", 180},    {"speed", 100},          {"radialAcceleration", 20},
        {"startParticleSize", 20}, {"rotationEnd", 360}};
    for (int i = 0; i < 20; ++i) {
        ParticleSystem* system = ParticleSystem::create(list, "");
        system->setTexture(texture);
        scene->addChild(system);
    }
    Director::get().replaceScene(scene);
    // Two seconds, twice the life of a particle, so that the systems are full and old particles
    // are already being replaced.
    for (int i = 0; i < 120; ++i) Director::get().step(1 / 60.0f);
    measure(state, [] { Director::get().step(1 / 60.0f); });
    Director::get().shutDown();
    Director::get().setView(nullptr);
}

FIGURE(particles, "5,000 particles in 20 systems: births, movement, quads", "2 ms");

// Each particle reads three time lines over its life, and spins.
void editorParticles(benchmark::State& state) {
    using Data = cc::ExtendParticleData;
    View view("bench", {480, 854});
    Director::get().setView(&view);
    Scene* scene = Scene::create();
    // Cached under the name that texturePath gets below, so no picture file is needed.
    TextureCache::get().addImage(Image::copy(std::vector<uint8_t>(1024, 255).data(), 16, 16, true),
                                 "dot.png");
    // A reference to the editor's own record: it has to be filled before the groups are created
    // from it. The first part of the path, "bench", is the name by which they are asked for.
    Data& data = addEmitter("bench\\layer\\dots", 250);
    data.texturePath = "dot.png";
    hold(data, {{Data::Count, 250},
                {Data::Life, 1},
                {Data::Angle + 1, 180},
                {Data::Speed, 100},
                {Data::RadialAcceleration, 20},
                {Data::EndSpin, 360}});
    for (const auto type : {Data::SpeedOverLife, Data::SizeOverLife, Data::AlphaOverLife}) {
        // Three points each, so that a particle passes from one stretch of the line to the next
        // during its life.
        data.timeLines[type].points = {{0, 20}, {30, 100}, {100, 10}};
    }
    for (int i = 0; i < 20; ++i)
        scene->addChild(particleEditor().createParticleGroupByName("bench"));
    Director::get().replaceScene(scene);
    // As above, two lifetimes to reach a steady number.
    for (int i = 0; i < 120; ++i) Director::get().step(1 / 60.0f);
    measure(state, [] { Director::get().step(1 / 60.0f); });
    Director::get().shutDown();
    Director::get().setView(nullptr);
}

FIGURE(editorParticles, "editor particles: 5,000 in 20 groups with time lines, a frame", "1 ms");

}  // namespace
