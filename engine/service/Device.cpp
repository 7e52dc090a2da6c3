#include "engine/service/Device.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <thread>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

namespace engine {

namespace {

std::function<void(const std::string&)>& opener() {
    static auto* const instance = new std::function<void(const std::string&)>;
    return *instance;
}

std::function<void()>& noBrowserHandler() {
    static auto* const instance = new std::function<void()>;
    return *instance;
}

bool startsWith(const std::string& text, const char* start) {
    return SDL_strncasecmp(text.c_str(), start, SDL_strlen(start)) == 0;
}

void reportNoBrowser(const std::string& address) {
    log("no browser for %s", address.c_str());
    if (noBrowserHandler()) noBrowserHandler()();
}

// What the launcher wants of the allocator is for the game alone. A browser would be slow with it.
std::vector<char*> environmentForOthers() {
    std::vector<char*> variables;
    for (char** variable = environ; *variable; ++variable) {
        if (!startsWith(*variable, "GLIBC_TUNABLES=")) variables.push_back(*variable);
    }
    variables.push_back(nullptr);
    return variables;
}

void openInBrowser(std::string address) {
    std::string program = "xdg-open";
    // A browser that starts with it may outlive the game, and gets none of its connections.
    close_range(STDERR_FILENO + 1, ~0U, CLOSE_RANGE_CLOEXEC);
    char* const arguments[] = {program.data(), address.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments,
                     environmentForOthers().data()) != 0) {
        return reportNoBrowser(address);
    }
    // It fails soon when it finds no browser, and may otherwise last as long as that.
    std::thread([process, address] {
        constexpr int kNoTool = 3, kNothingWorked = 4;
        int status = 0;
        if (waitpid(process, &status, 0) != process || !WIFEXITED(status)) return;
        const int code = WEXITSTATUS(status);
        if (code != kNoTool && code != kNothingWorked) return;
        postToMainThread([address] { reportNoBrowser(address); });
    }).detach();
}

// The first of the variables that is set decides, as for every program on the desktop. Before them
// comes what the launcher has found there, when it had to set another locale.
std::string locale() {
    for (const char* variable : {"PLAYER_LOCALE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
        if (const char* value = std::getenv(variable); value && *value) return value;
    }
    return {};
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
    } else {
        openInBrowser(address);
    }
}

void setNoBrowserHandler(std::function<void()> handler) {
    noBrowserHandler() = std::move(handler);
}

void setAddressOpener(std::function<void(const std::string&)> newOpener) {
    opener() = std::move(newOpener);
}

}  // namespace engine
