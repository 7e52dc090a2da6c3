/*
 * Registers two tables under their keys and fetches them back by key and class, or by class alone.
 * Each stand-alone table notes in init how many rows its sheet has, which tells one from the
 * other: 1 for the areas, 2 for the stars.
 */
#include <gtest/gtest.h>

#include "data/RunDataManager.h"
#include "tests/support/Workbook.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace zok {
namespace {

// Tables as the game has them, on sheets of their own.
template <int sheet>
struct RowCount : RDDelegate {
    bool init() override {
        rows = the<cc::EditorDataManager>().getDataCountByType(sheet);
        return true;
    }
    // Stays at -1 until init has run, so a table never filled differs from an empty one.
    int rows = -1;
};
using Areas = RowCount<0>;
using Stars = RowCount<1>;

TEST(RunDataManagerTest, GivesATableByItsKeyAndClass) {
    Workbook book;
    book.sheet(0, {Workbook::kInteger}).row({1});
    book.sheet(1, {Workbook::kInteger}).row({1}).row({2});
    book.load();

    RunDataManager manager;
    manager.addTable<Areas>(RunDataManager::StarArea);
    manager.addTable<Stars>(RunDataManager::Star);

    ASSERT_NE(manager.getTable<Stars>(RunDataManager::Star), nullptr);
    EXPECT_EQ(manager.getTable<Stars>(RunDataManager::Star)->rows, 2);
    EXPECT_EQ(manager.getTable<Areas>(RunDataManager::StarArea)->rows, 1);
    EXPECT_EQ(manager.getTable<Stars>().rows, 2) << "without its key it is the same table";
    // The key exists but holds a table of another class, which gives null.
    EXPECT_EQ(manager.getTable<Areas>(RunDataManager::Star), nullptr);
    EXPECT_EQ(manager.getTable<Areas>(RunDataManager::Type(15)), nullptr);
}

}  // namespace
}  // namespace zok
