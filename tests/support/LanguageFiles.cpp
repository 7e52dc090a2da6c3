/*
 * Writes a small set of language files into a temporary folder and makes that folder the game's
 * assets. The index lists fonts for each language and then four tables that turn a source text
 * into a number. The Chinese file has four tables in the same order, which turn the number into
 * the translation. The content is full of odd cases: repeated texts and numbers, an empty table
 * and a number without translation.
 */
#include "tests/support/LanguageFiles.h"

#include <filesystem>
#include <initializer_list>
#include <utility>
#include <vector>

#include "core/DataOutputStreamEx.h"
#include "engine/service/Files.h"

namespace {

using Out = zok::DataOutputStreamEx;

void texts(Out& out, std::initializer_list<const char*> texts) {
    for (const char* text : texts) out.writeUTF(std::string(text));
}

void fonts(Out& out, const char* tag, std::initializer_list<const char*> paths) {
    texts(out, {tag});
    // The count goes first because the number of fonts differs from language to language.
    out.writeShort(static_cast<int>(paths.size()));
    texts(out, paths);
}

void entries(Out& out, const std::vector<std::pair<const char*, int>>& ids) {
    out.writeInt(static_cast<int>(ids.size()));
    for (const auto& [text, id] : ids) {
        texts(out, {text});
        out.writeInt(id);
    }
}

void translations(Out& out, const std::vector<std::pair<int, const char*>>& translated) {
    out.writeInt(static_cast<int>(translated.size()));
    for (const auto& [id, text] : translated) {
        out.writeInt(id);
        texts(out, {text});
    }
}

}  // namespace

LanguageFiles::LanguageFiles() {
    std::filesystem::create_directories(file("i18n/cn"));
    engine::Files::get().setAssetFolder(file(""));

    Out index(file("i18n/i18n.bin"));
    index.writeShort(1);
    texts(index, {"unused", "pair"});
    index.writeShort(3);
    fonts(index, "en", {"bold.ttf", "thin.ttf", "numbers.fnt"});
    fonts(index, "cn", {"heavy.ttf", "", "numbers.fnt", "more.ttf"});
    fonts(index, "kr", {"round.ttf"});
    index.writeShort(3);
    texts(index, {"en", "cn", "kr"});
    entries(index, {{"Kill %d", 1}, {"Both", 2}});
    // "Both" is 2 here as in the table before, but its translations differ, so a mix-up of tables
    // shows. "Start" comes twice, as 1 and 3, and 9 is missing from the Chinese table.
    entries(index, {{"Start", 1}, {"Both", 2}, {"Start", 3}, {"No translation", 9}});
    entries(index, {});
    entries(index, {{"Fourth", 1}});
    index.flush();

    Out chinese(file("i18n/cn/data.bin"));
    translations(chinese, {{1, "杀 %d"}, {2, "两 0"}});
    translations(chinese, {{1, "开始"}, {2, "两 1"}, {1, "twice"}, {3, "wrong"}});
    translations(chinese, {});
    translations(chinese, {{1, "四"}});
    chinese.flush();
}
