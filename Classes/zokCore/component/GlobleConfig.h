#pragma once

#include <string>

#include "core/EngineNames.h"

namespace cc {

// What the whole framework goes by: the frame rate, the sizes of the screen and where the
// editors' files lie. Reached through `SingletonT`.
class GlobleConfig {
public:
    float framesPerSecond = 60;

    // The launch sets these once the screen is known; until then they lie on their side.
    Size designSize{854, 480};
    Size designResolutionSize{854, 480};
    Size halfDesignResolutionSize{427, 240};

    // A frame of a clip animation lasts its delay times this.
    float clipFrameTimeFactor = 1;

    std::string atlasMapPath = "EFFECT/atlas.map";

    std::string getAnimationImagePath(const std::string& name) const { return "vfs/" + name; }
    std::string getAnimationDataPath(const std::string& name) const {
        return "ANIMATION/" + name + ".actor";
    }
    std::string getSpineAnimationDataPath(const std::string& name) const {
        return "ANIMATION/" + name + ".sp";
    }
    std::string getSpineJsonDataPath(const std::string& name) const {
        return "EFFECT/" + name + ".json";
    }
    std::string getSpineAtlasDataPath(const std::string& name) const {
        return "EFFECT/" + name + ".atlas";
    }
    std::string getSceneDataPath(const std::string& name) const { return "Scene/" + name + ".sc"; }
};

}  // namespace cc
