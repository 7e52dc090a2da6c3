/*
 * Starts a tutorial unless its mark is set. The running one is ended at once, while the new one is
 * posted, so it begins only after the caller has finished its own work.
 */
#include "game/uiform/common/Tutorials.h"

#include "engine/base/MainThread.h"
#include "player/GameData.h"

namespace zok {

namespace {

void showUnlessSeen(int tutorial, const std::function<void()>& whenSeen) {
    if (player().getIsLevelTeached(tutorial)) return;
    tutorials().setTeachEnd();
    engine::postToMainThread([=] { tutorials().runTeachByIndex(tutorial, whenSeen); });
}

}  // namespace

void showTutorialOnce(int tutorial) {
    showUnlessSeen(tutorial, [tutorial] { player().setIsLevelTeached(tutorial); });
}

void showTutorialUntilMarked(int tutorial) {
    showUnlessSeen(tutorial, nullptr);
}

}  // namespace zok
