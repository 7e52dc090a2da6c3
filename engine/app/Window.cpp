#include "engine/app/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/LogFile.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"

namespace engine {

namespace {

bool hasDisplay() {
    return std::strcmp(SDL_GetCurrentVideoDriver(), "offscreen") != 0;
}

}  // namespace

Window::Window(const std::string& title, Size pixels, const ContextAttributes& attributes) {
    if (open(title, pixels, attributes)) {
        if (hasDisplay()) fitIntoDisplay(pixels, 0);
        openGLContext(SDL_GL_GetProcAddress);
    } else {
        deviceLog(LogPriority::Error, kPlayerTag, "no window with OpenGL ES 2: %s", SDL_GetError());
    }
}

bool Window::open(const std::string& title, Size pixels, const ContextAttributes& attributes) {
    // The desktop's list of programs would show the name of the process, which may be the host's.
    for (const char* name : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"}) {
        SDL_setenv(name, title.c_str(), 1);
    }
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // What nobody has asked for is what is left when no display can be reached.
    const char* asked = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    if (!hasDisplay() && (!asked || !*asked)) {
        SDL_SetError("no display can be reached");
        return false;
    }

    const int values[][2] = {
        {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
        {SDL_GL_CONTEXT_MAJOR_VERSION, 2},
        {SDL_GL_CONTEXT_MINOR_VERSION, 0},
        {SDL_GL_RED_SIZE, attributes.red},
        {SDL_GL_GREEN_SIZE, attributes.green},
        {SDL_GL_BLUE_SIZE, attributes.blue},
        {SDL_GL_ALPHA_SIZE, attributes.alpha},
        {SDL_GL_DEPTH_SIZE, attributes.depth},
        {SDL_GL_STENCIL_SIZE, attributes.stencil},
        {SDL_GL_MULTISAMPLEBUFFERS, attributes.samples > 0},
        {SDL_GL_MULTISAMPLESAMPLES, attributes.samples},
    };
    for (const auto& [attribute, value] : values) {
        SDL_GL_SetAttribute(static_cast<SDL_GLattr>(attribute), value);
    }
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                               int(pixels.width), int(pixels.height),
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (window_) context_ = SDL_GL_CreateContext(window_);
    return context_ != nullptr;
}

void Window::growWithDisplay() {
    if (hasDisplay()) fitIntoDisplay(getSize(), 0.8f);
}

void Window::fitIntoDisplay(Size pixels, float shareOfLargest) {
    SDL_PumpEvents();  // which tell how thick the frame is that the desktop has put around it
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(window_, &top, &left, &bottom, &right);
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window_), &usable) != 0) return;

    const Size room(float(usable.w - left - right), float(usable.h - top - bottom));
    const float largest = std::min(room.width / pixels.width, room.height / pixels.height);
    const float scale = std::min(largest, std::max(1.0f, largest * shareOfLargest));
    const int width = int(pixels.width * scale), height = int(pixels.height * scale);
    SDL_SetWindowSize(window_, width, height);
    SDL_SetWindowPosition(window_, usable.x + left + (int(room.width) - width) / 2,
                          usable.y + top + (int(room.height) - height) / 2);
}

Window::~Window() {
    if (context_) {
        closeGLContext();
        SDL_GL_DeleteContext(context_);
    }
    if (window_) SDL_DestroyWindow(window_);
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::setSize(Size pixels) {
    if (getSize() == pixels) return;
    if (hasDisplay()) {
        SDL_SetWindowSize(window_, int(pixels.width), int(pixels.height));
        return;
    }
    // Without a display a picture keeps the size that its window was made with.
    SDL_Window* resized =
        SDL_CreateWindow(SDL_GetWindowTitle(window_), 0, 0, int(pixels.width), int(pixels.height),
                         SDL_GetWindowFlags(window_) & (SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE));
    SDL_GL_MakeCurrent(resized, context_);
    SDL_DestroyWindow(std::exchange(window_, resized));
}

Size Window::getSize() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window_, &width, &height);
    return {float(width), float(height)};
}

void Window::swap() {
    SDL_GL_SwapWindow(window_);
}

Image Window::readPicture() const {
    const Size size = getSize();
    return readPixels(int(size.width), int(size.height));
}

}  // namespace engine
