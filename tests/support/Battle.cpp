/*
 * Runs a real battle frame by frame for a test. The constructor loads the game, start opens a
 * sortie with its scene hidden, and the helpers pass frames until something holds or a limit is
 * reached.
 */
#include "tests/support/Battle.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/stage/script/ScriptRunner.h"
#include "tests/support/Pilot.h"
#include "tests/support/Shot.h"

Battle::Battle(bool taught, Size pixels) : Stage(pixels) {
    // True for screens taller than 480 x 854: with 480 x 1000, 480000 exceeds 409920. The default
    // size is equal and keeps the view as it is.
    if (pixels.height * 480 > pixels.width * 854) {
        view.setDesignResolution({480, 854}, engine::ResolutionPolicy::FixedWidth);
    }
    loadGame(COMPILED_ASSETS);
    if (taught) finishTutorials();
}

void Battle::TearDown() {
    leaveBattle();
    Stage::TearDown();
}

void Battle::start(const Sortie& sortie, unsigned seed) {
    // Counted before the battle starts, so that pop-ups asked for during the start are found by
    // wasAskedFor.
    linesBeforeStart_ = log.lines().size();
    startBattle(sortie, seed);
    draw(false);
}

void Battle::startEmpty(const Sortie& sortie) {
    start(sortie);
    // Paused before the frames pass, so that the plane flies in without a wave.
    the<zok::ScriptRunner>().pauseLoop();
    frames(100);
}

void Battle::draw(bool on) {
    Director::get().getRunningScene()->setVisible(on);
}

bool Battle::waitUntil(const std::function<bool()>& holds, int limit) {
    for (int frame = 0; frame < limit && !holds(); ++frame) frames();
    // Asked once more, so that a condition met by the very last frame counts. With a limit of 0 no
    // frame passes.
    return holds();
}

bool Battle::fly(int limit) {
    Pilot pilot;
    for (int frame = 0; frame < limit && !Pilot::isDone(); ++frame) {
        pilot.steer();
        frames();
    }
    return Pilot::isDone();
}

bool Battle::hitPlane() {
    return shootAt(plane());
}

bool Battle::wasAskedFor(const std::string& form) const {
    const auto lines = log.lines();
    return std::any_of(lines.begin() + linesBeforeStart_, lines.end(),
                       [&](const auto& line) { return line.text == "popUpFormByName:" + form; });
}
