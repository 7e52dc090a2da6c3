/*
 * Lets the player leaf through bosses and difficulties. `boss_` and `difficulty_` hold the choice,
 * and the refresh methods redraw from them and from the player's record. What depends on the boss
 * alone is in refreshBossInfo(), what depends on the day and the difficulty in
 * refreshBossModeInfo(); a change of boss needs both. Fights and rewards check their conditions
 * again at the tap.
 */
#include "game/uiform/modes/FormBossUI.h"

#include <algorithm>
#include <iterator>

#include "core/Constants.h"
#include "data/RDMessageBoxData.h"
#include "data/StageTables.h"
#include "engine/action/Moves.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/modes/BossRules.h"
#include "game/uiform/modes/Pictures.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

// One scale for each boss, in the order of their indices; a new boss needs an entry here, or the
// assertion stops the build.
constexpr float kBossScales[] = {0.75f, 0.65f, 1.0f, 0.75f, 0.9f, 0.75f, 0.8f, 0.8f,  0.75f,
                                 0.6f,  0.8f,  0.8f, 0.8f,  0.8f, 1.0f,  1.0f, 0.65f, 1.3f,
                                 1.0f,  1.0f,  1.0f, 1.0f,  0.6f, 0.8f,  0.8f, 0.8f,  0.8f,
                                 1.1f,  1.0f,  1.0f, 0.7f,  1.0f, 0.7f};
static_assert(std::size(kBossScales) == kBossCount);
// By difficulty, and not in the order of the control names.
constexpr const char* kDifficultyMarks[] = {"or3", "or5", "or4"};
static_assert(std::size(kDifficultyMarks) == kBossDifficulties);

// By the reward type of the bosses' table.
constexpr struct {
    // The position in the list is the reward type, so entries must not be reordered.
    void (*grant)(int amount);
    bool isBox;
} kRewards[] = {
    {[](int amount) { player().setNormalBoxCount(amount); }, true},
    {[](int amount) { player().setEpicBoxCount(amount); }, true},
    {[](int amount) { money().plusTempCoinNum(amount); }, false},
    {[](int amount) { money().plusTempJewelNum(amount); }, false},
};

const BossData& dataOf(int boss) {
    return the<RDBosssData>().at(boss);
}

}  // namespace

FormBossUI::FormBossUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    // Chooses the boss first, since everything that follows draws from `boss_`.
    initBossID();
    initBossModeUI();
    initBossMode();
    // A new day brings the fights back.
    onRefresh([this] { refreshBossModeInfo(); });
}

int FormBossUI::bossID() const {
    return getHighestOpenBoss();
}

void FormBossUI::initBossID() {
    player().setFindBossIndex(findBossToShow());
    // The index can be -1, which must not reach the tables that `boss_` indexes.
    boss_ = std::max(0, player().findBossIndex());
}

void FormBossUI::initBossModeUI() {
    onTapPosted("bt11", [this] { close(); });
    onTapPosted("bt10", [this] { fight(); });
    onTapPosted("bt8", [this] { claimReward(); });
    onTapPosted("bt1", [this] { turnBoss(-1); });
    onTapPosted("bt3", [this] { turnBoss(1); });
    showBoss();
    refreshBossChooseButton();
}

void FormBossUI::initBossMode() {
    onTapPosted("bt2", [this] { turnDifficulty(-1); });
    onTapPosted("bt4", [this] { turnDifficulty(1); });
    refreshBossModeInfo();
}

// --- what is seen

Node* FormBossUI::showBoss() {
    setBossScale();
    const BossData& data = dataOf(boss_);
    // Bosses above the highest open one show their closed picture. If none is open, bossID() is -1
    // and even boss 0 is closed.
    return showPicture(this, "or2", boss_ > bossID() ? data.closeBoss : data.openBoss, scale_);
}

void FormBossUI::setBossScale() {
    scale_ = kBossScales[boss_];
}

void FormBossUI::refreshBossChooseButton() {
    show("bt1", boss_ > 0);
    show("bt3", boss_ < kBossCount - 1);
    refreshBossInfo();
}

// An unbeaten boss shows "bt9", a beaten one the claim button "bt8" until the reward is taken, and
// "tb13" after that.
void FormBossUI::refreshBossInfo() {
    bossDropR();
    const bool isClaimed = player().isGetBossReward(boss_);
    show("or17", !isClaimed);
    show("tb13", isClaimed);
    show("bt8", !isClaimed && isBossBeaten(boss_));
    show("bt9", !isBossBeaten(boss_));
    showPicture(this, "or15", dataOf(boss_).rewardImage);
}

void FormBossUI::bossDropR() {
    setText("tb1", boss_ + 1);
    setText("tb9", dataOf(boss_).bossName);
    setText("tb3", dataOf(boss_).rewardNum);
    setText("tb11", 1);
    // The chance depends on the difficulty too, which is why turnDifficulty() calls this method.
    setText("tb10", std::to_string(getBossJewelChance(boss_, difficulty_)) + "%");
}

// Each difficulty of a boss has its own fight a day, so this runs after a change of either and
// when a new day begins.
void FormBossUI::refreshBossModeInfo() {
    const bool isPlayed = isBossPlayedToday(boss_, difficulty_);
    setText("tb17", isPlayed ? "0/1" : "1/1");
    show("bt10", !isPlayed);
    const BossData& data = dataOf(boss_);
    setText("tb16", std::to_string(data.coreLowNum) + "~" + std::to_string(data.coreHightNum));

    show("bt2", difficulty_ > 0);
    show("bt4", difficulty_ < kBossDifficulties - 1);
    for (int mark = 0; mark < kBossDifficulties; ++mark) {
        show(kDifficultyMarks[mark], mark == difficulty_);
    }
}

// --- what the buttons do

void FormBossUI::turnBoss(int step) {
    constexpr float kSlideWay = 400, kSlideSeconds = 0.5f;
    // The arrows are hidden at both ends, but the range is checked here as well, because `boss_`
    // indexes the scales.
    if (boss_ + step < 0 || boss_ + step >= kBossCount) return;
    boss_ += step;
    refreshBossChooseButton();
    refreshBossModeInfo();

    Node* picture = showBoss();
    if (!picture) return;
    const Vec2 home = picture->getPosition();
    // The new picture comes from the side the player turned to: step 1 starts 400 to the right of
    // its place, step -1 to the left.
    picture->setPosition(home + Vec2(float(step) * kSlideWay, 0));
    picture->runAction(MoveTo::create(kSlideSeconds, home));
}

void FormBossUI::turnDifficulty(int step) {
    difficulty_ = std::clamp(difficulty_ + step, 0, kBossDifficulties - 1);
    bossDropR();
    refreshBossModeInfo();
}

void FormBossUI::fight() {
    // Closed bosses can be looked at, so they are turned away only here, with the same message as
    // a fight already used up today.
    if (boss_ > bossID() || isBossPlayedToday(boss_, difficulty_)) {
        return the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::BossNotOpen);
    }
    player().bossVideoReviveCount[size_t(boss_)] = 0;
    battlePlan().prepare(BattleChoice::boss(boss_, difficulty_));
}

void FormBossUI::claimReward() {
    // Keeps a second tap from granting the reward twice.
    if (player().isGetBossReward(boss_) || !isBossBeaten(boss_)) return;
    // The mark and the reward are stored together, so one is not saved without the other.
    const KeyValueStore::Hold together;
    player().setIsGetBossReward(boss_);
    refreshBossInfo();

    const BossData& data = dataOf(boss_);
    // The cast makes a negative type huge, so one comparison covers both ends of the list.
    if (size_t(data.rewardType) < std::size(kRewards)) {
        player().lastBossRewardType = data.rewardType;
        player().lastBossRewardAmount = data.rewardNum;
        kRewards[data.rewardType].grant(data.rewardNum);
        if (kRewards[data.rewardType].isBox) mapNews().remindOfBoxes();
    }
    popUp("boss_gold");
}

}  // namespace zok
