#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "zokCore/component/ui/UIBase.h"

// What a finger can press.
struct Target {
    std::string name;    // "setting/bt1"; a tab has its number behind that
    engine::Vec2 place;  // in the world
};

// Those on the screen: of the top pop-up, or all when that has none.
std::vector<Target> findTargets();

// The name of the one that lies on top at that place of the world; empty when there is none.
std::string targetAt(engine::Vec2 place);
