#include "engine/scene/Transition.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

using Canvas = TransitionCanvas;
constexpr Canvas::Side kOld = Canvas::kOld, kNew = Canvas::kNew;

Transform moved(const Canvas& canvas, Vec2 windows) {
    const Size size = canvas.getSize();
    return {1, 0, 0, 1, windows.x * size.width, windows.y * size.height};
}

// Scaled and turned about a point, which is given as a share of the window.
Transform scaledAbout(const Canvas& canvas, Vec2 share, float x, float y, float radians = 0) {
    const Vec2 point(share.x * canvas.getSize().width, share.y * canvas.getSize().height);
    const float c = std::cos(radians), s = std::sin(radians);
    const Transform turned{c * x, s * x, -s * y, c * y, point.x, point.y};
    return turned * Transform{1, 0, 0, 1, -point.x, -point.y};
}

constexpr Vec2 kCentre(0.5f, 0.5f);

uint8_t toByte(float share) {
    return uint8_t(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f);
}

// --- the effects. `t` runs from 0 to 1; what `way` means, each says itself.

// The colour lies over the old scene more and more, then over the new one less and less.
// x: 0 black, 1 white.
void fade(Canvas& canvas, float t, Vec2 way) {
    canvas.scene(t < 0.5f ? kOld : kNew);
    const uint8_t shade = toByte(way.x);
    canvas.cover({shade, shade, shade, toByte(1 - std::abs(2 * t - 1))});
}

void crossFade(Canvas& canvas, float t, Vec2) {
    canvas.sheet(kOld);
    const uint8_t share = toByte(t);
    canvas.sheet(kNew, {}, {share, share, share, share});
}

// Both shrink to half their size, hop by one window, and the new one grows.
void jumpAndZoom(Canvas& canvas, float t, Vec2) {
    const float way = std::clamp(2 * t - 0.5f, 0.0f, 1.0f);
    const float scale = 1 - 0.5f * std::min({1.0f, 4 * t, 4 * (1 - t)});
    const float height = 0.2f * std::abs(std::sin(2 * kPi * way));
    const Transform scaled = scaledAbout(canvas, kCentre, scale, scale);
    canvas.sheet(kOld, moved(canvas, {-way, height}) * scaled);
    canvas.sheet(kNew, moved(canvas, {1 - way, height}) * scaled);
}

// Like the hand of a clock. x: 1 clockwise, -1 counter-clockwise.
void radialWipe(Canvas& canvas, float t, Vec2 way) {
    canvas.sheet(kNew);
    canvas.sector(kOld, way.x * t * 2 * kPi, way.x * 2 * kPi);
}

// A straight edge moves along `way`.
void wipe(Canvas& canvas, float t, Vec2 way) {
    const Size size = canvas.getSize();
    const Vec2 edge(way.x * t * size.width, way.y * t * size.height);
    canvas.sheet(kNew);
    canvas.piece(kOld, {edge.x, edge.y, size.width - edge.x, size.height - edge.y});
}

void growFromCentre(Canvas& canvas, Canvas::Side inner, float share) {
    const Size size = canvas.getSize();
    canvas.sheet(inner == kOld ? kNew : kOld);
    canvas.piece(inner, {size.width * (1 - share) / 2, size.height * (1 - share) / 2,
                         size.width * share, size.height * share});
}

void wipeOutwards(Canvas& canvas, float t, Vec2) {
    growFromCentre(canvas, kNew, t);
}

void wipeInwards(Canvas& canvas, float t, Vec2) {
    growFromCentre(canvas, kOld, 1 - t);
}

// A page that is folded over at a line, `flat` of it still lying. Its back is grey.
void page(Canvas& canvas, Canvas::Side side, float flat) {
    const Size size = canvas.getSize();
    const float fold = flat * size.width;
    canvas.sheet(side == kOld ? kNew : kOld);
    canvas.piece(side, {0, 0, fold, size.height});
    canvas.piece(side, {fold, 0, size.width - fold, size.height}, {-1, 0, 0, 1, 2 * fold, 0},
                 {160, 160, 160, 255});
}

void turnPage(Canvas& canvas, float t, Vec2) {
    page(canvas, kOld, 1 - t);
}

void turnPageBack(Canvas& canvas, float t, Vec2) {
    page(canvas, kNew, t);
}

constexpr int kColumns = 12, kRows = 20;

template <class Function>
void forEachTile(const Canvas& canvas, Function function) {
    const float width = canvas.getSize().width / kColumns, height = canvas.getSize().height / kRows;
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column) {
            function(uint32_t(row * kColumns + column),
                     Rect(float(column) * width, float(row) * height, width, height));
        }
    }
}

// Tiles of the old scene shrink away one after the other, along `way`; whole rows when that
// points straight up or down.
void shrinkTiles(Canvas& canvas, float t, Vec2 way) {
    constexpr float kTimeOfOne = 0.25f;
    canvas.sheet(kNew);
    const Size size = canvas.getSize();
    const float length = std::abs(way.x) + std::abs(way.y);
    forEachTile(canvas, [&](uint32_t, const Rect& tile) {
        const Vec2 share(tile.midX() / size.width, tile.midY() / size.height);
        const float turn = 0.5f + (share - kCentre).dot(way) / length;
        const float gone = (t * (1 + kTimeOfOne) - turn) / kTimeOfOne;
        const float left = 1 - std::clamp(gone, 0.0f, 1.0f);
        canvas.piece(kOld, tile, scaledAbout(canvas, share, way.x != 0 ? left : 1, left));
    });
}

void turnTilesOff(Canvas& canvas, float t, Vec2) {
    canvas.sheet(kNew);
    forEachTile(canvas, [&](uint32_t number, const Rect& tile) {
        // The same in every frame, and without a pattern that the eye finds.
        const uint32_t mixed = (number + 1) * 2654435761u;
        const float turn = float((mixed ^ mixed >> 15) % 1024) / 1024;
        if (turn >= t) canvas.piece(kOld, tile);
    });
}

// Strips of the old scene move apart by turns along `way` and against it.
void split(Canvas& canvas, float t, Vec2 way) {
    constexpr int kStrips = 3;
    const Size size = canvas.getSize();
    canvas.sheet(kNew);
    for (int i = 0; i < kStrips; ++i) {
        const float from = float(i) / kStrips, part = 1.0f / kStrips;
        const Rect strip = way.x != 0 ? Rect(0, from * size.height, size.width, part * size.height)
                                      : Rect(from * size.width, 0, part * size.width, size.height);
        canvas.piece(kOld, strip, moved(canvas, way * (i % 2 == 0 ? t : -t)));
    }
}

void turnOver(Canvas& canvas, float t, Vec2 axis, float scale) {
    // The new scene is on the back.
    const bool front = t < 0.5f;
    canvas.turnedSheet(front ? kOld : kNew, axis, (front ? t : t - 1) * kPi, scale);
}

// The window turns about the axis `way`.
void flip(Canvas& canvas, float t, Vec2 way) {
    turnOver(canvas, t, way, 1);
}

void zoomingFlip(Canvas& canvas, float t, Vec2 way) {
    turnOver(canvas, t, way, 1 - 0.5f * std::sin(kPi * t));
}

void shrinkAndGrow(Canvas& canvas, float t, Vec2) {
    canvas.sheet(kOld, scaledAbout(canvas, {2 / 3.0f, 0.5f}, 1 - t, 1 - t));
    canvas.sheet(kNew, scaledAbout(canvas, {1 / 3.0f, 0.5f}, t, t));
}

void rotateAndZoom(Canvas& canvas, float t, Vec2) {
    const float scale = std::abs(1 - 2 * t);
    canvas.sheet(t < 0.5f ? kOld : kNew,
                 scaledAbout(canvas, kCentre, scale, scale, 4 * kPi * (1 - scale)));
}

// The new scene comes from the side that `way` points to.
void moveIn(Canvas& canvas, float t, Vec2 way) {
    canvas.sheet(kOld);
    canvas.sheet(kNew, moved(canvas, way * (1 - t)));
}

void slideIn(Canvas& canvas, float t, Vec2 way) {
    canvas.sheet(kOld, moved(canvas, way * -t));
    canvas.sheet(kNew, moved(canvas, way * (1 - t)));
}

constexpr float kDiagonal = 0.70710678f;
constexpr Vec2 kLeft(-1, 0), kRight(1, 0), kUp(0, 1), kDown(0, -1);

// By number.
constexpr struct {
    void (*paint)(Canvas&, float t, Vec2 way);
    Vec2 way;
} kEffects[] = {
    {jumpAndZoom, {}},
    {radialWipe, {-1, 0}},
    {radialWipe, {1, 0}},
    {wipe, kRight},
    {wipe, kUp},
    {wipeOutwards, {}},
    {wipeInwards, {}},
    {crossFade, {}},
    {turnPage, {}},
    {turnPageBack, {}},
    {shrinkTiles, {1, 1}},
    {shrinkTiles, {-1, -1}},
    {shrinkTiles, kUp},
    {shrinkTiles, kDown},
    {turnTilesOff, {}},
    {split, kRight},
    {split, kUp},
    {fade, {0, 0}},
    {fade, {1, 0}},
    {flip, kUp},
    {flip, kDown},
    {flip, kRight},
    {flip, kLeft},
    {flip, {kDiagonal, kDiagonal}},
    {flip, {-kDiagonal, -kDiagonal}},
    {zoomingFlip, kUp},
    {zoomingFlip, kDown},
    {zoomingFlip, kRight},
    {zoomingFlip, kLeft},
    {zoomingFlip, {kDiagonal, kDiagonal}},
    {zoomingFlip, {-kDiagonal, -kDiagonal}},
    {shrinkAndGrow, {}},
    {rotateAndZoom, {}},
    {moveIn, kLeft},
    {moveIn, kRight},
    {moveIn, kUp},
    {moveIn, kDown},
    {slideIn, kLeft},
    {slideIn, kRight},
    {slideIn, kUp},
    {slideIn, kDown},
};
constexpr int kEffectCount = sizeof kEffects / sizeof *kEffects;
static_assert(kEffectCount == 41);

}  // namespace

Transition* Transition::create(int number, float seconds, Scene* incoming) {
    Director::get().getRenderer()->setDepthTest(number == 8 || number == 9);  // the page turns
    if (!incoming || number < 0 || number >= kEffectCount) return nullptr;
    return autoreleased(new Transition(number, seconds, incoming));
}

bool Transition::advance(float dt) {
    elapsed_ += dt;
    return elapsed_ + kTimeTolerance >= seconds_;
}

void Transition::show(Renderer* renderer, Scene* outgoing) {
    const float t = seconds_ > 0 ? float(std::min(elapsed_ / seconds_, 1.0)) : 1;
    canvas_.begin(renderer, outgoing, incoming_.get());
    kEffects[number_].paint(canvas_, t, kEffects[number_].way);
}

}  // namespace engine
