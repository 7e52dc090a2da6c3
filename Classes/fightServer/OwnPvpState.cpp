/*
 * Gathers the player's state from the account, the plane in battle and the live room into one
 * PvpUserInfo. getOwnPvpState fills all of it and leaves the part that changes in a battle to
 * followOwnBattle, which a match against a robot also calls alone.
 */
#include "fightServer/OwnPvpState.h"

#include "fightServer/FBRole.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/server/ServerFunction.h"

namespace zok {

PvpUserInfo getOwnPvpState() {
    PvpUserInfo own;
    own.id = rankedPvp().userName();
    own.power = player().planeTotalPower();
    own.country = the<cc::ServerFunction>().countryCode;
    own.picture = FBRole::ownPublicJson();
    own.score = player().battleScore;
    own.isSelf = true;
    own.isReady = player().liveReady;
    own.visit = liveRoom().visit;
    own.rivalsVisit = liveRoom().rivalsVisit;
    followOwnBattle(own);
    return own;
}

void followOwnBattle(PvpUserInfo& own) {
    Player* plane = GameLayer::currentPlayer();
    // Without a current plane the id is 0 and isDie is false, so a missing plane does not count as
    // a lost one.
    own.planeID = plane ? plane->getPlaneId() : 0;
    own.isDie = plane && plane->hasDie();
    own.curWave = player().curWave;
    own.curWaveUseTime = player().curWaveSubCount;
    own.lifeCount = player().battleLifeCount;
}

void nameAfterProfile(PvpUserInfo& user) {
    if (user.picture.empty()) return;
    const FBRole profile(user.picture.c_str());
    if (!profile.name.empty()) user.id = profile.name;
}

}  // namespace zok
