/*
 * Paints the two scenes of a transition as sheets that can be moved, cut, tinted and turned.
 * `begin` has to come first in a frame. Sheets and their parts take their image from `picture`,
 * which draws a scene into a texture when it is first asked for in that frame.
 */
#include "engine/scene/TransitionCanvas.h"

#include <cmath>
#include <vector>

#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"

namespace engine {

// The scenes are plain pointers and must outlive the frame's painting. The textures are kept from
// frame to frame.
void TransitionCanvas::begin(Renderer* renderer, Scene* oldScene, Scene* newScene) {
    renderer_ = renderer;
    size_ = Director::get().getWinSize();
    scenes_[kOld] = oldScene;
    scenes_[kNew] = newScene;
    painted_[kOld] = painted_[kNew] = false;
}

void TransitionCanvas::scene(Side side) {
    // A picture of its own, so that what comes later lies also on nodes with a high global z.
    renderer_->begin(Renderer::Target(renderer_->getTarget()));
    scenes_[side]->visit(renderer_, {}, 0);
    renderer_->end();
}

void TransitionCanvas::cover(Color4B color) {
    ColorLayer::create(color)->visit(renderer_, {}, 0);
}

Material TransitionCanvas::picture(Side side) {
    RefPtr<RenderTexture>& picture = pictures_[side];
    if (!picture) {
        picture = RenderTexture::create(int(std::ceil(size_.width)), int(std::ceil(size_.height)));
    }
    // One drawing serves the whole frame, even when an effect cuts the sheet into 240 tiles.
    if (!std::exchange(painted_[side], true)) {
        picture->clear({0, 0, 0, 1});
        picture->draw(scenes_[side]);
    }
    // Premultiplied, so a tint that fades a sheet must lower colour and alpha alike.
    return {picture->getTexture(), nullptr, BlendFunc::kPremultiplied};
}

// `onSheet` picks the point of the picture, `place` where it lands. Division is by the texture's
// rounded size: in a window 100.5 wide the right edge is at 100.5 / 101, not at 1.
Vertex TransitionCanvas::vertex(Vec2 onSheet, Vec2 place, Color4B tint) const {
    // The picture's rows go upwards.
    return {place.x,
            place.y,
            0,
            tint,
            onSheet.x / std::ceil(size_.width),
            onSheet.y / std::ceil(size_.height)};
}

void TransitionCanvas::sheet(Side side, const Transform& place, Color4B tint) {
    piece(side, Rect({}, size_), place, tint);
}

void TransitionCanvas::piece(Side side, const Rect& part, const Transform& place, Color4B tint) {
    const auto corner = [&](float x, float y) { return vertex({x, y}, place.apply({x, y}), tint); };
    const Material material = picture(side);
    *renderer_->addQuads(0, material, 1) = {
        corner(part.minX(), part.minY()), corner(part.maxX(), part.minY()),
        corner(part.minX(), part.maxY()), corner(part.maxX(), part.maxY())};
}

void TransitionCanvas::sector(Side side, float from, float to) {
    constexpr int kSteps = 32;
    const Vec2 centre = size_.middle();
    // Long enough to reach over the corners; what stands out of the window is cut off.
    const float radius = (size_.width + size_.height);
    std::vector<Vertex> vertices{vertex(centre, centre)};
    std::vector<uint16_t> indices;
    // The centre is vertex 0, so rim point i is vertex i + 1, and 33 points give 32 triangles.
    // Angle 0 points up, pi / 2 to the right.
    for (int i = 0; i <= kSteps; ++i) {
        const float angle = from + (to - from) * float(i) / kSteps;
        const Vec2 place = centre + Vec2(std::sin(angle), std::cos(angle)) * radius;
        vertices.push_back(vertex(place, place));
        if (i > 0) indices.insert(indices.end(), {0, uint16_t(i), uint16_t(i + 1)});
    }
    renderer_->addTriangles(0, picture(side), vertices.data(), int(vertices.size()), indices.data(),
                            int(indices.size()), {});
}

// `axis` must have length 1, because dot products split each point into its parts along and across
// it. At a quarter turn the sheet is a mere line.
void TransitionCanvas::turnedSheet(Side side, Vec2 axis, float radians, float scale) {
    // In small cells, because a picture is not bent within one.
    constexpr int kCells = 10;
    const Vec2 centre(size_.width / 2, size_.height / 2), across(-axis.y, axis.x);
    // No corner is farther from the centre than a quarter of this, so `eye + depth` stays well
    // above zero.
    const float eye = 2 * (size_.width + size_.height);
    const auto corner = [&](int column, int row) {
        const Vec2 onSheet(size_.width * float(column) / kCells,
                           size_.height * float(row) / kCells);
        const Vec2 flat = onSheet - centre;
        const float depth = flat.dot(across) * std::sin(radians);
        const Vec2 turned = axis * flat.dot(axis) + across * (flat.dot(across) * std::cos(radians));
        return vertex(onSheet, centre + turned * (scale * eye / (eye + depth)));
    };
    const Material material = picture(side);
    Quad* quad = renderer_->addQuads(0, material, kCells * kCells);
    for (int row = 0; row < kCells; ++row) {
        for (int column = 0; column < kCells; ++column) {
            *quad++ = {corner(column, row), corner(column + 1, row), corner(column, row + 1),
                       corner(column + 1, row + 1)};
        }
    }
}

}  // namespace engine
