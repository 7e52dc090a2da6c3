/*
 * Sets up the battle's display and counts its frames. A pause that is due is tried again in
 * update, frame by frame, until it succeeds or the view has the focus.
 */
#include "game/uiform/battle/FormGameL.h"

#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "game/layer/GameLayer.h"
#include "game/uiform/common/BattlePlan.h"
#include "layers/ObjAni.h"
#include "platform/abManager.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kBannerAtBottom = 4;
// Earlier frames only keep the pause due; the first attempt is made when frameCount reaches 61.
constexpr int kFirstFrameToPause = 61;

}  // namespace

FormGameL::FormGameL(cc::CustomControlCreateFuncParameters&& parameters) {
    initWith(std::move(parameters));
    battlePlan().begin();
    player().lifePropArmed = true;
    onTapPosted("bt1", GameLayer::popUpPause);
    if (remoteSwitches().show_banner) showBanner();
    scheduleUpdate();
}

FormGameL::~FormGameL() {
    ZokSDK::closeBanner();
}

void FormGameL::update(float) {
    ++frameCount;
    // Comes before the check below, so a player who is back in time is not paused.
    if (Director::get().getView()->hasFocus()) isPauseDue_ = false;
    if (isPauseDue_) pauseForAbsence();
}

void FormGameL::pauseForAbsence() {
    const bool isUnderWay = frameCount >= kFirstFrameToPause;
    const bool isPaused =
        isUnderWay && (forms().isPopUpFormExit("pause") || GameLayer::popUpPause());
    // A failed attempt leaves the pause due, and a pause form that is already open counts as
    // success.
    isPauseDue_ = !isPaused;
}

void FormGameL::showBanner() {
    if (Node* bar = ObjAni::create(ObjAni::kBottomBar, 0, false)) Node::addChild(bar, 100, 0);
    ZokSDK::showBanner("default", kBannerAtBottom);
}

}  // namespace zok
