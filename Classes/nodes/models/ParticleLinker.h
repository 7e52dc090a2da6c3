#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

// A particle effect that goes along with something else.
struct ParticleInfo {
    std::string file;
    Vec2 position;  // from its owner's origin
    int zOrder = 0;
    size_t shelf = 0;  // the file's place in the particle pool
};

// Knows the flames, trails and glows that belong to planes, enemies and bullets.
class ParticleLinker {
public:
    // Of the flames of a plane, in a battle and in the menus.
    static constexpr int kFirstFlameTag = 100;

    // False when the file cannot be read.
    bool initWithFile(const char* path);
    bool initWithDictionary(const Value& root);

    // By the number of a plane or the position of an enemy's group; empty when there are none.
    const std::vector<ParticleInfo>& getLinkedGroupParticles(int id) const;
    // By the position of the emitter's record.
    const std::vector<ParticleInfo>& getLinkedBulletParticles(int id) const;

    // As children of the node, with the tags from `firstTag` on.
    void addLinkedGroupParticles(Node* node, int id, int firstTag) const;
    void removeLinkedGroupParticles(Node* node, int id, int firstTag) const;

private:
    std::map<int, std::vector<ParticleInfo>> groupLinks_;
    std::map<int, std::vector<ParticleInfo>> bulletLinks_;
};

}  // namespace zok
