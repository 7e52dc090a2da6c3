/*
 * Checks the CSV reader and the bit flags. Each table is written to a file in a temporary folder
 * and read back through its path, then flattened into one bracketed string, so that a whole table
 * compares as text. A fault is told through error() while the rows before it stay readable, so the
 * fault cases look at the error, the rows and the header together. The flag tests need no file.
 */
#include <gmock/gmock.h>

#include <stdexcept>

#include "core/Csv.h"
#include "core/FlagEx.h"
#include "tests/support/TempFolder.h"

namespace zok {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

Csv parse(const std::string& text) {
    const TempFolder folder;
    folder.write("table.csv", text);
    return Csv(folder.file("table.csv"));
}

// Fields in brackets, so that empty ones show.
std::string rowsOf(const Csv& table) {
    std::string text;
    for (unsigned row = 0; row < table.size(); ++row) {
        for (const std::string& field : table[row].fields()) text += "[" + field + "]";
        text += "/";
    }
    return text;
}

TEST(CsvTest, ReadsRowsOfFields) {
    const struct {
        // A line feed inside quotes comes back as \r\n, and a quote in mid-field is plain text:
        // a"b stays a"b.
        const char *file, *rows;
    } cases[] = {
        {"a,b\n1,2\n", "[a][b]/[1][2]/"},
        {"a,b\n1,2", "[a][b]/[1][2]/"},
        {",b,\n,,", "[][b][]/[][][]/"},
        {"\"say \"\"hi\"\"\",\"a,b\"", "[say \"hi\"][a,b]/"},
        {"a\"b,\"\"\n", "[a\"b][]/"},
        {"\"a\nb\"", "[a\r\nb]/"},
        {"", ""},
    };
    for (const auto& c : cases) {
        const Csv table = parse(c.file);
        EXPECT_EQ(rowsOf(table), c.rows);
        EXPECT_EQ(table.error(), "");
    }
    EXPECT_THAT(parse("a,b\n1,2").header(), ElementsAre("a", "b"));
}

TEST(CsvTest, AFaultEndsTheReadingAndKeepsTheRowsBefore) {
    const std::string returns = "语法错误： 行分隔用了回车 \r。但未使用回车换行 \r\n ";
    const std::string blank = "语法错误：有空行";
    const std::string quote =
        "语法错误： 转义字符 \" 不能完成转义 或 引号字段结尾引号没有紧贴字段分隔符";
    const struct {
        std::string file, error, rows;
    } cases[] = {
        {"a,b\r\n1,2\r\n", returns, ""},
        {"a\n\nb\n", blank, "[a]/"},
        {"a\nb\n\n", blank, "[a]/[b]/"},
        {"a\n\"b\"c\nd", quote, "[a]/"},
    };
    for (const auto& c : cases) {
        const Csv table = parse(c.file);
        EXPECT_EQ(table.error(), c.error);
        EXPECT_EQ(rowsOf(table), c.rows);
        // The header stays empty after these faults, even where the first row was read and shows
        // in rowsOf.
        EXPECT_THAT(table.header(), IsEmpty());
    }

    // This one shows only at the end of the file.
    const Csv open = parse("a,b\n\"1,2");
    EXPECT_EQ(open.error(), "语法错误： 引号字段未闭合");
    // Here the header survives the fault, unlike in the cases above.
    EXPECT_THAT(open.header(), ElementsAre("a", "b"));
}

TEST(CsvTest, ThrowsForWhatTheTableDoesNotHave) {
    const Csv table = parse("a,b");
    EXPECT_THROW(table[1], std::out_of_range);
    EXPECT_THROW(table[0][2], std::out_of_range);
    // A missing file gives an empty table and no exception.
    EXPECT_EQ(Csv("no such file").size(), 0u);
}

TEST(FlagExTest, AsksForAllFlagsOfAMask) {
    FlagEx flags(4);
    // 6 asks for bits 4 and 2, and 2 is still missing. Setting it gives 6; clearing 5 (4 and 1)
    // then leaves 2.
    EXPECT_FALSE(flags.checkFlag(6));
    flags.setFlag(2);
    EXPECT_TRUE(flags.checkFlag(6));
    flags.clearFlag(5);
    EXPECT_EQ(flags.getFlagValue(), 2);
    // An empty mask asks for nothing, so it holds for whatever is set.
    EXPECT_TRUE(flags.checkFlag(0));
    EXPECT_EQ(FlagEx::clearFlag(7, 2), 5);
    EXPECT_FALSE(FlagEx::checkFlag(4, 6));
}

}  // namespace
}  // namespace zok
