/*
 * Shows the wave and score of a finished match; both buttons lead back to the map.
 */
#include "game/uiform/live/FormPvpEnd.h"

#include "game/uiform/common/SceneChanges.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UIAniBox.h"

namespace zok {

FormPvpEnd::FormPvpEnd(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormPvpEnd::initUI(bool hasWon) {
    auto* crest = findChildByName<cc::UIAniBox*>("or4");
    if (crest && !hasWon) {
        // Only a defeat plays the crest's animation, once, and its end switches the crest to state
        // 1. After a win the crest is left as it is.
        crest->setAnimationIDByEditorAniID(cc::UIAniBox::kFirstAnimation, cc::AniPlayState::Once,
                                           [this](void*) { setState("or4", 1); });
    }
    setText("tb3", player().curWave);
    setText("tb5", player().battleScore);
    for (const char* button : {"bt1", "bt2"}) onTap(button, leaveBattleForMap);
}

}  // namespace zok
