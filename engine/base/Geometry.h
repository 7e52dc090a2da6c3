#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

constexpr float kPi = 3.14159265358979f;

constexpr float toRadians(float degrees) {
    return degrees * (kPi / 180.0f);
}
constexpr float toDegrees(float radians) {
    return radians * (180.0f / kPi);
}

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x_, float y_) : x(x_), y(y_) {}

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr bool operator==(Vec2 o) const { return x == o.x && y == o.y; }
    constexpr bool operator!=(Vec2 o) const { return !(*this == o); }

    constexpr float dot(Vec2 o) const { return x * o.x + y * o.y; }
    constexpr float cross(Vec2 o) const { return x * o.y - y * o.x; }
    float length() const { return std::sqrt(dot(*this)); }
    float distance(Vec2 o) const { return (*this - o).length(); }
    // Radians, counter-clockwise from the x axis.
    float angle() const { return std::atan2(y, x); }
    // The zero vector stays as it is.
    Vec2 normalized() const {
        const float l = length();
        return l > 0 ? *this / l : *this;
    }
    // Counter-clockwise about the origin.
    Vec2 rotated(float radians) const {
        const float c = std::cos(radians), s = std::sin(radians);
        return {x * c - y * s, x * s + y * c};
    }
    // Exactly `to` for 1.
    constexpr Vec2 lerp(Vec2 to, float t) const { return t == 1 ? to : *this + (to - *this) * t; }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x_, float y_, float z_) : x(x_), y(y_), z(z_) {}

    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr bool operator==(Vec3 o) const { return x == o.x && y == o.y && z == o.z; }
    constexpr bool operator!=(Vec3 o) const { return !(*this == o); }
    // Exactly `to` for 1.
    constexpr Vec3 lerp(Vec3 to, float t) const { return t == 1 ? to : *this + (to - *this) * t; }
};

struct Size {
    float width = 0, height = 0;

    constexpr Size() = default;
    constexpr Size(float w, float h) : width(w), height(h) {}

    constexpr Size operator*(float f) const { return {width * f, height * f}; }
    constexpr Size operator/(float f) const { return {width / f, height / f}; }
    // From the lower left corner.
    constexpr Vec2 middle() const { return {width / 2, height / 2}; }
    constexpr bool operator==(Size o) const { return width == o.width && height == o.height; }
    constexpr bool operator!=(Size o) const { return !(*this == o); }
};

struct Rect {
    Vec2 origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(Vec2 o, Size s) : origin(o), size(s) {}
    constexpr Rect(float x, float y, float w, float h) : origin(x, y), size(w, h) {}

    constexpr float minX() const { return origin.x; }
    constexpr float midX() const { return origin.x + size.width / 2; }
    constexpr float maxX() const { return origin.x + size.width; }
    constexpr float minY() const { return origin.y; }
    constexpr float midY() const { return origin.y + size.height / 2; }
    constexpr float maxY() const { return origin.y + size.height; }

    // Edges belong to the rectangle.
    constexpr bool contains(Vec2 p) const {
        return p.x >= minX() && p.x <= maxX() && p.y >= minY() && p.y <= maxY();
    }
    constexpr bool intersects(const Rect& o) const {
        return minX() <= o.maxX() && o.minX() <= maxX() && minY() <= o.maxY() && o.minY() <= maxY();
    }
    Rect united(const Rect& o) const {
        const float x = std::min(minX(), o.minX()), y = std::min(minY(), o.minY());
        return {x, y, std::max(maxX(), o.maxX()) - x, std::max(maxY(), o.maxY()) - y};
    }
    constexpr bool operator==(const Rect& o) const { return origin == o.origin && size == o.size; }
    constexpr bool operator!=(const Rect& o) const { return !(*this == o); }
};

// A box between two corners. Boxes that only touch overlap: in this flat world z is always 0,
// and nothing would ever meet otherwise.
struct AABB {
    Vec3 min, max;

    constexpr AABB() = default;
    constexpr AABB(Vec3 lower, Vec3 upper) : min(lower), max(upper) {}

    constexpr bool intersects(const AABB& o) const {
        return min.x <= o.max.x && o.min.x <= max.x && min.y <= o.max.y && o.min.y <= max.y &&
               min.z <= o.max.z && o.min.z <= max.z;
    }
};

// A plane affine map: x' = a x + c y + tx, y' = b x + d y + ty.
// Turns about the x and y axes fit into it too, because the view is orthographic.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    constexpr Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // The bounding box of the mapped rectangle.
    Rect apply(const Rect& r) const;

    // First `inner`, then this one: parent * child.
    constexpr Transform operator*(const Transform& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    // Whether everything falls on one line or point.
    constexpr bool isFlat() const { return a * d == b * c; }
    // A flat map has no inverse; the result is then the identity.
    Transform inverted() const;

    // As a column-major 4 x 4 matrix for a shader.
    void toMatrix(float out[16]) const;
};

}  // namespace engine
