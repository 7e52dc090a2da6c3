#pragma once

#include <vector>

#include "engine/draw/Sprite.h"

namespace engine {

// Shows a share of a sprite: a sector that grows clockwise from the top, or a bar.
class ProgressTimer : public Node {
public:
    enum class Type { Radial, Bar };

    // An empty sprite will do for a timer that only counts.
    static ProgressTimer* create(Sprite* sprite);
    ~ProgressTimer() override;

    void setSprite(Sprite* sprite);
    Sprite* getSprite() const { return sprite_.get(); }
    void setType(Type type) { type_ = type; }

    // Kept as it is given; what is shown lies between 0 and 100.
    void setPercentage(float percentage) { percentage_ = percentage; }
    float getPercentage() const { return percentage_; }

    // Sectors: counter-clockwise.
    void setReverseDirection(bool reverse) { reverse_ = reverse; }
    // Bars: the point that they grow from, and how much of each direction takes part; both in
    // shares of the picture. (0, 0) and (1, 0) give a bar that grows from the left to the right.
    void setMidpoint(Vec2 midpoint) { midpoint_ = midpoint; }
    void setBarChangeRate(Vec2 rate) { barChangeRate_ = rate; }

    void updateDisplayedOpacity(uint8_t parentOpacity) override;
    void updateDisplayedColor(Color3B parentColor) override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    ProgressTimer();
    // Corners in the sprite's space, to be filled as a fan round the first one.
    std::vector<Vec2> getSector(const Rect& picture, float share) const;
    std::vector<Vec2> getBar(const Rect& picture, float share) const;

    RefPtr<Sprite> sprite_;
    Type type_ = Type::Radial;
    float percentage_ = 0;
    bool reverse_ = false;
    Vec2 midpoint_ = {0.5f, 0.5f};
    Vec2 barChangeRate_ = {1, 1};
};

}  // namespace engine
