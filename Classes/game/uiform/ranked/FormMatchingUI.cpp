/*
 * Holds the player until there are enough opponents for the match form to draw from. With enough
 * at hand it goes on after a second; otherwise it asks for a load and sets a limit of five seconds
 * beside the callback. Several of these waits can run at once, so both endings check isClosing()
 * and the first to arrive is the only one that counts.
 */
#include "game/uiform/ranked/FormMatchingUI.h"

#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/fakePvpManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr float kPauseSeconds = 1;
constexpr float kLongestWaitSeconds = 5;
constexpr int kPropsBoughtToday = 4;  // among the day's counters

bool hasOpponents() {
    return rankedPvp().opponents.size() >= PVEDataManager::kOpponents;
}

// Gives up the prepared battle and clears the props chosen for it. The day's counter gets -1 for
// each cleared prop, but only while it is above zero.
void refund() {
    GameData& data = player();
    const KeyValueStore::Hold together;
    battlePlan().abandon();
    for (int kind = 0; kind < int(data.propSelected.size()); ++kind) {
        if (!data.getPropType(kind)) continue;
        data.setPropType(kind, false);
        if (data.getDailyNumManager(kPropsBoughtToday) > 0) {
            data.setDailyNumManager(kPropsBoughtToday, -1);
        }
    }
}

}  // namespace

FormMatchingUI::FormMatchingUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    if (rankedPvp().pvpRank() == 0) rankedPvp().paraDataLocal();
    hasOpponents() ? goOnSoon() : waitForOpponents();
}

void FormMatchingUI::waitForOpponents() {
    the<FakePvpManager>().reloadUserData(whileAlive([this](bool loaded) {
        if (loaded) return goOnSoon();
        after(kPauseSeconds, [this] {
            failLoadDataLogic(the<FakePvpManager>().getState() == FakePvpManager::kRefused);
        });
    }));
    // The service does not call back when it was loading already.
    after(kLongestWaitSeconds, [this] { hasOpponents() ? goOnSoon() : failLoadDataLogic(false); });
}

void FormMatchingUI::goOnSoon() {
    after(kPauseSeconds, [this] {
        if (isClosing()) return;
        // Counted again, since this also runs after a load that reported success, which alone does
        // not prove that there are enough.
        if (!hasOpponents()) return failLoadDataLogic(false);
        close();
        popUp("pipei");
    });
}

void FormMatchingUI::failLoadDataLogic(bool retryLater) {
    // Two of the waits may end in one frame.
    if (isClosing()) return;
    close();
    const char* notice = retryLater ? "5slate_try" : "match_fail";
    if (!forms().isPopUpFormExit(notice)) popUp(notice);
    refund();
}

}  // namespace zok
