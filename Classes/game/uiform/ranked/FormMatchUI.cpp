/*
 * Records the player's own entry, then redraws the opponents every tenth of a second so that they
 * seem to roll until the last draw stands. Each roll draws into the shared match list, shows that
 * list and schedules the next roll; the last one completes the list instead. The take-off has a
 * timer of its own, which must outlast the rolls: 6 times 0.1 s against 3 s. Leaving the form
 * retires the opponents.
 */
#include "game/uiform/ranked/FormMatchUI.h"

#include "engine/draw/Sprite.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/common/Pilots.h"
#include "game/uiform/ranked/RankedMatch.h"
#include "player/GameData.h"

namespace zok {

using cc::controlName;

namespace {

constexpr float kSecondsUntilTakeOff = 3;
constexpr int kRolls = 6;
constexpr float kRollSeconds = 0.1f;
constexpr int kProps = 5;

}  // namespace

FormMatchUI::FormMatchUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    after(kSecondsUntilTakeOff, [] { popUp("_enter"); });
    myInfo();
    roll(kRolls);
}

void FormMatchUI::myInfo() {
    // A new record on each visit, so that proProp starts empty and the loop below leaves exactly
    // five characters in it.
    UserInfo& own = *(rankedPvp().selfInfo = std::make_shared<UserInfo>());
    own.id = getOwnName();
    own.power = player().planeTotalPower();
    own.country = getOwnCountry();
    // One character for each kind, in order: with only kinds 0 and 3 set the text is "10010".
    for (int kind = 0; kind < kProps; ++kind) own.proProp += player().getPropType(kind) ? '1' : '0';
    own.planeID = player().curPlaneShipIndex;

    showFlag(findChildByName("or3"), own.country);
    setText("tb3", own.id);
    setText("tb4", own.power);
    showProps(44, own.proProp);
    showPlane(findChildByName("or75"), own.planeID);
}

void FormMatchUI::roll(int rollsLeft) {
    after(kRollSeconds, [this, rollsLeft] {
        randOpponent();
        opponentInfo();
        rollsLeft > 1 ? roll(rollsLeft - 1) : endData();
    });
}

void FormMatchUI::randOpponent() {
    ranked::drawOpponents();
}

void FormMatchUI::opponentInfo() {
    const auto& opponents = rankedPvp().matchOpponents;
    for (int i = 0; i < int(opponents.size()); ++i) {
        // The or controls of a row lie 7 apart and the tb texts 4 apart: opponent 2 uses or23,
        // or24, tb15, tb16, or78 and the props from or59. A row that the layout lacks is skipped.
        if (!findChildByName(controlName("or", 9 + 7 * i))) continue;
        const UserInfo& opponent = *opponents[i];
        showTitle(findChildByName(controlName("or", 10 + 7 * i)), i);
        setText(controlName("tb", 7 + 4 * i), opponent.id);
        setText(controlName("tb", 8 + 4 * i), opponent.power);
        showPlane(findChildByName(controlName("or", 76 + i)), opponent.planeID);
        showProps(49 + kProps * i, opponent.proProp);
    }
}

void FormMatchUI::showTitle(UIBase* holder, int opponent) {
    showFlag(holder, rankedPvp().matchOpponents[opponent]->country);
}

void FormMatchUI::showPlane(UIBase* holder, int plane) {
    if (!holder) return;
    // Every roll puts another plane into the same holder, so the previous picture has to go first.
    holder->removeAllChildren();
    const std::string frame = "img/zuan3_" + std::to_string(plane) + ".png";
    if (Sprite* picture = Sprite::createWithSpriteFrameName(frame)) holder->addChild(picture);
}

// The flags are another player's text, of any length.
void FormMatchUI::showProps(int firstMarker, const std::string& flags) {
    // Kinds beyond the end of the text count as not set, and characters after the fifth are
    // ignored.
    for (int kind = 0; kind < kProps; ++kind) {
        const char flag = kind < int(flags.size()) ? flags[kind] : '0';
        show(controlName("or", firstMarker + kind), flag >= '1' && flag <= '9');
    }
}

void FormMatchUI::endData() {
    ranked::completeMatchList();
}

void FormMatchUI::onExit() {
    UICustomBase::onExit();
    ranked::retireOpponents();
}

}  // namespace zok
