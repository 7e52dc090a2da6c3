#include "game/uiform/live/FormNewPvp.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "fightServer/PVPManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/common/Pilots.h"
#include "game/uiform/live/Joining.h"
#include "game/uiform/live/Stake.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/ui/UIAniBox.h"

namespace zok {

namespace {

constexpr const char* kCountdown = "countdown";
constexpr int kSearchSeconds = 30;
constexpr int kRoomSeconds = 300;
constexpr int kRoomSecondsWithoutClose = 10;
// With so many seconds left no player is waited for any more.
constexpr int kLastSeconds = 5;
constexpr float kStartDelay = 3;
constexpr int kFirstPlaneAction = 13;

struct Side {
    const char *avatar, *plane, *name, *power;
};
constexpr Side kOwnSide{"or16", "or4", "tb1", "tb2"};
constexpr Side kOtherSide{"or17", "or5", "tb3", "tb4"};

}  // namespace

FormNewPvp::FormNewPvp(Parameters&& parameters) {
    initWith(std::move(parameters));
    room_.whenBothReady = [this](const RoomProtocol::States& players) {
        refreshUI(players);
        beginGame();
    };
    room_.whenStakeDiffers = [this] {
        close();
        tellRoomIsClosed();
    };
    onEvent(this, "BACK_IN_SIGHT", [this] { room_.returnToRoom(); });
}

void FormNewPvp::onEnter() {
    UICustomBase::onEnter();
    money().settleAllTemp();
    // Nothing would ever show it in a room that does not work.
    const int entry = player().livePvp ? liveRoom().entryKind : PVPManager::kNotEntered;
    const bool isGivenRoom = entry >= PVPManager::kOwnRoom && entry <= PVPManager::kByRoomId;
    show("bt1", entry != PVPManager::kByStake && !isGivenRoom);
    onTap("bt1", [this] {
        if (!isBegin_) close();
    });

    if (entry == PVPManager::kByStake) {
        room_.getPvpRoomIdVector();
        waitFor(kSearchSeconds, &FormNewPvp::timeOut);
    } else if (isGivenRoom) {
        room_.readyEnterRoom();
        waitFor(kRoomSeconds, &FormNewPvp::timeOutByCreate);
    }
    liveRoom().resetPvpData();
}

void FormNewPvp::onExit() {
    room_.stop();
    liveRoom().clearPvpDataAndLeaveRoom();
    UICustomBase::onExit();
}

// --- every second

void FormNewPvp::waitFor(int seconds, void (FormNewPvp::*tick)()) {
    schedule(
        "poll", [this](float) { poll(); }, 1);
    countDown_ = seconds;
    schedule(
        kCountdown,
        [this, tick](float) {
            if (countDown_ < 1 || isBegin_) return;
            --countDown_;
            (this->*tick)();
        },
        1);
}

void FormNewPvp::poll() {
    // A rival who was told that the player is ready may begin at any moment.
    const bool isOver = countDown_ <= kLastSeconds && !player().liveReady;
    if (isOver || isBegin_) return engine::log("FormPvpReady match failed......");
    room_.poll();
    engine::log("FormPvpReady waiting......%d", countDown_);
}

// One search in five gives up. The others get a robot, the more likely the later it is. But whoever
// has told a rival that he is ready waits for him to the end.
void FormNewPvp::timeOut() {
    if (countDown_ > kLastSeconds) return;
    if (player().liveReady) {
        if (countDown_ == 0) meetRobot();
        return;
    }
    if (engine::randomInt(0, 100) < 20 && countDown_ == kLastSeconds) {
        show("bt1");
        hide("searching");
        show("nobody");
        return unschedule(kCountdown);
    }
    if (countDown_ <= engine::randomInt(0, 4)) meetRobot();
}

void FormNewPvp::timeOutByCreate() {
    if (countDown_ < kRoomSeconds - kRoomSecondsWithoutClose) show("bt1");
    if (liveRoom().entryKind != PVPManager::kByRoomId) show("or18");
    setText("tb7", room_.roomId());
    setText("tb8", cc::Tools::toTime(countDown_ * 60, cc::Tools::TimeShowType(1)));
    if (countDown_ == 0) close();
}

// --- the match

void FormNewPvp::meetRobot() {
    liveRoom().resetPvpData();              // somebody may have come and gone during the search
    liveRoom().clearPvpDataAndLeaveRoom();  // or come now, and must not find a player who is ready
    liveRoom().creatPvpUserInfoMapInLocal();
    refreshUI(liveRoom().users);
    initHardAndEasy();
    beginGame();
}

void FormNewPvp::initHardAndEasy() {
    const bool isSecond = ++player().robotMatchCount % 2 == 0;
    const bool isHard = engine::randomInt(0, 100) < 76 && isSecond;
    liveRoom().opponentMode = isHard ? PVPManager::kHardRobot : PVPManager::kEasyRobot;
}

void FormNewPvp::refreshUI(const RoomProtocol::States& players) {
    for (const auto& [key, pilot] : players) {
        const Side& side = pilot.isSelf ? kOwnSide : kOtherSide;
        setText(side.name, showProfile(findChildByName(side.avatar), pilot.picture, pilot.id));
        setText(side.power, pilot.power);
        if (auto* box = findChildByName<cc::UIAniBox*>(side.plane)) {
            cc::AnimationID plane = box->getAnimationIdByEditorAniId(cc::UIAniBox::kFirstAnimation);
            plane.actionId = kFirstPlaneAction + pilot.planeID;
            box->setVisible(true);
            box->setAnimationID(plane);
        }
    }
    hide("searching");
    hide("nobody");
}

// From here on there is no way back, for the stake is paid.
void FormNewPvp::beginGame() {
    if (isClosing()) return;
    isBegin_ = true;
    room_.stop();
    hide("bt1");
    // First, because it gives back what was held for another battle.
    battlePlan().skipPreparation(BattleChoice::liveMatch());
    Stake::current().pay();
    after(kStartDelay, [] { popUp("_enter"); });
}

}  // namespace zok
