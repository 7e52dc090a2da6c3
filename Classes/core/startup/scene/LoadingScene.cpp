#include "core/startup/scene/LoadingScene.h"

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"

namespace zok {

void LoadingScene::onEnter() {
    BaseScene::onEnter();
    runAction(Sequence::create({DelayTime::create(0.8f), CallFunc::create([this] {
                                    if (next) next();
                                })}));
}

}  // namespace zok
