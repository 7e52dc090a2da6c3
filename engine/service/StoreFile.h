#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Value.h"

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

// The file beneath the key-value store: an SQLite table of keys and values.
class StoreFile {
public:
    using Values = std::unordered_map<std::string, Value>;

    // Opens the file or makes it, and reads it whole. A damaged file is set aside under another
    // name. When it cannot be opened at all, nothing of this run will be stored.
    explicit StoreFile(const std::string& path);

    Values takeValues() { return std::move(values_); }

    // Writes the values of these keys, null removing a key: all of them or, when it returns
    // false, none.
    bool write(const std::unordered_set<std::string>& keys, const Values& values);

private:
    struct Close {
        void operator()(sqlite3* database) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    using Statement = std::unique_ptr<sqlite3_stmt, Close>;

    // Both return the library's result code.
    int open(const std::string& path);
    int readAll();
    void close();
    bool put(const std::string& key, const Value& value);
    Statement prepare(const char* sql);

    std::unique_ptr<sqlite3, Close> database_;
    Statement begin_, commit_, put_, remove_;
    Values values_;
};

}  // namespace engine
