#pragma once

#include <string>
#include <vector>

#include "tools/assetc/Workshop.h"
#include "tools/assetc/forms/Actions.h"
#include "tools/assetc/forms/FormValues.h"
#include "tools/assetc/forms/Kit.h"
#include "tools/assetc/forms/UIFiles.h"

namespace assetc {

// Makes one form of its source: finds the places of its elements on the screen, and the numbers and
// files for what they are told by name.
class FormMaker {
public:
    // The animations that the form shows join the list.
    FormMaker(Workshop& workshop, Actions& actions, const Kit& kit,
              std::vector<std::string>& animations)
        : workshop_(workshop),
          actions_(actions),
          kit_(kit),
          values_(workshop, actions, kit),
          animations_(animations) {}

    UIForm make(const std::string& name, const XmlElement& source);

private:
    // What an element hangs in.
    struct Father {
        engine::Rect box{0, 0, 480, 854};
        std::string name;  // "" for the form itself
        bool inList = false;
    };

    // Adds the element and all that stands in it; `order` is its place among its siblings.
    void add(const XmlElement& source, const Father& father, int order);
    engine::Rect boxOf(const XmlElement& source, const engine::Rect& fatherBox);
    std::vector<int> lengths(const XmlElement& source, const char* attribute, size_t count,
                             engine::Size whole);
    const Picture* pictureOf(const XmlElement& source) const;

    void setLayout(const XmlElement& source, UIElement& element);
    void setAnimation(const XmlElement& source, const char* attribute, int first,
                      UIElement& element);
    void setField(const XmlElement& source, const std::string& field, UIElement& element);
    void checkTouches(const XmlElement& source);
    void checkClosing(const XmlElement& source);
    void problem(const XmlElement& at, const std::string& sentence);
    void problem(const XmlElement& at, const std::string& attribute, const std::string& sentence);

    Workshop& workshop_;
    Actions& actions_;
    const Kit& kit_;
    FormValues values_;
    std::vector<std::string>& animations_;
    UIForm form_;
};

}  // namespace assetc
