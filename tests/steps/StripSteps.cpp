// Steps that join small pictures of the screen into one strip.

#include <algorithm>

#include "engine/draw/Image.h"
#include "tests/steps/Steps.h"

using engine::Image;

namespace {

constexpr int kShrink = 3;
constexpr int kGap = 4;  // pixels, transparent
// Fewer shades than an eye misses at this size, and the file is half as large.
constexpr int kShadeStep = 5;

// Filled by one step and read by another, so the panels outlive the step that took them. Saving a
// strip leaves them here, and a later strip begins with the same ones.
std::vector<Image> panels;

uint8_t meanAround(const Image& screen, int x, int y, int channel) {
    int sum = 0;
    for (int row = y * kShrink; row < (y + 1) * kShrink; ++row) {
        for (int column = x * kShrink; column < (x + 1) * kShrink; ++column) {
            sum += screen.pixels[(row * screen.width + column) * 4 + channel];
        }
    }
    // Dividing by kUnit takes the mean of the nine pixels and the shade's number in one go, and
    // adding half a unit first rounds to the nearest shade. Nine values of 128 give 1152; (1152 +
    // 22) / 45 is 26, so the shade is 130. Full white stays 255, as 51 * 5.
    constexpr int kUnit = kShrink * kShrink * kShadeStep;
    return uint8_t((sum + kUnit / 2) / kUnit * kShadeStep);
}

void addPanel(Script& script) {
    const Image screen = script.takePicture();
    Image& panel = panels.emplace_back();
    // Whole division drops the columns and rows left over at the right and bottom edges, so
    // meanAround stays inside the screen's pixels.
    panel.width = screen.width / kShrink;
    panel.height = screen.height / kShrink;
    for (int y = 0; y < panel.height; ++y) {
        for (int x = 0; x < panel.width; ++x) {
            panel.pixels.insert(panel.pixels.end(),
                                {meanAround(screen, x, y, 0), meanAround(screen, x, y, 1),
                                 meanAround(screen, x, y, 2), 255});
        }
    }
}

void saveStrip(Script& script) {
    if (panels.empty()) return script.fail("there are no panels");
    Image strip;
    // Each panel adds a gap, but there is one gap fewer than panels. Two panels of 160 make -4 +
    // 164 + 164 = 324.
    strip.width = -kGap;
    for (const Image& panel : panels) {
        strip.width += panel.width + kGap;
        strip.height = std::max(strip.height, panel.height);
    }
    // New bytes are zero, which leaves the gaps and the space below shorter panels transparent.
    strip.pixels.resize(size_t(strip.width) * strip.height * 4);

    int left = 0;
    for (const Image& panel : panels) {
        for (int y = 0; y < panel.height; ++y) {
            std::copy_n(&panel.pixels[y * panel.width * 4], panel.width * 4,
                        &strip.pixels[(y * strip.width + left) * 4]);
        }
        left += panel.width + kGap;
    }
    script.savePicture(script.getText(0), strip);
}

const Steps kSteps{{"panel", "", addPanel}, {"strip", "NAME", saveStrip}};

}  // namespace
