/*
 * Gathers what several merge forms share. buyPlane() runs the whole purchase, with checkRoom() as
 * its second gate, and both report a refusal through showNotice(). The two play helpers start an
 * effect and leave the follow-up to a callback.
 */
#include "game/uiform/merge/MergeWords.h"

#include "core/SoundManager.h"
#include "game/uiform/merge/MergeGame.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/ui/UIParticleBox.h"

namespace zok::merge {

void showNotice(const std::string& name) {
    forms().removePopUpFormByName(name);
    popUp(name);
}

bool checkRoom() {
    if (!wingmen().isFunllParking()) return true;
    showNotice("apron");
    return false;
}

bool buyPlane(int level) {
    // A player short of both coins and room sees only "no_money", since checkRoom() brings its own
    // notice and is not reached.
    if (!canAfford(wingmen().bugGoldPriceAdd(level))) {
        showNotice("no_money");
        return false;
    }
    if (!checkRoom()) return false;
    SoundManager::playSound(SoundManager::kBuy);
    buy(level);
    return true;
}

bool playBurst(cc::UIBase* form, const std::string& box) {
    auto* burst = form->findChildByName<cc::UIParticleBox*>(box);
    if (!burst || !burst->getParticleGroup()) return false;
    burst->setVisible(true);
    burst->getParticleGroup()->emissionEndCallback = [burst](cc::ParticleGroup*) {
        burst->setVisible(false);
    };
    return true;
}

void playOnce(cc::Spine* skeleton, const std::string& animation, std::function<void()> then) {
    cc::Spine::TrackEntry* entry = skeleton ? skeleton->setAnimation(0, animation, false) : nullptr;
    // Here `then` runs before playOnce() returns, so callers must cope with both an immediate and
    // a later call.
    if (!entry) return then();
    skeleton->setTrackCompleteListener(
        entry, [then = std::move(then)](cc::Spine::TrackEntry*) { then(); });
}

}  // namespace zok::merge
