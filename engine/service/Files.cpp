/*
 * Finds files by trying an ordered list of folders, and keeps a separate folder for what is saved.
 * Reads first resolve the name to a full path, so a missing file becomes an empty path and then
 * empty content. Setting the asset folder replaces the whole list, so it has to come before
 * further folders are added. The writable folder is chosen, created and remembered at its first
 * use unless it was set before.
 */
#include "engine/service/Files.h"

#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/base/Log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

std::string userFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return data;
    if (const char* home = std::getenv("HOME"); home && *home) {
        return std::string(home) + "/.local/share";
    }
    return fs::temp_directory_path().string();
}

// With those above it, for their owner only: what the game saves holds ids and the chat.
void makeFolder(const fs::path& path) {
    std::error_code ignored;
    // The root is its own parent, which ends the recursion. Folders that exist already keep their
    // mode.
    if (fs::exists(path, ignored) || path == path.parent_path()) return;
    makeFolder(path.parent_path());
    mkdir(path.c_str(), S_IRWXU);
}

bool isFile(const std::string& path) {
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

template <class Bytes>
Bytes readWhole(const std::string& path) {
    // Opened at its end, the file tells its size as the position; the resize below keeps only the
    // bytes that were really read.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) return {};
    Bytes bytes(static_cast<size_t>(file.tellg()), 0);
    file.seekg(0);
    file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    bytes.resize(static_cast<size_t>(file.gcount()));
    return bytes;
}

}  // namespace

Files& Files::get() {
    static auto* instance = new Files;
    return *instance;
}

Files::Files() {
    searchPaths_.push_back("./");
}

std::string Files::fullPath(const std::string& name) const {
    if (name.empty()) return {};
    if (name[0] == '/') return isFile(name) ? name : std::string();
    for (const std::string& folder : searchPaths_) {
        const std::string path = folder + name;
        if (isFile(path)) return path;
    }
    return {};
}

std::string Files::readText(const std::string& name) const {
    return readWhole<std::string>(fullPath(name));
}

std::vector<unsigned char> Files::readBytes(const std::string& name) const {
    return readWhole<std::vector<unsigned char>>(fullPath(name));
}

void Files::setAssetFolder(const std::string& folder) {
    searchPaths_ = {fs::absolute(folder).lexically_normal().string() + "/"};
}

void Files::addSearchPath(const std::string& folder) {
    // With "/game/" in front, "hd" becomes "/game/hd/". The "/" at the end is needed because
    // `fullPath` simply appends the name.
    const std::string base = folder[0] == '/' ? folder : searchPaths_.front() + folder;
    searchPaths_.push_back(base + "/");
}

const std::string& Files::writablePath() {
    if (writablePath_.empty()) {
        setWritablePath(userFolder() + "/quorva");
        // An earlier version may have made it for everybody.
        chmod(writablePath_.c_str(), S_IRWXU);
    }
    return writablePath_;
}

void Files::setWritablePath(const std::string& folder) {
    // The "/" at the end makes no folder of its own.
    const fs::path path = (fs::absolute(folder) / "").lexically_normal();
    makeFolder(path.parent_path());
    std::error_code ignored;
    if (!fs::is_directory(path, ignored)) log("cannot create the folder %s", folder.c_str());
    writablePath_ = path.string();
}

bool Files::claimWritablePath() {
    // The descriptor stays open, since closing it would give up the lock. A second call would open
    // the folder anew and be refused by the first lock. Errors other than a lock held elsewhere
    // count as success.
    const int folder = open(writablePath().c_str(), O_RDONLY | O_CLOEXEC);
    return flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

bool Files::writeSafely(const std::string& path, const void* data, size_t size) const {
    const std::string aside = path + ".new";
    FILE* file = std::fopen(aside.c_str(), "wb");
    if (!file) return false;
    bool written = std::fwrite(data, 1, size, file) == size;
    // `written` stands last so that flush and close run even after a short write. The data must
    // reach the disk before the rename, or a power cut could leave the final name with incomplete
    // content.
    written = std::fflush(file) == 0 && fsync(fileno(file)) == 0 && written;
    written = std::fclose(file) == 0 && written;
    if (written && std::rename(aside.c_str(), path.c_str()) == 0) return true;
    std::remove(aside.c_str());
    return false;
}

}  // namespace engine
