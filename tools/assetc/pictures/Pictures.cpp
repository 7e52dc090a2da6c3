/*
 * Gathers the sprite frames of each folder into an atlas, written as a PNG page with its property
 * list, and then hands over the pictures that are files as products, each with its name, its
 * recipe and a function that draws it.
 */
#include "tools/assetc/pictures/Pictures.h"

#include "tools/assetc/pictures/Atlas.h"

namespace assetc {

namespace {

// Sprite frames are told apart by the folder in their names.
constexpr struct {
    const char* folder;
    const char* atlas;
} kAtlases[] = {{"bullets/", "bullets"}, {"img/", "frags"}, {"flag/", "flag"}};

void makeAtlas(Workshop& workshop, const std::string& folder, const std::string& atlas) {
    std::vector<const Picture*> frames;
    for (const Picture* picture : workshop.drawings.in(folder)) {
        if (!picture->isFrame()) continue;
        // The number is the frame's place in its own atlas, so the name is added before the frame
        // joins the list: the first gets 0.
        workshop.names.add("sprite frame", picture->name, static_cast<int>(frames.size()),
                           picture->place);
        frames.push_back(picture);
    }
    const Atlas page(frames, workshop.problems);
    page.makePage(atlas + ".png", workshop);
    workshop.output.write(atlas + ".plist", page.propertyList(atlas + ".png"));
}

void makeFiles(Workshop& workshop) {
    Problems& problems = workshop.problems;
    std::vector<Output::Product> files;
    for (const Picture* picture : workshop.drawings.in("")) {
        if (!picture->isFile()) continue;
        const auto make = [&problems, picture](const std::string& path) {
            const Image image = draw({picture}, problems).front();
            // A picture that could not be drawn has no surface and leaves no file.
            if (image.surface()) image.writePng(path, problems);
        };
        files.push_back({picture->name, picture->recipe(), make});
    }
    workshop.output.makeOnce(files);
}

}  // namespace

void makePictures(Workshop& workshop) {
    for (const auto& [folder, atlas] : kAtlases) makeAtlas(workshop, folder, atlas);
    makeFiles(workshop);
}

}  // namespace assetc
