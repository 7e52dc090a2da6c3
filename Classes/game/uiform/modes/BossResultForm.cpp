#include "game/uiform/modes/BossResultForm.h"

#include "core/SoundManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

BossResultForm::~BossResultForm() {
    ZokSDK::closeDeliciousIconAd();
}

void BossResultForm::finishBattle() {
    SoundManager::setMusicPause();
    player().setGameEndCount(false, 1);
}

void BossResultForm::leaveForMenu() {
    postTask(leaveBattle);
    close();
}

}  // namespace zok
