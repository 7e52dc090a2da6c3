/*
 * Builds a plain particle system from the value map that the manager gives for the name.
 */
#include "zokCore/component/extension/particle/Particle.h"

#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/ParticleDataManager.h"

namespace cc {

engine::ParticleSystem* Particle::create(const std::string& name) {
    // Without a slash, npos + 1 wraps to 0 and the folder is empty.
    const std::string folder = name.substr(0, name.rfind('/') + 1);
    return engine::ParticleSystem::create(the<ParticleDataManager>().getParticleValueMapBy(name),
                                          folder);
}

}  // namespace cc
