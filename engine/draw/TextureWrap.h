#pragma once

#include "engine/base/Color.h"

namespace engine {

class GLProgramState;

// How a picture goes on outside its edges.
enum class Wrap { Repeat, MirroredRepeat, Clamp, ClampToBorder };

// A program state that wraps the picture in the shader, which works for every size. The border's
// colour is taken as it is, premultiplied or not, like the picture.
GLProgramState* createWrapState(Wrap horizontal, Wrap vertical, Color4F border);

}  // namespace engine
