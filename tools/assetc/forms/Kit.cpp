/*
 * Expands the elements of a form into control types of the game. The constructor reads the kit
 * from top to bottom, and a control may build only on what stands above it. The public build then
 * walks the sources: "when" and "unless" decide whether an element stands, "repeat" multiplies it,
 * and buildOne swaps a kit control for the one it "is" until a game type is left. What stands
 * inside a kit control goes through build again, with the element as the `user` whose attributes
 * fill puts into "{...}".
 */
#include "tools/assetc/forms/Kit.h"

#include <algorithm>

#include "tools/assetc/base/Table.h"
#include "tools/assetc/forms/FormWords.h"

namespace assetc {

namespace {

// Adds to what is there, so nested repeats sum up: 20 from the inner and 100 from the outer one
// make 120.
void shift(XmlElement& element, const char* attribute, int by) {
    int already = 0;
    readNumber(element[attribute], already);
    element.attributes[attribute] = std::to_string(already + by);
}

}  // namespace

Kit::Kit(const std::string& path, Problems& problems) : problems_(problems) {
    const XmlElement source = readXml(path, problems);
    for (const XmlElement& control : source.inner) {
        if (control.name == "colours") {
            colours_ = control.attributes;
            continue;
        }
        if (isKnown(control.name)) {
            problems.add(control.place, "there are two controls \"" + control.name + "\"");
        } else if (!isKnown(control["is"])) {
            problems.add(control.place, "there is no control \"" + control["is"] + "\" above");
        } else {
            // Checked before it joins the table, so a control that stands inside itself is
            // reported as unknown.
            checkInside(control);
            controls_.emplace(control.name, control);
        }
    }
}

bool Kit::isKnown(const std::string& control) const {
    return isControlType(control) || controls_.count(control) > 0;
}

// What uses itself would never be built to its end.
void Kit::checkInside(const XmlElement& control) {
    for (const XmlElement& each : control.inner) {
        if (each.name != "repeat" && !isKnown(each.name)) {
            problems_.add(each.place, "there is no control \"" + each.name + "\" above");
        }
        checkInside(each);
    }
}

const std::string& Kit::colour(const std::string& name) const {
    const auto found = colours_.find(name);
    // The result may be `name` itself, so the caller must keep that alive as long as the reference
    // is used.
    return found == colours_.end() ? name : found->second;
}

std::vector<XmlElement> Kit::build(const std::vector<XmlElement>& sources) const {
    std::vector<XmlElement> elements;
    for (const XmlElement& source : sources) build(source, {}, elements);
    return elements;
}

void Kit::build(const XmlElement& source, const XmlElement& user,
                std::vector<XmlElement>& into) const {
    const auto isEmpty = [&](const char* attribute) {
        return fill({source[attribute], source.place}, user).text.empty();
    };
    // Both go by empty or not: with icon="" an element with when="{icon}" is left out and one with
    // unless="{icon}" stays. The text "0" is not empty and counts as yes.
    if (source.has("when") && isEmpty("when")) return;
    if (source.has("unless") && !isEmpty("unless")) return;
    if (source.name == "repeat") {
        repeat(source, user, into);
    } else {
        into.push_back(buildOne(source, user));
    }
}

// Its elements once more for each number, each round a step further, in rows.
void Kit::repeat(const XmlElement& source, const XmlElement& user,
                 std::vector<XmlElement>& into) const {
    const auto number = [&](const char* attribute, int otherwise) {
        const std::string text = fill({source[attribute], source.place}, user).text;
        int value = otherwise;
        if (!text.empty() && !readNumber(text, value)) {
            problems_.add(source.place, "\"" + std::string(attribute) + "\" is no number");
        }
        return value;
    };
    const int first = number("from", 1), last = number("to", first);
    // At least 1, as the rounds are divided by it below.
    const int columns = std::max(1, number("columns", 1));
    XmlElement inside = user;
    for (int n = first; n <= last; ++n) {
        inside.attributes["n"] = std::to_string(n);
        inside.origins["n"] = {};
        const size_t built = into.size();
        for (const XmlElement& each : source.inner) build(each, inside, into);
        for (size_t i = built; i < into.size(); ++i) {
            // With from 1, columns 3, stepX 100 and stepY 50, the round n = 5 has the index 4:
            // column 4 % 3 = 1 and row 4 / 3 = 1, so its elements move by 100 and 50.
            shift(into[i], "shiftX", (n - first) % columns * number("stepX", 0));
            shift(into[i], "shiftY", (n - first) / columns * number("stepY", 0));
        }
    }
}

XmlElement Kit::buildOne(const XmlElement& source, const XmlElement& user) const {
    XmlElement element{source.name, {}, {}, source.place};
    for (const auto& [name, text] : source.attributes) {
        if (name == "when" || name == "unless") continue;
        give(element, name, fill({text, source.place}, user));
    }
    for (const XmlElement& each : source.inner) build(each, user, element.inner);

    // This ends because the constructor takes a control only when its "is" was known before it.
    for (auto found = controls_.find(element.name); found != controls_.end();
         found = controls_.find(element.name)) {
        const XmlElement& control = found->second;
        // The element's own attributes, then the kit's as written, so a default can use another
        // attribute: with size="40" and picture="i{size}" in the kit, a form's size="60" gives
        // "i60", and without it "i40" comes out.
        XmlElement given{"", element.attributes, {}, {}, element.origins};
        for (const auto& [name, text] : control.attributes) {
            give(given, name, {text, control.place});
        }
        for (const auto& [name, text] : control.attributes) {
            give(element, name, fill({text, control.place}, given));
        }

        // What the kit adds lies below what the form adds.
        std::vector<XmlElement> inner;
        for (const XmlElement& each : control.inner) build(each, element, inner);
        // Each turn goes one control deeper and puts its elements in front, so those of the
        // deepest control come first.
        element.inner.insert(element.inner.begin(), inner.begin(), inner.end());

        element.name = control["is"];
        // Only names that the control itself declares can go here; other attributes from the form
        // stay on the element.
        for (const auto& own : control.attributes) {
            if (!takes(element.name, own.first)) element.attributes.erase(own.first);
        }
    }
    return element;
}

bool Kit::takes(const std::string& control, const std::string& attribute) const {
    const auto found = controls_.find(control);
    if (found == controls_.end()) return controlTakes(control, attribute);
    return attribute != "is" &&
           (found->second.has(attribute) || takes(found->second["is"], attribute));
}

void Kit::give(XmlElement& element, const std::string& attribute, const Words& words) {
    element.attributes.emplace(attribute, words.text);
    element.origins.emplace(attribute, words.place);
}

// "tb{n}" -> "tb3"; "{n+2}" counts further, "{n-2}" back.
Kit::Words Kit::fill(Words words, const XmlElement& user) const {
    const Place place = words.place;
    std::string& result = words.text;
    for (size_t begin = result.find('{'); begin != std::string::npos;
         begin = result.find('{', begin)) {
        const size_t end = result.find('}', begin);
        if (end == std::string::npos) break;
        std::string name = result.substr(begin + 1, end - begin - 1);
        // A whole name that the user has wins, so an attribute called "a-2" is not taken for "a"
        // less 2.
        const size_t sign = user.has(name) ? std::string::npos : name.find_last_of("+-");
        int more = 0, number = 0;
        if (sign != std::string::npos && readNumber(name.substr(sign + 1), more)) {
            if (name[sign] == '-') more = -more;
            name.resize(sign);
        }
        std::string value = user[name];
        if (!user.has(name)) {
            problems_.add(place, "nothing is known of \"{" + name + "}\"");
        } else if (more != 0 && readNumber(value, number)) {
            value = std::to_string(number + more);
        }
        // The number of a repetition was written nowhere.
        if (!user.placeOf(name).file.empty()) words.place = user.placeOf(name);
        result.replace(begin, end - begin + 1, value);
        // Goes on behind the value, so braces in it are left alone; a "text" that itself says
        // "{text}" would otherwise be replaced forever.
        begin += value.size();
    }
    return words;
}

}  // namespace assetc
