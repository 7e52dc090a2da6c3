#include "game/uiform/common/Tutorials.h"

#include "engine/base/MainThread.h"
#include "player/GameData.h"

namespace zok {

void showTutorialOnce(int tutorial) {
    if (player().getIsLevelTeached(tutorial)) return;
    showTutorialUntilMarked(tutorial);
    engine::postToMainThread([tutorial] { player().setIsLevelTeached(tutorial); });
}

void showTutorialUntilMarked(int tutorial) {
    if (player().getIsLevelTeached(tutorial)) return;
    tutorials().setTeachEnd();
    engine::postToMainThread([tutorial] { tutorials().runTeachByIndex(tutorial); });
}

}  // namespace zok
