#pragma once

#include <string>

namespace assetc {

bool isControlType(const std::string& name);
// A field of the type, or what every element can be told.
bool controlTakes(const std::string& type, const std::string& attribute);

// The number for a word: "top" in the field "anchor" gives "5". What is no word stays as it is.
std::string numberFor(const std::string& type, const std::string& field, const std::string& word);

}  // namespace assetc
