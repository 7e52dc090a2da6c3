/*
 * Fills the profile once, while it is being built: records, planes and wingmen, flag, then the
 * account. FormCloudArchive, opened from here by "or5", calls updateFbBlockInfo when the login
 * changes, so the name and portrait follow without rebuilding the form.
 */
#include "game/uiform/account/FormUserInfoUI.h"

#include "engine/base/Format.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/common/Pilots.h"
#include "game/uiform/map/MapProgress.h"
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
    // The callback that FormCloudArchive registers is dropped when the profile goes.
    ZokSDK::snsCallback_ = nullptr;
    forms().callUIRefreshFunctions(true);
}

void FormUserInfoUI::showRecords() {
    setText("tb1", rankedPvp().userName());
    setText("tb7", player().planeTotalPower());
    setText("tb9", getShownLevel());
    setText("tb10", wingmen().bestAirId());
    setText("tb11", player().highWave());
    setText("tb12", rankedPvp().pvpWinCount());
    setText("tb13", engine::formatText("%.1f%%", rankedPvp().getPvpWinRate()));
}

void FormUserInfoUI::showFleet() {
    const std::vector<int> planes = PlayerM::getUnLockPlane();
    setText("tb8", int(planes.size()));
    // The last plane of the list is the one put on display. An empty list has no last element,
    // hence the check.
    if (!planes.empty()) addTo("or6", Player::create(planes.back(), true, 0, true));
    // Planes up to 10 and those above have separate runs of controls: plane 10 shows "or20", plane
    // 11 shows "or36".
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
    // Logged out there is nothing to do, as showRecords has already set the PVP name.
    if (loggedIn) updateFbBlockInfo(true);
}

void FormUserInfoUI::updateFbBlockInfo(bool loggedIn) {
    UIBase* portrait = findChildByName("or3");
    // The old picture goes first, or a new login would add another on top of it.
    if (portrait) portrait->removeAllChildren();
    if (!loggedIn) return setText("tb1", rankedPvp().userName());
    setText("tb1", showProfile(portrait, ZokSDK::me(), ""));
}

}  // namespace zok
