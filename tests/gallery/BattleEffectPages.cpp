/*
 * Shows the battle's Spine animations on gallery pages, over a picture of space. Each page lists
 * its effects as skeleton, animation, place and size, and show() turns the list into looping
 * nodes. Effects that belong together share a page.
 */
#include "engine/draw/Sprite.h"
#include "tests/gallery/Page.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace gallery {

namespace {

struct Effect {
    const char* skeleton;
    const char* animation;
    Vec2 position;
    // Entries that name no scale are shown at full size.
    float scale = 1;
};

void show(Node& page, std::initializer_list<Effect> effects) {
    addPicture(page, "space.png", {240, 427});
    for (const Effect& effect : effects) {
        cc::Spine* spine = cc::Spine::create(effect.skeleton);
        // Only some skeletons have a skin of this name; the others keep the one they start with.
        if (spine->findSkin("en")) spine->setSkin("en");
        // Looping on track 0, so an effect does not come to rest while the page is still shown.
        spine->setAnimation(0, effect.animation, true);
        spine->setPosition(effect.position);
        spine->setScale(effect.scale);
        page.addChild(spine);
    }
}

void showExplosions(Node& page) {
    show(page, {{"bossdie", "dabaozha", {240, 580}},
                {"bomb1", "0bomb1", {330, 180}},
                {"baozha", "16", {90, 180}}});
}

// As large as they are on the plane.
void showOnThePlane(Node& page) {
    show(page, {{"spinetx", "09", {240, 427}},
                {"hudun", "hudun_stand_02", {120, 680}},
                {"spinetx", "00chongci2", {360, 680}, 0.6f},
                {"max", "jinchang", {120, 380}, 0.6f},
                {"miss", "jinchang", {360, 380}, 0.6f},
                {"spinetx", "spiStr", {120, 150}},
                {"zuanzuan", "0", {280, 150}},
                {"zuanzuan", "1", {380, 150}}});
}

// The short pages are lambdas without captures, as they only name their effects.
const Pages pages{
    {"battle-explosions", 15, showExplosions},
    {"battle-on-the-plane", 20, showOnThePlane},
    {"battle-bomb", 52,
     [](Node& page) {
         show(page, {{"guidaopao", "guidaopao_3", {240, 427}}});
     }},
    {"battle-beam", 28,
     [](Node& page) {
         show(page, {{"guangshu", "guangshu2", {240, 427}}});
     }},
    {"battle-captions", 22,
     [](Node& page) {
         show(page, {{"warning", "warning_show", {240, 500}}, {"time", "time", {240, 220}}});
     }},
};

}  // namespace

}  // namespace gallery
