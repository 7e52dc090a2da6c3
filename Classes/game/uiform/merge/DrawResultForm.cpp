/*
 * Turns the prizes of a finished lucky draw into what the result cards show. initRewardInfo()
 * takes the waiting prizes from lucky::takePrizes(), pairs them with the cards by index, and gives
 * each pair a picture, a glitter and its marks or coin text. Speed-ups and king boxes leave the
 * card's labels alone and go out as named refreshes, which FormWingmanUI answers with its own
 * effects. The form's own state is the count of refreshes sent under each name.
 */
#include "game/uiform/merge/DrawResultForm.h"

#include <algorithm>

#include "game/uiform/merge/MergeGame.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleGroup.h"

namespace zok {

namespace {

constexpr const char* kGlitterByRarity[] = {"zhuanlv", "zhuanlan", "zhuanzi"};  // from 1 on
constexpr int kGlitterZ = 100;

}  // namespace

void DrawResultForm::initRewardInfo(const std::vector<Card>& cards, float glitterDelay) {
    // The number of cards decides the kind of draw: one card asks for a single draw, ten for a
    // ten-draw.
    const auto draws = cards.size() > 1 ? lucky::Draws::kTen : lucky::Draws::kOne;
    const std::vector<lucky::Prize> prizes = lucky::takePrizes(draws);
    for (size_t i = 0; i < std::min(cards.size(), prizes.size()); ++i) {
        const LuckyReward* reward = prizes[i].reward;
        // A roll that hit no slot has a null reward, so its card stays as it is. The holder is
        // checked here because creatParticle() uses it unchecked.
        if (!reward || !findChildByName(cards[i].holder)) continue;
        addTo(cards[i].holder, cc::AniPlayer::create(reward->rewardImage));
        creatParticle(cards[i], reward->starType, glitterDelay);
        showPrize(cards[i], prizes[i]);
    }
}

void DrawResultForm::creatParticle(const Card& card, int rarity, float delay) {
    if (rarity < 1 || rarity > static_cast<int>(std::size(kGlitterByRarity))) return;
    // Rarity 1 takes entry 0. The glitter is added hidden, and the delayed call holds its own
    // reference to it.
    const RefPtr<Node> glitter = the<cc::ExtendParticleDataManager>().createParticleGroupByName(
        kGlitterByRarity[rarity - 1]);
    if (!glitter) return;
    glitter->setPosition({});
    glitter->setVisible(false);
    findChildByName(card.holder)->addChild(glitter.get(), kGlitterZ);
    after(delay, [glitter] { glitter->setVisible(true); });
}

void DrawResultForm::showPrize(const Card& card, const lucky::Prize& prize) {
    switch (prize.reward->rewardType) {
        case lucky::kSpeedUp:
            return sendInTurn(lucky::kDrawnSpeedUp);
        case lucky::kKingBox:
            return sendInTurn(lucky::kDrawnKingBox);
        case lucky::kCoins:
            setText(card.coins, merge::coinText(prize.coins));
            return show(card.coins);
        case lucky::kNothing:
            return;
    }
    // Other reward types are wingmen. Both marks are set either way, so plain cards show neither.
    show(card.newMark, prize.gain == lucky::WingmanGain::kNew);
    show(card.upgradeMark, prize.gain == lucky::WingmanGain::kCardsForUpgrade);
}

// A second apart, because refreshes of one name in one frame count as one.
void DrawResultForm::sendInTurn(const std::string& refresh) {
    // The first refresh of a name leaves at once, the second after 1 second, the third after 2.
    const int earlier = sent_[refresh]++;
    if (earlier == 0) return broadcastPosted(refresh);
    after(static_cast<float>(earlier), [refresh] { broadcastPosted(refresh); });
}

}  // namespace zok
