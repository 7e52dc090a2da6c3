/*
 * Shows one pilot's earlier score, estimated factors and last score, read from the shared match
 * list by the row that the opener left in the player's data.
 */
#include "game/uiform/ranked/FormPvpDataUI.h"

#include "engine/base/Lists.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/ranked/RankedMatch.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"

namespace zok {

FormPvpDataUI::FormPvpDataUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    pvpUserData(player().pvpDataRow);
    onTapPosted("or4", [this] { close(); });
}

void FormPvpDataUI::pvpUserData(int row) {
    const auto& users = rankedPvp().matchOpponents;
    // FormPvpWin asks for place - 1, which is -1 for a player without a place; a row outside the
    // list fills in nothing.
    if (!engine::hasIndex(users, row)) return;
    const ranked::Factors factors = ranked::estimateFactors(row);
    setText("tb15", cc::Tools::toString(float(ranked::getScoreBeforeLast(*users[row]))));
    setText("tb6", cc::Tools::toString(factors.hit));
    setText("tb5", cc::Tools::toString(factors.finish));
    setText("tb4", factors.getPowerText());
    setText("tb2", ranked::getLastScore(*users[row]));
}

}  // namespace zok
