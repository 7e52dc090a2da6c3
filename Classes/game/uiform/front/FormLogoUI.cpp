/*
 * Installs the payment and video callbacks, recounts the stars, then loads a list of resources one
 * per frame while a label shows the progress. The constructor fills the list and schedules update;
 * after the last entry update stops itself and has leave run after a short wait. hasShowTeachUI
 * decides both the length of that wait and where leave goes.
 */
#include "game/uiform/front/FormLogoUI.h"

#include "core/GameState.h"
#include "core/SoundManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/draw/Texture.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/map/MapProgress.h"
#include "game/uiform/store/Purchases.h"
#include "platform/abManager.h"
#include "platform/videoADManager.h"
#include "player/GameData.h"
#include "zokCore/component/GameStateManager.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/ParticleDataManager.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// The results are ignored, since the calls serve only to have the data read before it is needed. A
// kind without a case is passed over.
void load(const ResourcePManager::Resource& resource) {
    switch (resource.kind) {
        case ResourcePManager::ParticleList:
            the<cc::ParticleDataManager>().getParticleValueMapBy(resource.name);
            return;
        case ResourcePManager::Music:
            return SoundManager::preloadMusic(resource.name);
        case ResourcePManager::Sound:
            return SoundManager::preloadSound(resource.name);
        case ResourcePManager::Png:
        case ResourcePManager::Jpg:
            engine::TextureCache::get().addImage(resource.name);
            return;
        case ResourcePManager::Skeleton:
            the<cc::EditorDataManager>().getSpineAnimationDataBy(resource.name);
            return;
    }
}

// A new player is in the middle of it before any menu.
void startFirstBattle() {
    // Read once, so that the stored mode, the active mode and the battle plan agree.
    const bool asHero = remoteSwitches().hero_mode;
    player().setIsHeroMode(asHero);
    player().heroModeActive = asHero;
    battlePlan().skipPreparation(BattleChoice::level(1), asHero ? 0 : 1);
    player().setIsFullOneAD(false);
    cc::GameStateManager::getInstance().setGameState(kGameState, false, nullptr);
}

}  // namespace

FormLogoUI::FormLogoUI(cc::CustomControlCreateFuncParameters&& parameters) {
    initWith(std::move(parameters));
    // The callbacks are installed before the loading, which takes many frames, so a result that
    // comes in meanwhile finds its handler.
    ZokSDK::hearPayments(onPaymentResult);
    ZokSDK::paymentErrorCallback_ = onPaymentError;
    videoADManager::installCallbacks();
    recountStars();
    loadReasource();
    if (player().hasNewPlayer()) ZokSDK::trackEvent("new_user_level_up", "first_open_splash");
}

void FormLogoUI::loadReasource() {
    progressLabel_ = findChildByName<cc::UILabelBase*>("tb1");
    // Without the label update is not scheduled, which is why update and leave may use it
    // unchecked.
    if (!progressLabel_) return;
    scheduleUpdate();
    resources_ = the<ResourcePManager>().getResources();
    nextIndex_ = 0;
}

void FormLogoUI::update(float) {
    // The check also covers an empty list, for which the form goes straight on to its end.
    if (nextIndex_ < resources_.size()) load(resources_[nextIndex_++]);
    if (nextIndex_ < resources_.size()) {
        const float percent = float(nextIndex_) * 100.0f / float(resources_.size());
        // With 8 resources, the first frame gives 12.5, cut to 12 and shown as 13%; the seventh
        // gives 87.5 and shows 88%. The last one does not come here, so the label keeps its text
        // until it is hidden.
        return progressLabel_->setString(std::to_string(int(percent) + 1) + "%");
    }

    // Otherwise the next frame would come to this end again and queue a second leave.
    unscheduleUpdate();
    // Someone bound for the title waits 0.3 seconds, a new player 1.5.
    const float wait = player().hasShowTeachUI() ? 0.3f : 1.5f;
    progressLabel_->runAction(
        Sequence::create({DelayTime::create(wait), CallFunc::create([this] { leave(); })}));
}

void FormLogoUI::leave() {
    progressLabel_->setVisible(false);
    if (!player().hasShowTeachUI()) return startFirstBattle();
    cc::GameStateManager::getInstance().setGameState(kCoverState, false, nullptr);
}

}  // namespace zok
