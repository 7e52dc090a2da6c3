#pragma once

#include <string>
#include <vector>

#include "core/DataOutputStreamEx.h"
#include "game/bullet/BulletEmitterM.h"
#include "game/bullet/BulletScriptM.h"

// The two weapon files as the game reads them.
namespace assetc {

struct NamedEmitter {
    std::string name;
    zok::BulletEmitterM record;
};

// A group as its file has it: body and guns in one list, from back to front.
struct EmitterGroup {
    using Scripts = std::vector<zok::BulletScriptGroupM>;
    struct Entry {
        std::string emitter;
        int x = 0;
        int y = 0;
        bool allowsMove = true;
        bool idle = false;
        bool isBody = false;
        Scripts scripts;
    };

    std::string name;
    Scripts scripts;
    std::vector<Entry> entries;
    std::vector<int> deathEffects;
    std::string deathSound;
};

void writeEmitter(zok::DataOutputStreamEx& out, const zok::BulletEmitterM& record);
void writeEmitters(zok::DataOutputStreamEx& out, const std::vector<NamedEmitter>& emitters);
void writeEmitterGroups(zok::DataOutputStreamEx& out, const std::vector<EmitterGroup>& groups);

}  // namespace assetc
