#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Image.h"

namespace engine {

// The kind of PNG that nearly all pictures are: 8 bits each of red, green, blue and perhaps alpha,
// not interlaced, with no chunk that changes the colours. Its colours are not premultiplied.

// Several times as fast as the general library, which is left all other kinds: for them, and for a
// damaged file, the picture is empty.
Image decodePlainPng(std::string_view file, int largestSide);

// With the one filter that is undone for a whole row at once.
std::string encodePlainPng(const Image& image);

}  // namespace engine
