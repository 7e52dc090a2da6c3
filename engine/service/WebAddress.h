#pragma once

#include <string>

namespace engine {

// The host of a web address with its port, like "rank.example:443"; empty when it has none.
std::string hostOf(const std::string& address);

// Whether an IP address lies on this machine or in a network that the internet does not reach.
bool isLocal(const std::string& ip);

}  // namespace engine
