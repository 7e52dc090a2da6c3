/*
 * Signs in on each day of the cycle and compares the reward popup with the day's cell in the
 * sign-in sheet. The popup's name is checked through the goods table, where the picture leads to
 * the name, and the amount directly. Each round resets the daily lock first and closes both forms
 * last, so the next day starts afresh.
 */
#include <gtest/gtest.h>

#include "data/RDGoodsData.h"
#include "data/TaskTables.h"
#include "game/uiform/modes/FormSignInUI.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"

namespace zok {
namespace {

using SignInTest = GameForms;

// The rewards stand in the code, and their pictures and amounts in a sheet.
TEST_F(SignInTest, EachDayGrantsWhatItsCellShows) {
    auto& cells = the<RDSignData>();
    player().setIsLevelTeached(5);
    const auto nameOfGoods = [](const cc::AnimationID& picture) {
        const std::vector<int> pair{picture.animationId, picture.actionId};
        const auto& table = the<RDGoodsData>();
        for (int goods = 0; goods < table.count(); ++goods) {
            if (table.at(goods).iconAniId == pair) return table.at(goods).name;
        }
        // An empty name means that no goods have this picture, which shows up as a mismatch.
        return std::string();
    };

    for (int day = 0; day < kSignInDays; ++day) {
        player().resetSignInEveryDay();
        popUp("signin");
        tap("or30");
        ASSERT_EQ(top().getFormName(), "get_ban") << day;
        EXPECT_EQ(textOf("tb2"), nameOfGoods(cells.getRewardImage(day))) << day;
        EXPECT_EQ(textOf("tb3"), "x" + std::to_string(cells.getRewardNumber(day))) << day;
        forms().removePopUpFormByName("get_ban");
        forms().removePopUpFormByName("signin");
    }
}

}  // namespace
}  // namespace zok
