/*
 * Holds what both revive offers do: initOffer notes the level, the boss and the kind of battle,
 * and these later pick the counter and the number of lives. Every path closes the form first and
 * then looks the battle up again, so a battle that has gone is skipped.
 */
#include "game/uiform/battle/ReviveOffer.h"

#include "engine/base/MainThread.h"
#include "game/layer/GameLayer.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/PlayerM.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

void ReviveOffer::initOffer(Parameters&& parameters) {
    initWith(std::move(parameters));
    level_ = the<DungeonManager>().normalLevelIndex;
    boss_ = the<DungeonManager>().bossLevelIndex;
    isAgainstBoss_ = player().gameMode != GameData::kNormalMode;
    money().settleAllTemp();
    onTap("bt1", [this] { giveUp(); });
}

void ReviveOffer::giveUp() {
    close();
    if (GameLayer* battle = GameLayer::getCurrent()) battle->acceptDefeat();
}

// An index outside the counters is ignored. A negative one becomes a huge size_t and fails the
// same check.
void ReviveOffer::countRevive() {
    const auto countIn = [](auto& counters, size_t index) {
        if (index < counters.size()) ++counters[index];
    };
    isAgainstBoss_ ? countIn(player().bossVideoReviveCount, boss_)
                   : countIn(player().levelVideoReviveCount, level_);
}

void ReviveOffer::callBackData() {
    close();
    // A boss battle or a hero run gets one life, a normal level two.
    player().battleLifeCount += isAgainstBoss_ || player().heroModeActive ? 1 : 2;
    if (GameLayer* battle = GameLayer::getCurrent()) battle->showEndlessLifeRemian();
    // Copies the plane's data now, so the revive in the later task uses the plane and fire level
    // of this moment.
    engine::postToMainThread([lost = the<PlayerM>()] {
        GameLayer* battle = GameLayer::getCurrent();
        if (battle) battle->reviveHero(lost.curPlaneId, lost.reviveFireLevel);
    });
}

}  // namespace zok
