/*
 * Holds the list of action types with their parameters, and uses it both to fill steps from text
 * and to write them in binary form. A step looks up its type by name, makes one value for each
 * parameter and enters the usual ones; `set` then reads given texts into them, and `missing` tells
 * what still lacks one. Writing puts the list of types first and the records after it, whose steps
 * name their type by its position. Types, parameters and values therefore have to keep the same
 * order throughout.
 */
#include "tools/assetc/forms/ActionFile.h"

#include <algorithm>

#include "tools/assetc/base/Table.h"

namespace assetc {

namespace {

using Parameter = ActionParameter;
using Parameters = std::vector<ActionParameter>;

// The last entry is the usual text. With `nullptr` there is none, and `missing` names the
// parameter until `set` has been called for it.
constexpr Parameter kDuration{"duration", Parameter::kDecimal, nullptr};
constexpr Parameter kForm{"form", Parameter::kText, nullptr};

// The two factors share one usual value, which is the one that changes nothing: "1" for scaling,
// stored as 100, and "0" for skewing.
Parameters factors(const char* usual) {
    return {kDuration, {"x", Parameter::kDecimal, usual}, {"y", Parameter::kDecimal, usual}};
}

// `target` is the parameter's name, "to" or "by". The height is a decimal and so stored in
// hundredths, 5000 for "50", while the jumps are stored as they stand.
Parameters jump(const char* target) {
    return {kDuration,
            {target, Parameter::kPoint, nullptr},
            {"height", Parameter::kDecimal, "50"},
            {"jumps", Parameter::kShort, "1"}};
}

Parameters bezier(const char* target) {
    return {kDuration,
            {"control1", Parameter::kPoint, nullptr},
            {"control2", Parameter::kPoint, nullptr},
            {target, Parameter::kPoint, nullptr}};
}

// Whole numbers from -32768 to 32767, as `kShort` is checked by `set`; tinting by an amount can
// thus go below 0.
Parameters colour(const char* usual) {
    return {kDuration,
            {"red", Parameter::kShort, usual},
            {"green", Parameter::kShort, usual},
            {"blue", Parameter::kShort, usual}};
}

// Ten places for points; those that nobody fills are passed over.
Parameters curve(Parameters parameters) {
    static constexpr const char* kPoints[] = {"point1", "point2", "point3", "point4", "point5",
                                              "point6", "point7", "point8", "point9", "point10"};
    // Having a usual text, no point is ever asked for by `missing`, and each curve is written with
    // all ten.
    for (const char* point : kPoints) parameters.push_back({point, Parameter::kPoint, "-1 -1"});
    return parameters;
}

// How many numbers a value of that kind holds. `set` demands exactly as many, and `write` puts out
// as many; a text has none, so its loop over numbers does nothing.
size_t numberCount(Parameter::Kind kind) {
    switch (kind) {
        case Parameter::kText:
            return 0;
        case Parameter::kPoint:
            return 2;
        case Parameter::kVector:
            return 3;
        default:
            return 1;
    }
}

}  // namespace

// The position in this list is the type's number in the file: "sequence" is 0 and "moveTo" is 4. A
// type put in between shifts the numbers of all behind it. The list is built once and never
// changes, so references into it stay valid.
const std::vector<ActionType>& actionTypes() {
    static const Parameter kTension{"tension", Parameter::kDecimal, "0"};
    static const std::vector<ActionType> kTypes = {
        {"sequence", {}},
        {"together", {}},
        {"forever", {}},
        {"repeat", {{"times", Parameter::kShort, nullptr}}},
        {"moveTo", {kDuration, {"to", Parameter::kPoint, nullptr}}},
        {"moveBy", {kDuration, {"by", Parameter::kPoint, nullptr}}},
        {"scaleTo", factors("1")},
        {"scaleBy", factors("1")},
        {"rotateTo", {kDuration, {"to", Parameter::kVector, nullptr}}},
        {"rotateBy", {kDuration, {"by", Parameter::kVector, nullptr}}},
        {"skewTo", factors("0")},
        {"skewBy", factors("0")},
        {"jumpTo", jump("to")},
        {"jumpBy", jump("by")},
        {"bezierTo", bezier("to")},
        {"bezierBy", bezier("by")},
        {"fadeIn", {kDuration}},
        {"fadeOut", {kDuration}},
        {"fadeTo", {kDuration, {"opacity", Parameter::kShort, nullptr}}},
        {"tintTo", colour("255")},
        {"tintBy", colour("0")},
        {"blink", {kDuration, {"times", Parameter::kShort, nullptr}}},
        {"wait", {kDuration}},
        {"orbit",
         {kDuration,
          {"radius", Parameter::kDecimal, "1"},
          {"radiusBy", Parameter::kDecimal, "0"},
          {"angleZ", Parameter::kDecimal, "0"},
          {"angleZBy", Parameter::kDecimal, "0"},
          {"angleX", Parameter::kDecimal, "0"},
          {"angleXBy", Parameter::kDecimal, "0"}}},
        {"cardinalTo", curve({kDuration, kTension})},
        {"cardinalBy", curve({kDuration, kTension})},
        {"curveTo", curve({kDuration})},
        {"curveBy", curve({kDuration})},
        {"bounceIn", {}},
        {"bounceOut", {}},
        {"bounceInOut", {}},
        {"backIn", {}},
        {"backOut", {}},
        {"backInOut", {}},
        {"elasticIn", {}},
        {"elasticOut", {}},
        {"elasticInOut", {}},
        {"exponentialIn", {}},
        {"exponentialOut", {}},
        {"exponentialInOut", {}},
        {"sineIn", {}},
        {"sineOut", {}},
        {"sineInOut", {}},
        {"report", {{"number", Parameter::kLong, nullptr}}},
        {"run", {{"action", Parameter::kShort, nullptr}}},
        {"removeScreen", {kForm}},
        {"showScreen", {kForm}},
        {"removePopUp", {}},
        {"close", {}},
        {"open", {kForm}},
        {"hide", {}},
        {"show", {}},
        {"sound", {{"file", Parameter::kText, nullptr}, {"unused", Parameter::kDecimal, "0"}}},
        {"remove", {}},
        {"removePopUpOf", {kForm}},
        {"closePopUpOf", {kForm}},
        {"music", {{"file", Parameter::kText, ""}}},
        {"takeTouches", {{"on", Parameter::kShort, nullptr}}},
        {"runOn",
         {{"where", Parameter::kShort, "1"},
          kForm,
          {"control", Parameter::kText, nullptr},
          {"action", Parameter::kShort, nullptr}}},
        {"depth", {{"depth", Parameter::kShort, nullptr}}},
        {"animation",
         {{"name", Parameter::kText, nullptr}, {"action", Parameter::kShort, nullptr}}},
        {"particles", {{"group", Parameter::kText, nullptr}}},
        {"shaderNumber",
         {kDuration,
          {"from", Parameter::kDecimal, nullptr},
          {"to", Parameter::kDecimal, nullptr},
          {"uniform", Parameter::kText, nullptr}}},
        {"shaderVector",
         {{"uniform", Parameter::kText, nullptr}, {"to", Parameter::kText, nullptr}}},
        {"advert", {}},
    };
    return kTypes;
}

ActionStep::ActionStep(const std::string& name, std::vector<ActionStep> inside)
    : inner(std::move(inside)) {
    const auto& types = actionTypes();
    const auto found = std::find_if(types.begin(), types.end(),
                                    [&](const ActionType& each) { return name == each.name; });
    // An unknown name gives -1 and no values. The caller has to look at `type`, as `missing` finds
    // nothing to complain about in such a step.
    type = found == types.end() ? -1 : static_cast<int>(found - types.begin());
    if (type < 0) return;
    values_.resize(found->parameters.size());
    for (size_t i = 0; i < values_.size(); ++i) {
        const ActionParameter& parameter = found->parameters[i];
        // Must come before `set`, which writes into these numbers and compares their count.
        values_[i].numbers.resize(numberCount(parameter.kind));
        // Goes through `set` so that the usual text is read like a given one and the value counts
        // as given.
        if (parameter.usual) set(parameter.name, parameter.usual);
    }
}

// False for an unknown type, an unknown parameter or a text that does not fit its kind. A second
// call for the same parameter replaces the first, which is how a given text takes the place of the
// usual one.
bool ActionStep::set(const std::string& parameter, const std::string& text) {
    if (type < 0) return false;
    const Parameters& parameters = actionTypes()[static_cast<size_t>(type)].parameters;
    const auto found =
        std::find_if(parameters.begin(), parameters.end(),
                     [&](const ActionParameter& each) { return parameter == each.name; });
    if (found == parameters.end()) return false;

    Value& value = values_[static_cast<size_t>(found - parameters.begin())];
    // Marked before the text is read: a bad text is answered with false here, and `missing` does
    // not name the parameter a second time.
    value.given = true;
    if (found->kind == ActionParameter::kText) {
        value.text = text;
        return true;
    }
    if (found->kind == ActionParameter::kDecimal) return readHundredths(text, value.numbers[0]);

    // Cut at every single space: "10 20" fits a point, but two spaces in a row make an empty part,
    // and the count is wrong.
    const std::vector<std::string> numbers = parts(text, ' ');
    if (numbers.size() != value.numbers.size()) return false;
    for (size_t i = 0; i < numbers.size(); ++i) {
        int& number = value.numbers[i];
        if (!readNumber(numbers[i], number)) return false;
        // The cast keeps the low 16 bits: 40000 would turn into -25536, so it differs and is
        // refused rather than written wrongly.
        if (found->kind == ActionParameter::kShort && number != static_cast<int16_t>(number)) {
            return false;
        }
    }
    return true;
}

// The first parameter without a value, or null when there is none. `type` is a valid index inside
// the loop, since a step of unknown type has no values.
const char* ActionStep::missing() const {
    for (size_t i = 0; i < values_.size(); ++i) {
        if (!values_[i].given) return actionTypes()[static_cast<size_t>(type)].parameters[i].name;
    }
    return nullptr;
}

void ActionFile::write(zok::DataOutputStreamEx& out) const {
    const auto& types = actionTypes();
    out.writeShort(static_cast<int>(types.size()));
    for (const ActionType& type : types) {
        out.writeUTF(std::string(type.name));
        out.writeShort(static_cast<int>(type.parameters.size()));
        // The enum's own numbers go into the file, so reordering the kinds changes the format.
        for (const ActionParameter& parameter : type.parameters) out.writeShort(parameter.kind);
    }

    out.writeShort(static_cast<int>(records.size()));
    for (const ActionRecord& record : records) {
        // Tells a reader whether the start values follow. Offset and scale are written as ints,
        // the rotation as shorts.
        out.writeChar(record.hasStart);
        if (record.hasStart) {
            for (const int number : record.start.offset) out.writeInt(number);
            for (const int number : record.start.scale) out.writeInt(number);
            for (const int number : record.start.rotation) out.writeShort(number);
            out.writeInt(static_cast<int>(record.start.colour));
        }
        // Writes 1 or 0, not the number of steps: just the first one is written, together with all
        // that stands inside it.
        out.writeShort(!record.steps.empty());
        if (!record.steps.empty()) write(out, record.steps.front());
    }
}

// Writes a step and then, by recursion, those inside it. A "moveTo" with duration "0.5" and to "10
// 20" becomes type 4, count 2, the ints 50, 10 and 20, and 0 for no inner steps.
void ActionFile::write(zok::DataOutputStreamEx& out, const ActionStep& step) {
    out.writeShort(step.type);
    // For an unknown type the -1 is all that is written; no counts follow it.
    if (step.type < 0) return;
    const Parameters& parameters = actionTypes()[static_cast<size_t>(step.type)].parameters;
    out.writeShort(static_cast<int>(parameters.size()));
    for (size_t i = 0; i < parameters.size(); ++i) {
        const ActionStep::Value& value = step.values_[i];
        if (parameters[i].kind == ActionParameter::kText) out.writeUTF(value.text);
        for (const int number : value.numbers) {
            // Only `kShort` takes two bytes; decimals, points, vectors and `kLong` go out as ints.
            // A reader can tell the widths from the kinds at the start of the file.
            if (parameters[i].kind == ActionParameter::kShort) {
                out.writeShort(number);
            } else {
                out.writeInt(number);
            }
        }
    }
    out.writeShort(static_cast<int>(step.inner.size()));
    for (const ActionStep& inner : step.inner) write(out, inner);
}

}  // namespace assetc
