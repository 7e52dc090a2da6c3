#include "zokCore/component/editorData/ExtendParticleFile.h"

#include "zokCore/component/InputStream.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

namespace cc {

namespace {

// The versions that brought something new.
constexpr int kWithZones = 101;
constexpr int kWithEventsAndFrames = 102;
constexpr int kWithPaths = 103;
constexpr int kWithFreshCycles = 104;
constexpr int kWithBatchFlags = 105;
constexpr int kWithAtlases = 106;

// Of sub-emitters. More would only come from a damaged file.
constexpr int kDeepestNesting = 16;

class Reader {
public:
    explicit Reader(const std::string& path) : in_(path) {}

    bool readInto(ExtendParticleDataManager& manager) {
        manager.fileVersion = version_ = in_.ReadJInt16();
        if (version_ >= kWithBatchFlags) manager.fileTag = text();
        if (version_ >= kWithAtlases) table(int32(), manager.packedData);
        table(int32(), manager.groupData);
        table(int32(), manager.emitterData);
        if (version_ >= kWithZones) table(int16(), manager.createZones);
        if (version_ >= kWithEventsAndFrames) {
            table(int16(), manager.clipTextures);
            table(int16(), manager.dynamicTextures);
        }
        if (version_ >= kWithPaths) table(int16(), manager.pathData);
        return isSound();
    }

private:
    bool isSound() const { return !damaged_ && !in_.ranOut(); }
    void require(bool sound) { damaged_ = damaged_ || !sound; }

    int int16() { return in_.ReadJInt16(); }
    int int32() { return in_.ReadJInt32(); }
    std::string text() { return in_.ReadStringUTF8(); }

    void field(bool& flag) { flag = in_.ReadBool(); }
    void field(int& byte) { byte = in_.ReadInt8(); }
    void field(float& decimal) { decimal = in_.ReadJFloat(); }
    void field(std::string& string) { string = text(); }
    void field(Vec2& point) { fields(point.x, point.y); }
    void field(Vec3& point) { fields(point.x, point.y, point.z); }
    // An int among them is one byte in the file.
    template <class... Fields>
    void fields(Fields&... each) {
        (field(each), ...);
    }

    template <class Step>
    void repeat(int count, Step step) {
        require(count >= 0);
        for (int i = 0; i < count && isSound(); ++i) step();
    }
    template <class Item>
    void list(int count, std::vector<Item>& items) {
        repeat(count, [&] { read(items.emplace_back()); });
    }
    template <class Record, class... Context>
    void table(int count, std::map<std::string, Record>& records, const Context&... context) {
        repeat(count, [&] {
            Record record;
            read(record, context...);
            const std::string key = keyOf(record);
            if (isSound()) records.emplace(key, std::move(record));
        });
    }
    template <class Record>
    static const std::string& keyOf(const Record& record) {
        return record.name;
    }
    static const std::string& keyOf(const ExtendParticleData& record) { return record.namePath; }

    // --- atlases

    void read(PackedInfo& atlas) {
        fields(atlas.name, atlas.texturePath);
        repeat(int32(), [&] {
            const std::string name = text();
            std::vector<Rect> frames;
            list(int32(), frames);
            atlas.frames.emplace(name, std::move(frames));
        });
    }

    void read(Rect& frame) {
        frame.origin.x = in_.ReadJInt16();
        frame.origin.y = in_.ReadJUInt16();
        frame.size.width = in_.ReadJInt16();
        frame.size.height = in_.ReadJUInt16();
    }

    // --- the trees

    void readPlace(ParticleEditorPlace& place) {
        field(place.position);
        place.zOrder = int32();
        if (version_ >= kWithPaths) field(place.runPathName);
    }

    void read(ParticleGroupEditorData& group) {
        field(group.name);
        text();  // for the editor
        readPlace(group);
        table(int32(), group.layers, group.name);
    }

    void read(ParticleLayerEditorData& layer, const std::string& groupName) {
        field(layer.name);
        text();  // for the editor
        layer.editorPath = groupName + kEditorPathSeparator + layer.name;
        readPlace(layer);
        table(int32(), layer.emitters, layer.editorPath, 0);
    }

    void read(ParticleEmitterEditorData& emitter, const std::string& parentPath, int depth) {
        require(depth <= kDeepestNesting);
        field(emitter.name);
        emitter.editorPath = parentPath + kEditorPathSeparator + emitter.name;
        readPlace(emitter);
        table(int32(), emitter.children, emitter.editorPath, depth + 1);
    }

    // --- settings

    void read(ExtendParticleData& data) {
        fields(data.name, data.namePath, data.movePathName, data.texturePath);
        if (version_ >= kWithAtlases) field(data.packedTextureName);
        field(data.deathGroupName);
        if (version_ >= kWithZones) field(data.createZoneName);
        fields(data.rotationIsDir, data.loopForever, data.emitterMode, data.positionType);
        data.maxParticles = int32();
        require(data.maxParticles >= 0 && data.maxParticles <= ExtendParticleData::kMostParticles);
        field(data.duration);
        data.loopCount = int32();
        fields(data.createZoneType, data.zoneBorderOnly, data.removeOnFinish, data.separateXYSize);
        data.blendSource = int16();
        data.blendDestination = int16();
        field(data.continuousEmission);
        if (version_ >= kWithZones) field(data.endColorMode);
        if (version_ >= kWithBatchFlags) {
            fields(data.batchStartColor, data.batchStartSize, data.constantSize, data.fanEmission,
                   data.inheritAngle, data.inheritSpeed, data.inheritColor);
        }
        if (version_ >= kWithEventsAndFrames) {
            field(data.dynamicTextureName);
            list(int32(), data.emitterEvents);
            list(int32(), data.particleEvents);
        }
        repeat(int16(), [&] { readTimeLine(data); });
    }

    void read(EventData& event) {
        event.kind = float(int32());
        fields(event.time, event.name);
        event.intValue = int32();
        fields(event.floatValue, event.stringValue);
    }

    void readTimeLine(ExtendParticleData& data) {
        const int type = int16();
        ExtendParticleData::TimeLine line;
        fields(line.editorValues[0], line.editorValues[1]);
        list(int32(), line.points);
        if (type < 0 || type >= ExtendParticleData::TimeLineTypeCount) return;
        data.timeLines.emplace(ExtendParticleData::TimeLineType(type), std::move(line));
    }

    void read(ExtendParticleData::TimeLinePropertyData& point) { fields(point.time, point.value); }

    // --- zones and frames

    void read(ParticleCustomCreateZoneData& zone) {
        field(zone.name);
        zone.centre.x = float(int16());
        zone.centre.y = float(int16());
        repeat(int32(), [&] { zone.points.push_back(uint32_t(in_.ReadInt32())); });
    }

    void read(ParticleClipTextureData& grid) {
        fields(grid.name, grid.texturePath);
        grid.columns = std::max(int32(), 1);
        grid.rows = std::max(int32(), 1);
    }

    void read(ParticleDynamicTextrueData& frames) {
        fields(frames.name, frames.clipTextureName, frames.playMode, frames.randomStart);
        list(int32(), frames.sequence);
    }

    void read(ParticleDynamicSequenceData& entry) {
        entry.frame = int16();
        entry.holdCount = int16();
    }

    // --- paths

    void read(PathData& path) {
        fields(path.name, path.startOffset, path.startOffsetVariance, path.loopForever);
        path.repeatCount = int32();
        field(path.easeType);
        if (version_ >= kWithFreshCycles) field(path.freshEachCycle);
        require(path.loopForever || !path.freshEachCycle ||
                path.repeatCount <= PathData::kMostFreshCycles);
        list(int32(), path.points);
    }

    void read(PathPointData& point) {
        point.forEachField([this](auto& each) { field(each); });
        repeat(int16(), [&] {
            EventData& event = point.events.emplace_back();
            event.kind = float(int32());
            field(event.name);
            event.intValue = in_.ReadInt32();
            fields(event.floatValue, event.stringValue);
        });
    }

    InputStream in_;
    int version_ = 0;
    bool damaged_ = false;
};

}  // namespace

bool readExtendParticleFile(const std::string& path, ExtendParticleDataManager& manager) {
    return Reader(path).readInto(manager);
}

}  // namespace cc
