// What other players send may be damaged, or meant to do harm.

#include <gmock/gmock.h>

#include "data/RDEmojiData.h"
#include "engine/service/Json.h"
#include "engine/text/Label.h"
#include "fightServer/FBRole.h"
#include "game/uiform/live/ChatLine.h"
#include "game/uiform/live/RoomProtocol.h"
#include "tests/support/GameForms.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using namespace zok;
using testing::ElementsAre;

namespace {

// What is no whole number from 1 on gives no stake at all, and nothing is rounded or cut: 1.5 does
// not become 1, nor does 4294967297, which is 2^32 + 1.
TEST(StrangersTest, OnlyAWholeCostFromOneOnIsAStake) {
    for (const char* record :
         {"", "[]", R"({"isCoin":true})", R"({"isCoin":true,"cost":-500})",
          R"({"isCoin":true,"cost":0})", R"({"isCoin":true,"cost":"9"})",
          R"({"isCoin":true,"cost":1.5})", R"({"isCoin":true,"cost":4294967297})"}) {
        EXPECT_FALSE(Stake::read(engine::parseJson(record))) << record;
    }
    // Only a real true means coins. The number 1 does not, so this stake is one of jewels.
    EXPECT_EQ(Stake::read(engine::parseJson(R"({"isCoin":1,"cost":10})"))->toJson(),
              R"({"isCoin":false,"cost":10})");
    // Twice the stake is 4000000000, more than an int holds. The prize stops at the greatest int
    // and does not turn negative.
    EXPECT_EQ((Stake{true, 2000000000}.prize()), 2147483647);
}

TEST(StrangersTest, IncompleteRoomsAndLinesAreSkipped) {
    EXPECT_TRUE(RoomProtocol::readRooms("[{").empty());
    // The first entry is no object, the second has a number for its id and the third lacks its
    // count of users. They are dropped one by one, so the last still gets through.
    const auto rooms = RoomProtocol::readRooms(
        R"([7,{"roomId":3,"num":1},{"roomId":"a"},{"roomId":"b","num":1}])");
    ASSERT_EQ(rooms.size(), 1u);
    EXPECT_EQ(rooms[0].roomId, "b");

    // The second line has no time and is dropped like the null. In the third, isMe is 1 and not
    // true, so the line is not taken for the player's own.
    const auto lines = ChatData::readHistory(R"([null,{"roomId":"r","clientId":"a","content":"{}"},
        {"roomId":"r","clientId":"b","content":"{}","time":9000000000000000000,"isMe":1}])");
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].clientId, "b");
    EXPECT_FALSE(lines[0].isMe);
    // Only has to return: the time is close to the limit of 64 bits and lies far beyond any
    // calendar date.
    lines[0].getClockText();
}

TEST(StrangersTest, TextsBreakBetweenCharacters) {
    const std::string fifty(50, 'a');
    // A piece has at most 50 bytes, so 101 make 50, 50 and 1.
    EXPECT_THAT(breakChatText(fifty + fifty + "b"), ElementsAre(fifty, fifty, "b"));
    // After 49 letters the two bytes of the é would be bytes 50 and 51. The break moves before it,
    // and the first piece stays one byte short.
    EXPECT_THAT(breakChatText(fifty.substr(1) + "éa"), ElementsAre(fifty.substr(1), "éa"));
    // These bytes only ever continue a character, so there is no beginning to step back to. The
    // text must still be cut, 120 bytes into three pieces, and the loop must end.
    EXPECT_EQ(breakChatText(std::string(120, '\x80')).size(), 3u);
}

TEST(StrangersTest, TextsBreakAtASpaceWhereThereIsOne) {
    const std::string ten = "nine chars";
    const std::string forty = ten + ten + ten + ten;
    // With " two words" the text has exactly 50 bytes and stays whole. " three words" makes 52, so
    // it breaks at the last space that fits, and that space is dropped.
    EXPECT_THAT(breakChatText(forty + " two words"), ElementsAre(forty + " two words"));
    EXPECT_THAT(breakChatText(forty + " three words"), ElementsAre(forty + " three", "words"));
    const std::string fifty(50, 'a');
    // The space right after a full piece is swallowed too, or the next would begin with it. In the
    // case below the only space comes after the limit, so the cut falls at 50 in the middle of a
    // word.
    EXPECT_THAT(breakChatText(fifty + " b"), ElementsAre(fifty, "b"));
    EXPECT_THAT(breakChatText(fifty + "b c"), ElementsAre(fifty, "b c"));
}

TEST(StrangersTest, GetNoPictureWhoseAddressTellsTheAccountsId) {
    // An id counts as told even if it is only a part of the number in the address, as 101 is of
    // 1015. The last one shares just "15&" with the address, which is not the whole id, so the
    // picture stays.
    const struct {
        const char *id, *shown;
    } kCases[] = {
        {"1015", ""}, {"101", ""}, {"", "http://cdn/?id=1015&"}, {"15&1", "http://cdn/?id=1015&"}};
    for (const auto& [id, shown] : kCases) {
        FBRole role(R"({"picture":{"data":{"url":"http://cdn/?id=1015&"}}})");
        role.id = id;
        // The role is read back from its public record, so the check sees what a stranger would
        // get.
        EXPECT_EQ(FBRole(role.toPublicJson().c_str()).pictureUrl, shown) << id;
    }
}

using OwnChatLineTest = JavaHost;

TEST_F(OwnChatLineTest, TellsStrangersNameAndPictureButNotTheAccountsId) {
    loadPlayerWithTables();
    ZokSDK::getConfig(11);
    ZokSDK::login();
    pass(1);
    // The id comes from the logged-in account itself, so the search below looks for the very text
    // that must not leave the device.
    const std::string account = engine::parseJson(ZokSDK::me())["id"].asString();
    const std::string line = ChatMessage::writeText("hello");
    EXPECT_THAT(line, testing::ContainsRegex("Captain.*portraits"));
    EXPECT_THAT(line, testing::Not(testing::HasSubstr(account)));
}

using ChatLineTest = GameForms;

TEST_F(ChatLineTest, ShowsWhatIsSoundOfAMessage) {
    // Longer texts make a higher line, from 90 to 154, but a million letters stop at 244. An emoji
    // number above 20, below zero or too large for an int leaves the emoji's place empty.
    const struct {
        std::string content;
        std::string shown;  // the one of bubble, emoji and challenge
        float height;
        size_t emojis = 0;
    } kCases[] = {
        {R"("hello")", "or10", 90},
        {'"' + std::string(120, 'x') + '"', "or10", 154},
        {'"' + std::string(1000000, 'x') + '"', "or10", 244},
        {R"("emoji_99999999999")", "or23", 90},
        {R"("emoji_20")", "or23", 90, 1},
        {R"("emoji_21")", "or23", 90},
        {R"("emoji_-4")", "or23", 90},
        {R"({"cost":-5,"power":"much"})", "or14", 90},
        {"[1]", "or10", 90},
    };
    for (const auto& each : kCases) {
        const auto message =
            ChatMessage::read(R"({"userName":"%s","userInfo":"{","content":)" + each.content + "}");
        cc::UIBase* line = createChatLine({}, *message);
        // Exactly one of the three parts may be visible, or a bubble would lie over an emoji or a
        // challenge.
        for (const char* part : {"or10", "or23", "or14"})
            EXPECT_EQ(line->isShown(part), part == each.shown) << each.content;
        EXPECT_EQ(line->getContentSize().height, each.height) << each.content;
        EXPECT_EQ(line->findChildByName("or25")->getChildrenCount(), each.emojis) << each.content;
        // A challenge with a stake of -5 is still drawn, but without the means to join it.
        EXPECT_FALSE(message->challenge && message->challenge->canBeJoined);
    }
    EXPECT_FALSE(ChatMessage::read("\"a text\""));
}

TEST_F(ChatLineTest, FillsItsLinesInsteadOfBalancingThem) {
    const auto message = ChatMessage::read(
        R"({"userName":"a","userInfo":"","content":"mmmm mmmm mmmm mmmm mmmm mmmm m"})");
    cc::UIBase* line = createChatLine({}, *message);
    const engine::Label* text = line->findChildByName<cc::UILabelBase*>("tb10")->getBaseLabel();
    const std::vector<engine::TextLine>& lines = text->getLayout().lines;
    ASSERT_EQ(lines.size(), 2u);
    // Of the seven words six fill the first line and one is left over. Balanced lines would be
    // about equally wide, and the first could not be twice the second.
    EXPECT_GT(lines[0].width, 2 * lines[1].width);
}

TEST_F(ChatLineTest, CutsLongNames) {
    // The name comes from the record, or from the user's info where the record has none. Both ways
    // have to cut the 20 letters to 16.
    for (const char* sender :
         {R"("userName":"abcdefghijklmnopqrst","userInfo":"")",
          R"("userName":"","userInfo":"{\"name\":\"abcdefghijklmnopqrst\"}")"}) {
        const auto message =
            ChatMessage::read('{' + std::string(sender) + R"(,"content":"hello"})");
        EXPECT_EQ(labelText("tb6", createChatLine({}, *message)), "abcdefghijklmnop");
    }
}

}  // namespace
