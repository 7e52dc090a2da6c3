#pragma once

#include <gmock/gmock.h>

#include <algorithm>

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

// An empty scene runs without a window, and the host's time passes with its frames.
class HostedScene : public JavaHost {
protected:
    HostedScene() {
        ZokSDK::isInit_ = true;
        engine::Director::get().runScene(scene.get());
        frames();
    }
    void TearDown() override { engine::Director::get().shutDown(); }

    void frames(int count = 1) {
        for (int i = 0; i < count; ++i) {
            pass(1 / 60.0);
            engine::Director::get().step(1 / 60.0f);
        }
    }
    // How many of the game's calls of the host begin like this.
    int called(const std::string& beginning) const {
        const std::vector<std::string> lines = calls();
        return int(std::count_if(lines.begin(), lines.end(), [&](const std::string& line) {
            return line.rfind(beginning, 0) == 0;
        }));
    }

    engine::RefPtr<engine::Scene> scene = engine::Scene::create();
};
