#pragma once

#include <string>

#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/TextureWrap.h"
#include "engine/scene/Node.h"

namespace engine {

class SpriteBatchNode;

// A picture, or a part of one. Its anchor is its centre.
class Sprite : public Node {
public:
    // An empty one.
    static Sprite* create();
    // Null when the file, the texture or the frame is missing.
    static Sprite* create(const std::string& file);
    static Sprite* createWithTexture(Texture* texture);
    static Sprite* createWithTexture(Texture* texture, const Rect& rect, bool rotated = false);
    static Sprite* createWithSpriteFrameName(const std::string& name);

    Sprite();

    // A sprite can be set up again at any time, and is then unflipped.
    bool init() override;
    bool initWithFile(const std::string& file);
    bool initWithTexture(Texture* texture);
    bool initWithTexture(Texture* texture, const Rect& rect, bool rotated = false);
    bool initWithSpriteFrame(SpriteFrame* frame);
    bool initWithSpriteFrameName(const std::string& name);

    // The whole texture, until a rectangle is set. Blending goes back to the texture's default;
    // the program state stays.
    virtual void setTexture(Texture* texture);
    Texture* getTexture() const { return texture_.get(); }
    // In the picture, from its upper left corner. `untrimmedSize` becomes the content size.
    virtual void setTextureRect(const Rect& rect, bool rotated, Size untrimmedSize);
    void setTextureRect(const Rect& rect) { setTextureRect(rect, false, rect.size); }
    const Rect& getTextureRect() const { return rect_; }
    Size getUntrimmedSize() const { return untrimmedSize_; }
    bool isTextureRectRotated() const { return rotated_; }
    virtual void setSpriteFrame(SpriteFrame* frame);
    // As a running picture animation shows it: blending stays as it is.
    void showFrame(SpriteFrame* frame);

    void setFlippedX(bool flipped);
    void setFlippedY(bool flipped);
    bool isFlippedX() const { return flippedX_; }
    bool isFlippedY() const { return flippedY_; }

    void setBlendFunc(BlendFunc blend) { blend_ = blend; }
    BlendFunc getBlendFunc() const { return blend_; }
    // On for premultiplied textures.
    void setOpacityModifyRGB(bool modify) override { opacityModifiesColor_ = modify; }
    bool isOpacityModifyRGB() const override { return opacityModifiesColor_; }

    // How the picture goes on when the rectangle is larger than the texture. A program state that
    // somebody sets comes before it.
    void setTextureWrap(Wrap horizontal, Wrap vertical, Color4B border = {0, 0, 0, 0});

    // Sprites belong to no batch anyway, because the renderer joins neighbours by itself.
    void setBatchNode(SpriteBatchNode*) {}

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

    // --- for nodes that draw the picture in parts

    // Where the picture lies in the untrimmed one.
    const Rect& getPictureRect() const { return place_; }
    // A vertex in the node's colour that shows, at `place`, the given point of the untrimmed
    // picture.
    Vertex getVertex(Vec2 place, Vec2 picturePoint) const;
    Material getMaterial() const;

private:
    void layOut();
    Color4B getTint() const;
    void reset();
    void replaceTexture(Texture* texture);

    RefPtr<Texture> texture_;
    Rect rect_;
    Size untrimmedSize_;
    Vec2 offset_;  // of a trimmed frame's centre
    RefPtr<GLProgramState> wrapState_;
    BlendFunc blend_;
    bool rotated_ = false;
    bool flippedX_ = false;
    bool flippedY_ = false;
    bool opacityModifiesColor_ = true;

    // Made from the above: the picture's place in the node's space, and what each corner shows.
    Rect place_;
    Vec2 corners_[4];  // in the order of a quad
};

}  // namespace engine
