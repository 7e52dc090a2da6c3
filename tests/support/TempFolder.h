#pragma once

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <system_error>

// A new empty folder that goes with its owner. Tests run side by side, so none may write to a
// fixed place.
class TempFolder {
public:
    TempFolder() {
        path_ = (std::filesystem::temp_directory_path() / "quorva-XXXXXX").string();
        // On a full disk. Some tests empty their folder, which must be none but this.
        if (!mkdtemp(path_.data())) throw std::system_error(errno, std::generic_category(), path_);
    }
    ~TempFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path_, ignored);
    }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    // The absolute path of a file in it.
    std::string file(const std::string& name) const { return path_ + "/" + name; }

    // Makes the folders on its way, and gives the file's absolute path.
    std::string write(const std::string& name, const std::string& content) const {
        const std::filesystem::path path = file(name);
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << content;
        return path.string();
    }

private:
    std::string path_;
};
