#pragma once

#include <functional>
#include <map>

#include "core/EngineNames.h"
#include "zokCore/component/SingletonT.h"

namespace cc {

// Shows the scenes of the game by number. Every change of state makes a new scene.
class GameStateManager : public SingletonT<GameStateManager> {
public:
    // Null when the scene cannot be made.
    using Factory = std::function<Scene*()>;
    // Gets the new scene and gives the one that is to be shown.
    using Wrapper = std::function<Scene*(Scene*)>;

    void regiterGameState(int id, Factory factory);

    // False when there is no such scene; then the running one stays. Nothing wraps the first scene
    // of the process, which is asked for with `runFirst`.
    bool setGameState(int id, bool runFirst, const Wrapper& wrap);

private:
    std::map<int, Factory> factories_;
};

}  // namespace cc
