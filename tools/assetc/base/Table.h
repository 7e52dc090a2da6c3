#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tools/assetc/base/Problems.h"

namespace assetc {

// A table with named columns, written as comma-separated text. Lines that begin with "#" and empty
// lines are for people. A field with a comma or a line break stands in double quotes.
class Table {
public:
    class Row {
    public:
        // The field of that column, empty when the table has no such column.
        const std::string& operator[](const std::string& column) const;
        // The number in that field; `otherwise` for an empty field. Anything else is a problem.
        int number(const std::string& column, int otherwise, Problems& problems) const;
        const Place& place() const { return place_; }

    private:
        friend class Table;
        const Table* table_ = nullptr;
        std::vector<std::string> fields_;
        Place place_;
    };

    // `name` is what problems are reported under.
    Table(const std::string& name, const std::string& text, Problems& problems);
    Table(const Table&) = delete;
    Table& operator=(const Table&) = delete;

    const std::vector<std::string>& columns() const { return columns_; }
    bool has(const std::string& column) const;
    // Each other column is a problem: whoever wrote it expects something of it.
    void refuseOthers(const std::vector<std::string>& read, Problems& problems) const;
    const std::vector<Row>& rows() const { return rows_; }
    const Place& place() const { return place_; }

private:
    std::vector<std::string> columns_;
    std::vector<Row> rows_;
    Place place_;
};

// Cuts at every separator and trims blanks; an empty text has no parts.
std::vector<std::string> parts(const std::string& text, char separator);
std::string trimmed(const std::string& text);
// False unless the whole text is a decimal number that fits.
bool readNumber(const std::string& text, int& number);
// The same for numbers with a point: "0.25" gives 25.
bool readHundredths(const std::string& text, int& number);
// "#ff8040", or "#80ff8040" with the opacity first, which the number has in its highest bits.
bool readColour(const std::string& text, uint32_t& colour);

}  // namespace assetc
