#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/Texture.h"

namespace engine {

struct Vertex {
    float x = 0, y = 0, z = 0;
    Color4B color;
    float u = 0, v = 0;
};
static_assert(sizeof(Vertex) == 24, "particle code and shaders rely on this layout");

// Corners in the order bottom left, bottom right, top left, top right.
struct Quad {
    Vertex bottomLeft, bottomRight, topLeft, topRight;
};

// What vertices are drawn with. Null for the program state means the default program, and null
// for the texture plain colour.
struct Material {
    Texture* texture = nullptr;
    GLProgramState* programState = nullptr;
    BlendFunc blend;

    bool operator==(const Material& o) const {
        return texture == o.texture && programState == o.programState && blend == o.blend;
    }
};

// Collects what the nodes draw, in world space, and draws it sorted by global z, then in the
// order of the calls. Neighbours with the same material become one draw call.
//
// Without a GL context everything may be called, and nothing is drawn.
class Renderer : private GLResource {
public:
    Renderer();
    ~Renderer();

    // --- while nodes are visited

    // Room for `count` quads, to be filled in world space before the next call.
    Quad* addQuads(float globalZ, const Material& material, int count);
    // Quads in a node's space. Copied, so they need not live on.
    void addQuads(float globalZ, const Material& material, const Quad* quads, int count,
                  const Transform& transform);
    // Indices count from 0 for the first vertex.
    void addTriangles(float globalZ, const Material& material, const Vertex* vertices,
                      int vertexCount, const uint16_t* indices, int indexCount,
                      const Transform& transform);
    // A function that calls the GL itself. When it starts no buffer is bound, blending is on and
    // the attributes of `Vertex` are enabled; afterwards nothing is assumed about programs,
    // blending, textures, buffers and attributes.
    void addCustom(float globalZ, std::function<void()> function);

    // Puts this program state in place of whatever the nodes ask for, until null is set. Gives the
    // one before.
    GLProgramState* setProgramStateForAll(GLProgramState* state) {
        return std::exchange(stateForAll_, state);
    }

    // Whether a rectangle in world space can be seen at all.
    bool isVisible(const Rect& worldRect) const { return worldRect.intersects(visible_); }

    // --- around a picture

    // A target is the window or a texture.
    struct Target {
        unsigned framebuffer = 0;
        Rect viewport;  // pixels, from the lower left
        Rect world;     // what of the world it shows
    };
    // From `begin` on the target is bound. `end` draws what came since and goes back to the target
    // before, so that one picture can be made while another is still being collected.
    void begin(const Target& target);
    void end();
    const Target& getTarget() const;
    // The whole target, borders included.
    void clear(Color4F color);
    // Whether the window is drawn at all; textures always are. Off for frames that nobody sees.
    void setWindowDrawn(bool drawn) { windowDrawn_ = drawn; }
    // Off by default. Everything lies at the same depth, and what is drawn later still wins.
    void setDepthTest(bool on) { depthTest_ = on; }

    // Of the last finished picture of the window.
    int getDrawCalls() const { return drawCalls_; }

private:
    struct Batch;
    struct Layer;
    struct Picture;

    void forgetNames() override;
    void makeAgain() override;

    Layer& layer(float globalZ);
    Material choose(Material material) const;
    void useTarget();
    void draw(const Layer& layer);
    void drawTriangles(const Batch& batch);
    void resetState();
    void bindVertices(size_t firstVertex);
    void useDefaults();

    std::vector<std::unique_ptr<Picture>> pictures_;  // the first `depth_` are under way
    size_t depth_ = 0;
    Layer* lastLayer_ = nullptr;
    float projection_[16] = {};
    Rect visible_;
    GLProgramState* stateForAll_ = nullptr;
    bool depthTest_ = false;
    bool windowDrawn_ = true;
    int drawCalls_ = 0;
    unsigned vertexBuffer_ = 0;
    unsigned indexBuffer_ = 0;
    RefPtr<Texture> white_;
    RefPtr<GLProgramState> defaultState_;
};

// What is in the bound framebuffer, turned upright.
Image readPixels(int width, int height);

}  // namespace engine
