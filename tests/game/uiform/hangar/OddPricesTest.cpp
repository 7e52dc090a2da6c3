// Prices that other design tables may have, and the sample ones have not.

#include <gtest/gtest.h>

#include "data/RDAirIDData.h"
#include "game/uiform/hangar/PlaneStat.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"
#include "zokCore/component/ui/UICustomBase.h"

using namespace zok;

namespace {

// Rewrites rows of the loaded plane table and then uses the real hangar forms, so a price must be
// set before popUp() opens the form.
class OddPricesTest : public GameForms {
protected:
    OddPricesTest() { player().setTitanDebrisCount(30); }

    // Takes the const away from the table's own row; the forms read the changed values from there.
    static AirData& rowOf(int plane) { return const_cast<AirData&>(the<RDAirIDData>().at(plane)); }
    // Their names from the top, after which they are gone.
    static std::string takePopUps() {
        // Each name is followed by a space, and a prompt stands before the form it covers, as in
        // "online level_t_1 ".
        std::string names;
        for (; forms().isPopUpFormExit(); forms().removePopUpForm()) {
            names += top().getFormName() + " ";
        }
        return names;
    }
};

TEST_F(OddPricesTest, AnUpgradeIsSoldOnlyForAKnownCurrency) {
    // The rows share one player. An unknown currency is refused even at price 0, and 31 is more
    // than the 30 he has. Then 12 are paid, which leaves 18 and level 1; the list has no second
    // price, so the last try changes nothing.
    const struct {
        AirData::Costs costs;
        int level, debris;  // after the try
    } kCases[] = {{{}, 0, 30},
                  {{{7, 0}}, 0, 30},
                  {{{PlaneStat::kDebris, 31}}, 0, 30},
                  {{{PlaneStat::kDebris, 12}}, 1, 18},
                  {{{PlaneStat::kDebris, 12}}, 1, 18}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(&each - kCases);
        rowOf(0).dodgeCosts = each.costs;
        player().hangarPlaneId = 0;
        popUp("level_t_2");
        tap("bt5");
        EXPECT_EQ(PlaneStat(PlaneStat::kDodge, 0).getLevel(), each.level);
        EXPECT_EQ(player().titanDebrisCount(), each.debris);
        EXPECT_EQ(takePopUps(), "level_t_2 ");
    }
}

// There is no host, and so no network.
TEST_F(OddPricesTest, ARefusedUnlockOpensOnePromptOnEitherButton) {
    constexpr int kCoins = 1, kJewels = 2, kDebris = 3, kTitan = 9, kOther = 4;
    // A coin would be affordable but needs the network, 900 jewels are too many, and 31 debris is
    // one too many. Exactly 30 is enough: the plane is unlocked, no form stays open and no debris
    // is left.
    const struct {
        int plane, kind, price;
        const char *button, *popUps;
    } kCases[] = {{kTitan, kCoins, 1, "or10", "online level_t_1 "},
                  {kTitan, kJewels, 900, "or10", "morestar level_t_1 "},
                  {kOther, kDebris, 31, "bt2", "tan_tips2 level_t_1 "},
                  {kOther, kDebris, 30, "bt2", ""}};
    money().plusCoin(500);
    money().plusStars(400);
    for (const auto& each : kCases) {
        SCOPED_TRACE(&each - kCases);
        rowOf(each.plane).costType = each.kind;
        rowOf(each.plane).costNum = each.price;
        player().hangarPlaneId = each.plane;
        popUp("level_t_1");
        tap(each.button);
        EXPECT_EQ(takePopUps(), each.popUps);
    }
    EXPECT_FALSE(player().planeUnlockStatus(kTitan));
    EXPECT_TRUE(player().planeUnlockStatus(kOther));
    EXPECT_EQ(player().titanDebrisCount(), 0);
}

}  // namespace
