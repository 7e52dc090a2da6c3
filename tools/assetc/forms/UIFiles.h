#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "core/DataOutputStreamEx.h"
#include "zokCore/component/editorData/UIEditorData.h"

namespace assetc {

// An element of a form. What nobody sets means what it usually does.
class UIElement {
public:
    // `type` is a name from the game's table of control types. Without one the element is only a
    // place: neither it nor what hangs below is shown. The box counts from the upper left corner.
    UIElement(std::string name, const std::string& type, const engine::Rect& box,
              std::string father = "");

    // False when the type has no such field, or the text is no value of its kind.
    bool set(const std::string& field, const std::string& value);
    bool has(const std::string& field) const { return placeOf(field) >= 0; }
    // Neutral when the type has no such field. Decimals are in hundredths.
    int getNumber(const std::string& field) const;
    const std::string& getText(const std::string& field) const;
    // "" when it has none.
    std::string getType() const;

    std::string name;
    std::string father;                                           // empty directly below the form
    std::array<int, cc::UIEditorData::kLayoutValueCount> layout;  // by `FormDataType`

private:
    friend struct UIFiles;
    // As the file holds it: decimals in hundredths.
    struct Value {
        std::string text;
        uint32_t number = 0;
    };

    // Of the field's value; -1 when the type has no such field.
    int placeOf(const std::string& field) const;

    int type_;  // -1 when it has none
    std::vector<Value> values_;
};

struct UIForm {
    std::string name;
    std::vector<UIElement> elements;
};

// The two files that describe all forms of the game.
struct UIFiles {
    // "UI/uiform.bin": where everything stands.
    void writeForms(zok::DataOutputStreamEx& out) const;
    // "UI/uicontrol.bin": what everything is.
    void writeControls(zok::DataOutputStreamEx& out) const;

    std::vector<std::string> animations;  // a layout value names one by its place
    std::vector<UIForm> forms;
};

}  // namespace assetc
