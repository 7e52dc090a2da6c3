/*
 * Picks the icon by the type of the last boss reward and writes its amount.
 */
#include "game/uiform/modes/FormGetBossRewardUI.h"

#include "player/GameData.h"

namespace zok {

FormGetBossRewardUI::FormGetBossRewardUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIStatus();
}

void FormGetBossRewardUI::initUIStatus() {
    constexpr const char* kIconsByType[] = {"or6", "or8", "or5", "or7"};
    // As size_t a negative type becomes huge, so the one check below turns it away too.
    const auto type = size_t(player().lastBossRewardType);
    if (type >= std::size(kIconsByType)) return;
    show(kIconsByType[type]);
    setText("tb2", player().lastBossRewardAmount);
}

}  // namespace zok
