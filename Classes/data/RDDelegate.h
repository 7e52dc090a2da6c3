#pragma once

namespace zok {

// A design table that the run-time data manager files under a key.
class RDDelegate {
public:
    virtual ~RDDelegate() = default;

    // Reads the table's sheets from the workbook.
    virtual bool init() = 0;
};

}  // namespace zok
