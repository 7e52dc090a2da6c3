#pragma once

#include <cstdint>
#include <functional>

#include "core/EngineNames.h"
#include "engine/base/Ref.h"

namespace zok {

// What the forms of the menu tell each other. Nothing of it is saved.
class MenuState {
public:
    MenuState();
    ~MenuState();

    int64_t launchTime = 0;  // seconds since 1970

    // --- what the next form shows
    int lastBoughtKind = 19;  // "getitem"
    int lastBoughtValue = 0;
    void disposeBuySccucessItemData(int kind, int value);
    int pendingRewardKind = 0;  // "getrichang": 0 coins, 1 jewels
    int pendingRewardValue = 0;
    void setSccucessItemData(int kind, int value);
    int lastBossRewardType = 0;  // "boss_gold": 0 normal boxes, 1 epic boxes, 2 coins, 3 jewels
    int lastBossRewardAmount = 0;
    int pvpPlace = 0;       // "pvp_xiang1": 1 to 6
    int pvpDataRow = 0;     // "pvpdate"
    int shopItemIndex = 0;  // "buyitem": a prop, or a plane + 4
    RefPtr<Node> shopItemIcon;

    // --- the hangar
    int hangarPlaneId = 0;  // the plane, wingman or material that is chosen
    bool hangarJumpPending = false;
    int hangarJumpPlaneId = 0;

    // --- what waits for the title, the main menu or the level map; whoever acts on it clears it
    bool returnToEvents = false;
    bool showcaseOfferPending = false;  // the trial flight is over
    bool newbieOfferPending = true;     // once in a run
    bool videoOfferPending = false;     // after a third long battle
    bool skipSignInPopup = false;       // the sign-in does not open by itself
    bool signInCheckSoon = false;       // it need not wait for stars to fly

    // --- red points
    bool shopRedPoint = false;
    int shopRedPointCount = 0;
    bool levelMapRedPoint = false;
    int levelMapRedPointCount = 0;
    bool lotteryUnvisited = true;
    bool settingsUnvisited = true;

    // --- the shop and its offers
    std::function<void(int bill)> payResultCallback;  // of the form that sells something now
    bool shopJewelShortFlag = false;                  // the shop knows where jewels are
    bool legendPackTimerOn = false;
    bool valuePackFromMap = false;       // no shop follows the pack
    bool lotteryFromLevelStart = false;  // the wheel was opened while choosing a plane

    // --- videos and interstitials
    int pendingVideoKind = 22;                // the one that "loading2" plays; 22 is none
    bool interstitialInsteadOfVideo = false;  // for the same reward
    bool oneInterstitialFlag = true;
    void setIsFullOneAD(bool allowed) { oneInterstitialFlag = allowed; }
    // Marks where an interstitial could come. None does.
    void showOneFullAD() {}

    // --- PVP
    bool pvpVersionCurrent = true;  // or else there is an update to install first
    bool livePvp = false;           // live rooms are open to the player
    bool liveReady = false;         // both players of the room are there
    int robotMatchCount = 0;

    // Puts the side picture behind a node's children.
    void showPadSide(Node* node, bool show);
};

}  // namespace zok
