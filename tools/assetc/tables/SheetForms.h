#pragma once

#include <vector>

namespace assetc {

// How a field of a sheet's source becomes a cell of the workbook. The first word is the cell's kind
// in the file: a text, a 32-bit number or a pair of 16-bit numbers.
enum class Meaning {
    TextShown,    // as written, and translated
    TextBullet,   // a bullet's picture, and those of its further "frames"
    TextNumber,   // a decimal number
    TextNumbers,  // "100/200\5/10": groups of numbers
    TextChoices,  // "coins/jewels": numbers of the detail's words
    TextWaves,    // names of waves and sets
    TextStages,   // the same; the sheet gets a last row with the wave that declares the victory
    TextBattle,   // the same; the wave that declares the victory is added
    TextLevel,    // the same, and waves may have a strength, which counts in levels only
    TextUnused,   // no column in the source
    Number,
    Choice,        // the number of one of the detail's words
    PlaneLook,     // the number of an animation that has the actions of a plane
    Machine,       // the number of an AI
    PlaneGroup,    // the first of the row's emitter groups
    WingmanGroup,  // likewise
    NumberUnused,
    Picture,      // "goods/coin"; "-" is none
    SamePicture,  // as in the column before
    Row,          // a row of the sheet that the detail names by its kind of rows
    PairUnused,
};

// What holds for a whole column.
enum class Rule {
    None,
    AddsTo100,  // weights of a draw
    Rising,
    AboveZero,
    OneNumber,  // the text has exactly one "%d"
};

struct ColumnForm {
    const char* name;  // in the source's first line
    Meaning meaning;
    const char* detail = "";  // words of a choice: "1 coins jewels" counts from 1
    Rule rule = Rule::None;
};

// A sheet of the workbook; its position in the list is its number.
struct SheetForm {
    const char* file;  // "planes" stands for "sheets/planes.csv"
    const char* rows;  // what others call a row by its "id"; empty when nobody does
    int least;
    int most;
    std::vector<ColumnForm> columns;
    const char* links = "";  // the column with links, and the kind of rows that they lead to
    const char* linkedRows = "";
};

// The 52 sheets of the game.
const std::vector<SheetForm>& sheetForms();

}  // namespace assetc
