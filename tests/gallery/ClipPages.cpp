#include "engine/draw/DrawNode.h"
#include "tests/gallery/Page.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/ClipAniPlayer.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

using cc::AnimationData;
using cc::AniPlayer;
using cc::ClipAniPlayer;
using engine::Node;
using engine::Vec2;

namespace gallery {

namespace {

// The eight ways in which a clip can show a part, and below their mirror images. The cross is the
// clip's origin, the green box what can be hit.
void showTransforms(Node& page) {
    for (int i = 0; i < 16; ++i) {
        AnimationData clip;
        clip.pictures = {{"mark.png", {}}};
        clip.modules = {{0, engine::Rect(0, 0, 80, 60)}};
        clip.parts = {{i % 8, 0, Vec2(4, -4), -1}};
        clip.frames = {{0, 0, 0, 1}};
        clip.keyFrames.resize(1);
        clip.actions = {{0, 1}};
        clip.collisionBoxes = {engine::Rect(4, 4, 40, 40)};

        auto* player = ClipAniPlayer::create(std::make_shared<AnimationData>(clip), {-1, 0});
        const bool mirrored = i >= 8;
        player->setPosition((mirrored ? 125 : 20) + 110.0f * float(i % 4),
                            800 - 200.0f * float(i / 4));
        player->setFlippedX(mirrored);
        player->setShowColAtkBoxRect(true);
        page.addChild(player);

        auto* cross = engine::DrawNode::create();
        cross->drawSolidRect({-6, -1}, {6, 1}, {1, 1, 1, 1});
        cross->drawSolidRect({-1, -6}, {1, 6}, {1, 1, 1, 1});
        cross->setPosition(player->getPosition());
        page.addChild(cross);
    }
}

// Enemies as they fly, at two moments.
void showClips(Node& page) {
    the<cc::SceneCommonDataManager>().initWithFile("Scene/scene.config");
    const char* const kEnemies[] = {"spinner", "hornet", "mine", "crab"};
    for (int i = 0; i < 12; ++i) {
        AniPlayer* player = AniPlayer::create(kEnemies[i / 3], 0);
        player->setPosition(90 + 150.0f * float(i % 3), 740 - 200.0f * float(i / 3));
        player->setScale(1.8f);
        // Not all in step.
        for (int step = 0; step < 7 * (i % 3); ++step) {
            player->getInnerPlayer()->setSelfUpdate(false);
            player->update(0);
            player->getInnerPlayer()->setSelfUpdate(true);
        }
        page.addChild(player);
    }
}

// The same skeleton as a picture like any other, at three speeds, and with a node in its slot.
void showSkeletons(Node& page) {
    for (int i = 0; i < 9; ++i) {
        AniPlayer* player = AniPlayer::create("gold", 0);
        player->setPosition(90 + 150.0f * float(i % 3), 740 - 150.0f * float(i / 3));
        player->setScale(2.5f);
        player->getInnerPlayer()->setPlayRate(0.5f + 0.5f * float(i / 3));
        page.addChild(player);
    }
    cc::Spine* coin = cc::Spine::create("gold");
    coin->setAnimation(0, "gold_01", true);
    coin->setPosition(240, 200);
    coin->setScale(4);
    auto* mark = engine::DrawNode::create();
    mark->drawSolidCircle({0, 0}, 7, {0.9f, 0.2f, 0.3f, 1});
    coin->addSlotChild("coin", mark);
    page.addChild(coin);
}

const Pages pages{{"clip-transforms", 2, showTransforms},
                  {"clips", 12, showClips},
                  {"clip-skeletons", 31, showSkeletons}};

}  // namespace

}  // namespace gallery
