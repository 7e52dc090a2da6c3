/*
 * Flies sorties of the campaign from start to end and measures how they went. A sortie is first
 * given the equipment of an average player at its level, then flown by a pilot with a huge stock
 * of lives. The outcome is read from the game's player and layer before the battle is left.
 */
#include "tests/support/Campaign.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "tests/support/AveragePlayer.h"

namespace {

constexpr int kLives = 1000;
constexpr int kPlaneWithALife = 11;  // who owns it has a second spare one in every level
// 36000 frames, or ten minutes at 60 a second. A battle that reaches it is cut off.
constexpr int kFrameLimit = 10 * 60 * 60;

int levelOf(const Sortie& sortie) {
    // Bosses count from 0 and stand for levels 10, 17, 24 and so on.
    return sortie.mode == GameData::kBossMode ? 10 + sortie.index * 7 : sortie.index;
}

}  // namespace

std::vector<Sortie> allSorties() {
    std::vector<Sortie> sorties;
    for (int difficulty = 0; difficulty < 3; ++difficulty) {
        for (int level = 1; level <= zok::kLastLevel; ++level) {
            sorties.push_back(Sortie::level(level, difficulty));
        }
        for (int boss = 0; boss < zok::kBossCount; ++boss)
            sorties.push_back(Sortie::boss(boss, difficulty));
    }
    return sorties;
}

std::string nameOf(const Sortie& sortie) {
    // The difficulty is the index here, so it must be 0, 1 or 2.
    return (sortie.mode == GameData::kBossMode ? "boss " : "level ") +
           std::to_string(sortie.index) +
           std::array{" normal", " hard", " hell"}[size_t(sortie.difficulty)];
}

void equipFor(const Sortie& sortie) {
    AveragePlayer::at(levelOf(sortie)).lendPlanes();
    // Otherwise the streak of an earlier battle would carry over into this one.
    player().winStreak = 0;
}

Outcome playThrough(const Sortie& sortie, unsigned seed, const Pilot::Senses& senses) {
    equipFor(sortie);
    startBattle(sortie.with(sortie.plane, kLives), seed);
    Director::get().getRunningScene()->setVisible(false);
    // Read after the start, so that only what is lost in flight counts.
    const int lives = player().battleLifeCount;

    Outcome outcome;
    for (Pilot pilot(senses, seed); outcome.frames < kFrameLimit && !Pilot::isDone();
         ++outcome.frames) {
        pilot.steer();
        passFrames(1);
    }
    const zok::GameLayer* layer = zok::GameLayer::getCurrent();
    // Stopping at the frame limit or with a dead plane does not count as ended.
    outcome.ended = layer && layer->hasEnded() && !layer->getPlayer()->hasDie();
    outcome.livesLost = lives - player().battleLifeCount;
    outcome.enemies = player().battleKillCount;
    // Two lives lost are too many for most planes, but not for an owner of plane 11, for whom it
    // takes three.
    outcome.lost = outcome.livesLost > (player().planeUnlockStatus(kPlaneWithALife) ? 2 : 1);
    leaveBattle();
    return outcome;
}
