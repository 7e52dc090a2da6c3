/*
 * Draws one path on the map; a new index picks the action again from the progress, if the
 * animation could be made.
 */
#include "game/uiform/map/LineItem.h"

#include <algorithm>

#include "game/uiform/map/MapProgress.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

LineItem::LineItem(int index, const std::string& animation, int baseAction)
    : baseAction_(baseAction) {
    if (auto* line = cc::AniPlayer::create(animation, baseAction)) {
        player_ = line->getInnerPlayer();
        addChild(line);
    }
    setLineIndex(index);
}

void LineItem::setLineIndex(int index) {
    index_ = index;
    fillLineInfo();
}

void LineItem::fillLineInfo() {
    setVisible(index_ < kLastLevel);
    if (!player_) return;

    const int progress = progressLevel();
    // With progress 5, path 4 is current, 1 to 3 are passed and 5 is locked. Once progress exceeds
    // the last level, none is current and those that show are passed.
    const bool isCurrent = progress <= kLastLevel && index_ == progress - 1;
    const bool isPassed = index_ < std::min(progress, kLastLevel);
    player_->setActionID(baseAction_ + (isCurrent ? 1 : isPassed ? 2 : 0), true);
    player_->setPlayState(isCurrent ? cc::AniPlayState::Loop : cc::AniPlayState::Once, true);
}

}  // namespace zok
