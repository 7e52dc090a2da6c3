#include "engine/draw/Triangulate.h"

#include <numeric>

namespace engine {

namespace {

// A corner can be cut off when it points outwards and no other point lies in its triangle.
bool isEar(const std::vector<Vec2>& outline, const std::vector<uint16_t>& left, size_t corner,
           float turn) {
    const Vec2 a = outline[left[(corner + left.size() - 1) % left.size()]];
    const Vec2 b = outline[left[corner]];
    const Vec2 c = outline[left[(corner + 1) % left.size()]];
    const auto side = [=](Vec2 from, Vec2 to, Vec2 p) {
        return (to - from).cross(p - from) * turn;
    };
    if (side(a, b, c) < 0) return false;
    return std::none_of(left.begin(), left.end(), [&](uint16_t index) {
        const Vec2 p = outline[index];
        return side(a, b, p) > 0 && side(b, c, p) > 0 && side(c, a, p) > 0;
    });
}

}  // namespace

float getArea(const std::vector<Vec2>& outline) {
    float twice = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        twice += outline[i].cross(outline[(i + 1) % outline.size()]);
    }
    return twice / 2;
}

// Cuts corners off until nothing is left.
std::vector<uint16_t> triangulate(const std::vector<Vec2>& outline) {
    const float turn = getArea(outline) < 0 ? -1.0f : 1.0f;

    std::vector<uint16_t> left(outline.size());
    std::iota(left.begin(), left.end(), uint16_t(0));
    std::vector<uint16_t> triangles;
    while (left.size() >= 3) {
        // An outline that crosses itself may have no ear; it is then filled somehow.
        size_t corner = 0;
        while (corner < left.size() && !isEar(outline, left, corner, turn)) ++corner;
        corner %= left.size();
        for (size_t i : {corner + left.size() - 1, corner, corner + 1}) {
            triangles.push_back(left[i % left.size()]);
        }
        left.erase(left.begin() + std::ptrdiff_t(corner));
    }
    return triangles;
}

}  // namespace engine
