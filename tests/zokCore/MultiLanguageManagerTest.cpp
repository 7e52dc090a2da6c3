/*
 * Checks how MultiLanguageManager turns English texts and font names into those of the current
 * language. The fixture writes a small index and a Chinese data file into a temporary asset
 * folder, then lets the manager read the index. A text is shown in two steps: the index gives it
 * an id within a table, and the language's own file gives that id a translation.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <map>

#include "core/DataOutputStreamEx.h"
#include "engine/service/Files.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/MultiLanguageManager.h"

using cc::MultiLanguageManager;
using testing::UnorderedElementsAre;

namespace {

constexpr int kDesign = MultiLanguageManager::kDesignTable, kUI = MultiLanguageManager::kUI;

// English is the source language; cn and kr have fonts, and only cn has translations.
class MultiLanguageManagerTest : public testing::Test {
protected:
    MultiLanguageManagerTest() {
        std::filesystem::create_directories(folder.file("i18n/cn"));
        engine::Files::get().setAssetFolder(folder.file(""));

        Out index(folder.file("i18n/i18n.bin"));
        index.writeShort(1);
        texts(index, {"unused", "pair"});
        index.writeShort(3);
        fonts(index, "en", {"bold.ttf", "thin.ttf", "numbers.fnt"});
        // Fonts match by their position in the English list, so heavy.ttf stands in for bold.ttf.
        // The empty second name here, and the names kr lacks, leave the font asked for as it is.
        fonts(index, "cn", {"heavy.ttf", "", "numbers.fnt", "more.ttf"});
        fonts(index, "kr", {"round.ttf"});
        index.writeShort(3);
        texts(index, {"en", "cn", "kr"});
        // Four tables follow, in the same order as in the data file. kDesign asks for the first
        // and kUI for the second.
        entries(index, {{"Kill %d", 1}, {"Both", 2}});
        // Start has two ids and the first counts: 1 leads to 开始, while 3 would lead to "wrong". No
        // translation has id 9, which the Chinese file does not contain.
        entries(index, {{"Start", 1}, {"Both", 2}, {"Start", 3}, {"No translation", 9}});
        entries(index, {});
        entries(index, {{"Fourth", 1}});
        // The writer is still open when the manager reads this file, so anything it holds back
        // must go out now.
        index.flush();

        Out chinese(folder.file("i18n/cn/data.bin"));
        translations(chinese, {{1, "杀 %d"}, {2, "两 0"}});
        // Id 1 comes twice, and the tests expect the first translation to stay.
        translations(chinese, {{1, "开始"}, {2, "两 1"}, {1, "twice"}, {3, "wrong"}});
        translations(chinese, {});
        translations(chinese, {{1, "四"}});
        chinese.flush();

        manager.initWithFile("i18n/i18n.bin");
    }

    TempFolder folder;
    MultiLanguageManager manager;

private:
    using Out = zok::DataOutputStreamEx;

    static void texts(Out& out, std::initializer_list<const char*> texts) {
        for (const char* text : texts) out.writeUTF(std::string(text));
    }
    static void fonts(Out& out, const char* tag, std::initializer_list<const char*> paths) {
        texts(out, {tag});
        out.writeShort(static_cast<int>(paths.size()));
        texts(out, paths);
    }
    static void entries(Out& out, std::vector<std::pair<const char*, int>> ids) {
        out.writeInt(static_cast<int>(ids.size()));
        for (const auto& [text, id] : ids) {
            texts(out, {text});
            out.writeInt(id);
        }
    }
    static void translations(Out& out, std::vector<std::pair<int, const char*>> translated) {
        out.writeInt(static_cast<int>(translated.size()));
        for (const auto& [id, text] : translated) {
            out.writeInt(id);
            texts(out, {text});
        }
    }
};

TEST_F(MultiLanguageManagerTest, TranslatesWhenTheTextIsShown) {
    EXPECT_EQ(manager.getString("Start", kUI, true), "Start");
    manager.changeLanguageByTag("cn");
    EXPECT_EQ(manager.getCurrentLanguageIndex(), 1);
    // Start is not in the design table, so it stays English until searchOthers lets the UI table
    // answer. Both has id 2 in two tables, and the table asked for wins: 两 1 for kUI, 两 0 for
    // kDesign.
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
    // An entry in the index is not enough; the current language must translate its id.
    EXPECT_FALSE(manager.isStringExists("No translation"));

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
    for (const auto& [tag, fonts] : expected) {
        manager.changeLanguageByTag(tag);
        EXPECT_EQ(manager.getCurrentLanguageFontPath("bold.ttf"), fonts[0]);
        EXPECT_EQ(manager.getCurrentLanguageFontPath("thin.ttf"), fonts[1]);
        EXPECT_EQ(manager.getCurrentLanguageFontPath("other.ttf"), fonts[2]);
    }
}

TEST_F(MultiLanguageManagerTest, ShowsTextsAsWrittenWithoutItsFiles) {
    const auto size = std::filesystem::file_size(folder.file("i18n/i18n.bin"));
    // left is compared before it is lowered, so the body sees size - 1 down to 0, and the wrap of
    // the unsigned value after that is never used. A file of 3 bytes would be cut to 2, 1 and 0.
    for (uintmax_t left = size; left-- > 0;) {
        std::filesystem::resize_file(folder.file("i18n/i18n.bin"), left);
        manager.initWithFile("i18n/i18n.bin");
        manager.changeLanguageByTag("jp");
        EXPECT_EQ(manager.getString("Start", kUI, true), "Start");
        EXPECT_EQ(manager.getCurrentLanguageFontPath("thin.ttf"), "thin.ttf");
    }
    // The last index was empty, so there was no language to choose, and -1 stands for none.
    EXPECT_EQ(manager.getCurrentLanguageIndex(), -1);
    manager.initWithFile("i18n/none.bin");
    EXPECT_EQ(manager.getString("Start", kUI, true), "Start");
}

}  // namespace
