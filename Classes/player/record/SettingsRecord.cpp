/*
 * Turns saved flags into answers that hold for a whole run or for one call; `load` has to copy the
 * new-player flag before `hasNewPlayer` clears it.
 */
#include "player/record/SettingsRecord.h"

#include "cloud/DataServerManager.h"

namespace zok {

void SettingsRecord::load() {
    SavedRecord::load();
    startedNew_ = isNewPlayer_();
}

bool SettingsRecord::hasNewPlayer() {
    isNewPlayer_ = false;
    return startedNew_;
}

bool SettingsRecord::getFirstPopCloudTips() {
    const bool due = firstPopCloudTips_();
    firstPopCloudTips_ = false;
    return due;
}

void SettingsRecord::setGameEndCount(bool replace, int count) {
    gameEndCount = replace ? count : boundedSum(gameEndCount(), count);
    cloudSave().syncAfterBattle();
}

}  // namespace zok
