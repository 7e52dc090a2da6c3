/*
 * Builds its forms in memory and opens them by name: one with four particle boxes, whose file
 * changes by row and delay by column, and one with a video that loops.
 */
#include "tests/gallery/Page.h"
#include "tests/support/Layouts.h"

namespace gallery {

namespace {

// The particles on the right come half a second later.
void showParticleBoxes(engine::Node& page) {
    Layouts layouts;
    layouts.form("particles");
    const char* const kFiles[] = {"flame.plist", "vortex.plist"};
    for (int i = 0; i < 4; ++i) {
        layouts
            .add("box" + std::to_string(i), "particleBox",
                 {30 + 215.f * float(i % 2), 60 + 390.f * float(i / 2), 205, 340})
            .set("particles", kFiles[i / 2])
            .set("delay", i % 2 == 0 ? "0" : "0.5");
    }
    openForm(page, layouts, "particles");
}

void showVideoBox(engine::Node& page) {
    Layouts layouts;
    layouts.form("video").add("box", "videoBox", {90, 300, 300, 200});
    // Both values go to the video box, because set changes the element added last.
    layouts.set("source", "ship.mp4").set("loop", "1");
    openForm(page, layouts, "video");
}

const Pages pages{{"form-particles", 45, showParticleBoxes}, {"form-video", 1, showVideoBox}};

}  // namespace

}  // namespace gallery
