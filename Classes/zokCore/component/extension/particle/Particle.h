#pragma once

#include <string>

#include "engine/particle/ParticleSystem.h"

namespace cc {

// The plain particle effects: one property list each, such as "particles/hurt.plist". Those of the
// particle editor are made by `ExtendParticleDataManager`.
class Particle {
public:
    // Always gives a system; that of a missing list is finished at its first update. Each list is
    // read once, and its picture is looked for in the list's own folder.
    static engine::ParticleSystem* create(const std::string& name);
};

}  // namespace cc
