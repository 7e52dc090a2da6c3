#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/DataOutputStreamEx.h"
#include "tools/assetc/base/Problems.h"

namespace assetc {

// The folder of finished files. Files that would not change keep their time, and what no source
// asks for any more is removed at the end.
class Output {
public:
    // The record of what the slow files were made from lies beside the folder. Only a build that
    // has finished enters its files there, so those of one with a mistake are made again.
    explicit Output(const std::string& folder);

    void write(const std::string& name, const std::string& content);
    // For the game's own binary files: `fill` writes into the stream, the rest happens here.
    void write(const std::string& name, const std::function<void(zok::DataOutputStreamEx&)>& fill);

    // What takes long to make, like pictures and sounds.
    struct Product {
        std::string name;
        std::string recipe;  // all that its look or sound depends on
        std::function<void(const std::string& path)> make;
    };
    // Makes those whose recipe is another one than last time, on every core. Who cannot make its
    // file reports that by itself, and leaves none.
    void makeOnce(const std::vector<Product>& products);

    bool has(const std::string& name) const { return made_.count(name) > 0; }
    const std::set<std::string>& made() const { return made_; }
    // When the sources are without a mistake.
    void finish();
    // What could not be written.
    const Problems& problems() const { return problems_; }

private:
    std::string place(const std::string& name);
    void writeOrReport(const std::string& path, const std::string& content);
    void writeRecipes();

    std::string folder_;
    std::set<std::string> made_;
    Problems problems_;
    std::map<std::string, std::string> recipes_;     // file -> digest of its recipe
    std::map<std::string, std::string> newRecipes_;  // likewise, of what this build has made
};

}  // namespace assetc
