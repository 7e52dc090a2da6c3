/*
 * Shows the logo, counts frames, then plays the way out and hands over to the privacy check, which
 * gets the change to the preload scene as its callback. The stored music and sound settings are
 * applied before the layout loads.
 */
#include "layers/LayerLogo.h"

#include "core/SoundManager.h"
#include "core/startup/scene/PreloadScene.h"
#include "extension/io/uiData.h"
#include "layers/LayerPrivacy.h"
#include "layers/ObjAni.h"
#include "layers/TransitionEffect.h"
#include "layers/uiTools.h"

Scene* LayerLogo::createScene() {
    Scene* scene = Scene::create();
    scene->addChild(engine::create<LayerLogo>());
    return scene;
}

bool LayerLogo::init() {
    if (!LayerBase::init()) return false;
    uiData::Ins();
    SoundManager::setMusicCanPlay(uiData::getMusic());
    SoundManager::setSoundCanPlay(uiData::getSound());

    LoadRootFile("wqui/Scene_ui_logo.csb");
    const Node* bottom = root_->getChildByName("Node_UI_Down");
    Node* circle = bottom ? bottom->getChildByName("ProjectNode_Loading") : nullptr;
    if (circle) {
        uiTools::playTimeLineAni(circle, ObjAni::getFilename(ObjAni::kLoadCircle, 0), true);
    }
    scheduleUpdate();
    return true;
}

void LayerLogo::update(float) {
    constexpr int kShownFrames = 180;
    // Tests for equality, so that later frames do not start the way out again.
    if (++frames_ == kShownFrames) AniActionOut();
}

void LayerLogo::AniActionOutEndLogic() {
    LayerPrivacy::CheckAndShowPrivacy(this, gotoSceneHome);
}

// Static, so the callback holds no pointer to this layer.
void LayerLogo::gotoSceneHome() {
    TransitionEffect::replaceScene(zok::PreloadScene::create(), Transition::kFadeThroughBlack);
}
