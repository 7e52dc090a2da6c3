/*
 * Builds a workbook in memory and writes it in the binary form that the game's EditorDataManager
 * loads. write() puts out the column kinds of all sheets first and then the rows of all sheets in
 * the same order; load() takes that file through a temporary folder into the manager. Field order
 * and widths are the format, so they must stay in step with the reader.
 */
#include "tests/support/Workbook.h"

#include "core/DataOutputStreamEx.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace {

// The kind of the column, not the cell, decides which members are written and how wide.
void writeCell(zok::DataOutputStreamEx& out, int kind, const Workbook::Cell& cell) {
    switch (kind) {
        case 0:
            out.writeUTF(cell.text);
            break;
        case 1:
            out.writeInt(cell.first);
            break;
        case 2:
        case 3:
            out.writeShort(cell.first);
            out.writeShort(cell.second);
            break;
        case 4:
        case 5:
        case 6:
            out.writeShort(cell.first);
            break;
    }
}

}  // namespace

Workbook::Sheet& Workbook::sheet(int number, std::vector<int> kinds) {
    const auto place = static_cast<size_t>(number);
    if (place >= sheets_.size()) sheets_.resize(place + 1);
    // Setting a number again drops its earlier rows. Sheet 8 in a new workbook makes nine, of
    // which 0 to 7 have no columns.
    return sheets_[place] = Sheet(std::move(kinds));
}

void Workbook::write(const std::string& path) const {
    zok::DataOutputStreamEx out(path);
    out.writeShort(static_cast<int>(sheets_.size()));
    for (const Sheet& sheet : sheets_) {
        out.writeUTF(std::string("sheet"));
        out.writeShort(static_cast<int>(sheet.kinds_.size()));
        for (const int kind : sheet.kinds_) {
            out.writeShort(kind);
            out.writeShort(77);
        }
    }
    out.writeShort(77);
    for (const Sheet& sheet : sheets_) {
        out.writeShort(static_cast<int>(sheet.rows_.size()));
        for (const Sheet::Row& row : sheet.rows_) {
            out.writeShort(static_cast<int>(row.links.size()));
            for (const Link& link : row.links) {
                for (const int number : {link.sheet, link.row, link.value1, link.value2}) {
                    out.writeShort(number);
                }
            }
            out.writeShort(static_cast<int>(row.cells.size()));
            for (size_t column = 0; column < sheet.kinds_.size(); ++column) {
                // Stands in for columns that a row leaves out. The literal 0 picks the int
                // constructor, so its text is empty as well.
                const Cell none = 0;
                writeCell(out, sheet.kinds_[column],
                          column < row.cells.size() ? row.cells[column] : none);
            }
        }
    }
    out.flush();
}

void Workbook::load() const {
    // The folder and the file go when load() returns.
    const TempFolder folder;
    write(folder.file("gamedata.bin"));
    the<cc::EditorDataManager>().initGameDataWithFile(folder.file("gamedata.bin"));
}
