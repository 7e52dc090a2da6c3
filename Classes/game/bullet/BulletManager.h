#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/bullet/BulletEmitterGroupM.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

// Keeps every weapon record: `the<BulletManager>()`. The files are read once, at the start; guns
// and bullets point into the records, so loading again is only safe while there are none.
class BulletManager {
public:
    // False when one of the files cannot be read.
    bool initWithBin(const char* emitterFile, const char* groupFile);

    int getEmitterCount() const { return static_cast<int>(emitters_.size()); }
    int getGroupCount() const { return static_cast<int>(groups_.size()); }

    // All are null for what does not exist, and for a group without a body.
    const BulletEmitterM* getEmitter(int position) const;
    // The first one of that name.
    const BulletEmitterM* getEmitter(const std::string& name) const;
    const BulletEmitterGroupM* getGroup(int position) const;

private:
    bool readEmitters(const char* file);
    bool readGroups(const char* file);

    std::vector<BulletEmitterM> emitters_;
    std::map<std::string, int> positions_;
    std::vector<BulletEmitterGroupM> groups_;
};

}  // namespace zok
