#pragma once

#include <functional>
#include <string>

namespace engine {

enum class Language { English, Chinese, Korean, Japanese, Other };

// The language that the player has chosen for the whole device; on a desktop the locale says it.
Language deviceLanguage();

// Shows a web page in the system's browser and returns at once. Only http and https addresses are
// opened; an empty one does nothing.
void openAddress(const std::string& address);

// Called on the main thread when there is no browser for an address.
void setNoBrowserHandler(std::function<void()> handler);

// Receives the addresses from now on instead of the browser; an empty function brings it back.
void setAddressOpener(std::function<void(const std::string& address)> opener);

}  // namespace engine
