/*
 * Reads the sources of all sheets, turns them into rows of cells and links, has them checked and
 * writes them to "gamedata.bin". The constructor registers the names of all rows before make()
 * builds the first cell, so a row can refer to any sheet, even a later one. A sheet's position in
 * sheets_ is its number in links and in the file, so the order of the forms matters. Problems are
 * only collected on the way, and the file is written after the checks whatever they find.
 */
#include "tools/assetc/tables/Workbook.h"

#include <algorithm>

#include "tools/assetc/base/Text.h"
#include "tools/assetc/tables/SheetChecks.h"

namespace assetc {

namespace {

constexpr int kWaveSheet = 1;

// The values of a link are written as shorts, so they must lie in this range.
bool fits16Bits(int number) {
    return number >= -32768 && number <= 32767;
}

}  // namespace

Workbook::Workbook(Workshop& workshop, const std::vector<SheetForm>& forms) : workshop_(workshop) {
    for (const SheetForm& form : forms) {
        // Keeps a pointer to the form, so the list of forms must outlive the workbook. A form
        // without a file still gets its sheet, or the numbers of all later sheets would shift.
        Sheet sheet{&form, nullptr, {}};
        if (*form.file) {
            const std::string path = workshop.sources + "/sheets/" + form.file + ".csv";
            sheet.source = std::make_unique<Table>(path, readText(path), workshop.problems);
            // Counts in the order of the source, as fill() does, so a name's number is also the
            // row's index in the finished sheet.
            int number = 0;
            for (const Table::Row& row : sheet.source->rows()) {
                if (*form.rows) workshop.names.add(form.rows, row["id"], number++, row.place());
            }
        }
        sheets_.push_back(std::move(sheet));
    }
}

void Workbook::make(Waves& waves) {
    CellMaker cells(workshop_, waves, [this](const std::string& rows) { return sheetOf(rows); });
    for (Sheet& sheet : sheets_) {
        if (sheet.source) fill(sheet, cells);
    }
    // The cell maker works with the same waves, so their rows are copied only after the last cell
    // is made. The checks follow, because some of them read several sheets.
    if (sheets_.size() > kWaveSheet && !sheets_[kWaveSheet].source) addWaves(waves);
    for (const Sheet& sheet : sheets_) checkSheet(sheet, workshop_.problems);
    checkSales(sheets_, workshop_.problems);
    checkChests(sheets_, workshop_.problems);
    write();
}

void Workbook::fill(Sheet& sheet, CellMaker& cells) {
    for (const ColumnForm& column : sheet.form->columns) {
        if (*column.name && !sheet.source->has(column.name)) {
            workshop_.problems.add(sheet.source->place(),
                                   "the table has no column \"" + std::string(column.name) + "\"");
        }
    }
    refuseUnread(sheet);
    for (const Table::Row& source : sheet.source->rows()) {
        Row row;
        row.place = source.place();
        for (const ColumnForm& column : sheet.form->columns) {
            // The row is not in the sheet yet, so the sheet's size is this row's number. The cells
            // made so far go along for columns that depend on the one before.
            row.cells.push_back(
                cells.make(column, source, row.cells, static_cast<int>(sheet.rows.size())));
            if (column.meaning == Meaning::TextShown && !row.cells.back().text.empty()) {
                shownTexts_.emplace_back(row.cells.back().text, row.place);
            }
        }
        makeLinks(sheet, source, row);
        sheet.rows.push_back(std::move(row));
    }
    if (!sheet.form->columns.empty() && sheet.form->columns[0].meaning == Meaning::TextStages) {
        const Place place = sheet.source->place();
        // Added behind the rows of the source, so their numbers stay as they were registered. It
        // comes from no single row and takes the place of the sheet.
        sheet.rows.push_back({{cells.closingWave(place)}, {}, place});
    }
}

void Workbook::refuseUnread(const Sheet& sheet) {
    // Everything the code reads from this source. "id" becomes a name and not a cell, so it has to
    // be added by hand to be accepted.
    std::vector<std::string> read{sheet.form->links};
    if (*sheet.form->rows) read.push_back("id");
    for (const ColumnForm& column : sheet.form->columns) read.push_back(column.name);
    sheet.source->refuseOthers(read, workshop_.problems);
}

// "coins*500 jewels*3 | fire*1": rows with their first value, in groups; the second value is the
// group's number from 1, or stands behind a colon: "fire*20:6".
void Workbook::makeLinks(const Sheet& sheet, const Table::Row& source, Row& row) {
    if (!*sheet.form->links) return;
    Problems& problems = workshop_.problems;
    int group = 0;
    for (const std::string& entries : parts(source[sheet.form->links], '|')) {
        ++group;
        if (entries.empty()) problems.add(source.place(), "a group of links is empty");
        for (const std::string& entry : parts(entries, ' ')) {
            // The spaces around a "|" and doubled spaces leave empty entries, which mean nothing.
            if (entry.empty()) continue;
            const size_t star = entry.find('*');
            // Without a "*" the name is the whole entry, since substr up to npos takes everything,
            // and value1 stays 0. In "coins*500 | fire*20:6" the first link gets the values 500
            // and 1, the second 20 and 6 in place of its group's 2.
            Link link{
                sheetOf(sheet.form->linkedRows),
                workshop_.names.find(sheet.form->linkedRows, entry.substr(0, star), source.place()),
                0, group};
            if (star != std::string::npos) {
                const std::vector<std::string> values = parts(entry.substr(star + 1), ':');
                if (values.empty() || !readNumber(values[0], link.value1) ||
                    (values.size() > 1 && !readNumber(values[1], link.value2)) ||
                    !fits16Bits(link.value1) || !fits16Bits(link.value2)) {
                    problems.add(source.place(),
                                 "the link \"" + entry + "\" has no numbers up to 32767");
                }
            }
            // Added even after a problem, so that later checks still count all links of the row.
            row.links.push_back(link);
        }
    }
}

// Gives the position of the first sheet whose rows go by that name, or -1 if there is none.
int Workbook::sheetOf(const std::string& rows) const {
    const auto found = std::find_if(sheets_.begin(), sheets_.end(),
                                    [&](const Sheet& sheet) { return rows == sheet.form->rows; });
    return found == sheets_.end() ? -1 : static_cast<int>(found - sheets_.begin());
}

void Workbook::addWaves(const Waves& waves) {
    for (const Waves::Row& wave : waves.rows()) {
        Row row;
        // The cells must match the columns of that sheet's form, because write() picks text or
        // number by the column's kind: scene and start are numbers, and the four changes of
        // strength are texts in the cells 2 to 5.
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

void Workbook::write() {
    workshop_.output.write("gamedata.bin", [this](zok::DataOutputStreamEx& out) {
        // The columns of all sheets come before the first row, so a reader knows the kind of each
        // cell before it meets one.
        out.writeShort(static_cast<int>(sheets_.size()));
        for (const Sheet& sheet : sheets_) {
            out.writeUTF(std::string(sheet.form->file));
            out.writeShort(static_cast<int>(sheet.form->columns.size()));
            for (const ColumnForm& column : sheet.form->columns) {
                out.writeShort(static_cast<int>(kindOf(column.meaning)));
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
                for (size_t c = 0; c < row.cells.size(); ++c) {
                    const Cell& cell = row.cells[c];
                    // The kind of the column, not the content of the cell, decides what is
                    // written, so a row must not have more cells than its form has columns.
                    switch (kindOf(sheet.form->columns[c].meaning)) {
                        case CellKind::Text:
                            out.writeUTF(cell.text);
                            break;
                        case CellKind::Number:
                            out.writeInt(cell.first);
                            break;
                        case CellKind::Pair:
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
