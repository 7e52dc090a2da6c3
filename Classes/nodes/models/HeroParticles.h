#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"

namespace zok {

// The numbered sets of particle effects that hits and explosions play.
class HeroParticles {
public:
    // Both add to the sets that there are. False when the file cannot be read.
    static bool initParticlesWithFile(const char* path);
    static bool initParticlesWithDictionary(const Value& root);

    // The files of a set, counted from 1; none for a set that does not exist.
    static const std::vector<std::string>& getParticles(int number);

    static inline std::vector<std::vector<std::string>> particles;
};

}  // namespace zok
