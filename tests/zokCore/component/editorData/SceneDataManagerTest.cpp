/*
 * Writes a small scene file and checks what SceneDataManager reads from it, keeps and forgets.
 * Fields can be overwritten while a scene is loaded, and the next load brings back those of the
 * file, even for the same scene. The asset folder is a setting of the whole program, so both tests
 * point it to their own temporary folder before they load.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "core/DataOutputStreamEx.h"
#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace cc {
namespace {

// One kind of objects and two objects; the second is cut off after `cut` bytes less than it has.
void writeScene(const TempFolder& folder, int cut) {
    std::filesystem::create_directories(folder.file("Scene"));
    const std::string path = folder.file("Scene/small.sc");
    {
        // The stream stands in a block of its own, so that it is gone before the file is
        // shortened.
        zok::DataOutputStreamEx out(path);
        out.writeUTF(zok::String("scene"));
        out.writeInt(0);
        for (int i = 0; i < 3; ++i) out.writeUTF(zok::String(""));
        out.writeShort(1);
        out.writeShort(7);
        out.writeChar(-2);
        out.writeChar(4);
        out.writeUTF(zok::String("script"));
        out.writeShort(2);
        for (int object = 0; object < 2; ++object) {
            for (int i = 0; i < 3; ++i) out.writeUTF(zok::String("x"));
            out.writeShort(0);
            out.writeShort(3);
            for (int field : {0, -1, 100 + object}) out.writeShort(field);
            out.writeChar(200);
        }
        out.writeShort(0);
        out.flush();
    }
    std::filesystem::resize_file(path, std::filesystem::file_size(path) - cut);
}

TEST(SceneDataManagerTest, KeepsWhatTheBattleWritesUntilTheNextScene) {
    TempFolder folder;
    engine::Files::get().setAssetFolder(folder.file(""));
    writeScene(folder, 0);
    SceneDataManager scene;
    scene.initWithSceneFile("small");

    ASSERT_EQ(scene.getObjectCount(), 2);
    EXPECT_EQ(scene.getObjectClassAIID(0), 7);
    EXPECT_EQ(scene.getObjectClassAIType(0), -2);
    EXPECT_EQ(scene.getObjectClassFlag(0), 4);
    EXPECT_EQ(scene.getObjectClassName(0), "script");
    // The number is that of a kind here, not of an object: there are two objects but just one
    // kind, so 1 finds nothing.
    EXPECT_EQ(scene.getObjectClassName(1), "");
    EXPECT_EQ(scene.getObjectDataTypeByActorID(1), 200);
    EXPECT_EQ(scene.getObjectBaseInfo(0, 1), -1);
    // Base 3 and offset -1 make field 2, which is 100 + 1 for the second object.
    EXPECT_EQ(scene.getObjectExInfo(1, 3, -1), 101);
    EXPECT_EQ(scene.getObjectBaseInfo(0, 3), 0);
    EXPECT_EQ(scene.getObjectBaseInfo(0, -1), 0);

    scene.setObjectBaseInfo(1, 2, 0x12345);
    scene.setObjectBaseInfo(2, 2, 1);
    // A field holds sixteen bits, so the leading 1 of 0x12345 is lost.
    EXPECT_EQ(scene.getObjectBaseInfo(1, 2), 0x2345);
    scene.initWithSceneFile("small");
    EXPECT_EQ(scene.getObjectBaseInfo(1, 2), 101);
}

TEST(SceneDataManagerTest, AFileThatIsCutKeepsItsWholeObjects) {
    TempFolder folder;
    engine::Files::get().setAssetFolder(folder.file(""));
    // Five bytes are the closing count, the byte with 200 and the last field of the second object,
    // which is therefore incomplete and left out.
    writeScene(folder, 5);
    const engine::LogCapture log;
    SceneDataManager scene;
    scene.initWithSceneFile("small");
    EXPECT_EQ(log.count("Scene/small.sc is damaged"), 1);
    EXPECT_EQ(scene.getObjectCount(), 1);
    scene.initWithSceneFile("missing");
    EXPECT_EQ(scene.getObjectCount(), 0);
}

}  // namespace
}  // namespace cc
