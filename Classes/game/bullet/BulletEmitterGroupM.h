#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "game/bullet/BulletEmitterM.h"
#include "game/bullet/BulletScriptM.h"

namespace zok {

// What a plane at one fire level, a wingman, an enemy or a boss is made of: a body, its guns, and
// the scripts that move them. Records belong to the `BulletManager`.
struct BulletEmitterGroupM {
    // A gun in its place.
    struct Sub {
        const BulletEmitterM* record = nullptr;  // never null in a loaded group
        Vec2 position;
        bool allowMove = false;   // false pins the whole group
        bool startsIdle = false;  // waits to be switched on
        int z = 0;
        std::vector<BulletScriptGroupM> scripts;
    };

    // The emitter records must be loaded. Guns whose name is unknown are left out.
    bool initWithBin(DataInputStreamEx* stream);

    int subCount() const { return static_cast<int>(subs.size()); }

    int index = 0;  // its position in the file
    const BulletEmitterM* main = nullptr;
    float mainX = 0;
    float mainY = 0;
    int mainZ = 0;
    std::vector<BulletScriptGroupM> mainScripts;
    std::vector<BulletScriptGroupM> groupScripts;
    std::vector<int> groupDieEffects;  // positions of emitter records
    std::string groupDieSound;
    std::vector<Sub> subs;

private:
    void readEntry(DataInputStreamEx* stream, int z);
};

}  // namespace zok
