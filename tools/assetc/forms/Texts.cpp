/*
 * Merges the tables under "texts/" into one map of translations per language, sorts the source
 * texts into numbered sets and writes an index, then one data file per language that refers to
 * texts by those numbers. A number is only a position in a sorted set, so the index and the data
 * files must come from the same sets. The check reads the tables again and compares them with the
 * texts of the design tables and those in `shownTexts`, so the steps that fill `shownTexts` must
 * have run before it.
 */
#include "tools/assetc/forms/Texts.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <set>

#include "core/Constants.h"
#include "tools/assetc/base/Table.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/forms/Tutorials.h"

namespace assetc {

namespace {

// The first is the language of the sources.
constexpr auto& kLanguages = zok::kLanguageTags;
// The index and each data file have a group for each of these. Only the first two receive texts;
// the others are written with a count of 0.
constexpr int kTextTypes = 4;
enum TextType { kDesign, kForms };

using Translations = std::map<std::string, std::string>;

int count(const std::string& text, const std::string& part) {
    int found = 0;
    for (size_t at = text.find(part); at != std::string::npos; at = text.find(part, at + 1))
        ++found;
    return found;
}

void refuseOtherLanguages(const Table& table, Problems& problems) {
    table.refuseOthers({std::begin(kLanguages), std::end(kLanguages)}, problems);
}

template <class Visit>
void forEachRow(Workshop& workshop, const Visit& visit) {
    for (const std::string& path : filesIn(workshop.sources + "/texts", ".csv")) {
        // Its rows name files instead of texts; `writeFiles` reads them.
        if (baseName(path) == "files") continue;
        const Table table(path, readText(path), workshop.problems);
        refuseOtherLanguages(table, workshop.problems);
        // The table lives for one turn of the outer loop, so a visitor must copy what it keeps.
        for (const Table::Row& row : table.rows()) visit(row);
    }
}

// Two letters in a row; "x3" and "%d" are the same in every language.
bool hasWords(const std::string& text) {
    // `isalpha` is undefined for negative values, which bytes of UTF-8 text can be as plain char.
    const auto areLetters = [](unsigned char a, unsigned char b) {
        return std::isalpha(a) && std::isalpha(b);
    };
    return std::adjacent_find(text.begin(), text.end(), areLetters) != text.end();
}

// Where a translation may be broken, "_" stands for the mark that the game's labels know.
std::string withMarks(std::string text) {
    // The mark takes three bytes in UTF-8, none of them "_", so a search from the same place still
    // moves on and ends.
    for (size_t at = text.find('_'); at != std::string::npos; at = text.find('_', at)) {
        text.replace(at, 1, "\u200B");
    }
    return text;
}

void addTranslations(const Table::Row& row, std::map<std::string, Translations>& languages,
                     Problems& problems) {
    const std::string original = withLineBreaks(row[kLanguages[0]]);
    for (auto& [language, translations] : languages) {
        const std::string translated = withMarks(withLineBreaks(row[language]));
        // Without an entry the text is left out of the data file of this language, while other
        // languages may still have it.
        if (translated.empty()) continue;
        // The second count catches what the first misses. For "%d of %d", "%d von %s" fails with
        // one "%d" instead of two, and "%d von %d %" fails with three "%" instead of two.
        if (count(original, "%d") != count(translated, "%d") ||
            count(original, "%") != count(translated, "%")) {
            problems.add(row.place(), "the translation of \"" + original + "\" must keep its %d");
        }
        // When a text has several rows, the first translation stays, since `emplace` does not
        // replace.
        translations.emplace(original, translated);
    }
}

// The game looks the text of a bubble up with its mark-up.
void addBubbles(Workshop& workshop, std::map<std::string, Translations>& languages) {
    for (const std::string& text : readTutorialTexts(workshop)) {
        for (auto& [language, translations] : languages) {
            const auto found = translations.find(text);
            if (found == translations.end()) continue;
            // The key has the English mark-up, because `StepWriter` writes the text to the
            // tutorials in that form; only the value has the mark-up of its own language.
            translations.emplace(inBubble(text), inBubble(found->second, language));
        }
    }
}

std::map<std::string, Translations> readTranslations(Workshop& workshop) {
    std::map<std::string, Translations> languages;
    for (const char* language : kLanguages) {
        // Naming the key creates an empty map, so a language without translations still gets its
        // data file. The first language has none, since its texts are the keys.
        if (language != kLanguages[0]) languages[language];
    }
    forEachRow(workshop,
               [&](const Table::Row& row) { addTranslations(row, languages, workshop.problems); });
    // Must follow the rows of all tables, since it wraps translations that they have added.
    addBubbles(workshop, languages);
    return languages;
}

// Fonts and pictures that a language has of its own: "files.csv" has a column for each. An empty
// field is the file of the first.
void writeFiles(Workshop& workshop, zok::DataOutputStreamEx& out) {
    const std::string path = workshop.sources + "/texts/files.csv";
    const Table table(path, readText(path), workshop.problems);
    refuseOtherLanguages(table, workshop.problems);
    out.writeShort(std::size(kLanguages));
    for (const char* language : kLanguages) {
        out.writeUTF(std::string(language));
        out.writeShort(static_cast<int>(table.rows().size()));
        // Rows keep the order of the table, so the same position means the same file in each
        // language.
        for (const Table::Row& row : table.rows()) out.writeUTF(row[language]);
    }
}

// The translations of those texts of one type that have one, each with the number of its text.
void writeKnown(zok::DataOutputStreamEx& out, const std::set<std::string>& type,
                const Translations& translations) {
    // Collected first, because the count stands before the entries. If the set is "Back", "Play",
    // "Quit" and "Play" has no translation, this writes 2, then number 0 with its text and number
    // 2 with its text.
    std::vector<std::pair<int, std::string>> known;
    int id = 0;
    for (const std::string& text : type) {
        const auto found = translations.find(text);
        if (found != translations.end()) known.emplace_back(id, found->second);
        ++id;
    }
    out.writeInt(static_cast<int>(known.size()));
    for (const auto& [number, text] : known) {
        out.writeInt(number);
        out.writeUTF(text);
    }
}

}  // namespace

void makeTexts(Workshop& workshop, const std::vector<std::pair<std::string, Place>>& design) {
    std::set<std::string> ofDesign;
    for (const auto& shown : design) ofDesign.insert(shown.first);

    const std::map<std::string, Translations> languages = readTranslations(workshop);
    std::set<std::string> texts[kTextTypes];
    for (const auto& [language, translations] : languages) {
        for (const auto& entry : translations) {
            // A text that no language translates never gets here and has no number. One that both
            // a design table and a form show counts as design.
            texts[ofDesign.count(entry.first) ? kDesign : kForms].insert(entry.first);
        }
    }

    workshop.output.write("i18n/i18n.bin", [&](zok::DataOutputStreamEx& out) {
        out.writeShort(0);
        writeFiles(workshop, out);
        out.writeShort(std::size(kLanguages));
        for (const char* language : kLanguages) out.writeUTF(std::string(language));
        for (const std::set<std::string>& type : texts) {
            out.writeInt(static_cast<int>(type.size()));
            // Numbers start again at 0 for each type. `writeKnown` counts through the same sets in
            // the same order, so they must not change between the index and the data files.
            int id = 0;
            for (const std::string& text : type) {
                out.writeUTF(text);
                out.writeInt(id++);
            }
        }
    });

    // The pair stays whole because a lambda cannot capture the names of a structured binding
    // before C++20.
    for (const auto& language : languages) {
        const std::string file = "i18n/" + language.first + "/data.bin";
        workshop.output.write(file, [&](zok::DataOutputStreamEx& out) {
            for (const std::set<std::string>& type : texts) writeKnown(out, type, language.second);
        });
    }
}

std::vector<std::string> checkTexts(Workshop& workshop,
                                    const std::vector<std::pair<std::string, Place>>& design) {
    Problems findings;
    std::map<std::string, Place> shown(design.begin(), design.end());
    // `insert` keeps what is there, so a text with several places is reported at the first, and a
    // design table comes before other places.
    shown.insert(workshop.shownTexts.begin(), workshop.shownTexts.end());

    std::set<std::string> known;
    forEachRow(workshop, [&](const Table::Row& row) {
        const auto problem = [&](const std::string& sentence) {
            findings.add(row.place(), "\"" + row[kLanguages[0]] + "\" " + sentence);
        };
        const std::string text = withLineBreaks(row[kLanguages[0]]);
        // `known` outlives the single table, so a second row is found in another file too.
        if (!known.insert(text).second) problem("has another row");
        if (!shown.count(text) && baseName(row.place().file) != "code") problem("is shown nowhere");
        for (const char* language : kLanguages) {
            if (row[language].empty()) problem(std::string("lacks \"") + language + "\"");
        }
    });
    for (const auto& [text, place] : shown) {
        // Numbers and bare formats need no row. A text whose row lacks translations is in `known`
        // and has been reported above.
        if (hasWords(text) && !known.count(text)) {
            findings.add(place, "\"" + text + "\" has no row in \"texts/\"");
        }
    }
    return findings.lines();
}

}  // namespace assetc
