#pragma once

#include <string>

#include "tools/assetc/Workshop.h"
#include "tools/assetc/forms/Actions.h"
#include "tools/assetc/forms/Kit.h"
#include "tools/assetc/forms/UIFiles.h"

namespace assetc {

// Finds what the game's files hold for the words of a form: the numbers of actions, colours and
// choices, the paths of pictures and sounds.
class FormValues {
public:
    FormValues(Workshop& workshop, Actions& actions, const Kit& kit)
        : workshop_(workshop), actions_(actions), kit_(kit) {}

    // The element's type must have the field, and its animation must be set.
    std::string translate(const XmlElement& source, const std::string& field,
                          const UIElement& element);

private:
    std::string findFile(const std::string& file, const Place& place);

    Workshop& workshop_;
    Actions& actions_;
    const Kit& kit_;
};

// The place of the picture's animation in the forms' list of them, which it joins if need be.
int listAnimation(std::vector<std::string>& animations, const std::string& picture);

// The check boxes that stand in a group, as its field "boxes" lists them.
std::string boxesIn(const XmlElement& group);

}  // namespace assetc
