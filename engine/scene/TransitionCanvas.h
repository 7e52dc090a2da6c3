#pragma once

#include "engine/draw/RenderTexture.h"
#include "engine/scene/Scene.h"

namespace engine {

// What the effects of transitions are painted with, anew in every frame: the pictures of both
// scenes, as sheets of the window's size that can be moved, cut and turned. Places are in world
// coordinates; what comes later lies on top.
class TransitionCanvas {
public:
    enum Side { kOld, kNew };

    // Takes the scenes for one frame.
    void begin(Renderer* renderer, Scene* oldScene, Scene* newScene);

    Size getSize() const { return size_; }

    // The scene itself, without the way over a picture.
    void scene(Side side);
    void cover(Color4B color);

    void sheet(Side side, const Transform& place = {}, Color4B tint = {});
    void piece(Side side, const Rect& part, const Transform& place = {}, Color4B tint = {});
    // The part of the sheet between two directions from its centre, in radians clockwise from the
    // top.
    void sector(Side side, float from, float to);
    // Turned in space about an axis through its centre, and seen with perspective.
    void turnedSheet(Side side, Vec2 axis, float radians, float scale = 1);

private:
    Vertex vertex(Vec2 onSheet, Vec2 place, Color4B tint = {}) const;
    Material picture(Side side);

    Renderer* renderer_ = nullptr;
    Size size_;
    Scene* scenes_[2] = {};
    RefPtr<RenderTexture> pictures_[2];
    bool painted_[2] = {};  // in this frame
};

}  // namespace engine
