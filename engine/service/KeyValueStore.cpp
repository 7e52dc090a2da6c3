#include "engine/service/KeyValueStore.h"

#include "engine/service/Files.h"
#include "engine/service/StoreFile.h"

namespace engine {

KeyValueStore& KeyValueStore::get() {
    static auto* instance = new KeyValueStore(Files::get().writablePath() + "progress.db");
    return *instance;
}

KeyValueStore::KeyValueStore(const std::string& path)
    : file_(std::make_unique<StoreFile>(path)), values_(file_->takeValues()) {}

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
    if (holds_ > 0 || changed_.empty()) return;
    if (file_->write(changed_, values_)) changed_.clear();
}

KeyValueStore::Hold::~Hold() {
    if (--store_.holds_ == 0) store_.flush();
}

const Value& KeyValueStore::find(const std::string& key) const {
    static const auto* const kAbsent = new Value;
    const auto found = values_.find(key);
    return found == values_.end() ? *kAbsent : found->second;
}

void KeyValueStore::set(const std::string& key, Value value) {
    if (find(key) == value) return;
    values_[key] = std::move(value);
    changed_.insert(key);
}

}  // namespace engine
