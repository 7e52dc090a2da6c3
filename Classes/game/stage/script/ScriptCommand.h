#pragma once

#include <array>

namespace zok {

class DataInputStreamEx;

// One command of a stage script.
struct ScriptCommand {
    // Moves past the whole command, also one that means nothing to the battle.
    static ScriptCommand read(DataInputStreamEx& in);

    int opcode = 0;
    std::array<int, 7> operands{};
};

}  // namespace zok
