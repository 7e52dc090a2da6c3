/*
 * Keeps the forms as elements in memory and writes them as two files, one for the layout and one
 * for the control types and their values. An element starts with usual values, which `set` then
 * changes field by field. Its values lie in the order of the fields of its type, and writing
 * relies on that. Both files list forms and elements in the same order, but only the layout file
 * has an extra entry for the form itself.
 */
#include "tools/assetc/forms/UIFiles.h"

#include <algorithm>

#include "tools/assetc/base/Table.h"
#include "tools/assetc/base/Text.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace assetc {

using cc::UIControlField;
using cc::UIEditorData;

namespace {

bool readHexadecimal(const std::string& text, uint32_t& number) {
    // `number` is left alone when the prefix is missing, so a caller can go on and try the text as
    // a decimal number. "0xff" gives 255; a capital "0X" is not taken.
    return text.compare(0, 2, "0x") == 0 && readAll(text.substr(2), number, 16);
}

// What is not set below is 0. The box is cut to whole numbers, so a width of 12.9 becomes 12.
std::array<int, UIEditorData::kLayoutValueCount> usualLayout(const engine::Rect& box) {
    std::array<int, UIEditorData::kLayoutValueCount> layout{};
    layout[UIEditorData::kRecordKind] = 3;
    for (const int animation : {UIEditorData::kAnimation, UIEditorData::kSecondAnimation,
                                UIEditorData::kThirdAnimation}) {
        // Each constant is the first of three neighbouring values.
        for (int i = 0; i < 3; ++i) layout[static_cast<size_t>(animation + i)] = -1;
    }
    layout[UIEditorData::kAlignment] = -1;
    layout[UIEditorData::kX] = static_cast<int>(box.origin.x);
    layout[UIEditorData::kY] = static_cast<int>(box.origin.y);
    layout[UIEditorData::kWidth] = static_cast<int>(box.size.width);
    layout[UIEditorData::kHeight] = static_cast<int>(box.size.height);
    layout[UIEditorData::kScaleX] = layout[UIEditorData::kScaleY] = 100;
    return layout;
}

void writeElement(zok::DataOutputStreamEx& out, const std::string& name, const std::string& father,
                  const std::array<int, UIEditorData::kLayoutValueCount>& layout) {
    out.writeUTF(name);
    out.writeUTF(father);
    // No count goes before the values, so a reader has to know `kLayoutValueCount`. Each must fit
    // into 16 bits.
    for (const int value : layout) out.writeShort(value);
}

}  // namespace

UIElement::UIElement(std::string name, const std::string& type, const engine::Rect& box,
                     std::string father)
    : name(std::move(name)),
      father(std::move(father)),
      layout(usualLayout(box)),
      type_(cc::uiControlTypeId(type)) {
    // Without a type `values_` stays empty, and the other methods check for that through `placeOf`
    // or `type_` before they index anything.
    if (type_ < 0) return;
    const auto& fields = cc::uiControlTypes()[static_cast<size_t>(type_)].fields;
    // Must come before `set`, which writes into existing places.
    values_.resize(fields.size());
    for (const UIControlField& field : fields) set(field.name, field.usual);
}

std::string UIElement::getType() const {
    return type_ < 0 ? "" : cc::uiControlTypes()[static_cast<size_t>(type_)].name;
}

// The result is valid as an index into both the fields of the type and `values_`.
int UIElement::placeOf(const std::string& field) const {
    if (type_ < 0) return -1;
    const auto& fields = cc::uiControlTypes()[static_cast<size_t>(type_)].fields;
    const auto found = std::find_if(fields.begin(), fields.end(),
                                    [&](const UIControlField& each) { return field == each.name; });
    return found == fields.end() ? -1 : static_cast<int>(found - fields.begin());
}

int UIElement::getNumber(const std::string& field) const {
    const int place = placeOf(field);
    // A field that holds a text gives 0 as well. An unsigned value above the range of int comes
    // back negative: 0xffffffff reads as -1.
    return place < 0 ? 0 : static_cast<int>(values_[static_cast<size_t>(place)].number);
}

const std::string& UIElement::getText(const std::string& field) const {
    // Static, so that the reference returned for a missing field stays valid.
    static const std::string kNone;
    const int place = placeOf(field);
    return place < 0 ? kNone : values_[static_cast<size_t>(place)].text;
}

bool UIElement::set(const std::string& field, const std::string& value) {
    const int found = placeOf(field);
    if (found < 0) return false;

    Value& place = values_[static_cast<size_t>(found)];
    int number = 0;
    switch (cc::uiControlTypes()[size_t(type_)].fields[size_t(found)].kind) {
        case UIControlField::kText:
            place.text = value;
            return true;
        case UIControlField::kUInt:
            // Goes straight into the unsigned value, since a number such as 0xff2a1e5c does not
            // fit into an int. Text without the prefix falls through to the reading of whole
            // numbers.
            if (readHexadecimal(value, place.number)) return true;
            [[fallthrough]];
        case UIControlField::kInt:
            if (!readNumber(value, number)) return false;
            break;
        case UIControlField::kFloat:
            // "1.5" is stored as 150.
            if (!readHundredths(value, number)) return false;
            break;
    }
    // Reached only after a successful reading, so a refused whole number or decimal keeps the
    // earlier value. Negative numbers wrap around, and the cast back to int in `getNumber` and
    // `writeControls` restores them.
    place.number = static_cast<uint32_t>(number);
    return true;
}

void UIFiles::writeForms(zok::DataOutputStreamEx& out) const {
    // Layout values refer to positions in this list, so its order must stay as it was when they
    // were set.
    out.writeShort(static_cast<int>(animations.size()));
    for (const std::string& animation : animations) out.writeUTF(animation);
    out.writeShort(0);
    out.writeShort(static_cast<int>(forms.size()));
    for (const UIForm& form : forms) {
        // One more for the form itself, which comes first with no father: a form with three
        // elements writes 4.
        out.writeShort(static_cast<int>(form.elements.size()) + 1);
        out.writeUTF(form.name);
        writeElement(out, form.name, "", usualLayout({0, 0, 480, 854}));
        for (const UIElement& element : form.elements) {
            writeElement(out, element.name, element.father, element.layout);
        }
    }
}

void UIFiles::writeControls(zok::DataOutputStreamEx& out) const {
    const auto& types = cc::uiControlTypes();
    out.writeShort(static_cast<int>(types.size()));
    for (const cc::UIControlType& type : types) {
        out.writeUTF(std::string(type.name));
        out.writeShort(static_cast<int>(type.fields.size()));
        // The kinds come before any values, because they tell whether a text or an int follows for
        // each field.
        for (const UIControlField& field : type.fields) out.writeShort(field.kind);
    }
    out.writeShort(static_cast<int>(forms.size()));
    for (const UIForm& form : forms) {
        out.writeUTF(form.name);
        out.writeShort(static_cast<int>(form.elements.size()));
        for (const UIElement& element : form.elements) {
            out.writeUTF(element.name);
            out.writeShort(element.type_);
            // The -1 just written is the whole record of such an element; not even a count
            // follows.
            if (element.type_ < 0) continue;
            out.writeShort(static_cast<int>(element.values_.size()));
            for (size_t i = 0; i < element.values_.size(); ++i) {
                const UIElement::Value& value = element.values_[i];
                // `values_` was sized from this same list of fields, so one index serves both.
                if (types[static_cast<size_t>(element.type_)].fields[i].kind ==
                    UIControlField::kText) {
                    out.writeUTF(value.text);
                } else {
                    out.writeInt(static_cast<int>(value.number));
                }
            }
        }
    }
}

}  // namespace assetc
