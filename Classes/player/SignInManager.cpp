#include "player/SignInManager.h"

#include "core/EngineNames.h"
#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"
#include "zokCore/component/SingletonT.h"

namespace {

GameData& data() {
    return cc::SingletonT<GameData>::getInstance();
}

}  // namespace

int SignInManager::getSignInIndex() const {
    return data().signInIndex();
}

bool SignInManager::hasSignInToday() const {
    return data().hasSignInToday();
}

void SignInManager::initToday() {
    const KeyValueStore::Hold together;
    // Another device may have reported more than there are.
    if (getSignInIndex() >= 28) data().resetSignIn28Days();
    data().resetSignInEveryDay();
}

void SignInManager::signInToday() {
    const KeyValueStore::Hold together;
    data().setSignInIndex();
    data().setHasSignInToday();
}
