/*
 * Fills gallery pages with drawn shapes, progress timers, nine-slice panels, clipped pictures and
 * render textures. A table at the end ties each page name to a function, which receives the page
 * node and hangs its examples on it at fixed places. The small helpers return nodes that already
 * sit on the page, so a caller can go on changing them. Shapes, clips and render textures share
 * one star outline.
 */
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/NineSliceSprite.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/RenderTexture.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

constexpr Color4F kGold(1, 0.75f, 0.2f, 1), kSea(0.1f, 0.6f, 0.9f, 1);

// What is drawn into the returned node is measured from the given position, so shapes can be
// described around their own centre.
DrawNode* addDrawing(Node& page, Vec2 position) {
    DrawNode* drawing = DrawNode::create();
    drawing->setPosition(position);
    page.addChild(drawing);
    return drawing;
}

// Ten corners, 36 degrees apart, lie in turn at the full radius and at 0.4 of it. For a radius of
// 90 the first is (0, 90) and the next is 36 away from the centre. The outline is concave, so
// filling it needs more than a fan of triangles from one corner.
std::vector<Vec2> star(float radius) {
    std::vector<Vec2> outline;
    for (int i = 0; i < 10; ++i) {
        outline.push_back(Vec2(0, i % 2 == 0 ? radius : radius * 0.4f).rotated(kPi * float(i) / 5));
    }
    return outline;
}

void showShapes(Node& page) {
    DrawNode* drawing = addDrawing(page, {120, 680});
    drawing->drawRect({-80, -60}, {80, 60}, kGold);
    // Changed between two outlines in the same node: the first keeps the width a new node has, the
    // second is 12 wide and partly transparent.
    drawing->setLineWidth(12);
    drawing->drawRect({-60, -40}, {60, 40}, {1, 1, 1, 0.4f});
    addDrawing(page, {360, 680})->drawSolidRect({-80, -60}, {80, 60}, kSea);
    addDrawing(page, {120, 480})->drawSolidCircle({0, 0}, 80, kGold);
    addDrawing(page, {360, 480})->drawSolidPolygon(star(90), kSea);
    DrawNode* faded = addDrawing(page, {240, 250});
    faded->drawSolidPolygon(star(120), kGold);
    // Opacity and rotation come after the star is drawn, so they have to reach shapes that the
    // node already holds.
    faded->setOpacity(110);
    faded->setRotation(20);
}

// Three rows of four: the column sets the percentage to 15, 40, 65 or 90, the row sets the manner.
// Row 0 keeps the defaults, row 1 runs in reverse and row 2 is a bar. For example, i = 6 is column
// 2 of row 1: 65 percent, reversed, at (295, 580).
void showProgress(Node& page) {
    for (int i = 0; i < 12; ++i) {
        ProgressTimer* timer = ProgressTimer::create(Sprite::create("ship.png"));
        timer->setPosition(75 + 110 * float(i % 4), 730 - 150 * float(i / 4));
        timer->setPercentage(float(i % 4 + 1) * 25 - 10);
        timer->setReverseDirection(i / 4 == 1);
        if (i / 4 == 2) {
            timer->setType(ProgressTimer::Type::Bar);
            timer->setMidpoint({0, 0});
            // The rate is 1 across and 0 upwards, so the percentage changes the width alone,
            // starting from the midpoint's side.
            timer->setBarChangeRate({1, 0});
        }
        page.addChild(timer);
    }
    for (int i = 0; i < 4; ++i) {
        ProgressTimer* timer = ProgressTimer::create(Sprite::create("panel.png"));
        timer->setPosition(75 + 110 * float(i), 270);
        timer->setType(ProgressTimer::Type::Bar);
        // The four rates are (1, 0), (0, 0), (1, 1) and (0, 1), so each pair of directions occurs
        // once, including the one in which neither changes. All four stand at 60 percent.
        timer->setBarChangeRate({i % 2 == 0 ? 1.0f : 0.0f, i / 2 == 0 ? 0.0f : 1.0f});
        timer->setMidpoint({0.5f, i == 3 ? 0.0f : 0.5f});
        timer->setPercentage(60);
        page.addChild(timer);
    }
}

void showNineSlices(Node& page) {
    const struct {
        Vec2 position;
        Size size;
    } examples[] = {{{240, 720}, {400, 160}},
                    {{110, 520}, {140, 180}},
                    {{330, 520}, {220, 60}},
                    {{240, 330}, {30, 100}}};
    // One picture is stretched to four sizes, from 400 x 160 down to 30 x 100, where little width
    // is left for the middle.
    for (const auto& example : examples) {
        NineSliceSprite* panel = NineSliceSprite::create("panel.png");
        panel->setPosition(example.position);
        panel->setContentSize(example.size);
        page.addChild(panel);
    }
    // The same file as an ordinary picture, to compare the corners and edges with.
    addPicture(page, "panel.png", {240, 180});
}

// The tile goes into the clip, not onto the page, so stencil and tile share the clip's origin and
// move together. The clip is returned so that the caller can still invert it or set its threshold.
ClippingNode* addClip(Node& page, Vec2 position, Node* stencil) {
    ClippingNode* clip = ClippingNode::create(stencil);
    clip->setPosition(position);
    addPicture(*clip, "tile.png", {0, 0})->setScale(3);
    page.addChild(clip);
    return clip;
}

void showClips(Node& page) {
    DrawNode* shape = DrawNode::create();
    shape->drawSolidPolygon(star(90), kGold);
    addClip(page, {120, 700}, shape);

    DrawNode* hole = DrawNode::create();
    hole->drawSolidPolygon(star(60), kGold);
    addClip(page, {360, 700}, hole)->setInverted(true);

    // The glow fades towards its edge: the threshold says how far it counts.
    for (int i = 0; i < 3; ++i) {
        ClippingNode* clip = addClip(page, {90 + 150 * float(i), 480}, Sprite::create("glow.png"));
        // The thresholds are 0.1, 0.45 and 0.8 from left to right.
        clip->setAlphaThreshold(0.1f + 0.35f * float(i));
    }

    for (float degrees : {0.0f, 30.0f}) {
        ClippingView* view = ClippingView::create({140, 100});
        // With the anchor in the middle, the view turns about its centre and the position means
        // that centre: x is 120 for 0 degrees and 360 for 30.
        view->setAnchorPoint({0.5f, 0.5f});
        view->setPosition(120 + degrees * 8, 240);
        view->setRotation(degrees);
        addPicture(*view, "tile.png", {70, 50})->setScale(4);
        // This place is 10 and 20 short of the view's far corner at (140, 100), so the part of the
        // ship that reaches past it shows the cut.
        addPicture(*view, "ship.png", {130, 80});
        page.addChild(view);
    }
}

// Above the picture as a plain sprite shows it, below turned upright.
void showRenderTextures(Node& page) {
    RenderTexture* texture = RenderTexture::create(400, 300);
    texture->clear({0, 0.2f, 0.3f, 1});
    // The scene has no parent to keep it, so this reference holds it until it has been drawn.
    const RefPtr<Node> scene(Node::create());
    addPicture(*scene, "ship.png", {100, 200});
    DrawNode* shape = DrawNode::create();
    shape->drawSolidPolygon(star(70), kGold);
    // A clip within the scene shows that stencils work in a texture as well as on the screen.
    addClip(*scene, {280, 100}, shape);
    texture->draw(scene.get());

    for (float degrees : {0.0f, 180.0f}) {
        Sprite* sprite = Sprite::createWithTexture(texture->getTexture());
        // The angle also sets the place: 0 gives y = 630 and 180 gives y = 270. Both sprites share
        // one texture.
        sprite->setPosition(240, 630 - degrees * 2);
        sprite->setRotationSkewX(degrees);
        page.addChild(sprite);
    }
}

const Pages pages{{"draw-clips", 1, showClips},
                  {"draw-shapes", 1, showShapes},
                  {"draw-nine-slices", 1, showNineSlices},
                  {"draw-progress", 1, showProgress},
                  {"draw-render-textures", 1, showRenderTextures}};

}  // namespace

}  // namespace gallery
