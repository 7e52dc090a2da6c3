// The shop's normal and epic boxes, and its red point.

#include "core/Tools.h"
#include "data/RDShopBoxRewardData.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/store/FormNewGetItems.h"
#include "game/uiform/store/FormShop.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UIListView.h"

namespace zok {

namespace {

// How many prizes a box gives, and its price in jewels when the player owns none.
struct BoxKind {
    int prizes;
    int jewels;
};

constexpr BoxKind kNormalBox{1, 10};
constexpr BoxKind kEpicBox{3, 20};
// 24 hours of 3600 seconds.
constexpr int kSecondsToFreeBox = 86400;

void open(const BoxKind& box) {
    FormShop::popShowGoodsForm(box.prizes);
    player().setOpenBoxCount(1);
}

void buy(const BoxKind& box) {
    if (money().decideJewel(box.jewels, false)) {
        money().plusJewel(-box.jewels);
        open(box);
    } else if (!forms().isPopUpFormExit("morestar")) {
        player().shopJewelShortFlag = true;
        popUp("morestar");
    }
}

}  // namespace

void FormShop::popShowGoodsForm(int count) {
    std::vector<FormNewGetItems::ShowGoodsData> goods;
    // Each prize drawn becomes one entry of the form, so an epic box asks for three.
    for (const ShopBoxReward& prize : the<RDShopBoxRewardData>().getDatasByRandom(count)) {
        goods.push_back({prize.prizeGoods, prize.prizeAmount});
    }
    FormNewGetItems::popUpWith(goods);
}

void FormShop::insertBox(int index) {
    boxes_ = createSection("or82");
    // boxes_ stays null if the section cannot be made. Nothing below is then registered, and
    // updateFreeBoxTime returns early.
    if (!boxes_) return;
    list_->insertCustomItem(boxes_, index);
    for (const char* name : {"or84", "or85"}) {
        if (UIBase* button = boxes_->findChildByName(name)) button->setSwallowTouches(false);
    }
    boxes_->onTap("or84", [this] {
        takeNormalBox();
        // The form is looked up after the box is taken, because taking it is what opens the form.
        taps_.beginAfter(forms().findPopUp("get_ban"));
    });
    boxes_->onTap("or85", [this] {
        takeEpicBox();
        taps_.beginAfter(forms().findPopUp("get_ban"));
    });

    const auto showBoth = [this] {
        showNormalBox();
        showEpicBox();
    };
    // Sets the two states before a tap can read them. Later refreshes run the same function.
    showBoth();
    onRefresh(showBoth);
    VideoOffer::onReward(this, kFreeBoxVideo, [this] {
        // Granting is left to a task of its own, while the question of which shop is in front is
        // settled at the moment of the reward.
        if (isInFront()) postTask([this] { grantFreeBox(); });
    });
    schedule(
        "free box", [this](float) { updateFreeBoxTime(); }, 1);
}

void FormShop::showNormalBox() {
    const int owned = player().normalBoxCount();
    // The value is the time passed, as the comparison shows: from 86400 seconds on a box is free.
    // That goes before owned boxes, so a player with two is offered the video first and keeps
    // both.
    if (player().getNormalBoxRemianTime() >= kSecondsToFreeBox) {
        normalBoxState_ = kFreeForVideo;
    } else {
        normalBoxState_ = owned > 0 ? kOwned : kForJewels;
    }
    boxes_->show("or90", normalBoxState_ == kFreeForVideo);
    boxes_->show("or92", normalBoxState_ == kOwned);
    boxes_->show("or94", normalBoxState_ == kForJewels);
    // The texts below state the number owned and are set only in that state.
    if (normalBoxState_ != kOwned) return;
    boxes_->setText("tb90", Tools::fraction(1, owned));
    boxes_->setText("tb113", owned);
}

void FormShop::showEpicBox() {
    const int owned = player().epicBoxCount();
    // There is no free epic box, so its state is never kFreeForVideo.
    epicBoxState_ = owned > 0 ? kOwned : kForJewels;
    boxes_->show("or96", epicBoxState_ == kOwned);
    boxes_->show("or98", epicBoxState_ == kForJewels);
    if (epicBoxState_ == kOwned) boxes_->setText("tb92", Tools::fraction(1, owned));
}

void FormShop::takeNormalBox() {
    // Only the purchase with jewels has to pass this check. Owned boxes and the video go on
    // directly.
    if (normalBoxState_ == kForJewels && !taps_.mayGoOnWith(kForJewels)) return;
    if (normalBoxState_ == kFreeForVideo) {
        return VideoOffer::play({kFreeBoxVideo, "action, video_rarechest"});
    }
    // A named local that lives until the method returns, so it spans both the grant and the change
    // of the count. The way to the video has left before, as nothing is granted there yet.
    const KeyValueStore::Hold together;
    if (normalBoxState_ == kForJewels) return buy(kNormalBox);
    open(kNormalBox);
    player().setNormalBoxCount(-1);
    // Runs last, so that the state for the next tap follows from the new count.
    showNormalBox();
}

void FormShop::takeEpicBox() {
    if (epicBoxState_ == kForJewels && !taps_.mayGoOnWith(kForJewels)) return;
    const KeyValueStore::Hold together;
    if (epicBoxState_ == kForJewels) return buy(kEpicBox);
    open(kEpicBox);
    player().setEpicBoxCount(-1);
    showEpicBox();
}

void FormShop::grantFreeBox() {
    const KeyValueStore::Hold together;
    player().setWatchADCount(1);
    open(kNormalBox);
    // Must precede showNormalBox. With the old time the state would still be kFreeForVideo, and
    // the next tap would offer another video.
    player().setNormalBoxTime(engine::Clock::seconds());
    taps_.beginAfter(forms().findPopUp("get_ban"));
    showNormalBox();
    // For the other shop.
    forms().callUIRefreshFunctions(true);
}

void FormShop::updateFreeBoxTime() {
    // buildList calls this even when the boxes' section could not be made.
    if (!boxes_) return;
    const int passed = player().getNormalBoxRemianTime();
    // Never negative: with 86000 seconds passed 400 are left, and from 86400 on it is 0.
    const int left = passed < kSecondsToFreeBox ? kSecondsToFreeBox - passed : 0;
    boxes_->show("tb93", passed <= kSecondsToFreeBox);
    boxes_->setText("tb93", Tools::toTimeHMS(left, kWithHours));
    // Once the day is over this switches the button to the video, even if no other refresh comes.
    if (passed > kSecondsToFreeBox) showNormalBox();

    // The free box counts as one more: two owned and no time left make 3.
    const int toOpen = player().normalBoxCount() + (left == 0);
    boxes_->show("or118", toOpen > 0);
    boxes_->show("tb113", toOpen > 0);
    boxes_->setText("tb113", toOpen);

    // A daily box that is ready adds one, so 3 becomes 4. showDailyBoxes keeps that flag up to
    // date.
    player().shopRedPointCount = toOpen + isDailyBoxReady_;
    player().shopRedPoint = toOpen > 0 || isDailyBoxReady_;
    broadcastPosted("interfaceRedPoint");
}

}  // namespace zok
