/*
 * Splits comma-separated text into rows under named columns and reads fields as numbers or
 * colours. The constructor calls `readLine` until the text is used up; the first record that is
 * neither comment nor empty names the columns, the later ones become rows. A row finds its fields
 * through a pointer to its table, so it must not outlive it. The readers of single values answer
 * false on bad text, and `Row::number` turns that into a problem.
 */
#include "tools/assetc/base/Table.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

// One record. `number` is the line it begins on, even when a quoted field stretches it over
// several.
struct Line {
    std::vector<std::string> fields;
    int number = 0;
};

// Reads one record; `at` moves behind it. A quoted field may hold line breaks.
Line readLine(const std::string& text, size_t& at, int& lineNumber, const std::string& file,
              Problems& problems) {
    Line line;
    line.number = lineNumber;
    std::string field;
    bool quoted = false;
    for (; at < text.size(); ++at) {
        const char c = text[at];
        // Breaks inside quotes count too, or the problems of all later records would name a line
        // too early.
        if (c == '\n') ++lineNumber;
        if (quoted) {
            if (c != '"') {
                field += c;
            } else if (at + 1 < text.size() && text[at + 1] == '"') {
                // Two quotes inside a quoted field stand for one: "say ""hi""" gives say "hi".
                field += '"';
                ++at;
            } else {
                quoted = false;
            }
        } else if (c == '"') {
            quoted = true;
        } else if (c == ',') {
            line.fields.push_back(trimmed(field));
            field.clear();
        } else if (c == '\n') {
            // `break` skips the loop's own step. Without this one the constructor would meet the
            // same line break for ever.
            ++at;
            break;
        } else {
            field += c;
        }
    }
    if (quoted) problems.add({file, line.number}, "a double quote is never closed");
    // No comma follows the last field, so it is added here. An empty line therefore has one empty
    // field, by which the constructor knows it.
    line.fields.push_back(trimmed(field));
    return line;
}

}  // namespace

std::string trimmed(const std::string& text) {
    // The "\r" is there for files with Windows line ends, whose last field would otherwise keep
    // it.
    const char* blanks = " \t\r";
    const size_t first = text.find_first_not_of(blanks);
    if (first == std::string::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::vector<std::string> parts(const std::string& text, char separator) {
    std::vector<std::string> result;
    // Without this, an empty text would give one empty part. Empty parts between separators do
    // stay: "1,,3" gives three.
    if (trimmed(text).empty()) return result;
    size_t begin = 0;
    while (true) {
        const size_t end = text.find(separator, begin);
        // At the last part `end` is `npos`; the length is then huge, and `substr` stops at the end
        // of the text.
        result.push_back(trimmed(text.substr(begin, end - begin)));
        if (end == std::string::npos) return result;
        begin = end + 1;
    }
}

bool readNumber(const std::string& text, int& number) {
    return readAll(text, number);
}

bool readHundredths(const std::string& text, int& number) {
    double value = 0;
    const bool sound = readAll(text, value);
    // Rounded, not cut: 0.29 * 100 is slightly below 29 as a double and would become 28. `number`
    // is also written when the answer is false.
    number = static_cast<int>(std::lround(value * 100));
    return sound;
}

bool readColour(const std::string& text, uint32_t& colour) {
    // Also makes sure that there is a first character to look at and one to step over.
    if (text.size() != 7 && text.size() != 9) return false;
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data() + 1, end, colour, 16);
    // Without digits for the opacity the colour is opaque: "#ff8040" gives 0xFFFF8040.
    if (text.size() == 7) colour |= 0xFF000000;
    return text[0] == '#' && result.ec == std::errc() && result.ptr == end;
}

Table::Table(const std::string& name, const std::string& text, Problems& problems)
    : place_{name, 0} {
    size_t at = 0;
    int lineNumber = 1;
    while (at < text.size()) {
        // Asked before `readLine` moves `at` on. A first field that begins with "#" can be put in
        // quotes, as the line then begins with the quote.
        const bool comment = text[at] == '#';
        Line line = readLine(text, at, lineNumber, name, problems);
        const bool empty = line.fields.size() == 1 && line.fields[0].empty();
        if (comment || empty) continue;
        if (columns_.empty()) {
            columns_ = std::move(line.fields);
            continue;
        }
        if (line.fields.size() != columns_.size()) {
            problems.add({name, line.number}, "the row has " + std::to_string(line.fields.size()) +
                                                  " fields, the table " +
                                                  std::to_string(columns_.size()) + " columns");
        }
        // After the report the row is still kept: surplus fields fall away and lacking ones are
        // empty, so that `operator[]` can use a column's position as an index without a check.
        line.fields.resize(columns_.size());
        Row row;
        row.table_ = this;
        row.fields_ = std::move(line.fields);
        row.place_ = {name, line.number};
        rows_.push_back(std::move(row));
    }
    if (columns_.empty()) problems.add(place_, "the table has no line with the columns' names");
}

bool Table::has(const std::string& column) const {
    return std::find(columns_.begin(), columns_.end(), column) != columns_.end();
}

void Table::refuseOthers(const std::vector<std::string>& read, Problems& problems) const {
    for (const std::string& column : columns_) {
        if (std::find(read.begin(), read.end(), column) != read.end()) continue;
        problems.add(place_, "nobody reads the column \"" + column + "\"");
    }
}

const std::string& Table::Row::operator[](const std::string& column) const {
    // Static, because a reference to it is returned.
    static const std::string none;
    const auto& columns = table_->columns_;
    const auto found = std::find(columns.begin(), columns.end(), column);
    return found == columns.end() ? none : fields_[found - columns.begin()];
}

int Table::Row::number(const std::string& column, int otherwise, Problems& problems) const {
    const std::string& text = (*this)[column];
    if (text.empty()) return otherwise;
    // Text with no number at its start leaves `otherwise` in place; "12x" gives 12. Both are
    // reported.
    int number = otherwise;
    if (!readNumber(text, number)) {
        problems.add(place_, "\"" + column + "\" is no number: \"" + text + "\"");
    }
    return number;
}

}  // namespace assetc
