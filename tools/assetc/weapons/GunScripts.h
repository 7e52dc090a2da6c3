#pragma once

#include <map>

#include "game/bullet/BulletScriptM.h"
#include "tools/assetc/weapons/Phrases.h"

namespace assetc {

// Turns the script lines of one group, body or gun into its script groups.
class GunScripts {
public:
    using Groups = std::vector<zok::BulletScriptGroupM>;
    // The lines `script NAME`, by name.
    using Library = std::map<std::string, const PhraseLine*>;
    // The slots of a group's guns by their names; a mirrored gun has two.
    using Slots = std::multimap<std::string, int>;

    // `slots` is null for the scripts of a body or a gun.
    GunScripts(const Library& library, const Slots* slots, LevelStep step, Problems& problems)
        : library_(library), slots_(slots), step_(step), problems_(problems) {}

    void add(const PhraseLine& line) { add(line, 0, {}); }
    const Groups& groups() const { return groups_; }

private:
    using Script = zok::BulletScriptM;
    using Values = std::vector<std::string>;
    struct Property;

    void add(const PhraseLine& line, size_t group, const Values& values);
    void follow(const std::string& head, const Place& place);
    std::string filledIn(const std::string& text, const Values& values, const Place& place) const;

    std::vector<Script::Condition> readConditions(const std::string& head, const Place& place);
    std::vector<Script> readChange(const std::string& text, bool always, const Place& place);
    std::vector<Script> switchGuns(const Phrase& phrase, short prop) const;
    Script readPropertyChange(const std::string& text, const Place& place) const;
    // The property that the words begin with, which are then taken away; null and a problem
    // when there is none.
    const Property* takeProperty(std::string& text, const Place& place) const;

    const Library& library_;
    const Slots* slots_;
    LevelStep step_;
    Problems& problems_;
    Groups groups_;
};

}  // namespace assetc
