#include "engine/service/StoreFile.h"

#include <sqlite3.h>

#include <filesystem>

#include "engine/base/Log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Small pages, since a flush writes whole pages and mostly changes one number. The write-ahead log
// makes a flush safe from a kill without waiting for the disk.
const char* const kSetUp =
    "PRAGMA page_size = 1024;"
    "PRAGMA journal_mode = WAL;"
    "PRAGMA synchronous = NORMAL;"
    "CREATE TABLE IF NOT EXISTS progress (key TEXT PRIMARY KEY, value) WITHOUT ROWID;";

// The write-ahead log goes along and keeps belonging to its file; it would spoil the new one.
void setAside(const std::string& path) {
    std::string aside = path + ".damaged";
    for (int i = 2; fs::exists(aside); ++i) aside = path + ".damaged" + std::to_string(i);
    for (const char* part : {"-wal", "-shm", ""}) {
        std::error_code ignored;
        fs::rename(path + part, aside + part, ignored);
    }
    log("%s is damaged and was set aside as %s", path.c_str(), aside.c_str());
}

// Carries out a statement that gives no rows.
bool run(sqlite3_stmt* statement) {
    const bool done = sqlite3_step(statement) == SQLITE_DONE;
    sqlite3_reset(statement);
    return done;
}

std::string textOf(sqlite3_stmt* row, int column) {
    const void* bytes = sqlite3_column_text(row, column);
    return {static_cast<const char*>(bytes),
            static_cast<size_t>(sqlite3_column_bytes(row, column))};
}

Value valueOf(sqlite3_stmt* row, int column) {
    switch (sqlite3_column_type(row, column)) {
        case SQLITE_INTEGER:
            return sqlite3_column_int64(row, column);
        case SQLITE_FLOAT:
            return sqlite3_column_double(row, column);
        case SQLITE_TEXT:
            return textOf(row, column);
        default:
            return {};
    }
}

void bindText(sqlite3_stmt* statement, int place, const std::string& text) {
    sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

void bindValue(sqlite3_stmt* statement, int place, const Value& value) {
    if (value.isString()) {
        bindText(statement, place, value.asString());
    } else if (value.isNumber() && !value.isInt64()) {
        sqlite3_bind_double(statement, place, value.asDouble());
    } else {
        sqlite3_bind_int64(statement, place, value.toInt());
    }
}

}  // namespace

void StoreFile::Close::operator()(sqlite3* database) const {
    sqlite3_close_v2(database);
}

void StoreFile::Close::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

StoreFile::StoreFile(const std::string& path) {
    int result = open(path);
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) {
        close();
        setAside(path);
        result = open(path);
    }
    if (result == SQLITE_OK) return;

    // Writing over progress that could not be read would lose it.
    log("cannot open %s, nothing will be stored: %s", path.c_str(), sqlite3_errstr(result));
    close();
}

int StoreFile::open(const std::string& path) {
    sqlite3* database = nullptr;
    int result = sqlite3_open(path.c_str(), &database);
    database_.reset(database);
    if (result != SQLITE_OK) return result;

    // Closing must not work on a file that turns out to be damaged.
    sqlite3_db_config(database, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    result = sqlite3_exec(database, kSetUp, nullptr, nullptr, nullptr);
    if (result != SQLITE_OK) return result;

    begin_ = prepare("BEGIN IMMEDIATE");
    commit_ = prepare("COMMIT");
    put_ = prepare("REPLACE INTO progress VALUES (?, ?)");
    remove_ = prepare("DELETE FROM progress WHERE key = ?");
    return readAll();
}

int StoreFile::readAll() {
    const Statement check = prepare("PRAGMA quick_check(1)");
    int result = sqlite3_step(check.get());
    if (result != SQLITE_ROW) return result;
    if (textOf(check.get(), 0) != "ok") return SQLITE_CORRUPT;

    values_.clear();
    const Statement rows = prepare("SELECT key, value FROM progress");
    result = sqlite3_step(rows.get());
    for (; result == SQLITE_ROW; result = sqlite3_step(rows.get())) {
        values_[textOf(rows.get(), 0)] = valueOf(rows.get(), 1);
    }
    return result == SQLITE_DONE ? SQLITE_OK : result;
}

void StoreFile::close() {
    for (Statement* statement : {&begin_, &commit_, &put_, &remove_}) statement->reset();
    database_.reset();
}

bool StoreFile::write(const std::unordered_set<std::string>& keys, const Values& values) {
    if (!database_) return false;
    bool written = run(begin_.get());
    for (const std::string& key : keys) written = written && put(key, values.at(key));
    if (written && run(commit_.get())) return true;

    log("cannot store the progress: %s", sqlite3_errmsg(database_.get()));
    sqlite3_exec(database_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    return false;
}

bool StoreFile::put(const std::string& key, const Value& value) {
    sqlite3_stmt* statement = value.isNull() ? remove_.get() : put_.get();
    bindText(statement, 1, key);
    if (!value.isNull()) bindValue(statement, 2, value);
    return run(statement);
}

StoreFile::Statement StoreFile::prepare(const char* sql) {
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(database_.get(), sql, -1, &statement, nullptr);
    return Statement(statement);
}

}  // namespace engine
