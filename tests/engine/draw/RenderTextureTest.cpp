/*
 * Draws nodes into a texture instead of the window and checks what comes out. The fixture's
 * drawing is red in the upper half and blue in the lower left quarter, so the result also tells
 * which way up it is. Tests show the texture through a sprite and compare letters read back from
 * the window, or load the saved file.
 */
#include "engine/base/MainThread.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/service/Files.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

// Everything happens in an area of 40 x 40 units.
struct RenderTextureTest : Stage {
    RenderTextureTest() : drawing(DrawNode::create()) {
        drawing->drawSolidRect({0, 20}, {40, 40}, {1, 0, 0, 1});
        drawing->drawSolidRect({0, 0}, {20, 20}, {0, 0, 1, 1});
    }
    Sprite* show(RenderTexture* texture) {
        Sprite* sprite = Sprite::createWithTexture(texture->getTexture());
        sprite->setPosition(20, 20);
        scene->addChild(sprite);
        return sprite;
    }
    std::string look() {
        // Nothing can be read before a frame is drawn. A letter then stands for 10 x 10 units,
        // beginning with the top row.
        frames();
        return sketch({0, 0, 40, 40}, 4, 4);
    }
    RefPtr<DrawNode> drawing;
};

TEST_F(RenderTextureTest, PictureStandsOnItsHeadUntilTheSpriteIsTurned) {
    RenderTexture* texture = RenderTexture::create(40, 40);
    texture->clear();
    texture->draw(drawing.get());
    Sprite* sprite = show(texture);
    EXPECT_EQ(look(), "bb.. bb.. rrrr rrrr");
    // Half a turn of one axis mirrors top and bottom but leaves blue on the left.
    sprite->setRotationSkewX(180);
    EXPECT_EQ(look(), "rrrr rrrr bb.. bb..");
}

TEST_F(RenderTextureTest, IsReadyAtOnceWhoeverAsksForIt) {
    scene->addChild(drawing.get());
    Sprite* copy = nullptr;
    postToMainThread([&] {
        RenderTexture* texture = RenderTexture::create(480, 854);
        texture->clear();
        // The scene is drawn before the copy joins it, so the picture does not contain itself. The
        // copy then lies upside down over the original: blue covers the upper left, and its empty
        // quarter lets red through at the upper right.
        texture->draw(scene.get());
        copy = Sprite::createWithTexture(texture->getTexture(), {0, 0, 40, 40});
        copy->setPosition(20, 20);
        scene->addChild(copy);
    });
    EXPECT_EQ(look(), "bbrr bbrr rrrr rrrr");
}

TEST_F(RenderTextureTest, ClipsWorkInIt) {
    ClippingNode* clip = ClippingNode::create(Node::create());
    ClippingView* view = ClippingView::create({40, 30});
    view->addChild(drawing.get());
    clip->setInverted(true);
    clip->addChild(view);
    DrawNode* hole = DrawNode::create();
    hole->drawSolidRect({10, 10}, {30, 30}, {1, 1, 1, 1});
    clip->getStencil()->addChild(hole);

    RenderTexture* texture = RenderTexture::create(40, 40);
    texture->clear({0, 1, 0, 1});
    texture->draw(clip);
    show(texture)->setRotationSkewX(180);
    // The top row stays green because the view ends at 30 units. The inverted stencil cuts the
    // square from 10 to 30 out of the two middle rows.
    EXPECT_EQ(look(), "gggg rggr bggg bbgg");
}

TEST_F(RenderTextureTest, SavesAnUprightPicture) {
    TempFolder folder;
    Files::get().setWritablePath(folder.file(""));
    RenderTexture* texture = RenderTexture::create(40, 40);
    texture->clear();
    texture->draw(drawing.get());
    ASSERT_TRUE(texture->savePng("shot.png"));

    const Image saved = Image::load(folder.file("shot.png"));
    ASSERT_EQ(saved.width, 40);
    // Rows of the file count from the top, so y = 5 lies in the red half.
    const auto at = [&](int x, int y) { return &saved.pixels[size_t(y * 40 + x) * 4]; };
    EXPECT_EQ(at(5, 5)[0], 255);   // red above
    EXPECT_EQ(at(5, 35)[2], 255);  // blue below
    EXPECT_EQ(at(35, 35)[3], 0);   // and nothing there
    EXPECT_FALSE(texture->savePng("no such folder/shot.png"));
}

TEST_F(RenderTextureTest, WorksAgainAfterTheContextWasLost) {
    RenderTexture* texture = RenderTexture::create(40, 40);
    texture->draw(drawing.get());
    show(texture);
    loseGLContext();
    texture->draw(drawing.get());
    EXPECT_EQ(look(), "bb.. bb.. rrrr rrrr");
}

}  // namespace
