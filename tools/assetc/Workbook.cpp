/*
 * Turns the CSV tables of the design, one for each form, into "gamedata.bin". The constructor
 * reads the tables and registers the row names, so that make can then resolve references between
 * sheets in either direction. make fills the sheets cell by cell as the column forms say, adds the
 * waves that the cells asked for, checks the whole and writes it. Sheets and rows are known by
 * their positions, so the order of the forms and of the table rows is part of the result. Mistakes
 * go to the shared problems and do not stop the run.
 */
#include "Workbook.h"

#include <algorithm>
#include <charconv>

#include "Clips.h"
#include "SheetChecks.h"
#include "Text.h"

namespace assetc {

namespace {

// Cells must not name this wave themselves; makeCell appends it where a battle or a level ends.
constexpr const char* kClosingWave = "victory";
// A position in the list of forms. If the form there has no file, its rows come from the waves.
constexpr int kWaveSheet = 1;

// These values go into the file as the columns' types, so their order is part of the format.
enum CellKind { kText, kNumber, kPair };

// Compares positions in the enum: the text meanings come first and end with TextUnused, then the
// numbers up to NumberUnused, then the pairs. A new meaning must be put into the group whose kind
// it has.
CellKind kindOf(Meaning meaning) {
    if (meaning <= Meaning::TextUnused) return kText;
    return meaning <= Meaning::NumberUnused ? kNumber : kPair;
}

// "1 coins jewels" and "jewels" -> 2; -1 for a word that is not among them.
int choiceOf(const std::string& detail, const std::string& word) {
    // The first word is the number of the first choice, so the search starts behind it. For
    // "jewels" in "1 coins jewels" the position is 2, and 1 + 2 - 1 gives 2. The detail must
    // therefore hold at least that number.
    const std::vector<std::string> words = parts(detail, ' ');
    const auto found = std::find(words.begin() + 1, words.end(), word);
    if (found == words.end()) return -1;
    return std::atoi(words[0].c_str()) + static_cast<int>(found - words.begin()) - 1;
}

// 3, 1 and 4 become "3/1/4"; an empty list becomes an empty text.
std::string joined(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : "/") + std::to_string(number);
    return text;
}

// The whole text must be used up, so "5x" fails, as do an empty text, a leading blank and a plus
// sign.
bool isDecimal(const std::string& text) {
    double value = 0;
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, value);
    return result.ec == std::errc() && result.ptr == end;
}

}  // namespace

// Keeps pointers to the forms, so their list must outlive the workbook and must not be changed
// meanwhile.
Workbook::Workbook(Workshop& workshop, const std::vector<SheetForm>& forms) : workshop_(workshop) {
    for (const SheetForm& form : forms) {
        Sheet sheet{&form, nullptr, {}};
        // A form without a file still gets its sheet, which keeps the positions of the sheets
        // behind it.
        if (*form.file) {
            const std::string path = workshop.sources + "/sheets/" + form.file + ".csv";
            sheet.source = std::make_unique<Table>(path, readText(path), workshop.problems);
            int number = 0;
            for (const Table::Row& row : sheet.source->rows()) {
                // Rows count from 0 in the order of the table. This is the number that links and
                // row references carry into the file, so it must agree with the order in which
                // fill appends the rows.
                if (*form.rows) workshop.names.add(form.rows, row["id"], number++, row.place());
            }
        }
        sheets_.push_back(std::move(sheet));
    }
}

// All the cells are filled before the waves are copied, since the cells hand their waves to the
// shared list while they are read. The checks need the complete sheets, so they come after both.
void Workbook::make(Waves& waves) {
    for (Sheet& sheet : sheets_) {
        if (sheet.source) fill(sheet, waves);
    }
    if (sheets_.size() > kWaveSheet && !sheets_[kWaveSheet].source) addWaves(waves);
    for (const Sheet& sheet : sheets_) checkSheet(sheet, workshop_.problems);
    checkChests(sheets_, workshop_.problems);
    write();
}

void Workbook::fill(Sheet& sheet, Waves& waves) {
    for (const ColumnForm& column : sheet.form->columns) {
        // A column form without a name takes nothing from the table, so it is not missed there.
        if (*column.name && !sheet.source->has(column.name)) {
            workshop_.problems.add(sheet.source->place(),
                                   "the table has no column \"" + std::string(column.name) + "\"");
        }
    }
    for (const Table::Row& source : sheet.source->rows()) {
        Row row;
        row.place = source.place();
        // The position that this row will have once it is appended; ByRow cells count with it.
        const int index = static_cast<int>(sheet.rows.size());
        for (const ColumnForm& column : sheet.form->columns) {
            // The unfinished row is passed along because a SamePicture cell copies the cell to its
            // left. Cells must therefore be made from left to right.
            row.cells.push_back(makeCell(column, source, row, index, waves));
        }
        makeLinks(sheet, source, row);
        sheet.rows.push_back(std::move(row));
    }
}

// Makes one cell from the field that the form names. A wrong field is reported and a cell is
// returned all the same, so the row keeps one cell for each column. Texts go to the cell's text,
// numbers to its first value and pairs to both.
Workbook::Cell Workbook::makeCell(const ColumnForm& form, const Table::Row& source, const Row& row,
                                  int index, Waves& waves) {
    const std::string& field = source[form.name];
    const Place& place = source.place();
    Problems& problems = workshop_.problems;
    const auto wrong = [&](const std::string& what) {
        problems.add(place, "\"" + std::string(form.name) + "\" " + what + ": \"" + field + "\"");
    };
    const auto choice = [&](const std::string& word) {
        const int number = choiceOf(form.detail, word);
        if (number < 0) wrong("knows no \"" + word + "\"");
        return number;
    };

    Cell cell;
    switch (form.meaning) {
        case Meaning::TextShown:
            // Remembered with its place for those who need the texts that the player sees; an
            // empty one is nothing to show.
            if (!field.empty()) shownTexts_.emplace_back(field, place);
            cell.text = field;
            break;
        case Meaning::TextAsIs:
            cell.text = field;
            break;
        case Meaning::TextBullet:
            cell.text = field;
            // Even with a count of 0 the first picture is checked.
            checkFrames(field, std::max(1, source.number("frames", 0, problems)), place);
            break;
        case Meaning::TextNumber:
            // An empty field counts as zero and is written as "0".
            cell.text = field.empty() ? "0" : field;
            if (!isDecimal(cell.text)) wrong("is no number");
            break;
        case Meaning::TextNumbers:
            // An empty list would read as the single number 0.
            if (field.empty()) wrong("is empty");
            // Backslashes part the groups and slashes the numbers within them. The pieces are only
            // checked; the field itself is written unchanged.
            for (const std::string& group : parts(field, '\\')) {
                for (const std::string& number : parts(group, '/')) {
                    if (!isDecimal(number)) wrong("has something else than numbers");
                }
            }
            cell.text = field;
            break;
        case Meaning::TextChoices: {
            std::vector<int> numbers;
            // With the detail "1 coins jewels" the field "jewels/coins" becomes "2/1".
            for (const std::string& word : parts(field, '/')) numbers.push_back(choice(word));
            if (numbers.empty()) wrong("is empty");
            cell.text = joined(numbers);
            break;
        }
        case Meaning::TextWaves:
        case Meaning::TextBattle:
        case Meaning::TextLevel: {
            // From here on the waves are row numbers of the wave sheet. Those match because
            // addWaves copies the rows in the order of the list.
            std::vector<int> rows = waves.rows(field, place);
            const std::vector<std::string> names = parts(field, '/');
            if (std::count(names.begin(), names.end(), kClosingWave) > 0) {
                wrong("has the closing wave, which ends a run and is added where it belongs");
            }
            if (form.meaning != Meaning::TextLevel && field.find('@') != std::string::npos) {
                wrong("has a strength, which counts in levels only");
            }
            // Battles and levels end with the closing wave. A plain list of waves does not, as an
            // end in its midst would cut short the run that uses it.
            if (form.meaning != Meaning::TextWaves) {
                rows.push_back(waves.rows(kClosingWave, place)[0]);
            }
            cell.text = joined(rows);
            break;
        }
        case Meaning::Number:
            cell.first = source.number(form.name, 0, problems);
            break;
        case Meaning::Choice:
            cell.first = choice(field);
            break;
        case Meaning::Animation:
            cell.first = workshop_.names.find("animation", field, place);
            break;
        // The detail holds the step and the start: with "2 5" the row at position 3 gets 3 * 2 + 5
        // = 11.
        case Meaning::ByRow: {
            const std::vector<std::string> numbers = parts(form.detail, ' ');
            cell.first = index * std::atoi(numbers[0].c_str()) + std::atoi(numbers[1].c_str());
            break;
        }
        case Meaning::Picture: {
            cell.first = cell.second = -1;
            // A dash stands for no picture and leaves both values at -1.
            if (field == "-") break;
            const PictureNumbers picture = findPicture(workshop_.names, field, place);
            cell.first = picture.animation;
            cell.second = picture.action;
            break;
        }
        case Meaning::SamePicture:
            // Needs a cell before it, so this meaning cannot be that of the first column.
            cell = row.cells.back();
            break;
        case Meaning::Row:
            // A reference is a pair: the position of the sheet, then that of the row in it.
            cell.first = sheetOf(form.detail);
            cell.second = workshop_.names.find(form.detail, field, place);
            break;
        case Meaning::TextUnused:
        case Meaning::NumberUnused:
            break;
        case Meaning::PairUnused:
            cell.first = cell.second = -1;
            break;
    }
    return cell;
}

// "bullets/orb_01.png" with three frames wants 02 and 03 too. A bullet shows the sprite frame, a
// missile the picture file.
void Workbook::checkFrames(const std::string& first, int frames, const Place& place) {
    // The underscore before "01" must be the first in the whole path: "bullets/a_b_01.png" is
    // refused.
    const size_t number = first.find("_01.");
    if (number == std::string::npos || first.find('_') != number) {
        workshop_.problems.add(place, "a bullet's picture is named \"PREFIX_01.png\"");
        return;
    }
    for (int frame = 1; frame <= frames; ++frame) {
        // Starts from the first name each time and replaces the two digits behind the underscore:
        // 2 gives "02", 12 gives "12".
        std::string name = first;
        name.replace(number + 1, 2, (frame < 10 ? "0" : "") + std::to_string(frame));
        const Picture* picture = workshop_.drawings.find(name);
        if (!picture || !picture->isFrame() || !picture->isFile()) {
            workshop_.problems.add(
                place, "there is no picture \"" + name + "\" that is both a frame and a file");
        }
    }
}

// "coins*500 jewels*3 | fire*1": rows with their first value, in groups; the second value is the
// group's number from 1, or stands behind a colon: "fire*20:6".
void Workbook::makeLinks(const Sheet& sheet, const Table::Row& source, Row& row) {
    if (!*sheet.form->links) return;
    Problems& problems = workshop_.problems;
    int group = 0;
    for (const std::string& entries : parts(source[sheet.form->links], '|')) {
        // Counted before the check for emptiness, so an empty group still uses up its number and
        // the later ones keep theirs.
        ++group;
        if (entries.empty()) problems.add(source.place(), "a group of links is empty");
        for (const std::string& entry : parts(entries, ' ')) {
            if (entry.empty()) continue;
            const size_t star = entry.find('*');
            // Without a star the whole entry is the name, the first value stays 0 and the second
            // is the group. In "fire*20:6" the values become 20 and 6 whatever the group is.
            Link link{
                sheetOf(sheet.form->linkedRows),
                workshop_.names.find(sheet.form->linkedRows, entry.substr(0, star), source.place()),
                0, group};
            if (star != std::string::npos) {
                const std::vector<std::string> values = parts(entry.substr(star + 1), ':');
                if (values.empty() || !readNumber(values[0], link.value1) ||
                    (values.size() > 1 && !readNumber(values[1], link.value2))) {
                    problems.add(source.place(), "the link \"" + entry + "\" has no numbers");
                }
            }
            row.links.push_back(link);
        }
    }
}

// The sheet whose form gives its rows this name, as a position in the list of forms, or -1 if
// there is none.
int Workbook::sheetOf(const std::string& rows) const {
    const auto found = std::find_if(sheets_.begin(), sheets_.end(),
                                    [&](const Sheet& sheet) { return rows == sheet.form->rows; });
    return found == sheets_.end() ? -1 : static_cast<int>(found - sheets_.begin());
}

void Workbook::addWaves(const Waves& waves) {
    for (const Waves::Row& wave : waves.rows()) {
        Row row;
        // The cells must fit the form of the wave sheet, because write goes by its columns: two
        // with numbers, then four with texts.
        row.cells.resize(6);
        row.cells[0].first = wave.scene;
        row.cells[1].first = wave.start;
        const Strength& strength = wave.strength;
        const int changes[] = {strength.hitPoints, strength.fire, strength.startSpeed,
                               strength.endSpeed};
        for (int i = 0; i < 4; ++i) row.cells[2 + i].text = std::to_string(changes[i]);
        sheets_[kWaveSheet].rows.push_back(std::move(row));
    }
}

// The reader has no field names to go by, so the order of the calls is the format. First come the
// sheets with the kinds of their columns, then the rows of each sheet in the same order, the links
// of a row before its cells.
void Workbook::write() {
    workshop_.output.write("gamedata.bin", [this](zok::DataOutputStreamEx& out) {
        out.writeShort(static_cast<int>(sheets_.size()));
        for (const Sheet& sheet : sheets_) {
            out.writeUTF(std::string(sheet.form->file));
            out.writeShort(static_cast<int>(sheet.form->columns.size()));
            for (const ColumnForm& column : sheet.form->columns) {
                out.writeShort(kindOf(column.meaning));
                out.writeShort(0);
            }
        }
        out.writeShort(0);
        for (const Sheet& sheet : sheets_) {
            out.writeShort(static_cast<int>(sheet.rows.size()));
            for (const Row& row : sheet.rows) {
                out.writeShort(static_cast<int>(row.links.size()));
                for (const Link& link : row.links) {
                    for (const int number : {link.sheet, link.row, link.value1, link.value2}) {
                        out.writeShort(number);
                    }
                }
                out.writeShort(static_cast<int>(row.cells.size()));
                // A cell does not know its kind; it is taken from the column at the same position.
                // A number is written as an int, each half of a pair as a short.
                for (size_t c = 0; c < row.cells.size(); ++c) {
                    const Cell& cell = row.cells[c];
                    switch (kindOf(sheet.form->columns[c].meaning)) {
                        case kText:
                            out.writeUTF(cell.text);
                            break;
                        case kNumber:
                            out.writeInt(cell.first);
                            break;
                        case kPair:
                            out.writeShort(cell.first);
                            out.writeShort(cell.second);
                            break;
                    }
                }
            }
        }
    });
}

}  // namespace assetc
