/*
 * Shows one plane of the merge shop and sells it for coins or for a video. refresh() derives the
 * level from the row's index, and isPurchasable() and isForVideo() then decide between the lock,
 * the two coin buttons and the video offer. Taps check their conditions again before they buy or
 * start a video, because coins, parking and levels can change after drawing.
 */
#include "game/uiform/merge/airPlaneCell.h"

#include "data/WingmanTables.h"
#include "game/uiform/merge/MergeGame.h"
#include "game/uiform/merge/MergeWords.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr uint8_t kTooDearOpacity = 125;

}  // namespace

airPlaneCell::airPlaneCell() {
    auto* content = forms().createUIControlByName<UIBase*>("zshop", "or1", true);
    if (!content) return;
    setUIElementName("zshop", "");
    addElement(content);
    content->setDesignPosition({});
    setContentSize(content->getContentSize());

    if (UIBase* tooDear = findChildByName("or10")) tooDear->setOpacity(kTooDearOpacity);
    onTapPosted("or9", [this] { buyForCoins(); });
    video_.keepsButtonAtTap = true;
    video_.whenTapped = [this] { askForVideo(); };
    video_.start(this, {"or11", "or16", "or17"},
                 {kMergeShopVideo, "action, video_watchWingmanShop"});
    // Nothing is on offer until refresh() has given the row its plane.
    video_.withdraw();
    // The coins come and go. A video that is on offer meanwhile stays as it is.
    onRefresh([this] { showPrice(); });
}

bool airPlaneCell::isPurchasable() const {
    return level_ <= wingmen().getShopCanBuyAirplaneID();
}

bool airPlaneCell::isForVideo() const {
    const WingmanManager& record = wingmen();
    // Only one level at a time can be had for a video, the one that ADBuyAirID() names for the
    // best plane so far.
    return isPurchasable() && record.isCanWatchAD() &&
           level_ == record.ADBuyAirID(record.bestAirId());
}

void airPlaneCell::refresh(int index, const ZhuanQ& plane) {
    level_ = index + 1;
    setText("tb1", plane.name);

    const bool isReached = level_ <= wingmen().bestAirId();
    show("or2", isReached);
    show("or15", !isReached);
    isReached ? showPicture("or2", reachedPicture_, plane.img)
              : showPicture("or15", darkPicture_, plane.img1);

    setBar("or3", static_cast<float>(plane.speed));
    setBar("or4", static_cast<float>(plane.income));
    for (const char* bar : {"or3", "or4"}) show(bar, isPurchasable());
    for (const char* locked : {"or13", "or14"}) show(locked, !isPurchasable());
    ButtonShow();
}

void airPlaneCell::showPicture(const std::string& holder, cc::AniPlayer*& player,
                               const cc::AnimationID& id) {
    // A row that is filled again keeps its player and only changes the animation, so pictures do
    // not pile up in the holder.
    if (player) return player->resetAnimation(id);
    if (!findChildByName(holder)) return;
    player = cc::AniPlayer::create(id);
    addTo(holder, player);
}

void airPlaneCell::ButtonShow() {
    show("or12", !isPurchasable());
    refreshButton();
}

void airPlaneCell::refreshButton() {
    isForVideo() ? video_.renew() : video_.withdraw();
    showPrice();
}

void airPlaneCell::showPrice() {
    const bign price = wingmen().bugGoldPriceAdd(level_);
    // At most one of the two coin buttons shows, and neither does while the level is locked or
    // offered for a video.
    const bool hasPrice = isPurchasable() && !isForVideo();
    show("or9", hasPrice && merge::canAfford(price));
    show("or10", hasPrice && !merge::canAfford(price));
    for (const char* label : {"tb4", "tb6"}) setText(label, merge::coinText(price));
}

void airPlaneCell::buyForCoins() {
    if (!isPurchasable() || !merge::buyPlane(level_)) return;
    // The purchase has changed the coins, so the same plane may now be too dear.
    showPrice();
    broadcastPosted("buyairCallBack");
}

void airPlaneCell::askForVideo() {
    // Without room the video is not even started, as the plane could not be parked.
    if (!merge::checkRoom()) return;
    ZokSDK::trackEvent("merge_shop_flyship_adc", "");
    video_.take();
}

}  // namespace zok
