/*
 * Moves saved values between memory and the key-value store. `SavedRecord::load` goes through the
 * values in the order in which their constructors registered them, and writing flushes straight
 * away. `SavedMasked` adds a step each way: it unmasks after reading and draws a new offset before
 * writing.
 */
#include "player/record/Saved.h"

#include <algorithm>
#include <cstdlib>

#include "core/EngineNames.h"
#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "engine/base/Numbers.h"
#include "engine/service/KeyValueStore.h"
#include "player/record/SaveMasks.h"
#include "zokCore/component/Tools.h"

namespace zok {

void SavedRecord::load() {
    for (SavedValue* value : values_) value->load();
}

void readSaved(const std::string& key, bool& value) {
    value = KeyValueStore::get().getBool(key, value);
}

void readSaved(const std::string& key, int& value) {
    value = KeyValueStore::get().getInt(key, value);
}

void readSaved(const std::string& key, int64_t& value) {
    const std::string text = KeyValueStore::get().getString(key, std::to_string(value));
    // A text that does not begin with a number reads as 0.
    value = std::strtoll(text.c_str(), nullptr, 10);
}

void readSaved(const std::string& key, float& value) {
    value = KeyValueStore::get().getFloat(key, value);
}

void readSaved(const std::string& key, double& value) {
    value = KeyValueStore::get().getDouble(key, value);
}

void readSaved(const std::string& key, std::string& value) {
    value = KeyValueStore::get().getString(key, value);
}

void writeSaved(const std::string& key, bool value) {
    KeyValueStore::get().setBool(key, value);
    KeyValueStore::get().flush();
}

void writeSaved(const std::string& key, int value) {
    KeyValueStore::get().setInt(key, value);
    KeyValueStore::get().flush();
}

void writeSaved(const std::string& key, int64_t value) {
    writeSaved(key, std::to_string(value));
}

void writeSaved(const std::string& key, float value) {
    KeyValueStore::get().setFloat(key, value);
    KeyValueStore::get().flush();
}

void writeSaved(const std::string& key, double value) {
    KeyValueStore::get().setDouble(key, value);
    KeyValueStore::get().flush();
}

void writeSaved(const std::string& key, const std::string& value) {
    KeyValueStore::get().setString(key, value);
    KeyValueStore::get().flush();
}

std::vector<int> listedNumbers(const std::string& text) {
    return cc::Tools::toInts(Tools::componentsSeparatedByString(text, ","));
}

int boundedSum(int a, int b) {
    // Widened before adding, so 2147483647 + 1 is exact here and is bounded only afterwards.
    const int64_t exact = int64_t{a} + b;
    return engine::toBoundedInt(double(exact));
}

template <class T>
int SavedMoment<T>::passed() {
    const double now = engine::Clock::secondsWithFraction();
    // A stored number may be none at all, and then it is not before now either.
    if (!(double(this->value_) <= now)) *this = static_cast<T>(now);
    return engine::toBoundedInt(now - double(this->value_));
}

// The body of `passed` lies in this file, so each type in use must be instantiated here.
template class SavedMoment<int64_t>;
template class SavedMoment<double>;

void SavedMasked::load() {
    Saved::load();
    // The offsets must already be loaded, or the wrong number is subtracted.
    value_ = SaveMasks::get().unmask(slot_, value_);
    if (most_) value_ = std::clamp(value_, first_, *most_);
}

void SavedMasked::save() {
    const KeyValueStore::Hold together;
    // Must come before `mask`, which uses the new offset; the hold keeps the table and the counter
    // together.
    SaveMasks::get().redraw(slot_);
    writeSaved(key_, SaveMasks::get().mask(slot_, value_));
}

std::vector<std::string> numbered(const std::vector<std::string>& names, int count) {
    std::vector<std::string> keys;
    for (const std::string& name : names) {
        // Names "a" and "b" with a count of 2 give a0, a1, b0, b1.
        for (int i = 0; i < count; ++i) keys.push_back(name + std::to_string(i));
    }
    return keys;
}

}  // namespace zok
