#pragma once

#include <memory>

#include "tools/assetc/tables/Cells.h"

namespace assetc {

// "gamedata.bin": every design table of the game. Reading comes in two steps, because the scenes
// name rows of the sheets, and the sheets name waves of the scenes.
class Workbook {
public:
    struct Link {
        int sheet, row, value1, value2;
    };
    struct Row {
        std::vector<Cell> cells;
        std::vector<Link> links;
        Place place;
    };
    struct Sheet {
        const SheetForm* form;
        std::unique_ptr<Table> source;  // null for a sheet that has none
        std::vector<Row> rows;
    };

    // Reads the tables and makes their rows known by name.
    Workbook(Workshop& workshop, const std::vector<SheetForm>& forms);

    // Resolves what the fields name, checks every column, and writes the file.
    void make(Waves& waves);

    // What the player reads, for the translations.
    const std::vector<std::pair<std::string, Place>>& shownTexts() const { return shownTexts_; }

private:
    void fill(Sheet& sheet, CellMaker& cells);
    void refuseUnread(const Sheet& sheet);
    void makeLinks(const Sheet& sheet, const Table::Row& source, Row& row);
    void addWaves(const Waves& waves);
    void write();
    int sheetOf(const std::string& rows) const;

    Workshop& workshop_;
    std::vector<Sheet> sheets_;
    std::vector<std::pair<std::string, Place>> shownTexts_;
};

}  // namespace assetc
