// usage: campaign FIRST STEP   plays every STEP-th battle from number FIRST on; prints a line each
#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "core/EngineNames.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Files.h"
#include "tests/support/Campaign.h"
#include "tests/support/TempFolder.h"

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

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) return 2;

    // Never the player's.
    const TempFolder folder;
    engine::Files::get().setWritablePath(folder.file(""));
    engine::View view("campaign", {480, 854});
    view.setDesignResolution({480, 854}, engine::ResolutionPolicy::ShowAll);
    Director::get().setView(&view);
    Director::get().runScene(engine::Scene::create());
    loadGame(COMPILED_ASSETS);
    finishTutorials();

    play(size_t(std::atoi(argv[1])), size_t(std::max(std::atoi(argv[2]), 1)));
    Director::get().setView(nullptr);
}
