#pragma once

namespace engine {

// Whether the GL may be called: not before the window exists, and not after it has gone. The
// game's managers let go of textures while the process ends, and logic runs without a window.
bool hasGLContext();

// The functions for vertex array objects; null where the GL has none.
struct VertexArrays {
    void (*generate)(int count, unsigned* names);
    void (*bind)(unsigned name);
    void (*remove)(int count, const unsigned* names);
};
const VertexArrays* getVertexArrays();

using FindFunction = void* (*)(const char* name);

// Something that lives in the GL: it is lost with a context, and made again in the next one.
class GLResource {
public:
    GLResource(const GLResource&) = delete;
    GLResource& operator=(const GLResource&) = delete;

protected:
    GLResource();
    ~GLResource();

    // The names are no longer worth anything. Calls no GL.
    virtual void forgetNames() = 0;
    virtual void makeAgain() = 0;

private:
    friend void openGLContext(FindFunction findFunction);
    friend void closeGLContext();
};

// The window tells when its context is there, with the way to the GL's extensions, and when it is
// going. A context that is not the first one sends "event_renderer_recreated" when all resources
// are there again.
void openGLContext(FindFunction findFunction);
void closeGLContext();

}  // namespace engine
