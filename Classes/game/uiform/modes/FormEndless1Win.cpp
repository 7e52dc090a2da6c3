#include "game/uiform/modes/FormEndless1Win.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "core/SoundManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/modes/EndlessBoxes.h"
#include "game/uiform/modes/Pictures.h"
#include "platform/ADs.h"
#include "player/ECOManager.h"
#include "player/EndlessManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

int FormEndless1Win::getCoinsFor(int waves) {
    constexpr double kFirstWave = 16, kGrowth = 1.04;
    const double coins = kFirstWave * (1 - std::pow(kGrowth, waves)) / (1 - kGrowth);
    return int(std::clamp<double>(coins, 0, INT_MAX));
}

FormEndless1Win::FormEndless1Win(Parameters&& parameters) {
    initWith(std::move(parameters));
    SoundManager::setMusicPause();
    reward_.coins = getCoinsFor(player().curWave);
    showResult();
    awardBox();
    offerCoins();
    the<EndlessManager>().advanceRail();
    onRefresh([this] { showFinished(); });
    player().setGameEndCount(false, 1);
}

FormEndless1Win::~FormEndless1Win() {
    ZokSDK::closeDeliciousIconAd();
}

void FormEndless1Win::showResult() {
    for (const char* control : {"or11", "or4", "tb4", "tb7"}) hide(control);
    setText("tb6", player().curWave);
    setText("tb9", player().highWave());
    setText("tb8", reward_.coins);
    setText("tb12", reward_.coins);
    setText("tb13", reward_.getDoubled());
    player().newStarPending = false;
}

void FormEndless1Win::awardBox() {
    // The first run earns a box, however short it was.
    constexpr int kLeastFirstWaves = 5;
    auto& table = the<RDEndlessBoxData>();
    const bool isFirst = player().isFirstEndLessBox();
    table.addBox(isFirst ? std::max(player().curWave, kLeastFirstWaves) : player().curWave);
    if (isFirst) player().setIsFirstEndLessBox(false);

    const bool isWon = table.pendingBox != EndlessBoxes::kNone;
    const bool hasRoom = player().boxCount < EndlessBoxes::kSlots;
    show("tb19", isWon && !hasRoom);
    show("or20", isWon && hasRoom);
    if (!hasRoom) table.pendingBox = EndlessBoxes::kNone;
    showPicture(this, "or20", table.boxes.at(table.pendingBox).readyPicture);
}

void FormEndless1Win::offerCoins() {
    onTapPosted("or9", [this] { payAndLeave(leaveBattleForMap); });
    onTapPosted("or4", [this] { payAndLeave(leaveBattle); });
    reward_.beforeTip = [] { ADs::closeNativeBanner("native"); };
    reward_.whenDoubled = [this] { payAndLeave(leaveBattleForMap); };
    reward_.offerDouble({"or10", "or16", "or15", "or13"}, "action, video_infinite_2coins_adc");
    reward_.doubleFor(kDoubleCoinVideo);
}

void FormEndless1Win::showFinished() {
    reward_.withdrawDouble();
    hide("or9");
    show("or4");
    if (reward_.isPaid()) setText("tb8", money().lastRewardCoins);
}

void FormEndless1Win::payAndLeave(void (*leave)()) {
    if (isClosing()) return;
    reward_.pay();
    postTask(leave);
    close();
}

}  // namespace zok
