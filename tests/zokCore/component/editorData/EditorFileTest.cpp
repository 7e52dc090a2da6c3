/*
 * Feeds five readers of compiled data a whole file, a cut one and a missing one, and checks the
 * log after each. The contents come from the real compiled assets and are copied into a temporary
 * folder, so the originals stay as they are.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/ParticleDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

namespace cc {
namespace {

TEST(EditorFileTest, OneThatIsCutOrMissingIsNamedInTheLog) {
    // Each function makes a new manager for its call, so no reading can lean on data left by
    // another.
    const struct {
        const char* file;
        void (*read)(const std::string& path);
    } kReaders[] = {
        {"gamedata.bin", [](auto& path) { EditorDataManager().initGameDataWithFile(path); }},
        {"Scene/scene.config", [](auto& path) { SceneCommonDataManager().initWithFile(path); }},
        {"Scene/flyer.bin", [](auto& path) { ParticleDataManager().initWithFile(path); }},
        {"Scene/music.bin", [](auto& path) { SoundManager().initWithFile(path); }},
        {"i18n/i18n.bin", [](auto& path) { MultiLanguageManager().initWithFile(path); }},
    };
    const TempFolder folder;
    for (const auto& [file, read] : kReaders) {
        const std::string whole =
            engine::Files::get().readText(std::string(COMPILED_ASSETS "/") + file);
        const engine::LogCapture log;
        read(folder.write("whole", whole));
        // Has to come before the other two readings, because they write to the same log.
        EXPECT_TRUE(log.lines().empty()) << file;
        // Dropping just the last byte must be enough to be noticed.
        read(folder.write("cut", whole.substr(0, whole.size() - 1)));
        EXPECT_EQ(log.count(folder.file("cut") + " is damaged"), 1) << file;
        read(folder.file("none"));
        EXPECT_EQ(log.count("LoadFile :" + folder.file("none") + " Failed!"), 1) << file;
    }
}

}  // namespace
}  // namespace cc
