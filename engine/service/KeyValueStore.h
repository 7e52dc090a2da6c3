#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/service/StoreState.h"

namespace engine {

class StoreFile;

// Keeps the player's progress as named values. Main thread only.
//
// A value that was set is read back at once. It is safe when the next `flush` returns: a kill of
// the process at any moment leaves exactly what the last flush had stored. Reading never touches
// the file, and a flush without changes costs nothing.
class KeyValueStore {
public:
    // The player's store, in the writable folder; it lasts to the end of the process.
    static KeyValueStore& get();

    explicit KeyValueStore(const std::string& path);
    ~KeyValueStore();
    KeyValueStore(const KeyValueStore&) = delete;
    KeyValueStore& operator=(const KeyValueStore&) = delete;

    // A value of another kind is converted where that is possible. Otherwise, and for an absent
    // key, the fallback is returned.
    bool getBool(const std::string& key, bool fallback) const;
    int getInt(const std::string& key, int fallback) const;
    float getFloat(const std::string& key, float fallback) const;
    double getDouble(const std::string& key, double fallback) const;
    std::string getString(const std::string& key, const std::string& fallback) const;

    void setBool(const std::string& key, bool value) { set(key, int(value)); }
    void setInt(const std::string& key, int value) { set(key, value); }
    void setFloat(const std::string& key, float value) { set(key, value); }
    void setDouble(const std::string& key, double value) { set(key, value); }
    void setString(const std::string& key, const std::string& value) { set(key, value); }
    void remove(const std::string& key) { set(key, {}); }

    // Stores everything that has changed, in one step. A failure is logged, and the next flush
    // tries again; while frames run, one comes every few seconds.
    void flush();
    // Flushes, and waits until all is on the disk in its shortest form: for when the game rests.
    void settle();
    // Calls back once all that is set by now is on the disk: at once, or behind the next flush that
    // succeeds.
    void whenOnDisk(std::function<void()> then);

    // Makes several changes one step: while a hold lives, flushes wait, and the end of the last
    // hold flushes. Wherever half of a change would be wrong progress, this is what prevents it.
    // A hold never outlives the frame.
    class Hold {
    public:
        explicit Hold(KeyValueStore& store = get()) : store_(store) { ++store_.holds_; }
        ~Hold();
        Hold(const Hold&) = delete;
        Hold& operator=(const Hold&) = delete;

    private:
        KeyValueStore& store_;
    };

private:
    const Value& find(const std::string& key) const;
    void set(const std::string& key, Value value);

    std::unique_ptr<StoreFile> file_;
    StoredValues changes_;  // since the last flush
    int holds_ = 0;
    std::vector<std::function<void()>> waitForDisk_;
};

}  // namespace engine
