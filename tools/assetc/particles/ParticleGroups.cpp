/*
 * Turns the elements of a particle source into the records of the particle editor's file. A group
 * is read downwards, through layers and emitters to nested emitters; the tree keeps names and
 * places, while each emitter's settings go to a flat table under the path of names that leads to
 * it. Picture files gather in pictures_ on the way. write() packs them into one page and then
 * saves the records, so it has to come after the last addition. Bad input is reported and reading
 * goes on with what there is, so one run can bring several problems.
 */
#include "tools/assetc/particles/ParticleGroups.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "tools/assetc/base/Text.h"
#include "tools/assetc/particles/ParticleFile.h"
#include "tools/assetc/particles/ParticleLists.h"
#include "tools/assetc/pictures/Atlas.h"

namespace assetc {

namespace {

using Data = cc::ExtendParticleData;

// Emitters name this key in packedTextureName and packPictures stores the page's record under it,
// so both must use the same text.
constexpr char kAtlas[] = "all";
constexpr char kAtlasFile[] = "ParticleEx/pictures.png";

// "forever", or how often.
void readLoops(ParticleWords& words, bool& forever, int& count) {
    // Without the word both variables keep the values their record started with; "forever" leaves
    // the count alone, and a count below 1 is refused.
    if (!words.has("loops")) return;
    forever = words.text("loops") == "forever";
    if (!forever && (!readNumber(words.text("loops"), count) || count < 1)) words.wrong("loops");
}

cc::EaseType readEase(ParticleWords& words) {
    // 0 means that no ease was given. easeNumber's 0 is taken for an unknown name, hence the
    // problem below.
    if (!words.has("ease")) return 0;
    const cc::EaseType type = easeNumber(words.text("ease"));
    if (type == 0) words.wrong("ease");
    return type;
}

void readVariedPoint(ParticleWords& words, const char* word, Vec3& middle, Vec3& variance) {
    // "10 20~3 4" gives the middle 10, 20 and the variance 3, 4; z is 0 in both.
    Vec2 spread;
    const Vec2 point = words.point(word, &spread);
    middle = {point.x, point.y, 0};
    variance = {spread.x, spread.y, 0};
}

// Sets the flags whose names the word lists.
void readFlags(ParticleWords& words, const char* word, const std::map<std::string, bool*>& flags) {
    for (const std::string& name : parts(words.text(word), ' ')) {
        const auto found = flags.find(name);
        // Flags can be set here but not cleared, so an unlisted one keeps its value. The cast
        // gives both branches of the ?: the type void.
        found == flags.end() ? words.wrong(word) : void(*found->second = true);
    }
}

// Room for all that can be alive together.
int findCapacity(const Data& data) {
    const float count = highestOf(data, Data::Count), every = highestOf(data, Data::BurstInterval);
    // Without "every" its time line has no points and the highest value is 0, so the count alone
    // is the room.
    if (every <= 0) return int(count);
    // Life + 1 is the variance of the life. With count 10, life "1~0.2" and every 0.5, the longest
    // life is 1.2, and 1.2 / 0.5 = 2.4 is rounded up to 3 bursts, which makes room for 30.
    const float longest = highestOf(data, Data::Life) + highestOf(data, Data::Life + 1);
    return int(count * std::ceil(longest / every));
}

}  // namespace

// The lookup is just a check. Its result is not used, and the name is returned as written.
std::string ParticleGroups::refer(ParticleWords& words, const char* word, const char* kind) {
    if (words.has(word)) workshop_.names.find(kind, words.text(word), words.source().place);
    return words.text(word);
}

// --- groups

// What stands below in the source lies above in the picture.
void ParticleGroups::readPlace(ParticleWords& words, cc::ParticleEditorPlace& place, size_t depth) {
    place.name = words.text("name");
    // Names are joined with the separator into the paths that key the emitter settings, so a
    // separator inside a name would read as one more level.
    if (place.name.empty() || place.name.find(cc::kEditorPathSeparator) != std::string::npos) {
        words.wrong("name");
    }
    place.position = words.point("at");
    // Layers and emitters pass the number of siblings after their own insertion, so the first gets
    // 1 and the second 2. Emitters are stored sorted by name, which leaves this number to keep the
    // order of the source.
    place.zOrder = int(depth);
    place.runPathName = refer(words, "path", "particle path");
}

void ParticleGroups::addGroup(ParticleWords& words) {
    cc::ParticleGroupEditorData& group = records_.groupData[words.text("name")];
    readPlace(words, group, 0);
    const bool stays = words.yes("stays");

    // Whatever stands directly under the group is gathered in a layer "main", which is added after
    // the written layers and so lies above them. A written layer of that name clashes with it and
    // is reported.
    XmlElement loose{"layer", {{"name", "main"}}, {}, words.source().place};
    for (const XmlElement& inner : words.source().inner) {
        inner.name == "layer" ? addLayer(inner, group, stays) : loose.inner.push_back(inner);
    }
    // An empty group gets the empty "main" too, and addLayer then reports the missing emitters.
    if (!loose.inner.empty() || group.layers.empty()) addLayer(loose, group, stays);
}

void ParticleGroups::addLayer(const XmlElement& source, cc::ParticleGroupEditorData& group,
                              bool stays) {
    ParticleWords words(source, workshop_.problems);
    // When the name is taken, try_emplace hands back the older layer, and the rest is read into
    // that one.
    const auto [entry, isNew] = group.layers.try_emplace(words.text("name"));
    if (!isNew) words.problem("there are two layers \"" + entry->first + "\"");
    // The group would wait for its end for ever.
    if (source.inner.empty()) words.problem("\"" + group.name + "\" has a layer without emitters");

    cc::ParticleLayerEditorData& layer = entry->second;
    readPlace(words, layer, group.layers.size());
    const std::string path = group.name + cc::kEditorPathSeparator + layer.name;
    for (const XmlElement& inner : source.inner) addEmitter(inner, path, layer.emitters, stays);
}

// Stores one emitter in two places: its name, position and children in the group's tree, its
// settings in emitterData under the full path. The path of an emitter "spark" in the layer "main"
// of the group "fire" is those three names, outermost first, with separators between them.
void ParticleGroups::addEmitter(const XmlElement& source, const std::string& parentPath,
                                Emitters& siblings, bool stays) {
    ParticleWords words(source, workshop_.problems);
    if (source.name != "emitter") words.problem("\"" + source.name + "\" cannot stand here");
    const auto [entry, isNew] = siblings.try_emplace(words.text("name"));
    if (!isNew) words.problem("there are two emitters \"" + entry->first + "\"");
    // The reference stays valid through the recursion below, since a std::map does not move its
    // entries.
    cc::ParticleEmitterEditorData& emitter = entry->second;
    readPlace(words, emitter, siblings.size());

    // The time lines must be there before readEmission, which works out the capacity from them.
    Data data = words.readParticles();
    data.namePath = parentPath + cc::kEditorPathSeparator + emitter.name;
    // An emitter ends the path of the tree when it gets its settings, and runs theirs.
    data.movePathName = std::exchange(emitter.runPathName, "");
    readEmission(words, data);
    // This has to follow readEmission, where "loops" can replace the loopForever that
    // readParticles took from "seconds".
    data.removeOnFinish = !stays && !data.loopForever;
    readLooks(words, data);

    for (const XmlElement& inner : source.inner) {
        // Whatever is not an event is read as a nested emitter, and a wrong element name is
        // reported there. Nested emitters are passed true, so they do not get removeOnFinish even
        // where the group does not stay.
        if (inner.name == "sound" || inner.name == "spawn") {
            addEvent(inner, data);
        } else {
            addEmitter(inner, data.namePath, emitter.children, true);
        }
    }
    // The key is copied first, because data gives up its own strings when it is moved.
    const std::string path = data.namePath;
    records_.emitterData.emplace(path, std::move(data));
}

void ParticleGroups::readEmission(ParticleWords& words, Data& data) {
    readLoops(words, data.loopForever, data.loopCount);
    data.continuousEmission = !words.yes("burst") && !words.has("every");
    data.maxParticles = findCapacity(data);
    if (data.maxParticles > Data::kMostParticles) words.wrong("count");
    // The position in the list is stored as the number, so the list has to keep the order of the
    // position types. Without the word Grouped is set, and choice's own fallback to the first
    // entry does not apply.
    data.positionType = words.has("movesWith")
                            ? words.choice("movesWith", {"nothing", "parent", "emitter"})
                            : Data::Grouped;
    data.deathGroupName = refer(words, "death", "particle group");

    // The four areas are two shapes, each filled or as a border: the remainder by 2 gives the
    // shape, and 2 or more means the border. "ring" is 3, so it is shape 1, like the ellipse, with
    // zoneBorderOnly set. A zone replaces the shape but not the border flag.
    const int shape = words.choice("area", {"rectangle", "ellipse", "frame", "ring"});
    data.createZoneName = refer(words, "zone", "particle zone");
    data.createZoneType = data.createZoneName.empty() ? shape % 2 : Data::CustomZone;
    data.zoneBorderOnly = shape >= 2;

    readFlags(words, "inherits",
              {{"angle", &data.inheritAngle},
               {"speed", &data.inheritSpeed},
               {"colour", &data.inheritColor}});
    readFlags(words, "shares", {{"colour", &data.batchStartColor}, {"size", &data.batchStartSize}});
}

void ParticleGroups::readLooks(ParticleWords& words, Data& data) {
    data.packedTextureName = kAtlas;
    data.dynamicTextureName = refer(words, "frames", "particle frames");
    // With frames, "picture" is not asked for, so one given beside them is reported as having no
    // use.
    if (!data.dynamicTextureName.empty()) return;
    data.texturePath = findParticlePicture(workshop_, words.text("picture"), words.source().place);
    // The file is its own key, so emitters with the same picture share one entry.
    pictures_[data.texturePath] = {data.texturePath};
}

// --- events

cc::EventData ParticleGroups::readEvent(ParticleWords& words) {
    // The time is not touched here: addEvent sets it for emitters, and the events of a path's
    // stretch go without. A sound also keeps the kind that the record starts with.
    cc::EventData event;
    const Place& place = words.source().place;
    if (words.source().name == "sound") {
        workshop_.names.find("sound", words.text("file"), place);
        event.stringValue = "sounds/" + words.text("file") + ".mp3";
    } else {
        if (words.source().name != "spawn") words.problem("an event is a sound or a spawn");
        event.kind = cc::EventData::SpawnGroup;
        event.name = words.text("group");
        workshop_.names.find("particle group", event.name, place);
    }
    return event;
}

void ParticleGroups::addEvent(const XmlElement& source, Data& data) {
    ParticleWords words(source, workshop_.problems);
    cc::EventData event = readEvent(words);
    event.time = words.number("percent", 0);
    if (event.time < 0 || event.time > 100) words.wrong("percent");

    auto& events =
        words.choice("of", {"loop", "life"}) == 0 ? data.emitterEvents : data.particleEvents;
    // The events are kept sorted by time, and equal times stay in the order of the source. A
    // second 50 put into 10, 50, 80 lands between 50 and 80.
    const auto isLater = [&](const cc::EventData& other) { return other.time > event.time; };
    events.insert(std::find_if(events.begin(), events.end(), isLater), event);
}

// --- what emitters use

void ParticleGroups::addPath(ParticleWords& words) {
    cc::PathData path;
    path.name = words.text("name");
    readLoops(words, path.loopForever, path.repeatCount);
    path.freshEachCycle = words.yes("fresh");
    path.easeType = readEase(words);
    readVariedPoint(words, "from", path.startOffset, path.startOffsetVariance);
    for (const XmlElement& inner : words.source().inner) path.points.push_back(readStretch(inner));
    // The name is needed for the message, so this comes before the path is moved away.
    if (path.points.empty()) words.problem("the path \"" + path.name + "\" leads nowhere");
    records_.addPathData(std::move(path));
}

cc::PathPointData ParticleGroups::readStretch(const XmlElement& source) {
    ParticleWords words(source, workshop_.problems);
    cc::PathPointData point;
    // An element that is neither a curve nor a line is reported and then read as a line.
    if (source.name == "curve") {
        point.segmentType = cc::PathPointData::Bezier;
        readVariedPoint(words, "first", point.control1, point.control1Variance);
        readVariedPoint(words, "second", point.control2, point.control2Variance);
    } else if (source.name != "line") {
        words.problem("a path is made of lines and curves");
    }
    readVariedPoint(words, "by", point.endPoint, point.endPointVariance);
    point.duration = words.number("seconds", 1);
    point.moveEase = point.rotationEase = point.scaleEase = readEase(words);

    point.rotationEnabled = point.rotationRelative = words.has("turn");
    point.rotation.z = words.number("turn", 0);
    point.scaleEnabled = words.has("scale");
    // The source counts in percent, so "150" becomes 1.5. Without the word the scale is 1 and
    // scaleEnabled is off.
    const float scale = words.number("scale", 100) / 100;
    point.scale = {scale, scale, 1};

    for (const XmlElement& inner : source.inner) {
        ParticleWords event(inner, workshop_.problems);
        point.events.push_back(readEvent(event));
    }
    return point;
}

void ParticleGroups::addFrames(ParticleWords& words) {
    const std::string& name = words.text("name");
    cc::ParticleDynamicTextrueData& frames = records_.dynamicTextures[name];
    // The same name ties together these frames, the clip texture below and the entry in the atlas.
    frames.name = frames.clipTextureName = name;
    frames.playMode = words.choice("play", {"loop", "once", "still"});
    frames.randomStart = words.choice("start", {"first", "any"}) == 1;
    const int steps = int(words.number("steps", 1));
    if (steps < 1) words.wrong("steps");

    for (const std::string& picture : parts(words.text("pictures"), ' ')) {
        // A frame's number is its position in the list, and the files are appended in the same
        // order. "a b a" gives the frames 0, 1 and 2 and three files.
        frames.sequence.push_back({int(frames.sequence.size()), steps});
        pictures_[name].push_back(findParticlePicture(workshop_, picture, words.source().place));
    }
    if (frames.sequence.empty()) words.wrong("pictures");
    records_.clipTextures[name] = {name, name, std::max(int(frames.sequence.size()), 1), 1};
}

void ParticleGroups::addZone(ParticleWords& words) {
    cc::ParticleCustomCreateZoneData& zone = records_.createZones[words.text("name")];
    zone.name = words.text("name");
    const Picture* picture = workshop_.drawings.find(
        findParticlePicture(workshop_, words.text("picture"), words.source().place));
    // findParticlePicture has already reported the missing picture.
    if (!picture) return;

    const Image image = draw({picture}, workshop_.problems).front();
    if (!image.surface()) return;
    zone.centre = Vec2(float(image.width()), float(image.height())) / 2;
    // Cairo asks for a flush before its pixels are read directly.
    cairo_surface_flush(image.surface());
    const unsigned char* row = cairo_image_surface_get_data(image.surface());
    // The stride is in bytes and may be more than four times the width, so the row moves as a byte
    // pointer.
    for (int y = 0; y < image.height();
         ++y, row += cairo_image_surface_get_stride(image.surface())) {
        for (int x = 0; x < image.width(); ++x) {
            const uint32_t opacity = reinterpret_cast<const uint32_t*>(row)[x] >> 24;
            // Pixels that are at least half opaque belong to the zone. x goes into the upper 16
            // bits and y, counted from the first row, into the lower: x 3 and y 5 make 3 * 65536 +
            // 5 = 196613.
            if (opacity >= 128) zone.points.push_back(uint32_t(x << 16 | y));
        }
    }
    if (zone.points.empty()) words.problem("the picture of \"" + zone.name + "\" covers nothing");
}

// --- the files

void ParticleGroups::packPictures() {
    // The two lists run in parallel, and the page's spots are read by the same index, so a picture
    // and its owner must be added or skipped together.
    std::vector<const Picture*> pictures;
    std::vector<std::string> owners;
    for (const auto& [name, files] : pictures_) {
        for (const std::string& file : files) {
            const Picture* picture = workshop_.drawings.find(file);
            if (!picture) continue;
            pictures.push_back(picture);
            owners.push_back(name);
        }
    }
    // Without pictures there is neither a page nor an atlas record.
    if (pictures.empty()) return;

    const Atlas page(pictures, workshop_.problems);
    page.makePage(kAtlasFile, workshop_);
    cc::PackedInfo& atlas = records_.packedData[kAtlas] = {kAtlas, kAtlasFile, {}};
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Spot spot = page.spots()[i];
        // The files of one name come in their listed order, so these rectangles line up with the
        // frame numbers from addFrames.
        atlas.frames[owners[i]].emplace_back(spot.x, spot.y, pictures[i]->width,
                                             pictures[i]->height);
    }
}

void ParticleGroups::write() {
    // This fills packedData, which is part of the records written below.
    packPictures();
    workshop_.output.write("ParticleEx/particle.bin", [this](zok::DataOutputStreamEx& out) {
        writeParticleFile(records_, out);
    });
}

}  // namespace assetc
