#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace engine {

// Finds and reads files. Relative names are looked for in the search paths, in order; an
// absolute path is used as it is. Names are case-sensitive.
class Files {
public:
    static Files& get();

    // Whole files; empty when missing or unreadable, without a message.
    std::vector<unsigned char> readBytes(const std::string& name) const;
    std::string readText(const std::string& name) const;

    // True for files only, not for folders.
    bool exists(const std::string& name) const { return !fullPath(name).empty(); }
    // Empty when nothing is found.
    std::string fullPath(const std::string& name) const;

    // The folder of the assets comes first and stays; a name that is not absolute is a folder in
    // it.
    void setAssetFolder(const std::string& folder);
    void addSearchPath(const std::string& folder);
    const std::vector<std::string>& searchPaths() const { return searchPaths_; }

    // The player's own folder: absolute, ends in "/", and exists.
    const std::string& writablePath();
    void setWritablePath(const std::string& folder);
    // Makes that folder this process's own, up to its end. False when another one has it.
    bool claimWritablePath();

    // Writes aside and renames, so that a kill leaves the old content or the new one.
    bool writeSafely(const std::string& path, const void* data, size_t size) const;

private:
    Files();

    std::vector<std::string> searchPaths_;
    std::string writablePath_;  // chosen at its first use when nobody has set it
};

}  // namespace engine
