/*
 * Keeps a folder of built files in step with what a build asks for. Each name goes through
 * `place`, which enters it in `made_`, and `finish` deletes the regular files whose names are not
 * there, so it has to come after all writing. Plain content is compared with the file on disk,
 * while products that take long are judged by the MD5 digest of their recipe, kept in a record
 * between builds.
 */
#include "tools/assetc/base/Output.h"

#include <filesystem>
#include <fstream>
#include <vector>

#include "core/Md5.h"
#include "tools/assetc/base/Parallel.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace fs = std::filesystem;

Output::Output(const std::string& folder) : folder_(folder) {
    // For the folder "out" this is "out.recipes". Without that file the map stays empty, and every
    // product counts as stale.
    std::ifstream record(folder_ + ".recipes");
    // A digest has no blanks, so the rest of the line is the name, which may have some.
    std::string digest, name;
    while (record >> digest && std::getline(record >> std::ws, name)) recipes_[name] = digest;
}

std::string Output::place(const std::string& name) {
    made_.insert(name);
    const fs::path path = fs::path(folder_) / name;
    // A folder that cannot be made is not reported here; writing the file into it then fails, and
    // that is what gets reported.
    std::error_code reportedByTheFile;
    fs::create_directories(path.parent_path(), reportedByTheFile);
    return path.string();
}

void Output::writeOrReport(const std::string& path, const std::string& content) {
    if (!writeText(path, content)) problems_.addUnwritten(path);
}

void Output::write(const std::string& name, const std::string& content) {
    const std::string path = place(name);
    // A missing file reads as empty, so without `exists` an empty content would look unchanged and
    // its file would never appear.
    if (fs::exists(path) && readText(path) == content) return;
    writeOrReport(path, content);
}

void Output::write(const std::string& name,
                   const std::function<void(zok::DataOutputStreamEx&)>& fill) {
    zok::DataOutputStreamEx stream(name);
    fill(stream);
    write(name, stream.pending());
}

void Output::makeOnce(const std::vector<Product>& products) {
    std::vector<std::pair<const Product*, std::string>> stale;
    for (const Product& product : products) {
        const std::string path = place(product.name);
        const std::string digest = zok::md5(product.recipe);
        const auto known = recipes_.find(product.name);
        // The digest alone is not enough: `finish` also enters products whose `make` failed, and
        // those have left no file.
        if (known != recipes_.end() && known->second == digest && fs::exists(path)) continue;
        // With the old digest gone from the record, a half-made file cannot pass for a finished
        // one. The new digest waits in `newRecipes_` until `finish`.
        if (known != recipes_.end()) recipes_.erase(known);
        newRecipes_[product.name] = digest;
        stale.emplace_back(&product, path);
    }
    // Before they are made: whatever breaks this build off, the next one makes them again.
    if (!stale.empty()) writeRecipes();
    // The threads only read `stale`, and `inParallel` waits for them, so the pointers into
    // `products` stay valid. The `make` functions run at the same time and must bear that.
    inParallel(stale.size(), [&](size_t i) { stale[i].first->make(stale[i].second); });
}

void Output::writeRecipes() {
    std::string record;
    for (const auto& [name, digest] : recipes_) record += digest + ' ' + name + '\n';
    writeOrReport(folder_ + ".recipes", record);
}

void Output::finish() {
    std::vector<fs::path> stale;
    for (const auto& entry : fs::recursive_directory_iterator(folder_)) {
        // Forward slashes on every platform, as a name like "a/b.png" has them in `made_`.
        const std::string name = fs::relative(entry.path(), folder_).generic_string();
        if (entry.is_regular_file() && !has(name)) stale.push_back(entry.path());
    }
    // Removed after the walk, since it is unspecified whether a directory iterator notices files
    // that vanish under it.
    for (const fs::path& path : stale) fs::remove(path);

    // `merge` keeps an entry that is already there, so it relies on `makeOnce` having erased the
    // old digests.
    recipes_.merge(newRecipes_);
    for (auto it = recipes_.begin(); it != recipes_.end();) {
        it = has(it->first) ? std::next(it) : recipes_.erase(it);
    }
    writeRecipes();
}

}  // namespace assetc
