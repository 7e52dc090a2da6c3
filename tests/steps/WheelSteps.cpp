// A step for the lucky wheels, whose prizes a script cannot know.

#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"
#include "zokCore/component/UIManager.h"

namespace {

constexpr int kLongestSpin = 600;  // frames, with the video before it

int countGoods() {
    int count = money().getCoin() + money().getTempCoinNum() + money().getJewel() +
                money().getTempJewelNum();
    for (int prop = 0; prop < 5; ++prop) count += player().getPropCount(prop);
    for (int plane = 0; plane < 14; ++plane) count += player().planeShipCount(plane);
    return count;
}

void expectPrize(Script& script) {
    const auto isShown = [] { return forms().isPopUpFormExit("getitem"); };
    const int before = countGoods();
    const bool hasCome = runFramesUntil(script, kLongestSpin, isShown);
    if (!hasCome || player().lastBoughtValue <= 0) return script.fail("no prize comes");
    expectText(script, std::to_string(countGoods() - before),
               std::to_string(player().lastBoughtValue));
    script.runFrames(20);
}

const Steps kSteps{{"expect prize", "", expectPrize}};

}  // namespace
