#pragma once

#include <functional>

#include "engine/base/Geometry.h"

namespace engine {

class Renderer;

// Cuts off what is drawn. Clips are steps in the order of drawing, so they nest in each other in
// any way; what a node below draws with another global z lies outside that order and is not cut.

// What `drawContent` draws is seen only inside a rectangle of the space that `transform` leads
// out of; nothing is when its width or height is not above 0.
void clipToRect(Renderer* renderer, float globalZ, const Transform& transform, Rect rect,
                const std::function<void()>& drawContent);

// What `drawContent` draws is seen only where `drawShape` draws anything, or where it does not.
enum class ClipSide { Inside, Outside };
void clipToShape(Renderer* renderer, float globalZ, ClipSide side,
                 const std::function<void()>& drawShape, const std::function<void()>& drawContent);

}  // namespace engine
