#pragma once

#include <string>
#include <vector>

namespace zok {

// One row of a table; its fields are raw bytes without the quotes.
class Row {
public:
    explicit Row(std::vector<std::string> fields) : fields_(std::move(fields)) {}

    size_t size() const { return fields_.size(); }
    const std::vector<std::string>& fields() const { return fields_; }
    // Throws std::out_of_range for a field that the row does not have.
    const std::string& operator[](unsigned field) const;

private:
    std::vector<std::string> fields_;
};

// A table of texts read from a comma-separated file. The first row is the header and stays in the
// table. Lines end in a single line feed; a file that also has carriage returns is refused.
class Csv {
public:
    Csv() = default;
    explicit Csv(const std::string& path) { Parse(path); }

    // After a fault the rows before it are kept.
    void Parse(const std::string& path);
    // The fault that ended the reading; empty when there was none.
    const std::string& error() const { return error_; }

    size_t size() const { return rows_.size(); }
    // Throws std::out_of_range for a row that the table does not have.
    const Row& operator[](unsigned row) const;
    // Takes the first row for the header.
    void setHeader();
    // Empty after a fault in the midst of the file.
    const std::vector<std::string>& header() const { return header_; }

    // The whole text of a file, as it is.
    static std::string Load(const std::string& path);

private:
    std::vector<Row> rows_;
    std::vector<std::string> header_;
    std::string error_;
};

}  // namespace zok
