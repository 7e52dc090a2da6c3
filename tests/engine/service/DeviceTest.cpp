/*
 * Checks which language follows from the environment and what becomes of an address given to
 * openAddress(). Addresses are caught either by a function or by a shell script called xdg-open in
 * a temporary folder that is the whole PATH. The script runs as a process of its own, so its
 * findings come back through files that the tests poll. Variables set here stay set for the whole
 * process, so each test sets those it depends on.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/base/MainThread.h"
#include "engine/service/Device.h"
#include "tests/support/TempFolder.h"

using engine::Language;

TEST(Device, takesTheLanguageFromTheLocale) {
    struct Case {
        const char* all;
        const char* messages;
        const char* lang;
        Language language;
    };
    // LC_ALL goes before LC_MESSAGES and that before LANG, and an empty one is passed over: "ja",
    // "ko_KR", "en_US" gives Japanese. A value without a known language still decides, as
    // "C.UTF-8" shows.
    const Case cases[] = {
        {"", "", "en_GB.UTF-8", Language::English},
        {"", "", "zh_TW", Language::Chinese},
        {"", "ko_KR", "en_US", Language::Korean},
        {"ja", "ko_KR", "en_US", Language::Japanese},
        {"", "", "eo.UTF-8", Language::Other},
        {"C.UTF-8", "", "en_US", Language::Other},
        {"", "", "", Language::Other},
    };
    for (const Case& c : cases) {
        setenv("LC_ALL", c.all, 1);
        setenv("LC_MESSAGES", c.messages, 1);
        setenv("LANG", c.lang, 1);
        EXPECT_EQ(engine::deviceLanguage(), c.language) << c.all << c.messages << c.lang;
    }
}

TEST(Device, opensOnlyWebAddresses) {
    std::vector<std::string> opened;
    engine::setAddressOpener([&](const std::string& address) { opened.push_back(address); });
    // Only http and https get through, in capitals too, and quotes or $( ) in an address arrive
    // unchanged.
    for (const char* address : {"", "https://a.example/x?a=1&b='$(id)'", "HTTP://b.example",
                                "file:///etc/passwd", "-h", "javascript:alert(1)", "a.example"}) {
        engine::openAddress(address);
    }
    // The opener refers to the local list, so it is taken away before the list goes.
    engine::setAddressOpener({});
    EXPECT_THAT(opened,
                testing::ElementsAre("https://a.example/x?a=1&b='$(id)'", "HTTP://b.example"));
}

TEST(Device, leavesTheBrowserNoneOfItsFiles) {
    const TempFolder folder;
    setenv("PATH", folder.file("").c_str(), 1);
    const std::string program = folder.file("xdg-open"), files = folder.file("files");
    // The shell replaces the pattern by the names that match and leaves it as written if there are
    // none. A result that still ends in "/fd/99*" thus proves that descriptor 99 did not reach the
    // script.
    std::ofstream(program) << "#!/bin/sh\necho /proc/$$/fd/99* > " << files;
    std::filesystem::permissions(program, std::filesystem::perms::all);
    // A descriptor made by dup2 is not closed on exec, so a child would inherit it unless the
    // engine prevents that.
    dup2(STDERR_FILENO, 99);
    engine::openAddress("https://a.example");

    std::string found;
    // Reading fails while the file is missing or empty; 2000 rounds of 5 ms give the script at
    // least 10 s.
    for (int wait = 0; wait < 2000 && !std::getline(std::ifstream(files), found); ++wait)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_THAT(found, testing::EndsWith("/fd/99*"));
}

// The system's opener may be missing, find no browser, or find one.
TEST(Device, tellsWhenThereIsNoBrowser) {
    using std::chrono::milliseconds;
    const TempFolder folder;
    setenv("PATH", folder.file("").c_str(), 1);
    int missing = 0;
    engine::setNoBrowserHandler([&] { ++missing; });
    engine::openAddress("https://a.example");
    // With no program to start, the handler has already run when openAddress() returns.
    EXPECT_EQ(missing, 1);

    // Runs the main thread's queue between the looks, so that a notice queued there can arrive.
    const auto waitUntil = [](const auto& isDone, int frames = 2000) {
        for (; frames > 0 && !isDone(); --frames) {
            std::this_thread::sleep_for(milliseconds(5));
            engine::runMainThreadQueue();
        }
    };
    // The allocator's settings of the game are none for a browser.
    setenv("GLIBC_TUNABLES", "glibc.malloc.arena_max=1", 1);
    const auto tryOpener = [&](const char* answer) {
        const std::string program = folder.file("xdg-open"), opened = folder.file("opened");
        // Without this the second call could read the answer of the first.
        std::filesystem::remove(opened);
        // The variable is written straight after the address, so a setting that reached the script
        // would spoil the comparison below.
        std::ofstream(program) << "#!/bin/sh\necho \"$1$GLIBC_TUNABLES\" > " << opened << "\nexit "
                               << answer;
        std::filesystem::permissions(program, std::filesystem::perms::all);
        engine::openAddress("https://a.example/$(id)");
        std::string address;
        waitUntil([&] { return bool(std::getline(std::ifstream(opened), address)); });
        EXPECT_EQ(address, "https://a.example/$(id)");
    };
    const auto isToldAgain = [&] { return missing == 2; };
    tryOpener("0");
    // Nothing is expected to happen here, so a short wait of 40 rounds is enough to notice a wrong
    // call.
    waitUntil(isToldAgain, 40);
    EXPECT_EQ(missing, 1);
    // An opener that runs but ends with an error counts as no browser as well.
    tryOpener("3");
    waitUntil(isToldAgain);
    EXPECT_EQ(missing, 2);
    engine::setNoBrowserHandler({});
}
