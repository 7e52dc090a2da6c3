#include "engine/draw/DrawNode.h"

#include <numeric>

#include "engine/base/Log.h"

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

// Cuts corners off until nothing is left.
std::vector<uint16_t> triangulate(const std::vector<Vec2>& outline) {
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        area += outline[i].cross(outline[(i + 1) % outline.size()]);
    }
    const float turn = area < 0 ? -1.0f : 1.0f;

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

uint8_t toByte(float share) {
    return uint8_t(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f);
}

}  // namespace

DrawNode* DrawNode::create() {
    return engine::create<DrawNode>();
}

void DrawNode::drawSolidPolygon(const std::vector<Vec2>& outline, Color4F color) {
    constexpr size_t kMostVertices = 65536;
    if (vertices_.size() + outline.size() > kMostVertices) {
        ENGINE_ASSERT(false, "too many shapes in one node");
        return;
    }
    const auto first = uint16_t(vertices_.size());
    const Color4B premultiplied(toByte(color.r * color.a), toByte(color.g * color.a),
                                toByte(color.b * color.a), toByte(color.a));
    for (Vec2 point : outline) vertices_.push_back({point.x, point.y, 0, premultiplied, 0, 0});
    for (uint16_t index : triangulate(outline)) indices_.push_back(uint16_t(first + index));
}

void DrawNode::drawSolidRect(Vec2 corner, Vec2 opposite, Color4F color) {
    drawSolidPolygon({corner, {opposite.x, corner.y}, opposite, {corner.x, opposite.y}}, color);
}

void DrawNode::drawRect(Vec2 corner, Vec2 opposite, Color4F color) {
    const float half = lineWidth_ / 2;
    const float left = std::min(corner.x, opposite.x), right = std::max(corner.x, opposite.x);
    const float bottom = std::min(corner.y, opposite.y), top = std::max(corner.y, opposite.y);
    // The sides stand between the other two, so that a translucent line has no darker corners.
    drawSolidRect({left - half, bottom - half}, {right + half, bottom + half}, color);
    drawSolidRect({left - half, top - half}, {right + half, top + half}, color);
    drawSolidRect({left - half, bottom + half}, {left + half, top - half}, color);
    drawSolidRect({right - half, bottom + half}, {right + half, top - half}, color);
}

void DrawNode::drawSolidCircle(Vec2 center, float radius, Color4F color) {
    constexpr int kCorners = 64;
    std::vector<Vec2> outline;
    for (int i = 0; i < kCorners; ++i) {
        outline.push_back(center + Vec2(radius, 0).rotated(2 * kPi * float(i) / kCorners));
    }
    drawSolidPolygon(outline, color);
}

void DrawNode::clear() {
    vertices_.clear();
    indices_.clear();
}

void DrawNode::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (indices_.empty()) return;
    std::vector<Vertex> tinted = vertices_;
    for (Vertex& vertex : tinted) {
        const uint8_t alpha = share(vertex.color.a, getDisplayedOpacity());
        const Color3B color = share(vertex.color.rgb(), getDisplayedColor());
        vertex.color = Color4B(premultiplied(color, getDisplayedOpacity()).rgb(), alpha);
    }
    renderer->addTriangles(getEffectiveGlobalZOrder(),
                           {nullptr, getGLProgramState(), BlendFunc::kPremultiplied}, tinted.data(),
                           int(tinted.size()), indices_.data(), int(indices_.size()), transform);
}

}  // namespace engine
