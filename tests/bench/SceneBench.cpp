/*
 * Measures three basic costs of the engine: advancing many actions, changing the scheduler's list
 * and running a scene in which nothing moves. The first ticks the action manager alone, the second
 * uses a scheduler of its own, and the third steps the whole director with a view to draw to.
 */
#include "engine/action/ActionManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Moves.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scheduler.h"
#include "tests/bench/Bench.h"

using namespace engine;

namespace {

void actions(benchmark::State& state) {
    Scene* scene = Scene::create();
    Director::get().replaceScene(scene);
    for (int i = 0; i < 10000; ++i) {
        Node* node = Node::create();
        // At 1,000 seconds this move lasts 60,000 ticks, while the repeated one starts anew about
        // every 60. Together they make 20,000 running actions.
        node->runAction(MoveBy::create(1000, {100, 100}));
        node->runAction(RepeatForever::create(MoveBy::create(1, {0, 10})));
        scene->addChild(node);
    }
    // Brings the scene on stage before the ticks are measured.
    Director::get().step(0);
    measure(state, [] { Director::get().getActionManager()->tick(1 / 60.0f); });
    Director::get().shutDown();
}

void scheduling(benchmark::State& state) {
    Scheduler scheduler;
    // Just the addresses matter, as the scheduler's keys. The vector must not grow afterwards, or
    // they would change.
    std::vector<char> targets(100000);
    for (char& target : targets) scheduler.scheduleUpdate({&target}, 0, [](float) {});
    measure(state, [&] {
        for (int i = 0; i < 1000; ++i) {
            // Every hundredth target, from 0 to 99,900, so the changes are spread over the whole
            // list. Each is scheduled again at once, which keeps the total at 100,000.
            scheduler.unscheduleUpdate(&targets[size_t(i) * 100]);
            scheduler.scheduleUpdate({&targets[size_t(i) * 100]}, 0, [](float) {});
        }
    });
}

// Rows of a panel with a few pictures each.
void stillMenu(benchmark::State& state) {
    View view("bench", {480, 854});
    Director::get().setView(&view);
    Scene* scene = Scene::create();
    Texture* texture = Texture::create(std::vector<uint8_t>(1024, 255).data(), 16, 16, true);
    // 50 panels with nine icons each are 500 nodes. The last row is at 49 * 17 = 833, still inside
    // the view, and all icons share a texture so that they can be drawn in batches.
    for (int row = 0; row < 50; ++row) {
        Node* panel = Node::create();
        panel->setPosition(0, float(row) * 17);
        for (int i = 0; i < 9; ++i) {
            Sprite* icon = Sprite::createWithTexture(texture);
            icon->setPosition(float(i) * 50 + 30, 8);
            panel->addChild(icon);
        }
        scene->addChild(panel);
    }
    Director::get().replaceScene(scene);
    measure(state, [] { Director::get().step(1 / 60.0f); });
    Director::get().shutDown();
    Director::get().setView(nullptr);
}

FIGURE(actions, "10,000 nodes that each run a move and a repeat", "2 ms");
FIGURE(scheduling, "1,000 of 100,000 updates unscheduled and scheduled", "1 ms");
FIGURE(stillMenu, "a still menu of 500 nodes: updates, visit, batches", "0.1 ms");

}  // namespace
