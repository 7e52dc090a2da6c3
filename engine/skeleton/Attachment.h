#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/draw/Texture.h"

namespace engine::skeleton {

// How far one bone moves a vertex.
struct Influence {
    int bone = 0;
    Vec2 point;  // in the bone's space
    float weight = 0;
};

// What can hang in a slot: a picture to be seen, or a shape that is used in another way.
struct Attachment {
    enum class Type { Picture, BoundingBox, Path, Clipping, Point };

    Type type = Type::Picture;
    std::string name;

    // The shape, in the space of the slot's bone.
    std::vector<Vec2> vertices;
    // Instead of the above when several bones move it: how many influences each vertex has, and all
    // of them in a row.
    std::vector<int> influenceCounts;
    std::vector<Influence> influences;
    // Where the skeleton keeps what animations add to the shape; -1 when none does. One that was
    // made after another may move as that one does.
    int deform = -1;
    const Attachment* movesLike = nullptr;

    // Pictures. Without a texture there is nothing to see.
    RefPtr<Texture> texture;
    std::vector<Vec2> texturePoints;  // one for each vertex, from 0 to 1
    std::vector<uint16_t> triangles;
    Color4F color;

    // Paths: curves that follow each other. Every point comes between its two handles.
    bool closed = false;
    bool constantSpeed = true;
    std::vector<float> lengths;  // up to the end of each curve, in the setup pose

    // Clipping: the last slot that is clipped, or -1 for all that follow.
    int lastSlot = -1;

    // Points: degrees.
    float rotation = 0;

    bool isWeighted() const { return !influences.empty(); }
    // What an animation can move: each vertex, or each influence.
    size_t countMovable() const { return isWeighted() ? influences.size() : vertices.size(); }
};

}  // namespace engine::skeleton
