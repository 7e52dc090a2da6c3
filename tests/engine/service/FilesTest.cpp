/*
 * Checks how names lead to files and how files and folders get written. Files::get() hands out one
 * shared object, which the fixture points at an asset folder below the writable path; the folder
 * is removed after each test. Paths set on that object outlive a single test.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/service/Files.h"

using engine::Files;
namespace fs = std::filesystem;

class FilesTest : public testing::Test {
protected:
    FilesTest() {
        fs::create_directories(assets_ / "wqui");
        files_.setAssetFolder(assets_);
    }
    ~FilesTest() override { fs::remove_all(assets_); }

    void write(const std::string& name, const std::string& text) {
        std::ofstream(assets_ / name) << text;
    }

    // Must stay before assets_, whose initial value asks files_ for the writable path; members are
    // set up in the order of their declaration.
    Files& files_ = Files::get();
    fs::path assets_ = fs::path(files_.writablePath()) / "assets";
};

TEST_F(FilesTest, findsNamesInTheSearchPathsInTheirOrder) {
    write("wqui/form.csb", "kit");
    write("both.txt", "first");
    write("wqui/both.txt", "second");

    EXPECT_FALSE(files_.exists("form.csb"));
    files_.addSearchPath("wqui");
    EXPECT_EQ(files_.readText("form.csb"), "kit");
    EXPECT_EQ(files_.readText("wqui/form.csb"), "kit");
    // Both folders have this name, and the asset folder itself comes before the added path.
    EXPECT_EQ(files_.readText("both.txt"), "first");
    EXPECT_EQ(files_.fullPath("both.txt"), (assets_ / "both.txt").string());
    EXPECT_EQ(files_.readText((assets_ / "both.txt").string()), "first");
}

TEST_F(FilesTest, givesNothingForWhatIsNoFile) {
    write("Name.txt", "x");
    // Folders do not count as files, and case matters: Name.txt is not found as name.txt.
    for (const char* name : {"", "wqui", "wqui/", "name.txt", "missing.txt", "/missing.txt"}) {
        EXPECT_FALSE(files_.exists(name)) << name;
        EXPECT_EQ(files_.fullPath(name), "");
        EXPECT_TRUE(files_.readBytes(name).empty());
    }
}

TEST_F(FilesTest, replacesAFileWholeOrNotAtAll) {
    const std::string path = files_.writablePath() + "record";
    EXPECT_TRUE(files_.writeSafely(path, "old", 3));
    // The zero byte in the middle shows that the given length counts and not the end of a C
    // string.
    EXPECT_TRUE(files_.writeSafely(path, "a\0b", 3));
    EXPECT_EQ(files_.readText(path), std::string("a\0b", 3));

    // What stands in the way of the new content leaves the old one alone.
    fs::create_directory(path + ".new");
    // A folder now holds the name record.new, so the call has to fail and the three old bytes must
    // remain.
    EXPECT_FALSE(files_.writeSafely(path, "new", 3));
    EXPECT_EQ(files_.readText(path), std::string("a\0b", 3));
    fs::remove(path + ".new");
}

TEST_F(FilesTest, makesThePlayersFolderForHimAloneAndLeavesOneThatIsThere) {
    const auto modeOf = [](const fs::path& path) { return int(fs::status(path).permissions()); };
    const fs::path shared = assets_ / "shared";
    fs::create_directory(shared);
    fs::permissions(shared, fs::perms(0755));

    files_.setWritablePath(shared / "new/save");
    EXPECT_EQ(files_.writablePath(), shared / "new/save/");
    // Folders that had to be made, the one in between included, are open to their owner only.
    EXPECT_EQ(modeOf(shared / "new/save"), 0700);
    EXPECT_EQ(modeOf(shared / "new"), 0700);
    files_.setWritablePath(shared);
    // A folder that was there before keeps its 0755 even when it becomes the writable path.
    EXPECT_EQ(modeOf(shared), 0755);
}
