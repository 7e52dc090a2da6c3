/*
 * Shows a run that is already recorded, and pays its coins at the way out. The buttons and a
 * successful doubling all end in takeAndLeave(); a refresh means that doubling is over.
 */
#include "game/uiform/modes/FormEndless1Win.h"

#include "core/SoundManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/modes/Pictures.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormEndless1Win::FormEndless1Win(Parameters&& parameters) {
    initWith(std::move(parameters));
    SoundManager::setMusicPause();
    reward_.begin(run_.coins);
    showResult();
    offerCoins();
    onRefresh([this] { showFinished(); });
}

FormEndless1Win::~FormEndless1Win() {
    ZokSDK::closeDeliciousIconAd();
}

void FormEndless1Win::showResult() {
    // "or4" stays hidden until showFinished() puts it in the place of "or9".
    for (const char* control : {"or11", "or4", "tb4", "tb7"}) hide(control);
    setText("tb6", run_.waves);
    setText("tb9", player().highWave());
    setText("tb8", reward_.getCoins());
    setText("tb12", reward_.getCoins());
    setText("tb13", reward_.getDoubled());

    // The box was earned but every slot was taken.
    show("tb19", run_.box != EndlessBoxes::kNone && !run_.hasRoom);
    show("or20", run_.hasRoom);
    showPicture(this, "or20", EndlessBoxes::getBox(run_.box).readyPicture);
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
    // A second tap while the form closes must not take the coins again.
    if (isClosing()) return;
    reward_.take();
    // `leave` is a plain function that holds nothing of this form, so it can run after the form
    // has closed.
    postTask(leave);
    close();
}

}  // namespace zok
