/*
 * Checks the way from nodes to pixels: the order of drawing, the joining of quads into draw calls,
 * and what survives a lost GL context. Tests put coloured squares into the scene, run frames and
 * then read pixels or the renderer's count of draw calls. Where a sprite cannot produce the wanted
 * input, a node that calls a function of the test hands quads, triangles or GL code to the
 * renderer while the scene is visited. The renderer, the dispatcher and the GL state are shared by
 * all nodes, so several tests check that one node's work does not disturb the next.
 */
#include <GLES2/gl2.h>

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

// Calls a function of the test instead of drawing something itself.
class Painter : public Node {
public:
    static Painter* create(std::function<void(Renderer*, const Transform&)> paint) {
        auto* painter = engine::create<Painter>();
        painter->paint_ = std::move(paint);
        return painter;
    }
    void draw(Renderer* renderer, const Transform& transform, uint32_t) override {
        paint_(renderer, transform);
    }

private:
    std::function<void(Renderer*, const Transform&)> paint_;
};

class RendererTest : public Stage {
protected:
    // The squares share one white texture and differ only in tint, position and what a test
    // changes later, so they start out with the same material.
    Sprite* addSquare(Color4B color, Vec2 position) {
        Sprite* sprite = Sprite::createWithTexture(white_.get());
        sprite->setColor(color.rgb());
        sprite->setPosition(position);
        scene->addChild(sprite);
        return sprite;
    }
    // The count belongs to the last frame, so a frame has to run first. The tests expect 0 for a
    // scene without visible nodes; the number is that of the squares alone.
    int drawCalls() {
        frames();
        return Director::get().getRenderer()->getDrawCalls();
    }

    RefPtr<Texture> white_ = Texture::create(plainPicture(kWhite, 20, 20));
};

TEST_F(RendererTest, TheWindowHasAStencilAndNoMultisampling) {
    const struct {
        GLenum name;
        GLint value;
    } rows[] = {{GL_RED_BITS, 8},    {GL_GREEN_BITS, 8},   {GL_BLUE_BITS, 8}, {GL_ALPHA_BITS, 8},
                {GL_DEPTH_BITS, 24}, {GL_STENCIL_BITS, 8}, {GL_SAMPLES, 0}};
    for (const auto& row : rows) {
        // A query that GL rejects leaves the variable untouched, and -1 matches none of the rows.
        GLint value = -1;
        glGetIntegerv(row.name, &value);
        EXPECT_EQ(value, row.value) << std::hex << row.name;
    }
}

TEST_F(RendererTest, GlobalZComesBeforeTheOrderInTheTreeAlsoWithTheDepthTest) {
    Sprite* low = addSquare(kRed, {100, 100});
    Sprite* high = addSquare(kGreen, {100, 100});
    for (bool depthTest : {false, true}) {
        Director::get().getRenderer()->setDepthTest(depthTest);
        frames();
        EXPECT_EQ(pixel(100, 100), kGreen);
        // Both squares cover the same place, and the later child wins while the values are equal.
        // With 1 against 0 the earlier child comes to the top, with 2 against 1 the later one
        // again.
        low->setGlobalZOrder(1);
        frames();
        EXPECT_EQ(pixel(100, 100), kRed);
        high->setGlobalZOrder(2);
        frames();
        EXPECT_EQ(pixel(100, 100), kGreen);
        // Equal values again, so that the pass with the depth test starts from the same order.
        low->setGlobalZOrder(0);
        high->setGlobalZOrder(0);
    }
    Director::get().getRenderer()->setDepthTest(false);
}

TEST_F(RendererTest, NeighboursWithOneMaterialAreOneDrawCall) {
    std::vector<Sprite*> squares;
    for (int i = 0; i < 300; ++i) squares.push_back(addSquare(kRed, {float(i), 100}));
    EXPECT_EQ(drawCalls(), 1);

    // One square with another material splits the run in two: 0 to 99, then 100, then 101 to 299.
    squares[100]->setBlendFunc(BlendFunc::kAdditive);
    EXPECT_EQ(drawCalls(), 3);
    // Square 101 leaves the last run at its beginning, so only one call is added: 0 to 99, 100,
    // 101, 102 to 299.
    squares[101]->setTexture(Texture::create(plainPicture(kWhite, 2, 2)));
    EXPECT_EQ(drawCalls(), 4);
    // Square 200 lies inside the last run, which becomes 102 to 199, 200 and 201 to 299: two calls
    // more.
    squares[200]->setGLProgramState(
        GLProgramState::create(GLProgram::getByName(GLProgram::kPositionTextureColorNoMvp)));
    EXPECT_EQ(drawCalls(), 6);
}

TEST_F(RendererTest, WhatCannotBeSeenIsNotSubmitted) {
    // The square is 20 wide, so its right edge is at -1. Turned by 45 degrees it reaches about
    // 14.1 from its middle, which is x = 3.
    Sprite* sprite = addSquare(kRed, {-11, 100});
    EXPECT_EQ(drawCalls(), 0);
    sprite->setRotation(45);  // a corner looks in
    EXPECT_EQ(drawCalls(), 1);
    // The lower edge is at 855, just above a window 854 high.
    sprite->setPosition(240, 865);
    sprite->setRotation(0);
    EXPECT_EQ(drawCalls(), 0);
}

TEST_F(RendererTest, MoreQuadsThanAnIndexCanCount) {
    scene->addChild(Painter::create([&](Renderer* renderer, const Transform& transform) {
        const auto square = [](float x, Color4B color) {
            // Corners go lower left, lower right, upper left, upper right.
            return Quad{{x, 0, 0, color, 0, 0},
                        {x + 10, 0, 0, color, 0, 0},
                        {x, 10, 0, color, 0, 0},
                        {x + 10, 10, 0, color, 0, 0}};
        };
        // 40000 quads have 160000 corners, but a 16-bit index reaches only 65536, so one call
        // cannot hold them. The first and the last quad are coloured to show that both ends
        // arrive, and the blue one that a later submission still lands in its place.
        std::vector<Quad> quads(40000);
        quads.front() = square(100, kRed);
        quads.back() = square(200, kGreen);
        renderer->addQuads(0, {}, quads.data(), int(quads.size()), transform);
        const Quad blue = square(300, kBlue);
        renderer->addQuads(0, {}, &blue, 1, transform);
    }));
    frames();
    EXPECT_EQ(pixel(105, 5), kRed);
    EXPECT_EQ(pixel(205, 5), kGreen);
    EXPECT_EQ(pixel(305, 5), kBlue);
}

TEST_F(RendererTest, ACustomCommandFindsNothingBoundAndMayLeaveAnythingBehind) {
    addSquare(kRed, {100, 100});
    // Stays -1 if the command never runs. Names of GL objects are not negative, so a sum of 0
    // means that none of the three is bound.
    int bound = -1;
    scene->addChild(Painter::create([&](Renderer* renderer, const Transform&) {
        renderer->addCustom(0, [&] {
            bound = 0;
            for (GLenum name : {GL_ARRAY_BUFFER_BINDING, GL_ELEMENT_ARRAY_BUFFER_BINDING,
                                0x85B5 /* vertex array */}) {
                GLint value = 0;
                glGetIntegerv(name, &value);
                bound += value;
            }

            unsigned arrays = 0, buffer = 0;
            getVertexArrays()->generate(1, &arrays);
            // Bound first, because the element buffer and the enabled attribute set below are
            // recorded in the bound vertex array.
            getVertexArrays()->bind(arrays);
            glGenBuffers(1, &buffer);
            glBindBuffer(GL_ARRAY_BUFFER, buffer);
            glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
            glEnableVertexAttribArray(GLProgram::kColor2);
            glDisable(GL_BLEND);
            glUseProgram(0);
            glActiveTexture(GL_TEXTURE3);
            glBindTexture(GL_TEXTURE_2D, 0);
        });
    }));
    // Half opaque, so that it needs the blending which the command has switched off: 255 x 128 /
    // 255 gives 128 over black, while unblended green would be 255.
    addSquare(kGreen, {200, 100})->setOpacity(128);
    frames();
    EXPECT_EQ(bound, 0);
    EXPECT_EQ(pixel(100, 100), kRed);
    EXPECT_TRUE(isNear(pixel(200, 100), {0, 128, 0, 255}));
}

// A beam, in the space of a turned node, with a picture that repeats upwards.
TEST_F(RendererTest, TrianglesWithARepeatedPictureOfAnySize) {
    RefPtr<Texture> texture = Texture::create(fourColours(20, 12));
    texture->setRepeat(false, true);
    EXPECT_EQ(texture->getContentSize(), Size(20, 12));

    Painter* beam = Painter::create([&](Renderer* renderer, const Transform& transform) {
        // v runs from 3 at the bottom to 0 at the top, so 36 units hold the 12 high picture three
        // times. Plain GLES2 does not repeat pictures whose sides are no powers of two.
        const Vertex corners[] = {{-10, 0, 0, kWhite, 0, 3},
                                  {10, 0, 0, kWhite, 1, 3},
                                  {-10, 36, 0, kWhite, 0, 0},
                                  {10, 36, 0, kWhite, 1, 0}};
        const uint16_t kTriangles[] = {0, 1, 2, 2, 1, 3};
        renderer->addTriangles(0, {texture.get(), nullptr, {}}, corners, 4, kTriangles, 6,
                               transform);
    });
    beam->setPosition(100, 200);
    // Clockwise, so the beam's upward axis points right and its left side lies above: (x, y) in
    // the node is at (100 + y, 200 - x). Pixel (103, 205) is (-5, 3), the lower left of the first
    // repeat, hence blue.
    beam->setRotation(90);
    addSquare(kRed, {50, 50});
    scene->addChild(beam);
    frames();
    for (float piece : {0, 12, 24}) {
        EXPECT_EQ(pixel(103 + piece, 205), kBlue) << piece;
        EXPECT_EQ(pixel(103 + piece, 195), kWhite) << piece;
        EXPECT_EQ(pixel(109 + piece, 205), kRed) << piece;
        EXPECT_EQ(pixel(109 + piece, 195), kGreen) << piece;
    }
}

TEST_F(RendererTest, APictureThatIsReplacedWhileNodesAreVisitedIsStillDrawn) {
    Sprite* sprite = addSquare(kWhite, {100, 100});
    sprite->setTexture(Texture::create(plainPicture(kRed, 20, 20)));
    // Afterwards the sprite is the red texture's only holder, so replacing it during the visit
    // gives up the last reference.
    drainDeferredReleases();
    // Added after the sprite and thus visited after it, when the sprite has already submitted its
    // red picture for this frame.
    scene->addChild(
        Painter::create([&](Renderer*, const Transform&) { sprite->setTexture(white_.get()); }));
    frames();
    EXPECT_EQ(pixel(100, 100), kRed);
    frames();
    EXPECT_EQ(pixel(100, 100), kWhite);
}

TEST_F(RendererTest, EverythingComesBackWithANewContext) {
    const TempFolder folder;
    const std::string file = folder.file("context.png");
    ASSERT_TRUE(fourColours(20, 20).savePng(file));
    Sprite* fromFile = Sprite::create(file);
    fromFile->setPosition(100, 100);
    scene->addChild(fromFile);
    addSquare(kRed, {200, 100})
        ->setGLProgramState(
            GLProgramState::create(GLProgram::getByName(GLProgram::kPositionTextureColorNoMvp)));
    frames();

    unsigned whenTold = 0;
    EventDispatcher* dispatcher = Director::get().getEventDispatcher();
    // Notes the texture's GL name at the moment of the event: listeners may count on textures that
    // exist again.
    const RefPtr<CustomListener> listener = dispatcher->addCustomListener(
        "event_renderer_recreated", [&](CustomEvent*) { whenTold = white_->getName(); });
    loseGLContext();
    EXPECT_NE(whenTold, 0u);
    frames();
    EXPECT_EQ(pixel(200, 100), kRed);
    EXPECT_EQ(pixel(95, 105), kRed);
    EXPECT_EQ(pixel(105, 95), kWhite);
    // The callback refers to locals of this test and must not outlive them.
    dispatcher->removeListener(listener.get());
}

// As the game's managers do it while the process ends.
TEST_F(RendererTest, WithoutAWindowEverythingGoesOnUndrawn) {
    Sprite* sprite = addSquare(kWhite, {100, 100});
    loseGLContext([&] {
        // The sprite still holds the white texture until the next line replaces it, so it is given
        // up while there is no context.
        white_ = nullptr;
        sprite->setTexture(Texture::create(plainPicture(kRed, 20, 20)));
        sprite->getTexture()->setSmooth(false);
        // Swaps red and green, so that the red picture appears green only if both the texture and
        // the program made without a context work in the new one.
        sprite->setGLProgramState(GLProgramState::create(
            GLProgram::create(GLProgram::vertexTextOf(GLProgram::kPositionTextureColorNoMvp),
                              std::string(GLProgram::kFragmentHead) +
                                  "void main() { gl_FragColor = texture2D(u_texture, "
                                  "v_texCoord).grba; }")));
        frames(2);
    });
    frames();
    EXPECT_EQ(pixel(100, 100), kGreen);
}

}  // namespace
