#pragma once

#include <map>
#include <string>

#include "tools/assetc/Workshop.h"
#include "tools/assetc/base/Xml.h"
#include "tools/assetc/forms/ActionFile.h"

namespace assetc {

// What nodes do when they come, go or are pressed, from "actions.xml". Forms refer to the actions
// by name.
class Actions {
public:
    // The names of the forms must be known.
    explicit Actions(Workshop& workshop);

    // -1 for "none".
    int find(const std::string& name, const Place& place);
    // The number of the action that opens this pop-up.
    int findOpening(const std::string& form, const Place& place);
    // Whether the form that runs it is gone afterwards.
    bool removesPopUp(int number) const;

    // "gameaction.bin".
    void write();

private:
    void addNames(const XmlElement& source);
    ActionRecord read(const XmlElement& action);
    ActionStep readStep(const XmlElement& source);
    std::string translate(const XmlElement& step, const ActionParameter& parameter);
    void problem(const XmlElement& at, const std::string& sentence);

    Workshop& workshop_;
    ActionFile file_;
    std::map<std::string, int> openings_;  // by the form's name
};

}  // namespace assetc
