#pragma once

#include <string>

namespace cc {
class UIBase;
}

namespace zok {

// What other pilots call the player: the name of the social profile, or else the one that was
// drawn.
std::string getOwnName();
// Empty until the services have told it.
const std::string& getOwnCountry();

// Fills the holder, which may be null, with the flag; a country without one leaves it empty.
void showFlag(cc::UIBase* holder, const std::string& country);

}  // namespace zok
