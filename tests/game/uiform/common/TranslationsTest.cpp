/*
 * Turns the compiled assets into two tests: a line in the compiler's remarks is a failure, and the
 * texts of each language but the first are read back and shaped into glyphs. Both need assets
 * already built at COMPILED_ASSETS. The counts kept per language show whether one table holds
 * fewer texts than another.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <map>

#include "core/Constants.h"
#include "engine/base/Utf8.h"
#include "engine/service/Files.h"
#include "engine/text/TrueTypeFont.h"
#include "zokCore/component/InputStream.h"
#include "zokCore/component/MultiLanguageManager.h"

namespace {

// The asset compiler lists what is missing, and only warns of it.
TEST(TranslationsTest, EveryTextHasThem) {
    std::ifstream remarks(COMPILED_ASSETS ".remarks");
    ASSERT_TRUE(remarks.is_open());
    for (std::string line; std::getline(remarks, line);) ADD_FAILURE() << line;
}

TEST(TranslationsTest, TheSystemFontsCanWriteEveryCharacter) {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    const engine::Font& font = *engine::TrueTypeFont::get("");
    std::map<std::string, int> texts;
    for (const std::string language : zok::kLanguageTags) {
        if (language == zok::kLanguageTags[0]) continue;
        int& count = texts[language];
        cc::InputStream in("i18n/" + language + "/data.bin");
        for (int type = 0; type < cc::MultiLanguageManager::kTypeCount; ++type) {
            // Each type is a count followed by pairs of number and text, so the number has to be
            // read although nothing uses it.
            for (int left = in.ReadJInt32(); left > 0; --left, ++count) {
                in.ReadJInt32();
                const std::string text = in.ReadStringUTF8();
                for (const engine::Glyph& glyph : font.shape(engine::fromUtf8(text))) {
                    // Glyph 0 is what a TrueType font gives for a character it lacks.
                    EXPECT_NE(glyph.number, 0u) << "character " << glyph.character << ": " << text;
                }
            }
        }
    }
    // None was read in part.
    for (const auto& [language, count] : texts) EXPECT_EQ(count, texts["cn"]) << language;
    EXPECT_GT(texts["cn"], 500);
}

}  // namespace
