#pragma once

namespace zok {

// The scenes of the game, as `cc::GameStateManager` numbers them.
enum GameState {
    kPreloadState = 1,
    kLogoState = 2,
    kCoverState = 3,  // the title
    kMainMenuState = 4,
    kGameState = 5,  // a battle
    kLoadingState = 6,
};

}  // namespace zok
