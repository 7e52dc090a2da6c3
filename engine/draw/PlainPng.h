#pragma once

#include <cstddef>

#include "engine/draw/Image.h"

namespace engine {

// Decodes the kind of PNG that nearly all pictures are: 8 bits each of red, green, blue and perhaps
// alpha, not interlaced, with no chunk that changes the colours. Several times as fast as the
// general library, which is left all others: for them, and for a damaged file, the picture is
// empty. Not premultiplied.
Image decodePlainPng(const void* data, size_t size, int largestSide);

}  // namespace engine
