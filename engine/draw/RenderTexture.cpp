/*
 * Lets nodes be drawn into a texture and its pixels be read back. Clearing, drawing and reading
 * all pass through use, which makes the framebuffer when it is first needed and runs the given
 * function between the renderer's begin and end.
 */
#include "engine/draw/RenderTexture.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

#include <cstring>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"
#include "engine/service/Files.h"

namespace engine {

RenderTexture* RenderTexture::create(int width, int height) {
    return autoreleased(new RenderTexture(width, height));
}

RenderTexture::RenderTexture(int width, int height)
    : texture_(Texture::createEmpty(width, height)) {}

RenderTexture::~RenderTexture() {
    if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
    if (stencil_) glDeleteRenderbuffers(1, &stencil_);
}

void RenderTexture::makeTarget() {
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_->getName(),
                           0);

    // Many devices have a stencil only together with a depth.
    const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    // The packed format holds depth and stencil in one buffer, which is why it is attached twice
    // below.
    const bool packed = extensions && std::strstr(extensions, "GL_OES_packed_depth_stencil");
    glGenRenderbuffers(1, &stencil_);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil_);
    glRenderbufferStorage(GL_RENDERBUFFER, packed ? GL_DEPTH24_STENCIL8_OES : GL_STENCIL_INDEX8,
                          texture_->getPixelsWide(), texture_->getPixelsHigh());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil_);
    if (packed) {
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, stencil_);
    }
    // A failure is only logged. The framebuffer keeps its name, so it is not made again at the
    // next use.
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
        log("cannot draw into a texture of %d x %d", texture_->getPixelsWide(),
            texture_->getPixelsHigh());
    }
}

void RenderTexture::use(const std::function<void(Renderer&)>& function) {
    Renderer* renderer = Director::get().getRenderer();
    // Without a renderer or a context the function is never called: drawing does nothing, and
    // readPicture gives an empty picture.
    if (!renderer || !hasGLContext()) return;
    if (!framebuffer_) makeTarget();

    const Rect whole({}, texture_->getContentSize());
    renderer->begin({framebuffer_, whole, whole});
    function(*renderer);
    renderer->end();
}

void RenderTexture::clear(Color4F color) {
    use([=](Renderer& renderer) { renderer.clear(color); });
}

void RenderTexture::draw(Node* node) {
    // The node is visited before this returns, so it has to live only that long. It starts from a
    // fresh transform instead of its parent's.
    use([=](Renderer& renderer) { node->visit(&renderer, {}, 0); });
}

Image RenderTexture::readPicture() {
    Image picture;
    use([&](Renderer&) {
        // Has to happen before the renderer's end, while this framebuffer is the target.
        picture = readPixels(texture_->getPixelsWide(), texture_->getPixelsHigh());
    });
    return picture;
}

bool RenderTexture::savePng(const std::string& name) {
    // False as well when nothing could be read, because an empty picture is not saved.
    return readPicture().savePng(Files::get().writablePath() + name);
}

}  // namespace engine
