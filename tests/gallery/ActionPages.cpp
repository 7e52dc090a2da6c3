/*
 * Draws still pages of the engine's actions and easing curves. Actions are not run by the
 * scheduler: each ship gets an action of its own, set by hand to one moment, so a row of ships
 * shows a whole course at once. The easing page plots the curve function directly as dots. The
 * list at the end ties each page name to the function that fills it.
 */
#include "engine/action/Appearance.h"
#include "engine/action/Ease.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// One ship for each of `count` moments of an action, from its start to its end.
void showMoments(Node& page, Vec2 start, Vec2 step, int count, ActionInterval* (*make)()) {
    // The moments are spread evenly with both ends included: seven ships stand at 0, 1/6, 2/6 and
    // so on up to 1. The count must be at least two, as one would divide zero by zero.
    for (int i = 0; i < count; ++i) {
        Sprite* ship = addPicture(page, "ship.png", start + step * float(i));
        ship->setScale(0.5f);
        ActionInterval* action = make();
        action->startWithTarget(ship);
        // The start is applied before the wanted moment, so each action passes through its
        // beginning as it would in a real run.
        action->update(0);
        action->update(float(i) / float(count - 1));
    }
}

// Every path from its start at the left to its end at the right.
void showMoves(Node& page) {
    using Make = ActionInterval* (*)();
    // The return type is spelled out because a lambda turns into this pointer type only if it
    // returns exactly ActionInterval*, not a pointer to the derived action.
    const Make paths[] = {
        []() -> ActionInterval* {
            return MoveBy::create(1, {380, 40});
        },
        []() -> ActionInterval* {
            return JumpBy::create(1, {380, 0}, 60, 3);
        },
        []() -> ActionInterval* {
            return BezierBy::create(1, {0, 160}, {380, -160}, {380, 0});
        },
        []() -> ActionInterval* {
            // The same five points as in the row below, so the two splines can be compared.
            return CatmullRomBy::create(1, {{0, 0}, {90, 50}, {190, -50}, {290, 50}, {380, 0}});
        },
        []() -> ActionInterval* {
            return CardinalSplineBy::create(1, 1,
                                            {{0, 0}, {90, 50}, {190, -50}, {290, 50}, {380, 0}});
        },
    };
    float y = 740;
    for (Make make : paths) {
        // No step between the ships: the action alone moves them apart. The five rows lie at 740
        // down to 120.
        showMoments(page, {50, y}, {0, 0}, 16, make);
        y -= 155;
    }
}

void showChanges(Node& page) {
    using Make = ActionInterval* (*)();
    const Make changes[] = {
        []() -> ActionInterval* { return ScaleBy::create(1, 0.3f, 2); },
        []() -> ActionInterval* { return RotateBy::create(1, 180); },
        []() -> ActionInterval* {
            return RotateBy::create(1, {0, 180, 0});
        },
        []() -> ActionInterval* { return SkewTo::create(1, 40, 0); },
        []() -> ActionInterval* {
            return OrbitCamera::create(1, {1, 0, 45}, {0, 80, 0});
        },
        []() -> ActionInterval* { return FadeOut::create(1); },
        []() -> ActionInterval* { return TintTo::create(1, 255, 60, 0); },
    };
    float y = 780;
    for (Make make : changes) {
        // These actions leave the ship in its place, so a step of 63 sets the moments side by
        // side, from 50 to 428.
        showMoments(page, {50, y}, {63, 0}, 7, make);
        y -= 116;
    }
}

// A column for each pace, a row for each curve: time runs to the right, the way upwards.
void showEasings(Node& page) {
    DrawNode* graph = DrawNode::create();
    page.addChild(graph);
    for (int row = 0; row < 10; ++row) {
        for (int column = 0; column < 3; ++column) {
            // Rows are 82 apart and boxes 50 high, which leaves 32 for a curve that swings beyond
            // its start or end.
            const Vec2 corner(40 + 145 * float(column), 775 - 82 * float(row));
            const Size size(110, 50);
            graph->setLineWidth(1);
            graph->drawRect(corner, corner + Vec2(size.width, size.height), {1, 1, 1, 0.3f});
            for (int i = 0; i <= 110; ++i) {
                const float t = float(i) / 110;
                // Row and column become enum values by their number, so the loop limits must
                // follow the enums Curve and Pace.
                const float way = ease(static_cast<Curve>(row), static_cast<Pace>(column), t);
                const Vec2 dot = corner + Vec2(size.width * t, size.height * way);
                graph->drawSolidRect(dot - Vec2(1, 1), dot + Vec2(1, 1), {1, 0.8f, 0.2f, 1});
            }
        }
    }
}

const Pages pages{{"action-moves", 1, showMoves},
                  {"action-changes", 1, showChanges},
                  {"action-easings", 1, showEasings}};

}  // namespace

}  // namespace gallery
