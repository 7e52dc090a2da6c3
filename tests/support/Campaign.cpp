#include "tests/support/Campaign.h"

#include "data/StageTables.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/Pilot.h"

namespace {

constexpr int kLevels = 260;
constexpr int kBosses = 33;
constexpr int kLives = 1000;
constexpr int kFrameLimit = 10 * 60 * 60;

int levelOf(const Sortie& sortie) {
    return sortie.mode == GameData::kBossMode ? 10 + sortie.index * 7 : sortie.index;
}

int recommendedPower(const Sortie& sortie) {
    const zok::NormalData& level = the<zok::RDNormalData>().at(levelOf(sortie));
    return std::array{level.attack, level.degree, level.mapId}[size_t(sortie.difficulty)];
}

// Each step raises everything a little; what is at its highest stays there.
void upgradeTo(int step) {
    player().setLevelLimit(0, std::min(3 + step / 4, 9));
    player().setPowerLevel(0, std::min((step + 1) / 2, 10));
    player().setDodgeLevel(0, std::min(step / 2, 20));
    player().setAdvanceLevel(0, std::min(std::max(step - 20, 0) / 3, 10));
    for (const int wingman : {0, 1}) {
        wingmen().setWingmanLevelLimit(wingman, std::min(1 + step / 4, 9));
    }
}

}  // namespace

std::vector<Sortie> allSorties() {
    std::vector<Sortie> sorties;
    for (int difficulty = 0; difficulty < 3; ++difficulty) {
        for (int level = 1; level <= kLevels; ++level) {
            sorties.push_back(Sortie::level(level, difficulty));
        }
        for (int boss = 0; boss < kBosses; ++boss)
            sorties.push_back(Sortie::boss(boss, difficulty));
    }
    return sorties;
}

std::string nameOf(const Sortie& sortie) {
    return (sortie.mode == GameData::kBossMode ? "boss " : "level ") +
           std::to_string(sortie.index) +
           std::array{" normal", " hard", " hell"}[size_t(sortie.difficulty)];
}

void equipFor(const Sortie& sortie) {
    // Wingmen fly from the levels on at which the game lets them.
    player().setTopLevel(levelOf(sortie));
    wingmen().setWingmanUnclock(0);
    wingmen().setWingmanUnclock(1);
    wingmen().setLeftWingmanID(0);
    wingmen().setRightWingmanID(1);
    player().winStreak = 0;
    for (int step = 0; step <= 50; ++step) {
        upgradeTo(step);
        if (player().planeTotalPower() >= recommendedPower(sortie)) return;
    }
}

Outcome playThrough(const Sortie& sortie, unsigned seed) {
    equipFor(sortie);
    startBattle(sortie.with(sortie.plane, kLives), seed);
    Director::get().getRunningScene()->setVisible(false);
    const int lives = player().battleLifeCount;

    Outcome outcome;
    for (Pilot pilot; outcome.frames < kFrameLimit && !Pilot::isDone(); ++outcome.frames) {
        pilot.steer();
        passFrames(1);
    }
    const zok::GameLayer* layer = zok::GameLayer::getCurrent();
    outcome.ended = layer && layer->hasEnded() && !layer->getPlayer()->hasDie();
    outcome.livesLost = lives - player().battleLifeCount;
    leaveBattle();
    return outcome;
}
