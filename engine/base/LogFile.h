#pragma once

#include <string>

namespace engine {

// From now on both logs go into a new file. The terminal keeps what a person should read: the lines
// of the device log with the tag below. Nothing changes when the file cannot be made.
void logIntoFile(const std::string& path);

constexpr const char* kPlayerTag = "player";

}  // namespace engine
