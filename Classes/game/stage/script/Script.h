#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace zok {

class DataInputStreamEx;

// The stage scripts of one scene, as the level editor wrote them. A script is a list of
// sub-scripts; a sub-script is a record of conditions and a record of commands.
class Script {
public:
    using Record = std::vector<char>;

    // All of that scene. These replace what was there, keep what comes before a damaged place, and
    // tell whether there was none.
    bool loadScene(const char* file, int scene);
    bool load(DataInputStreamEx* in) { return readScriptCore(in); }
    bool readDialogText(DataInputStreamEx* in);

    // For numbers that do not exist these give 0, null or an empty text.
    int getSubScriptCount(int script) const;
    const Record* getSubScriptConditions(int script, int subScript) const;
    const Record* getSubScriptConducts(int script, int subScript) const;
    int getSubScriptPreCondition(int script, int subScript) const;
    const std::string& getDialogText(int text) const;
    // To which numbers the commands of all scripts set the variable.
    std::vector<int> findValuesOf(int variable) const;

private:
    struct SubScript {
        Record conditions;
        Record commands;
    };
    struct DialogText {
        std::vector<int16_t> parameters;
        std::string text;
    };

    bool readScriptCore(DataInputStreamEx* in);
    const SubScript* find(int script, int subScript) const;

    std::vector<std::vector<SubScript>> scripts_;
    std::vector<DialogText> dialogTexts_;
};

}  // namespace zok
