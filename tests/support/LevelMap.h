/*
 * Searches the node tree depth first, a node before its children, and returns the first level map
 * it meets; a missing scene gives null too.
 */
#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/uiform/map/FormNormalUI.h"
#include "game/uiform/map/LevelLandscape.h"

// The level map of the running scene, or null.
inline zok::FormNormalUI* findLevelMap(Node* below = Director::get().getRunningScene()) {
    if (!below) return nullptr;
    if (auto* map = dynamic_cast<zok::FormNormalUI*>(below)) return map;
    for (const auto& child : below->getChildren()) {
        if (auto* map = findLevelMap(child.get())) return map;
    }
    return nullptr;
}
