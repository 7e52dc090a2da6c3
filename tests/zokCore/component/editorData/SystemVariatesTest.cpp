/*
 * Checks a table of numbered variables: how a file sets it up, how far values reach, what the two
 * ways of clearing touch and when a listener is told of a change. The fixture loads a table of
 * three variables for each test. Numbers outside the table read as -1, which is how values() shows
 * where it begins and ends.
 */
#include <gmock/gmock.h>

#include "engine/base/MainThread.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/editorData/SystemVariates.h"

namespace cc {
namespace {

using testing::ElementsAre;

// Three variables: 0 is of kind 2, 2 of kind 1, and one pair names none.
struct SystemVariatesTest : testing::Test {
    SystemVariatesTest() {
        // The count 3, then pairs of a number and a kind: (0, 2), (255, 2) and (2, 1). The length
        // is given because the text begins with a zero.
        const std::string bytes("\0\3\0\2\xFF\2\2\1", 8);
        table.initSystemVariatesAndQuestVarWithFile(folder.write("variables", bytes));
    }
    // With the numbers before and behind the table.
    std::vector<int> values() const {
        std::vector<int> all;
        for (int i = -1; i <= 3; ++i) all.push_back(table.getSystemVariateValue(i));
        return all;
    }

    TempFolder folder;
    SystemVariates table;
};

TEST_F(SystemVariatesTest, HoldSixteenBitsAndOnlyTheLocalOnesAreReset) {
    for (int i = -1; i <= 3; ++i) table.setSystemVariateValue(i, 65536 + 7 + i);
    // This adds to the value. 65536 + 9 was stored as 9, and 9 + 32760 = 32769 is -32767 in
    // sixteen bits.
    table.changeSystemVariateValue(2, 32760);
    EXPECT_THAT(values(), ElementsAre(-1, 7, 8, -32767, -1));
    table.resetLocalLSystemVariates();
    // Just variable 0, of kind 2, is local and goes back to 0.
    EXPECT_THAT(values(), ElementsAre(-1, 0, 8, -32767, -1));
    table.clearAllSystemVariates();
    EXPECT_THAT(values(), ElementsAre(-1, 0, 0, 0, -1));
    table.initSystemVariatesAndQuestVarWithFile(folder.file("missing"));
    EXPECT_THAT(values(), testing::Each(-1));
}

TEST_F(SystemVariatesTest, AListenerHearsOfANewValueWhenItsModeSays) {
    const struct {
        int mode;
        std::vector<int> atOnce, inTheEnd;  // the old value, the new one, and what was stored
        int stored;
    } cases[] = {
        {SystemVariates::kBeforeStoring, {5, 9, 5}, {5, 9, 5}, 9},
        {SystemVariates::kAfterStoring, {5, 9, 9}, {5, 9, 9}, 9},
        {SystemVariates::kInNextFrame, {}, {5, 9, 9}, 9},
        {3, {}, {}, 5},
    };
    for (const auto& each : cases) {
        std::vector<int> heard;
        // The listener is there before the clearing and the change to 5, yet it hears of neither;
        // only the set to 9 reaches it.
        table.setSystemVariateListener(1, each.mode, [&](int before, int after) {
            heard.insert(heard.end(), {before, after, table.getSystemVariateValue(1)});
        });
        table.clearAllSystemVariates();
        table.changeSystemVariateValue(1, 5);
        table.setSystemVariateValue(1, 9);
        EXPECT_EQ(heard, each.atOnce) << each.mode;
        // The queued call writes to heard, so it has to run before this round ends.
        engine::runMainThreadQueue();
        EXPECT_EQ(heard, each.inTheEnd) << each.mode;
        EXPECT_EQ(table.getSystemVariateValue(1), each.stored) << each.mode;
    }
}

}  // namespace
}  // namespace cc
