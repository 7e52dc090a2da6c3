/*
 * Finds the names, flags and pictures by which forms show pilots. A social profile is parsed into
 * an FBRole and takes precedence over the drawn name, and what comes from it is shortened before
 * it is returned.
 */
#include "game/uiform/common/Pilots.h"

#include "engine/draw/Sprite.h"
#include "fightServer/FBRole.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PlayerNames.h"
#include "fightServer/paraUrlPic.h"
#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/ui/UIBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

std::string getOwnName() {
    // Without a login there is no profile to parse, and the drawn name is returned unshortened.
    if (!ZokSDK::isLogin()) return rankedPvp().userName();
    return shortenName(FBRole(ZokSDK::me().c_str()).name);
}

const std::string& getOwnCountry() {
    return the<cc::ServerFunction>().countryCode;
}

void showFlag(cc::UIBase* holder, const std::string& country) {
    if (!holder) return;
    // The old flag goes first, so a holder that is used again for another country does not show
    // two, and a missing sprite frame leaves it empty.
    holder->removeAllChildren();
    Sprite* flag = Sprite::createWithSpriteFrameName("flag/" + country + "@2x.png");
    if (flag) holder->addChild(flag, 100, true);
}

std::string showProfile(cc::UIBase* frame, const std::string& profile,
                        const std::string& otherName) {
    if (profile.empty()) return shortenName(otherName);
    const FBRole role(profile.c_str());
    if (frame && !role.pictureUrl.empty()) {
        the<paraUrlPic>().paraPicrl(role.pictureUrl, frame, frame->getLifeToken());
    }
    return shortenName(role.name);
}

}  // namespace zok
