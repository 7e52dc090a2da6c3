/*
 * Translates the sentences of the script files into binary tables of conditions and commands, one
 * table for each scene. makeStageScripts() has each file read once for its mistakes and again for
 * each scene that uses it, because the sky of the scene decides what "show the sky" becomes. One
 * ScriptReader serves all these readings, so that a variable has the same number in every scene.
 * The list of variables is written last, when it is known which exist and which of them last.
 * Mistakes are collected as problems, and reading goes on after them.
 */
#include "tools/assetc/stages/StageScripts.h"

#include <algorithm>
#include <cstdint>
#include <set>

#include "game/stage/script/ScriptLanguage.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/stages/Backdrops.h"
#include "tools/assetc/stages/Sentence.h"

namespace assetc {

namespace {

using namespace zok::script;
using Stream = zok::DataOutputStreamEx;

constexpr int kLeastVariables = 40;
constexpr int kMostOfAByte = 255;
constexpr int kLastingKind = 0;  // any but the local one

// Sentences that set a variable of the battle; to their number, if they have one.
constexpr struct {
    const char* pattern;
    int variable;
    // Counts only for a pattern without a blank. "win" sets 1, but "scroll 50 hundredths a frame"
    // sets 50 and ignores the 0 given here.
    int value;
} kBattleSentences[] = {
    {"freeze until a touch", kFreeze, 1},
    {"backdrop at usual speed", kBackdropSpeed, kUsualBackdropSpeed},
    {"backdrop # times as fast", kBackdropSpeed, 0},
    {"show the start", kBanner, kStartBanner},
    {"show the victory", kBanner, kVictoryBanner},
    {"show the warning", kWarning, 0},
    {"show the danger", kWarning, kDangerWarning},
    {"win", kVictory, 1},
    {"scroll # hundredths a frame", kScrollSpeed, 0},
    {"shield on", kShield, 1},
    {"shield off", kShield, 0},
    {"hold fire", kHoldFire, 1},
    {"open fire", kHoldFire, 0},
    {"begin the waves", kBeginWaves, 1},
    {"plane to the middle", kCentrePlane, 1},
    {"show backdrop layer #", kShowBackdropItem, 0},
    {"hide backdrop layer #", kHideBackdropItem, 0},
    {"end all scripts", kHalt, 1},
    {"sprint # frames", kSprint, 0},
};

// Sentences that change a variable of the scripts' own.
constexpr struct {
    const char* pattern;
    SetMode mode;
} kVariableSentences[] = {{"set $ to #", kTake}, {"add # to $", kAdd}, {"draw $ below #", kDraw}};

// Conditions or commands.
struct Record {
    int count = 0;
    Stream bytes{""};

    // Counts the record and writes its type; the caller appends the rest to the stream that is
    // returned. Each record must begin here, or the count in the file would not match the bytes.
    Stream& add(int type) {
        ++count;
        bytes.writeChar(type);
        return bytes;
    }
    // A condition on a variable and a command that sets one look alike.
    void addOnVariable(int type, int variable, int how, int value) {
        add(type).writeShort(variable);
        bytes.writeChar(how);
        bytes.writeShort(value);
    }
};

struct SubScript {
    int precondition = kNoPrecondition;
    Record conditions;
    Record commands;
};
using Script = std::vector<SubScript>;

void append(Stream& out, const Stream& bytes) {
    for (const char byte : bytes.pending()) out.writeChar(byte);
}

int lengthOf(const Stream& bytes) {
    return static_cast<int>(bytes.pending().size());
}

// The variables and the lasting ones pile up over all calls of read(), while the sky and the
// blanks belong to the reading at hand.
class ScriptReader {
public:
    explicit ScriptReader(Workshop& workshop)
        : names_(workshop.names), problems_(workshop.problems) {}

    // As it is in a scene under that sky.
    Script read(const std::string& path, const std::string& sky);
    // The numbers below kFirstFreeVariable belong to the battle and are counted too.
    int variableCount() const { return kFirstFreeVariable + static_cast<int>(variables_.size()); }
    // Whether the variable keeps its value when another scene begins.
    bool lasts(int variable) const { return lasting_.count(variable) > 0; }

private:
    // Gives the sub-script that the sentence begins.
    SubScript begin(const Sentence& sentence);
    bool readCondition(const Sentence& sentence, SubScript& subScript);
    bool readCommand(const Sentence& sentence, Record& commands);
    // Also checks that the numbers fit the file.
    bool reads(const Sentence& sentence, const char* pattern);
    int variable(const std::string& name);

    void showSky(const Sentence& sentence, Record& commands);

    Names& names_;
    Problems& problems_;
    std::string sky_;
    std::vector<std::string> variables_;
    std::set<int> lasting_;    // variables
    // Each call of reads() overwrites them, also one that does not match, so they must be used
    // before the next pattern is tried.
    Sentence::Blanks blanks_;  // of the last sentence
};

// "once", "always" and "when" open a sub-script, and each other sentence becomes a command of the
// one opened last.
Script ScriptReader::read(const std::string& path, const std::string& sky) {
    sky_ = sky;
    Script script;
    for (const Sentence& sentence : Sentence::readAll(path)) {
        if (sentence.reads("once") || sentence.reads("always") || sentence.firstWord() == "when") {
            script.push_back(begin(sentence));
        } else if (script.empty()) {
            problems_.add(sentence.place(),
                          "a script begins with \"once\", \"always\" or \"when\"");
        } else if (!readCommand(sentence, script.back().commands)) {
            problems_.add(sentence.place(), "a script cannot " + sentence.quoted());
        } else if (script.back().commands.count > kMostOfAByte) {
            problems_.add(sentence.place(), "255 commands are the most in a row");
        }
    }
    return script;
}

SubScript ScriptReader::begin(const Sentence& sentence) {
    SubScript subScript;
    // "once" is a condition like any other: the sub-script runs while its own variable is 0, and
    // its first command sets that to 1. The name is made of file and line, so each reading of the
    // same script finds the same variable again.
    if (sentence.reads("once")) {
        // With a blank, which no variable of a source has.
        const int done =
            variable(sentence.place().file + " " + std::to_string(sentence.place().line));
        subScript.conditions.addOnVariable(kVariableCondition, done, kEqual, 0);
        subScript.commands.addOnVariable(kSetVariable, done, kTake, 1);
    }
    if (sentence.firstWord() != "when") return subScript;

    // A bare "when" still gives one clause, an empty one, and is reported because no condition
    // matches it.
    for (const Sentence::Clause& clause : sentence.clauses()) {
        if (clause.orFollows) problems_.add(sentence.place(), "a script knows \"and\", not \"or\"");
        if (!readCondition(clause.sentence, subScript)) {
            problems_.add(sentence.place(), "a script cannot ask " + clause.sentence.quoted());
        }
    }
    return subScript;
}

bool ScriptReader::readCondition(const Sentence& sentence, SubScript& subScript) {
    if (reads(sentence, "the plane is near")) {
        // Where the plane is goes into a field of its own and is not counted among the conditions.
        subScript.precondition = kPlaneNear;
    } else if (reads(sentence, "the plane is away")) {
        subScript.precondition = kPlaneNotNear;
    } else if (reads(sentence, "$ ? #")) {
        subScript.conditions.addOnVariable(kVariableCondition, variable(blanks_.names[0]),
                                           blanks_.comparisons[0], blanks_.numbers[0]);
    } else {
        return false;
    }
    return true;
}

// A pattern has to match the whole sentence, word for word. So "set $ to #" does not swallow "set
// $ to # for the battle", though it is tried first.
bool ScriptReader::readCommand(const Sentence& sentence, Record& commands) {
    for (const auto& [pattern, number, value] : kBattleSentences) {
        if (!reads(sentence, pattern)) continue;
        commands.addOnVariable(kSetVariable, number, kTake,
                               blanks_.numbers.empty() ? value : blanks_.numbers[0]);
        return true;
    }
    for (const auto& [pattern, mode] : kVariableSentences) {
        if (!reads(sentence, pattern)) continue;
        // Names and numbers are kept apart, so their order in the sentence does not matter: "add 3
        // to kills" and "set kills to 3" both give "kills" and 3.
        commands.addOnVariable(kSetVariable, variable(blanks_.names[0]), mode, blanks_.numbers[0]);
        return true;
    }

    if (reads(sentence, "set $ to # for the battle")) {
        const int lasting = variable(blanks_.names[0]);
        // The command itself is that of a plain "set"; the difference shows only in the list of
        // variables. One such sentence in any script makes the variable last, whatever other
        // scripts do with it.
        lasting_.insert(lasting);
        commands.addOnVariable(kSetVariable, lasting, kTake, blanks_.numbers[0]);
    } else if (reads(sentence, "show the sky")) {
        showSky(sentence, commands);
    } else if (reads(sentence, "wait # frames")) {
        commands.add(kWait).writeShort(blanks_.numbers[0]);
    } else if (reads(sentence, "play the boss music")) {
        commands.add(kPlayMusic).writeChar(0);
    } else if (reads(sentence, "stop the music")) {
        commands.add(kStopMusic).writeChar(0);
    } else if (reads(sentence, "shake # times by # points")) {
        // Two commands, each with one half: "shake 3 times by 8 points" writes the length 3 and
        // then the amplitude 8.
        for (const ShakeHalf half : {kShakeLength, kShakeAmplitude}) {
            commands.add(kShake).writeChar(half);
            commands.bytes.writeShort(blanks_.numbers[half == kShakeLength ? 0 : 1]);
        }
    } else {
        return false;
    }
    return true;
}

// One command for each layer of the sky, all setting the same variable one after the other. The
// commands thus depend on the scene, and so does their count.
void ScriptReader::showSky(const Sentence& sentence, Record& commands) {
    for (const std::string& layer : names_.all(layerOfSky(sky_))) {
        commands.addOnVariable(kSetVariable, kShowBackdropItem, kTake,
                               names_.find(layerOfSky(sky_), layer, sentence.place()));
    }
}

bool ScriptReader::reads(const Sentence& sentence, const char* pattern) {
    if (!sentence.reads(pattern, blanks_)) return false;
    for (const int number : blanks_.numbers) {
        // A number that 16 bits would change is reported: 40000 would turn into -25536. The
        // sentence still counts as read, so that it is not also reported as unknown.
        if (number == static_cast<int16_t>(number)) continue;
        problems_.add(sentence.place(), std::to_string(number) + " does not fit 16 bits");
    }
    return true;
}

// A name needs no declaration: its first use, in a condition as well as in a command, gives it the
// next free number. Names are never removed or reordered, since numbers already written into
// commands would then mean other variables.
int ScriptReader::variable(const std::string& name) {
    const auto found = std::find(variables_.begin(), variables_.end(), name);
    const int number = kFirstFreeVariable + static_cast<int>(found - variables_.begin());
    if (found == variables_.end()) variables_.push_back(name);
    return number;
}

// All conditions come first and all commands after them, in the same order, so the two halves of a
// sub-script belong together by position.
void writeScript(Stream& out, const Script& script) {
    out.writeShort(static_cast<int>(script.size()));
    for (const SubScript& subScript : script) {
        // The length covers the records alone, not the precondition and the count that follow it.
        out.writeInt(lengthOf(subScript.conditions.bytes));
        out.writeChar(subScript.precondition);
        out.writeChar(subScript.conditions.count);
        append(out, subScript.conditions.bytes);
    }
    for (const SubScript& subScript : script) {
        out.writeInt(lengthOf(subScript.commands.bytes));
        out.writeChar(subScript.commands.count);
        append(out, subScript.commands.bytes);
    }
}

// The offsets count from the first table and are one more than the tables, so the last gives the
// whole length. Tables of 10 and 6 bytes give 0, 10 and 16.
void writeSection(Stream& out, const std::vector<Stream>& tables) {
    out.writeShort(static_cast<int>(tables.size()));
    int offset = 0;
    out.writeInt(offset);
    for (const Stream& table : tables) out.writeInt(offset += lengthOf(table));
    for (const Stream& table : tables) append(out, table);
}

void writeVariables(Stream& out, const ScriptReader& reader) {
    // Numbers that no script uses fill the list up to the least length, as local ones.
    const int count = std::max(reader.variableCount(), kLeastVariables);
    out.writeShort(count);
    for (int variable = 0; variable < count; ++variable) {
        out.writeChar(variable);
        out.writeChar(reader.lasts(variable) ? kLastingKind : kLocalKind);
    }
}

}  // namespace

void makeStageScripts(Workshop& workshop, const SceneSources& sources) {
    ScriptReader reader(workshop);
    const std::vector<std::string> paths = filesIn(workshop.sources + "/scripts", ".txt");
    for (size_t i = 0; i < paths.size(); ++i) {
        workshop.names.add("script", baseName(paths[i]), static_cast<int>(i), {paths[i], 0});
        // The variables of every file are numbered here. Later readings of the same files bring no
        // new names, so the check below sees the final count.
        reader.read(paths[i], "");  // for its mistakes, in case that no scene uses it
    }
    // A number is written as one byte, 0 to 255, which makes 256 variables the most.
    if (reader.variableCount() > kMostOfAByte + 1) {
        workshop.problems.add({workshop.sources + "/scripts", 0}, "there are too many variables");
    }

    std::vector<Stream> tables, dialogs;
    for (const SceneSource& scene : sources.scenes) {
        const Place place{scene.file->name(), 0};
        if (!scene.sky.empty() && workshop.names.all(layerOfSky(scene.sky)).empty()) {
            workshop.problems.add(place, "there is no sky \"" + scene.sky + "\"");
        }
        const std::vector<std::string> used =
            workshop.names.all("script of \"" + scene.name + "\"");
        Stream& table = tables.emplace_back("");
        table.writeShort(static_cast<int>(used.size()));
        for (const std::string& name : used) {
            const size_t number = workshop.names.find("script", name, place);
            // The number is unsigned, so that a negative one fails this test too and nothing
            // outside the list is read.
            if (number < paths.size()) writeScript(table, reader.read(paths[number], scene.sky));
        }
        // Each scene has a dialog table that holds just the count 0, which keeps both sections
        // equally long in tables.
        dialogs.emplace_back("").writeShort(0);
    }

    workshop.output.write("Scene/script.bin", [&](Stream& out) {
        writeSection(out, tables);
        writeSection(out, dialogs);
    });
    workshop.output.write("Scene/questvar.bin", [&](Stream& out) { writeVariables(out, reader); });
}

}  // namespace assetc
