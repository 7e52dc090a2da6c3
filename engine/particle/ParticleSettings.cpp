/*
 * Turns a property list into the settings of a particle effect. `read` fetches numbers by their
 * keys, a colour's channels by keys put together from a prefix. The picture comes from a file in
 * the folder or, if there is none, from the data in the list, which goes into the texture cache
 * under a key of its own. What varies is kept as a middle and a variance, and chance enters only
 * when a particle is born.
 */
#include "engine/particle/ParticleSettings.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Unpack.h"
#include "engine/base/Value.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

// Of an unpacked PNG file, in bytes.
constexpr size_t kLargestPicture = 64 << 20;

Spread readSpread(const Value& list, const std::string& key, const std::string& variance) {
    return {list[key].toFloat(), list[variance].toFloat()};
}

// The word for the variance stands before the channel: "startColor" gives "startColorRed" and
// "startColorVarianceRed".
ColorSpread readColors(const Value& list, const std::string& key) {
    const auto channel = [&](const char* name) {
        return readSpread(list, key + name, key + "Variance" + name);
    };
    return {channel("Red"), channel("Green"), channel("Blue"), channel("Alpha")};
}

// The picture that the list itself holds. Its key in the cache tells it from those of other lists,
// because editors give them all the same name.
Texture* readEmbeddedPicture(const std::string& text, const std::string& name) {
    // The hash is taken of the text as it is written, so a picture that is already known costs
    // neither decoding nor unpacking.
    const std::string key = name + "#" + std::to_string(std::hash<std::string>()(text));
    if (Texture* known = TextureCache::get().getTextureForKey(key)) return known;

    const std::vector<uint8_t> bytes = unpack(decodeBase64(text), kLargestPicture);
    const Image image = Image::decode(bytes.data(), bytes.size());
    if (image.empty()) log("the particles' picture %s is no PNG or JPEG", name.c_str());
    return TextureCache::get().addImage(image, key);
}

// Of a written path only the last part counts: in the folder "fx/", "C:\art\spark.png" becomes
// "fx/spark.png". Without a slash, `npos + 1` wraps to 0 and the whole name stays.
Texture* readTexture(const Value& list, const std::string& folder) {
    const std::string &written = list["textureFileName"].asString(),
                      &embedded = list["textureImageData"].asString();
    // Some editors write the whole path on their own machine.
    const std::string name = folder + written.substr(written.find_last_of("/\\") + 1);
    // A file in the folder goes before the embedded picture. With neither a name nor data the
    // result is null, and such a system draws nothing.
    if (!embedded.empty() && !Files::get().exists(name)) return readEmbeddedPicture(embedded, name);
    return written.empty() ? nullptr : TextureCache::get().addImage(name);
}

BlendFunc readBlend(const Value& list) {
    const BlendFunc usual;
    return {unsigned(list["blendFuncSource"].toInt(int(usual.src))),
            unsigned(list["blendFuncDestination"].toInt(int(usual.dst)))};
}

}  // namespace

// A middle of 0.9 with a variance of 0.3 can give 1.2, which is held at 1. Drawing relies on this
// range when it turns channels into bytes.
Color4F ColorSpread::draw() const {
    const auto channel = [](const Spread& spread) { return std::clamp(spread.draw(), 0.0f, 1.0f); };
    return {channel(red), channel(green), channel(blue), channel(alpha)};
}

ParticleSettings ParticleSettings::read(const Value& list, const std::string& folder) {
    const auto number = [&](const char* key) { return list[key].toFloat(); };
    const auto spread = [&](const char* key, const char* variance) {
        return readSpread(list, key, variance);
    };
    ParticleSettings s;
    // The system reserves memory for this many at once, so 20000 becomes 16384, and a negative
    // number 0.
    s.capacity = std::clamp(list["maxParticles"].toInt(), 0, kMostParticles);
    s.duration = number("duration");
    s.life = spread("particleLifespan", "particleLifespanVariance");
    s.source = {number("sourcePositionx"), number("sourcePositiony")};
    // The middle is 0 because the source becomes the position of the node itself, and births only
    // stray from it.
    s.birthX = {0, number("sourcePositionVariancex")};
    s.birthY = {0, number("sourcePositionVariancey")};

    s.startColor = readColors(list, "startColor");
    s.endColor = readColors(list, "finishColor");
    s.startSize = spread("startParticleSize", "startParticleSizeVariance");
    s.endSize = spread("finishParticleSize", "finishParticleSizeVariance");
    s.startSpin = spread("rotationStart", "rotationStartVariance");
    s.endSpin = spread("rotationEnd", "rotationEndVariance");
    s.texture = readTexture(list, folder);
    s.blend = readBlend(list);

    s.mode = list["emitterType"].toInt() == 1 ? Mode::Radius : Mode::Gravity;
    s.angle = spread("angle", "angleVariance");
    // Only the sign is taken. Any number but -1 counts as 1, so that a 0 cannot stop the movement.
    s.yDirection = list["yCoordFlipped"].toInt() == -1 ? -1 : 1;
    s.gravity = {number("gravityx"), number("gravityy")};
    s.speed = spread("speed", "speedVariance");
    s.radialAcceleration = spread("radialAcceleration", "radialAccelVariance");
    s.tangentialAcceleration = spread("tangentialAcceleration", "tangentialAccelVariance");
    s.facesItsWay = list["rotationIsDir"].toBool();
    // Particles start at the largest radius and end at the smallest.
    s.startRadius = spread("maxRadius", "maxRadiusVariance");
    s.endRadius = spread("minRadius", "minRadiusVariance");
    s.turn = spread("rotatePerSecond", "rotatePerSecondVariance");
    return s;
}

}  // namespace engine
