#pragma once

#include <string>
#include <utility>
#include <vector>

// A small workbook of design data that a test writes itself.
//
//     Workbook book;
//     book.sheet(8, {Workbook::kInteger, Workbook::kText}).row({700, "Falcon"});
//     book.load();
class Workbook {
public:
    static constexpr int kText = 0, kInteger = 1, kPair = 2, kShort = 4;

    struct Cell {
        Cell(int value) : first(value) {}
        Cell(int one, int two) : first(one), second(two) {}
        Cell(const char* value) : text(value) {}
        Cell(std::string value) : text(std::move(value)) {}

        int first = 0, second = 0;
        std::string text;
    };
    struct Link {
        int sheet, row, value1 = 0, value2 = 0;
    };

    class Sheet {
    public:
        explicit Sheet(std::vector<int> kinds = {}) : kinds_(std::move(kinds)) {}
        Sheet& row(std::vector<Cell> cells, std::vector<Link> links = {}) {
            rows_.push_back({std::move(cells), std::move(links)});
            return *this;
        }

    private:
        friend class Workbook;
        struct Row {
            std::vector<Cell> cells;
            std::vector<Link> links;
        };
        std::vector<int> kinds_;
        std::vector<Row> rows_;
    };

    // The sheets below `number` are there too, empty until they are set. The reference holds until
    // the next call.
    Sheet& sheet(int number, std::vector<int> kinds);

    void write(const std::string& path) const;
    // Into the game's own manager.
    void load() const;

private:
    std::vector<Sheet> sheets_;
};
