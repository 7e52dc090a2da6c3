#include "game/stage/script/Script.h"

#include "core/DataInputStreamEx.h"
#include "engine/base/Lists.h"

namespace zok {

namespace {

// The length in the file leaves out the record's header.
constexpr int kConditionHeader = 2;
constexpr int kCommandHeader = 1;

bool readRecord(DataInputStreamEx& in, int header, Script::Record& record) {
    const int length = in.readInt();
    if (in.ranOut() || length < 0 || length > in.available() - header) return false;
    record.resize(length + header);
    in.read(record.data(), length + header);
    return true;
}

}  // namespace

bool Script::readScriptCore(DataInputStreamEx* in) {
    scripts_.clear();
    for (int left = in->readShort(); left > 0; --left) {
        const int count = in->readShort();
        if (in->ranOut()) return false;

        std::vector<SubScript> script(count > 0 ? count : 0);
        for (SubScript& subScript : script) {
            if (!readRecord(*in, kConditionHeader, subScript.conditions)) return false;
        }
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
    return conditions ? static_cast<int8_t>(conditions->front()) : 0;
}

const std::string& Script::getDialogText(int text) const {
    static const std::string kNone;
    if (!engine::hasIndex(dialogTexts_, text)) return kNone;
    return dialogTexts_[text].text;
}

}  // namespace zok
