/*
 * Cuts textured triangles down to the inside of a polygon. The constructor makes the outline
 * counter-clockwise and, if it bends inwards, splits it into triangles, since trimming along one
 * edge after another works only for shapes without inward bends. `cut` trims each triangle by the
 * edges of each part and builds new lists of vertices and indices from the pieces.
 */
#include "engine/skeleton/OutlineClip.h"

#include "engine/draw/Triangulate.h"

namespace engine::skeleton {

namespace {

using Corners = std::vector<Vertex>;

// How far left of the line from `a` to `b` a point lies, in any unit.
float side(Vec2 a, Vec2 b, Vec2 point) {
    return (b - a).cross(point - a);
}

bool bendsInwards(const std::vector<Vec2>& outline) {
    const size_t count = outline.size();
    for (size_t i = 0; i < count; ++i) {
        // Counter-clockwise, a right turn is an inward bend. The outline must therefore have its
        // direction settled before this is asked; corners on a straight line do no harm.
        if (side(outline[i], outline[(i + 1) % count], outline[(i + 2) % count]) < 0) return true;
    }
    return false;
}

Vertex between(const Vertex& a, const Vertex& b, float share) {
    const auto mix = [=](float from, float to) { return from + (to - from) * share; };
    // Position and texture place are blended, the colour is that of `a`.
    return {mix(a.x, b.x), mix(a.y, b.y), 0, a.color, mix(a.u, b.u), mix(a.v, b.v)};
}

// Leaves what lies left of the line from `a` to `b`.
void cutAlong(Vec2 a, Vec2 b, Corners& shape, Corners& spare) {
    spare.clear();
    for (size_t i = 0; i < shape.size(); ++i) {
        const Vertex &here = shape[i], &next = shape[(i + 1) % shape.size()];
        const float left = side(a, b, {here.x, here.y}), nextLeft = side(a, b, {next.x, next.y});
        if (left >= 0) spare.push_back(here);
        // A corner exactly on the line was kept above and needs no crossing point as well. With 3
        // on the left and -1 on the right, the crossing lies at 3 / (3 + 1) = 0.75 of the way.
        if ((left > 0 && nextLeft < 0) || (left < 0 && nextLeft > 0)) {
            spare.push_back(between(here, next, left / (left - nextLeft)));
        }
    }
    shape.swap(spare);
}

}  // namespace

OutlineClip::OutlineClip(std::vector<Vec2> outline) {
    // A negative area means that the corners run clockwise.
    if (getArea(outline) < 0) std::reverse(outline.begin(), outline.end());
    if (!bendsInwards(outline)) {
        parts_.push_back(std::move(outline));
        return;
    }
    const std::vector<uint16_t> corners = triangulate(outline);
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        parts_.push_back({outline[corners[i]], outline[corners[i + 1]], outline[corners[i + 2]]});
    }
}

void OutlineClip::cut(std::vector<Vertex>& vertices, std::vector<uint16_t>& indices) const {
    constexpr size_t kMostVertices = 65536;
    std::vector<Vertex> cutVertices;
    std::vector<uint16_t> cutIndices;
    Corners shape, spare;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        for (const std::vector<Vec2>& part : parts_) {
            // Each part starts from the whole triangle again, because the cuts use up `shape`.
            shape = {vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]};
            for (size_t edge = 0; edge < part.size() && !shape.empty(); ++edge) {
                cutAlong(part[edge], part[(edge + 1) % part.size()], shape, spare);
            }
            const size_t first = cutVertices.size();
            // Indices have 16 bits and reach no further than vertex 65535. A piece that would pass
            // this is left out whole, while a smaller one after it may still fit.
            if (shape.size() < 3 || first + shape.size() > kMostVertices) continue;
            cutVertices.insert(cutVertices.end(), shape.begin(), shape.end());
            // The piece has no inward bends, so a fan from its first corner fills it: 5 corners
            // from vertex 10 on give 10-11-12, 10-12-13 and 10-13-14.
            for (size_t corner = 2; corner < shape.size(); ++corner) {
                for (size_t index : {first, first + corner - 1, first + corner}) {
                    cutIndices.push_back(uint16_t(index));
                }
            }
        }
    }
    vertices.swap(cutVertices);
    indices.swap(cutIndices);
}

}  // namespace engine::skeleton
