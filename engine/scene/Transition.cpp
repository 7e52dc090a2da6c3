#include "engine/scene/Transition.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

// The whole of what is shown, under an even colour.
void cover(Renderer* renderer, Color3B color, float opacity) {
    const auto channel = [=](uint8_t value) { return uint8_t(value * opacity + 0.5f); };
    const Color4B premultiplied(channel(color.r), channel(color.g), channel(color.b), channel(255));
    const Rect& world = renderer->getTarget().world;
    Quad* quad = renderer->addQuads(0, {}, 1);
    const auto corner = [=](float x, float y) { return Vertex{x, y, 0, premultiplied, 0, 0}; };
    *quad = {corner(world.minX(), world.minY()), corner(world.maxX(), world.minY()),
             corner(world.minX(), world.maxY()), corner(world.maxX(), world.maxY())};
}

// Whatever is drawn later comes on top, also of nodes with a high global z.
void finishScene(Renderer* renderer, Scene* scene) {
    renderer->begin(Renderer::Target(renderer->getTarget()));
    scene->visit(renderer, {}, 0);
    renderer->end();
}

}  // namespace

Transition* Transition::create(int number, float seconds, Scene* incoming) {
    if (!incoming || number < 0 || number > 40) return nullptr;
    return autoreleased(new Transition(number, seconds, incoming));
}

bool Transition::advance(float dt) {
    elapsed_ += dt;
    return elapsed_ + kTimeTolerance >= seconds_;
}

void Transition::show(Renderer* renderer, Scene* outgoing) const {
    const float t = seconds_ > 0 ? float(std::min(elapsed_ / seconds_, 1.0)) : 1;
    finishScene(renderer, t < 0.5f ? outgoing : incoming_.get());
    cover(renderer, {0, 0, 0}, 1 - std::abs(2 * t - 1));
}

}  // namespace engine
