/*
 * Measures how long a large form takes to open, show its first frame and close. The form is built
 * in memory, written to files in the game's own formats and read back by the UI manager, so that
 * opening it takes the usual path. Its pictures are put into the texture cache under the names
 * that the form and the clip use. All of this has to be ready before the first opening, and stays
 * outside the measured part.
 */
#include <filesystem>

#include "core/startup/RuntimeConfigManager.h"
#include "engine/draw/Texture.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Files.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "tools/assetc/animations/ClipFile.h"
#include "tools/assetc/forms/UIFiles.h"

using namespace engine;

namespace {

// 30 rows, each with a picture, two labels and a button.
assetc::UIForm shop() {
    assetc::UIForm form{"shop", {}};
    for (int i = 0; i < 30; ++i) {
        const std::string row = "row" + std::to_string(i);
        // The last row starts at 29 * 28 = 812 and ends at 840, within the view's height of 854.
        // The parts of a row repeat its y, so their places are given in the form's coordinates and
        // not in the row's.
        const auto y = float(i * 28);
        form.elements.emplace_back(row, "nineSliceBox", Rect(0, y, 480, 28));
        form.elements.back().set("picture", "row.png");
        form.elements.emplace_back(row + " icon", "animationBox", Rect(4, y, 28, 28), row);
        form.elements.back().layout[cc::UIEditorData::kAnimation] = 0;
        form.elements.emplace_back(row + " name", "label", Rect(40, y, 200, 28), row);
        form.elements.back().set("text", "Wing of the belt " + std::to_string(i));
        form.elements.emplace_back(row + " price", "label", Rect(240, y, 100, 28), row);
        form.elements.back().set("text", std::to_string(i * 250));
        form.elements.emplace_back(row + " buy", "button", Rect(360, y, 100, 28), row);
        form.elements.back().layout[cc::UIEditorData::kAnimation] = 0;
    }
    return form;
}

// The only animation is a still picture.
void addPictures(const TempFolder& folder) {
    // Four bytes a pixel, all 255: opaque white.
    const std::vector<uint8_t> white(28 * 28 * 4, 255);
    for (const char* path : {"row.png", "vfs/thing.png"}) {
        TextureCache::get().addImage(Image::copy(white.data(), 28, 28), path);
    }
    cc::AnimationData clip;
    clip.pictures = {{"thing.png", {}}};
    clip.modules = {{0, Rect(0, 0, 28, 28)}};
    // Half the picture's size as the offset puts its middle at the origin.
    clip.parts = {{0, 0, Vec2(-14, 14), -1}};
    clip.frames = {{-1, -1, 0, 1}};
    clip.keyFrames.resize(1);
    clip.actions = {{0, 1}};
    std::filesystem::create_directory(folder.file("ANIMATION"));
    zok::DataOutputStreamEx out(folder.file("ANIMATION/thing.actor"));
    assetc::writeClip(out, clip);
    // The stream is still open here, so what it has buffered must be written out before anyone
    // reads the file.
    out.flush();
    Files::get().addSearchPath(folder.file(""));
}

void load(const assetc::UIFiles& files) {
    const TempFolder folder;
    zok::DataOutputStreamEx forms(folder.file("forms")), controls(folder.file("controls"));
    files.writeForms(forms);
    files.writeControls(controls);
    // Both streams stay open while the manager reads, so their buffers have to reach the files
    // first. The reading is over before the folder goes out of scope.
    forms.flush();
    controls.flush();
    cc::UIManager::getInstance().initUIDataWithFile(folder.file("forms"));
    cc::UIManager::getInstance().initUIControlDataWithFile(folder.file("controls"));
}

void openForm(benchmark::State& state) {
    cc::UIManager& ui = cc::UIManager::getInstance();
    PlainControl::standForAll();
    zok::RuntimeConfigManager::getInstance().registerUI();
    assetc::UIFiles files;
    files.animations = {"thing"};
    files.forms.push_back(shop());
    load(files);
    // Declared here and not in addPictures(), because its path joins the search paths and the clip
    // may be read as late as the first opening.
    const TempFolder folder;
    addPictures(folder);

    View view("bench", {480, 854});
    Director::get().setView(&view);
    Scene* scene = Scene::create();
    ui.initUISystem(scene);
    Director::get().replaceScene(scene);
    // Lets the new scene take over before the measuring starts.
    Director::get().step(0);
    measure(state, [&] {
        ui.runWithFormByName("shop", 0);
        Director::get().step(1 / 60.0f);
        // Closing belongs to each call; without it the forms would pile up in the scene and every
        // call would find more to do.
        ui.getRunningForm(0)->removeFromParent();
    });
    Director::get().shutDown();
    // The view dies with this function, so the director must not keep it.
    Director::get().setView(nullptr);
}

FIGURE(openForm, "a form of 150 controls: opening, first frame, closing", "16 ms");

}  // namespace
