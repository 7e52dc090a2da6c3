// usage: campaign FIRST STEP [human] [BATTLE...]   plays every STEP-th of these battles, or of all,
// from number FIRST on, and prints a line for each flight. A human flies each of them ten times.
// Fails when there is no battle of a name. With a STEP of 0 that is all that it does.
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

constexpr unsigned kHumanFlights = 10;

struct Flight {
    Sortie sortie;
    unsigned seed;
};

// A battle is named with or without its difficulty.
bool isNamed(const Sortie& sortie, const std::string& battle) {
    return (nameOf(sortie) + " ").rfind(battle + " ", 0) == 0;
}

bool areKnown(const std::vector<std::string>& battles) {
    const std::vector<Sortie> sorties = allSorties();
    const auto isUnknown = [&](const std::string& battle) {
        return std::none_of(sorties.begin(), sorties.end(),
                            [&](const Sortie& sortie) { return isNamed(sortie, battle); });
    };
    const auto unknown = std::find_if(battles.begin(), battles.end(), isUnknown);
    if (unknown == battles.end()) return true;
    std::fprintf(stderr, "There is no battle \"%s\".\n", unknown->c_str());
    return false;
}

std::vector<Flight> plan(const std::vector<std::string>& battles, unsigned flights) {
    std::vector<Flight> plan;
    for (const Sortie& sortie : allSorties()) {
        const auto isMeant = [&](const std::string& battle) { return isNamed(sortie, battle); };
        if (!battles.empty() && std::none_of(battles.begin(), battles.end(), isMeant)) continue;
        for (unsigned seed = 1; seed <= flights; ++seed) plan.push_back({sortie, seed});
    }
    return plan;
}

void play(const Flight& flight, const Pilot::Senses& senses) {
    const Outcome outcome = playThrough(flight.sortie, flight.seed, senses);
    const char* result = !outcome.ended ? "HANGS" : outcome.lost ? "lost" : "won";
    std::printf("%s %s: %d s, %d enemies, %d lives\n", result, nameOf(flight.sortie).c_str(),
                outcome.frames / 60, outcome.enemies, outcome.livesLost);
    std::fflush(stdout);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) return 2;
    const size_t first = size_t(std::atoi(argv[1]));
    const size_t step = size_t(std::max(std::atoi(argv[2]), 0));
    std::vector<std::string> battles(argv + 3, argv + argc);
    const bool human = !battles.empty() && battles.front() == "human";
    if (human) battles.erase(battles.begin());
    if (!areKnown(battles)) return 2;
    if (step == 0) return 0;

    // Never the player's.
    const TempFolder folder;
    engine::Files::get().setWritablePath(folder.file(""));
    engine::View view("campaign", {480, 854});
    view.setDesignResolution({480, 854}, engine::ResolutionPolicy::ShowAll);
    Director::get().setView(&view);
    Director::get().runScene(engine::Scene::create());
    loadGame(COMPILED_ASSETS);
    finishTutorials();

    const std::vector<Flight> flights = plan(battles, human ? kHumanFlights : 1);
    for (size_t i = first; i < flights.size(); i += step) {
        play(flights[i], human ? Pilot::kHuman : Pilot::Senses());
    }
    Director::get().setView(nullptr);
}
