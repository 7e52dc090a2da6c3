/*
 * Fills one static list of file sets from a property list and hands the sets out by number; a
 * later load appends, so the earlier numbers stay valid.
 */
#include "nodes/models/HeroParticles.h"

#include "engine/base/Log.h"
#include "engine/service/PropertyList.h"

namespace zok {

bool HeroParticles::initParticlesWithFile(const char* path) {
    const Value root = engine::readPropertyList(path);
    ENGINE_ASSERT(!root.isNull(), "Particles: file not found");
    return !root.isNull() && initParticlesWithDictionary(root);
}

bool HeroParticles::initParticlesWithDictionary(const Value& root) {
    for (const Value& set : root["particles"].items()) {
        std::vector<std::string>& files = particles.emplace_back();
        for (const Value& file : set["files"].items()) files.push_back(file.toString());
    }
    return true;
}

const std::vector<std::string>& HeroParticles::getParticles(int number) {
    // Static, because the caller gets a reference that must outlive the call.
    static const std::vector<std::string> none;
    return number >= 1 && size_t(number) <= particles.size() ? particles[size_t(number) - 1] : none;
}

}  // namespace zok
