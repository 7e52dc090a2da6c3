#pragma once

#include <memory>

#include "engine/service/StoreState.h"

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

// The main file of the key-value store: an SQLite table of keys and values, with a row for their
// checksum and the number of flushes.
class StoreTable {
public:
    enum class Outcome {
        Done,
        Damaged,
        Unavailable  // locked, forbidden, or on a disk that is full; it may be sound
    };

    explicit StoreTable(std::string path) : path_(std::move(path)) {}

    // Opens the file or makes it, and reads it whole. It stays open only when all is well.
    Outcome open(StoreState& state);
    bool isOpen() const { return database_ != nullptr; }
    // All of the changes or none. The checksum is that of all values after them.
    Outcome write(const StoredValues& changes, int64_t flushes, uint32_t checksum);
    // Moves what the write-ahead log holds into the file itself.
    void foldLog();
    void close();
    // Closes the file and gives it another name, so that `open` makes a new one.
    void setAside();

private:
    struct Close {
        void operator()(sqlite3* database) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    using Statement = std::unique_ptr<sqlite3_stmt, Close>;

    // These return the library's result code.
    int connect();
    int readAll(StoreState& state);
    int prepare(const char* sql, Statement& statement);

    bool put(const std::string& key, const Value& value);
    Outcome outcomeOf(int failure) const;

    const std::string path_;
    std::unique_ptr<sqlite3, Close> database_;
    Statement begin_, commit_, put_, remove_;
};

}  // namespace engine
