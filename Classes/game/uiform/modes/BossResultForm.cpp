/*
 * Pauses the music when built, closes the icon ad when destroyed, and posts the exit from battle
 * before closing itself.
 */
#include "game/uiform/modes/BossResultForm.h"

#include "core/SoundManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

BossResultForm::BossResultForm() {
    SoundManager::setMusicPause();
}

BossResultForm::~BossResultForm() {
    ZokSDK::closeDeliciousIconAd();
}

void BossResultForm::leaveForMenu() {
    postTask(leaveBattle);
    close();
}

}  // namespace zok
