/*
 * Writes all particle records to a binary stream, going down from the lists at the top through
 * groups, layers and emitters to single fields. Each kind of record has an overload of `put`, and
 * the list helpers write a count and then call the overload that fits the items. The order of the
 * calls is the layout of the file, since fields carry no names.
 */
#include "tools/assetc/particles/ParticleFile.h"

#include <cmath>

namespace assetc {

namespace {

constexpr int kVersion = 106;

// The overload that fits the type of a field decides how many bytes it takes, so a changed type in
// a record changes the file without any change here. Bodies of member functions see the whole
// class, so the lists can use overloads that stand further down.
class Writer {
public:
    explicit Writer(zok::DataOutputStreamEx& out) : out_(out) {}

    void write(const cc::ExtendParticleDataManager& records) {
        // The version stands before everything else. The next three lists have counts of 32 bits,
        // the last four of 16, and a reader must follow the same order.
        out_.writeShort(kVersion);
        put(records.fileTag);
        longList(records.packedData);
        longList(records.groupData);
        longList(records.emitterData);
        shortList(records.createZones);
        shortList(records.clipTextures);
        shortList(records.dynamicTextures);
        shortList(records.pathData);
    }

private:
    // A string literal would end up here, since a pointer converts to bool before it becomes a
    // std::string. That is why empty texts below are written as `std::string()`.
    void put(bool flag) { out_.writeBoolean(flag); }
    void put(int byte) { out_.writeChar(byte); }
    void put(const std::string& text) { out_.writeUTF(text); }
    void put(float decimal) {
        out_.writeChar(3);
        // Thousandths behind a byte that is always 3: 1.5 is written as 3 and 1500. Finer parts
        // are rounded away, so 0.0004 becomes 0.
        out_.writeInt(int(std::lround(double(decimal) * 1000)));
    }
    void put(Vec2 point) { putAll(point.x, point.y); }
    void put(Vec3 point) { putAll(point.x, point.y, point.z); }
    // An int among them becomes one byte.
    template <class... Fields>
    void putAll(const Fields&... fields) {
        (put(fields), ...);
    }
    void putLittleEndian(uint32_t word) {
        // The lowest byte goes first: 0x11223344 gives 44, 33, 22, 11. The shift binds tighter
        // than the mask.
        for (int shift = 0; shift < 32; shift += 8) out_.writeChar(int(word >> shift & 255));
    }

    // With a count of 32 and of 16 bits. Records hold their own keys.
    template <class List>
    void longList(const List& list) {
        out_.writeInt(int(list.size()));
        for (const auto& item : list) put(item);
    }
    template <class List>
    void shortList(const List& list) {
        out_.writeShort(int(list.size()));
        for (const auto& item : list) put(item);
    }
    template <class Record>
    void put(const std::pair<const std::string, Record>& entry) {
        // The key of the map is dropped here.
        put(entry.second);
    }

    void put(const cc::PackedInfo& atlas) {
        putAll(atlas.name, atlas.texturePath);
        out_.writeInt(int(atlas.frames.size()));
        for (const auto& [name, frames] : atlas.frames) {
            // The rectangles do not know their name, so here the key has to be written, unlike
            // with the maps of records.
            put(name);
            longList(frames);
        }
    }

    void put(const Rect& frame) {
        // Four shorts without the leading byte of decimals. Fractions are cut off, so 12.7 becomes
        // 12.
        for (const float number :
             {frame.minX(), frame.minY(), frame.size.width, frame.size.height}) {
            out_.writeShort(int(number));
        }
    }

    // The part that groups, layers and emitters share. It comes after the names, whose number
    // differs between them.
    void putPlace(const cc::ParticleEditorPlace& place) {
        put(place.position);
        out_.writeInt(place.zOrder);
        put(place.runPathName);
    }

    void put(const cc::ParticleGroupEditorData& group) {
        // Groups and layers have a second text that is written empty; emitters have only their
        // name.
        putAll(group.name, std::string());
        putPlace(group);
        longList(group.layers);
    }

    void put(const cc::ParticleLayerEditorData& layer) {
        putAll(layer.name, std::string());
        putPlace(layer);
        longList(layer.emitters);
    }

    void put(const cc::ParticleEmitterEditorData& emitter) {
        put(emitter.name);
        putPlace(emitter);
        longList(emitter.children);
    }

    void put(const cc::ExtendParticleData& data) {
        putAll(data.name, data.namePath, data.movePathName, data.texturePath,
               data.packedTextureName, data.deathGroupName, data.createZoneName, data.rotationIsDir,
               data.loopForever, data.emitterMode, data.positionType);
        // Written directly because `put` would cut an int down to one byte. The same goes for the
        // loop count and, with 16 bits, for the blend factors.
        out_.writeInt(data.maxParticles);
        put(data.duration);
        out_.writeInt(data.loopCount);
        putAll(data.createZoneType, data.zoneBorderOnly, data.removeOnFinish, data.separateXYSize);
        out_.writeShort(data.blendSource);
        out_.writeShort(data.blendDestination);
        putAll(data.continuousEmission, data.endColorMode, data.batchStartColor,
               data.batchStartSize, data.constantSize, data.fanEmission, data.inheritAngle,
               data.inheritSpeed, data.inheritColor, data.dynamicTextureName);
        longList(data.emitterEvents);
        longList(data.particleEvents);
        out_.writeShort(int(data.timeLines.size()));
        for (const auto& [type, line] : data.timeLines) {
            // The type is only the key of the line, so it is written here and not with the points.
            out_.writeShort(type);
            putAll(line.editorValues[0], line.editorValues[1]);
            longList(line.points);
        }
    }

    void put(const cc::ExtendParticleData::TimeLinePropertyData& point) {
        putAll(point.time, point.value);
    }

    void put(const cc::EventData& event) {
        // Kind and number take four bytes each here, so they stay out of `putAll`.
        out_.writeInt(int(event.kind));
        putAll(event.time, event.name);
        out_.writeInt(event.intValue);
        putAll(event.floatValue, event.stringValue);
    }

    void put(const cc::ParticleCustomCreateZoneData& zone) {
        put(zone.name);
        out_.writeShort(int(zone.centre.x));
        out_.writeShort(int(zone.centre.y));
        // Counts points, not bytes: two points give 2 and then eight bytes.
        out_.writeInt(int(zone.points.size()));
        for (const uint32_t pixel : zone.points) putLittleEndian(pixel);
    }

    void put(const cc::ParticleClipTextureData& grid) {
        putAll(grid.name, grid.texturePath);
        out_.writeInt(grid.columns);
        out_.writeInt(grid.rows);
    }

    void put(const cc::ParticleDynamicTextrueData& frames) {
        putAll(frames.name, frames.clipTextureName, frames.playMode, frames.randomStart);
        // The count has 32 bits although the list that holds these records has one of 16.
        longList(frames.sequence);
    }

    void put(const cc::ParticleDynamicSequenceData& entry) {
        out_.writeShort(entry.frame);
        out_.writeShort(entry.holdCount);
    }

    void put(const cc::PathData& path) {
        putAll(path.name, path.startOffset, path.startOffsetVariance, path.loopForever);
        out_.writeInt(path.repeatCount);
        putAll(path.easeType, path.freshEachCycle);
        longList(path.points);
    }

    void put(cc::PathPointData point) {
        // The order in which `forEachField` visits the fields is their order in the file. It works
        // on a copy, since the point is taken by value.
        point.forEachField([this](const auto& field) { put(field); });
        // Events of a path point have a layout of their own: a count of 16 bits, no time, and the
        // number with its lowest byte first. The overload for `EventData` would not fit.
        out_.writeShort(int(point.events.size()));
        for (const cc::EventData& event : point.events) {
            out_.writeInt(int(event.kind));
            put(event.name);
            putLittleEndian(uint32_t(event.intValue));
            putAll(event.floatValue, event.stringValue);
        }
    }

    zok::DataOutputStreamEx& out_;
};

}  // namespace

void writeParticleFile(const cc::ExtendParticleDataManager& records, zok::DataOutputStreamEx& out) {
    // The writer keeps nothing but the stream, so one for a single call is enough.
    Writer(out).write(records);
}

}  // namespace assetc
