/*
 * Looks up translations in two steps: the file read at the start gives each source text a number
 * per type, and the data file of a language gives each number its translated text. Loading a
 * language replaces only the second half, so the numbers in both files must agree. The first tag
 * read is the source language, whose texts are returned without a lookup. Fonts are matched by
 * their place in the lists of two languages.
 */
#include "zokCore/component/MultiLanguageManager.h"

#include <algorithm>

#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

namespace {

// Carries out the function for each of a count of entries, as far as the file goes.
template <class Read>
void readEntries(InputStream& in, int count, const Read& read) {
    // The count is taken once, before the loop. A negative one reads nothing, and a damaged large
    // one ends as soon as the data does.
    for (int left = count; left > 0 && !in.ranOut(); --left) read();
}

}  // namespace

void MultiLanguageManager::initWithFile(const std::string& path) {
    *this = MultiLanguageManager();
    readEditorFile(path, [this](InputStream& in) {
        // Pairs of texts that nothing asks for.
        readEntries(in, in.ReadJInt16(), [&] {
            // Both texts must still be read, or everything after them would be taken from the
            // wrong place.
            in.ReadStringUTF8();
            in.ReadStringUTF8();
        });
        readEntries(in, in.ReadJInt16(), [&] {
            const std::string tag = in.ReadStringUTF8();
            std::vector<std::string> fonts;
            readEntries(in, in.ReadJInt16(), [&] { fonts.push_back(in.ReadStringUTF8()); });
            fonts_.emplace(tag, std::move(fonts));
        });
        const int languageCount = in.ReadJInt16();
        // At least one tag is read, even when the count is 0 or less.
        readEntries(in, std::max(1, languageCount), [&] { tags_.push_back(in.ReadStringUTF8()); });
        if (!tags_.empty()) currentTag_ = tags_.front();
        for (auto& ids : textIds_) {
            readEntries(in, in.ReadJInt32(), [&] {
                // Read in a statement of its own, because the order in which arguments are
                // evaluated is not fixed and the text comes before its number. When a text occurs
                // twice, emplace keeps the first number.
                const std::string text = in.ReadStringUTF8();
                ids.emplace(text, in.ReadJInt32());
            });
        }
        return !in.ranOut();
    });
}

void MultiLanguageManager::changeLanguageByTag(const std::string& tag) {
    if (std::find(tags_.begin(), tags_.end(), tag) == tags_.end()) return;
    // Loads the tables only; the tag that getString and the fonts go by changes in the next line.
    initAnotherLanguageDataWithTag(tag);
    currentTag_ = tag;
}

void MultiLanguageManager::initAnotherLanguageDataWithTag(const std::string& tag) {
    if (std::find(tags_.begin(), tags_.end(), tag) == tags_.end()) return;
    InputStream in("i18n/" + tag + "/data.bin");
    if (in.invalid()) return;

    for (auto& translations : translations_) {
        translations.clear();
        readEntries(in, in.ReadJInt32(), [&] {
            const int id = in.ReadJInt32();
            translations.emplace(id, in.ReadStringUTF8());
        });
    }
}

const std::string& MultiLanguageManager::getString(const std::string& text, int type,
                                                   bool searchOtherTypes) const {
    // Decided by the current tag, not by the tables, which may still hold another language after a
    // change back to the source.
    if (getCurrentLanguageIndex() == 0) return text;
    if (const std::string* translation = findTranslation(text, type)) return *translation;
    if (!searchOtherTypes) return text;
    // The type asked for has had its turn, so trying it again finds nothing; the lowest other type
    // wins.
    for (int other = 0; other < kTypeCount; ++other) {
        if (const std::string* translation = findTranslation(text, other)) return *translation;
    }
    return text;
}

const std::string* MultiLanguageManager::findTranslation(const std::string& text, int type) const {
    // The type must lie from 0 to kTypeCount - 1; the array access does not check it.
    const auto& ids = textIds_[static_cast<size_t>(type)];
    const auto id = ids.find(text);
    if (id == ids.end()) return nullptr;
    const auto& translations = translations_[static_cast<size_t>(type)];
    const auto translation = translations.find(id->second);
    // Points into the table, so it holds only until the next load clears that table.
    return translation == translations.end() ? nullptr : &translation->second;
}

bool MultiLanguageManager::isStringExists(const std::string& text) const {
    for (int type = 0; type < kTypeCount; ++type) {
        if (findTranslation(text, type)) return true;
    }
    return false;
}

const std::string& MultiLanguageManager::getCurrentLanguageFontPath(
    const std::string& fontPath) const {
    const auto source = tags_.empty() ? fonts_.end() : fonts_.find(tags_.front());
    const auto current = fonts_.find(currentTag_);
    if (source == fonts_.end() || current == fonts_.end()) return fontPath;

    const std::vector<std::string>&from = source->second, &to = current->second;
    // The second font of the source list gives the second of the current list. A font that is not
    // found gets the place from.size(), which the next test turns down.
    const auto place =
        static_cast<size_t>(std::find(from.begin(), from.end(), fontPath) - from.begin());
    const bool replaced = place < from.size() && place < to.size() && !to[place].empty();
    return replaced ? to[place] : fontPath;
}

int MultiLanguageManager::getCurrentLanguageIndex() const {
    const auto found = std::find(tags_.begin(), tags_.end(), currentTag_);
    return found == tags_.end() ? -1 : static_cast<int>(found - tags_.begin());
}

std::vector<std::string> MultiLanguageManager::getExistLanguageTag() const {
    return tags_;
}

}  // namespace cc
