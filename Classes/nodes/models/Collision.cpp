/*
 * Grows upright boxes around placed polygons and has Box2D test two polygons exactly, boiling its
 * manifold down to one world point and a normal.
 */
#include "nodes/models/Collision.h"

#include <box2d/b2_collision.h>

namespace zok {

void Bounds::add(const b2PolygonShape& shape, const b2Transform& transform) {
    for (int i = 0; i < shape.m_count; ++i) {
        const b2Vec2 corner = b2Mul(transform, shape.m_vertices[i]);
        // A corner at x 5 stretches the box from 4.9 to 5.1.
        add({corner.x - kSkin, corner.y - kSkin, corner.x + kSkin, corner.y + kSkin});
    }
}

void Bounds::add(const Bounds& other) {
    minX = std::min(minX, other.minX);
    minY = std::min(minY, other.minY);
    maxX = std::max(maxX, other.maxX);
    maxY = std::max(maxY, other.maxY);
}

std::optional<Contact> findContact(const b2PolygonShape& first, const b2Transform& firstPlace,
                                   const b2PolygonShape& second, const b2Transform& secondPlace) {
    // Box2D takes for granted that both polygons have edges to clip.
    if (first.m_count == 0 || second.m_count == 0) return std::nullopt;
    b2Manifold manifold;
    b2CollidePolygons(&manifold, &first, firstPlace, &second, secondPlace);
    if (manifold.pointCount < 1) return std::nullopt;

    b2WorldManifold world;
    world.Initialize(&manifold, firstPlace, first.m_radius, secondPlace, second.m_radius);
    // Two points mark the ends of a touching edge; x 2 and x 6 give 4.
    const b2Vec2 point =
        manifold.pointCount == 1 ? world.points[0] : 0.5f * (world.points[0] + world.points[1]);
    return Contact{{point.x, point.y}, {world.normal.x, world.normal.y}};
}

}  // namespace zok
