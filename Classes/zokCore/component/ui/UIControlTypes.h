#pragma once

#include <string>
#include <vector>

#include "engine/base/Color.h"

namespace cc {

struct UISourceControlData;

// A value that the editor gives to a control.
struct UIControlField {
    // The number is the code under which the editor's file declares it.
    enum Kind { kText = 1, kInt = 2, kUInt = 4, kFloat = 5 };

    const char* name;
    Kind kind;
    const char* usual;  // what a layout means that says nothing about it; colours are 0xAARRGGBB
};

struct UIControlType {
    const char* name;
    std::vector<UIControlField> fields;
};

// The kinds of control. A type's place in the list is its id, and a field's place is that of its
// value in the editor's records.
const std::vector<UIControlType>& uiControlTypes();
// -1 for an unknown name.
int uiControlTypeId(const std::string& name);

// The editor's values of one control, by the names of the table above. Where the record or its type
// has no such value, the answer is neutral: a control may read a record that was made for another
// type with the same fields.
class UIControlValues {
public:
    explicit UIControlValues(const UISourceControlData& record) : record_(record) {}

    // Short records lack the fields that came last to their type.
    bool has(const char* field) const { return place(field) >= 0; }
    int getInt(const char* field) const;
    unsigned getUInt(const char* field) const;
    engine::Color4B getColor(const char* field) const;
    float getFloat(const char* field) const;
    const std::string& getString(const char* field) const;

private:
    // Where the value stands in its pool; -1 when there is none.
    int place(const char* field) const;

    const UISourceControlData& record_;
};

}  // namespace cc
