#pragma once

#include "tools/assetc/Workshop.h"
#include "tools/assetc/stages/Waves.h"
#include "tools/assetc/tables/SheetForms.h"

namespace assetc {

struct Cell {
    std::string text;
    int first = 0;  // of a pair; or the number
    int second = 0;
};

enum class CellKind { Text = 0, Number = 1, Pair = 2 };
CellKind kindOf(Meaning meaning);

// Turns the fields of a sheet's source into cells, and tells what is wrong with them.
class CellMaker {
public:
    // `sheetOf` finds the number of the sheet whose rows others call by that name.
    CellMaker(Workshop& workshop, Waves& waves, std::function<int(const std::string&)> sheetOf)
        : workshop_(workshop), waves_(waves), sheetOf_(std::move(sheetOf)) {}

    // `before` are the cells of the same row that are made already.
    Cell make(const ColumnForm& form, const Table::Row& source, const std::vector<Cell>& before,
              int rowNumber);
    // A list of waves with only the one that declares the victory.
    Cell closingWave(const Place& place);

private:
    std::string text();
    int number(int rowNumber);
    Cell pair(const std::vector<Cell>& before);

    std::string numbers();
    std::string choices();
    std::string waves();
    void checkBullet();
    int choice(const std::string& word);
    void wrong(const std::string& what);

    Workshop& workshop_;
    Waves& waves_;
    std::function<int(const std::string&)> sheetOf_;

    // What is being made.
    const ColumnForm* form_ = nullptr;
    const Table::Row* source_ = nullptr;
    std::string field_;
};

}  // namespace assetc
