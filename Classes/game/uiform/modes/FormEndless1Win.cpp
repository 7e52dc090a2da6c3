#include "game/uiform/modes/FormEndless1Win.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "core/SoundManager.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/modes/EndlessBoxes.h"
#include "game/uiform/modes/Pictures.h"
#include "platform/ADs.h"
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
    recordRun();
    showResult();
    offerCoins();
    onRefresh([this] { showFinished(); });
}

FormEndless1Win::~FormEndless1Win() {
    ZokSDK::closeDeliciousIconAd();
}

// Whatever the run brings is stored with it.
void FormEndless1Win::recordRun() {
    const KeyValueStore::Hold together;
    reward_.earn(getCoinsFor(player().curWave));
    awardBox();
    the<EndlessManager>().advanceRail();
    player().setGameEndCount(false, 1);
}

void FormEndless1Win::awardBox() {
    // The first run earns a box, however short it was.
    constexpr int kLeastFirstWaves = 5;
    auto& table = the<RDEndlessBoxData>();
    const bool isFirst = player().isFirstEndLessBox();
    table.addBox(isFirst ? std::max(player().curWave, kLeastFirstWaves) : player().curWave);
    if (isFirst) player().setIsFirstEndLessBox(false);

    const EndlessBoxes::BoxType box = std::exchange(table.pendingBox, EndlessBoxes::kNone);
    const bool isWon = box != EndlessBoxes::kNone;
    const bool hasRoom = isWon && EndlessBoxes::place(box);
    show("tb19", isWon && !hasRoom);
    show("or20", hasRoom);
    showPicture(this, "or20", table.boxes.at(box).readyPicture);
}

void FormEndless1Win::showResult() {
    for (const char* control : {"or11", "or4", "tb4", "tb7"}) hide(control);
    setText("tb6", player().curWave);
    setText("tb9", player().highWave());
    setText("tb8", reward_.getCoins());
    setText("tb12", reward_.getCoins());
    setText("tb13", reward_.getDoubled());
}

void FormEndless1Win::offerCoins() {
    onTapPosted("or9", [this] { takeAndLeave(leaveBattleForMap); });
    onTapPosted("or4", [this] { takeAndLeave(leaveBattle); });
    reward_.beforeTip = [] { ADs::closeNativeBanner("native"); };
    reward_.whenDoubled = [this] { takeAndLeave(leaveBattleForMap); };
    reward_.offerDouble({"or10", "or16", "or15", "or13"}, "action, video_infinite_2coins_adc");
    reward_.doubleFor(kDoubleCoinVideo);
}

void FormEndless1Win::showFinished() {
    reward_.withdrawDouble();
    hide("or9");
    show("or4");
    setText("tb8", reward_.getCoins());
}

void FormEndless1Win::takeAndLeave(void (*leave)()) {
    if (isClosing()) return;
    reward_.take();
    postTask(leave);
    close();
}

}  // namespace zok
