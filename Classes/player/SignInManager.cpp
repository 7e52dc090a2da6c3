/*
 * Runs the sign-in calendar on the values in the player's data: initToday prepares a new day and
 * signInToday counts it, each under a Hold.
 */
#include "player/SignInManager.h"

#include "core/EngineNames.h"
#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"

using zok::kSignInDays;

int SignInManager::getSignInIndex() const {
    return player().signInIndex();
}

bool SignInManager::hasSignInToday() const {
    return player().hasSignInToday();
}

int SignInManager::getMostDaysSigned() const {
    return player().getSignIsTrack(kSignInDays) ? kSignInDays : getSignInIndex();
}

void SignInManager::initToday() {
    const KeyValueStore::Hold together;
    // Another device may have reported more than there are.
    if (getSignInIndex() >= kSignInDays) {
        // The track of the full calendar is set along with the reset, so that getMostDaysSigned
        // still answers 28 when the index starts again.
        player().setSignIsTrack(kSignInDays);
        player().resetSignIn28Days();
    }
    player().resetSignInEveryDay();
}

void SignInManager::signInToday() {
    const KeyValueStore::Hold together;
    player().setSignInIndex();
    player().setHasSignInToday();
}
