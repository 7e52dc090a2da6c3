// Shows the gallery's pages: a tap on the right half turns to the next one, on the left half back,
// unless something on the page takes it.
// Scripts have the steps "page NAME" and "pages", which saves a picture of each.

#include <jni.h>

#include "engine/app/Application.h"
#include "engine/app/Script.h"
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Files.h"
#include "tests/gallery/Page.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using namespace engine;
using gallery::Page;
using gallery::Pages;

namespace {

// Declared ahead because the two call each other: show's touch handler turns the page, and turn
// shows the next one.
void turn(const Page& from, int pages);

// Builds a new scene for the page and puts it in place of the running one. The touch handler keeps
// a reference to the page, so it must be an element of Pages::all() and not a temporary copy.
void show(const Page& page) {
    Scene* scene = Scene::create();
    gallery::addPicture(*scene, "space.png", {240, 427});
    page.fill(*scene);

    TouchListener* touches = TouchListener::create();
    // Any touch is accepted; which way to turn is decided where it ends.
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    touches->onTouchEnded = [&page](Touch* touch, Event*) {
        turn(page, touch->getLocation().x < 240 ? -1 : 1);
    };
    Director::get().getEventDispatcher()->addListener(touches, scene);
    Director::get().replaceScene(scene);
}

void turn(const Page& from, int pages) {
    const std::vector<Page>& all = Pages::all();
    // The index follows from the page's address within the vector. Adding the size first makes a
    // step back from the first page land on the last: with 20 pages, (0 + 20 - 1) % 20 is 19.
    show(all[(size_t(&from - all.data()) + all.size() + pages) % all.size()]);
}

class Gallery : public Application {
public:
    std::string getName() const override { return "Gallery"; }

    bool launch() override {
        // Both paths have to be known before the first page is shown below, as pages load their
        // pictures while they are filled.
        Files::get().addSearchPath(PICTURES);
        Files::get().addSearchPath(CONTENT);
        Director::get().getView()->setDesignResolution({480, 854}, ResolutionPolicy::ShowAll);
        listenToKeys();
        // The pages are sorted by name, so the gallery opens with the first in the alphabet.
        show(Pages::all().front());
        return true;
    }

private:
    void listenToKeys() {
        KeyListener* keys = KeyListener::create();
        keys->onKeyReleased = [](int key, Event*) {
            if (key == key::kBack) ZokSDK::onQuit();
        };
        Director::get().getEventDispatcher()->addListener(keys, 1);
    }
};

void showNamedPage(Script& script) {
    for (const Page& page : Pages::all()) {
        if (page.name != script.getText(0)) continue;
        show(page);
        // Leaves at the first match, so the failure below is reached only when no name fits.
        return script.runFrames(page.frames);
    }
    script.fail("there is no such page");
}

// Goes through the pages in the order of their names and gives each its own number of frames
// before its picture is saved under its name.
void saveAllPages(Script& script) {
    for (const Page& page : Pages::all()) {
        show(page);
        script.runFrames(page.frames);
        script.saveShot(page.name);
    }
}

}  // namespace

// Called by the host's launcher.
extern "C" JNIEXPORT void JNICALL Java_quorva_host_Launcher_createApplication(JNIEnv*, jclass) {
    Script::addStep({"page", "NAME", showNamedPage});
    Script::addStep({"pages", "", saveAllPages});
    Application::install(std::make_unique<Gallery>());
}
