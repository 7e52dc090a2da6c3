#include <gtest/gtest.h>

#include "engine/base/MainThread.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

constexpr float kFrame = 1.0f / 60;

struct Recorder : Node {
    explicit Recorder(std::string& log) : log(log) { scheduleUpdate(); }
    void update(float) override { log += 'u'; }
    void onEnter() override {
        Node::onEnter();
        log += '(';
    }
    void onExit() override {
        log += ')';
        Node::onExit();
    }
    std::string& log;
};

TEST(Director, AScheduledNodeRunsWhileItsSceneDoes) {
    std::string log;
    const auto node = RefPtr<Recorder>::adopt(new Recorder(log));
    Scene* scene = Scene::create();
    scene->addChild(node.get());
    Director::get().runScene(scene);
    for (int i = 0; i < 3; ++i) Director::get().step(kFrame);
    Director::get().replaceScene(Scene::create());
    for (int i = 0; i < 3; ++i) Director::get().step(kFrame);
    EXPECT_EQ(log, "(uuu)");
}

}  // namespace
}  // namespace engine
