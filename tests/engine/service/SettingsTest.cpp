#include <gtest/gtest.h>

#include "engine/service/Files.h"
#include "engine/service/Settings.h"

TEST(Settings, comeFromTheAssetsUnlessChanged) {
    auto& files = engine::Files::get();
    files.setAssetFolder(files.writablePath());
    const std::string text = R"({"rank":"http://rank.example/","port":8080})";
    files.writeSafely(files.writablePath() + "settings.json", text.data(), text.size());

    EXPECT_EQ(engine::setting("rank"), "http://rank.example/");
    EXPECT_EQ(engine::setting("port"), "");
    EXPECT_EQ(engine::setting("missing"), "");
    engine::changeSetting("rank", "http://127.0.0.1/");
    EXPECT_EQ(engine::setting("rank"), "http://127.0.0.1/");
}
