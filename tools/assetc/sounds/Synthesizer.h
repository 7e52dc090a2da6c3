#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/assetc/base/Json.h"

namespace assetc {

// How a note sounds; an entry of "instruments.json".
struct Instrument {
    std::string wave = "sine";  // sine, triangle, square, saw, noise
    double attack = 0.005;      // seconds
    double decay = 0.2;
    double sustain = 0;  // share of the volume that stays while the note is held
    double release = 0.05;
    double slide = 0;       // semitones that it begins above its pitch
    double slideTime = 0;   // seconds until it has reached it
    double detune = 0;      // a second voice beside the first, in semitones
    double brightness = 1;  // 1 lets everything through, 0 nothing
};

using Instruments = std::map<std::string, Instrument>;
Instruments readInstruments(const Json& json, Problems& problems);

// A piece of sound, left and right in turns.
struct Sound {
    static constexpr int kRate = 44100;
    std::vector<float> samples;
};

// Plays a recipe: its voices with their notes, at its tempo. A loop carries what still sounds at
// its end over to its beginning.
Sound play(const Json& recipe, const Instruments& instruments, Problems& problems);

}  // namespace assetc
