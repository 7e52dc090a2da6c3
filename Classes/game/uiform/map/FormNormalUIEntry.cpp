// What the level map shows when the player comes to it: pop-ups that have waited, the flight of a
// won level's stars, and what the new top level brings.

#include <algorithm>

#include "core/Constants.h"
#include "core/SoundManager.h"
#include "core/gameStateM.h"
#include "data/RDAirIDData.h"
#include "data/RDMessageBoxData.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/input/EventDispatcher.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/FormModeTips.h"
#include "game/uiform/map/FormNormalUI.h"
#include "game/uiform/map/LevelItem.h"
#include "game/uiform/map/LevelLandscape.h"
#include "game/uiform/map/MapProgress.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/extension/particle/Particle.h"
#include "zokCore/component/teach/TeachManager.h"

namespace zok {

namespace {

constexpr int kDigitZeroKey = 76;
// The stars set out 0.73, 1.46 and 2.19 seconds after the flight is planned.
constexpr float kSecondsBetweenStars = 0.73f;
constexpr int kStarDepth = 1000;

// Each star waits beside the others, sounds when it is the first, and waits again.
constexpr struct {
    // With 0.35 seconds of rising and 1 of flying, the stars land at 3.58, 3.81 and 4.04 seconds,
    // so they keep their order although the later ones rest for less time.
    float side, rest, restAfterSound;
} kStars[kStarsPerLevel] = {{-20, 0.75f, 0.75f}, {0, 1, 0}, {20, 0.5f, 0}};

// The tutorial of level 4 counts as seen only when that level is won.
constexpr struct {
    int level, tutorial;
    // When false, passMilestone starts the tutorial but does not record it as seen.
    bool marks;
} kLessons[] = {{2, 3, true}, {3, 8, true}, {4, 1, false}, {8, 12, true}, {13, 14, true}};

constexpr int kPropsTutorial = 2, kHeroMapTutorial = 0, kMatchesTutorial = 21;
constexpr int kGiftedProps = 5;  // of each kind

bool isOneOf(int number, std::initializer_list<int> numbers) {
    return std::find(numbers.begin(), numbers.end(), number) != numbers.end();
}

// After every third long battle, unless the newcomer's pack is about to be offered.
bool isVideoOfferDue() {
    // The lower bound keeps out a count of 0, which is divisible by 3 as well. Counts of 3, 6 and
    // 9 pass.
    const int battles = player().longBattleCount;
    return battles >= 3 && battles % 3 == 0 && player().isPopRewardAD() &&
           !(lastResult().level == 6 && player().highestLevel() == 6);
}

void offerVideo() {
    // Cleared before the pop-up, so isVideoOfferDue says no until the flag is set again.
    player().setIsPopRewardAD(false);
    popUp("ads");
}

bool canOfferNewcomerPack() {
    // The second test keeps a pack that is already open from being opened twice.
    return !player().isBuyNewerGift() && !forms().isPopUpFormExit("newplayer");
}

void announceMatches() {
    // Both ways to this pop-up, winning through to level 21 and oldUserShowPvpTips, clear the
    // flag, so the latter does not announce the matches again.
    player().setIsOldUserShowPvp(false);
    popUp("pvptanban");
}

void giveFirstProps() {
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::PropsAtLevel5);
    // The bound is inclusive: kShieldProp is the last kind that is gifted.
    for (int kind = 0; kind <= GameData::kShieldProp; ++kind) {
        player().setPropCount(kind, kGiftedProps);
    }
    player().setIsPopedEndTeachTip(true);
}

void beginPlaneGift(int plane) {
    player().setPlaneGiftId(plane);
    // Marking the plane as shown is what keeps finishStarFlight from starting the same gift, and
    // its timer, once more.
    player().setPlaneGiftIsPop(plane);
    player().setPlaneGiftTime();
}

}  // namespace

// --- pop-ups

void FormNormalUI::haveBoxTips() {
    const GameData& data = player();
    const bool hasBox = data.normalBoxCount() > 0 || data.epicBoxCount() > 0;
    // After a match or an activity battle the tip stays away even if boxes are waiting.
    if (hasBox && !isOneOf(data.gameMode, {GameData::kPvpMode, GameData::kActivityMode})) {
        popUp("boxtip");
    }
}

void FormNormalUI::tryPlaneBuy() {
    // The pending mark is used up by the call itself, even when the plane turns out not to be for
    // sale or is already unlocked.
    if (!std::exchange(player().showcaseOfferPending, false)) return;
    const int plane = player().showcasePlaneId;
    // The listed planes are left out of this offer; isPlane comes first to reject a number that is
    // no plane at all.
    const bool isForSale = isPlane(plane) && !isOneOf(plane, {1, 2, 9, 10, 11, 12});
    if (isForSale && !player().planeUnlockStatus(plane)) popUp("dazhe399");
}

void FormNormalUI::showWingmanGift() {
    if (!wingmen().isPopWQZengForm) return;
    // Taken back before the pop-up opens, so a second call finds nothing to show.
    wingmen().setIsPopWQZengForm(false);
    popUp("wq_zeng");
}

// For whoever writes tutorials: a digit starts the one of its number.
void FormNormalUI::listenToDigitKeys() {
    KeyListener* listener = KeyListener::create();
    listener->onKeyReleased = [this](int key, Event*) {
        // Key 76 is the digit 0 and key 85 the digit 9; other keys are ignored.
        const int digit = key - kDigitZeroKey;
        if (digit >= 0 && digit <= 9) runTutorial(digit);
    };
    getEventDispatcher()->addListener(listener, this);
}

void FormNormalUI::signUI() {
    // The sign-in and the news about matches share one queue: with no sign-in due today, the
    // matches get their turn at once.
    if (player().firstHasShowToday() || player().hasSignInToday()) return oldUserShowPvpTips();

    const bool isAfterFirstLevel =
        lastResult().returnMark == gameStateM::kFromBattle && player().highestLevel() == 2;
    // A requested check hardly waits, at 0.2 seconds. After the first level the wait is longest,
    // at 3.4 seconds, and otherwise it is 1.5. flyStars resets returnMark, so the middle case
    // depends on this running before it.
    const float delay = player().signInCheckSoon ? 0.2f : isAfterFirstLevel ? 3.4f : 1.5f;
    after(delay, [this] { showSignIn(); });
}

void FormNormalUI::showSignIn() {
    // Tested again here because the delay, and each retry below, leaves time for these values to
    // change.
    if (player().skipSignInPopup || player().firstHasShowToday() || player().highestLevel() <= 4)
        return;
    // The news of a won level come first, and end in a tutorial at times.
    if (!isTouchEnable() || tutorials().isRunning()) return after(1, [this] { showSignIn(); });
    UIBase* signIn = popUp("signin");
    // Marked as shown even if the form could not be opened, which prevents another attempt today.
    player().setFirstHasShowToday(true);
    if (!signIn) return;
    // Posted, because the form may be leaving with the whole scene.
    signIn->exiting += whileAlive([this](UIBase*) { postTask([this] { oldUserShowPvpTips(); }); });
}

void FormNormalUI::oldUserShowPvpTips() {
    if (player().highestLevel() > 21 && player().isOldUserShowPvp()) announceMatches();
}

void FormNormalUI::porpSubscription() {
    GameData& data = player();
    // The pack is offered on odd days only, counted by intervalDay. On an even day the pending
    // mark stays for a later call.
    const bool isItsDay = data.intervalDay() % 2 != 0;
    if (!data.newbieOfferPending || !isItsDay || !canOfferNewcomerPack() ||
        player().highestLevel() <= 5) {
        return;
    }
    // Cleared before the wait, so another call during those seconds does not start a second chain
    // of timers.
    data.newbieOfferPending = false;
    offerNewcomerPackSoon();
}

// Not below a tutorial, whose hand would point at the price.
void FormNormalUI::offerNewcomerPackSoon() {
    after(2, [this] {
        if (tutorials().isRunning()) return offerNewcomerPackSoon();
        // Asked anew, since the pack may have been bought or opened by another path while this
        // waited.
        if (canOfferNewcomerPack()) popUp("newplayer");
    });
}

// --- stars

void FormNormalUI::getStar() {
    // The order of the tests matters: the hero map shows no flight, and an owed flight goes before
    // the video. finishStarFlight then looks at the video itself.
    if (player().heroModeActive) return recountStars();
    if (player().newStarPending() > 0) return flyStars();
    if (lastResult().returnMark != gameStateM::kFromBattle) return recountStars();
    if (!isVideoOfferDue()) return;
    lastResult().returnMark = gameStateM::kFromTitle;
    offerVideo();
}

// The news stay owed until all stars have landed: the game may end before.
void FormNormalUI::flyStars() {
    const UIBase* counter = findChildByName("or53");
    // Leaving here, or below for want of a badge, changes nothing: newStarPending stays set and
    // the flight can be tried at the next entry.
    if (!counter || !landscape_) return;
    const auto placeOf = [this](const Node* node) {
        return convertToNodeSpace(node->convertToWorldSpace({}));
    };

    const int won = player().newStarPending();
    // The bottom centre of the screen serves as the start when the won level is not on this
    // landscape.
    Vec2 start(kDesignSize.width / 2, 0);
    if (const LevelItem* played = landscape_->findLevel(won)) {
        const UIBase* badge = played->getVisual()->findChildByName("or21");
        if (!badge) return;
        start = placeOf(badge);
    }
    // With won at 5 the level becomes 6, the very value by which isVideoOfferDue holds back the
    // video in favour of the newcomer's pack.
    lastResult() = {won + 1, gameStateM::kFromTitle};
    recountStars();
    // Taken off after the recount and handed back one by one by countStar: a total of 21 drops to
    // 18, then climbs through 19 and 20 to 21 again.
    money().plusStars(-kStarsPerLevel);
    broadcast("updateStarsUI");
    for (int star = 0; star < kStarsPerLevel; ++star) {
        after(kSecondsBetweenStars * float(star + 1),
              [this, start, target = placeOf(counter), star] { starToMove(start, target, star); });
    }
}

void FormNormalUI::starToMove(Vec2 start, Vec2 target, int star) {
    setTouchEnable(false);
    // Counting hangs on this timer and not on the picture, so the total comes right and touch
    // returns even if the animation cannot be created. The last star counts at 2.39 seconds,
    // before it lands.
    after(0.2f, [this, star] { countStar(star); });
    if (star == 0) broadcast("updateDelayAddStarUI");

    cc::Spine* look = cc::Spine::create("fankui");
    if (!look) return;
    look->setAnimation(0, "xx", true);
    look->setPosition(start);
    look->setScale(0);
    look->addChild(cc::Particle::create("particles/getstar.plist"), 1);
    addChild(look, kStarDepth);

    // start is a copy, so the shift moves this star alone.
    start.x += kStars[star].side;
    look->runAction(Sequence::create({
        Spawn::create({MoveTo::create(0.35f, start), ScaleTo::create(0.35f, 1)}),
        DelayTime::create(kStars[star].rest),
        CallFunc::create([star] {
            if (star == 0) ::SoundManager::playSound(::SoundManager::kFlyingStar);
        }),
        DelayTime::create(kStars[star].restAfterSound),
        BezierTo::create(1, start, target, target),
        CallFunc::create([this, star] {
            // The last star is also the last to land, so the panel is redrawn once, with the full
            // total.
            if (star == kStarsPerLevel - 1) celebrateStars();
        }),
        RemoveSelf::create(),
    }));
}

void FormNormalUI::celebrateStars() {
    doStarBtnLogic();
    UIBase* counter = findChildByName("or53");
    cc::Spine* burst = cc::Spine::create("UI_dongxiao2");
    if (!counter || !burst) return;
    burst->setAnimation(8, "UI_dongxiao_52", true);
    // The animation is set to loop, so it is this listener that ends it after the first round.
    burst->setCompleteListener([burst](auto*) { burst->removeFromParent(); });
    counter->addChild(burst, 10);
}

void FormNormalUI::countStar(int star) {
    money().plusStars(1);
    // Relies on the stars being counted in order: the last index closes the flight.
    if (star == kStarsPerLevel - 1) finishStarFlight();
}

void FormNormalUI::finishStarFlight() {
    // Held for the whole method, so that the stars and the cleared debt are stored together.
    const KeyValueStore::Hold together;
    money().save(SAVE_STAR);
    const int level = player().highestLevel();
    // Worked out before the pending level is cleared. With level 7 won and 8 the highest, 7 + 1
    // equals 8 and the level is new; winning level 3 again gives 4, and no milestone follows.
    const bool isNew = player().newStarPending() + 1 == level;
    player().setNewStarPending(0);
    if (isNew && level == 4) LevelItem::prepareBattle(level);

    const int plane = the<RDAirIDData>().getPlaneIdByStar(money().stars());
    // Pop-ups would pile up otherwise: the video yields to the levels listed here and to a plane
    // that this star total brings. A plane of -1 means none.
    const bool hasOwnNews = isOneOf(level, {2, 3, 4, 8, 9, 11, 13, 17, 21, 31}) || plane != -1;
    if (isVideoOfferDue() && !hasOwnNews) offerVideo();
    if (isNew) passMilestone(level);

    if (plane != -1 && !player().getPlaneGiftIsPop(plane)) {
        // The new gift is stored before the broadcasts, so whoever reacts to them already reads
        // the new plane.
        beginPlaneGift(plane);
        broadcast("planeGiftRemove");
        broadcast("planeGiftRemoveInNormalUI");
        postTask([] { popUp("feijilibao"); });
    }
    // Gives back the touch that starToMove took away.
    setTouchEnable(true);
}

void FormNormalUI::passMilestone(int level) {
    GameData& data = player();
    for (const auto& lesson : kLessons) {
        // A tutorial seen before is skipped, while the level's pop-up below has tests of its own.
        if (lesson.level != level || data.getIsLevelTeached(lesson.tutorial)) continue;
        runTutorial(lesson.tutorial);
        if (lesson.marks) data.setIsLevelTeached(lesson.tutorial);
    }

    switch (level) {
        case 5:
            if (!data.getIsLevelTeached(kPropsTutorial)) giveFirstProps();
            break;
        case 6:
            if (canOfferNewcomerPack()) popUp("newplayer");
            break;
        case 10:
            the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::MergeGameOpen);
            break;
        case 17:
            the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::SecondWingOpen);
            break;
        case 21:
            if (!data.getIsLevelTeached(kMatchesTutorial)) announceMatches();
            break;
        case 22:
            // Set before the pop-up opens, so the form can already read it while it is being
            // built.
            data.valuePackFromMap = true;
            popUp("valuepack");
            break;
        case 31:
            // The tutorial of the hero map starts even if the tips could not be opened.
            if (auto* tips = popUp<FormModeTips>("plan_tips")) tips->showInfo(true);
            runTutorial(kHeroMapTutorial);
            break;
    }
}

}  // namespace zok
