/*
 * Plays the result of a ranked match step by step. The rows first show the others' checkpoint
 * scores, while three factors slide in and change the player's score. When the last one lands,
 * conclude() ranks everyone by the final scores, turns the rows, readies the chest and sends the
 * record. Then the player's own data card opens, and its closing unlocks the chest and the card
 * buttons. place_ counts from 1, with 0 for no place, and the later steps depend on it.
 */
#include "game/uiform/ranked/FormPvpWin.h"

#include <algorithm>

#include "core/SoundManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/base/Log.h"
#include "fightServer/fakePvpManager.h"
#include "game/layer/RankedStandings.h"
#include "game/uiform/common/Pilots.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIAniBox.h"

namespace zok {

using cc::controlName;

namespace {

// The numbers of the first place's controls.
constexpr int kFirstRow = 3;
constexpr int kFirstScore = 5;
constexpr int kFirstName = 22;
constexpr int kFirstFlag = 15;
constexpr int kFirstCardButton = 40;
constexpr int kFirstChest = 21;
constexpr int kChests = 4;

constexpr const char* kChestButton = "or27";

// Without a battle layer the scores of step 0 are shown.
int getLastCheckpoint() {
    const GameLayer* battle = GameLayer::getCurrent();
    return battle ? battle->ranked().getStep() : 0;
}

}  // namespace

FormPvpWin::FormPvpWin(Parameters&& parameters) {
    initWith(std::move(parameters));
    SoundManager::setMusicPause();
    ownMark_ = forms().createUIControlByName<UIBase*>(getFormName(), "or29", true);
    initUIStatus();
    initUI(false);
    showSelfPos();
    initIfon();
}

void FormPvpWin::initUIStatus() {
    // Locked until afterOwnCard(), so that the chest cannot be opened before the place is final.
    allowTaps(kChestButton, false);
    // The layout opens the chest, once.
    onTap(kChestButton, [this] { allowTaps(kChestButton, false); });
}

// Writes every row from the match list, first with the standings of the last checkpoint, then,
// revealed, with the final ones. Row 2, the third place, uses tb7, tb24, or17 and or5.
void FormPvpWin::initUI(bool revealed) {
    const auto& users = rankedPvp().matchOpponents;
    for (int row = 0; row < std::min(int(users.size()), ranked::kPilots); ++row) {
        const UserInfo& user = *users[row];
        // The player is recognised by the record itself and not by its id, so a pilot of the same
        // name does not count as the player.
        const bool showsLast = revealed || &user == rankedPvp().selfInfo.get();
        setText(controlName("tb", kFirstScore + row),
                showsLast ? ranked::getLastScore(user)
                          : ranked::getCheckpointScore(user, getLastCheckpoint()));
        setText(controlName("tb", kFirstName + row), user.id);
        showFlag(findChildByName(controlName("or", kFirstFlag + row)), user.country);

        UIBase* node = findChildByName(controlName("or", kFirstRow + row));
        if (revealed && node) node->runAction(RankedStandings::createRowTurn(row));
    }
}

void FormPvpWin::showSelfPos() {
    place_ = ranked::findOwnPlace();
    UIBase* row = place_ > 0 ? findChildByName(controlName("or", kFirstRow + place_ - 1)) : nullptr;
    if (!row || !ownMark_) return;
    // This runs again after the final ranking, when the mark still hangs in its old row; it has to
    // leave that one before it can join another.
    ownMark_->removeFromParent();
    ownMark_->setPosition(0, 0);
    row->addChild(ownMark_.get());
}

void FormPvpWin::initIfon() {
    setText("tb12", result_.score);
    // slideIn() uses the row it looks up straight away, so all three must exist before the first
    // one starts.
    if (!findChildByName("tb13") || !findChildByName("tb14") || !findChildByName("tb15")) return;

    const ranked::Factors& factors = result_.factors;
    setText("tb16", cc::Tools::toString(factors.hit));
    setText("tb17", cc::Tools::toString(factors.finish));
    setText("tb18", factors.getPowerText());
    // The three start together, and only their waits keep them in order: each lands 0.3 s after
    // its wait, at 0.9, 1.4 and 1.9 s. The one that calls conclude() must keep the longest wait.
    // Every step computes from the same first score, not from the text on display.
    slideIn("tb13", 0.6f, [this] { setText("tb12", result_.factors.afterHit(result_.score)); });
    slideIn("tb14", 1.1f, [this] { setText("tb12", result_.factors.afterFinish(result_.score)); });
    slideIn("tb15", 1.6f, [this] { conclude(result_.factors.afterPower(result_.score)); });
}

void FormPvpWin::slideIn(const char* row, float wait, Task whenLanded) {
    // Out by 300, back by 320 and then by -20: the moves add up to 0, so the row ends where the
    // layout has put it.
    findChildByName(row)->runAction(
        Sequence::create({MoveBy::create(0, Vec2(-300, 0)), DelayTime::create(wait),
                          MoveBy::create(0.2f, Vec2(320, 0)), MoveBy::create(0.1f, Vec2(-20, 0)),
                          CallFunc::create(std::move(whenLanded))}));
}

// --- when the last factor has landed

void FormPvpWin::conclude(int score) {
    setText("tb12", score);
    // Has to come first: it sets the final place_, which the chest, the record and the card's row
    // all use.
    refreshRank(score);
    rewardBox();
    subString();

    UIBase* card = openDataCard(place_ - 1);
    // If no card opens, nothing will close either, so the chest is unlocked right away.
    if (!card) return afterOwnCard();
    // Posted, so that the next form does not open in the middle of the card's exit.
    card->exiting += whileAlive([this](UIBase*) { postTask([this] { afterOwnCard(); }); });
}

void FormPvpWin::refreshRank(int score) {
    // The list must be in its final order before initUI() reads it row by row.
    ranked::rankByFinalScores(score);
    initUI(true);
    showSelfPos();
}

void FormPvpWin::rewardBox() {
    show(kChestButton);
    // FormOpenPvpBoxUI picks its chest by this value and limits it in the same way. Here place 2
    // gives or22, and places past 4 give or24.
    player().pvpPlace = place_;
    const int chest = kFirstChest + std::clamp(place_, 1, kChests) - 1;
    auto* box = findChildByName<cc::UIAniBox*>(controlName("or", chest));
    // The button gets a clone, and the box in the row keeps its own picture.
    if (box && box->getAniPlayer()) addTo(kChestButton, box->getAniPlayer()->clone(true));
}

void FormPvpWin::subString() {
    const std::string record = ranked::writeOwnRecord(result_.finished);
    engine::log("%s", record.c_str());
    FakePvpManager& service = the<FakePvpManager>();
    // Without a place the record is logged but not sent. The rank does not depend on the place,
    // only on being logged in.
    if (place_ != 0) service.commitUserData(record);
    if (service.isLoggedIn()) service.reCommitLevelInt(float(rankedPvp().pvpRank()), nullptr);
}

cc::UIBase* FormPvpWin::openDataCard(int row) {
    // Set before the card opens, because FormPvpDataUI reads the row in its constructor.
    player().pvpDataRow = row;
    return popUp("pvpdate");
}

void FormPvpWin::afterOwnCard() {
    allowTaps(kChestButton, true);
    popUp("pvp_updown");
    for (int row = 0; row < ranked::kPilots; ++row) {
        // Bound only now, when the rows have their final order: or42 opens the card of the third
        // place.
        onTapPosted(controlName("or", kFirstCardButton + row), [this, row] { openDataCard(row); });
    }
}

}  // namespace zok
