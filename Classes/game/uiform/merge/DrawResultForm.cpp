#include "game/uiform/merge/DrawResultForm.h"

#include "core/Tools.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/merge/MergeGame.h"
#include "game/uiform/merge/MergeRewards.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleGroup.h"

namespace zok {

namespace {

constexpr const char* kGlitterByRarity[] = {"zhuanlv", "zhuanlan", "zhuanzi"};  // from 1 on
constexpr int kGlitterZ = 100;
// Of the best level's income.
constexpr int kCoinPrizeSeconds = 100;

}  // namespace

void DrawResultForm::initRewardInfo(const std::vector<Card>& cards, lucky::Weights weights,
                                    float glitterDelay) {
    // The price, which the box has taken in memory, is stored in one write with the prizes.
    const KeyValueStore::Hold together;
    Tools::initRandomSeed();
    for (const Card& card : cards) {
        if (!findChildByName(card.holder)) continue;
        const auto slot = lucky::randomInt_To_RewardType(Tools::nextValue(100, 0), weights);
        if (!slot) continue;
        const LuckyReward& prize = the<RDLuckyBoxData>().at(*slot);
        addTo(card.holder, cc::AniPlayer::create(prize.rewardImage));
        creatParticle(card, prize.starType, glitterDelay);
        grant(card, prize);
    }
    wingmen().save(SAVE_WINGMAN_COIN);
}

void DrawResultForm::creatParticle(const Card& card, int rarity, float delay) {
    if (rarity < 1 || rarity > static_cast<int>(std::size(kGlitterByRarity))) return;
    const RefPtr<Node> glitter = the<cc::ExtendParticleDataManager>().createParticleGroupByName(
        kGlitterByRarity[rarity - 1]);
    if (!glitter) return;
    glitter->setPosition({});
    glitter->setVisible(false);
    findChildByName(card.holder)->addChild(glitter.get(), kGlitterZ);
    after(delay, [glitter] { glitter->setVisible(true); });
}

void DrawResultForm::grant(const Card& card, const LuckyReward& prize) {
    const int type = prize.rewardType;
    if (type >= 0 && type < lucky::kSpeedUp) {
        const lucky::WingmanGain gain = lucky::grantWingman(type, prize.rewardNumber);
        show(card.newMark, gain == lucky::WingmanGain::kNew);
        show(card.upgradeMark, gain == lucky::WingmanGain::kCardsForUpgrade);
    } else if (type == lucky::kSpeedUp || type == lucky::kKingBox) {
        sendInTurn(type == lucky::kSpeedUp ? kMergeSpeedVideo : kKingBoxVideo);
    } else if (type == lucky::kCoins) {
        const bign coins = wingmen().getGlod(wingmen().bestAirId()) * kCoinPrizeSeconds;
        setText(card.coins, merge::coinText(coins));
        show(card.coins);
        wingmen().addWingmanCoin(coins);
    }
}

// A second apart, because broadcasts of one name in one frame count as one.
void DrawResultForm::sendInTurn(MovieType kind) {
    const int earlier = sent_[kind]++;
    if (earlier == 0) return merge::sendFreeReward(kind);
    after(static_cast<float>(earlier), [kind] { merge::sendFreeReward(kind); });
}

}  // namespace zok
