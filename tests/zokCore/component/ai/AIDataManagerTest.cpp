/*
 * Writes the first bytes of a hand-made AI file to a temporary folder and checks what the manager
 * reads from them. One test reads the whole table, the other tries each shorter length.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "tests/support/TempFolder.h"
#include "tools/assetc/base/Text.h"
#include "zokCore/component/ai/AIDataManager.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// clang-format off
const std::vector<unsigned char> kFile = {
    0, 2,                                                       // types of conditions
    0, 2,  0, 1,  0, 0,
    0, 2,  0, 7,  0, 6, 0, 5, 0, 1, 0, 2, 0, 9, 0, 0, 0, 6,     // the later one holds
    0, 1,  0, 4,  0, 2,  0, 3, 0, 4,                            // types of actions
    0, 2,                                                       // AIs
    0, 1, 'A',  0x80, 0,                                        // without states
    0, 1, 'B',  0, 1,  0, 1, 'S',  0, 1,  0, 2, 0, 1, 0, 1,
    0xff, 0, 8,                                                 // of a type that is not declared
    0, 0, 2,  0, 0, 0, 0,  0, 0, 0, 3, 0, 0, 0, 4,  0, 1, 'x',  0xff, 0xfe,  0, 1, 0, 0,
              0, 0, 0, 1, 0, 0, 0, 7,
    0, 4,  0, 1, 'y',  0xff, 0xfd,
    0, 4,  0, 1, 'z',  0, 5,
};
// clang-format on

cc::AIDataManager readFirst(size_t bytes) {
    // The folder need only last until the file is read, since the manager is returned by value and
    // used without it.
    TempFolder folder;
    assetc::writeText(folder.file("ai.bin"), {kFile.begin(), kFile.begin() + bytes});
    cc::AIDataManager data;
    data.initWithFile(folder.file("ai.bin"));
    return data;
}

TEST(AIDataManagerTest, EachPoolNumbersItsOwnValues) {
    const cc::AIDataManager data = readFirst(kFile.size());
    ASSERT_EQ(data.getAICount(), 2);
    EXPECT_THAT(data.getAI(0)->states, IsEmpty());

    const cc::AICondActionBlock& block = data.getAI(1)->states.at(0).blocks.at(0);
    // The type of this condition is not declared. It stays in the block without parameters, and
    // reading goes on correctly with the next one.
    EXPECT_EQ(block.conditions.at(0).connective, -1);
    EXPECT_THAT(block.conditions.at(0).parameters, IsEmpty());
    // These are places in pools, not values. Lists, integers and texts are counted apart, so 0 and
    // 1 turn up more than once.
    EXPECT_THAT(block.conditions.at(1).parameters, ElementsAre(0, 1, 0, 0, 1, 2));
    EXPECT_THAT(block.actions.at(0).parameters, ElementsAre(1, 2));
    EXPECT_THAT(block.elseActions.at(0).parameters, ElementsAre(2, 3));

    EXPECT_THAT(data.getList(0), IsEmpty());
    EXPECT_THAT(data.getList(1), ElementsAre(3, 4));
    EXPECT_THAT(data.getList(2), ElementsAre(7));
    EXPECT_EQ(data.getInteger(0), -2);
    EXPECT_EQ(data.getInteger(1), 65536);
    EXPECT_EQ(data.getInteger(2), -3);
    EXPECT_EQ(data.getText(2), "z");
    EXPECT_EQ(data.getText(3), "");
}

TEST(AIDataManagerTest, AFileThatIsCutShortKeepsItsWholeAIs) {
    // The rows up to there take 2 + 6 + 18 + 10 + 2 + 5 = 43 bytes; a change to them must be
    // followed here.
    constexpr size_t kEndOfFirstAI = 43;
    for (size_t bytes = 0; bytes < kFile.size(); ++bytes) {
        engine::LogCapture log;
        // The comparison counts as 0 or 1. The second AI ends with the last byte of the table, so
        // no shorter file holds it whole.
        EXPECT_EQ(readFirst(bytes).getAICount(), bytes >= kEndOfFirstAI) << bytes;
        EXPECT_EQ(log.count(bytes == 0 ? "Failed!" : "cut short"), 1) << bytes;
    }
}

}  // namespace
