#include "tools/assetc/tables/MergeGame.h"

#include "core/Constants.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

// In the order of the game's file. What the game computes with has no upper limit, so all fields
// stay texts of digits; those with one are checked.
constexpr struct {
    const char* name;  // empty: the game does not read the column
    int least, most;
} kColumns[] = {
    {"growth", 1000, 2000},
    {"price", 0, 0},
    {"", 0, 0},
    {"income", 0, 0},
    {"", 0, 0},
    {"selling price", 0, 0},
    {"speed", 1, 1000},
    {"green gift", 1, zok::kMergeLevels},
    {"shop", 1, zok::kMergeLevels},
    {"quick buy", 1, zok::kMergeLevels},
    {"video", 0, zok::kMergeLevels},
    {"reward", 0, 0},
    {"yellow gift", 1, zok::kMergeLevels},
};

void checkField(const Table::Row& row, const char* column, int least, int most,
                Problems& problems) {
    const std::string& field = row[column];
    const std::string name = "\"" + std::string(column) + "\"";
    int number = 0;
    if (field.empty() || field.find_first_not_of("0123456789") != std::string::npos) {
        problems.add(row.place(), name + " must be digits");
    } else if (most > 0 && (!readNumber(field, number) || number < least || number > most)) {
        problems.add(row.place(), name + " must lie between " + std::to_string(least) + " and " +
                                      std::to_string(most));
    }
}

}  // namespace

void makeMergeGame(Workshop& workshop) {
    const std::string path = workshop.sources + "/merge-game.csv";
    const Table table(path, readText(path), workshop.problems);
    if (table.rows().size() != zok::kMergeLevels) {
        workshop.problems.add(table.place(), "the merge game has exactly " +
                                                 std::to_string(zok::kMergeLevels) + " levels");
    }

    // The game's reader gives up at a blank line and at a carriage return.
    std::string text;
    const auto addLine = [&text](const auto& field) {
        if (!text.empty()) text += '\n';
        for (size_t i = 0; i < std::size(kColumns); ++i) {
            text += (i > 0 ? "," : "") + (*kColumns[i].name ? field(kColumns[i].name) : "0");
        }
    };
    addLine([](const char* name) { return std::string(name); });
    for (const Table::Row& row : table.rows()) {
        for (const auto& column : kColumns) {
            if (*column.name) {
                checkField(row, column.name, column.least, column.most, workshop.problems);
            }
        }
        addLine([&row](const char* name) { return row[name]; });
    }
    workshop.output.write("car.csv", text);
}

}  // namespace assetc
