#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/skeleton/SkeletonData.h"

namespace cc {

// A skeletal animation with what the editor adds to it: numbers for its animations, which are then
// its actions, and their boxes.
class SpineAnimationData {
public:
    // Null without a skeleton or the pictures for it. Without the editor's file it has no actions.
    static std::shared_ptr<const SpineAnimationData> createWithFileName(const std::string& name);

    engine::skeleton::SkeletonData* getSkeletonData() const { return skeleton_.get(); }

    int getActionCount() const { return static_cast<int>(actions_.size()); }
    // The name of the skeleton's animation; empty for an action that is not listed.
    const std::string& getActionNameByIndex(int action) const;
    // The last action with that animation; -1 when there is none.
    int getActionIndexByName(const std::string& name) const;
    // The same for every frame.
    const Rect& getAttackBox(int action, int frame = 0) const;
    const Rect& getCollisionBox(int action, int frame = 0) const;

    // The atlas of a skeleton that shares that of others; empty when there is none.
    static std::string findAtlas(const std::string& name);
    // From such skeletons to the names of their atlases; read at the first call.
    static const std::map<std::string, std::string>& loadAtlasMap();

private:
    struct Boxes {
        Rect attack, collision;
    };

    void readActions(const std::string& path);
    bool hasAction(int action) const { return action >= 0 && action < getActionCount(); }
    const Boxes& findBoxes(int action) const;

    RefPtr<engine::skeleton::SkeletonData> skeleton_;
    std::vector<std::string> actions_;
    std::map<std::string, Boxes> boxes_;  // by name: an animation has the same in all its actions
};

}  // namespace cc
