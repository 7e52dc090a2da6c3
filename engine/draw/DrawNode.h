#pragma once

#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/scene/Node.h"

namespace engine {

// Shows plain shapes, in the order in which they were drawn. They stay until `clear`.
class DrawNode : public Node {
public:
    static DrawNode* create();

    // Of the outlines that are drawn from now on.
    void setLineWidth(float width) { lineWidth_ = width; }
    // Between any two opposite corners.
    void drawRect(Vec2 corner, Vec2 opposite, Color4F color);
    void drawSolidRect(Vec2 corner, Vec2 opposite, Color4F color);
    // The outline may bend inwards, but must not cross itself.
    void drawSolidPolygon(const std::vector<Vec2>& outline, Color4F color);
    void drawSolidCircle(Vec2 center, float radius, Color4F color);
    void clear();

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    float lineWidth_ = 2;
    std::vector<Vertex> vertices_;
    std::vector<uint16_t> indices_;
};

}  // namespace engine
