#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

// The engine's names as the game's code writes them: without a namespace. Declares only; whoever
// uses a class includes its header.
namespace engine {
class Action;
class ActionInstant;
class ActionInterval;
class ActionManager;
class Event;
class FiniteTimeAction;
class GLProgram;
class GLProgramState;
class Layer;
class Node;
class Ref;
class Renderer;
class Scene;
class Scheduler;
class Sprite;
class SpriteFrame;
class Texture;
class Touch;
template <class T>
class RefPtr;
}  // namespace engine

using engine::AABB;
using engine::Action;
using engine::ActionInstant;
using engine::ActionInterval;
using engine::ActionManager;
using engine::Color3B;
using engine::Color4B;
using engine::Color4F;
using engine::Event;
using engine::FiniteTimeAction;
using engine::GLProgram;
using engine::GLProgramState;
using engine::Layer;
using engine::Node;
using engine::Rect;
using engine::Ref;
using engine::RefPtr;
using engine::Renderer;
using engine::Scene;
using engine::Scheduler;
using engine::Size;
using engine::Sprite;
using engine::SpriteFrame;
using engine::Texture;
using engine::Touch;
using engine::Transform;
using engine::Vec2;
using engine::Vec3;
