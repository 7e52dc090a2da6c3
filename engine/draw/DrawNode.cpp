/*
 * Collects shapes as triangles in one list of vertices and one of indices, and hands both to the
 * renderer in a single call. All shapes pass through drawSolidPolygon, which stores premultiplied
 * colours. The node's colour and opacity are mixed in only in draw.
 */
#include "engine/draw/DrawNode.h"

#include "engine/base/Log.h"
#include "engine/draw/Triangulate.h"

namespace engine {

DrawNode* DrawNode::create() {
    return engine::create<DrawNode>();
}

void DrawNode::drawSolidPolygon(const std::vector<Vec2>& outline, Color4F color) {
    constexpr size_t kMostVertices = 65536;
    // Indices have 16 bits, so the last vertex they reach is 65535. A shape that does not fit is
    // left out as a whole.
    if (vertices_.size() + outline.size() > kMostVertices) {
        ENGINE_ASSERT(false, "too many shapes in one node");
        return;
    }
    const auto first = uint16_t(vertices_.size());
    const Color4B premultiplied =
        toBytes({color.r * color.a, color.g * color.a, color.b * color.a, color.a});
    for (Vec2 point : outline) vertices_.push_back({point.x, point.y, 0, premultiplied, 0, 0});
    // The triangles count from the outline's own first point, so they are moved to where its
    // vertices begin.
    for (uint16_t index : triangulate(outline)) indices_.push_back(uint16_t(first + index));
}

void DrawNode::drawSolidRect(Vec2 corner, Vec2 opposite, Color4F color) {
    // The corners go round the rectangle; in a zigzag the outline would cross itself.
    drawSolidPolygon({corner, {opposite.x, corner.y}, opposite, {corner.x, opposite.y}}, color);
}

void DrawNode::drawRect(Vec2 corner, Vec2 opposite, Color4F color) {
    // The line lies half on each side of the edge: with width 2, an edge at x = 10 covers 9 to 11.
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
        // Steps of 5.625 degrees. With radius 100 the straight sides stay within about 0.12 of the
        // true circle.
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
    // A copy, so that the tint of one frame does not pile up on that of the next.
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
