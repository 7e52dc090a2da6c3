#include "fightServer/PlayerNames.h"

#include "core/Tools.h"

namespace zok {

std::string drawPlayerName() {
    return "Player_" + std::to_string(Tools::nextValue(89999, 10000));
}

std::string shortenName(const std::string& name) {
    const auto continuesCharacter = [&](size_t at) { return (name[at] & 0xC0) == 0x80; };
    size_t length = 16;
    if (name.size() <= length) return name;
    while (length > 0 && continuesCharacter(length)) --length;
    return name.substr(0, length);
}

}  // namespace zok
