#pragma once

#include <string>

#include "engine/base/Geometry.h"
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

// A whole number of 32 bits that stands for a length.
inline float readWhole(InputStream& in) {
    return static_cast<float>(in.ReadJInt32());
}

// A rectangle as its two corners, in numbers of 16 bits.
inline engine::Rect readCorners(InputStream& in) {
    const int x1 = in.ReadJInt16(), y1 = in.ReadJInt16();
    const int x2 = in.ReadJInt16(), y2 = in.ReadJInt16();
    return engine::Rect(float(x1), float(y1), float(x2 - x1), float(y2 - y1));
}

}  // namespace cc
