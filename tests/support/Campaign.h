#pragma once

#include <string>
#include <vector>

#include "tests/support/Pilot.h"
#include "tests/support/Sortie.h"

// Whole battles of the sample campaign, flown by the pilot without drawing.

// All levels and bosses, each at its three difficulties.
std::vector<Sortie> allSorties();
// "level 12 hard"
std::string nameOf(const Sortie& sortie);

// Gives the player what an average one has at that level; a boss counts as the level that it is met
// in.
void equipFor(const Sortie& sortie);

struct Outcome {
    bool ended = false;
    int livesLost = 0;
    bool lost = false;  // a player would not have had so many lives
    int frames = 0;
    int enemies = 0;  // shot down, a coin each
};
// The plane gets all the lives that it needs, so that every wave is played.
Outcome playThrough(const Sortie& sortie, unsigned seed = 1, const Pilot::Senses& senses = {});
