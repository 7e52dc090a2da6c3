#include "engine/draw/Clip.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/draw/Renderer.h"

namespace engine {

namespace {

// What the GL tests while it draws. Every shape has a bit of the stencil to itself; those past the
// eighth, which no stencil has, cut nothing.
struct Clip {
    bool hasRect = false;
    int left = 0, bottom = 0, right = 0, top = 0;  // pixels
    GLuint mustBeSet = 0;                          // the bits of the finished shapes
    GLuint shape = 0;                              // the bit of the shape that is being drawn
    bool shapeSetsBit = true;

    void apply() const {
        hasRect ? glEnable(GL_SCISSOR_TEST) : glDisable(GL_SCISSOR_TEST);
        glScissor(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));

        const bool usesStencil = mustBeSet || shape;
        usesStencil ? glEnable(GL_STENCIL_TEST) : glDisable(GL_STENCIL_TEST);
        glStencilFunc(GL_EQUAL, GLint(mustBeSet | (shapeSetsBit ? shape : 0)), mustBeSet);
        glStencilOp(GL_KEEP, GL_KEEP, shape ? GL_REPLACE : GL_KEEP);
        // Clearing goes by this mask too.
        glStencilMask(usesStencil ? shape : ~0u);
        const GLboolean seen = !shape;
        glColorMask(seen, seen, seen, seen);
    }
};

// Those in force at this point of the drawing, the innermost last. Their steps come in pairs, so
// only the first one, which cuts nothing, is left whenever a picture is done.
std::vector<Clip>& clips() {
    static auto* stack = new std::vector<Clip>(1);
    return *stack;
}

void push(const Clip& clip) {
    clips().push_back(clip);
    clip.apply();
}

void pop() {
    clips().pop_back();
    clips().back().apply();
}

void pushRect(const Renderer::Target& target, const Rect& world) {
    const float scaleX = target.viewport.size.width / target.world.size.width;
    const float scaleY = target.viewport.size.height / target.world.size.height;
    const auto toX = [&](float x) {
        return int(std::lround(target.viewport.minX() + (x - target.world.minX()) * scaleX));
    };
    const auto toY = [&](float y) {
        return int(std::lround(target.viewport.minY() + (y - target.world.minY()) * scaleY));
    };
    Clip clip = clips().back();
    const bool inside = std::exchange(clip.hasRect, true);
    clip.left = inside ? std::max(clip.left, toX(world.minX())) : toX(world.minX());
    clip.bottom = inside ? std::max(clip.bottom, toY(world.minY())) : toY(world.minY());
    clip.right = inside ? std::min(clip.right, toX(world.maxX())) : toX(world.maxX());
    clip.top = inside ? std::min(clip.top, toY(world.maxY())) : toY(world.maxY());
    push(clip);
}

// From here on shapes are drawn into a fresh bit instead of the picture.
void beginShape(ClipSide side) {
    Clip clip = clips().back();
    const GLuint used = clip.mustBeSet | clip.shape;
    clip.shape = ~used & (used + 1);
    clip.shapeSetsBit = side == ClipSide::Inside;
    push(clip);
    glClearStencil(clip.shapeSetsBit ? 0 : ~0);
    glClear(GL_STENCIL_BUFFER_BIT);
    glClearStencil(0);
}

void endShape() {
    Clip clip = clips()[clips().size() - 2];
    clip.mustBeSet |= clips().back().shape;
    clips().back() = clip;
    clip.apply();
}

bool staysUpright(const Transform& transform) {
    constexpr float kRounding = 0.0001f;
    return std::abs(transform.b) < kRounding && std::abs(transform.c) < kRounding;
}

}  // namespace

void clipToRect(Renderer* renderer, float globalZ, const Transform& transform, Rect rect,
                const std::function<void()>& drawContent) {
    rect.size = {std::max(rect.size.width, 0.0f), std::max(rect.size.height, 0.0f)};
    if (!staysUpright(transform)) {
        const auto drawShape = [&] {
            Quad quad;
            quad.bottomLeft.x = quad.topLeft.x = rect.minX();
            quad.bottomRight.x = quad.topRight.x = rect.maxX();
            quad.bottomLeft.y = quad.bottomRight.y = rect.minY();
            quad.topLeft.y = quad.topRight.y = rect.maxY();
            renderer->addQuads(globalZ, {}, &quad, 1, transform);
        };
        return clipToShape(renderer, globalZ, ClipSide::Inside, drawShape, drawContent);
    }
    const Rect world = transform.apply(rect);
    renderer->addCustom(globalZ, [=] { pushRect(renderer->getTarget(), world); });
    drawContent();
    renderer->addCustom(globalZ, pop);
}

void clipToShape(Renderer* renderer, float globalZ, ClipSide side,
                 const std::function<void()>& drawShape, const std::function<void()>& drawContent) {
    renderer->addCustom(globalZ, [=] { beginShape(side); });
    drawShape();
    renderer->addCustom(globalZ, endShape);
    drawContent();
    renderer->addCustom(globalZ, pop);
}

}  // namespace engine
