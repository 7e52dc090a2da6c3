#pragma once

#include <map>
#include <memory>
#include <string>

namespace zok {
class GameObject;
}

namespace cc {

// What the conditions and actions of one machine know.
struct AIContext {
    struct DataInGame {
        int kind = 0;  // the editor has only integers
        int value = 0;
    };

    int frames = 0;       // runs of the machine
    int groupFrames = 0;  // runs in the current group; the first one sees 1
    zok::GameObject* owner = nullptr;
    std::string previousGroupName;
};

// With integers by name, which outlast changes of the group.
struct AINameContext : AIContext {
    std::map<std::string, std::shared_ptr<DataInGame>> data;

    // One that is not there yet begins as `initial`.
    int& integer(const std::string& name, int initial) {
        auto& entry = data[name];
        if (!entry) entry = std::make_shared<DataInGame>(DataInGame{0, initial});
        return entry->value;
    }
};

}  // namespace cc
