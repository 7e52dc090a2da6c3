#pragma once

#include <string>

// The controls that code has asked for in vain since the layouts were read, such as "quit/bt2", but
// for those that a layout may leave out. Empty when all is well.
std::string listMissingControls();
