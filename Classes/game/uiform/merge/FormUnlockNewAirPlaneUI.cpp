/*
 * Fills the form from the table row of the best level reached. A tap on its button sends
 * "OfflineReward", on which FormWingmanUI plays its coin effect.
 */
#include "game/uiform/merge/FormUnlockNewAirPlaneUI.h"

#include "data/WingmanTables.h"
#include "game/uiform/merge/MergeGame.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

FormUnlockNewAirPlaneUI::FormUnlockNewAirPlaneUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    // Levels count from 1 and rows from 0, so level 5 reads row 4.
    const ZhuanQ& plane = the<RDZhuanQData>().at(wingmen().bestAirId() - 1);
    setText("tb1", plane.name);
    addTo("or2", cc::AniPlayer::create(plane.img));
    setBar("or5", static_cast<float>(plane.speed));
    setBar("or6", static_cast<float>(plane.income));
    setText("tb4", merge::coinText(wingmen().getUnlcokCoin()));
    onTap("or11", [] { broadcastPosted("OfflineReward"); });
    // The empty handler makes the back key do nothing here.
    onBackKey([] {});
}

}  // namespace zok
