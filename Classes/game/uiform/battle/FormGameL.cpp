#include "game/uiform/battle/FormGameL.h"

#include "game/uiform/common/BattlePlan.h"
#include "layers/ObjAni.h"
#include "platform/abManager.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kBannerAtBottom = 4;

}  // namespace

FormGameL::FormGameL(cc::CustomControlCreateFuncParameters&& parameters) {
    initWith(std::move(parameters));
    battlePlan().begin();
    player().lifePropArmed = true;
    onTapPosted("bt1", [] { forms().popUpFormByName("pause", false); });
    if (remoteSwitches().show_banner) showBanner();
    scheduleUpdate();
}

FormGameL::~FormGameL() {
    ZokSDK::closeBanner();
}

void FormGameL::showBanner() {
    if (Node* bar = ObjAni::create(ObjAni::kBottomBar, 0, false)) Node::addChild(bar, 100, 0);
    ZokSDK::showBanner("default", kBannerAtBottom);
}

}  // namespace zok
