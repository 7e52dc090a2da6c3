/*
 * Shows the loading scene for 0.8 seconds, then finishes its form and goes on.
 */
#include "core/startup/scene/LoadingScene.h"

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "game/uiform/front/FormLoadingUI.h"
#include "zokCore/component/UIManager.h"

namespace zok {

void LoadingScene::onEnter() {
    BaseScene::onEnter();
    runAction(Sequence::create({DelayTime::create(0.8f), CallFunc::create([this] { goOn(); })}));
}

void LoadingScene::goOn() {
    if (auto* form = forms().getFormByName<FormLoadingUI*>("loading", cc::UIManager::kAnyLayer)) {
        form->finish();
    }
    // Comes last, as it leads to another scene; an empty `next` is skipped.
    if (next) next();
}

}  // namespace zok
