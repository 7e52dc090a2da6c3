#pragma once

#include <box2d/b2_math.h>
#include <box2d/b2_polygon_shape.h>

#include <limits>
#include <optional>

#include "core/EngineNames.h"

namespace zok {

// Battle angles are degrees that turn clockwise; those of the geometry are radians that do not.
constexpr float kDegreesToRadians = 0.017453292f;
constexpr float kRadiansToDegrees = 57.29578f;

// An upright box that encloses polygons. It rules a pair out before the costly test.
struct Bounds {
    static constexpr float kFar = std::numeric_limits<float>::max();

    // Polygons touch a little before their corners do.
    static constexpr float kSkin = 0.1f;

    // As it starts it holds nothing and meets nothing.
    float minX = kFar, minY = kFar, maxX = -kFar, maxY = -kFar;

    static constexpr Bounds everywhere() { return {-kFar / 2, -kFar / 2, kFar / 2, kFar / 2}; }
    // With room for the skin that polygons have. One without vertices adds nothing.
    void add(const b2PolygonShape& shape, const b2Transform& transform);

    void add(const Bounds& other);

    constexpr bool meets(const Bounds& other) const {
        return (minX <= other.maxX) & (other.minX <= maxX) & (minY <= other.maxY) &
               (other.minY <= maxY);
    }
};

// Where two polygons touch, in the world.
struct Contact {
    Vec2 point;   // the only one, or the middle of two
    Vec2 normal;  // from the first polygon to the second
};

// Nothing when they are apart, or when one of them has no vertices.
std::optional<Contact> findContact(const b2PolygonShape& first, const b2Transform& firstPlace,
                                   const b2PolygonShape& second, const b2Transform& secondPlace);

}  // namespace zok
