#pragma once

#include <mutex>
#include <string>
#include <vector>

namespace assetc {

// Where something was written: a source file and its line, counted from 1; line 0 is the whole
// file.
struct Place {
    std::string file;
    int line = 0;
};

// Collects what is wrong with the sources, so that one run shows everything.
class Problems {
public:
    // The sentence names the thing and says what is wrong with it.
    void add(const Place& place, const std::string& sentence);
    // That a file cannot be written. On a full disk a folder is named once, not each of its files.
    void addUnwritten(const std::string& path);
    // Those of another collection too; from any thread.
    void add(const Problems& others);

    bool none() const { return lines_.empty(); }
    // "file:line: sentence", in the order found, each once.
    const std::vector<std::string>& lines() const { return lines_; }

private:
    void addLine(const std::string& line);

    std::mutex lock_;
    std::vector<std::string> lines_;
};

}  // namespace assetc
