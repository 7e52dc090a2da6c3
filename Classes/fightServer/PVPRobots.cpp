/*
 * Plays the rival when no player is there, by dice and one second at a time.
 * creatPvpUserInfoMapInLocal puts the player and a robot into the room, and
 * refreshPvpUserInfoMapInLocal then walks over userIds and updates both. The robot's steps change
 * nothing but the record they are given.
 */
#include "engine/base/Random.h"
#include "fightServer/OwnPvpState.h"
#include "fightServer/PVPManager.h"
#include "fightServer/PlayerNames.h"
#include "player/GameData.h"

namespace {

constexpr int kEasyPool[] = {3, 4, 5};
constexpr int kHardPool[] = {6, 7, 8, 10, 11};

template <int size>
int drawFrom(const int (&pool)[size]) {
    return pool[engine::randomInt(0, size - 1)];
}

bool comesUp(int chance) {
    return engine::randomInt(0, 100) <= chance;
}

void enterNextWave(PvpUserInfo& robot) {
    ++robot.curWave;
    robot.curWaveUseTime = 0;
}

PvpUserInfo createRobotFor(const PvpUserInfo& own) {
    PvpUserInfo robot;
    // The name is its key in the room.
    do {
        robot.id = zok::drawPlayerName();
    } while (robot.id == own.id);
    robot.power = own.power + engine::randomInt(-200, 200);
    robot.country = "US";
    robot.curWave = 1;
    robot.lifeCount = 3;
    robot.isReady = true;
    return robot;
}

}  // namespace

void PVPManager::creatPvpUserInfoMapInLocal() {
    localUser = zok::getOwnPvpState();
    localUser.isReady = true;
    // Comes before the robot is made, because the robot's name is compared with the final name of
    // the player. With equal names emplace would keep the first entry and drop the robot's.
    zok::nameAfterProfile(localUser);
    for (const PvpUserInfo& user : {localUser, createRobotFor(localUser)}) {
        users.emplace(user.id, user);
        userIds.push_back(user.id);
    }
}

void PVPManager::refreshPvpUserInfoMapInLocal() {
    for (const std::string& id : userIds) {
        const auto found = users.find(id);
        if (found == users.end()) continue;
        PvpUserInfo& user = found->second;
        if (user.isSelf) {
            zok::followOwnBattle(user);
            localUser = user;
            continue;
        }

        // The robot's clock stands still while the player's wave is 0, the value that resetPvpData
        // sets, and after the robot's end.
        if (player().curWave != 0 && !user.isDie) ++user.curWaveUseTime;
        if (opponentMode == kEasyRobot) {
            robotWave(user, 3, 15, 35, 60, kEasyPlanes);
            robotHp(user, 5, 8);
        } else {
            robotWave(user, 3, 15, 25, 90, kHardPlanes);
        }
    }
}

void PVPManager::robotWave(PvpUserInfo& robot, int waveLimit, int shortWait, int longWait,
                           int changeChance, int pool) {
    // The wait is drawn anew at each call, so an early move is likelier than a late one. With 15
    // as the short wait the robot leaves a wave after 15 seconds at the earliest and 25 at the
    // latest.
    const int wait = (robot.curWave <= waveLimit ? shortWait : longWait) + engine::randomInt(0, 10);
    if (robot.curWaveUseTime < wait) return;
    enterNextWave(robot);
    robotPlaneId(robot, changeChance, pool);
}

void PVPManager::robotPlaneId(PvpUserInfo& robot, int changeChance, int pool) {
    if (!comesUp(changeChance)) return;
    robot.planeID = pool == kEasyPlanes ? drawFrom(kEasyPool) : drawFrom(kHardPool);
}

void PVPManager::robotHp(PvpUserInfo& robot, int period, int lossChance) {
    const int seconds = robot.curWaveUseTime;
    // A period of 5 is due at 0, 5, 10 and so on. A period of 0 must not reach the division and is
    // due at second 0 alone.
    const bool isDue = period == 0 ? seconds == 0 : seconds % period == 0;
    if (!isDue || !comesUp(lossChance)) return;
    // Lives are spare ones: a robot with 3 of them comes to 0 by three losses, and the fourth ends
    // its flight.
    if (robot.lifeCount < 1) {
        robot.isDie = true;
    } else {
        --robot.lifeCount;
    }
}

void PVPManager::robotTail(PvpUserInfo& robot, int lead) {
    // A robot that is level or behind moves on at once, without the wait of robotWave.
    if (lead >= 1) return;
    enterNextWave(robot);
    robotPlaneId(robot, 60, kEasyPlanes);
}
