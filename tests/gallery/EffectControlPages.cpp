/*
 * Fills one form with four particle boxes, two by two, where the row chooses the file and the
 * column the delay.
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
        // For i = 3 the box stands at (245, 450) with vortex.plist and 0.5.
        layouts
            .add("box" + std::to_string(i), "particleBox",
                 {30 + 215.f * float(i % 2), 60 + 390.f * float(i / 2), 205, 340})
            .set("particles", kFiles[i / 2])
            .set("delay", i % 2 == 0 ? "0" : "0.5");
    }
    showForm(page, layouts);
}

const Pages pages{{"control-particle-box", 45, showParticleBoxes}};

}  // namespace

}  // namespace gallery
