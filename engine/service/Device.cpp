#include "engine/service/Device.h"

#include <SDL.h>

#include <cstdlib>

#include "engine/base/Log.h"

namespace engine {

namespace {

std::function<void(const std::string&)>& opener() {
    static auto* const instance = new std::function<void(const std::string&)>;
    return *instance;
}

// The first of the variables that is set decides, as for every program on the desktop.
std::string locale() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        if (const char* value = std::getenv(variable); value && *value) return value;
    }
    return {};
}

bool startsWith(const std::string& text, const char* start) {
    return SDL_strncasecmp(text.c_str(), start, SDL_strlen(start)) == 0;
}

}  // namespace

Language deviceLanguage() {
    const std::string code = locale().substr(0, 2);
    if (code == "en") return Language::English;
    if (code == "zh") return Language::Chinese;
    if (code == "ko") return Language::Korean;
    if (code == "ja") return Language::Japanese;
    return Language::Other;
}

void openAddress(const std::string& address) {
    if (address.empty()) return;
    if (!startsWith(address, "http://") && !startsWith(address, "https://")) {
        log("not a web address: %s", address.c_str());
    } else if (opener()) {
        opener()(address);
    } else if (SDL_OpenURL(address.c_str()) != 0) {
        log("no browser for %s: %s", address.c_str(), SDL_GetError());
    }
}

void setAddressOpener(std::function<void(const std::string&)> newOpener) {
    opener() = std::move(newOpener);
}

}  // namespace engine
