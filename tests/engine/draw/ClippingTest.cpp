/*
 * Draws coloured blocks through clipping nodes and views and compares the result with a small
 * sketch of the screen. A sketch has one letter for each cell of 10 x 10 units, rows from the top
 * down, with a point where nothing was drawn. Each look renders a new frame first, so changes made
 * to a node between two looks must show in the second.
 */
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

constexpr Color4F kSolidRed(1, 0, 0, 1), kSolidGreen(0, 1, 0, 1);

// All clips look at an area of 40 x 40 units.
struct Clipping : Stage {
    static DrawNode* block(const Rect& rect, Color4F color = kSolidRed) {
        DrawNode* node = DrawNode::create();
        node->drawSolidRect(rect.origin, {rect.maxX(), rect.maxY()}, color);
        return node;
    }
    // Reaches beyond the area on all sides, so an empty cell is the work of a clip.
    static DrawNode* everything() { return block({-100, -100, 300, 300}); }
    std::string look() {
        frames();
        return sketch({0, 0, 40, 40}, 4, 4);
    }
};

TEST_F(Clipping, ShowsTheChildrenWhereTheStencilIsAndNothingElseIsCut) {
    ClippingNode* clip = ClippingNode::create();
    clip->addChild(everything());
    scene->addChild(clip);
    EXPECT_EQ(look(), "rrrr rrrr rrrr rrrr");

    // The stencil's whole tree counts, wherever the clipping node goes.
    Node* stencil = Node::create();
    stencil->addChild(block({0, 0, 20, 10}));
    stencil->addChild(block({10, 0, 10, 30}));
    clip->setStencil(stencil);
    EXPECT_EQ(look(), ".... .r.. .r.. rr..");
    // The stencil moves with the node by one cell each way, from the columns 0 and 1 to 1 and 2.
    clip->setPosition(10, 10);
    scene->addChild(block({30, 0, 10, 10}, kSolidGreen));
    EXPECT_EQ(look(), "..r. ..r. .rr. ...g");
    clip->setInverted(true);
    // The red now fills all but the stencil. The green block was added later and lies over it.
    EXPECT_EQ(look(), "rr.r rr.r r..r rrrg");
}

TEST_F(Clipping, InvertedClipWithAnEmptyStencilDrawsEverything) {
    ClippingNode* clip = ClippingNode::create(Node::create());
    clip->addChild(everything());
    clip->setInverted(true);
    clip->setAlphaThreshold(0.5f);
    scene->addChild(clip);
    EXPECT_EQ(look(), "rrrr rrrr rrrr rrrr");
}

TEST_F(Clipping, PictureCountsWhereItsAlphaIsAboveTheThreshold) {
    ClippingNode* clip = ClippingNode::create(Node::create());
    clip->addChild(everything());
    clip->setInverted(true);
    scene->addChild(clip);
    for (int i = 0; i < 2; ++i) {
        const uint8_t alpha = i == 0 ? 153 : 102;  // 0.6 and 0.4
        Sprite* shape =
            Sprite::createWithTexture(Texture::create(plainPicture({0, 0, 0, alpha}, 10, 10)));
        shape->setPosition(5 + 20 * float(i), 5);
        clip->getStencil()->addChild(shape);
    }
    // The shapes stand in the first and third cells of the lowest row; both are cut out, whatever
    // their alpha. Above a threshold of 0.5 only the first one counts.
    EXPECT_EQ(look(), "rrrr rrrr rrrr .r.r");  // by default the whole shape
    clip->setAlphaThreshold(0.5f);
    EXPECT_EQ(look(), "rrrr rrrr rrrr .rrr");
}

TEST_F(Clipping, ClipsNest) {
    // A view of the lower three quarters, in it a shape without its middle, in that a column.
    ClippingView* view = ClippingView::create({40, 30});
    ClippingNode* ring = ClippingNode::create(block({10, 10, 20, 10}));
    ring->setInverted(true);
    ClippingNode* column = ClippingNode::create(block({0, 0, 20, 40}));
    column->addChild(everything());
    ring->addChild(column);
    ring->addChild(block({30, 0, 10, 40}, kSolidGreen));
    view->addChild(ring);
    scene->addChild(view);
    // The view cuts off the top row, the ring the two middle cells of the third row, and the
    // column leaves red only in the first two cells of a row.
    EXPECT_EQ(look(), ".... rr.g r..g rr.g");
}

TEST_F(Clipping, StencilMayContainClips) {
    ClippingNode* shape = ClippingNode::create(block({0, 0, 20, 20}));
    shape->addChild(block({10, 0, 30, 40}));
    ClippingNode* clip = ClippingNode::create(shape);
    clip->addChild(everything());
    scene->addChild(clip);
    // Only the overlap of both blocks works as a stencil: x from 10 to 20, y from 0 to 20.
    EXPECT_EQ(look(), ".... .... .r.. .r..");
}

TEST_F(Clipping, StencilLivesWithTheNode) {
    struct Counter : Node {
        Counter() { scheduleUpdate(); }
        void update(float) override { ++updates; }
        int updates = 0;
    };
    const auto stencil = RefPtr<Counter>::adopt(new Counter);
    const RefPtr<ClippingNode> clip(ClippingNode::create(stencil.get()));
    frames(2);
    scene->addChild(clip.get());
    frames(2);
    EXPECT_EQ(stencil->updates, 2);
    clip->removeFromParent();
    scene->addChild(clip.get());
    frames(2);
    // Taking the node out ended the stencil's scheduled update, and adding it again does not bring
    // it back. The frames before the node first entered the scene did not count either.
    EXPECT_EQ(stencil->updates, 2);
}

TEST_F(Clipping, ViewCutsItsContentToItsSize) {
    ClippingView* view = ClippingView::create({20, 20});
    view->addChild(everything());
    scene->addChild(view);
    EXPECT_EQ(look(), ".... .... rr.. rr..");
    view->setContentSize({10, 20});
    view->setPosition(10, 0);
    view->setScale(2);
    EXPECT_EQ(look(), ".rr. .rr. .rr. .rr.");
    // A negative size shows nothing, not a mirrored area.
    view->setContentSize({-10, 20});
    EXPECT_EQ(look(), ".... .... .... ....");

    // Turned by an eighth: a diamond round (20, 20).
    view->setScale(1);
    view->setContentSize({34, 34});
    view->setAnchorPoint({0.5f, 0.5f});
    view->setPosition(20, 20);
    view->setRotation(45);
    // Half the diagonal is about 24. The middle of a corner cell is 15 + 15 = 30 away, measured
    // along the axes, and stays empty; its neighbour with 5 + 15 = 20 is filled.
    EXPECT_EQ(look(), ".rr. rrrr rrrr .rr.");
}

// The picture has borders and another scale there.
TEST_F(Clipping, ViewIsRightInEveryWindow) {
    setWindowSize({1200, 1708});
    ClippingView* view = ClippingView::create({20, 20});
    view->addChild(everything());
    view->setPosition(10, 10);
    scene->addChild(view);
    EXPECT_EQ(look(), ".... .rr. .rr. ....");
}

}  // namespace
