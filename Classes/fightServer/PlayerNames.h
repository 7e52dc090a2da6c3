#pragma once

#include <string>

namespace zok {

// "Player_" and five digits, for who has no name: new players and robots.
std::string drawPlayerName();

// The whole characters within the first so many bytes.
std::string cutAfterWholeCharacter(const std::string& text, size_t bytes);
// A name as the forms have room for it: the whole characters within its first 16 bytes.
std::string shortenName(const std::string& name);

}  // namespace zok
