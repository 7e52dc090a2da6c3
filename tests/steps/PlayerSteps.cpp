// Steps that prepare the player and ask about him.

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <set>

#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "extension/io/uiData.h"
#include "extension/io/uiRms.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/steps/Steps.h"

namespace {

// Filled by "player untaught N" and read by reachLevel(). It is never emptied, so it also holds
// for later "player" steps of the same run.
std::set<int> untaught;

// Level 5 means that 4 is the highest one passed and 5 the top one. Tutorials are only marked as
// seen here; a lower level later doesn't take a mark back.
void reachLevel(int level) {
    player().setPassMaxLevelMode(level - 1, 0);
    player().setTopLevel(level);

    // Three tutorials belong to the first levels; a player beyond these has seen all.
    constexpr int kLastTutorial = 17;
    for (int tutorial = 1; tutorial <= kLastTutorial; ++tutorial) {
        // Level 3 marks tutorial 7, level 4 adds 10 and 11, and from level 5 on all 17 are marked,
        // except those in untaught.
        const int seenFrom = tutorial == 7 ? 3 : tutorial == 10 || tutorial == 11 ? 4 : 5;
        if (level >= seenFrom && !untaught.count(tutorial)) player().setIsLevelTeached(tutorial);
    }
}

// What "player NAME N" sets, in this order, and "expect NAME N" asks. Either may be missing.
struct Quantity {
    const char* name;
    // Without it "player" refuses the name.
    void (*set)(int);
    // Without it there is no "expect" step for the name, and countQuantities() leaves it out.
    int (*get)();
};

// The order counts: "untaught" must stand before "level", as reachLevel() reads what it has
// collected. Where there is only a way to add, the setter adds the difference: 500 coins with 200
// at hand adds 300, and a smaller wish adds a negative number.
const Quantity kQuantities[] = {
    {"untaught", [](int tutorial) { untaught.insert(tutorial); }, nullptr},
    {"merge-level", [](int level) { wingmen().bestAirId = level; },
     [] { return wingmen().bestAirId(); }},
    {"merge-coins", [](int coins) { wingmen().wingmanCoin = std::to_string(coins); },
     [] { return std::atoi(wingmen().wingmanCoin().c_str()); }},
    {"level", reachLevel, [] { return player().topLevel(); }},
    {"coins", [](int coins) { money().plusCoin(coins - money().getCoin()); },
     [] { return money().getCoin(); }},
    {"jewels", [](int jewels) { money().plusJewel(jewels - money().getJewel()); },
     [] { return money().getJewel(); }},
    // With what waits for the balance.
    {"allCoins", nullptr, [] { return money().getCoin() + money().getTempCoinNum(); }},
    {"allJewels", nullptr, [] { return money().getJewel() + money().getTempJewelNum(); }},
    {"normalBoxes", [](int boxes) { player().setNormalBoxCount(boxes); },
     [] { return player().normalBoxCount(); }},
    {"epicBoxes", [](int boxes) { player().setEpicBoxCount(boxes); },
     [] { return player().epicBoxCount(); }},
    {"debris", [](int debris) { player().setTitanDebrisCount(debris); },
     [] { return player().titanDebrisCount(); }},
    {"videos", [](int videos) { player().setWatchADCount(videos); },
     [] { return player().watchADCount(); }},
    {"pvpCoins", [](int coins) { rankedPvp().plusPvpCoin(coins - rankedPvp().pvpCoin()); },
     [] { return rankedPvp().pvpCoin(); }},
    {"pvpStars", [](int stars) { rankedPvp().plusPvpStar(stars - rankedPvp().pvpStar()); },
     [] { return rankedPvp().pvpStar(); }},
    {"stars", nullptr, [] { return money().stars(); }},
    {"power", nullptr, [] { return player().planeTotalPower(); }},
    {"openedBoxes", nullptr, [] { return player().getDailyNumManager(10); }},
    {"shopBadge", nullptr, [] { return player().shopRedPointCount; }},
    {"lives", nullptr, [] { return player().battleLifeCount; }},
};

const Quantity* findQuantity(const std::string& name) {
    const auto found = std::find_if(std::begin(kQuantities), std::end(kQuantities),
                                    [&](const Quantity& row) { return name == row.name; });
    return found == std::end(kQuantities) ? nullptr : found;
}

// The value comes from the text, not from getNumber(), whose result is dropped. atoi stops at the
// first character that doesn't belong to a whole number, so "12.9" gives 12.
int wholeNumber(Script& script, size_t argument) {
    script.getNumber(argument);
    return std::atoi(script.getText(argument).c_str());
}

void preparePlayer(Script& script) {
    const size_t count = script.getArgumentCount();
    for (size_t i = 0; i < count; i += 2) {
        const Quantity* quantity = findQuantity(script.getText(i));
        // All names are checked before anything changes, so a refused step leaves the player as he
        // was. The last condition catches a name without a number: of three arguments the third
        // has i = 2, and i + 1 is the count.
        if (!quantity || !quantity->set || i + 1 == count) {
            return script.fail("cannot set " + script.getText(i));
        }
    }

    uiData::privacyShowCount = 1;
    uiRms::writeRMS();
    // Loading precedes the amounts, because the setters that add a difference need the loaded
    // balance to start from.
    player().load();
    wingmen().load();
    rankedPvp().load();
    player().hasNewPlayer();
    player().setHasShowTeachUI();
    // The rows lead, not the arguments, so the order of kQuantities holds however the script puts
    // it: "level 5 untaught 9" still leaves tutorial 9 untaught. A name given twice is set twice,
    // which lets a script list several tutorials.
    for (const Quantity& quantity : kQuantities) {
        for (size_t i = 0; i < count; i += 2) {
            if (script.getText(i) == quantity.name) quantity.set(wholeNumber(script, i + 1));
        }
    }
}

// For values that are stored as they are.
void store(Script& script) {
    auto& saved = engine::KeyValueStore::get();
    saved.setString(script.getText(0), script.getTextFrom(1));
    // Written out at once, so that a restart finds it.
    saved.flush();
}

void expectStored(Script& script) {
    expectText(script, engine::KeyValueStore::get().getString(script.getText(0), ""),
               script.getTextFrom(1));
}

// In a file, so that a restart keeps it.
std::string notePath() {
    return engine::Files::get().writablePath() + "noted.txt";
}

void noteQuantities(Script&) {
    // Opening the file empties it, so a new note replaces the former one. Names must not contain
    // spaces, since expectGain() reads word by word.
    std::ofstream note(notePath());
    for (const auto& [name, amount] : countQuantities()) note << name << ' ' << amount << '\n';
}

void expectGain(Script& script, const std::string& name, int wanted) {
    std::ifstream note(notePath());
    std::string noted;
    // Without a file, or without the name in it, the loop runs out and the step fails below.
    for (int then = 0; note >> noted >> then;) {
        if (noted != name) continue;
        // With 100 noted and 130 now the gain is 30; a loss is negative. Names in the note come
        // from countQuantities(), so their rows have a get, on which this call relies.
        const int gain = findQuantity(name)->get() - then;
        if (gain != wanted) script.fail(name + " has changed by " + std::to_string(gain));
        return;
    }
    script.fail(name + " is not noted");
}

void expectUnchanged(Script& script) {
    for (size_t i = 0; i < script.getArgumentCount(); ++i) expectGain(script, script.getText(i), 0);
}

bool addExpectations() {
    for (const Quantity& quantity : kQuantities) {
        if (!quantity.get) continue;
        // The step keeps a reference to the row, not a copy. That holds because kQuantities lives
        // as long as the program; a list local to this function would not do.
        Script::addStep({std::string("expect ") + quantity.name, "N", [&quantity](Script& script) {
                             expectText(script, std::to_string(quantity.get()), script.getText(0));
                         }});
    }
    return true;
}

// The value is not used: its initialisation adds the steps. It must stay below kQuantities, since
// the variables of a file are initialised in the order of their definition.
const bool kHasExpectations = addExpectations();
const Steps kSteps{
    {"player", "PAIRS...", preparePlayer},
    {"saved", "KEY VALUE...", store},
    {"expect saved", "KEY VALUE...", expectStored},
    {"note", "", noteQuantities},
    {"expect gain", "NAME N",
     [](Script& script) { expectGain(script, script.getText(0), wholeNumber(script, 1)); }},
    {"expect unchanged", "NAMES...", expectUnchanged},
};

}  // namespace

// Leaves out rows that can only be set, such as "untaught". Both the note and its comparison
// depend on these names.
std::map<std::string, int> countQuantities() {
    std::map<std::string, int> amounts;
    for (const Quantity& quantity : kQuantities) {
        if (quantity.get) amounts[quantity.name] = quantity.get();
    }
    return amounts;
}
