#include "game/layer/LiveStandings.h"

#include <algorithm>
#include <utility>

#include "engine/service/KeyValueStore.h"
#include "fightServer/OwnPvpState.h"
#include "fightServer/PVPManager.h"
#include "fightServer/PlayerNames.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameLayer.h"
#include "game/uiform/live/Stake.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"
#include "zokCore/component/ui/UIAniBox.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace zok {

namespace {

constexpr int kFramesPerExchange = 60;
constexpr int kDecidingLead = 6;  // waves; more than that ends the match
// Without network nobody knows who has won. After a minute of it the match is lost.
constexpr int kLongestSilence = 60;
// The rival's countdown begins later than that of a lost plane, and his last record takes its time.
constexpr int kWaitForLastRecord = 5;
constexpr const char* kCountdownTimer = "countDownPvpEndTime";

// The controls that show one of the two.
struct Panel {
    bool own;
    const char* name;
    const char* seconds;
    const char* wave;  // carries the refresh function
    const char* id;
    const char* plane;
    const char* lives[2];
};
constexpr Panel kPanels[] = {
    {true, "or80", "tb31", "tb32", "tb33", "or81", {"or82", "or83"}},
    {false, "or84", "tb34", "tb35", "tb36", "or85", {"or87", "or86"}},
};

PvpUserInfo* firstUser(bool own) {
    for (auto& [id, user] : liveRoom().users) {
        if (user.isSelf == own) return &user;
    }
    return nullptr;
}

// What comes from the cloud may be anything.
int waveOf(const PvpUserInfo& user) {
    return std::max(user.curWave, 0);
}

void showPlane(cc::UIAniBox* box, int planeId) {
    cc::AniPlayer* animation = box ? box->getAniPlayer() : nullptr;
    cc::BaseAniPlayer* inner = animation ? animation->getInnerPlayer() : nullptr;
    if (inner) inner->setActionID(planeId, true, 0);
}

void showUser(cc::UIBase& box, const Panel& panel) {
    const PvpUserInfo* user = firstUser(panel.own);
    if (!user) return;
    box.setText(panel.seconds, "T:" + std::to_string(user->curWaveUseTime));
    box.setText(panel.wave, "W:" + std::to_string(waveOf(*user)));
    showPlane(box.findChildByName<cc::UIAniBox*>(panel.plane), user->planeID);
    if (user->lifeCount >= 0 && user->lifeCount <= 2) {
        box.show(panel.lives[0], user->lifeCount >= 1);
        box.show(panel.lives[1], user->lifeCount == 2);
    }
    box.setText(panel.id, shortenName(user->id));
}

bool isAhead(const PvpUserInfo& user, const PvpUserInfo& other) {
    return std::pair(waveOf(user), user.curWaveUseTime) >
           std::pair(waveOf(other), other.curWaveUseTime);
}

// Whether the player has passed the rival, but the rooms do not know it yet.
bool passesUnseen() {
    const PvpUserInfo* rival = firstUser(false);
    PvpUserInfo own = liveRoom().localUser;
    followOwnBattle(own);
    return rival && isAhead(own, *rival) && !isAhead(liveRoom().localUser, *rival);
}

// Whether the record is of another match, so that its pilot has given up this one.
bool hasLeft(const PvpUserInfo& rival) {
    if (rival.visit == 0) return false;
    return rival.visit != liveRoom().rivalsVisit || !rival.isOpenTo(liveRoom().visit);
}

void takeRecord(const std::string& id, PvpUserInfo user, bool own) {
    user.isSelf = own;
    if (!own && hasLeft(user)) {
        // He counts as lost before the first wave.
        user.isDie = true;
        user.curWave = user.curWaveUseTime = 0;
    }
    liveRoom().users[id] = user;
    if (own) liveRoom().localUser = user;
}

}  // namespace

void LiveStandings::start() {
    // The rival's first record may come before the own one, and must not meet the last match's.
    liveRoom().localUser = {};
    if (PvpUserInfo* own = firstUser(true)) {
        followOwnBattle(*own);  // in the lobby nobody had lives
        liveRoom().localUser = *own;
    }
    initPvpUserRank();
    player().battleScore = 0;
}

void LiveStandings::update() {
    if (++frames_ % kFramesPerExchange == 0) refreshPvpRank();
}

// --- the two records

void LiveStandings::initPvpUserRank() {
    hud_.show("tb23", false);
    for (const Panel& panel : kPanels) hud_.show(panel.name, true);
    if (!hud_.control("or84")) return;

    for (const Panel& panel : kPanels) {
        cc::UIBase* box = hud_.control(panel.name);
        cc::UIBase* wave = box ? box->findChildByName(panel.wave) : nullptr;
        if (!wave) continue;
        forms().registerSpecialUIRefreshFunction(wave, [box, &panel] { showUser(*box, panel); });
        showUser(*box, panel);
    }
}

void LiveStandings::refreshPvpRank() {
    if (!planeIsDead() && player().curWave != 0) ++player().curWaveSubCount;
    if (liveRoom().opponentMode == PVPManager::kLivePlayer) return exchangeRecords();

    liveRoom().refreshPvpUserInfoMapInLocal();
    showAndJudge();
}

void LiveStandings::exchangeRecords() {
    if (++silence_ > kLongestSilence) return decide(false);
    const std::string ownId = ChatSDK::getClientId();
    const auto onRecord = life_.guard([=](const char* id, const char* record) {
        silence_ = 0;
        const PvpUserInfo user = liveRoom().parseJson(record);
        if (liveRoom().tellsOfDefeat(id, user)) return decide(false);
        takeRecord(id, user, id == ownId);
        showAndJudge();
        // The rival's was read just before.
        const bool isTimeUp = won_ && secondsLeft_ <= -kWaitForLastRecord;
        if (id == ownId && isTimeUp) decide(!otherPlayerIsExceed());
    });
    // Both sides judge by what the rooms have, so the own record is read there, too.
    liveRoom().publishOwnRecord(life_.guard([=] {
        // First, because the rival's last record may lead to another end.
        liveRoom().getCloudData(liveRoom().ownDefeatKey().c_str(), onRecord);
        for (const std::string& id : liveRoom().userIds) {
            if (id != ownId) liveRoom().getCloudData(id.c_str(), onRecord);
        }
        // Last, because the rival has none while he is away.
        liveRoom().getCloudData(ownId.c_str(), onRecord);
    }));
}

void LiveStandings::showAndJudge() {
    for (const Panel& panel : kPanels) {
        forms().callSpecialUIRefreshFunctions(BattleHud::kFormName, panel.wave);
    }
    if (!over_ && !countingDown_) monitorPvpIsEnd();
}

// --- who is ahead

bool LiveStandings::otherPlayerIsOver() {
    const auto& users = liveRoom().users;
    return std::all_of(users.begin(), users.end(),
                       [](const auto& entry) { return entry.second.isSelf || entry.second.isDie; });
}

bool LiveStandings::otherPlayerIsExceed() {
    const PvpUserInfo* other = firstUser(false);
    return !other || isAhead(*other, liveRoom().localUser);
}

bool LiveStandings::otherPlayerDiff(int waves) {
    const auto& users = liveRoom().users;
    return std::any_of(users.begin(), users.end(), [waves](const auto& entry) {
        const int lead = waveOf(entry.second) - waveOf(liveRoom().localUser);
        return !entry.second.isSelf && (waves >= 1 ? lead > waves : lead < waves);
    });
}

// --- the end

bool LiveStandings::planeIsDead() const {
    Player* plane = layer_.getPlayer();
    return !plane || plane->hasDie();
}

void LiveStandings::monitorPvpIsEnd() {
    if (planeIsDead()) return;
    if (otherPlayerIsOver()) {
        if (otherPlayerIsExceed()) return startCountdown(false);
        // Whose plane is lost is beaten only by a rival who is ahead. Level with him, the player is
        // so a second later.
        if (isAhead(liveRoom().localUser, *firstUser(false))) decide(true);
        return;
    }
    if (otherPlayerDiff(kDecidingLead)) return decide(false);
    if (otherPlayerDiff(-kDecidingLead)) decide(true);
}

void LiveStandings::pvpGameOver() {
    if (!GameLayer::isPvpMode()) return;
    if (passesUnseen()) return startCountdown(true);
    if (otherPlayerIsExceed()) return decide(false);
    otherPlayerIsOver() ? decide(true) : startCountdown(true);
}

void LiveStandings::startCountdown(bool wonWhenItRunsOut) {
    if (countingDown_ || over_) return;
    countingDown_ = true;
    won_ = wonWhenItRunsOut;
    hud_.show("or79", true);
    if (!wonWhenItRunsOut) hud_.show("tb30", false);
    layer_.schedule(
        kCountdownTimer, [this](float step) { countDownPvpEndTime(step); }, 1);
}

void LiveStandings::countDownPvpEndTime(float) {
    --secondsLeft_;
    if (cc::UILabelBase* seconds = hud_.label("tb29"))
        seconds->setString(std::max(secondsLeft_, 0));

    planeIsDead() ? pvpGameOver() : monitorPvpIsEnd();
    if (secondsLeft_ > 0 || passesUnseen()) return;
    // A rival may have overtaken the lost plane just now, so the rooms are asked before it wins.
    if (!won_ || liveRoom().opponentMode != PVPManager::kLivePlayer) decide(won_);
}

void LiveStandings::tellRivalOfDefeat() {
    const PvpUserInfo* rival = firstUser(false);
    if (!rival || liveRoom().opponentMode != PVPManager::kLivePlayer) return;
    // Two planes that are lost side by side are a draw, and both players win.
    if (rival->isDie && !isAhead(liveRoom().localUser, *rival)) return;
    for (const auto& [client, user] : liveRoom().users) {
        if (!user.isSelf) liveRoom().tellDefeat(client);
    }
}

void LiveStandings::decide(bool won) {
    if (over_) return;
    over_ = true;
    won_ = won;
    {
        const engine::KeyValueStore::Hold together;
        Stake::current().settle(won);
        if (won) tellRivalOfDefeat();
    }
    hud_.show("or79", false);
    layer_.unschedule(kCountdownTimer);
    layer_.doGameEndLogic();
}

}  // namespace zok
