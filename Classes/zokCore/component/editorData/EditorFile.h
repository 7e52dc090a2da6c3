#pragma once

#include <string>

#include "engine/base/Log.h"
#include "zokCore/component/InputStream.h"

namespace cc {

// Opens a file of the editors for `readAll`, which answers whether it held what its counts promise.
// What was read until then stays.
template <class ReadAll>
void readEditorFile(const std::string& path, const ReadAll& readAll) {
    InputStream in(path);
    if (in.invalid()) {
        engine::log("LoadFile :%s Failed!", path.c_str());
    } else if (!readAll(in)) {
        engine::log("%s is damaged; the rest of it is missing", path.c_str());
    }
}

}  // namespace cc
