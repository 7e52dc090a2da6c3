// usage: campaign FIRST STEP   plays every STEP-th battle from number FIRST on, and prints a line
// each
//        campaign time         prints milliseconds: building a battle, its mean and its worst frame
//        campaign forms        likewise: building the main menu, the slowest pop-up, and its name
//        campaign map          likewise: the worst frame of flinging the level map up and down
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <set>

#include "core/ResourcePManager.h"
#include "core/startup/scene/MainMenuScene.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Files.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "tests/support/Campaign.h"
#include "tests/support/LevelMap.h"
#include "tests/support/Pilot.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace {

void play(size_t first, size_t step) {
    const std::vector<Sortie> sorties = allSorties();
    for (size_t i = first; i < sorties.size(); i += step) {
        const Outcome outcome = playThrough(sorties[i]);
        const char* result = !outcome.ended ? "HANGS" : outcome.livesLost == 0 ? "won" : "lost";
        std::printf("%s %s: %d s, %d lives\n", result, nameOf(sorties[i]).c_str(),
                    outcome.frames / 60, outcome.livesLost);
        std::fflush(stdout);
    }
}

// Of this thread's work, so that other programs do not count.
template <class Function>
double millisecondsOf(Function function) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    const double start = now();
    function();
    return now() - start;
}

// As the logo does, before any battle.
void loadSkeletons() {
    for (const auto& resource : the<ResourcePManager>().getResources()) {
        if (resource.kind != ResourcePManager::Skeleton) continue;
        the<cc::EditorDataManager>().getSpineAnimationDataBy(resource.name);
    }
}

// The last boss at its hardest, against full fire and two wingmen; from the first frame to the end.
bool timeBusiestBoss() {
    const Sortie sortie = Sortie::boss(32, 2).with(0, 1000);
    equipFor(sortie);
    const double building = millisecondsOf([&] { startBattle(sortie); });
    Director::get().getRunningScene()->setVisible(false);

    double sum = 0, worst = 0;
    int frames = 0;
    for (Pilot pilot; !Pilot::isDone() && frames < 60 * 600; ++frames) {
        pilot.steer();
        const double frame = millisecondsOf([] { passFrames(1); });
        sum += frame;
        worst = std::max(worst, frame);
    }
    std::printf("%f %f %f\n", building, sum / frames, worst);
    leaveBattle();
    return player().bossesKilled == 1;
}

// Each for the first time in the process, with its first frame, which loads pictures and letters.
void timeForms() {
    const std::set<std::string> kNoPopUps = {"preload",   "logo",   "cover",    "loading",
                                             "interface", "shop1",  "plane1",   "battle",
                                             "page3",     "events", "battle_ui"};
    player().setTopLevel(40);
    const double menu = millisecondsOf([] {
        Director::get().replaceScene(zok::MainMenuScene::create());
        passFrames(1);
    });
    forms().getRunningForm(0)->setVisible(false);

    std::pair<double, std::string> slowest;
    for (const std::string& name : forms().getFormNames()) {
        if (kNoPopUps.count(name)) continue;
        const double opening = millisecondsOf([&] {
            forms().popUpFormByName(name, false);
            passFrames(1);
        });
        slowest = std::max(slowest, {opening, name});
        while (forms().isPopUpFormExit()) forms().removePopUpForm();
        passFrames(1);
    }
    std::printf("%f %f %s\n", menu, slowest.first, slowest.second.c_str());
    leaveBattle();
}

// Without drawing, and faster than any finger.
bool timeLevelMap() {
    constexpr int kFrames = 300;  // each way
    Director::get().replaceScene(zok::MainMenuScene::create());
    passFrames(1);
    Director::get().getRunningScene()->setVisible(false);
    const auto* map = findLevelMap();
    if (!map || !map->getLandscape()) return false;

    double worst = 0;
    for (const float percent : {0, 100}) {
        map->getLandscape()->getScrollView()->scrollToPercentVertical(percent, kFrames / 60.0f,
                                                                      true);
        for (int frame = 0; frame <= kFrames; ++frame) {
            worst = std::max(worst, millisecondsOf([] { passFrames(1); }));
        }
    }
    std::printf("%f\n", worst);
    leaveBattle();
    return true;
}

}  // namespace

int main(int argc, char** argv) {
    // Never the player's.
    const TempFolder folder;
    engine::Files::get().setWritablePath(folder.file(""));
    engine::View view("campaign", {480, 854});
    view.setDesignResolution({480, 854}, engine::ResolutionPolicy::ShowAll);
    Director::get().setView(&view);
    Director::get().runScene(engine::Scene::create());
    loadGame(COMPILED_ASSETS);
    loadSkeletons();
    finishTutorials();

    bool done = true;
    if (argc == 3) {
        play(size_t(std::atoi(argv[1])), size_t(std::max(std::atoi(argv[2]), 1)));
    } else if (argc == 2 && argv[1] == std::string("forms")) {
        timeForms();
    } else if (argc == 2 && argv[1] == std::string("map")) {
        done = timeLevelMap();
    } else {
        done = timeBusiestBoss();
    }
    Director::get().setView(nullptr);
    return done ? 0 : 1;
}
