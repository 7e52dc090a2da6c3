#pragma once

#include <string>

namespace cc {
class UIBase;
}

namespace zok {

// What other pilots call the player: the name of the social profile, or else the one that was
// drawn.
std::string getOwnName();
// "WW" until the services have told it.
const std::string& getOwnCountry();

// Fills the holder, which may be null, with the flag; a country without one leaves it empty.
void showFlag(cc::UIBase* holder, const std::string& country);

// Loads the picture of a pilot's social profile into the frame, which may be null, and gives the
// name to show, shortened: the profile's, or without one the other.
std::string showProfile(cc::UIBase* frame, const std::string& profile,
                        const std::string& otherName);

}  // namespace zok
