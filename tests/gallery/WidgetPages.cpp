/*
 * Shows loading bars, sliders and edit boxes in states that a still picture can tell apart. The
 * first page runs each kind of bar from empty to full, the second takes edit boxes from empty to
 * overfull. Widgets are set up completely in code, without any input from a player.
 */
#include "engine/draw/Sprite.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/LoadingBar.h"
#include "engine/widget/Slider.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// Plain bars uncover the tile, nine-slice bars stretch the panel.
void showBars(Node& page) {
    // Five rows at 0, 25, 50, 75 and 100 percent, with the plain bar on the left and the
    // nine-slice bar on the right.
    for (int i = 0; i < 5; ++i) {
        for (const bool sliced : {false, true}) {
            LoadingBar* bar =
                LoadingBar::create(sliced ? "panel.png" : "slider-progress.png", 25.0f * i);
            bar->setScale9Enabled(sliced);
            // The rows with 25 and 75 percent fill from the other side.
            bar->setDirection(i % 2 ? LoadingBar::Direction::Right : LoadingBar::Direction::Left);
            bar->setContentSize({200, sliced ? 50.0f : 24.0f});
            bar->setPosition(sliced ? 360 : 120, 740 - 70 * i);
            page.addChild(bar);
        }
    }
    for (int i = 0; i < 3; ++i) {
        Slider* slider = Slider::create();
        slider->loadBarTexture("slider-bar.png");
        slider->loadProgressBarTexture("slider-progress.png");
        slider->loadSlidBallTextures("slider-ball.png");
        // The ball at the start, in the middle and at the end: 0, 50 and 100.
        slider->setPercent(50.0f * i);
        slider->setPosition(240, 320 - 70 * i);
        page.addChild(slider);
    }
}

EditBox* addEditBox(Node& page, float y, const std::string& text) {
    EditBox* box = EditBox::create({360, 56}, "field.png");
    box->setPosition(240, y);
    // Given to each box, though three of the four have a text of their own; the empty one is there
    // to show it.
    box->setPlaceHolder("Your name");
    box->setPlaceholderFontColor({255, 255, 255, 128});
    box->setText(text);
    page.addChild(box);
    return box;
}

void showEditBoxes(Node& page) {
    addEditBox(page, 740, "");
    addEditBox(page, 660, "Captain 星际");
    addEditBox(page, 580, "secret")->setInputFlag(EditBox::kPassword);
    EditBox* written = addEditBox(page, 500, "A text that is too long for its box goes on ");
    // The box takes the focus before it gets a composition, the text an input method is still
    // working on, which then follows the text already entered.
    written->takeFocus();
    written->setComposition("and on");
}

const Pages pages{{"widget-bars", 1, showBars}, {"widget-edit-boxes", 2, showEditBoxes}};

}  // namespace

}  // namespace gallery
