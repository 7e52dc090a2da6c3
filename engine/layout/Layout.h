#pragma once

#include <string>

namespace engine {

class Node;

// Builds the nodes of a layout file, which is a JSON text (`assets/README.md` tells what may stand
// in it). Null, with a log line, when the file is missing or broken.
//
// Whoever wants to see them move lets the root run a `Timeline` of the same file.
Node* createLayout(const std::string& file);

}  // namespace engine
