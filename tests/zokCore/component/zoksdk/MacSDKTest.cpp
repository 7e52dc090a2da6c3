/*
 * Writes a small configuration file for each test and asks for values by dotted keys, including
 * keys that lead nowhere.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/zoksdk/MacSDK.h"

namespace {

// The values are kept for the process, so each test has its own file from the start.
class MacSDKTest : public testing::Test {
protected:
    // Has to run before the first getRemoteConfig() of a test, since the values are kept once they
    // are read.
    void write(const std::string& text) {
        folder.write("raw/default.json", text);
        engine::Files::get().setAssetFolder(folder.file(""));
    }

    TempFolder folder;
};

TEST_F(MacSDKTest, FindsValuesThroughTheDotsOfTheirKeys) {
    write(R"({"remoteconfig": {"front_3": true, "ads": {"first": {"level": 5}}}})");
    EXPECT_TRUE(MacSDK::getRemoteConfig("front_3").asBool());
    EXPECT_EQ(MacSDK::getRemoteConfig("ads.first.level").asInt(), 5);
    // "level" exists only deeper down and is not searched for, and "front_3.level" tries to go on
    // below a plain true.
    for (const char* missing : {"level", "ads.second", "front_3.level", ""}) {
        EXPECT_TRUE(MacSDK::getRemoteConfig(missing).isNull()) << missing;
    }
}

TEST_F(MacSDKTest, AnEmptyFileGivesNothing) {
    write("{}");
    const engine::LogCapture log;
    EXPECT_TRUE(MacSDK::getRemoteConfig("front_3").isNull());
    EXPECT_TRUE(MacSDK::getRemoteConfig("front_3").isNull());
    // Two questions, one message: the empty file is reported once and not for each key.
    EXPECT_EQ(log.count("extra data is empty"), 1);
}

}  // namespace
