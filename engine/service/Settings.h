#pragma once

#include <string>
#include <vector>

namespace engine {

// What those who ship the game decide: the addresses of its services and pages, and the keys that
// it shares with them. They are texts in "settings.json" among the assets, read at the first use;
// a name that is missing there is what the host offers, or else empty. Never log a key.
std::string setting(const std::string& name);

// The hosts of all addresses among them, as `hostOf` gives them.
std::vector<std::string> hostsInSettings();

// From now on the host offers settings too: the addresses of the services that it plays.
void takeSettingsOfHost();

// Holds from now on instead of what the file says; for tests.
void changeSetting(const std::string& name, const std::string& value);

}  // namespace engine
