/*
 * Looks through the system's font folders and keeps the paths of the preferred fonts that are
 * there, in the order of preference and not in that of the disk. The search runs on the first call
 * of systemFonts(), and its result serves all later ones.
 */
#include "engine/text/SystemFonts.h"

#include <filesystem>
#include <unordered_map>

#include "engine/base/Log.h"

namespace engine {

namespace {

constexpr const char* kFolders[] = {"/system/fonts", "/usr/share/fonts", "/usr/local/share/fonts"};

// The first has all languages of the game in one hand; the others are those of phones, and what
// fills the gaps.
constexpr const char* kPreferred[] = {
    "wqy-microhei.ttc",          "Roboto-Regular.ttf",    "NotoSansCJK-Regular.ttc",
    "DroidSansFallbackFull.ttf", "DroidSansFallback.ttf", "DejaVuSans.ttf",
};

std::unordered_map<std::string, std::string> installedFonts() {
    namespace fs = std::filesystem;
    std::unordered_map<std::string, std::string> paths;
    for (const char* folder : kFolders) {
        std::error_code failure;
        fs::recursive_directory_iterator entry(
            folder, fs::directory_options::skip_permission_denied, failure);
        // A folder that is missing or cannot be read sets the error and ends its own loop only;
        // the next one is still searched.
        for (; !failure && entry != fs::recursive_directory_iterator(); entry.increment(failure)) {
            // Of two files with the same name the first stays, so an earlier folder wins over a
            // later one.
            paths.emplace(entry->path().filename().string(), entry->path().string());
        }
    }
    return paths;
}

std::vector<std::string> findSystemFonts() {
    const auto installed = installedFonts();
    std::vector<std::string> found;
    for (const char* name : kPreferred) {
        const auto path = installed.find(name);
        if (path != installed.end()) found.push_back(path->second);
    }
    if (found.empty()) log("no system font is installed");
    return found;
}

}  // namespace

const std::vector<std::string>& systemFonts() {
    // Never deleted, so the reference stays valid until the program ends.
    static const auto* fonts = new std::vector<std::string>(findSystemFonts());
    return *fonts;
}

}  // namespace engine
