/*
 * Displays the chest of the last match and leads out of the battle. The prizes are read from
 * PvpChest::ofLastMatch(), and the last place decides between a layout with three holders and one
 * with two.
 */
#include "game/uiform/ranked/FormOpenPvpBoxUI.h"

#include <algorithm>

#include "core/gameStateM.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/ranked/PvpChest.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr int kLastPlaceWithThreePrizes = 2;
constexpr int kFirstChest = 35;  // among the result's templates
constexpr int kChests = 4;

}  // namespace

FormOpenPvpBoxUI::FormOpenPvpBoxUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    const PvpChest chest = PvpChest::ofLastMatch();
    showChest();
    // A last place of 2 or less gets the three holders, 3 and beyond the two.
    if (rankedPvp().lastPlace <= kLastPlaceWithThreePrizes) {
        show("or16");
        showPrize(chest.first, "or5", "tb3");
        showPrize(chest.second, "or6", "tb5");
        showPrize(chest.third, "or7", "tb7");
    } else {
        show("or17");
        showPrize(chest.first, "or12", "tb9");
        // With just two holders the third prize goes before the second, which appears only when
        // there is no third.
        showPrize(chest.third ? chest.third : chest.second, "or13", "tb11");
    }

    onTapPosted("or8", [this] {
        // Shut first, so that a second tap cannot start leaving again. The mark set next is what
        // FormPvpUI looks for before it offers the supply pack.
        allowTaps("or8", false);
        lastResult().returnMark = gameStateM::kFromPvpChest;
        player().gameMode = GameData::kPvpMode;
        leaveBattle();
    });
}

void FormOpenPvpBoxUI::showChest() {
    // Place 3 gives or37. Places below 1 use the first chest, or35, and those past 4 the last,
    // or38.
    const int number = kFirstChest + std::clamp(player().pvpPlace, 1, kChests) - 1;
    auto* chest =
        forms().createUIControlByName<UIBase*>("pvp_end", cc::controlName("or", number), true);
    if (!chest) return;
    chest->setPosition(0, 0);
    addTo("or3", chest);
}

void FormOpenPvpBoxUI::showPrize(const pvpRewardType* prize, const char* holderName,
                                 const char* label) {
    // Without a prize or its icon the label is left alone too, so no amount is set beside an empty
    // holder.
    cc::AniPlayer* icon = prize ? cc::AniPlayer::create(prize->typePicture) : nullptr;
    if (!icon) return;
    addTo(holderName, icon);
    setText(label, prize->typeAmount);
}

}  // namespace zok
