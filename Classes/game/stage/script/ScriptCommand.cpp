/*
 * Decodes one command by a layout string chosen by its opcode. The whole layout is read even if
 * the caller ignores the command, because the next one starts right behind it.
 */
#include "game/stage/script/ScriptCommand.h"

#include <cstdint>
#include <iterator>

#include "core/DataInputStreamEx.h"

namespace zok {

namespace {

// By opcode: "b" is a byte, "s" a 16-bit number, and "*" a 16-bit count of what follows it.
constexpr const char* kOperands[] = {
    "sssb",     "sssssss", "bssb", "sssb", "s",      // 0
    "sbbbb",    "sbss",    "bss",  "bss",  "bss",    // 5
    "bsbss",    "ssbs",    "ssb",  "sb",   "b",      // 10
    "sbs",      "sbs",     "b",    "b",    "b",      // 15
    "ss",       "sss",     "bs",   "sss",  "s",      // 20
    "ss",       "s",       "b",    "*s",   "*sssb",  // 25
    "*sssssss", "ssbsbb",  "sb",   "s",    "s",      // 30
};

}  // namespace

ScriptCommand ScriptCommand::read(DataInputStreamEx& in) {
    ScriptCommand command;
    command.opcode = in.readByte();
    // An unlisted opcode takes only its own byte and keeps its operands at 0.
    if (command.opcode >= static_cast<int>(std::size(kOperands))) return command;

    const char* layout = kOperands[command.opcode];
    int times = 1;
    if (*layout == '*') {
        times = in.readShort();
        ++layout;
    }
    // Repeated groups overwrite each other: "*s" with a count of 2 and the numbers 5 and 9 leaves
    // 9 in the first operand. No layout may exceed the seven operands.
    for (; times > 0 && !in.ranOut(); --times) {
        for (size_t i = 0; layout[i]; ++i) {
            command.operands[i] =
                layout[i] == 'b' ? static_cast<int8_t>(in.readByte()) : in.readShort();
        }
    }
    return command;
}

}  // namespace zok
