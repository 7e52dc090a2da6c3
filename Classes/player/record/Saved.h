#pragma once

#include <algorithm>
#include <array>
#include <bitset>
#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

// The building blocks of the player's records. A record is a table: each row names a value, the
// operation that changes it, its key in the player's store and its first value.
//
//     SAVED_SET(int, heroLevel, setHeroLevel, "keyherolevel", 1);
//     SAVED_SUM(chirsShopRefCount, setChirsShopRefCount, "keychirsshop", 3);
//
// Everyone reads `heroLevel()`. A change is stored at once; what belongs together is changed under
// one `KeyValueStore::Hold`.

// The operation sets the value.
#define SAVED_SET(type, value, operation, ...)   \
    ::zok::Saved<type> value{this, __VA_ARGS__}; \
    void operation(const type& to) {             \
        value = to;                              \
    }

// The operation turns a flag, for good, to the opposite of its first value.
#define SAVED_ONCE(value, operation, ...)        \
    ::zok::Saved<bool> value{this, __VA_ARGS__}; \
    void operation() {                           \
        value = !value.first();                  \
    }

// The operation adds to a number; what is spent is negative.
#define SAVED_SUM(value, operation, ...)        \
    ::zok::Saved<int> value{this, __VA_ARGS__}; \
    void operation(int amount) {                \
        value += amount;                        \
    }

// The operation counts one more.
#define SAVED_COUNT(value, operation, ...)      \
    ::zok::Saved<int> value{this, __VA_ARGS__}; \
    void operation() {                          \
        value += 1;                             \
    }

// The operation sets the moment, in seconds since 1970.
#define SAVED_TIME(value, operation, ...)      \
    ::zok::SavedTime value{this, __VA_ARGS__}; \
    void operation(int64_t seconds) {          \
        value = seconds;                       \
    }

// The operation sets one bit of so many.
#define SAVED_BITS(size, value, operation, ...)      \
    ::zok::SavedBits<size> value{this, __VA_ARGS__}; \
    void operation(int bit) {                        \
        value.set(bit);                              \
    }

namespace zok {

class SavedValue;

// A class with saved values as its members.
class SavedRecord {
protected:
    SavedRecord() = default;
    SavedRecord(const SavedRecord&) = delete;
    SavedRecord& operator=(const SavedRecord&) = delete;

    // Reads every value from the player's store.
    void load();

private:
    friend class SavedValue;
    std::vector<SavedValue*> values_;
};

class SavedValue {
public:
    SavedValue(const SavedValue&) = delete;
    SavedValue& operator=(const SavedValue&) = delete;

protected:
    explicit SavedValue(SavedRecord* owner) { owner->values_.push_back(this); }
    ~SavedValue() = default;

private:
    friend class SavedRecord;
    virtual void load() = 0;
};

// How values lie in the store. Reading leaves a value alone whose key is absent; writing flushes.
void readSaved(const std::string& key, bool& value);
void readSaved(const std::string& key, int& value);
void readSaved(const std::string& key, int64_t& value);
void readSaved(const std::string& key, float& value);
void readSaved(const std::string& key, double& value);
void readSaved(const std::string& key, std::string& value);
void writeSaved(const std::string& key, bool value);
void writeSaved(const std::string& key, int value);
void writeSaved(const std::string& key, int64_t value);  // as a text
void writeSaved(const std::string& key, float value);
void writeSaved(const std::string& key, double value);
void writeSaved(const std::string& key, const std::string& value);

// A set of bits is a text of '0' and '1' with bit 0 last. A text of anything else is an empty set.
template <size_t size>
void readSaved(const std::string& key, std::bitset<size>& bits) {
    std::string text = bits.to_string();
    readSaved(key, text);
    if (text.find_first_not_of("01") != std::string::npos) text.clear();
    bits = std::bitset<size>(text, 0, size);
}
template <size_t size>
void writeSaved(const std::string& key, const std::bitset<size>& bits) {
    writeSaved(key, bits.to_string());
}

// A list of numbers is a text with a comma behind each. Numbers that it does not have are left
// alone.
std::vector<int> listedNumbers(const std::string& text);
template <class T, size_t size>
void assignListed(std::array<T, size>& list, const std::string& text) {
    const std::vector<int> numbers = listedNumbers(text);
    std::copy_n(numbers.begin(), std::min(numbers.size(), size), list.begin());
}
template <class T, size_t size>
void readSaved(const std::string& key, std::array<T, size>& list) {
    std::string text;
    readSaved(key, text);
    assignListed(list, text);
}
template <class T, size_t size>
void writeSaved(const std::string& key, const std::array<T, size>& list) {
    std::string text;
    for (const T& number : list) text += std::to_string(number) + ",";
    writeSaved(key, text);
}

// Counters stop at the ends of their range instead of wrapping around.
int boundedSum(int a, int b);

// One value under its key. An absent key stands for the first value.
template <class T>
class Saved : public SavedValue {
public:
    Saved(SavedRecord* owner, const char* key, const T& first = {})
        : SavedValue(owner), key_(key), first_(first), value_(first) {}

    const T& operator()() const { return value_; }
    const T& first() const { return first_; }

    Saved& operator=(const T& value) {
        value_ = value;
        save();
        return *this;
    }
    Saved& operator+=(int amount) { return *this = boundedSum(value_, amount); }

    // For changes in memory; the next `save` or assignment stores them.
    T& unsaved() { return value_; }
    virtual void save() { writeSaved(key_, value_); }

protected:
    void load() override {
        value_ = first_;
        readSaved(key_, value_);
    }

    const char* const key_;
    const T first_;
    T value_;
};

// A moment in seconds since 1970, from which something counts.
template <class T>
class SavedMoment : public Saved<T> {
public:
    SavedMoment(SavedRecord* owner, const char* key) : Saved<T>(owner, key) {}

    using Saved<T>::operator=;
    // Whole seconds from then to now. A moment that lies ahead was stored by a wrong clock: it
    // becomes now, so that nothing waits for longer than its own time.
    int passed();
};

// In whole seconds, which are stored as a text.
using SavedTime = SavedMoment<int64_t>;

// A counter that nobody is to find in the store; see `SaveMasks` for the slots.
class SavedMasked : public Saved<int> {
public:
    // What is loaded is kept between the first value and `most`, where that is given.
    SavedMasked(SavedRecord* owner, const char* key, int slot, int first = 0,
                std::optional<int> most = {})
        : Saved(owner, key, first), slot_(slot), most_(most) {}

    using Saved::operator=;
    void save() override;

private:
    void load() override;

    const int slot_;
    const std::optional<int> most_;
};

// Bits outside a set are off and stay so.
template <size_t size>
bool isBit(const std::bitset<size>&, int bit) {
    return bit >= 0 && bit < static_cast<int>(size);
}
template <size_t size>
bool hasBit(const std::bitset<size>& bits, int bit) {
    return isBit(bits, bit) && bits[bit];
}

template <size_t size>
class SavedBits : public Saved<std::bitset<size>> {
public:
    SavedBits(SavedRecord* owner, const char* key, unsigned long long first = 0)
        : Saved<std::bitset<size>>(owner, key, first) {}

    using Saved<std::bitset<size>>::operator=;
    using Saved<std::bitset<size>>::operator();
    bool operator()(int bit) const { return hasBit(this->value_, bit); }

    void set(int bit, bool on = true) {
        if (!isBit(this->value_, bit)) return;
        this->value_.set(bit, on);
        this->save();
    }
    void clear() { Saved<std::bitset<size>>::operator=({}); }
};

// The keys "name0", "name1" and so on; of several names, each gets its numbers in turn.
std::vector<std::string> numbered(const std::vector<std::string>& names, int count);
inline std::vector<std::string> numbered(const char* name, int count) {
    return numbered(std::vector<std::string>{name}, count);
}

// Values of one kind, each under a key of its own. Beyond the ends there is the neutral value,
// which nothing changes.
template <class T>
class SavedList : public SavedValue {
public:
    SavedList(SavedRecord* owner, std::vector<std::string> keys, const T& first = {})
        : SavedValue(owner), keys_(std::move(keys)), first_(first), values_(keys_.size(), first) {}

    const T& operator()(int index) const {
        static const T kNeutral{};
        return isIndex(index) ? values_[index] : kNeutral;
    }
    void set(int index, const T& value) {
        if (!isIndex(index)) return;
        values_[index] = value;
        writeSaved(keys_[index], value);
    }
    void add(int index, int amount) { set(index, boundedSum((*this)(index), amount)); }
    // A number below 0 stands for one more than now.
    void setOrRaise(int index, int value) { value < 0 ? add(index, 1) : set(index, value); }

    // Empty beyond the ends.
    std::string key(int index) const { return isIndex(index) ? keys_[index] : std::string(); }

private:
    bool isIndex(int index) const { return index >= 0 && index < static_cast<int>(keys_.size()); }

    void load() override {
        values_.assign(keys_.size(), first_);
        for (size_t i = 0; i < keys_.size(); ++i) readSaved(keys_[i], values_[i]);
    }

    const std::vector<std::string> keys_;
    const T first_;
    std::vector<T> values_;
};

template <size_t size>
void setBit(SavedList<std::bitset<size>>& sets, int index, int bit, bool on = true) {
    std::bitset<size> bits = sets(index);
    if (!isBit(bits, bit)) return;
    bits.set(bit, on);
    sets.set(index, bits);
}

}  // namespace zok
