#include "engine/scene/ColorLayer.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

// The left half of the screen is red; pop-ups are green squares in the middle.
class BlurBackdropTest : public Stage {
protected:
    BlurBackdropTest() {
        scene->addChild(ColorLayer::create(kRed, {240, 854}));
        Layouts().form("a").form("b").load();
        ui.initUISystem(scene.get());
        frames();
    }
    void open(const char* name, bool blur) {
        cc::UIBase* form = ui.popUpFormByName(name, blur);
        ColorLayer* square = ColorLayer::create(kGreen, {100, 100});
        square->setPosition(190, 377);
        form->addChild(square);
    }
    // How red the right half is next to the edge; 0 without a backdrop.
    int glow() { return pixel(244, 700).r; }

    cc::UIManager& ui = forms();
};

TEST_F(BlurBackdropTest, FadesInBehindTheFirstPopUp) {
    open("a", true);
    frames(10);
    EXPECT_GT(glow(), 10);
    open("b", true);
    frames(30);
    const int full = glow();
    EXPECT_NEAR(full, 48, 3);
    EXPECT_TRUE(isNear(pixel(100, 700), kRed));
    EXPECT_TRUE(isNear(pixel(240, 427), kGreen));
    // The pop-ups themselves are not in the picture.
    EXPECT_LT(pixel(295, 427).g, 5);

    ui.removePopUpForm();
    frames(30);
    EXPECT_EQ(glow(), full);
    ui.removePopUpForm();
    frames(30);
    EXPECT_EQ(glow(), 0);
}

TEST_F(BlurBackdropTest, NeedsAnEmptyStack) {
    open("a", false);
    open("b", true);
    frames(30);
    EXPECT_EQ(glow(), 0);
}

TEST_F(BlurBackdropTest, GoesWithAPopUpThatOnlyLeavesTheScene) {
    open("a", true);
    frames(30);
    ui.getTopPopUpForm()->removeFromParent();
    frames(30);
    EXPECT_EQ(glow(), 0);
}

// What was asked for in the old scene does not come in the new one.
TEST_F(BlurBackdropTest, StaysInItsScene) {
    open("a", true);
    ui.initUISystem(scene.get());
    frames(30);
    EXPECT_EQ(glow(), 0);
}

// The fade-out of the last pop-up does not take the new one's backdrop away.
TEST_F(BlurBackdropTest, ComesBackWhileItGoes) {
    open("a", true);
    frames(30);
    const int full = glow();
    ui.removePopUpForm();
    frames(5);
    scene->getChildren()[0]->setVisible(false);
    scene->addChild(ColorLayer::create(kRed, {240, 400}), -1);
    open("b", true);
    frames(30);
    // A new picture: the upper part has no red any more.
    EXPECT_EQ(glow(), 0);
    EXPECT_NEAR(pixel(244, 200).r, full, 3);
}

TEST_F(BlurBackdropTest, ComesBackWithANewContext) {
    open("a", true);
    frames(30);
    loseGLContext();
    frames(2);
    EXPECT_NEAR(glow(), 48, 3);
}

}  // namespace
