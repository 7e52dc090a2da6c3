#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

namespace cc {

class ParticleGroup;

// The names from a group down to one of its layers, emitters or sub-emitters, or a stretch of them.
using EditorPathParts = std::vector<std::string>;

// What the groups, layers and emitters of the particle editor have in common: a path can move them,
// and they know their effect.
class ParticleNode : public Node {
public:
    static constexpr int kPathActionTag = 345;

    // Where a point of this node lies beside its group, that is in the space of the group's parent.
    // Without a group it is (0, 0).
    Vec2 convertToEffectSpace(Vec2 point) const;

    Vec3 origin;                          // where it was made; paths start here
    ParticleGroup* ownerGroup = nullptr;  // a group is its own

protected:
    ParticleNode();

    // Ends the path that runs, and starts this one unless it is empty.
    void restartPath(const std::string& name);
    // A square that shows the node in the editor; nothing in the game.
    void addDebugMarker(Color3B color, float side);
};

}  // namespace cc
