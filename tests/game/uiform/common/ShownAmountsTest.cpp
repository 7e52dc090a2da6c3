// What stands beside a button is what a tap on it brings or costs.

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/base/Clock.h"
#include "platform/abManager.h"
#include "player/DailyTaskManager.h"
#include "tests/support/GameForms.h"
#include "tests/support/JavaHost.h"
#include "tests/support/OwnedGoods.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace {

// One button and what a tap on it should change. The number of goods also tells the search how
// many amounts to find, so anything that comes without a number belongs in bought, not in goods.
struct Deal {
    const char *form, *button;
    // What the amounts are, from left to right; a price begins with "-".
    std::vector<std::string> goods;
    // What reports the end of the video that the button plays.
    const char* video = nullptr;
    // What comes without a number.
    GoodsCounts bought = {};
};

// The goods must stand in the order in which their labels appear on the screen, since amounts and
// names are matched by position.
const Deal kDeals[] = {
    {"savemezuan", "or2", {"-jewels"}},
    {"50zuannext", "or4", {"-jewels"}},
    {"fb_reward", "or3", {"jewels"}},
    {"zhulijinbi", "or4", {"coins"}, "RewardAD_upgrade"},
    {"liaojichou", "or9", {"-jewels"}},
    {"liaojichou", "or10", {"-jewels"}},
    {"liaojichou", "or11", {"-jewels"}},
    {"pvp_zhu", "bt1", {"-coins"}},
    {"pvp_zhu", "or18", {"coins"}},
    {"pvp_reward", "or82", {"coins", "pvp-coins", "jewels"}},
    {"pvp_reward", "or83", {"coins", "pvp-coins", "jewels"}},
    {"pvp_reward", "or84", {"coins", "pvp-coins", "jewels"}},
    {"pvp_reward", "or85", {"coins", "pvp-coins"}},
    {"pvp_reward", "or86", {"coins", "pvp-coins", "jewels"}},
    {"pvp_reward", "or87", {"pvp-coins", "jewels"}},
    {"sdj_dh", "or9", {"bells", "-jewels"}},
    {"sdj_dh", "or10", {"bells", "-jewels"}},
    {"sdj_dh", "or11", {"bells", "-jewels"}},
    {"vipzuan", "bt1", {"box", "jewels"}},
    {"box", "bt1", {"-jewels"}, nullptr, {{"box", 1}}},
    {"box", "bt2", {"-jewels"}, nullptr, {{"epic-box", 1}}},
    {"box", "bt3", {"-coins"}, nullptr, {{"box", 1}}},
    {"box", "bt4", {"-coins"}, nullptr, {{"epic-box", 1}}},
};

// 0 for a text without a number; "+6,000" is 6000.
int amountIn(const std::string& text) {
    // Digits from the whole text run together, so "2 x 30" would read as 230; a label should hold
    // a single number. The unsigned char keeps bytes of non-ASCII letters within the range that
    // isdigit accepts.
    std::string digits;
    std::copy_if(text.begin(), text.end(), std::back_inserter(digits),
                 [](unsigned char letter) { return std::isdigit(letter); });
    return std::atoi(digits.c_str());
}

void findAmounts(const Node& node, std::vector<std::pair<float, int>>& found) {
    // Returning here skips the children too, so labels inside a hidden panel do not count.
    if (!node.isVisible()) return;
    const auto* label = dynamic_cast<const cc::UILabelBase*>(&node);
    const int amount = label ? amountIn(label->getString()) : 0;
    // World coordinates make labels with different parents comparable from left to right.
    if (amount > 0) found.emplace_back(node.convertToWorldSpace({}).x, amount);
    for (const auto& child : node.getChildren()) findAmounts(*child, found);
}

// From left to right: those on the button, or else in what holds it, until there are so many.
std::vector<int> amountsBeside(const Node* button, size_t count) {
    std::vector<std::pair<float, int>> found;
    // Climbs one parent at a time until enough amounts turn up. Each holder contains the previous
    // one, so the list is emptied first or the same labels would count twice. The result can hold
    // more than count, or fewer at the root, and a null button gives none.
    for (const Node* holder = button; holder && found.size() < count;
         holder = holder->getParent()) {
        found.clear();
        findAmounts(*holder, found);
    }
    // Pairs sort by their first member, the x position.
    std::sort(found.begin(), found.end());
    std::vector<int> amounts;
    for (const auto& each : found) amounts.push_back(each.second);
    return amounts;
}

// Without a network nobody can spend anything.
class Host : public JavaHost {
    // GoogleTest leaves TestBody purely virtual; an empty one allows a Host to be made as an
    // ordinary member.
    void TestBody() override {}
};

class ShownAmountsTest : public GameForms {
protected:
    ShownAmountsTest() {
        money().plusCoin(100000);
        money().plusJewel(3000);
        // Covers the tiers from 1 up to the last, the same number that the table's "pvp_reward"
        // rows are compared with.
        for (int tier = 1; tier < zok::kTierCount; ++tier) rankedPvp().setRankReward(tier);
        rankedPvp().setMintLevel();
    }

    const Host host;
};

TEST_F(ShownAmountsTest, AreWhatThePurseGainsOrLoses) {
    for (const Deal& deal : kDeals) {
        SCOPED_TRACE(std::string(deal.form) + "/" + deal.button);
        // Set afresh for each row, so two hours lie behind it whatever an earlier row has done.
        rankedPvp().setMintTime(engine::Clock::seconds() - 7200);
        const GoodsCounts before = ownedGoods();
        popUp(deal.form);
        frames(30);
        const cc::UIBase* button = top().findChildByName(deal.button);
        ASSERT_TRUE(button);
        const std::vector<int> amounts = amountsBeside(button, deal.goods.size());
        // An extra number nearby would shift the matching by position, so the count must fit
        // exactly.
        ASSERT_EQ(amounts.size(), deal.goods.size());
        GoodsCounts shown = deal.bought;
        for (size_t i = 0; i < amounts.size(); ++i) {
            const bool isPrice = deal.goods[i][0] == '-';
            // isPrice doubles as the offset: "-jewels" loses its first character, "coins" keeps
            // all. With 50 on the label, a price is entered as -50 and a gain as 50.
            shown[deal.goods[i].substr(isPrice)] = isPrice ? -amounts[i] : amounts[i];
        }

        // Where a video pays, its closing report is sent directly instead of tapping and waiting.
        deal.video ? broadcast(deal.video) : tap(deal.button);
        // Compares the whole change, so goods that the form does not mention make the row fail
        // too.
        EXPECT_EQ(goodsSince(before), shown);
        removeAllPopUps();
        frames(3);
    }
}

TEST_F(ShownAmountsTest, OfEachTiersRewardAreCompared) {
    // form is a plain pointer; the std::string makes this compare the text, not the addresses.
    const auto isOfTier = [](const Deal& deal) { return deal.form == std::string("pvp_reward"); };
    EXPECT_EQ(std::count_if(std::begin(kDeals), std::end(kDeals), isOfTier), zok::kTierCount - 1)
        << "a new tier needs a row in kDeals";
}

TEST_F(ShownAmountsTest, OfTheThanksForAnUpdateHaveComeWithThem) {
    the<DailyTaskManager>().initDailyTask();
    player().setDailyRewardPending(false);  // the title would pay that, too
    remoteSwitches().cur_version = 31;
    player().setRefeshReward(true);
    // Taken before the title opens, because the jewels arrive without a tap and are already there
    // when the form shows its number.
    const GoodsCounts before = ownedGoods();
    forms().runWithFormByName("cover", 0);
    ASSERT_EQ(topFormName(), "gengxin1");
    EXPECT_EQ(goodsSince(before), (GoodsCounts{{"jewels", amountsBeside(&top(), 1).at(0)}}));
}

}  // namespace
