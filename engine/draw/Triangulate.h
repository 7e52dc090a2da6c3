#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

// Fills an outline with triangles between its corners, by their positions. The outline may bend
// inwards, but must not cross itself; it has at most 65536 corners.
std::vector<uint16_t> triangulate(const std::vector<Vec2>& outline);

// Positive when the corners follow each other counter-clockwise.
float getArea(const std::vector<Vec2>& outline);

}  // namespace engine
