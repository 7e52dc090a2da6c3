/*
 * Runs the timed ranked match on two separate beats: a one-second timer shows the time left and
 * ends the battle, while `update` counts frames and sorts the rows anew on every 180th. Each
 * sorting appends the player's battle score to his own list, orders the match's list of pilots by
 * their scores at that step, then clears, turns and refills the rows. `start` has to come first,
 * because it zeroes the battle score and collects the row controls; `stop` cancels the timer and
 * slides the rows out.
 */
#include "game/layer/RankedStandings.h"

#include <algorithm>

#include "core/Tools.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "fightServer/PVEDataManager.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameLayer.h"
#include "game/uiform/common/Pilots.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UILabelBase.h"

namespace zok {

namespace {

constexpr int kMatchSeconds = 180;
constexpr int kBlinkSeconds = 15;
// Frames, not seconds: the sortings follow the battle's frames, while the match length follows the
// clock.
constexpr int kFramesPerStep = 180;
constexpr const char* kClockTimer = "refreshTime";

// The numbers of the first row's controls.
constexpr int kFirstFlag = 51;
constexpr int kFirstOwnMark = 57;
// A row's number is added to each first number, so the last row, 5, has the flag or56, the own
// mark or62 and the score tb21.
constexpr int kFirstScore = 16;

// By these tags `turnRow` finds the marks that `addRowMark` left on a row.
constexpr int kOwnRowTag = 1573;
constexpr int kFinishedTag = 1574;

constexpr float kSlide = 40;
constexpr float kSlideSeconds = 0.1f;

// A recording's last score is that of its end, which the standings do not give away.
int scoreAt(const UserInfo& user, int step) {
    // A step past the end repeats the last score that may be shown. With 5 recorded scores, step
    // 10 gives index 3; the player's own 5 would give index 4. A single score is shown as it is.
    // The player is told by address, so a copy of his entry would count as a recording.
    const int length = static_cast<int>(user.score.size());
    if (length == 0) return 0;
    const int last = &user == rankedPvp().selfInfo.get() ? length - 1 : std::max(length - 2, 0);
    return user.score[std::clamp(step, 0, last)];
}

// One beat of half a second grows the label and turns it red, the next shrinks it and restores the
// colour. It repeats until `refreshTime` stops the label's actions.
Action* blink() {
    const auto beat = [](float scale, uint8_t greenAndBlue) {
        return Spawn::create(
            {ScaleTo::create(0.5f, scale), TintTo::create(0.1f, 255, greenAndBlue, greenAndBlue)});
    };
    return RepeatForever::create(Sequence::create({beat(1.2f, 0), beat(0.8f, 255)}));
}

}  // namespace

void RankedStandings::start() {
    hud_.show("tb23", true);
    hud_.show("tb22", true);
    showTime();
    initOppRank();
    hud_.show("or44", true);
    // The HUD keeps this callback with a bare `this`, so it must not call it once this object is
    // gone.
    hud_.whenRankedWaveBegins = [this] { inAction(); };
    rankedPvp().setPvpExit(true);
    // `refreshRank` copies this score into the player's list, so points left from an earlier
    // battle would count in the ranking.
    player().battleScore = 0;
}

void RankedStandings::update() {
    // The first sorting comes at frame 180 as step 0, the next at frame 360 as step 1.
    if (++frames_ % kFramesPerStep == 0) refreshRank(frames_ / kFramesPerStep - 1);
}

void RankedStandings::stop() {
    layer_.unschedule(kClockTimer);
    outAction();
}

// --- the clock

void RankedStandings::showTime() {
    blinkPending_ = true;
    clockStart_ = engine::Clock::seconds();
    layer_.schedule(
        kClockTimer, [this](float step) { refreshTime(step); }, 1);
}

void RankedStandings::refreshTime(float) {
    // Taken from the clock's difference rather than by counting calls, so late or skipped timer
    // calls do not lengthen the match.
    const int64_t left = kMatchSeconds - (engine::Clock::seconds() - clockStart_);
    cc::UILabelBase* clock = hud_.label("tb22");
    // At 180 seconds the label still shows zero; the match ends on the first call after that.
    if (left < 0) {
        if (clock) clock->stopAllActions();
        rankedPvp().matchRunning = false;
        return layer_.gameEnd(true);
    }
    if (!clock) return;
    clock->setString(Tools::toTime(static_cast<int>(left)));
    // The flag is cleared only once the time is short, since the left side is tested first. Later
    // calls then do not stack a second blink on the label.
    if (left <= kBlinkSeconds && std::exchange(blinkPending_, false)) clock->runAction(blink());
}

// --- the rows

void RankedStandings::initOppRank() {
    const auto& users = rankedPvp().matchOpponents;
    rows_.clear();
    for (int row = 0; row < kRows; ++row) {
        // A missing control is kept as null, so that the index in `rows_` stays the row number.
        rows_.push_back(hud_.control(cc::controlName("or", kFirstRow + row)));
        if (row < static_cast<int>(users.size())) showFlag(row, users[row]->country);
    }
    // Before the first sorting the own mark stands at the last row.
    hud_.show(cc::controlName("or", kFirstOwnMark + kRows - 1), true);
    hideEmptyRows();
}

void RankedStandings::refreshRank(int step) {
    step_ = step;
    PVEDataManager& match = rankedPvp();
    // This must precede the sorting. If the list began empty, step 4 appends the fifth score, at
    // index 4, which is where `scoreAt` looks for it.
    if (match.selfInfo) match.selfInfo->score.push_back(player().battleScore);

    auto& users = match.matchOpponents;
    if (users.size() != kRows) {
        // A fixed place, by which log readers know this report, wherever the code has moved.
        engine::reportAssertion("error", "Classes/game/layer/GameLayer", "refreshRank", 954);
    }
    // Being stable, it leaves pilots with equal scores in their previous order, so rows do not
    // swap without cause. The match's own list is reordered, and the next sorting starts from that
    // order.
    std::stable_sort(users.begin(), users.end(), [step](const auto& a, const auto& b) {
        return scoreAt(*a, step) > scoreAt(*b, step);
    });

    for (int row = 0; row < static_cast<int>(rows_.size()); ++row) {
        turnRow(row);
        if (row < static_cast<int>(users.size())) fillRow(row, *users[row], step);
    }
    hideEmptyRows();
}

void RankedStandings::hideEmptyRows() {
    for (size_t row = 0; row < rows_.size(); ++row) {
        if (rows_[row]) rows_[row]->setVisible(row < rankedPvp().matchOpponents.size());
    }
}

// Takes away what belonged to the pilot who held the row before, since `fillRow` only adds.
// Without this, marks would pile up with each sorting.
void RankedStandings::turnRow(int row) {
    hud_.show(cc::controlName("or", kFirstOwnMark + row), false);
    if (cc::UIBase* frame = hud_.control(cc::controlName("or", kFirstFlag + row))) {
        frame->removeAllChildren();
    }
    if (!rows_[row]) return;
    for (const int tag : {kOwnRowTag, kFinishedTag}) {
        if (Node* mark = rows_[row]->getChildByTag(tag)) mark->removeFromParent();
    }
    rows_[row]->runAction(createRowTurn(row));
}

Action* RankedStandings::createRowTurn(int row) {
    // Row 5 waits 0.5 seconds and is done after 1.07. A full turn leaves the row facing as before,
    // so turns can follow each other without a reset.
    return Sequence::create({DelayTime::create(0.1f * static_cast<float>(row)),
                             Ease::out(RotateBy::create(0.57f, Vec3(360, 0, 0)), Curve::Sine)});
}

void RankedStandings::fillRow(int row, const UserInfo& user, int step) {
    if (cc::UILabelBase* score = hud_.label(cc::controlName("tb", kFirstScore + row))) {
        score->setString(scoreAt(user, step));
    }
    if (&user == rankedPvp().selfInfo.get()) {
        hud_.show(cc::controlName("or", kFirstOwnMark + row), true);
        addRowMark(row, "or63", kOwnRowTag, -1);
    } else if (static_cast<int>(user.score.size()) < step && user.die == 0) {
        addRowMark(row, "or64", kFinishedTag, 0);
    }
    showFlag(row, user.country);
}

void RankedStandings::addRowMark(int row, const char* name, int tag, int z) {
    if (!rows_[row]) return;
    auto* mark = forms().createUIControlByName<cc::UIBase*>(BattleHud::kFormName, name, true);
    if (!mark) return;
    mark->setTag(tag);
    mark->setPosition(0, 0);
    rows_[row]->addChild(mark, z);
}

void RankedStandings::showFlag(int row, const std::string& country) {
    zok::showFlag(hud_.control(cc::controlName("or", kFirstFlag + row)), country);
}

void RankedStandings::inAction() {
    for (cc::UIBase* row : rows_) {
        if (!row) continue;
        // The two moves cancel out, so the row ends where it began, 2.2 seconds later.
        row->runAction(
            Sequence::create({MoveBy::create(kSlideSeconds, Vec2(-kSlide, 0)), DelayTime::create(2),
                              MoveBy::create(kSlideSeconds, Vec2(kSlide, 0))}));
    }
}

void RankedStandings::outAction() {
    for (cc::UIBase* row : rows_) {
        if (row) row->runAction(MoveBy::create(kSlideSeconds, Vec2(-kSlide, 0)));
    }
}

}  // namespace zok
