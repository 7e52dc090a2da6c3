#pragma once

#include <functional>
#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"

namespace engine {

class Node;

// A texture that nodes are drawn into, at any time, also outside a frame. It has a stencil of its
// own, so clips work in it.
//
// The GL fills its pictures from below. A sprite of this texture therefore stands on its head; a
// rotation skew X of 180 degrees turns it upright.
class RenderTexture : public Ref, private GLResource {
public:
    // Shows the world from its origin on, one pixel for each design unit.
    static RenderTexture* create(int width, int height);

    void clear(Color4F color = {0, 0, 0, 0});
    // Draws the node with its tree over what is there; done when this returns. A picture that is
    // drawn into itself is undefined.
    void draw(Node* node);

    Texture* getTexture() const { return texture_.get(); }
    // Upright.
    Image readPicture();
    // Writes an upright PNG into the player's folder.
    bool savePng(const std::string& name);

private:
    RenderTexture(int width, int height);
    ~RenderTexture() override;
    void forgetNames() override { framebuffer_ = stencil_ = 0; }
    void makeAgain() override {}  // comes with the next drawing

    void makeTarget();
    // Runs the function with this as the renderer's target; not at all without a GL.
    void use(const std::function<void(Renderer&)>& function);

    RefPtr<Texture> texture_;
    unsigned framebuffer_ = 0;
    unsigned stencil_ = 0;
};

}  // namespace engine
