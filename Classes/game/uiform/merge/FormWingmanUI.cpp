/*
 * Runs the merge game's main form: it turns taps and refreshes into calls on the merge rules, then
 * brings the track, the parking slots and the labels into line with the record. The rules and
 * wingmen() hold the state, while track_ and parking_ show it. Actions that change which planes
 * fly first call track_.payRests(), then change the record, then update the views. Opening pays
 * the time away before the planes are relaunched, and leaving settles the track before the record
 * is saved.
 */
#include "game/uiform/merge/FormWingmanUI.h"

#include "core/SoundManager.h"
#include "core/Tools.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Transforms.h"
#include "engine/draw/Sprite.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/merge/FormWmLuckyBxoUI.h"
#include "game/uiform/merge/MergeWords.h"
#include "player/WingmanManager.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleGroup.h"

namespace zok {

namespace {

constexpr int kLeavingAction = 127;
constexpr float kGiftSeconds = 30;
constexpr float kRelaunchSeconds = 0.1f;
// The income of a longer absence gets a pop-up.
constexpr int kShortAbsenceSeconds = 120;
constexpr int kFirstLevelWithBadge = 8;

}  // namespace

// The labels are filled by initUI() after initGame(), so the running count and the income already
// include the relaunched planes.
FormWingmanUI::FormWingmanUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    if (wingmen().isSpeeding()) SoundManager::playMusic(SoundManager::kDoubleSpeedMusic);
    // First: it goes by the planes that were flying, and these take off anew.
    offlineCoin();
    initGame();
    dropGift();
    showUFO();
    parking_.initParking();
    initRewardCallBack();
    showTime();
    initUI();
    scheduleUpdate();

    onTap("or12", [this] { quickMerge(); });
    onTap("or10", [this] { pressTakeOff(); });
    onTap("or20", [this] { quickBuy(); });
    onTap("or14", [this] { leave(); });
    onBackKey([this] { leaveByBackKey(); });

    // The shop sends this after granting a plane for a video. The balance and the quick-buy price
    // are read anew.
    onRefresh("buyairCallBack", [this] {
        updateGoldLabel();
        refreshQuickBuyCoin();
    });
    onRefresh("zhuanqRecycle", [this] { postTask([this] { recycle(); }); });
    onRefresh("OfflineReward", [this] { postTask([this] { showCoinGain(); }); });
    // The refresh without a name is the general one, which the lucky box also triggers when a draw
    // has been shown.
    onRefresh([this] {
        updateGoldLabel();
        showRedPoint();
    });
}

FormWingmanUI::~FormWingmanUI() {
    broadcastPosted("UpdateWingManUI");
}

void FormWingmanUI::update(float) {
    WingmanManager& record = wingmen();
    // The shop sets isCanWatchAD() from wmShopAD() just while it is open. Testing both lets the
    // badge appear before the shop has been visited.
    show("or37", record.bestAirId() >= kFirstLevelWithBadge &&
                     (record.wmShopAD() || record.isCanWatchAD()));
    parking_.update();
    show("or45", merge::isCanTakeOff());
}

// --- coming and going

void FormWingmanUI::offlineCoin() {
    // The time away is paid in any case; its length decides just about the pop-up. 120 seconds
    // stay silent, 121 open it.
    if (merge::payTimeAway() > kShortAbsenceSeconds) mapNews().openOver(getFormName(), "offline");
}

// For the record all of them fly at once, so that leaving now costs no flight.
void FormWingmanUI::initGame() {
    float delay = 0;
    // Take-offs are spread out for the eye: the first plane starts after 0.1 seconds, the second
    // after 0.2. By its turn a plane may have been merged or sold, which showTakeOff() checks.
    for (const int slot : merge::relaunch()) {
        after(delay += kRelaunchSeconds, [this, slot] { showTakeOff(slot); });
    }
    offerSpeedUp();
}

void FormWingmanUI::initUI() {
    updateGoldLabel();
    updateGoldSpeedLabel();
    refreshQuickBuyShowAirPlane();
    refreshQuickBuyCoin();
    refreshRuningLabel();
    showRedPoint();
}

void FormWingmanUI::leave() {
    SoundManager::playMusic(SoundManager::kTitleMusic);
    // The hold lasts to the end of the function and so spans both the settling and the save.
    // settle() has to come first, or the save would miss what it adds.
    const KeyValueStore::Hold together;
    track_.settle();
    wingmen().save(SAVE_PARKING_ALL);
}

void FormWingmanUI::leaveByBackKey() {
    // The back key is ignored during a tutorial, so that the player can't walk out of its steps.
    if (tutorials().isRunning()) return;
    leave();
    runGameAction(kLeavingAction);
    // Closing is posted, so it happens after this key handler has returned.
    postTask([this] { closeWithOutAction(); });
}

// --- planes

void FormWingmanUI::quickMerge() {
    const std::optional<merge::Pair> pair = merge::findPair();
    // Without a pair the notice depends on the reason: two planes of the top level can't be merged
    // further, otherwise there are no two alike.
    if (!pair) return merge::showNotice(merge::hasTwoOfTopLevel() ? "max_zquan" : "no_two");

    SoundManager::playSound(SoundManager::kMerge);
    // This comes before join(), which changes the planes that the track's payments rest on.
    track_.payRests();
    const bool isNewLevel = merge::join(*pair);
    // Either plane of the pair may have been flying, so both slots are taken off the track before
    // the parking shows the merge.
    track_.land(pair->kept);
    track_.land(pair->freed);
    parking_.showMerge(*pair);
    refreshRuningLabel();
    updateGoldSpeedLabel();
    // The rest matters just for a level reached for the first time: it can change which plane
    // quick buy offers and at what price, and it is presented in a pop-up.
    if (!isNewLevel) return;
    refreshQuickBuyCoin();
    refreshQuickBuyShowAirPlane();
    popUp("zjiesuo");
}

void FormWingmanUI::quickBuy() {
    // A purchase changes the price of the next plane of that level, so the price is read again. A
    // refused one changes nothing here.
    if (merge::buyPlane(wingmen().quickBuyAirID())) refreshQuickBuyCoin();
}

void FormWingmanUI::recycle() {
    track_.payRests();
    // sellLowest() names the slot it emptied, or nothing if it sold no plane. The slot and the
    // track are touched just in the first case.
    if (const std::optional<int> slot = merge::sellLowest()) {
        parking_.showSold(*slot);
        track_.land(*slot);
        refreshRuningLabel();
    }
    updateGoldSpeedLabel();
    SoundManager::playSound(SoundManager::kMerge);
}

void FormWingmanUI::pressTakeOff() {
    if (merge::isTrackFull()) return merge::showNotice("no10");
    // With nothing to send up the press is dropped silently; a full track, tested first, gets a
    // notice.
    if (!merge::isCanTakeOff()) return;

    // Swaps the pressed and the normal picture of the button. The pressed one stays for half a
    // second, whatever takeOff() does.
    const auto showPressed = [this](bool pressed) {
        show("or30", pressed);
        show("or32", !pressed);
    };
    showPressed(true);
    after(0.5f, [showPressed] { showPressed(false); });
    takeOff();
}

void FormWingmanUI::takeOff() {
    track_.payRests();
    // The track is tested before launchBest(), so that without a track no plane is marked as
    // flying in the record while none can be shown.
    const std::optional<int> slot = track_.exists() ? merge::launchBest() : std::nullopt;
    if (!slot) return;
    parking_.showFlying(*slot);
    showTakeOff(*slot);
    refreshRuningLabel();
    updateGoldLabel();
    updateGoldSpeedLabel();
}

void FormWingmanUI::showTakeOff(int slot) {
    // It may have landed meanwhile, and started again.
    if (!merge::isFlying(slot) || !track_.exists() || track_.isOut(slot)) return;
    SoundManager::playSound(SoundManager::kTakeOff);
    track_.launch(slot);
}

void FormWingmanUI::dropGift() {
    // Every 30 seconds a gift is parked by the merge rules, as long as the schedule runs.
    schedule(
        "gift", [this](float) { refreshGiftTime(); }, kGiftSeconds);
}

void FormWingmanUI::refreshGiftTime() {
    merge::park(merge::kGift);
}

// --- labels

void FormWingmanUI::updateGoldLabel() {
    // It stands above the lucky box, and would tell what a draw has won.
    const auto* box = forms().getPopUpForm<FormWmLuckyBxoUI*>("liaojichou");
    // The label catches up when the draw ends: the lucky box clears its flag and then calls the
    // general refresh, which leads back here.
    if (box && box->isDrawing()) return;
    setText("tb1", merge::coinText(wingmen().wingmanCoin()));
    if (UIBase* label = findChildByName("tb1")) {
        // The label swells to 1.3 and returns to 1 in 0.2 seconds. The end is an absolute scale,
        // so overlapping pulses still finish at normal size.
        label->runAction(Sequence::create({ScaleTo::create(0.1f, 1.3f), ScaleTo::create(0.1f, 1)}));
    }
}

void FormWingmanUI::updateGoldSpeedLabel() {
    using Texts = cc::MultiLanguageManager;
    const std::string perSecond = the<Texts>().getString("/sec", Texts::kUI, true);
    setText("tb2", merge::coinText(merge::incomePerSecond()) + perSecond);
}

void FormWingmanUI::refreshQuickBuyCoin() {
    setText("tb3", merge::coinText(wingmen().bugGoldPriceAdd(wingmen().quickBuyAirID())));
}

void FormWingmanUI::refreshQuickBuyShowAirPlane() {
    // Without its holder the picture is neither created nor replaced, so quickBuyPicture_ keeps
    // pointing at what is on display.
    if (!findChildByName("or29")) return;
    // The old picture leaves its parent first, or the two would lie on top of each other. The
    // pointer is overwritten right after, because the removed node may be gone.
    if (quickBuyPicture_) quickBuyPicture_->removeFromParent();
    quickBuyPicture_ = createParkedPlane(wingmen().quickBuyAirID());
    if (quickBuyPicture_) quickBuyPicture_->setScale(0.35f);
    addTo("or29", quickBuyPicture_);
}

void FormWingmanUI::refreshRuningLabel() {
    setText("tb5", Tools::fraction(merge::runningAirPlaneCount(), merge::kMostFlying));
}

void FormWingmanUI::showRedPoint() {
    // The mark lights up as soon as either kind of draw is affordable.
    show("or43", merge::canAfford(wingmen().get1DrawPrice()) ||
                     merge::canAfford(wingmen().get10DrawPrice()));
}

void FormWingmanUI::showCoinGain() {
    // Tested before the sound, so that no coins are heard where none can be shown.
    if (!findChildByName("or39")) return;
    SoundManager::playSound(SoundManager::kFallingGold);
    addTo("or39", the<cc::ExtendParticleDataManager>().createParticleGroupByName("goldout", {}));
}

}  // namespace zok
