#pragma once

#include <vector>

#include "actions/PropEasing.h"
#include "engine/scene/Node.h"
#include "game/bullet/BulletScriptM.h"

namespace zok {

// A battle node that property scripts steer: each frame they test its numbered properties and set
// or ease others. It lives on the battle clock, so a pause stops it.
class ScriptHolder : public Node, public PropEasingDelegate {
public:
    // The properties of every holder; higher numbers are each class's own.
    enum CommonProp : short { kFrame, kX, kY };
    // While the node runs an action with this tag, scripts start no eased change.
    static constexpr int kKamikazeTag = 666;

    // The scripts are a record's and outlive the holder. Their frame counters start at 0.
    void setScriptEnv(int count, const BulletScriptGroupM* groups);
    void setScriptEnv(const std::vector<BulletScriptGroupM>& groups) {
        setScriptEnv(static_cast<int>(groups.size()), groups.data());
    }
    void resetScriptRuntime();
    // Every frame counter becomes `value`.
    void resetScriptFrame(int value);

    virtual bool checkProp(int scriptGroup, short prop, char op, float value);
    // Runs every script once; the node's own update calls it.
    virtual void execute();
    // The editor object that the node stands for, whose trigger flag a script can raise.
    virtual int getObjID() = 0;

protected:
    ScriptHolder();

    // The common properties; others read 0 and ignore changes.
    float getCommonProp(int scriptGroup, short prop) const;
    void setCommonProp(int scriptGroup, short prop, float value);

private:
    bool hasScriptGroup(int group) const {
        return static_cast<size_t>(group) < frameCounters_.size();
    }
    bool holds(int scriptGroup, const BulletScriptM& script);
    void setAtOnce(int scriptGroup, const BulletScriptM& script);
    void startEasing(int scriptGroup, const BulletScriptM& script);
    float findTarget(int scriptGroup, const BulletScriptM& script);

    const BulletScriptGroupM* scriptGroups_ = nullptr;
    std::vector<int> frameCounters_;  // one for each script group
};

}  // namespace zok
