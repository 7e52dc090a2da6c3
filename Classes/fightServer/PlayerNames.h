#pragma once

#include <string>

namespace zok {

// "Player_" and five digits, for who has no name: new players and robots.
std::string drawPlayerName();

// A name as the forms have room for it: the whole characters within its first 16 bytes.
std::string shortenName(const std::string& name);

}  // namespace zok
