/*
 * Turns recipes into stereo samples. Instruments are read first; then the text of each voice
 * becomes a list of notes with key, start, held time and volumes, and the longest voice decides
 * how many samples the sound has. Only after that are the notes computed one by one and added into
 * the shared samples. Times are in seconds until a note is turned into frames.
 */
#include "tools/assetc/sounds/Synthesizer.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "tools/assetc/base/Table.h"

namespace assetc {

namespace {

constexpr double kTurn = 6.283185307179586;
constexpr double kLongest = 600;  // seconds

// "C4" is the middle one of a piano, "F#3" and "Bb3" are black keys. Gives the key's number, or -1.
int keyOf(const std::string& note) {
    // The place of a letter is its distance from C in semitones, and the spaces are the black
    // keys: F at 5 makes "F#3" 5 + 1 + 12 * 4 = 54, and "C4" is 60.
    static const std::string kNames = "C D EF G A B";
    if (note.size() < 2) return -1;
    const size_t step = kNames.find(note[0]);
    if (step == std::string::npos || note[0] == ' ') return -1;
    int key = static_cast<int>(step);
    size_t at = 1;
    if (note[at] == '#') ++key, ++at;
    if (note[at] == 'b') --key, ++at;
    int octave = 0;
    if (!readNumber(note.substr(at), octave)) return -1;
    return key + 12 * (octave + 1);
}

double waveAt(const std::string& wave, double turns) {
    const double part = turns - std::floor(turns);
    // Runs from 1 at the start of a turn down to -1 in its middle and back.
    if (wave == "triangle") return 4 * std::abs(part - 0.5) - 1;
    if (wave == "square") return part < 0.5 ? 0.7 : -0.7;
    if (wave == "saw") return 2 * part - 1;
    return std::sin(kTurn * part);
}

// Rises evenly to 1 during the attack, then nears the sustain; one decay later about 5 % of the
// way is left, e to the -3. After the held time it falls in a straight line from the loudness it
// had reached, even within the attack, so there is no jump.
double loudness(const Instrument& instrument, double time, double held) {
    const auto whileHeld = [&](double t) {
        if (t < instrument.attack) return t / instrument.attack;
        return instrument.sustain +
               (1 - instrument.sustain) * std::exp(-3 * (t - instrument.attack) / instrument.decay);
    };
    if (time < held) return whileHeld(time);
    return whileHeld(held) * std::max(0.0, 1 - (time - held) / instrument.release);
}

struct Note {
    int key;
    double start, held;  // seconds
    double left, right;  // volumes
};

// Adds one note to samples that already have their full size. What reaches past the end is
// dropped, or in a loop goes on from the beginning: with 88200 frames, frame 88300 lands on 100.
void addNote(const Instrument& instrument, const Note& note, bool loop, Sound& sound) {
    const double length = note.held + instrument.release;
    const size_t frames = sound.samples.size() / 2;
    const auto first = static_cast<size_t>(note.start * Sound::kRate);
    const auto count = static_cast<size_t>(length * Sound::kRate);
    // Seeded by the key, so that the same recipe gives the same noise on each run.
    std::minstd_rand random(static_cast<unsigned>(note.key + 1));
    double turns = 0, second = 0, passed = 0;
    for (size_t i = 0; i < count; ++i) {
        size_t at = first + i;
        if (at >= frames) {
            if (!loop) return;
            at %= frames;
        }
        const double time = static_cast<double>(i) / Sound::kRate;
        // With a slide time of 0 the comparison fails at once, so nothing is divided by it.
        const double off =
            time < instrument.slideTime ? instrument.slide * (1 - time / instrument.slideTime) : 0;
        // Key 69 is A4 at 440 Hz, and 12 semitones double the pitch.
        const double pitch = 440 * std::exp2((note.key - 69 + off) / 12);
        // Summed up frame by frame, because the pitch changes during a slide and time * pitch
        // would make the phase jump.
        turns += pitch / Sound::kRate;
        second += pitch * std::exp2(instrument.detune / 12) / Sound::kRate;
        double value = instrument.wave == "noise" ? 2.0 * random() / std::minstd_rand::max() - 1
                                                  : waveAt(instrument.wave, turns);
        if (instrument.detune != 0) value = (value + waveAt(instrument.wave, second)) / 2;
        // A simple low-pass filter: each frame goes this share of the way to the new value. At
        // 0.25 a step from 0 to 1 gives 0.25, then 0.4375.
        passed += instrument.brightness * (value - passed);
        value = passed * loudness(instrument, time, note.held);
        sound.samples[2 * at] += static_cast<float>(value * note.left);
        sound.samples[2 * at + 1] += static_cast<float>(value * note.right);
    }
}

// One voice of a recipe. "C4+E4" sound together, "-" holds the notes before it, "." is silence and
// "|" only for the eye.
struct Voice {
    std::vector<Note> notes;
    double length = 0;
};

Voice readVoice(const Json& json, const rapidjson::Value& value, double beat, Problems& problems) {
    Voice voice;
    const double step = decimal(json, value, "step", 1, problems) * beat;
    const double volume = decimal(json, value, "volume", 0.5, problems);
    const double pan = decimal(json, value, "pan", 0, problems);
    // Panning only lowers the far side: a volume of 0.5 and a pan of 0.5 give 0.25 left and 0.5
    // right.
    const double left = volume * std::min(1.0, 1 - pan), right = volume * std::min(1.0, 1 + pan);
    const std::string notes = text(json, value, "notes", problems);
    // Where the latest chord begins, so that "-" lengthens all its notes. It outlasts a round: a
    // "-" at the start of the next one holds the last chord.
    size_t lastFirst = 0;
    for (int round = number(json, value, "repeat", 1, problems); round > 0; --round) {
        for (const std::string& word : parts(notes, ' ')) {
            if (word.empty() || word == "|") continue;
            if (word == "-") {
                for (size_t i = lastFirst; i < voice.notes.size(); ++i) voice.notes[i].held += step;
            } else if (word != ".") {
                lastFirst = voice.notes.size();
                for (const std::string& name : parts(word, '+')) {
                    const int key = keyOf(name);
                    if (key < 0)
                        problems.add(json.placeOf(value), "there is no note \"" + name + "\"");
                    voice.notes.push_back({key, voice.length, step, left, right});
                }
            }
            voice.length += step;
        }
    }
    return voice;
}

}  // namespace

Instruments readInstruments(const Json& json, Problems& problems) {
    Instruments instruments;
    for (const auto& member : json.root().GetObject()) {
        const auto read = [&](const char* name, double otherwise) {
            return decimal(json, member.value, name, otherwise, problems);
        };
        refuseOthers(json, member.value,
                     {"wave", "attack", "decay", "sustain", "release", "slide", "slide time",
                      "detune", "brightness"},
                     problems);
        Instrument instrument;
        instrument.wave = word(json, member.value, "wave",
                               {"sine", "triangle", "square", "saw", "noise"}, problems);
        // Attack, decay and release divide in loudness, so none of them may be 0.
        instrument.attack = std::max(0.001, read("attack", instrument.attack));
        instrument.decay = std::max(0.001, read("decay", instrument.decay));
        instrument.sustain = read("sustain", instrument.sustain);
        instrument.release = std::max(0.001, read("release", instrument.release));
        instrument.slide = read("slide", 0);
        instrument.slideTime = read("slide time", 0);
        instrument.detune = read("detune", 0);
        instrument.brightness = read("brightness", 1);
        instruments[member.name.GetString()] = instrument;
    }
    return instruments;
}

Sound play(const Json& recipe, const Instruments& instruments, Problems& problems) {
    Sound sound;
    const auto& root = recipe.root();
    refuseOthers(recipe, root, {"file", "tempo", "loop", "effects", "level", "voices"}, problems);
    const auto voices = list(recipe, root, "voices", problems);
    if (voices.Empty()) problems.add(recipe.placeOf(root), "the sound has no \"voices\"");
    const double beat = 60 / decimal(recipe, root, "tempo", 120, problems);
    const bool loop = yes(recipe, root, "loop", problems);

    std::vector<std::pair<const Instrument*, Voice>> parts;
    double length = 0;
    for (const auto& value : voices) {
        refuseOthers(recipe, value, {"instrument", "volume", "pan", "step", "repeat", "notes"},
                     problems);
        const std::string name = text(recipe, value, "instrument", problems);
        const auto instrument = instruments.find(name);
        if (instrument == instruments.end()) {
            problems.add(recipe.placeOf(value), "there is no instrument \"" + name + "\"");
            continue;
        }
        parts.emplace_back(&instrument->second, readVoice(recipe, value, beat, problems));
        // A loop gets no time for the release, since addNote carries it over to the beginning.
        length =
            std::max(length, parts.back().second.length + (loop ? 0 : parts.back().first->release));
    }
    // Checked before the samples are allocated. With no voice left the reason is already among the
    // problems.
    if (!parts.empty() && (length <= 0 || length > kLongest)) {
        problems.add(recipe.placeOf(root), "a sound lasts longer than 0 seconds and up to 600");
        return sound;
    }
    sound.samples.resize(2 * static_cast<size_t>(length * Sound::kRate));
    if (sound.samples.empty()) return sound;
    for (const auto& [instrument, voice] : parts) {
        for (const Note& note : voice.notes) addNote(*instrument, note, loop, sound);
    }
    return sound;
}

}  // namespace assetc
