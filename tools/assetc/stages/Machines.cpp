/*
 * Translates AIs written as sentences into binary records. Each sentence is tried against a table
 * of patterns, and the one that fits gives the record's type and the way its blanks become
 * parameters. A MachineReader collects the records of one AI as states, whose blocks hold
 * conditions, actions and else-actions. Names of states are checked in finish(), after all
 * sentences have been read, as a state may be named before it begins. The written data starts with
 * the parameter types, followed by the machines.
 */
#include "tools/assetc/stages/Machines.h"

#include <algorithm>
#include <cstring>

#include "game/stage/ai/AIConditions.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/stages/Sentence.h"
#include "zokCore/component/ai/AIType.h"

namespace assetc {

namespace {

using Stream = zok::DataOutputStreamEx;
using Blanks = Sentence::Blanks;

// The parameters by type: "i" is an integer, "t" a text, "l" a list.
constexpr const char* kConditionTypes[] = {"", "", "ii", "ti", "ii", "tii", "i", "il", "i", "iiii"};
// The place in the list is the type of the record, so the letters must agree with the parameters
// of the phrases: "$0#" of "set $ to #" writes a text and two integers, which is the "tii" at 2.
constexpr const char* kActionTypes[] = {"t", "", "tii", "i", "i", "i", "tii", "i", "i", "i"};

constexpr int kAlways = 0;
constexpr int kComesFrom = 3;
constexpr int kGoTo = 0;
// Also the place of "break" in kActions, where finish() picks it by this number, so the two must
// stay equal.
constexpr int kBreak = 1;
constexpr int kShow = 6;

// How a sentence becomes a record: its blanks go into the parameters in their order, as in the
// pattern; a digit stands for itself.
struct Phrase {
    // Here "$" is a name, "#" a number and "?" a comparison.
    const char* pattern;
    int type;
    const char* parameters;
};
// The first pattern that fits wins, so the broad "$ ? #" stands last; further up it could take
// sentences such as "frame > 5" from the others.
constexpr Phrase kConditions[] = {
    {"entering", 1, ""},
    {"frame ? #", 2, "?#"},
    {"every # frames", 2, "7#"},
    {"coming from $", kComesFrom, "$1"},
    {"not coming from $", kComesFrom, "$0"},
    {"chance # in #", 4, "#<"},  // "<" is a number less 1
    {"hit points at most # %", 8, "#"},
    {"the plane is ? # to the side", 9, "0?#0"},
    {"the plane is ? # ahead", 9, "1?#0"},
    {"$ ? #", 5, "$?#"},
};
constexpr Phrase kActions[] = {
    {"go to $", kGoTo, "$"},
    {"break", kBreak, ""},
    {"set $ to #", 2, "$0#"},
    {"add # to $", 2, "$1#"},
    {"play animation #", 4, "#"},
    {"show $", kShow, "$00"},
    {"show $ after # frames", kShow, "$0#"},
    {"start gun #", 7, "#"},
    {"stop gun #", 8, "#"},
    {"signal #", 9, "#"},
};

struct Record {
    const Phrase* phrase;
    Blanks blanks;
    Place place;
    bool orFollows = false;
};
// No conditions means "always". Actions after "otherwise" go into elseActions.
struct Block {
    std::vector<Record> conditions, actions, elseActions;
};
struct State {
    std::string name;
    std::vector<Block> blocks;
};

// One AI, sentence by sentence.
class MachineReader {
public:
    MachineReader(std::string name, Workshop& workshop)
        : name_(std::move(name)), workshop_(workshop), problems_(workshop.problems) {}

    void readSentence(const Sentence& sentence);
    const std::vector<State>& finish();
    const std::string& name() const { return name_; }

private:
    void beginState(const std::string& name, const Place& place);
    void beginBlock(const Sentence& sentence);
    void checkStateNames(const std::vector<Record>& records, int type);
    void checkEffects(const std::vector<Record>& actions);
    bool hasState(const std::string& name) const;

    template <size_t kCount>
    void add(const Sentence& sentence, const Phrase (&phrases)[kCount], const char* complaint,
             std::vector<Record>& records, bool orFollows = false) {
        Blanks blanks;
        for (const Phrase& phrase : phrases) {
            if (!sentence.reads(phrase.pattern, blanks)) continue;
            return records.push_back({&phrase, blanks, sentence.place(), orFollows});
        }
        // No pattern has fitted: the sentence becomes a problem and leaves no record.
        problems_.add(sentence.place(), complaint + sentence.quoted());
    }

    std::string name_;
    Workshop& workshop_;
    Problems& problems_;
    std::vector<State> states_;
    // Which list of the latest block gets the next action; beginBlock sets it back.
    bool inElse_ = false;
};

// Call it once, after the last sentence: each call adds another closing block to every state.
const std::vector<State>& MachineReader::finish() {
    for (State& state : states_) {
        for (const Block& block : state.blocks) {
            checkStateNames(block.conditions, kComesFrom);
            for (auto* actions : {&block.actions, &block.elseActions}) {
                checkStateNames(*actions, kGoTo);
                checkEffects(*actions);
            }
        }
        // A run would go on into the states that follow.
        state.blocks.push_back({{}, {{&kActions[kBreak], {}, {}}}, {}});
    }
    return states_;
}

// The order of the checks matters: states_.back() and blocks.back() need an entry, so a sentence
// ahead of the first state, or an action ahead of a state's first block, ends as a problem before
// they are reached.
void MachineReader::readSentence(const Sentence& sentence) {
    Blanks blanks;
    if (sentence.reads("state $", blanks)) return beginState(blanks.names[0], sentence.place());
    if (states_.empty()) return problems_.add(sentence.place(), "an AI begins with \"state NAME\"");
    if (sentence.reads("always") || sentence.firstWord() == "when") return beginBlock(sentence);

    std::vector<Block>& blocks = states_.back().blocks;
    if (blocks.empty()) {
        return problems_.add(sentence.place(), "a state begins with \"when\" or \"always\"");
    }
    if (sentence.reads("otherwise")) {
        inElse_ = true;
        return;
    }
    add(sentence, kActions, "an AI cannot ",
        inElse_ ? blocks.back().elseActions : blocks.back().actions);
}

void MachineReader::beginState(const std::string& name, const Place& place) {
    // Looked for before the new state is added, or it would find itself. A second one is added all
    // the same, so that its sentences do not end up in the state before it.
    if (hasState(name)) problems_.add(place, "there are two of the state \"" + name + "\"");
    states_.push_back({name, {}});
}

void MachineReader::beginBlock(const Sentence& sentence) {
    inElse_ = false;
    Block& block = states_.back().blocks.emplace_back();
    if (sentence.reads("always")) return;
    for (const Sentence::Clause& clause : sentence.clauses()) {
        add(clause.sentence, kConditions, "an AI cannot ask ", block.conditions, clause.orFollows);
    }
}

bool MachineReader::hasState(const std::string& name) const {
    return std::any_of(states_.begin(), states_.end(),
                       [&](const State& state) { return state.name == name; });
}

void MachineReader::checkStateNames(const std::vector<Record>& records, int type) {
    for (const Record& record : records) {
        // "coming from" and "not coming from" share one type, so both are checked.
        if (record.phrase->type != type || hasState(record.blanks.names[0])) continue;
        problems_.add(record.place, "there is no state \"" + record.blanks.names[0] + "\"");
    }
}

void MachineReader::checkEffects(const std::vector<Record>& actions) {
    for (const Record& action : actions) {
        if (action.phrase->type != kShow || workshop_.output.has(action.blanks.names[0])) continue;
        workshop_.names.find("particle group", action.blanks.names[0], action.place);
    }
}

// --- the file

template <size_t kCount>
void writeDeclarations(Stream& out, const char* const (&types)[kCount]) {
    using Element = cc::AIElementType;
    // After the count, each type gives its number, how many parameters it has and their kinds:
    // "tii" at 2 becomes 2, 3, text, integer, integer.
    out.writeShort(kCount);
    for (size_t type = 0; type < kCount; ++type) {
        out.writeShort(static_cast<int>(type));
        out.writeShort(static_cast<int>(std::strlen(types[type])));
        for (const char* kind = types[type]; *kind; ++kind) {
            out.writeShort(*kind == 'i'   ? Element::kInteger
                           : *kind == 't' ? Element::kText
                                          : Element::kList);
        }
    }
}

void writeRecord(Stream& out, const Record& record) {
    using namespace zok::aiCond;
    // The blanks hold a comparison as its place in this list, so the order must match the
    // numbering in Sentence.
    constexpr int kComparisons[] = {kGreater,     kGreaterOrEqual, kEqual,
                                    kLessOrEqual, kLess,           kNotEqual};
    out.writeShort(record.phrase->type);
    // Moves on with each "#" or "<", so the numbers are used in the order of the sentence. Names
    // and comparisons need no such step, as no pattern has two of either.
    auto number = record.blanks.numbers.begin();
    for (const char* parameter = record.phrase->parameters; *parameter; ++parameter) {
        switch (*parameter) {
            case '$':
                out.writeUTF(record.blanks.names[0]);
                break;
            case '?':
                out.writeInt(kComparisons[record.blanks.comparisons[0]]);
                break;
            case '#':
                out.writeInt(*number++);
                break;
            case '<':
                // "chance 1 in 4" writes 1 and 3. A number below 1 counts as 1 and gives 0.
                out.writeInt(std::max(*number++, 1) - 1);
                break;
            default:
                out.writeInt(*parameter - '0');
        }
    }
}

void writeBlock(Stream& out, const Block& block) {
    static constexpr Phrase kAlwaysPhrase{"", kAlways, ""};
    // Stands in for missing conditions, so the count of conditions is never 0.
    const std::vector<Record> always = {{&kAlwaysPhrase, {}, {}}};
    const std::vector<Record>& conditions = block.conditions.empty() ? always : block.conditions;

    // All three counts come first, then the records in the same order; only conditions carry the
    // flag orFollows.
    for (const auto* records : {&conditions, &block.actions, &block.elseActions}) {
        out.writeShort(static_cast<int>(records->size()));
    }
    for (const Record& condition : conditions) {
        out.writeBoolean(condition.orFollows);
        writeRecord(out, condition);
    }
    for (const Record& action : block.actions) writeRecord(out, action);
    for (const Record& action : block.elseActions) writeRecord(out, action);
}

void writeMachine(Stream& out, const std::string& name, const std::vector<State>& states) {
    out.writeUTF(name);
    out.writeShort(static_cast<int>(states.size()));
    for (const State& state : states) {
        out.writeUTF(state.name);
        // Includes the closing "break" that finish() has added.
        out.writeShort(static_cast<int>(state.blocks.size()));
        for (const Block& block : state.blocks) writeBlock(out, block);
    }
}

std::vector<MachineReader> readMachines(Workshop& workshop) {
    std::vector<MachineReader> machines;
    for (const std::string& path : filesIn(workshop.sources + "/ai", ".txt")) {
        // Tells whether this file has begun an AI yet. Without it, sentences at the top of a file
        // would join the last AI of the file before.
        const size_t before = machines.size();
        for (const Sentence& sentence : Sentence::readAll(path)) {
            if (Blanks blanks; sentence.reads("ai $", blanks)) {
                // The number is the AI's place in the written list, so it is taken before the AI
                // is added.
                workshop.names.add("AI machine", blanks.names[0], static_cast<int>(machines.size()),
                                   sentence.place());
                machines.emplace_back(blanks.names[0], workshop);
            } else if (machines.size() == before) {
                workshop.problems.add(sentence.place(), "the file begins with \"ai NAME\"");
            } else {
                machines.back().readSentence(sentence);
            }
        }
    }
    return machines;
}

}  // namespace

void makeMachines(Workshop& workshop) {
    std::vector<MachineReader> machines = readMachines(workshop);
    workshop.output.write("AIData.bin", [&](Stream& out) {
        writeDeclarations(out, kConditionTypes);
        writeDeclarations(out, kActionTypes);
        out.writeShort(static_cast<int>(machines.size()));
        // finish() runs here, so an unknown state becomes a problem only during the writing,
        // machine by machine.
        for (MachineReader& machine : machines) writeMachine(out, machine.name(), machine.finish());
    });
}

}  // namespace assetc
