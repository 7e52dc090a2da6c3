/*
 * Keeps track of whether a GL context is there and of the objects that live in it. Each GLResource
 * enters itself in one set, which closeGLContext walks to drop names and openGLContext to make the
 * objects again.
 */
#include "engine/draw/GLContext.h"

#include <GLES2/gl2.h>

#include <cstring>
#include <unordered_set>

#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

bool open = false;
bool openedBefore = false;
VertexArrays vertexArrays;

template <class Function>
void find(FindFunction findFunction, const char* name, Function& function) {
    function = reinterpret_cast<Function>(findFunction(name));
}

// Never destroyed: textures go at exit.
std::unordered_set<GLResource*>& resources() {
    static auto* all = new std::unordered_set<GLResource*>;
    return *all;
}

}  // namespace

bool hasGLContext() {
    return open;
}

GLResource::GLResource() {
    resources().insert(this);
}

GLResource::~GLResource() {
    resources().erase(this);
}

const VertexArrays* getVertexArrays() {
    return open && vertexArrays.generate ? &vertexArrays : nullptr;
}

void openGLContext(FindFunction findFunction) {
    // Comes first, because resources that are made again may ask hasGLContext.
    open = true;
    // Pointers found for an earlier context must not outlive it.
    vertexArrays = {};
    const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    if (extensions && std::strstr(extensions, "GL_OES_vertex_array_object")) {
        find(findFunction, "glGenVertexArraysOES", vertexArrays.generate);
        find(findFunction, "glBindVertexArrayOES", vertexArrays.bind);
        find(findFunction, "glDeleteVertexArraysOES", vertexArrays.remove);
    }
    // Neither this walk nor the one in closeGLContext allows resources to be added or removed
    // meanwhile, as that changes the set underneath it.
    for (GLResource* resource : resources()) resource->makeAgain();
    if (openedBefore) {
        Director::get().getEventDispatcher()->sendCustomEvent("event_renderer_recreated");
    }
    openedBefore = true;
}

void closeGLContext() {
    open = false;
    for (GLResource* resource : resources()) resource->forgetNames();
}

}  // namespace engine
