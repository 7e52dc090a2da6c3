/*
 * Shows particle effects in a grid, each at a chosen age when the page's picture is taken. show
 * divides the page into cells, puts a stand and a caption into each, and schedules play on the
 * stand with a delay that follows from the age. play clears the stand and creates the effects
 * anew, through createEffect. The functions below it are tables of names and ages for the five
 * pages.
 */
#include "engine/action/Composites.h"
#include "engine/action/Moves.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "tests/gallery/Page.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/Particle.h"

namespace gallery {

namespace {

// One effect of the sample assets: a group, or lists that play together.
struct Exhibit {
    // Played together; the last name is also the caption.
    std::vector<std::string> names;
    // Must not exceed kFrames, since the delay before the first run is the difference between the
    // two.
    int age;             // in frames, when the page's picture is taken
    bool flies = false;  // for those that leave a trail
};

constexpr int kFrames = 60;
constexpr float kSecondsBetweenRuns = 3;

// Looks for a group of that name first and takes it for a particle list with its own file when
// there is none.
Node* createEffect(const std::string& name) {
    Node* group = the<cc::ExtendParticleDataManager>().createParticleGroupByName(name);
    return group ? group : cc::Particle::create("particles/" + name + ".plist");
}

void play(Node& stand, const Exhibit& exhibit) {
    // Takes away what is left of the run before, so that a stand holds one run at a time.
    stand.removeAllChildren();
    for (const std::string& name : exhibit.names) {
        Node* effect = createEffect(name);
        stand.addChild(effect);
        if (!exhibit.flies) continue;
        // Flies from 60 below the stand to 70 above it in 0.6 seconds, which is 36 frames. The
        // flying exhibits have an age of 34, so their picture shows them just before the end, with
        // the trail drawn out.
        effect->setPosition(0, -60);
        effect->runAction(MoveBy::create(0.6f, Vec2(0, 130)));
    }
}

void show(Node& page, int columns, const std::vector<Exhibit>& exhibits) {
    // The groups have to be loaded before the first run, because createEffect looks names up in
    // them.
    the<cc::ExtendParticleDataManager>().initWithFile("ParticleEx/particle.bin");
    addPicture(page, "background/space.png", {240, 427});
    // Rounds up, so a last row that is not full still counts: 5 exhibits in 3 columns would take 2
    // rows.
    const int rows = (int(exhibits.size()) + columns - 1) / columns;
    const Size cell(480 / float(columns), 854 / float(rows));
    int place = 0;
    for (const Exhibit& exhibit : exhibits) {
        // Fills the rows from the top left. With 3 columns and 4 rows a cell is 160 by 213.5, and
        // place 4 has its middle at x 240 and y 533.75.
        const Vec2 middle(cell.width * (float(place % columns) + 0.5f),
                          854 - cell.height * (float(place / columns) + 0.5f));
        ++place;
        Node* stand = Node::create();
        stand->setPosition(middle);
        page.addChild(stand);
        // The first run waits for the frames that the effect must not yet have lived: for an age
        // of 10 that is 50 of the 60 frames, or 50/60 of a second. The exhibit is captured by copy
        // because the vector it comes from is gone when the timer fires.
        stand->schedule(
            "play", [stand, exhibit](float) { play(*stand, exhibit); }, kSecondsBetweenRuns, -1,
            float(kFrames - exhibit.age) / 60);

        auto* label =
            engine::Label::createWithTTF({"fonts/ziti_2.ttf", 13, 0}, exhibit.names.back());
        // 12 units above the lower edge of the cell, whatever its height.
        label->setPosition(middle.x, middle.y - cell.height / 2 + 12);
        page.addChild(label, 1);
    }
}

void showGroups(Node& page) {
    show(page, 3,
         {{{"sdj"}, 10},
          {{"PVP_baoshi1"}, 10},
          {{"PVP_baoshi2"}, 10},
          {{"attack1"}, 34, true},
          {{"attack2"}, 10},
          {{"feijiwei"}, 34, true},
          {{"lap_coins"}, 16},
          {{"take_off"}, 14},
          {{"pvp_star"}, 18},
          {{"zhuanlv"}, 58},
          {{"zhuanlan"}, 58},
          {{"zhuanzi"}, 58}});
}

void showLargeGroups(Node& page) {
    show(page, 2,
         {{{"goldout"}, 32},
          {{"gold1"}, 32},
          {{"gold2"}, 20},
          {{"warp_in"}, 24},
          {{"boss_charge"}, 50},
          {{"boss_rage"}, 28}});
}

void showFeast(Node& page) {
    // One column gives each of the two the full width and half the height, 480 by 427.
    show(page, 1, {{{"shengdan"}, 48}, {{"coin_rain"}, 58}});
}

void showExplosions(Node& page) {
    // The two explosions appear several times at growing ages, so one picture shows their course:
    // the small one after 7 and 15 frames, the large one after 6, 14, 26 and 40.
    const std::vector<std::string> small = {"baozhaguangquan1", "baozha_s"};
    const std::vector<std::string> large = {"baozhalizi_l", "baozha_s1", "baozha_s2",
                                            "baozha_s3",    "baozha_s4", "baozhaguangquan2",
                                            "baozha_l"};
    show(page, 2,
         {{small, 7},
          {small, 15},
          {large, 6},
          {large, 14},
          {large, 26},
          {large, 40},
          {{"blast"}, 8},
          {{"baozhasuipian_boss"}, 22}});
}

// Twenty lists in 4 columns make 5 rows, with cells 120 wide.
void showLists(Node& page) {
    show(page, 4,
         {{{"hit"}, 6},
          {{"hit_cold"}, 6},
          {{"cleared"}, 7},
          {{"beam_end"}, 40},
          {{"flame"}, 40},
          {{"flame_blue"}, 40},
          {{"flame_cold"}, 40},
          {{"hurt"}, 50},
          {{"trail"}, 34, true},
          {{"trail_smoke"}, 34, true},
          {{"trail_cyan"}, 34, true},
          {{"getstar"}, 34, true},
          {{"item1"}, 16},
          {{"item2"}, 20},
          {{"item3"}, 14},
          {{"item4"}, 24},
          {{"item9"}, 16},
          {{"item13"}, 18},
          {{"itempower"}, 58},
          {{"aura_gold"}, 58}});
}

// The pages all wait kFrames, because the delays in show are counted towards that frame.
const Pages pages{{"particle-groups", kFrames, showGroups},
                  {"particle-groups-large", kFrames, showLargeGroups},
                  {"particle-groups-feast", kFrames, showFeast},
                  {"particle-lists", kFrames, showLists},
                  {"particle-lists-explosions", kFrames, showExplosions}};

}  // namespace

}  // namespace gallery
