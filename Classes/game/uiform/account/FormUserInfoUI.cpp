#include "game/uiform/account/FormUserInfoUI.h"

#include <algorithm>
#include <cstdio>

#include "fightServer/FBRole.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PlayerNames.h"
#include "fightServer/paraUrlPic.h"
#include "game/uiform/common/Pilots.h"
#include "nodes/models/Player.h"
#include "nodes/models/PlayerM.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormUserInfoUI::FormUserInfoUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    showRecords();
    showFleet();
    showFlag(findChildByName("or4"), getOwnCountry());
    showAccount();
}

FormUserInfoUI::~FormUserInfoUI() {
    ZokSDK::snsCallback_ = nullptr;
    forms().callUIRefreshFunctions(true);
}

void FormUserInfoUI::showRecords() {
    setText("tb1", rankedPvp().userName());
    setText("tb7", player().planeTotalPower());
    setText("tb9", std::max(player().topLevel(), player().heroLevel()));
    setText("tb10", wingmen().bestAirId());
    setText("tb11", player().highWave());
    setText("tb12", rankedPvp().pvpWinCount());
    char rate[32];
    std::snprintf(rate, sizeof rate, "%.1f%%", rankedPvp().getPvpWinRate());
    setText("tb13", rate);
}

void FormUserInfoUI::showFleet() {
    const std::vector<int> planes = PlayerM::getUnLockPlane();
    setText("tb8", int(planes.size()));
    if (!planes.empty()) addTo("or6", Player::create(planes.back(), true, 0, true));
    for (const int plane : planes) show(cc::controlName("or", plane + (plane <= 10 ? 10 : 25)));
    for (const int wingman : wingmen().getWingmanUnclock()) {
        show(cc::controlName("or", wingman + 22));
    }
}

void FormUserInfoUI::showAccount() {
    if (!findChildByName("or5") || !findChildByName("or34")) return;
    onTap("or5", [] { popUp("cloud"); });
    const bool loggedIn = ZokSDK::isLogin();
    show("or5", !loggedIn);
    show("or34", loggedIn);
    if (loggedIn) updateFbBlockInfo(true);
}

void FormUserInfoUI::updateFbBlockInfo(bool loggedIn) {
    UIBase* portrait = findChildByName("or3");
    if (portrait) portrait->removeAllChildren();
    if (!loggedIn) return setText("tb1", rankedPvp().userName());

    const FBRole account(ZokSDK::me().c_str());
    setText("tb1", shortenName(account.name));
    if (portrait)
        the<paraUrlPic>().paraPicrl(account.pictureUrl, portrait, portrait->getLifeToken());
}

}  // namespace zok
