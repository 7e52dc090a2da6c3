#pragma once

#include <string>

#include "engine/app/ContextAttributes.h"
#include "engine/base/Geometry.h"

struct SDL_Window;

namespace engine {

struct Image;

// The desktop's window with its GL context. With SDL_VIDEODRIVER=offscreen it works without a
// display. One at a time.
class Window {
public:
    // Smaller, in the same proportions, where the display has no room for it and its title bar.
    Window(const std::string& title, Size pixels, const ContextAttributes& attributes = {});
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // False, with a log line, when there is no display or no GL. Nothing below works then.
    bool isOpen() const { return context_ != nullptr; }

    // Larger on a display with many pixels, where it would be too small to be read.
    void growWithDisplay();
    void setSize(Size pixels);
    // Of the picture, which on some displays is finer than the window.
    Size getSize() const;

    // Shows what was drawn.
    void swap();
    // What was drawn since the last `swap`.
    Image readPicture() const;

private:
    bool open(const std::string& title, Size pixels, const ContextAttributes& attributes);
    void fitIntoDisplay(Size pixels, float shareOfLargest);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
};

}  // namespace engine
