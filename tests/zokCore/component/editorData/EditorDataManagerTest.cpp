/*
 * Writes small workbooks to a temporary file and checks how the manager answers for cells, links
 * and rows. The short helpers fix the template arguments, so that each test reads as sheet, row
 * and column. Questions of the wrong type or outside the tables get neutral answers rather than
 * errors, and files that are missing or cut are named in the log.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/Log.h"
#include "tests/support/TempFolder.h"
#include "tests/support/Workbook.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace cc {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct EditorDataManagerTest : testing::Test {
    void load(const Workbook& book) {
        book.write(path);
        data.initGameDataWithFile(path);
    }
    int number(int sheet, int row, int column) { return data.getValue<int>(sheet, row, column); }
    std::string text(int sheet, int row, int column) {
        return data.getString<std::string>(sheet, row, column);
    }
    std::vector<int> pair(int sheet, int row, int column) {
        return data.getVector<int>(sheet, row, column);
    }

    TempFolder folder;
    // Made from the folder, which must therefore stay declared before it.
    std::string path = folder.file("gamedata.bin");
    EditorDataManager data;
};

TEST_F(EditorDataManagerTest, AnswersByTheTypeOfTheColumn) {
    Workbook book;
    // The first list gives the column types. Here 0 holds text, 2 and 3 hold pairs, 9 holds no
    // data, and the others hold single numbers.
    book.sheet(1, {0, 1, 2, 3, 4, 5, 6, 9, 1})
        .row({"天空", 70000, {1, 2}, {2, 1}, -1, 5, 6, 0, 7})
        .row({"", -70000, {1, 2}, {-3, -4}, 7, 7, 7, 0, 5});
    book.sheet(2, {1, 0}).row({5, "天空"});
    load(book);

    // Sheet 0 was never written, yet sheet 1 keeps its number and 0 counts as empty.
    EXPECT_EQ(data.getDataCountByType(0), 0);
    EXPECT_EQ(data.getDataCountByType(1), 2);
    EXPECT_EQ(text(1, 0, 0), "天空");
    EXPECT_EQ(number(1, 0, 1), 70000);
    EXPECT_THAT(pair(1, 0, 2), ElementsAre(1, 2));
    EXPECT_THAT(pair(1, 0, 3), ElementsAre(2, 1));
    EXPECT_EQ(number(1, 0, 4), -1);
    EXPECT_EQ(number(1, 0, 5), 5);
    EXPECT_EQ(number(1, 0, 6), 6);
    EXPECT_EQ(number(1, 0, 8), 7);  // behind a column that has no data
    EXPECT_EQ(number(1, 1, 1), -70000);
    EXPECT_THAT(pair(1, 1, 3), ElementsAre(-3, -4));
    EXPECT_EQ(number(2, 0, 0), 5);
    EXPECT_EQ(text(2, 0, 1), "天空");

    // Values are not converted: text asked for as a number gives 0, and 70000 asked for as text
    // gives an empty string.
    EXPECT_EQ(number(1, 0, 0), 0);
    EXPECT_EQ(text(1, 0, 1), "");
    EXPECT_THAT(pair(1, 0, 4), IsEmpty());
    EXPECT_EQ(number(1, 0, 7), 0);
}

TEST_F(EditorDataManagerTest, FollowsLinks) {
    Workbook book;
    // A link is a type, an index and up to two values, so {46, 3, -5, 6} leads to index 3 of type
    // 46.
    book.sheet(0, {1}).row({1}, {{46, 3, -5, 6}, {8, 13}}).row({2});
    load(book);

    EXPECT_EQ(data.getLinkDataCount(0, 0), 2);
    EXPECT_EQ(data.getLinkDataType(0, 0, 0), 46);
    EXPECT_EQ(data.getLinkDataIndex(0, 0, 0), 3);
    EXPECT_EQ(data.getLinkDataValue1(0, 0, 0), -5);
    EXPECT_EQ(data.getLinkDataValue2(0, 0, 0), 6);
    EXPECT_EQ(data.getLinkDataIndex(0, 0, 1), 13);
    EXPECT_EQ(data.getLinkDataCount(0, 1), 0);

    EXPECT_EQ(data.getLinkDataType(0, 0, 2), -1);
    EXPECT_EQ(data.getLinkDataType(0, 0, -1), -1);
    EXPECT_EQ(data.getLinkDataType(0, 1, 0), -1);
    // A row without links counts 0, but a row or sheet that does not exist gives -1.
    EXPECT_EQ(data.getLinkDataCount(0, 2), -1);
    EXPECT_EQ(data.getLinkDataCount(1, 0), -1);
}

TEST_F(EditorDataManagerTest, AnswersNeutrallyOutsideOfItsTables) {
    Workbook book;
    book.sheet(0, {1, 0, 2}).row({1, "a", {1, 2}});
    load(book);

    // Each triple has just one coordinate outside the single sheet, the single row or the three
    // columns, on either side.
    const int outside[][3] = {{-1, 0, 0}, {1, 0, 0}, {0, -1, 0}, {0, 1, 0}, {0, 0, -1}, {0, 0, 3}};
    for (const auto& [sheet, row, column] : outside) {
        EXPECT_EQ(number(sheet, row, column), 0);
        EXPECT_EQ(text(sheet, row, column), "");
        EXPECT_THAT(pair(sheet, row, column), IsEmpty());
    }
    EXPECT_EQ(data.getDataCountByType(-1), 0);
    EXPECT_EQ(data.getDataCountByType(1), 0);
}

TEST_F(EditorDataManagerTest, AMissingWorkbookIsSaidOnceAndEmpty) {
    const engine::LogCapture log;
    data.initGameDataWithFile("gamedata.bin");
    EXPECT_EQ(log.count("LoadFile :gamedata.bin Failed!"), 1);
    EXPECT_EQ(data.getDataCountByType(0), 0);
}

TEST_F(EditorDataManagerTest, ACutWorkbookKeepsItsWholeRows) {
    Workbook book;
    book.sheet(0, {1, 0}).row({1, "abc"}, {{1, 2}}).row({2, "abc"}).row({3, "abc"});
    book.write(path);
    const engine::LogCapture log;
    int least = 3;
    // The size is lowered before the body runs, so the first round is one byte short of the whole
    // file and the last has an empty one.
    for (auto size = std::filesystem::file_size(path); size-- > 0;) {
        std::filesystem::resize_file(path, size);
        data.initGameDataWithFile(path);
        const int rows = data.getDataCountByType(0);
        // Shorter files may never give more rows than longer ones. The same manager loads each of
        // them, so rows from an earlier load would show here.
        ASSERT_LE(rows, least);
        least = rows;
        // The first column counts from 1, so a row that was only half read or is out of place is
        // found.
        for (int row = 0; row < rows; ++row) ASSERT_EQ(number(0, row, 0), row + 1);
    }
    EXPECT_EQ(least, 0);
    EXPECT_GT(log.count(path + " is damaged; the rest of it is missing"), 0);
}

}  // namespace
}  // namespace cc
