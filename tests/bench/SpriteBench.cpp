#include <GLES2/gl2.h>

#include <chrono>

#include "engine/app/Window.h"
#include "engine/base/Random.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "tests/bench/Bench.h"

using namespace engine;

namespace {

// Flies about in the window, moved by an update of its own.
class Flyer : public Sprite {
public:
    void update(float dt) override {
        Vec2 position = getPosition() + velocity_ * dt;
        if (position.x < 0 || position.x > 480) velocity_.x = -velocity_.x;
        if (position.y < 0 || position.y > 854) velocity_.y = -velocity_.y;
        setPosition(position);
    }

private:
    Vec2 velocity_{randomSigned() * 100, randomSigned() * 100};
};

// 10,000 sprites of 16 x 16 from one atlas.
class Swarm {
public:
    Swarm() {
        Image atlas;
        atlas.width = atlas.height = 256;
        atlas.pixels.assign(256 * 256 * 4, 255);
        Texture* texture = Texture::create(atlas);
        Scene* scene = Scene::create();
        for (int i = 0; i < 10000; ++i) {
            auto* flyer = new Flyer;
            const Rect rect(float(i % 16 * 16), float(i / 16 % 16 * 16), 16, 16);
            flyer->initWithTexture(texture, rect);
            flyer->setPosition(randomUnit() * 480, randomUnit() * 854);
            flyer->scheduleUpdate();
            scene->addChild(flyer);
            flyer->release();
        }
        Director::get().setView(&view_);
        Director::get().replaceScene(scene);
        frame();
    }
    ~Swarm() {
        Director::get().shutDown();
        Director::get().setView(nullptr);
    }
    void frame() { Director::get().step(1 / 60.0f); }

private:
    View view_{"bench", {480, 854}};
};

// Updates, visit and batches. Without a window the renderer collects everything and draws nothing.
void sprites(benchmark::State& state) {
    Swarm swarm;
    measure(state, [&] { swarm.frame(); });
}

// What a frame takes in the fastest ten in a row, since other work on the machine slows some. The
// other engine counts in the same way.
void spritesDrawn(benchmark::State& state) {
    Window window("bench", {480, 854});
    Swarm swarm;
    for (auto _ : state) {
        double best = 1;
        for (int tens = 0; tens < 10; ++tens) {
            const auto start = std::chrono::steady_clock::now();
            for (int i = 0; i < 10; ++i) {
                swarm.frame();
                window.swap();
                glFinish();  // without a display nobody else waits for the picture
            }
            const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
            best = std::min(best, time.count() / 10);
        }
        state.SetIterationTime(best);
    }
}

// The same scene as a sprite batch of another engine, which prints the seconds of a frame.
void spritesDrawnByLove(benchmark::State& state) {
    for (auto _ : state) {
        FILE* love = popen("LOVE_GRAPHICS_USE_OPENGLES=1 love " BENCH_FOLDER "/love", "r");
        double seconds = 0;
        if (!love || fscanf(love, "%lf", &seconds) != 1) state.SkipWithError("love does not run");
        if (love) pclose(love);
        state.SetIterationTime(seconds);
    }
}

FIGURE(sprites, "10,000 moving sprites: updates, visit, batches", "1.5 ms");
FIGURE(spritesDrawn, "10,000 moving sprites: the whole frame", "the next line")
    ->UseManualTime()
    ->Iterations(1);
FIGURE(spritesDrawnByLove, "10,000 moving sprites: the whole frame in LOVE", "to compare")
    ->UseManualTime()
    ->Iterations(1);

}  // namespace
