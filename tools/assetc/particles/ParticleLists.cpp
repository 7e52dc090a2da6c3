/*
 * Writes a plain particle effect as a property list, and finds the picture files for this and for
 * the groups. The source is read into the same time lines that group emitters use, and each line
 * is then flattened to its highest value, because a list has one number for a key. So sources with
 * values that change over time, or with words meant for groups, are reported before anything is
 * read.
 */
#include "tools/assetc/particles/ParticleLists.h"

#include <cmath>

#include "tools/assetc/base/PropertyLists.h"

namespace assetc {

namespace {

using Data = cc::ExtendParticleData;

constexpr float kFramesASecond = 60;

// The keys of the time lines that a list can hold, and of their variances.
constexpr struct {
    int type;
    const char* key;
    // The variance is read from type + 1, so a type with a key here must be followed directly by
    // its variance in the time line types.
    const char* variance;
} kKeys[] = {
    {Data::Life, "particleLifespan", "particleLifespanVariance"},
    {Data::Angle, "angle", "angleVariance"},
    {Data::GravityX, "gravityx", nullptr},
    {Data::GravityY, "gravityy", nullptr},
    {Data::Speed, "speed", "speedVariance"},
    {Data::RadialAcceleration, "radialAcceleration", "radialAccelVariance"},
    {Data::TangentialAcceleration, "tangentialAcceleration", "tangentialAccelVariance"},
    {Data::StartRadius, "maxRadius", "maxRadiusVariance"},
    {Data::EndRadius, "minRadius", "minRadiusVariance"},
    {Data::RotatePerSecond, "rotatePerSecond", "rotatePerSecondVariance"},
    {Data::StartSize, "startParticleSize", "startParticleSizeVariance"},
    {Data::EndSize, "finishParticleSize", "finishParticleSizeVariance"},
    {Data::StartSpin, "rotationStart", "rotationStartVariance"},
    {Data::EndSpin, "rotationEnd", "rotationEndVariance"},
};

void checkIsPlain(ParticleWords& words) {
    for (const auto& [word, value] : words.source().attributes) {
        // A colon marks a value with points in time. "0:5 100:9" would end up in the list as a
        // steady 9.
        const bool changes = word.find("OverLife") != std::string::npos ||
                             word.find("Share") != std::string::npos ||
                             value.find(':') != std::string::npos;
        const std::set<std::string> kOfGroups = {"width", "height", "rotation",
                                                 "fan",   "jitter", "every"};
        if (changes || kOfGroups.count(word) > 0) {
            words.problem("only the emitters of groups can have " + word + "=\"" + value + "\"");
        }
    }
}

// The engine gives birth to a whole capacity in one life. Where the emission is shorter than that,
// the count is of all that are born.
float findCapacity(const Data& data) {
    const float count = highestOf(data, Data::Count), life = highestOf(data, Data::Life);
    // The duration is rounded up to whole frames: 0.51 seconds are 30.6 frames and count as 31.
    // Taking off 0.01 keeps an exact number of frames from being pushed up by a rounding error.
    const float seconds = std::ceil(data.duration * kFramesASecond - 0.01f) / kFramesASecond;
    // With count 10, life 2 and half a second this gives 10.25 * 2 / 0.5 = 41. At 41 births in 2
    // seconds, half a second brings 10.25, so ten are born; the quarter keeps the last one from
    // being lost to rounding.
    return data.loopForever || seconds >= life ? count
                                               : std::ceil((count + 0.25f) * life / seconds);
}

}  // namespace

std::string findParticlePicture(Workshop& workshop, const std::string& name, const Place& place) {
    const std::string file = "particles/" + name + ".png";
    if (!workshop.drawings.find(file)) {
        workshop.problems.add(place, "there is no picture \"" + file + "\"");
    }
    // The name is returned even when there is no such picture, so a caller that needs the picture
    // has to look it up and check.
    return file;
}

void makeParticleList(Workshop& workshop, ParticleWords& words) {
    checkIsPlain(words);
    const Data data = words.readParticles();
    const std::string& picture = words.text("picture");
    findParticlePicture(workshop, picture, words.source().place);
    // The limit is for the computed capacity, which can be well above the count in the source.
    if (findCapacity(data) > Data::kMostParticles) words.wrong("count");

    engine::Value::Object list = {{"textureFileName", picture + ".png"},
                                  {"rotationIsDir", data.rotationIsDir}};
    const auto add = [&](const std::string& key, float value) {
        list.push_back({key, double(value)});
    };
    add("maxParticles", findCapacity(data));
    add("duration", data.loopForever ? -1 : data.duration);
    add("emitterType", float(data.emitterMode));
    add("blendFuncSource", float(data.blendSource));
    add("blendFuncDestination", float(data.blendDestination));
    // The list takes the distance to either side of the middle, so a width of 100 becomes 50.
    add("sourcePositionVariancex", highestOf(data, Data::AreaWidth) / 2);
    add("sourcePositionVariancey", highestOf(data, Data::AreaHeight) / 2);
    for (const auto& row : kKeys) {
        // A time line without points is written as 0.
        add(row.key, highestOf(data, row.type));
        if (row.variance) add(row.variance, highestOf(data, row.type + 1));
    }
    // This runs through 16 neighbouring time lines: four channels each for the start, its
    // variance, the end and its variance, as readVariedColour lays them out. 255 becomes 1.
    int type = Data::StartColor;
    for (const std::string key :
         {"startColor", "startColorVariance", "finishColor", "finishColorVariance"}) {
        for (const char* channel : {"Red", "Green", "Blue", "Alpha"}) {
            add(key + channel, highestOf(data, type++) / 255);
        }
    }
    workshop.output.write("particles/" + data.name + ".plist", propertyListText(list));
}

}  // namespace assetc
