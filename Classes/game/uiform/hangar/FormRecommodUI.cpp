/*
 * Offers a plane to a player about to start a level, compares the player's power with that of the
 * level, and leads to the hangar or on into the level. When the hangar is left, its
 * "closeRecommod" closes this form as well.
 */
#include "game/uiform/hangar/FormRecommodUI.h"

#include <algorithm>

#include "data/StageTables.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/PlaneLooks.h"
#include "game/uiform/hangar/FormUpgradeUI.h"
#include "game/uiform/map/FormPlaneEnterUI.h"
#include "nodes/models/PlayerM.h"
#include "player/GameData.h"

namespace zok {

FormRecommodUI::FormRecommodUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    onTap("or7", [] { broadcastPosted("MapinUpgradeCount"); });
    onRefresh("closeRecommod", [this] { close(); });

    const int difficulty = player().levelDifficulty;
    showRecommendedPlane();
    setText("tb4", player().planeTotalPower());
    setText("tb5",
            the<RDNormalData>().getPower(the<DungeonManager>().normalLevelIndex, difficulty));
    onTapPosted("or5", [this] { openHangar(); });
    // The difficulty is kept from the opening of the form and written back by startAnyway(),
    // whatever has been set in between.
    onTapPosted("or4", [this, difficulty] {
        if (battlePlan().takeOff()) startAnyway(difficulty);
    });
}

void FormRecommodUI::showRecommendedPlane() {
    const std::vector<int> locked = PlayerM::getLockPlane();
    if (locked.empty() || !findChildByName("or8")) return;

    // With 4 and 7 locked and 4 being flown, 7 is shown. If 4 is the only locked one, it is shown
    // all the same.
    const bool fliesFirstAlready = locked[0] == player().curPlaneShipIndex && locked.size() > 1;
    recommendedPlane_ = locked[fliesFirstAlready ? 1 : 0];
    addTo("or8", createPlainLook(recommendedPlane_));
}

// An upgrade that can be paid for now is better advice than a new plane.
void FormRecommodUI::openHangar() const {
    const std::vector<int> owned = PlayerM::getUnLockPlane();
    const auto upgradable = std::find_if(owned.begin(), owned.end(), [](int plane) {
        return player().isSpecialPlaneShowPoint(plane);
    });
    // Without an upgradable plane or a recommendation this is plane 0.
    FormUpgradeUI::popUpOnPlane(upgradable == owned.end() ? recommendedPlane_ : *upgradable);
}

void FormRecommodUI::startAnyway(int difficulty) {
    GameData& data = player();
    data.levelDifficulty = difficulty;
    data.propInUse = data.propSelected;
    FormPlaneEnterUI::normalMode();
}

}  // namespace zok
