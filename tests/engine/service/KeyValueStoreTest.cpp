#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <climits>
#include <csignal>
#include <fstream>
#include <memory>
#include <random>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "tests/support/TempFolder.h"

using engine::Files;
using engine::KeyValueStore;

class KeyValueStoreTest : public testing::Test {
protected:
    // Another connection to the file.
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connect() const {
        sqlite3* connection = nullptr;
        sqlite3_open(path_.c_str(), &connection);
        return {connection, sqlite3_close};
    }

    TempFolder folder_;
    const std::string path_ = folder_.file("test.db");
};

TEST_F(KeyValueStoreTest, givesBackExactlyWhatWasStored) {
    const std::string texts[] = {"", "0.1 'quoted\" ? %s", "😀 é", std::string("a\0b\xff", 4),
                                 std::string(1000000, 'x')};
    {
        KeyValueStore store(path_);
        store.setBool("on", true);
        store.setInt("low", INT_MIN);
        store.setInt("high", INT_MAX);
        store.setFloat("float", 0.1f);
        store.setDouble("double", 1.0 / 3);
        for (const std::string& text : texts) {
            store.setString("text" + std::to_string(text.size()), text);
        }
        store.setInt("gone", 1);
        store.flush();
        store.remove("gone");
        store.remove("never there");
        store.flush();
        store.setInt("unflushed", 1);
        EXPECT_EQ(store.getInt("unflushed", 0), 1);
    }
    const KeyValueStore store(path_);
    EXPECT_TRUE(store.getBool("on", false));
    EXPECT_EQ(store.getInt("low", 0), INT_MIN);
    EXPECT_EQ(store.getInt("high", 0), INT_MAX);
    EXPECT_EQ(store.getFloat("float", 0), 0.1f);
    EXPECT_EQ(store.getDouble("double", 0), 1.0 / 3);
    for (const std::string& text : texts) {
        EXPECT_EQ(store.getString("text" + std::to_string(text.size()), "?"), text);
    }
    EXPECT_EQ(store.getInt("gone", 5), 5);
    EXPECT_EQ(store.getInt("unflushed", 5), 5);
}

TEST_F(KeyValueStoreTest, storesHeldChangesTogetherAtTheEndOfTheLastHold) {
    KeyValueStore store(path_);
    {
        KeyValueStore::Hold outer(store);
        store.setInt("mask", 7);
        store.flush();
        {
            KeyValueStore::Hold inner(store);
            store.setInt("coins", 100);
            store.flush();
        }
        EXPECT_EQ(store.getInt("coins", 0), 100);
        EXPECT_EQ(KeyValueStore(path_).getInt("mask", 0), 0);
        EXPECT_EQ(KeyValueStore(path_).getInt("coins", 0), 0);
    }
    EXPECT_EQ(KeyValueStore(path_).getInt("mask", 0), 7);
    EXPECT_EQ(KeyValueStore(path_).getInt("coins", 0), 100);
}

TEST_F(KeyValueStoreTest, logsAFailedFlushAndStoresItsChangesWithTheNext) {
    KeyValueStore store(path_);
    auto other = connect();
    sqlite3_exec(other.get(), "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);

    engine::LogCapture log;
    store.flush();
    EXPECT_EQ(log.lines().size(), 0u) << "a flush without changes leaves the file alone";
    store.setInt("a", 1);
    store.flush();
    EXPECT_EQ(log.count("cannot store the progress"), 1);

    other.reset();
    store.setInt("b", 2);
    store.flush();
    EXPECT_EQ(KeyValueStore(path_).getInt("a", 0), 1);
    EXPECT_EQ(KeyValueStore(path_).getInt("b", 0), 2);
}

TEST_F(KeyValueStoreTest, setsADamagedFileAsideAndBeginsAnew) {
    for (int i = 0; i < 3; ++i) {
        KeyValueStore store(path_);
        store.setInt("level", 40 + i);
        if (i == 0) store.setString("long", std::string(5000, 'y'));
        store.flush();
        // What was written until now moves from the log into the file.
        if (i == 1)
            sqlite3_exec(connect().get(), "PRAGMA wal_checkpoint(TRUNCATE)", nullptr, nullptr,
                         nullptr);
    }
    const std::string log = Files::get().readText(path_ + "-wal");
    const std::string garbage(20000, 'x');
    std::ofstream(path_) << garbage;

    EXPECT_EQ(KeyValueStore(path_).getInt("level", 1), 1);
    EXPECT_TRUE(Files::get().readText(path_ + ".damaged") == garbage);
    EXPECT_TRUE(Files::get().readText(path_ + ".damaged-wal") == log);
}

TEST_F(KeyValueStoreTest, keepsTheProgressInMemoryWhereNothingCanBeWritten) {
    engine::LogCapture log;
    KeyValueStore store("/no/such/folder/test.db");
    store.setInt("a", 1);
    store.flush();
    EXPECT_EQ(store.getInt("a", 0), 1);
    EXPECT_EQ(log.count("nothing will be stored"), 1);
}

// Counts on from `count` until it is killed. As in the game, the counter is stored masked and the
// mask under another key: each is worthless without the other.
[[noreturn]] static void countForEver(const std::string& path, int count,
                                      std::atomic<int>& confirmed) {
    alarm(60);  // nobody may be left to kill it
    KeyValueStore store(path);
    while (true) {
        const int mask = ++count * 7919;
        {
            KeyValueStore::Hold hold(store);
            store.setInt("mask", mask);
            store.flush();
            store.setInt("counter", count ^ mask);
            store.flush();
        }
        confirmed = count;
    }
}

TEST_F(KeyValueStoreTest, losesNothingConfirmedWhenTheProcessIsKilled) {
    void* shared = mmap(nullptr, 4096, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& confirmed = *new (shared) std::atomic<int>(0);
    std::mt19937 random(1);

    int count = 0;
    for (int round = 0; round < 100; ++round) {
        const pid_t writer = fork();
        if (writer == 0) countForEver(path_, count, confirmed);
        // Every fourth one may not even have opened the store.
        while (round % 4 != 0 && confirmed == count) usleep(50);
        usleep(random() % 2000);
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);

        const KeyValueStore store(path_);
        count = store.getInt("counter", 0) ^ store.getInt("mask", 0);
        ASSERT_GE(count, confirmed);
        ASSERT_LE(count, confirmed + 1);
        confirmed = count;
    }
    munmap(shared, 4096);
}
