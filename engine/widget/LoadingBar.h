#pragma once

#include "engine/draw/NineSliceSprite.h"
#include "engine/widget/Widget.h"

namespace engine {

// A picture that shows how far something has come: it grows from one edge to its full size.
//
// A plain bar uncovers its picture; a nine-slice bar is stretched. The bar is as large as its
// picture until it gets a size.
class LoadingBar : public Widget {
public:
    // The edge that the bar grows from.
    enum class Direction { Left = 0, Right = 1 };

    static LoadingBar* create();
    static LoadingBar* create(const std::string& picture, float percent = 0);
    static LoadingBar* create(const std::string& picture, TextureKind kind, float percent = 0);

    LoadingBar();

    // A missing picture leaves the bar empty.
    void loadTexture(const std::string& picture, TextureKind kind = TextureKind::File);
    void loadTexture(SpriteFrame* picture);
    void setDirection(Direction direction);
    // Kept as it is given; what is shown lies between 0 and 100.
    void setPercent(float percent);
    float getPercent() const { return percent_; }

    void setScale9Enabled(bool enabled);
    bool isScale9Enabled() const { return bool(scale9_); }
    // The middle's place in the picture, from its upper left corner.
    void setCapInsets(const Rect& middle);
    void setContentSize(Size size) override;

    // Another bar of the same class, with the same picture and looks, without a parent.
    LoadingBar* clone();

protected:
    // How a bar grows: the point of it that stays, in shares of its size.
    struct Growth {
        Vec2 from;
        bool upright;  // in height, not in width
        bool flippedX, flippedY;
    };
    void setGrowth(const Growth& growth);

    // The steps of the layout, each of which calls the next ones.
    virtual void setupTexture();                     // the picture has changed
    virtual void adaptRenderers();                   // the size or the direction has changed
    virtual void handleSpriteFlip();                 // a nine-slice bar is never flipped
    virtual void barRendererScaleChangedWithSize();  // the full bar fills the size
    virtual void updateProgressBar();                // the percentage has changed
    virtual void setScale9Scale();                   // the same for a nine-slice bar
    virtual LoadingBar* createCloneInstance();
    virtual void copySpecialProperties(LoadingBar* model);

    // What shows the picture; a nine-slice sprite when that is switched on.
    Sprite* getBarRenderer() const;
    Size getPictureSize() const;
    float getShownShare() const;  // 0 to 1

private:
    // The upper left part of the picture.
    void uncover(Size part);

    RefPtr<Sprite> plain_;
    RefPtr<NineSliceSprite> scale9_;
    RefPtr<SpriteFrame> picture_;
    Growth growth_;
    Rect capInsets_;
    float percent_ = 0;
    bool hasOwnSize_ = false;
};

}  // namespace engine
