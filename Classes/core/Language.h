#pragma once

#include <string>

namespace zok {

// One of `kLanguageTags`; English for a language that the game does not have.
const char* deviceLanguageTag();

// Every text from now on is in that language, and in letters that have it. Stores nothing.
void speak(const std::string& tag);

}  // namespace zok
