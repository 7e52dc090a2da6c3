/*
 * Draws names for those who have none and shortens UTF-8 names to a number of bytes.
 */
#include "fightServer/PlayerNames.h"

#include "core/Tools.h"

namespace zok {

std::string drawPlayerName() {
    return "Player_" + std::to_string(Tools::nextValue(89999, 10000));
}

std::string cutAfterWholeCharacter(const std::string& text, size_t bytes) {
    // Bytes of the form 10xxxxxx continue a character, so the cut moves back until it stands
    // before a first byte.
    const auto continuesCharacter = [&](size_t at) { return (text[at] & 0xC0) == 0x80; };
    if (text.size() <= bytes) return text;
    while (bytes > 0 && continuesCharacter(bytes)) --bytes;
    return text.substr(0, bytes);
}

std::string shortenName(const std::string& name) {
    return cutAfterWholeCharacter(name, 16);
}

}  // namespace zok
