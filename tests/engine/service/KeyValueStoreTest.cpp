#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <climits>
#include <csignal>
#include <fstream>
#include <map>
#include <memory>
#include <random>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "tests/support/GameRun.h"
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
    int onDisk = 0;
    store.whenOnDisk([&] { ++onDisk; });
    EXPECT_EQ(onDisk, 0);

    other.reset();
    store.setInt("b", 2);
    store.flush();
    EXPECT_EQ(onDisk, 1);
    EXPECT_EQ(KeyValueStore(path_).getInt("a", 0), 1);
    EXPECT_EQ(KeyValueStore(path_).getInt("b", 0), 2);
}

// A game that was killed: some of its progress lies in the table's file, the rest in its log.
class DamagedStoreTest : public KeyValueStoreTest {
protected:
    DamagedStoreTest() {
        KeyValueStore store(path_);
        for (int i = 0; i < 90; ++i) store.setInt("counter" + std::to_string(i), 7000 + i);
        store.setString("name", "Ada");
        store.settle();
        for (int level = 2; level <= 13; ++level) {
            store.setInt("level", level);
            store.flush();
        }
        for (const char* part : {"", "-wal", "-shm", ".copy"})
            files_[part] = Files::get().readText(path_ + part);
    }

    // Where they now lie.
    std::string layOut(const std::map<std::string, std::string>& files) {
        other_ = std::make_unique<TempFolder>();
        const std::string path = other_->file("test.db");
        for (const auto& [part, content] : files) std::ofstream(path + part) << content;
        return path;
    }

    static bool isWhole(const KeyValueStore& store) {
        for (int i = 0; i < 90; ++i) {
            if (store.getInt("counter" + std::to_string(i), 0) != 7000 + i) return false;
        }
        return store.getInt("level", 0) == 13 && store.getString("name", "") == "Ada";
    }

    static bool isWholeAndGoesOn(const std::string& path) {
        {
            KeyValueStore store(path);
            if (!isWhole(store)) return false;
            store.setInt("more", 5);
            store.flush();
        }
        const KeyValueStore store(path);
        return isWhole(store) && store.getInt("more", 0) == 5;
    }

    std::map<std::string, std::string> files_;
    std::unique_ptr<TempFolder> other_;
};

TEST_F(DamagedStoreTest, losesNothingToAFlippedBitInAnyFile) {
    const engine::LogCapture quiet;
    std::mt19937 random(1);
    for (const auto& [part, content] : files_) {
        for (int round = 0; round < 150; ++round) {
            // The heads of the files and the table's definition are small, and matter most.
            const size_t byte = round < 32   ? round
                                : round < 60 ? 935 + 3 * (round - 32)
                                             : random() % content.size();
            auto damaged = files_;
            damaged[part][byte] ^= char(1 << random() % 8);
            ASSERT_TRUE(isWholeAndGoesOn(layOut(damaged))) << "byte " << byte << " of " << part;
        }
    }
}

TEST_F(DamagedStoreTest, losesNothingToAFileThatIsMissingEmptyOrGarbage) {
    for (const auto& [part, content] : files_) {
        auto damaged = files_;
        for (const std::string& instead :
             {std::string(), std::string(20000, 'x'), content.substr(0, content.size() / 2)}) {
            damaged[part] = instead;
            EXPECT_TRUE(isWholeAndGoesOn(layOut(damaged))) << part << ", " << instead.size();
        }
        damaged.erase(part);
        EXPECT_TRUE(isWholeAndGoesOn(layOut(damaged))) << "without " << part;
    }
}

TEST_F(DamagedStoreTest, setsTheDamagedFileAsideWithItsLogAndSaysSo) {
    files_[""] = std::string(20000, 'x');
    const std::string path = layOut(files_);
    engine::LogCapture log;
    EXPECT_TRUE(isWhole(KeyValueStore(path)));
    EXPECT_EQ(log.count("taken from the copy"), 1);
    EXPECT_TRUE(Files::get().readText(path + ".damaged") == files_[""]);
    EXPECT_TRUE(Files::get().readText(path + ".damaged-wal") == files_["-wal"]);
}

TEST_F(DamagedStoreTest, foldsTheLogInAtTheStart) {
    const std::string path = layOut(files_);
    KeyValueStore{path};
    EXPECT_TRUE(isWhole(KeyValueStore(layOut({{"", Files::get().readText(path)}}))));
}

TEST_F(DamagedStoreTest, isReadOnAFullDisk) {
    files_.erase("-shm");
    const std::string path = layOut(files_);
    runGame([&] {
        signal(SIGXFSZ, SIG_IGN);
        const rlimit nothing{};
        setrlimit(RLIMIT_FSIZE, &nothing);
        EXPECT_TRUE(isWhole(KeyValueStore(path)));
    });
    EXPECT_TRUE(isWholeAndGoesOn(path));
}

TEST_F(DamagedStoreTest, storesOnceAFullDiskHasRoomUnlessTheTableHoldsMore) {
    const std::string& copy = files_[".copy"];
    struct Case {
        const char* table;
        std::map<std::string, std::string> files;
        int levelWhileFull, levelThen, more;
        bool isSetAside;
    } const cases[] = {
        {"as the copy",
         {{"", files_[""]}, {"-wal", files_["-wal"]}, {".copy", copy}},
         13,
         13,
         5,
         false},
        {"behind the copy", {{"", files_[""]}, {".copy", copy}}, 13, 13, 5, true},
        {"missing", {{".copy", copy}}, 13, 13, 5, false},
        {"ahead of the copy",
         {{"", files_[""]}, {"-wal", files_["-wal"]}, {".copy", copy.substr(0, copy.size() - 1)}},
         12,
         13,
         0,
         false},
    };
    for (const Case& now : cases) {
        SCOPED_TRACE(now.table);
        const std::string path = layOut(now.files);
        runGame([&] {
            signal(SIGXFSZ, SIG_IGN);
            rlimit size{};
            getrlimit(RLIMIT_FSIZE, &size);
            const rlimit nothing{0, size.rlim_max};
            setrlimit(RLIMIT_FSIZE, &nothing);
            KeyValueStore store(path);
            EXPECT_EQ(store.getInt("level", 0), now.levelWhileFull);
            store.setInt("more", 5);
            store.flush();
            setrlimit(RLIMIT_FSIZE, &size);
            store.setInt("later", 6);
            store.flush();
        });
        const KeyValueStore store(path);
        EXPECT_EQ(store.getInt("level", 0), now.levelThen);
        EXPECT_EQ(store.getInt("counter89", 0), 7089);
        EXPECT_EQ(store.getInt("more", 0), now.more);
        EXPECT_EQ(store.getInt("later", 0), now.more ? 6 : 0);
        EXPECT_EQ(access((path + ".damaged").c_str(), F_OK) == 0, now.isSetAside);
    }
}

TEST_F(DamagedStoreTest, isReadWhereNothingMayBeWritten) {
    files_.erase("-shm");
    const std::string path = layOut(files_), folder = other_->file("");
    for (const auto& [part, content] : files_) chmod((path + part).c_str(), 0444);
    chmod(folder.c_str(), 0555);
    runGame([&] {
        // The administrator may write anywhere: another user tries, where one gets to the folder.
        constexpr uid_t kNobody = 65534;
        if (geteuid() == 0 && (seteuid(kNobody) != 0 || eaccess(path.c_str(), R_OK) != 0)) return;
        EXPECT_TRUE(isWhole(KeyValueStore(path)));
    });
    chmod(folder.c_str(), 0700);
}

TEST_F(KeyValueStoreTest, theFolderBelongsToOneGameAtATime) {
    Files::get().setWritablePath(folder_.file(""));
    runGame([] {
        EXPECT_TRUE(Files::get().claimWritablePath());
        runGame([] { EXPECT_FALSE(Files::get().claimWritablePath()); });
    });
    EXPECT_TRUE(Files::get().claimWritablePath());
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
