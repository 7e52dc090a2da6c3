// The flight of the stars of a won level, and what follows from it.

#include <algorithm>
#include <vector>

#include "core/SoundManager.h"
#include "core/gameStateM.h"
#include "data/RDAirIDData.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/map/FormNormalUI.h"
#include "game/uiform/map/LevelItem.h"
#include "game/uiform/map/LevelLandscape.h"
#include "game/uiform/map/MapProgress.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/extension/particle/Particle.h"

namespace zok {

namespace {

constexpr float kSecondsBetweenStars = 0.73f;
// The last star needs 0.35 to rise, 0.5 to rest and 1 to fly, which makes 1.85. Change it together
// with kStars, or areStarsFlying ends too early or too late.
constexpr float kSecondsOfLastStar = 1.85f;
// Marks the sequence of the whole flight, so that areStarsFlying can find it.
constexpr int kFlightTag = 53;
constexpr int kStarDepth = 1000;

// Each star waits beside the others, sounds when it is the first, and waits again.
constexpr struct {
    // side shifts a star from the badge in design units; the two rests are seconds before and
    // after the moment of the sound.
    float side, rest, restAfterSound;
} kStars[kStarsPerLevel] = {{-20, 0.75f, 0.75f}, {0, 1, 0}, {20, 0.5f, 0}};

// After every third long battle, unless the newcomer's pack is about to be offered.
bool isVideoOfferDue() {
    // A count of 0 also divides by 3, so the lower bound is needed. The offer comes at 3, 6, 9 and
    // so on.
    const int battles = player().longBattleCount;
    return battles >= 3 && battles % 3 == 0 && player().isPopRewardAD() &&
           !(lastResult().level == 6 && player().highestLevel() == 6);
}

// Levels that bring more than a video.
bool isMilestone(int level) {
    constexpr int kMilestones[] = {2, 3, 4, 8, 9, 11, 13, 17, 21, 31};
    // finishStarFlight holds the video back at these levels.
    return std::count(std::begin(kMilestones), std::end(kMilestones), level) > 0;
}

}  // namespace

void FormNormalUI::getStar() {
    // A flight does its own recount and resets the mark, so nothing below may follow it.
    if (!player().heroModeActive && player().newStarPending() > 0) return flyStars();
    recountStars();
    if (lastResult().returnMark != gameStateM::kFromBattle) return;
    // The mark is used up here, so coming back to the map without another battle does not ask for
    // the video again.
    lastResult().returnMark = gameStateM::kFromTitle;
    if (!player().heroModeActive && isVideoOfferDue()) player().videoOfferPending = true;
}

// The news stay owed until all stars have landed: the game may end before.
void FormNormalUI::flyStars() {
    const UIBase* counter = findChildByName("or53");
    // Without a counter or a map nothing has been changed yet, and the pending level waits for
    // another entry. The same holds for a missing badge below.
    if (!counter || !landscape_) return;
    const auto placeOf = [this](const Node* node) {
        return convertToNodeSpace(node->convertToWorldSpace({}));
    };

    const int won = player().newStarPending();
    // Used when the won level is not on this map: the stars then rise from the middle of the
    // bottom edge.
    Vec2 start(kDesignSize.width / 2, 0);
    if (const LevelItem* played = landscape_->findLevel(won)) {
        const UIBase* badge = played->getVisual()->findChildByName("or21");
        if (!badge) return;
        start = placeOf(badge);
    }
    // Level 5 won is noted as 6, which is what isVideoOfferDue compares to leave room for the
    // newcomer's pack.
    lastResult() = {won + 1, gameStateM::kFromTitle};
    recountStars();
    // The recounted total goes down by the stars of one level, and countStar brings it back: from
    // 30 to 27, then 28, 29 and 30.
    money().plusStars(-kStarsPerLevel);
    broadcast("updateStarsUI");

    std::vector<FiniteTimeAction*> flight;
    for (int star = 0; star < kStarsPerLevel; ++star) {
        flight.push_back(DelayTime::create(kSecondsBetweenStars));
        flight.push_back(CallFunc::create(
            [this, start, target = placeOf(counter), star] { starToMove(start, target, star); }));
    }
    // Three gaps of 0.73 and these 1.85 seconds make 4.04, the moment when the last star lands.
    flight.push_back(DelayTime::create(kSecondsOfLastStar));
    runAction(Sequence::create(flight))->setTag(kFlightTag);
}

bool FormNormalUI::areStarsFlying() const {
    // The action is gone once the sequence has run out, so the tag alone tells the state and no
    // flag has to be kept in step.
    return getActionByTag(kFlightTag);
}

void FormNormalUI::starToMove(Vec2 start, Vec2 target, int star) {
    setTouchEnable(false);
    // Scheduled before the picture is made, so the star is counted and the touch returns even when
    // the animation is missing.
    after(0.2f, [this, star] { countStar(star); });
    if (star == 0) broadcast("updateDelayAddStarUI");

    cc::Spine* look = cc::Spine::create("fankui");
    if (!look) return;
    look->setAnimation(0, "xx", true);
    look->setPosition(start);
    look->setScale(0);
    look->addChild(cc::Particle::create("particles/getstar.plist"), 1);
    addChild(look, kStarDepth);

    // Only this call's copy moves aside; the other stars start from the badge as well.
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
            // Here the last star has arrived, about 1.65 seconds after it was counted, and the
            // panel catches up with the total.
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
    // Ends the looping animation when its first round is complete.
    burst->setCompleteListener([burst](auto*) { burst->removeFromParent(); });
    counter->addChild(burst, 10);
}

void FormNormalUI::countStar(int star) {
    money().plusStars(1);
    // The stars are counted 0.73 seconds apart in rising order, so this index comes last.
    if (star == kStarsPerLevel - 1) finishStarFlight();
}

void FormNormalUI::finishStarFlight() {
    // Keeps the saved stars and the cleared pending level together in the store.
    const KeyValueStore::Hold together;
    money().save(SAVE_STAR);
    const int level = player().highestLevel();
    // Must be read before the reset below. Level 7 won with 8 as the highest is new; level 3 won
    // again is not.
    const bool isNew = player().newStarPending() + 1 == level;
    player().setNewStarPending(0);
    // The level's news are handed on here and not shown by this form.
    if (isNew) mapNews().bringLevel(level);

    const int plane = the<RDAirIDData>().getPlaneIdByStar(money().stars());
    if (plane == -1) {
        // Only marked as pending, and only if neither a plane nor a milestone claims the player's
        // attention.
        if (isVideoOfferDue() && !isMilestone(level)) player().videoOfferPending = true;
    } else if (!player().getPlaneGiftIsPop(plane)) {
        // The id and the start time come before the broadcasts: the handler in showPlaneGift hides
        // the old button, and the next popPlaneGift picks up this plane.
        player().setPlaneGiftId(plane);
        player().setPlaneGiftTime();
        broadcast("planeGiftRemove");
        broadcast("planeGiftRemoveInNormalUI");
    }
    // Ends the lock that starToMove set with the first star.
    setTouchEnable(true);
}

}  // namespace zok
