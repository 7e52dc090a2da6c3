/*
 * Shows one battle pass level with two rewards and hands them out. The constructor sets the fixed
 * parts once, while initState() draws what depends on progress and can be called again. claim()
 * marks the reward, grants the goods and opens the window with the gains. It does not redraw the
 * row itself but broadcasts kClaimed for that.
 */
#include "game/uiform/modes/BattlePassItem.h"

#include "data/RDBattlePassData.h"
#include "data/RDEmojiData.h"
#include "data/RDEndlessBoxData.h"
#include "data/RDGoodsData.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/modes/Pictures.h"
#include "game/uiform/store/FormNewGetItems.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// Its second reward shows the very emoji that it gives.
constexpr int kEmojiLevel = 2;
constexpr float kEmojiScale = 0.7f;

}  // namespace

BattlePassItem::BattlePassItem(int level)
    : level_(level), row_(copyTemplate("battlepass", "or13")) {
    if (!row_) return;
    initUI();
    initState();
    initListenter();
}

void BattlePassItem::initUI() {
    addChild(row_);
    setContentSize(row_->getContentSize());
    row_->runEnterAction();

    const BattlePassLevel& data = the<RDBattlePassData>().at(level_);
    row_->setText("tb4", data.reward1Amount);
    row_->setText("tb7", data.reward2Amount);
    showPicture(row_, "or9", data.reward1Picture);
    // The emoji level gets its picture in initState(), since that one changes.
    if (level_ != kEmojiLevel) showPicture(row_, "or12", data.reward2Picture);
}

void BattlePassItem::initState() {
    // The method is public, so it can be called on an item whose layout was missing.
    if (!row_) return;
    row_->setText("tb5", level_ + 1);
    row_->show("or17", !isReached());
    row_->show("or34", !isReached());
    row_->show("or35", canClaim(kFirst));
    row_->show("secondHighlight", canClaim(kSecond));
    row_->allowTaps("or9", canClaim(kFirst));
    row_->allowTaps("or12", canClaim(kSecond));
    // Reached but not claimable can only mean already claimed.
    row_->show("or10", isReached() && !canClaim(kFirst));
    row_->show("or30", isReached() && !canClaim(kSecond));
    // A new season has another one.
    if (level_ == kEmojiLevel) showPicture(row_, "or12", getSecondPicture(), kEmojiScale);
}

void BattlePassItem::initListenter() {
    row_->onTap("or9", [this] { claim(kFirst); });
    row_->onTap("or12", [this] { claim(kSecond); });
}

bool BattlePassItem::isReached() const {
    // The player's level is a count of reached levels: at 3, the items 0, 1 and 2 are open.
    return level_ < player().battlePassLevel();
}

bool BattlePassItem::canClaim(Column column) const {
    // Both columns share one list of marks, two numbers a level: level 2 has number 4 for the
    // first reward and 5 for the second.
    return isReached() && !player().getBattlePassComplete(getRewardNumber(column));
}

std::vector<int> BattlePassItem::getSecondPicture() const {
    if (level_ == kEmojiLevel) {
        const auto& emojis = the<RDEmojiData>();
        const bool isClaimed = player().getBattlePassComplete(getRewardNumber(kSecond));
        // Before the claim this is the next emoji to unlock. Afterwards that id may point to
        // another one, so the emoji remembered by claim() is shown instead. If neither is found,
        // the picture from the table serves.
        const Emoji* emoji =
            emojis.find(isClaimed ? player().lastEmojiIndex() : emojis.getUnlcokEmojiId());
        if (emoji) return emoji->emojiPicture;
    }
    return the<RDBattlePassData>().at(level_).reward2Picture;
}

void BattlePassItem::claim(Column column) {
    if (!canClaim(column)) return;
    ZokSDK::trackEvent("BP_reward_collected", "action, reward_" + std::to_string(level_));

    const BattlePassLevel& data = the<RDBattlePassData>().at(level_);
    const int goods = column == kFirst ? data.reward1Goods : data.reward2Goods;
    const int amount = column == kFirst ? data.reward1Amount : data.reward2Amount;
    // A copy, so the icon set below does not change the goods table.
    GoodsRecord shown = the<RDGoodsData>().getGoodsDataById(goods);

    const KeyValueStore::Hold together;
    if (column == kSecond) {
        // Both before the grant, which opens the emoji.
        shown.iconAniId = getSecondPicture();
        const int emoji = the<RDEmojiData>().getUnlcokEmojiId();
        if (goods == kEmojiGoods && emoji >= 0) player().setLastEmojiIndex(emoji);
    }
    // This has to follow getSecondPicture(), which uses the mark to choose between the next emoji
    // and the last one.
    player().setBattlePassComplete(getRewardNumber(column));
    the<RDEndlessBoxData>().setGoodsCount(goods, amount);
    broadcastPosted(kClaimed);
    FormNewGetItems::popUpWith({{shown, amount}});
}

}  // namespace zok
