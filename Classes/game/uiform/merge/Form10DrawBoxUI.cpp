/*
 * Shows a ten-draw by naming the controls of ten cards and handing them to DrawResultForm.
 */
#include "game/uiform/merge/Form10DrawBoxUI.h"

namespace zok {

Form10DrawBoxUI::Form10DrawBoxUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    std::vector<Card> cards;
    for (int card = 0; card < 10; ++card) {
        // Card 0 gets or13, or44, or24 and or34, card 9 gets or22, or53, or33 and or43, so the
        // four ranges don't overlap.
        const auto name = [card](int first) { return cc::controlName("or", first + card); };
        cards.push_back({name(13), name(44), name(24), name(34)});
    }
    initRewardInfo(cards, 2.3f);
    initUIInfo();
}

void Form10DrawBoxUI::initUIInfo() {
    onTap("or2", [this] {
        close();
        broadcastPosted("LuckyBoxSpine");
    });
}

}  // namespace zok
