// Steps on the level map.

#include "engine/scene/Director.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/map/LevelItem.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/steps/Steps.h"
#include "tests/support/LevelMap.h"
#include "tests/support/ShownForms.h"

namespace {

// Below the panel and above the tabs, as shares of the screen's height from its foot.
constexpr float kLowest = 0.16f, kHighest = 0.78f;
// Ends the search when a level is never laid out, so that the step fails instead of hanging.
constexpr int kMostJumps = 200;

// Tells reachLevel which way to go: a lower level in the landscape means that the wanted one is
// further up. For level 1 the answer is always false.
bool showsLevelBelow(const zok::LevelLandscape& landscape, int level) {
    while (--level > 0) {
        if (landscape.findLevel(level)) return true;
    }
    return false;
}

// Brings the level between the bars, and gives its place as scripts count it.
bool reachLevel(Script& script, int level, Vec2& place) {
    zok::LevelLandscape* landscape = findLevelMap() ? findLevelMap()->getLandscape() : nullptr;
    if (!landscape) return script.fail("the map is not there"), false;
    ScrollView& view = *landscape->getScrollView();
    const float height = Director::get().getVisibleSize().height;

    for (int jump = 0; jump < kMostJumps; ++jump) {
        // For a level that is not laid out yet, go a whole screen up or down and look again.
        float rise = showsLevelBelow(*landscape, level) ? height : -height;
        if (const zok::LevelItem* item = landscape->findLevel(level)) {
            const Vec2 world = item->convertToWorldSpace({});
            place = {world.x, height - world.y};
            if (world.y > kLowest * height && world.y < kHighest * height) return true;
            // Laid out but too near an edge: move just so far that it comes to the middle.
            rise = world.y - height / 2;
        }
        const float range = view.getInnerContainerSize().height - height;
        // The place runs from 0 at the foot to minus the range at the top, and the percentage from
        // 100 to 0. With a range of 4000, a place of -1000 and a rise of 800, the view jumps from
        // 75 to 55 %.
        view.jumpToPercentVertical(100 * (1 + (view.getInnerContainerPosition().y - rise) / range));
    }
    return script.fail("the map does not show the level"), false;
}

void tapLevel(Script& script) {
    Vec2 place;
    if (reachLevel(script, int(script.getNumber(0)), place)) script.tap(place);
    // Runs after a failure too.
    script.runFrames(30);
}

void showLevel(Script& script) {
    Vec2 place;
    reachLevel(script, int(script.getNumber(0)), place);
    script.runFrames(1);
}

// The sign-in and the offers of the day have been seen.
void calmDown(Script& script) {
    if (Node* map = findLevelMap()) map->stopAllActions();
    player().setFirstHasShowToday(true);
    player().setIsOldUserShowPvp(false);
    player().setIsPopRewardAD(false);
    player().newbieOfferPending = false;
    player().videoOfferPending = false;
    wingmen().setIsPopWQZengForm(false);
    if (zok::mapNews().hasNewBoxes()) zok::mapNews().remindOfBoxes();
    // Comes after the flags, so that pop-ups already open go as well.
    removeAllPopUps();
    script.runFrames(1);
}

const Steps kSteps{
    {"level", "N", tapLevel},
    {"show level", "N", showLevel},
    {"calm", "", calmDown},
};

}  // namespace
