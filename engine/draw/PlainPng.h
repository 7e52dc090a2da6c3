#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Image.h"

namespace engine {

// PNG files as this system writes them: 8 bits each of red, green, blue and alpha, which are not
// premultiplied, and of the filters only the one that is undone for a whole row at once.

std::string encodePlainPng(const Image& image);

// Several times as fast as the general library, which is left all other files: for them, and for a
// damaged one, the picture is empty.
Image decodePlainPng(std::string_view file, int largestSide);

// Of any PNG file: whether its packed rows are at most so many bytes. It costs no more than
// unpacking these.
bool areRowsWithin(std::string_view packedRows, size_t mostBytes);

}  // namespace engine
