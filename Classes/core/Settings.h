#pragma once

#include <string>

namespace zok {

// What differs between installations of the game: the addresses that it opens and talks to. Each
// is taken from an environment variable when the process has it. An empty address opens nothing.
struct Settings {
    std::string privacyPage;  // QUORVA_PRIVACY_PAGE
    std::string termsPage;    // QUORVA_TERMS_PAGE

    static Settings& get();
};

}  // namespace zok
