/*
 * Redeems a typed code. A tap on "or3" locks that button and tries the code against the developer
 * settings; other codes go to the server, whose answer carries a list of numbered rewards. Rewards
 * are looked up by type in two tables, kGoods for plain goods and kRewards for what needs a
 * function of its own, and their ranges together cover 0 to 44 without overlap. When the rewards
 * have changed the top level or the hero level, closing the notice outside a battle starts again
 * from the title.
 */
#include "game/uiform/account/FormCDkeyUI.h"

#include <algorithm>
#include <cstdlib>

#include "core/Constants.h"
#include "engine/base/MainThread.h"
#include "engine/base/Numbers.h"
#include "engine/service/KeyValueStore.h"
#include "engine/service/Settings.h"
#include "engine/widget/EditBox.h"
#include "game/layer/GameLayer.h"
#include "game/uiform/common/SceneChanges.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/Goods.h"
#include "player/WingmanManager.h"
#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/ui/UIEditBox.h"

namespace zok {

namespace {

constexpr NumberedGoods kGoods[] = {
    {0, 0, {Goods::kCoins}},
    {1, 1, {Goods::kJewels}},
    {2, 3, {Goods::kProp, GameData::kPowerProp}},
    {4, 5, {Goods::kProp, GameData::kBombProp}},
    {6, 6, {Goods::kProp, GameData::kLifeProp}},
    {7, 7, {Goods::kNormalBox}},
    {8, 8, {Goods::kEpicBox}},
    {26, 34, {Goods::kFlight, 1}},
    {39, 39, {Goods::kDebris}},
    {41, 44, {Goods::kFragment}},
};

// The first one unlocks it. A single one beyond that is lost.
void grantWingman(int wingman, int count) {
    // A wingman already owned gets the full count. For a new one the unlocking uses up one: a
    // count of 5 unlocks it and passes on 4, while 1 or 2 only unlock it.
    if (wingmen().wingmanUnlockStatus(wingman)) {
        return wingmen().setWingmanLevelCount(wingman, count);
    }
    wingmen().setWingmanUnclock(wingman);
    if (count >= 3) wingmen().setWingmanLevelCount(wingman, count - 1);
}

// Levels are opened for who has not come so far by himself.
void grantTopLevel(int index, int) {
    // In the order of types 35, 36 and 37. The maximum keeps a code from setting anyone back: at
    // level 60, type 37 leaves 60.
    constexpr int kLevels[] = {kLastLevel, 130, 50};
    player().setTopLevel(std::max(player().topLevel(), kLevels[index]));
}

void grantMergeCoins(int, int count) {
    wingmen().addWingmanCoin(count);
    wingmen().save(SAVE_WINGMAN_COIN);
}

void grantHeroLevel(int, int level) {
    // The count of this reward is the level itself. One above the last is ignored, not cut down to
    // it.
    if (level <= kLastHeroLevel) player().setHeroLevel(std::max(player().heroLevel(), level));
}

// What is no goods. `index` counts the types of a row from 0.
// clang-format off
constexpr struct {
    // Both ends belong to the row. Type 20 lies in the row from 18, so its index is 2 and it
    // unlocks plane 5.
    int firstType, lastType;
    void (*grant)(int index, int count);
} kRewards[] = {
    {9, 17, grantWingman},
    {18, 25, [](int index, int) { player().setPlaneUnclock(index + 3); }},
    {35, 37, grantTopLevel},
    {38, 38, grantMergeCoins},
    {40, 40, grantHeroLevel},
};
// clang-format on

// True when that moves the player on the map.
bool grantAll(const std::vector<cc::CDkeyReward>& rewards) {
    const engine::KeyValueStore::Hold together;
    // Taken before the rewards, to be compared afterwards. A level reward that the player has
    // already passed changes neither, and so does not count as a move.
    const int topLevel = player().topLevel(), heroLevel = player().heroLevel();
    for (const auto& reward : rewards) FormCDkeyUI::getReward(reward.goodsId, reward.goodsNum);
    return player().topLevel() != topLevel || player().heroLevel() != heroLevel;
}

// The map is built anew behind the title.
void startAgainWhenClosed(cc::UIBase* notice) {
    notice->exiting += [](cc::UIBase* form) {
        // A notice that goes with its scene is not closing and leads nowhere, nor does one closed
        // during a battle. The change is posted so that it does not start inside the notice's own
        // exit.
        const bool leads = form->isClosing() && !GameLayer::getCurrent();
        if (leads) engine::postToMainThread([] { goThroughLoadingTo(kCoverState); });
    };
}

void reachLevel(int level) {
    // Both levels are set as given, without the maximum that the rewards use.
    player().setTopLevel(level);
    player().setHeroLevel(level);
}

// False for all other codes.
bool redeemDeveloperCode(const std::string& code) {
    const engine::KeyValueStore::Hold together;
    // Empty input is ruled out first, or it would equal a setting left empty.
    if (!code.empty() && code == engine::setting("developerCode")) {
        reachLevel(100);
        money().plusTempCoinNum(1000000);
        money().plusTempJewelNum(1000000);
        for (FragmentType kind = 0; kind < 4; ++kind) player().setFragment(kind, 10000);
        return true;
    }
    const std::string prefix = engine::setting("levelCodePrefix");
    // An empty prefix would match every code, so it must be refused before the comparison.
    if (prefix.empty() || code.compare(0, prefix.size(), prefix) != 0) return false;
    // The number ends at the first character that is no digit: after the prefix, "25x" gives 25.
    // Without digits it is 0.
    const long long level = std::strtoll(code.c_str() + prefix.size(), nullptr, 10);
    reachLevel(engine::toBoundedInt(double(level)));
    return true;
}

}  // namespace

FormCDkeyUI::FormCDkeyUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    onTapPosted("or3", [this] { confirm(); });
}

// Both tables are asked, but at most one row fits. Type 36 falls in the row 35 to 37, so
// grantTopLevel gets index 1, which means level 130.
void FormCDkeyUI::getReward(int type, int count) {
    grantNumber(kGoods, type, count);
    for (const auto& reward : kRewards) {
        if (type >= reward.firstType && type <= reward.lastType) {
            reward.grant(type - reward.firstType, count);
        }
    }
}

void FormCDkeyUI::confirm() {
    const auto* input = findChildByName<cc::UIEditBox*>("or5");
    if (!input || !input->getEditBox()) return;
    // Locked until showAnswer, so that a second tap cannot send the code again while the first is
    // under way.
    allowTaps("or3", false);
    const std::string code = input->getEditBox()->getText();
    redeemDeveloperCode(code) ? goThroughLoadingTo(kCoverState) : submit(code);
}

// A good code is used up, so its rewards are granted even when the form has gone.
void FormCDkeyUI::submit(const std::string& code) {
    the<cc::ServerFunction>().sumbitCDkey(
        code, [answer = whileAlive([this](bool ok, bool moved) { showAnswer(ok, moved); })](
                  bool ok, const std::string&, const std::vector<cc::CDkeyReward>& rewards) {
            // An accepted code without rewards is shown as a bad one.
            const bool pays = ok && !rewards.empty();
            // The arguments are worked out before the call, so grantAll runs even when the form
            // has gone and the guarded answer does nothing.
            answer(pays, pays && grantAll(rewards));
        });
}

void FormCDkeyUI::showAnswer(bool ok, bool moved) {
    if (isClosing()) return;
    allowTaps("or3", true);
    if (ok) close();
    UIBase* notice = popUp(ok ? "R_code_yes" : "R_code_no");
    if (moved && notice) startAgainWhenClosed(notice);
}

}  // namespace zok
