#include "tests/support/Stage.h"

#include "engine/app/Window.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

// One for all tests of the process, because a context takes longer than most tests.
Window& window() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static auto* instance = new Window("Stage", {480, 854});
    return *instance;
}

}  // namespace

Stage::Stage(Size pixels) : view("Stage", pixels) {
    window().setSize(pixels);
    view.setDesignResolution({480, 854}, ResolutionPolicy::ShowAll);
    Director::get().setView(&view);
    scene = Scene::create();
    Director::get().runScene(scene.get());
    frames();
}

Stage::~Stage() {
    scene = nullptr;
    Director::get().shutDown();
    Director::get().setView(nullptr);
}

void Stage::frames(int count) {
    for (int i = 0; i < count; ++i) Director::get().step(1 / 60.0f);
}

Image Stage::picture() const {
    return window().readPicture();
}

Color4B Stage::pixel(float x, float y) const {
    const Image image = picture();
    const Vec2 place = view.viewToFrame({x, view.getDesignResolution().height - y});
    const int column = int(place.x), row = int(place.y);
    if (column < 0 || row < 0 || column >= image.width || row >= image.height) return {0, 0, 0, 0};
    const uint8_t* p = &image.pixels[(size_t(row) * image.width + column) * 4];
    return {p[0], p[1], p[2], p[3]};
}

void Stage::setWindowSize(Size pixels) {
    window().setSize(pixels);
    view.setFrameSize(pixels);
}

testing::AssertionResult isNear(Color4B actual, Color4B expected, int tolerance) {
    const int differences[] = {actual.r - expected.r, actual.g - expected.g, actual.b - expected.b,
                               actual.a - expected.a};
    for (int difference : differences) {
        if (std::abs(difference) <= tolerance) continue;
        return testing::AssertionFailure()
               << "is (" << int(actual.r) << ", " << int(actual.g) << ", " << int(actual.b) << ", "
               << int(actual.a) << ") instead of (" << int(expected.r) << ", " << int(expected.g)
               << ", " << int(expected.b) << ", " << int(expected.a) << ")";
    }
    return testing::AssertionSuccess();
}
