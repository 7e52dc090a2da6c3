/*
 * Offers what can be done with one box. Each create method is for one state of the slot: it first
 * calls showBox(), which keeps the slot and type that the buttons use later, and then adds the
 * parts for that state. Changes of the slot go through the FormEvents page, which is looked up at
 * the tap; only the video's saving goes straight to `EndlessBoxes`.
 */
#include "game/uiform/modes/FormEndlessBoxOpenInfo.h"

#include <algorithm>

#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/modes/FormEvents.h"
#include "game/uiform/modes/Pictures.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr const char* kUpperArea = "or47";
constexpr const char* kLowerArea = "or48";
// The number of slot 0's mark; slot 2 has 79.
constexpr int kFirstSlotMark = 77;

}  // namespace

FormEndlessBoxOpenInfo::FormEndlessBoxOpenInfo(Parameters&& parameters) {
    initWith(std::move(parameters));
    money().settleAllTemp();
    onTap("or85", [this] { close(); });
    closeOnBackKey();
}

void FormEndlessBoxOpenInfo::createOpenBox(int slot, const BoxType& type) {
    showBox(slot, type);
    UIBase* part = addPart(kUpperArea, "or51");
    if (!part) return;
    part->setText("tb31", EndlessBoxes::getHoursText(EndlessBoxes::getBox(type).unlockMinutes));
    part->onTap("or49", [this] { startUnlocking(); });
    offerAtFullPrice(part, "or50", "tb34");
}

void FormEndlessBoxOpenInfo::createLineUpBox(int slot, const BoxType& type, bool queued) {
    showBox(slot, type);
    if (UIBase* part = addPart(kUpperArea, "or59")) offerAtFullPrice(part, "or61", "tb38");
    if (UIBase* part = addPart(kLowerArea, "or64")) {
        // A box that is queued already cannot be queued again, but can still be bought.
        part->show("or65", !queued);
        part->onTap("or65", [this] { queue(); });
    }
}

void FormEndlessBoxOpenInfo::createUnlockBox(int slot, const BoxType& type) {
    showBox(slot, type);
    clock_ = addPart(kUpperArea, "or67");
    offers_ = addPart(kLowerArea, "or71");
    if (!offers_) return;
    // Only now, as it fills both parts.
    refreshUnlockBoxTime(EndlessBoxes::getSecondsLeft());

    const bool isFree = player().isFreeOpenEndlessBox();
    // A free opening shows "tb48" in place of the price and what goes with it.
    offers_->show("tb48", isFree);
    offers_->show("tb47", !isFree);
    offers_->show("or75", !isFree);
    offers_->onTap("or74", [this] { openUnlocking(); });

    offers_->show("or72", ZokSDK::isNetworkConnected());
    offers_->onTap("or72", [] {
        VideoOffer::play({kBoxSpeedVideo, "action, video_infinite_chest_adc"});
    });
    // speedUp() closes this form, so it is posted and does not run inside the reward callback.
    VideoOffer::onReward(this, kBoxSpeedVideo, [this] { postTask([this] { speedUp(); }); });
}

void FormEndlessBoxOpenInfo::refreshUnlockBoxTime(double seconds) {
    if (!clock_ || !offers_) return;
    // Kept for the buttons, so that the price charged matches the one last shown. The -1 of a
    // finished countdown becomes 0.
    secondsLeft_ = std::max(seconds, 0.0);
    clock_->setText("tb42", EndlessBoxes::getClockText(secondsLeft_));
    offers_->setText("tb47", EndlessBoxes::getPrice(secondsLeft_));
}

void FormEndlessBoxOpenInfo::showBox(int slot, BoxType type) {
    slot_ = slot;
    type_ = type;
    const EndlessBox& box = EndlessBoxes::getBox(type);
    show(cc::controlName("or", kFirstSlotMark + slot));
    setText("tb29", box.boxName);
    showPicture(this, "or46", box.lockedPicture);
}

cc::UIBase* FormEndlessBoxOpenInfo::addPart(const char* area, const char* name) {
    UIBase* part = findChildByName(area) ? copyTemplate(getFormName(), name) : nullptr;
    addTo(area, part);
    return part;
}

void FormEndlessBoxOpenInfo::offerAtFullPrice(UIBase* part, const char* button,
                                              const char* priceLabel) {
    // The whole unlocking time counts, as nothing has passed yet: 180 minutes cost 12 jewels. The
    // tap charges this same number.
    const int price = EndlessBoxes::getPrice(60.0 * EndlessBoxes::getBox(type_).unlockMinutes);
    part->setText(priceLabel, price);
    part->onTap(button, [this, price] { openForJewels(price); });
}

// --- what the buttons do

void FormEndlessBoxOpenInfo::startUnlocking() {
    if (FormEvents* page = FormEvents::find()) page->countDownBox(slot_, type_);
    close();
}

void FormEndlessBoxOpenInfo::queue() {
    if (FormEvents* page = FormEvents::find()) page->inLineLogic(slot_, type_);
    close();
}

void FormEndlessBoxOpenInfo::openForJewels(int price) {
    FormEvents* page = FormEvents::find();
    // The page is checked before the money, since without it nobody could open the box that was
    // paid for. If the jewels do not suffice, the form stays open.
    if (!page || !money().decideJewel(price, true)) return;
    close();
    // Payment and box are stored together.
    const KeyValueStore::Hold together;
    money().plusJewel(-price);
    page->directOpenBox(slot_, type_);
}

// Pays by the time left: 1000 seconds are two begun quarters, so 2 jewels. A free opening skips
// the price and is used up in the same write that empties the slot.
void FormEndlessBoxOpenInfo::openUnlocking() {
    if (!player().isFreeOpenEndlessBox())
        return openForJewels(EndlessBoxes::getPrice(secondsLeft_));

    FormEvents* page = FormEvents::find();
    if (!page) return;
    close();
    const KeyValueStore::Hold together;
    page->directOpenBox(slot_, type_);
    player().setIsFreeOpenEndlessBox(false);
}

void FormEndlessBoxOpenInfo::speedUp() {
    const KeyValueStore::Hold together;
    player().setWatchADCount(1);
    // Takes off the time last shown, up to the limit; the next tick of the countdown then finds
    // the box nearer its end or done.
    EndlessBoxes::speedUp(secondsLeft_);
    close();
    ZokSDK::trackEvent("infinite_chest_ads", "");
}

}  // namespace zok
