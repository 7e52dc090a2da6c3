#pragma once

#include "engine/widget/Widget.h"

namespace engine {

class LoadingBar;
class Sprite;

// A ball that the player moves along a bar. The slider is as large as the bar's picture, also when
// that is hidden; the part up to the ball shows the progress picture.
class Slider : public Widget {
public:
    static Slider* create();
    Slider();
    ~Slider() override;

    void loadBarTexture(const std::string& picture, TextureKind kind = TextureKind::File);
    void loadProgressBarTexture(const std::string& picture, TextureKind kind = TextureKind::File);
    // The normal picture stands for one that is missing.
    void loadSlidBallTextures(const std::string& normal, const std::string& pressed = "",
                              const std::string& disabled = "",
                              TextureKind kind = TextureKind::File);

    // Between 0 and the maximum, which is 100 by default.
    void setPercent(float percent);
    float getPercent() const { return percent_; }
    void setMaxPercent(float maximum);

    // To tint or hide it.
    Sprite* getBarRenderer() const { return bar_.get(); }

    void setEnabled(bool enabled) override;
    bool containsPoint(Vec2 worldPoint) const override;

protected:
    void setPressed(bool pressed) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;

private:
    void layOut();
    void showBall();
    void follow(const Touch* touch);

    RefPtr<Sprite> bar_;
    RefPtr<LoadingBar> progress_;
    RefPtr<Sprite> ball_;
    RefPtr<SpriteFrame> normalBall_, pressedBall_, disabledBall_;
    float percent_ = 0;
    float maximum_ = 100;
};

}  // namespace engine
