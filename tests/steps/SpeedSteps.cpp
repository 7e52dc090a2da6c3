// Steps that time the game for `./bench`. Each prints lines "figure NAME MILLISECONDS [LABEL]".

#include <GLES2/gl2.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <numeric>
#include <set>

#include "core/startup/scene/GameScene.h"
#include "core/startup/scene/MainMenuScene.h"
#include "engine/base/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/service/HttpClient.h"
#include "player/GameData.h"
#include "tests/steps/Steps.h"
#include "tests/support/Campaign.h"
#include "tests/support/LevelMap.h"
#include "tests/support/Pilot.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/UIManager.h"

namespace {

// Logic is counted in this thread's work, so that other programs do not disturb it. The software
// renderer has threads of its own, and only the wall's clock sees them.
constexpr clockid_t kThread = CLOCK_THREAD_CPUTIME_ID, kWall = CLOCK_BOOTTIME;

double millisecondsOn(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

template <class Function>
double millisecondsOf(clockid_t clock, Function function) {
    const double start = millisecondsOn(clock);
    function();
    return millisecondsOn(clock) - start;
}

void print(const char* figure, double milliseconds, const std::string& label = "") {
    std::printf("figure %s %f %s\n", figure, milliseconds, label.c_str());
    std::fflush(stdout);
}

double timeLogic(Script& script) {
    return millisecondsOf(kThread, [&] { script.runFramesUnseen(1); });
}

double timeWholeFrame(Script& script) {
    return millisecondsOf(kWall, [&] {
        script.runFrameDrawn();
        glFinish();  // without a display nobody else waits for the picture
    });
}

// --- the start

double startOfProcess() {
    constexpr int kFieldsBefore = 21;
    std::ifstream status("/proc/self/stat");
    std::string skipped;
    for (int i = 0; i < kFieldsBefore; ++i) status >> skipped;
    double ticks = 0;
    status >> ticks;
    return ticks * 1e3 / double(sysconf(_SC_CLK_TCK));
}

// With the virtual machine, the host and the window. The frames of the fixed waits run without a
// pause, and of each scene only the first picture is drawn.
void timeStart(Script& script) {
    constexpr int kLongestStart = 1200;
    // Only scripts wait for the servers and for the host's answers.
    engine::HttpClient::get().stopWaitingForAnswers();
    engine::Clock::setFollower(nullptr);
    const Scene* drawn = nullptr;
    for (int frame = 0; frame < kLongestStart; ++frame) {
        const Scene* scene = Director::get().getRunningScene();
        const bool isTitle = findForm("cover");
        if (Director::get().isInTransition() || (scene == drawn && !isTitle)) {
            script.runFramesUnseen(1);
            continue;
        }
        timeWholeFrame(script);
        drawn = scene;
        if (isTitle) return print("start", millisecondsOn(kWall) - startOfProcess());
    }
    script.fail("the title does not come");
}

// --- forms and battles

// With its first frame, and with all its pictures still to be read, as it is after a battle.
template <class Function>
double timeOpening(Script& script, Function open) {
    engine::TextureCache::get().removeUnusedTextures();
    return millisecondsOf(kThread, open) + timeLogic(script);
}

double timeMainMenu(Script& script) {
    Director::get().replaceScene(Scene::create());
    script.runFramesUnseen(2);
    return timeOpening(script, [] { Director::get().replaceScene(zok::MainMenuScene::create()); });
}

// Each for the first time in the process.
void timeForms(Script& script) {
    const std::set<std::string> kNoPopUps = {"preload",   "logo",   "cover",    "loading",
                                             "interface", "shop1",  "plane1",   "battle",
                                             "page3",     "events", "battle_ui"};
    print("menu", timeMainMenu(script));

    std::pair<double, std::string> slowest;
    for (const std::string& name : forms().getFormNames()) {
        if (kNoPopUps.count(name)) continue;
        const double opening = timeOpening(script, [&] { forms().popUpFormByName(name, false); });
        slowest = std::max(slowest, {opening, name});
        removeAllPopUps();
        script.runFramesUnseen(1);
    }
    print("pop-up", slowest.first, slowest.second);
}

// Up and down, faster than any finger.
void timeLevelMap(Script& script) {
    constexpr int kFrames = 300;  // each way
    const auto* map = findLevelMap();
    if (!map || !map->getLandscape()) return script.fail("there is no map");

    double worst = 0;
    for (const float percent : {0, 100}) {
        map->getLandscape()->getScrollView()->scrollToPercentVertical(percent, kFrames / 60.0f,
                                                                      true);
        for (int frame = 0; frame <= kFrames; ++frame) worst = std::max(worst, timeLogic(script));
    }
    print("map", worst);
}

void beginBattle(Script& script, const Sortie& sortie) {
    equipFor(sortie);
    prepareSortie(sortie);
    print("building",
          timeOpening(script, [] { Director::get().replaceScene(zok::GameScene::create()); }));
}

// With the region's sky, which comes in after the start.
void timeLevel(Script& script) {
    constexpr int kFrames = 600;
    beginBattle(script, Sortie::level(25).with(0, 1000));
    Pilot pilot;
    double worst = 0;
    for (int frame = 0; frame < kFrames; ++frame) {
        pilot.steer();
        worst = std::max(worst, timeLogic(script));
    }
    print("level", worst);
}

// The last boss at its hardest, against full fire and two wingmen. Gives the times of all frames,
// from the first to the end.
std::vector<double> fightBusiestBoss(Script& script, double (*timeFrame)(Script&)) {
    constexpr size_t kLongestFight = 10 * 60 * 60;
    beginBattle(script, Sortie::boss(32, 2).with(0, 1000));

    std::vector<double> frames;
    for (Pilot pilot; !Pilot::isDone() && frames.size() < kLongestFight;) {
        pilot.steer();
        frames.push_back(timeFrame(script));
    }
    if (player().bossesKilled != 1) script.fail("the boss was not beaten");
    return frames;
}

template <class Iterator>
double meanOf(Iterator first, Iterator last) {
    return std::accumulate(first, last, 0.0) / double(last - first);
}

void timeBossLogic(Script& script) {
    const std::vector<double> frames = fightBusiestBoss(script, timeLogic);
    if (frames.empty()) return;
    print("mean", meanOf(frames.begin(), frames.end()));
    print("worst", *std::max_element(frames.begin(), frames.end()));
}

// A frame of the second that takes longest.
void timeBossFrames(Script& script) {
    constexpr int kSecond = 60;
    const std::vector<double> frames = fightBusiestBoss(script, timeWholeFrame);
    double worst = 0;
    for (auto first = frames.begin(); frames.end() - first >= kSecond; ++first) {
        worst = std::max(worst, meanOf(first, first + kSecond));
    }
    print("frame", worst);
}

const Steps kSteps{
    {"time start", "", timeStart},     {"time forms", "", timeForms},
    {"time map", "", timeLevelMap},    {"time level", "", timeLevel},
    {"time logic", "", timeBossLogic}, {"time frames", "", timeBossFrames},
};

}  // namespace
