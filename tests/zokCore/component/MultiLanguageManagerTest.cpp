/*
 * Checks what MultiLanguageManager shows for texts and fonts as the language changes, and when its
 * index is cut short or missing. LanguageFiles supplies the files and their paths, so the fixture
 * only has to load the index. Every test gets a fresh manager, which shows texts as written until
 * a language is chosen by tag.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <map>

#include "tests/support/LanguageFiles.h"
#include "zokCore/component/MultiLanguageManager.h"

using cc::MultiLanguageManager;
using testing::UnorderedElementsAre;

namespace {

constexpr int kDesign = MultiLanguageManager::kDesignTable, kUI = MultiLanguageManager::kUI;

class MultiLanguageManagerTest : public testing::Test {
protected:
    // Members are built before this body runs, so files is complete when the index is read.
    MultiLanguageManagerTest() { manager.initWithFile("i18n/i18n.bin"); }

    LanguageFiles files;
    MultiLanguageManager manager;
};

TEST_F(MultiLanguageManagerTest, TranslatesWhenTheTextIsShown) {
    EXPECT_EQ(manager.getString("Start", kUI, true), "Start");
    manager.changeLanguageByTag("cn");
    EXPECT_EQ(manager.getCurrentLanguageIndex(), 1);
    // Both shows that the table asked for goes first, Fourth that searchOthers reaches further
    // tables, and the last two rows that a text without a translation comes back unchanged.
    const struct {
        const char* text;
        int type;
        bool searchOthers;
        const char* shown;
    } cases[] = {
        {"Start", kUI, false, "开始"},
        {"Start", kDesign, false, "Start"},
        {"Start", kDesign, true, "开始"},
        {"Both", kUI, true, "两 1"},
        {"Both", kDesign, true, "两 0"},
        {"Fourth", kUI, true, "四"},
        {"No translation", kUI, true, "No translation"},
        {"No id", kUI, true, "No id"},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(manager.getString(each.text, each.type, each.searchOthers), each.shown);
    }
    EXPECT_TRUE(manager.isStringExists("Fourth"));
    EXPECT_FALSE(manager.isStringExists("No translation"));

    // An unknown tag changes nothing, so cn stays current.
    manager.changeLanguageByTag("fr");
    EXPECT_EQ(manager.getCurrentLanguageTag(), "cn");
    // Without a file of its own it shows what the last language had.
    manager.changeLanguageByTag("kr");
    EXPECT_EQ(manager.getCurrentLanguageIndex(), 2);
    EXPECT_EQ(manager.getString("Start", kUI, true), "开始");
    manager.changeLanguageByTag("en");
    EXPECT_EQ(manager.getString("Start", kUI, true), "Start");
    EXPECT_THAT(manager.getExistLanguageTag(), UnorderedElementsAre("en", "cn", "kr"));
}

TEST_F(MultiLanguageManagerTest, HasFontsForEachLanguage) {
    const std::map<std::string, std::vector<std::string>> expected = {
        {"en", {"bold.ttf", "thin.ttf", "other.ttf"}},
        {"cn", {"heavy.ttf", "thin.ttf", "other.ttf"}},
        {"kr", {"round.ttf", "thin.ttf", "other.ttf"}},
    };
    // A font without a counterpart comes back under its own name, as thin.ttf does for cn and kr,
    // and other.ttf for all three.
    for (const auto& [tag, fonts] : expected) {
        manager.changeLanguageByTag(tag);
        EXPECT_EQ(manager.getCurrentLanguageFontPath("bold.ttf"), fonts[0]);
        EXPECT_EQ(manager.getCurrentLanguageFontPath("thin.ttf"), fonts[1]);
        EXPECT_EQ(manager.getCurrentLanguageFontPath("other.ttf"), fonts[2]);
    }
}

TEST_F(MultiLanguageManagerTest, ShowsTextsAsWrittenWithoutItsFiles) {
    const auto size = std::filesystem::file_size(files.file("i18n/i18n.bin"));
    // Each round takes one more byte away, so the index breaks off at every possible place, down
    // to an empty file. Loading has to get through each of them without changing what Start shows.
    for (uintmax_t left = size; left-- > 0;) {
        std::filesystem::resize_file(files.file("i18n/i18n.bin"), left);
        manager.initWithFile("i18n/i18n.bin");
        manager.changeLanguageByTag("jp");
        EXPECT_EQ(manager.getString("Start", kUI, true), "Start");
        EXPECT_EQ(manager.getCurrentLanguageFontPath("thin.ttf"), "thin.ttf");
    }
    EXPECT_EQ(manager.getCurrentLanguageIndex(), -1);
    manager.initWithFile("i18n/none.bin");
    EXPECT_EQ(manager.getString("Start", kUI, true), "Start");
}

}  // namespace
