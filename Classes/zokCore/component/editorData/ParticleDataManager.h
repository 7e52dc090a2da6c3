#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Value.h"

namespace cc {

// The editor's list of particle effects, and the property lists of those that have been shown.
// Reached through `SingletonT`.
class ParticleDataManager {
public:
    struct ParticleUnit {
        std::string name;
        std::array<int16_t, 17> values{};
    };
    using Group = std::vector<ParticleUnit>;

    void initWithFile(const std::string& path);

    // Each file is read once; an empty list for a missing one. The reference holds as long as the
    // manager.
    const engine::Value& getParticleValueMapBy(const std::string& path);

private:
    std::vector<Group> groups_;
    std::map<std::string, engine::Value> lists_;
};

}  // namespace cc
