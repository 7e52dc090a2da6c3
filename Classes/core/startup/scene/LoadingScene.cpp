#include "core/startup/scene/LoadingScene.h"

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "zokCore/component/UIManager.h"

namespace zok {

void LoadingScene::onEnter() {
    BaseScene::onEnter();
    runAction(Sequence::create({DelayTime::create(0.8f), CallFunc::create([this] { goOn(); })}));
}

// The form would still clean up behind the old battle while the next one fades in.
void LoadingScene::goOn() {
    if (Node* form = forms().getRunningForm(0)) form->unscheduleUpdate();
    if (next) next();
}

}  // namespace zok
