/*
 * Puts the sample assets together into two still pages: a moment of battle and a panel of things
 * to win. Whole pictures are added by file name, smaller ones as frames of the atlases, and texts
 * as labels with a shadow. What is added later lies over what came before, so each page begins
 * with its background.
 */
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// From the atlases of the sample assets.
Sprite* addFrame(Node& page, const std::string& name, Vec2 position, float turn = 0) {
    // The lists are named on every call, so a page can ask for a frame without any set-up of its
    // own.
    for (const char* list : {"frags.plist", "bullets.plist", "flag.plist"}) {
        SpriteFrameCache::get().addSpriteFramesWithFile(list);
    }
    Sprite* sprite = Sprite::createWithSpriteFrameName(name);
    sprite->setPosition(position);
    sprite->setRotation(turn);
    page.addChild(sprite);
    return sprite;
}

void addText(Node& page, const std::string& text, float size, Vec2 position) {
    // A soft dark shadow keeps the letters readable on a bright background.
    Label* label = Label::createWithTTF({"fonts/ziti_2.ttf", size, 0}, text);
    label->setPosition(position);
    label->enableShadow({0, 0, 30, 160}, {0, -2}, 2);
    page.addChild(label);
}

// A moment of a battle, as the game puts it together from the sample assets.
void showBattle(Node& page) {
    addPicture(page, "background/space.png", {240, 300});
    addPicture(page, "vfs/queen.png", {240, 660});
    // Everything here is mirrored about the middle at 240: the darts, for instance, stand at 80
    // and 400.
    for (const float x : {-1.f, 1.f}) {
        addPicture(page, "vfs/dart.png", {240 + 160 * x, 560});
        addPicture(page, "vfs/disc.png", {240 + 105 * x, 480});
        addFrame(page, "img/lan2.png", {240 + 85 * x, 135});
        for (int i = 0; i < 4; ++i) {
            // A quarter turn sets the shots upright along their way from the ship to the queen.
            addFrame(page, "bullets/bolt-ember.png", {240 + 14 * x, 250 + 75.f * float(i)}, -90);
            addFrame(page, "bullets/needle-amber.png", {240 + 85 * x, 200 + 90.f * float(i)}, -90);
        }
    }
    for (int i = 0; i < 9; ++i) {
        // Nine orbs on an arc of radius 200 below the queen, 0.3 radians apart from -1.2 to 1.2.
        // The fifth has no turn and lies straight down, at 240, 420.
        const Vec2 way = Vec2(0, -200).rotated((float(i) - 4) * 0.3f);
        addFrame(page, "bullets/orb-magenta.png", Vec2(240, 620) + way);
    }
    addFrame(page, "img/z3_0.png", {240, 160});
    addFrame(page, "img/zuan1.png", {90, 330})->setScale(0.65f);
    addFrame(page, "img/sdj_ld1.png", {400, 380})->setScale(0.5f);
    addFrame(page, "img/bsxt.png", {240, 812});
    addText(page, "Queen of the Violet Abyss", 20, {240, 786});

    Label* score = Label::createWithBMFont("fonts/numbers.fnt", "12,450K");
    score->setPosition({240, 40});
    page.addChild(score);
}

// What can be won, on the panel of the first screens.
void showTreasures(Node& page) {
    const char* const kThings[] = {"zuan0", "zuan1", "zuan2",   "pvp1",    "pvp2", "pvp3",
                                   "pvp4",  "ce5",   "ce17",    "ce24",    "ce35", "lan3",
                                   "lan6",  "lan9",  "zuan3_5", "zuan3_13"};
    addPicture(page, "logo/title.png", {240, 770})->setScale(0.5f);
    addPicture(page, "screens/sheet.png", {240, 470})->setScale(0.5f);
    // Four columns and four rows: thing 5 is in column 1 and row 1, at 195, 447. The limit of 16
    // must match the number of names above.
    for (int i = 0; i < 16; ++i) {
        Sprite* thing = addFrame(page, "img/" + std::string(kThings[i]) + ".png",
                                 {105 + 90.f * float(i % 4), 525 - 78.f * float(i / 4)});
        // Frames differ in size, so each is scaled by its own width to be 68 wide.
        thing->setScale(68 / thing->getContentSize().width);
    }
    addPicture(page, "screens/accept.png", {240, 180})->setScale(0.5f);
    addText(page, "Take them all", 28, {240, 184});
}

const Pages pages{{"sample-battle", 1, showBattle}, {"sample-treasures", 1, showTreasures}};

}  // namespace

}  // namespace gallery
