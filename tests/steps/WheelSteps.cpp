// A step for the lucky wheels, whose prizes a script cannot know.

#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"
#include "zokCore/component/UIManager.h"

namespace {

constexpr int kLongestSpin = 600;  // frames, with the video before it

// What the player has of the kind that "getitem" shows.
int countShownKind() {
    const int kind = player().lastBoughtKind;
    if (forms().isPopUpFormExit("luckybox1")) {
        return kind == 0 ? money().getTempCoinNum() : money().getTempJewelNum();
    }
    constexpr int kFirstProp = 14, kProps[] = {0, 1, 4, 3, 2};
    return kind < kFirstProp ? player().planeShipCount(kind - 1)
                             : player().getPropCount(kProps[kind - kFirstProp]);
}

void expectPrize(Script& script) {
    const auto isShown = [] { return forms().isPopUpFormExit("getitem"); };
    if (!runFramesUntil(script, kLongestSpin, isShown)) return script.fail("no prize comes");
    const int shown = player().lastBoughtValue;
    if (shown <= 0 || countShownKind() < shown) return script.fail("the player has no such prize");
    script.runFrames(20);
}

const Steps kSteps{{"expect prize", "", expectPrize}};

}  // namespace
