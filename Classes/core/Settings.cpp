/*
 * Reads the addresses from the environment on the first call of `get`; later changes to the
 * variables have no effect.
 */
#include "core/Settings.h"

#include <cstdlib>

namespace zok {

namespace {

std::string setting(const char* variable, const char* usual) {
    const char* value = std::getenv(variable);
    // A variable set to nothing still wins.
    return value ? value : usual;
}

}  // namespace

Settings& Settings::get() {
    static auto* settings = new Settings{
        setting("QUORVA_PRIVACY_PAGE", "https://quorva.example/privacy"),
        setting("QUORVA_TERMS_PAGE", "https://quorva.example/terms"),
    };
    return *settings;
}

}  // namespace zok
