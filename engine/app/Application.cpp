#include "engine/app/Application.h"

#include "engine/scene/Director.h"

namespace engine {

namespace {

// Never destroyed: a process that leaves without an orderly end must not run the game's code.
std::unique_ptr<Application>& slot() {
    static auto* instance = new std::unique_ptr<Application>;
    return *instance;
}

}  // namespace

void Application::install(std::unique_ptr<Application> application) {
    slot() = std::move(application);
}

Application* Application::get() {
    return slot().get();
}

void Application::enterBackground() {
    Director::get().stopAnimation();
}

void Application::enterForeground() {
    Director::get().startAnimation();
}

}  // namespace engine
