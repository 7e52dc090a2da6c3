#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/DataOutputStreamEx.h"

namespace assetc {

// The folder of finished files. Files that would not change keep their time, and what no source
// asks for any more is removed at the end.
class Output {
public:
    // The record of what the slow files were made from lies beside the folder.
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
    // Makes those whose recipe is another one than last time, on every core.
    void makeOnce(const std::vector<Product>& products);

    bool has(const std::string& name) const { return made_.count(name) > 0; }
    const std::set<std::string>& made() const { return made_; }
    void finish();

private:
    std::string place(const std::string& name);
    void writeRecipes() const;

    std::string folder_;
    std::set<std::string> made_;
    std::map<std::string, std::string> recipes_;     // file -> digest of its recipe
    std::map<std::string, std::string> newRecipes_;  // of this build, until it has succeeded
};

}  // namespace assetc
