#include "tools/assetc/forms/Kit.h"

#include <algorithm>

#include "tools/assetc/base/Table.h"
#include "tools/assetc/forms/FormWords.h"

namespace assetc {

namespace {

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
    return found == colours_.end() ? name : found->second;
}

std::vector<XmlElement> Kit::build(const std::vector<XmlElement>& sources) const {
    std::vector<XmlElement> elements;
    for (const XmlElement& source : sources) build(source, {}, elements);
    return elements;
}

void Kit::build(const XmlElement& source, const Attributes& known,
                std::vector<XmlElement>& into) const {
    if (source.has("when") && fill(source["when"], known, source.place).empty()) return;
    if (source.has("unless") && !fill(source["unless"], known, source.place).empty()) return;
    if (source.name == "repeat") {
        repeat(source, known, into);
    } else {
        into.push_back(buildOne(source, known));
    }
}

// Its elements once more for each number, each round a step further, in rows.
void Kit::repeat(const XmlElement& source, const Attributes& known,
                 std::vector<XmlElement>& into) const {
    const auto number = [&](const char* attribute, int otherwise) {
        const std::string text = fill(source[attribute], known, source.place);
        int value = otherwise;
        if (!text.empty() && !readNumber(text, value)) {
            problems_.add(source.place, "\"" + std::string(attribute) + "\" is no number");
        }
        return value;
    };
    const int first = number("from", 1), last = number("to", first);
    const int columns = std::max(1, number("columns", 1));
    Attributes inside = known;
    for (int n = first; n <= last; ++n) {
        inside["n"] = std::to_string(n);
        const size_t built = into.size();
        for (const XmlElement& each : source.inner) build(each, inside, into);
        for (size_t i = built; i < into.size(); ++i) {
            shift(into[i], "shiftX", (n - first) % columns * number("stepX", 0));
            shift(into[i], "shiftY", (n - first) / columns * number("stepY", 0));
        }
    }
}

XmlElement Kit::buildOne(const XmlElement& source, const Attributes& known) const {
    XmlElement element = source;
    element.inner.clear();
    element.attributes.erase("when");
    element.attributes.erase("unless");
    for (auto& attribute : element.attributes) {
        attribute.second = fill(attribute.second, known, source.place);
    }
    for (const XmlElement& each : source.inner) build(each, known, element.inner);

    for (auto found = controls_.find(element.name); found != controls_.end();
         found = controls_.find(element.name)) {
        const XmlElement& control = found->second;
        Attributes given = element.attributes;
        for (const auto& [name, value] : control.attributes) given.emplace(name, value);
        for (const auto& [name, value] : control.attributes) {
            element.attributes.emplace(name, fill(value, given, control.place));
        }

        // What the kit adds lies below what the form adds.
        std::vector<XmlElement> inner;
        for (const XmlElement& each : control.inner) build(each, element.attributes, inner);
        element.inner.insert(element.inner.begin(), inner.begin(), inner.end());

        element.name = control["is"];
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

// "tb{n}" -> "tb3"; "{n+2}" counts further, "{n-2}" back.
std::string Kit::fill(const std::string& text, const Attributes& known, const Place& place) const {
    std::string result = text;
    for (size_t begin = result.find('{'); begin != std::string::npos;
         begin = result.find('{', begin)) {
        const size_t end = result.find('}', begin);
        if (end == std::string::npos) break;
        std::string name = result.substr(begin + 1, end - begin - 1);
        const size_t sign = known.count(name) ? std::string::npos : name.find_last_of("+-");
        int more = 0, number = 0;
        if (sign != std::string::npos && readNumber(name.substr(sign + 1), more)) {
            if (name[sign] == '-') more = -more;
            name.resize(sign);
        }
        const auto found = known.find(name);
        std::string value = found == known.end() ? "" : found->second;
        if (found == known.end()) {
            problems_.add(place, "nothing is known of \"{" + name + "}\"");
        } else if (more != 0 && readNumber(value, number)) {
            value = std::to_string(number + more);
        }
        result.replace(begin, end - begin + 1, value);
        begin += value.size();
    }
    return result;
}

}  // namespace assetc
