/*
 * Draws a part of a sprite by building a polygon in the sprite's space and filling it with the
 * sprite's own material. The timer holds the sprite without making it a child, so it sets the
 * parent and hands on opacity and colour itself. On each drawing, draw turns the percentage into a
 * share, gets the corners from getBar or getSector, and sends them as a fan of triangles.
 */
#include "engine/draw/ProgressTimer.h"

namespace engine {

ProgressTimer* ProgressTimer::create(Sprite* sprite) {
    auto* timer = autoreleased(new ProgressTimer);
    timer->setSprite(sprite);
    return timer;
}

ProgressTimer::ProgressTimer() {
    setAnchorPoint({0.5f, 0.5f});
}

ProgressTimer::~ProgressTimer() {
    // Others may still hold the sprite, whose parent would then point to a deleted timer.
    if (sprite_) sprite_->setParent(nullptr);
}

void ProgressTimer::setSprite(Sprite* sprite) {
    if (sprite_) sprite_->setParent(nullptr);
    sprite_ = sprite;
    if (!sprite) return;
    // It is no child, because it is never drawn whole.
    sprite->setParent(this);
    // The size is taken over only here, and has to be set before the sprite is placed in its
    // middle.
    setContentSize(sprite->getContentSize());
    sprite->setPosition(getContentSize().middle());
    sprite->updateDisplayedOpacity(getDisplayedOpacity());
    sprite->updateDisplayedColor(getDisplayedColor());
}

void ProgressTimer::updateDisplayedOpacity(uint8_t parentOpacity) {
    // Has to come first, because the sprite gets the value worked out here.
    Node::updateDisplayedOpacity(parentOpacity);
    if (sprite_) sprite_->updateDisplayedOpacity(getDisplayedOpacity());
}

void ProgressTimer::updateDisplayedColor(Color3B parentColor) {
    Node::updateDisplayedColor(parentColor);
    if (sprite_) sprite_->updateDisplayedColor(getDisplayedColor());
}

std::vector<Vec2> ProgressTimer::getBar(const Rect& picture, float share) const {
    // With a rate of (1, 0), a share of 0.25 leaves 50 of a width of 200 and the full height. A
    // midpoint of 0 puts these 50 at the left edge, and one of 0.5 puts 75 free on either side.
    const Vec2 size(picture.size.width * (1 - barChangeRate_.x * (1 - share)),
                    picture.size.height * (1 - barChangeRate_.y * (1 - share)));
    const float left = picture.minX() + midpoint_.x * (picture.size.width - size.x);
    const float bottom = picture.minY() + midpoint_.y * (picture.size.height - size.y);
    return {{left, bottom},
            {left + size.x, bottom},
            {left + size.x, bottom + size.y},
            {left, bottom + size.y}};
}

std::vector<Vec2> ProgressTimer::getSector(const Rect& picture, float share) const {
    const float x = picture.size.width / 2, y = picture.size.height / 2;
    // Angles run clockwise from the top, hence x before y.
    const float corner = std::atan2(x, y);  // how far the upper right corner lies from the top
    const struct {
        float angle;
        Vec2 place;
    } corners[] = {{corner, {x, y}},
                   {kPi - corner, {x, -y}},
                   {kPi + corner, {-x, -y}},
                   {2 * kPi - corner, {-x, y}}};

    const float end = share * 2 * kPi;
    // The centre, round which the fan turns, and the middle of the upper edge.
    std::vector<Vec2> sector = {{0, 0}, {0, y}};
    for (const auto& passed : corners) {
        if (passed.angle < end) sector.push_back(passed.place);
    }
    // Where the ray at the end angle leaves the picture.
    const Vec2 ray(std::sin(end), std::cos(end));
    // The nearer edge ends the ray. At half of a square the ray points straight down, two corners
    // are passed, and the sector has five points.
    sector.push_back(ray * std::min(x / std::abs(ray.x), y / std::abs(ray.y)));

    const Vec2 center(picture.midX(), picture.midY());
    for (Vec2& point : sector) point = center + Vec2(reverse_ ? -point.x : point.x, point.y);
    return sector;
}

void ProgressTimer::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    // What is no number compares as not above 0.
    if (!sprite_ || !(percentage_ > 0)) return;
    const float share = std::min(percentage_ / 100, 1.0f);
    const Rect& picture = sprite_->getPictureRect();
    // An empty picture would bring 0 / 0 into the sector.
    if (picture.size.width <= 0 || picture.size.height <= 0) return;

    std::vector<Vertex> vertices;
    for (Vec2 corner : type_ == Type::Bar ? getBar(picture, share) : getSector(picture, share)) {
        // Place and picture point are the same, so the picture is cut and not stretched.
        vertices.push_back(sprite_->getVertex(corner, corner));
    }
    // Enough for the longest sector: centre, top, four corners and the end make 7 points, or 5
    // triangles. A bar uses the first 6 numbers.
    constexpr uint16_t kFan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6};
    renderer->addTriangles(getEffectiveGlobalZOrder(), sprite_->getMaterial(), vertices.data(),
                           int(vertices.size()), kFan, (int(vertices.size()) - 2) * 3,
                           transform * sprite_->getNodeToParentTransform());
}

}  // namespace engine
