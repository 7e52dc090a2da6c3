#pragma once

namespace engine {

// What the drawing context is asked for, in bits a pixel.
struct ContextAttributes {
    int red = 8, green = 8, blue = 8, alpha = 8;
    int depth = 24;
    int stencil = 8;
    int samples = 0;
};

}  // namespace engine
