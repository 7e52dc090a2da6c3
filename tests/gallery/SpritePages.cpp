/*
 * Shows what a sprite can do with one picture: turn, flip, stretch and cut it, tint and fade it,
 * blend it with others, and wrap it beyond its edges. Each page function lays out a small table of
 * cases, adds a picture for each and then changes the sprite it gets back. The table at the end
 * names the pages.
 */
#include "engine/draw/Sprite.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// What can be done to one picture. The red corner is its top left.
void showShapes(Node& page) {
    // The lambdas capture nothing, which lets them be stored as plain function pointers. The first
    // changes nothing and serves for comparison.
    const struct {
        Vec2 position;
        void (*change)(Sprite&);
    } examples[] = {
        {{120, 740}, [](Sprite&) {}},
        {{360, 740}, [](Sprite& s) { s.setRotation(30); }},
        {{120, 620}, [](Sprite& s) { s.setFlippedX(true); }},
        {{360, 620}, [](Sprite& s) { s.setFlippedY(true); }},
        {{120, 500}, [](Sprite& s) { s.setScale(1.8f, 0.8f); }},
        {{360, 500}, [](Sprite& s) { s.setSkewX(30); }},
        {{120, 380},
         [](Sprite& s) {
             s.setRotation3D({60, 0, 0});
         }},
        {{360, 380}, [](Sprite& s) { s.setRotationSkewX(180); }},
        {{120, 260},
         [](Sprite& s) {
             s.setTextureRect({0, 0, 40, 60});
         }},
        {{360, 260},
         [](Sprite& s) {
             // The position stays (360, 260), but the picture's corner now lies there.
             s.setAnchorPoint({0, 0});
         }},
    };
    for (const auto& example : examples) {
        example.change(*addPicture(page, "mark.png", example.position));
    }
}

// The column picks the tint and the row the opacity, so each tint is seen at each strength.
void showColours(Node& page) {
    const Color3B colours[] = {{255, 255, 255}, {255, 120, 120}, {120, 255, 160}, {120, 170, 255}};
    for (int column = 0; column < 4; ++column) {
        for (int row = 0; row < 4; ++row) {
            Sprite* ship = addPicture(page, "ship.png", Vec2(75 + 110 * column, 700 - 170 * row));
            ship->setColor(colours[column]);
            // The opacities are 255, 185, 115 and 45. A fifth row would go below 0 and wrap round
            // in the cast.
            ship->setOpacity(uint8_t(255 - 70 * row));
        }
    }
}

// Above light that covers, below light that adds up.
void showBlending(Node& page) {
    const Color3B colours[] = {{255, 80, 60}, {80, 255, 100}, {70, 110, 255}};
    for (const BlendFunc blend : {BlendFunc::kPremultiplied, BlendFunc::kAdditive}) {
        const float y = blend == BlendFunc::kAdditive ? 240 : 600;
        for (int i = 0; i < 3; ++i) {
            // Turns of 0, 120 and 240 degrees put three glows on a circle of radius 70, near
            // enough to overlap in the middle, where the blending shows.
            const Vec2 offset = Vec2(0, 70).rotated(float(i) * 2 * kPi / 3);
            Sprite* glow = addPicture(page, "glow.png", Vec2(240, y) + offset);
            glow->setScale(2.4f);
            glow->setColor(colours[i]);
            glow->setBlendFunc(blend);
        }
    }
}

// A rectangle larger than the picture, in the four ways to go on.
void showWrapping(Node& page) {
    const Wrap ways[] = {Wrap::Clamp, Wrap::Repeat, Wrap::MirroredRepeat, Wrap::ClampToBorder};
    for (int i = 0; i < 4; ++i) {
        Sprite* sprite = addPicture(page, "tile.png", {240, 740 - 200.0f * float(i)});
        // Both directions wrap alike. The colour is passed for each way but matters for the border
        // alone.
        sprite->setTextureWrap(ways[i], ways[i], {255, 211, 107, 255});
        // The rectangle starts 30 and 40 before the picture's corner, so the wrapping shows on the
        // near sides as well as on the far ones.
        sprite->setTextureRect({-30, -40, 300, 160});
    }
}

const Pages pages{{"sprite-shapes", 1, showShapes},
                  {"sprite-colours", 1, showColours},
                  {"sprite-blending", 1, showBlending},
                  {"sprite-wrapping", 1, showWrapping}};

}  // namespace

}  // namespace gallery
