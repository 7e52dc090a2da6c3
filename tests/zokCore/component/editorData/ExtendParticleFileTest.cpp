/*
 * Builds particle files byte by byte and checks what ExtendParticleDataManager makes of them.
 * sampleFile() writes records of many kinds for a version from 100 to 106, and the fixture saves
 * such bytes in a temporary folder and loads them with a new manager. One test compares the fields
 * of the newest version, one goes through the versions, and one cuts, alters and overstretches the
 * bytes. The order of the pieces in sampleFile() is the file format itself, so a byte added there
 * shifts everything behind it.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

using cc::ExtendParticleDataManager;
using Data = cc::ExtendParticleData;
using namespace std::string_literals;

namespace {

// High byte first, and only the low sixteen bits count: 770 becomes the bytes 3 and 2, and 40000
// gives the same two bytes as -25536.
std::string int16(int value) {
    return {char(value >> 8), char(value)};
}
std::string int32(int value) {
    return int16(value >> 16) + int16(value);
}
// A decimal is the byte 1 and then ten times the value as an integer, so tenths(-25) is read back
// as -2.5.
std::string tenths(int value) {
    return "\1" + int32(value);
}
std::string text(const std::string& value) {
    return int16(int(value.size())) + value;
}

// One of everything, byte by byte as an editor of that version writes it.
std::string sampleFile(int version, int capacity = 70) {
    // Leaves out the bytes that a version did not have yet, so that one function can write the
    // files of all seven versions.
    const auto from = [&](int first, const std::string& bytes) {
        return version >= first ? bytes : "";
    };
    const auto place = [&](int x, int z) {
        return tenths(x) + tenths(-25) + int32(z) + from(103, text("way"));
    };
    const auto line = [&](int type, int end) {
        return int16(type) + tenths(0) + tenths(0) + int32(2) + tenths(0) + tenths(15) +
               tenths(1000) + tenths(end);
    };
    // Whole numbers counting up, so that neighbouring fields differ: decimals(1, 6) writes 1 to 6,
    // and its second half comes back as the start offset variance (4, 5, 6).
    const auto decimals = [](int first, int count) {
        std::string bytes;
        while (count-- > 0) bytes += tenths(10 * first++);
        return bytes;
    };
    const std::string event =
        int32(1) + tenths(500) + text("echo") + int32(9) + tenths(5) + text("s");

    std::string file = int16(version) + from(105, text("tag"));
    file += from(106, int32(1) + text("page") + text("page.png") + int32(1) + text("dot") +
                          int32(1) + int16(-16) + int16(40000) + int16(8) + int16(4));
    // Four levels inside each other, g, l, e and s, each behind the count of its level. The last 0
    // says that nothing stands below s.
    file += int32(1) + text("g") + text("note") + place(10, 1) + int32(1) + text("l") +
            text("note") + place(20, 2) + int32(1) + text("e") + place(30, 3) + int32(1) +
            text("s") + place(40, 4) + int32(0);

    // Literals with a zero byte need the s suffix, as a plain one would end at the zero and shift
    // all that follows. Of the three lines at the end, the second repeats type 65 and the third
    // has type 400. The tests expect just the first to be kept, yet the bytes of all three must be
    // read to reach the zones.
    file += int32(1) + text("e") + text("g\\l\\e") + text("way") + text("dot") +
            from(106, text("page")) + text("puff") + from(101, text("zone")) + "\1\2\1\2"s +
            int32(capacity) + tenths(25) + int32(3) + "\2\1\0\1"s + int16(770) + int16(1) + "\0"s +
            from(101, "\3") + from(105, "\1\0\0\1\0\1\0"s) +
            from(102, text("blink") + int32(0) + int32(1) + event) + int16(3) + line(65, 70) +
            line(65, 90) + line(400, 0);

    // A point is packed into four bytes with the low one first, unlike int32(): 2 0 7 0 is
    // expected as 7 << 16 | 2.
    file += from(101, int16(1) + text("zone") + int16(5) + int16(-6) + int32(1) + "\2\0\7\0"s);
    file += from(102, int16(1) + text("grid") + text("grid.png") + int32(4) + int32(2) + int16(1) +
                          text("blink") + text("grid") + "\1\1" + int32(1) + int16(5) + int16(2));
    // The escapes are octal, so \10 is 8 and \11 is 9. The integer of the event has its low byte
    // first: 3 1 0 0 gives 3 + 256 = 259.
    file += from(103, int16(1) + text("way") + decimals(1, 6) + "\0"s + int32(4) + "\5" +
                          from(104, "\1") + int32(1) + "\1" + decimals(2, 2) + "\6" +
                          decimals(10, 18) + "\1\0\7"s + decimals(30, 6) + "\0\1\10"s +
                          decimals(40, 6) + "\1\1\11" + decimals(50, 4) + int16(1) + int32(1) +
                          text("echo") + "\3\1\0\0"s + tenths(5) + text("s"));
    return file;
}

class ExtendParticleFileTest : public testing::Test {
protected:
    // Each call overwrites the same file and starts with a new manager, so no data stays from the
    // load before. The messages in log, however, add up over the whole test.
    ExtendParticleDataManager load(const std::string& bytes) {
        folder.write("particle.bin", bytes);
        ExtendParticleDataManager manager;
        manager.initWithFile(folder.file("particle.bin"));
        return manager;
    }

    TempFolder folder;
    engine::LogCapture log;
};

TEST_F(ExtendParticleFileTest, ReadsEveryKindOfRecord) {
    ExtendParticleDataManager manager = load(sampleFile(106));
    EXPECT_FALSE(manager.previewMode);
    // The bytes FFF0 have to come back as -16, but 9C40 as 40000 and not as a negative number.
    EXPECT_EQ(manager.packedData.at("page").frames.at("dot").at(0), Rect(-16, 40000, 8, 4));
    const cc::ParticleEmitterEditorData* sub =
        manager.getParticleEmitterEditorData({"g", "l", "e", "s"});
    ASSERT_NE(sub, nullptr);
    EXPECT_EQ(std::tie(sub->editorPath, sub->position, sub->zOrder),
              std::tuple("g\\l\\e\\s", Vec2(4, -2.5f), 4));

    const Data& d = manager.emitterData.at("g\\l\\e");
    EXPECT_EQ(std::tie(d.movePathName, d.texturePath, d.packedTextureName, d.deathGroupName,
                       d.createZoneName),
              std::tuple("way", "dot", "page", "puff", "zone"));
    EXPECT_EQ(std::tie(d.rotationIsDir, d.loopForever, d.emitterMode, d.positionType,
                       d.maxParticles, d.duration, d.loopCount),
              std::tuple(true, false, 1, 2, 70, 2.5f, 3));
    EXPECT_EQ(std::tie(d.createZoneType, d.zoneBorderOnly, d.removeOnFinish, d.separateXYSize,
                       d.blendSource, d.continuousEmission),
              std::tuple(2, true, false, true, 770, false));
    EXPECT_EQ(std::tie(d.batchStartColor, d.batchStartSize, d.constantSize, d.fanEmission,
                       d.inheritAngle, d.inheritSpeed, d.inheritColor),
              std::tuple(true, false, false, true, false, true, false));
    const cc::EventData& event = d.particleEvents.at(0);
    EXPECT_EQ(std::tie(event.kind, event.time, event.name, event.intValue),
              std::tuple(1, 50, "echo", 9));

    EXPECT_EQ(manager.createZones.at("zone").centre, Vec2(5, -6));
    EXPECT_EQ(manager.createZones.at("zone").points.at(0), 7u << 16 | 2);
    EXPECT_EQ(manager.clipTextures.at("grid").columns, 4);
    EXPECT_EQ(manager.dynamicTextures.at("blink").sequence.at(0).holdCount, 2);
    const cc::PathData& path = manager.getPathData("way");
    EXPECT_EQ(std::tie(path.startOffsetVariance, path.repeatCount, path.easeType),
              std::tuple(Vec3(4, 5, 6), 4, 5));
    // decimals(10, 18) holds six triples, and control1 is the third of them, 16 to 18.
    const cc::PathPointData& point = path.points.at(0);
    EXPECT_EQ(std::tie(point.control1, point.rotationEnabled, point.scaleEase, point.skewVariance),
              std::tuple(Vec3(16, 17, 18), false, 8, Vec2(52, 53)));
    EXPECT_EQ(point.events.at(0).intValue, 259);
}

TEST_F(ExtendParticleFileTest, EachVersionHasWhatItsEditorKnew) {
    for (int version = 100; version <= 106; ++version) {
        SCOPED_TRACE(version);
        const ExtendParticleDataManager manager = load(sampleFile(version));
        const Data& data = manager.emitterData.at("g\\l\\e");
        ASSERT_EQ(data.timeLines.size(), 1u);
        EXPECT_EQ(data.timeLines.at(Data::BurstInterval).points.at(1).value, 7)
            << "the first of a type";
        EXPECT_EQ(data.endColorMode, version >= 101 ? 3 : 0);
        // There is one zone or none, so the size can be compared with the truth of the condition,
        // which counts as 1 or 0.
        EXPECT_EQ(manager.createZones.size(), version >= 101);
        EXPECT_EQ(manager.dynamicTextures.size(), version >= 102);
        // Files before 103 hold no path, so asking for one by its name has to give a path without
        // points.
        EXPECT_EQ(manager.getPathData("way").points.size(), version >= 103);
        EXPECT_EQ(manager.groupData.at("g").runPathName, version >= 103 ? "way" : "");
        EXPECT_EQ(manager.getPathData("way").freshEachCycle, version >= 104);
        EXPECT_EQ(data.fanEmission, version >= 105);
        EXPECT_EQ(manager.isPackedDataExist("page"), version >= 106);
    }
    EXPECT_EQ(log.count("damaged"), 0);
}

TEST_F(ExtendParticleFileTest, DamageEndsTheLoadingAndKeepsWhatWasWhole) {
    const std::string whole = sampleFile(106);
    // The paths come last in the file, so no shortened file has a whole one. The two event
    // handlers are expected even when the file is empty.
    for (size_t length = 0; length < whole.size(); ++length) {
        const ExtendParticleDataManager manager = load(whole.substr(0, length));
        EXPECT_TRUE(manager.pathData.empty());
        EXPECT_EQ(manager.eventHandlers.size(), 2u);
    }
    // One message for each load, and there was one load for each length from 0 to size() - 1.
    EXPECT_EQ(log.count("damaged"), int(whole.size()));

    // Each byte in turn becomes 127 or 255, which can turn counts and lengths into huge or
    // negative ones. No result is compared; the loads just have to come to an end.
    for (size_t at = 0; at < whole.size(); ++at) {
        for (const char byte : {'\x7f', '\xff'}) load(std::string(whole).replace(at, 1, 1, byte));
    }
    // Room for 2^30 particles is refused: the emitter is dropped, while the group that was read
    // before it stays.
    const ExtendParticleDataManager greedy = load(sampleFile(106, 1 << 30));
    EXPECT_EQ(greedy.groupData.size(), 1u);
    EXPECT_TRUE(greedy.emitterData.empty());

    // Each emitter is the only child of the one before, 100000 levels deep. A reader that calls
    // itself for each level could use up the stack, so it has to give up early, and the unfinished
    // group is not kept.
    std::string abyss = int16(100) + int32(1) + text("g") + text("") + tenths(0) + tenths(0) +
                        int32(0) + int32(1) + text("l") + text("") + tenths(0) + tenths(0) +
                        int32(0);
    for (int depth = 0; depth < 100000; ++depth)
        abyss += int32(1) + text("") + tenths(0) + tenths(0) + int32(0);
    EXPECT_TRUE(load(abyss).groupData.empty());
}

}  // namespace
