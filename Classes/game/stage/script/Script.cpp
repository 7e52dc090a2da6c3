/*
 * Loads the scripts and dialog texts of one scene from a binary file and hands them out by number.
 * The file holds a section of scripts and then one of dialogs, and each section opens with an
 * index through which the scene's table is found. Conditions and commands stay raw bytes here;
 * they are decoded only when somebody runs or searches them. The pointers and references that are
 * handed out lead into this object and end with the next load.
 */
#include "game/stage/script/Script.h"

#include <algorithm>

#include "core/DataInputStreamEx.h"
#include "engine/base/Lists.h"
#include "game/stage/script/ScriptCommand.h"
#include "game/stage/script/ScriptLanguage.h"

namespace zok {

namespace {

// The length in the file leaves out the record's header.
constexpr int kConditionHeader = 2;
constexpr int kCommandHeader = 1;

// The length is checked against what is left before anything is allocated, so a damaged one can't
// ask for a huge buffer. A command record of length 5 takes 6 bytes, its header included. A record
// that was read therefore has at least its header.
bool readRecord(DataInputStreamEx& in, int header, Script::Record& record) {
    const int length = in.readInt();
    if (in.ranOut() || length < 0 || length > in.available() - header) return false;
    record.resize(length + header);
    in.read(record.data(), length + header);
    return true;
}

// Where a table lies in a section of the script file, and where that section ends.
struct SectionPlaces {
    bool hasTable = false;
    int table = 0;
    int end = 0;
};

// An index of 3 tables has four offsets: one for each table, then the end of the section, which is
// why the loop runs to `count` inclusive. A table number outside the index leaves `hasTable` false
// but still gives the end.
SectionPlaces readIndex(DataInputStreamEx& in, int table) {
    const int count = in.readShort();
    int tableOffset = -1, endOffset = 0;
    for (int i = 0; i <= count && !in.ranOut(); ++i) {
        endOffset = in.readInt();
        if (i == table && i < count) tableOffset = endOffset;
    }
    // Offsets count from the first byte after the index, so this may be called only once the loop
    // has read all of it. Clamping keeps a damaged offset inside the file.
    const auto place = [&](int offset) {
        return in.getCurPos() + std::clamp(offset, 0, std::max(in.available(), 0));
    };
    return {tableOffset >= 0 && !in.ranOut(), place(tableOffset), place(endOffset)};
}

void moveTo(DataInputStreamEx& in, int position) {
    in.skip(position - in.getCurPos());
}

}  // namespace

bool Script::loadScene(const char* file, int scene) {
    *this = {};
    DataInputStreamEx in(file);
    const SectionPlaces scripts = readIndex(in, scene);
    moveTo(in, scripts.table);
    const bool scriptsAreWhole = scripts.hasTable && load(&in);

    // The end comes from the index and not from where reading stopped, so the dialogs can still be
    // loaded when the scripts are damaged or the scene has none.
    moveTo(in, scripts.end);
    const SectionPlaces dialogs = readIndex(in, scene);
    moveTo(in, dialogs.table);
    const bool dialogsAreWhole = dialogs.hasTable && readDialogText(&in);
    return scriptsAreWhole && dialogsAreWhole;
}

bool Script::readScriptCore(DataInputStreamEx* in) {
    scripts_.clear();
    for (int left = in->readShort(); left > 0; --left) {
        const int count = in->readShort();
        if (in->ranOut()) return false;

        // A script with no sub-scripts is still stored, since objects refer to scripts by number
        // and the later ones would shift.
        std::vector<SubScript> script(count > 0 ? count : 0);
        for (SubScript& subScript : script) {
            if (!readRecord(*in, kConditionHeader, subScript.conditions)) return false;
        }
        // The commands follow only after the conditions of the whole script: with two sub-scripts
        // the order is condition, condition, command, command.
        for (SubScript& subScript : script) {
            if (!readRecord(*in, kCommandHeader, subScript.commands)) return false;
        }
        scripts_.push_back(std::move(script));
    }
    return !in->ranOut();
}

bool Script::readDialogText(DataInputStreamEx* in) {
    dialogTexts_.clear();
    for (int left = in->readShort(); left > 0; --left) {
        DialogText dialog;
        for (int count = in->readShort(); count > 0 && !in->ranOut(); --count) {
            dialog.parameters.push_back(static_cast<int16_t>(in->readShort()));
        }
        // The text lies behind the parameters, so these have to be read in full to reach it.
        dialog.text = in->readUTF();
        if (in->ranOut()) return false;
        dialogTexts_.push_back(std::move(dialog));
    }
    return !in->ranOut();
}

int Script::getSubScriptCount(int script) const {
    if (!engine::hasIndex(scripts_, script)) return 0;
    return static_cast<int>(scripts_[script].size());
}

const Script::SubScript* Script::find(int script, int subScript) const {
    if (subScript < 0 || subScript >= getSubScriptCount(script)) return nullptr;
    return &scripts_[script][subScript];
}

const Script::Record* Script::getSubScriptConditions(int script, int subScript) const {
    const SubScript* found = find(script, subScript);
    return found ? &found->conditions : nullptr;
}

const Script::Record* Script::getSubScriptConducts(int script, int subScript) const {
    const SubScript* found = find(script, subScript);
    return found ? &found->commands : nullptr;
}

int Script::getSubScriptPreCondition(int script, int subScript) const {
    const Record* conditions = getSubScriptConditions(script, subScript);
    // `front` needs a record that isn't empty, which `readRecord` ensures through the header. The
    // 0 for a missing sub-script is also a real precondition, so it can't serve as a test for
    // existence.
    return conditions ? static_cast<int8_t>(conditions->front()) : 0;
}

const std::string& Script::getDialogText(int text) const {
    // Static, so that the reference stays valid after the call.
    static const std::string kNone;
    if (!engine::hasIndex(dialogTexts_, text)) return kNone;
    return dialogTexts_[text].text;
}

std::vector<int> Script::findValuesOf(int variable) const {
    std::vector<int> values;
    for (const std::vector<SubScript>& script : scripts_) {
        for (const auto& [conditions, commands] : script) {
            DataInputStreamEx in(commands.data(), static_cast<int>(commands.size()));
            for (int left = in.readByte(); left > 0 && !in.ranOut(); --left) {
                const auto [opcode, operands] = ScriptCommand::read(in);
                const bool sets = opcode == script::kSetVariable && operands[1] == script::kTake;
                // Only `kTake` names its result in the script; what adding or drawing gives is
                // known only during the battle. Values come in file order, and repeated ones stay.
                if (sets && operands[0] == variable) values.push_back(operands[2]);
            }
        }
    }
    return values;
}

}  // namespace zok
