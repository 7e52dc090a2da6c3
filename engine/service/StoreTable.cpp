/*
 * Stores keys and values in one SQLite table, beside a seal row that packs the flush count and the
 * checksum into one integer. Opening sets the file up, prepares the four statements that each
 * write reuses, lets the library check the file and compares the checksum with the rows read. A
 * write puts the seal and the changes into one transaction, so they take effect together or not at
 * all. Failures are sorted into damage, after which the caller can set the file aside, and the
 * rest, after which it stays in place.
 */
#include "engine/service/StoreTable.h"

#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/LogFile.h"
#include "engine/service/StoreCopy.h"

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

// Its value has the number of flushes above the 32 bits of the checksum.
const std::string kSeal = " seal";

// Carries out a statement that gives no rows.
bool run(sqlite3_stmt* statement) {
    // The reset makes the statement ready for its next use. It reports the failure of the step
    // once more, so its own result adds nothing.
    const bool done = sqlite3_step(statement) == SQLITE_DONE;
    sqlite3_reset(statement);
    return done;
}

std::string textOf(sqlite3_stmt* row, int column) {
    // The text is asked for before its length, so that the length is that of the UTF-8 form.
    // Taking the length keeps zero bytes inside a text.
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
    // The library does not copy the text, which must therefore live until the statement has run.
    // `put` binds and runs in one call for that reason.
    sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

// Needs a value that is not null: what is neither text nor a whole number is bound as a decimal.
void bindValue(sqlite3_stmt* statement, int place, const Value& value) {
    if (value.isString()) {
        bindText(statement, place, value.asString());
    } else if (value.isInt64()) {
        sqlite3_bind_int64(statement, place, value.asInt64());
    } else {
        sqlite3_bind_double(statement, place, value.asDouble());
    }
}

}  // namespace

void StoreTable::Close::operator()(sqlite3* database) const {
    // This form of closing also accepts statements that are still open, and the connection then
    // ends with the last of them.
    sqlite3_close_v2(database);
}

void StoreTable::Close::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

StoreTable::Outcome StoreTable::open(StoreState& state) {
    int result = connect();
    if (result == SQLITE_OK) result = readAll(state);
    if (result == SQLITE_OK) return Outcome::Done;

    log("cannot read %s: %s", path_.c_str(), sqlite3_errstr(result));
    // Reading may have stopped halfway, so the rows found until then are dropped. The caller sees
    // no values and a count of 0.
    state = {};
    close();
    return outcomeOf(result);
}

int StoreTable::connect() {
    sqlite3* database = nullptr;
    int result = sqlite3_open(path_.c_str(), &database);
    // Even a failed opening usually leaves a handle that must be closed, so it gets its owner
    // before the result is looked at.
    database_.reset(database);
    if (result != SQLITE_OK) return result;

    // Closing must not work on a file that turns out to be damaged.
    sqlite3_db_config(database, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    result = sqlite3_exec(database, kSetUp, nullptr, nullptr, nullptr);
    // These name the table, so they can be prepared only after the set-up has made it. After a
    // first failure the others are skipped and its code is returned.
    const std::pair<const char*, Statement*> statements[] = {
        {"BEGIN IMMEDIATE", &begin_},
        {"COMMIT", &commit_},
        {"REPLACE INTO progress VALUES (?, ?)", &put_},
        {"DELETE FROM progress WHERE key = ?", &remove_}};
    for (const auto& [sql, statement] : statements) {
        if (result == SQLITE_OK) result = prepare(sql, *statement);
    }
    return result;
}

int StoreTable::readAll(StoreState& state) {
    // Both end with this method, so neither holds the connection when `open` closes it after a
    // failure.
    Statement check, rows;
    int result = prepare("PRAGMA integrity_check(1)", check);
    if (result == SQLITE_OK) result = sqlite3_step(check.get());
    if (result != SQLITE_ROW) return result;
    // The check gives a single row with "ok" for a sound file, and otherwise a description of the
    // first fault.
    if (textOf(check.get(), 0) != "ok") return SQLITE_CORRUPT;

    result = prepare("SELECT key, value FROM progress", rows);
    if (result != SQLITE_OK) return result;
    while ((result = sqlite3_step(rows.get())) == SQLITE_ROW) {
        state.values[textOf(rows.get(), 0)] = valueOf(rows.get(), 1);
    }
    if (result != SQLITE_DONE) return result;

    // A file that was never written has no seal, nor has one of the first version.
    const auto seal = state.values.extract(kSeal);
    // `extract` has taken the seal out of the values, so callers do not meet it as a key and it
    // does not count in the checksum.
    if (!seal) return SQLITE_OK;
    // A count of 3 with a checksum of 5 is stored as 12884901893, which is 3 * 4294967296 + 5. The
    // shift gives back the 3, the cast to 32 bits the 5.
    state.flushes = seal.mapped().asInt64() >> 32;
    return uint32_t(seal.mapped().asInt64()) == checksumOf(state.values) ? SQLITE_OK
                                                                         : SQLITE_CORRUPT;
}

StoreTable::Outcome StoreTable::write(const StoredValues& changes, int64_t flushes,
                                      uint32_t checksum) {
    if (!database_) return Outcome::Unavailable;
    // BEGIN IMMEDIATE asks for the right to write at once, so a lock held elsewhere shows before
    // anything is changed.
    bool written = run(begin_.get()) && put(kSeal, int64_t(uint64_t(flushes) << 32 | checksum));
    // After the first failure nothing more is run, so the error code read below is still the one
    // of that failure.
    for (const auto& [key, value] : changes) written = written && put(key, value);
    if (written && run(commit_.get())) return Outcome::Done;

    // Must be read before the rollback, which sets a code of its own.
    const int failure = sqlite3_errcode(database_.get());
    deviceLog(LogPriority::Error, kPlayerTag, "cannot store the progress: %s",
              sqlite3_errstr(failure));
    sqlite3_exec(database_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    return outcomeOf(failure);
}

void StoreTable::foldLog() {
    // Afterwards the log is cut to no length. If this fails, the changes stay in the log, where
    // the library still finds them.
    if (database_)
        sqlite3_wal_checkpoint_v2(database_.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr,
                                  nullptr);
}

void StoreTable::close() {
    // The statements go first, since an open one would keep the connection alive behind the
    // closing.
    for (Statement* statement : {&begin_, &commit_, &put_, &remove_}) statement->reset();
    database_.reset();
}

// The write-ahead log goes along and keeps belonging to its file; it would spoil the new one.
void StoreTable::setAside() {
    close();
    std::string aside = path_ + ".damaged";
    // The first free name is taken, so earlier files are kept: ".damaged", then ".damaged2", then
    // ".damaged3".
    for (int i = 2; fs::exists(aside); ++i) aside = path_ + ".damaged" + std::to_string(i);
    // The endings stay last, as in "x.damaged-wal" for "x.damaged", because the library looks for
    // a log under that name. A part that does not exist only sets the ignored error.
    for (const char* part : {"-wal", "-shm", ""}) {
        std::error_code ignored;
        fs::rename(path_ + part, aside + part, ignored);
    }
    deviceLog(LogPriority::Error, kPlayerTag, "%s is damaged or incomplete and was set aside as %s",
              path_.c_str(), aside.c_str());
}

bool StoreTable::put(const std::string& key, const Value& value) {
    // Null stands for a removal. The key is the first parameter of both statements, the value the
    // second of one.
    sqlite3_stmt* statement = value.isNull() ? remove_.get() : put_.get();
    bindText(statement, 1, key);
    if (!value.isNull()) bindValue(statement, 2, value);
    return run(statement);
}

int StoreTable::prepare(const char* sql, Statement& statement) {
    sqlite3_stmt* prepared = nullptr;
    const int result = sqlite3_prepare_v2(database_.get(), sql, -1, &prepared, nullptr);
    // After a failure `prepared` is null, which leaves the statement empty.
    statement.reset(prepared);
    return result;
}

StoreTable::Outcome StoreTable::outcomeOf(int failure) const {
    // A byte of the file's head can forbid writing, too.
    const bool isForbiddenInside = failure == SQLITE_READONLY && access(path_.c_str(), W_OK) == 0 &&
                                   access(fs::path(path_).parent_path().c_str(), W_OK) == 0;
    // SQLITE_FULL and SQLITE_BUSY, for example, are not in this list. They give Unavailable, and
    // the file keeps its name and its content.
    const bool isDamage = failure == SQLITE_CORRUPT || failure == SQLITE_NOTADB ||
                          failure == SQLITE_ERROR || failure == SQLITE_CONSTRAINT ||
                          isForbiddenInside;
    return isDamage ? Outcome::Damaged : Outcome::Unavailable;
}

}  // namespace engine
