#pragma once

#include <functional>
#include <string>

#include "engine/base/Log.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "tests/support/Sortie.h"
#include "tests/support/Stage.h"

// A test inside a real battle: the game has loaded the sample assets, and the player is new but has
// seen the tutorials. Nothing is drawn unless the test asks for it, so clips stand still.
class Battle : public Stage {
protected:
    // Without `taught` the player has yet to see the tutorials.
    explicit Battle(bool taught = true, Size pixels = {480, 854});
    void TearDown() override;

    // The battle as it is played, in its first frame.
    void start(const Sortie& sortie, unsigned seed = 1);
    // One in which no wave ever comes. The plane has flown in and stands at (240, 200).
    void startEmpty(const Sortie& sortie = Sortie::level(5));
    // Until the next start.
    static void draw(bool on = true);

    static void frames(int count = 1) { passFrames(count); }
    // Tells whether it came to hold within so many frames.
    static bool waitUntil(const std::function<bool()>& holds, int limit);
    // The pilot plays until the battle ends or a pop-up opens. False when the frames are over
    // first.
    static bool fly(int limit);

    static zok::GameLayer& layer() { return *zok::GameLayer::getCurrent(); }
    static zok::Player& plane() { return *zok::GameLayer::currentPlayer(); }
    // As an enemy's bullet that touches it. False when the plane refuses the hit.
    static bool hitPlane();
    // Whether the pop-up has been asked for since the start of the battle.
    bool wasAskedFor(const std::string& form) const;

    engine::LogCapture log;

private:
    size_t linesBeforeStart_ = 0;
};
