/*
 * Runs a scene in an offscreen window and reads back what it drew. The window is shared by the
 * whole process and resized for each test, while the view and the scene belong to one test and are
 * taken from the director in TearDown. pixel and sketch go through picture and pixelIn, which
 * turns world coordinates into a place in the picture.
 */
#include "tests/support/Stage.h"

#include <memory>

#include "engine/app/Window.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

std::unique_ptr<Window> openWindow() {
    // The final 0 keeps a driver that the environment already names.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    return std::make_unique<Window>("Stage", Size(480, 854));
}

// One for all tests of the process, because a context takes longer than most tests.
std::unique_ptr<Window>& window() {
    // The holder is never deleted, so no static destructor closes the window while the process
    // ends.
    static auto* instance = new std::unique_ptr<Window>(openWindow());
    return *instance;
}

}  // namespace

Stage::Stage(Size pixels) : view("Stage", pixels) {
    window()->setSize(pixels);
    view.setDesignResolution({480, 854}, ResolutionPolicy::ShowAll);
    Director::get().setView(&view);
    scene = Scene::create();
    Director::get().runScene(scene.get());
    frames();
}

void Stage::TearDown() {
    // The test's reference goes before the director shuts down, and the view is taken away last,
    // since it is a member and the director would keep a pointer to a dead object.
    scene = nullptr;
    Director::get().shutDown();
    Director::get().setView(nullptr);
}

void Stage::frames(int count) {
    for (int i = 0; i < count; ++i) Director::get().step(1 / 60.0f);
}

Image Stage::picture() const {
    return window()->readPicture();
}

Color4B Stage::pixel(float x, float y) const {
    return pixelIn(picture(), x, y);
}

Color4B Stage::pixelIn(const Image& image, float x, float y) const {
    // World y grows upwards and picture rows downwards: y 800 of 854 becomes 54 from the top.
    const Vec2 place = view.viewToFrame({x, view.getDesignResolution().height - y});
    const int column = int(place.x), row = int(place.y);
    if (column < 0 || row < 0 || column >= image.width || row >= image.height) return {0, 0, 0, 0};
    const uint8_t* p = &image.pixels[(size_t(row) * image.width + column) * 4];
    return {p[0], p[1], p[2], p[3]};
}

std::string Stage::sketch(const Rect& area, int columns, int rows) const {
    constexpr const char* kLetters = ".rg?b??w";
    // Read once for all cells, so every letter comes from the same frame.
    const Image image = picture();
    const float width = area.size.width / float(columns), height = area.size.height / float(rows);
    std::string result;
    for (int row = 0; row < rows; ++row) {
        if (row > 0) result += ' ';
        for (int column = 0; column < columns; ++column) {
            const Color4B c = pixelIn(image, area.minX() + (float(column) + 0.5f) * width,
                                      area.maxY() - (float(row) + 0.5f) * height);
            // Each channel above 127 adds its bit: red 1, green 2, blue 4. White is 7 and gives w,
            // yellow is 3 and gives a question mark.
            result += kLetters[(c.r > 127) + 2 * (c.g > 127) + 4 * (c.b > 127)];
        }
    }
    return result;
}

void Stage::setWindowSize(Size pixels) {
    window()->setSize(pixels);
    view.setFrameSize(pixels);
}

void Stage::loseGLContext(const std::function<void()>& meanwhile) {
    // Null destroys the window at once, so `meanwhile` really runs without one.
    window() = nullptr;
    meanwhile();
    window() = openWindow();
}

Image plainPicture(Color4B color, int width, int height) {
    Image image;
    image.width = width;
    image.height = height;
    for (int i = 0; i < width * height; ++i) {
        for (uint8_t channel : {color.r, color.g, color.b, color.a})
            image.pixels.push_back(channel);
    }
    return image;
}

Image fourColours(int width, int height) {
    Image image = plainPicture(kWhite, width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // With an odd size the middle goes to the right and lower parts: of 5 columns, 0 and 1
            // are left. Alpha stays at the 255 of the white start.
            const bool left = x < width / 2, above = y < height / 2;
            const Color4B c = above ? (left ? kRed : kGreen) : (left ? kBlue : kWhite);
            uint8_t* pixel = &image.pixels[(size_t(y) * width + x) * 4];
            pixel[0] = c.r;
            pixel[1] = c.g;
            pixel[2] = c.b;
        }
    }
    return image;
}

testing::AssertionResult isNear(Color4B actual, Color4B expected, int tolerance) {
    const int differences[] = {actual.r - expected.r, actual.g - expected.g, actual.b - expected.b,
                               actual.a - expected.a};
    // Alpha counts too. The first channel beyond the tolerance ends the check: 250 for 255 fails
    // at a tolerance of 2.
    for (int difference : differences) {
        if (std::abs(difference) <= tolerance) continue;
        return testing::AssertionFailure()
               << "is (" << int(actual.r) << ", " << int(actual.g) << ", " << int(actual.b) << ", "
               << int(actual.a) << ") instead of (" << int(expected.r) << ", " << int(expected.g)
               << ", " << int(expected.b) << ", " << int(expected.a) << ")";
    }
    return testing::AssertionSuccess();
}
