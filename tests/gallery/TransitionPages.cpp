/*
 * Draws a contact sheet of the transitions, each frozen partway between two scenes. For each
 * number, two scenes are built, one moment is drawn into a texture of window size, and that
 * picture is drawn small into a cell of the sheet. The page receives a single sprite of the
 * finished sheet, so nothing on it moves.
 */
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Transition.h"
#include "engine/text/Label.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// The order of the children is the order of drawing: the shade lies over the background but under
// the ship and the text, which keep their colours.
Scene* sceneOf(const char* background, const char* text, Color4B shade) {
    Scene* scene = Scene::create();
    addPicture(*scene, background, {240, 427})->setScale(3, 5);
    scene->addChild(ColorLayer::create(shade));
    addPicture(*scene, "ship.png", {240, 300})->setScale(2);
    Label* label = Label::create(text, 120);
    label->setPosition(240, 620);
    scene->addChild(label);
    return scene;
}

// One moment of a transition between two scenes that do not run.
struct Moment : Node {
    Moment(Transition* transition, Scene* outgoing) : transition(transition), outgoing(outgoing) {}
    // Draws through the transition and ignores the transform handed in, so this node's own place
    // has no effect.
    void visit(Renderer* renderer, const Transform&, uint32_t) override {
        transition->show(renderer, outgoing.get());
    }
    // Both are held here because neither has a parent in this setup.
    RefPtr<Transition> transition;
    RefPtr<Scene> outgoing;
};

// All transitions by number, each after two fifths of its time.
void showTransitions(Node& page) {
    constexpr int kColumns = 7, kCount = 41;
    constexpr float kWidth = 68, kHeight = 140, kScale = 0.13f;
    // One window serves for all the numbers, so each picture must be on the sheet before the next
    // round clears it.
    const RefPtr<RenderTexture> window(RenderTexture::create(480, 854)),
        sheet(RenderTexture::create(480, 854));
    sheet->clear();
    for (int number = 0; number < kCount; ++number) {
        const std::string text = std::to_string(number);
        Scene* outgoing = sceneOf("space.png", text.c_str(), {150, 20, 20, 110});
        Scene* incoming = sceneOf("tile.png", text.c_str(), {20, 60, 150, 110});
        Transition* transition = Transition::create(number, 1, incoming);
        // The transition was made to last 1 second, so 0.4 is two fifths of it.
        transition->advance(0.4f);
        window->clear({0, 0, 0, 1});
        window->draw(autoreleased(new Moment(transition, outgoing)));

        Sprite* small = Sprite::createWithTexture(window->getTexture());
        // A texture drawn into appears upside down on a sprite; this turns it upright. The sheet
        // below needs the same once more.
        small->setRotationSkewX(180);
        small->setScale(kScale);
        // Number 10 is column 3 of row 1, centred at about (240, 640). At a scale of 0.13 a window
        // is about 62 x 111 and fits its cell of 68 x 140. The 41 numbers take six rows, 840 of
        // the 854 in height.
        small->setPosition(kWidth * (float(number % kColumns) + 0.53f),
                           854 - kHeight * (float(number / kColumns) + 0.53f));
        sheet->draw(small);
    }
    Sprite* all = Sprite::createWithTexture(sheet->getTexture());
    all->setRotationSkewX(180);
    all->setPosition(240, 427);
    page.addChild(all);
}

const Pages pages{{"transitions", 1, showTransitions}};

}  // namespace

}  // namespace gallery
