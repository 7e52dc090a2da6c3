/*
 * Serves reads from memory and collects changes until a flush hands them to the `StoreFile`.
 * `find` looks into `changes_` first and then into the file's values, so a new value hides the
 * stored one. In `flush`, a hold puts everything off, a failed write keeps the changes for the
 * next try, and the waiting callbacks run after the file has settled.
 */
#include "engine/service/KeyValueStore.h"

#include <cmath>
#include <utility>

#include "engine/service/Files.h"
#include "engine/service/StoreFile.h"

namespace engine {

KeyValueStore& KeyValueStore::get() {
    static auto* instance = new KeyValueStore(Files::get().writablePath() + "progress.db");
    return *instance;
}

KeyValueStore::KeyValueStore(const std::string& path) : file_(std::make_unique<StoreFile>(path)) {}

KeyValueStore::~KeyValueStore() = default;

bool KeyValueStore::getBool(const std::string& key, bool fallback) const {
    return find(key).toBool(fallback);
}

int KeyValueStore::getInt(const std::string& key, int fallback) const {
    return find(key).toInt(fallback);
}

float KeyValueStore::getFloat(const std::string& key, float fallback) const {
    return find(key).toFloat(fallback);
}

double KeyValueStore::getDouble(const std::string& key, double fallback) const {
    return find(key).toDouble(fallback);
}

std::string KeyValueStore::getString(const std::string& key, const std::string& fallback) const {
    return find(key).toString(fallback);
}

void KeyValueStore::flush() {
    if (holds_ > 0) return;
    if (!changes_.empty() && !file_->write(changes_)) return;
    changes_.clear();
    if (waitForDisk_.empty()) return;
    file_->settle();
    // The list is emptied before the calls, so that a callback may use `whenOnDisk` again without
    // disturbing this loop.
    for (const auto& then : std::exchange(waitForDisk_, {})) then();
}

void KeyValueStore::whenOnDisk(std::function<void()> then) {
    waitForDisk_.push_back(std::move(then));
    flush();
}

void KeyValueStore::settle() {
    flush();
    file_->settle();
}

KeyValueStore::Hold::~Hold() {
    if (--store_.holds_ == 0) store_.flush();
}

const Value& KeyValueStore::find(const std::string& key) const {
    static const auto* const kAbsent = new Value;
    for (const StoredValues* values : {&changes_, &file_->getValues()}) {
        const auto found = values->find(key);
        if (found != values->end()) return found->second;
    }
    return *kAbsent;
}

void KeyValueStore::set(const std::string& key, Value value) {
    // The table has no form for what is not a number.
    if (std::isnan(value.asDouble())) value = {};
    // A removal is kept as a null value, which hides the stored one. With 5 stored, setting 5 adds
    // nothing, while setting 6 and then 5 leaves 5 in `changes_`.
    if (find(key) != value) changes_[key] = std::move(value);
}

}  // namespace engine
