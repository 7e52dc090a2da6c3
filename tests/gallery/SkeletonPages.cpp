#include "engine/skeleton/SkeletonNode.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// A puppet at a moment of its animation; in the window it goes on from there.
SkeletonNode* addPuppet(Node& page, const std::string& name, const std::string& animation,
                        float moment, Vec2 position) {
    SkeletonNode* puppet = SkeletonNode::createWithFiles(name + ".json", "puppets.atlas");
    puppet->setAnimation(0, animation, true)->setTrackTime(moment);
    puppet->setPosition(position);
    page.addChild(puppet);
    return puppet;
}

// Eight moments of a step; two skins on the same bones, one of them mirrored below.
void showWalker(Node& page) {
    for (int i = 0; i < 8; ++i) {
        const Vec2 place(80 + 110 * float(i % 4), i < 4 ? 600 : 380);
        addPuppet(page, "walker", "walk", 0.1f * float(i), place)->setSkin("amber");
    }
    for (int i = 0; i < 3; ++i) {
        SkeletonNode* puppet =
            addPuppet(page, "walker", "walk", 0.27f * float(i), {100 + 140 * float(i), 120});
        puppet->setSkin("cyan");
        puppet->getSkeleton()->setScaleX(-1);
    }
}

// An arm that reaches for a star, pearls and a chain on their paths, and a window in the shape of a
// star.
void showMachine(Node& page) {
    addPuppet(page, "machine", "run", 0.4f, {240, 427});
}

const Pages pages{{"skeleton-walker", 1, showWalker}, {"skeleton-machine", 1, showMachine}};

}  // namespace

}  // namespace gallery
