/*
 * Parses the editor's text for a path into its stretches, replacing the points that were there;
 * PathPointData::forEachField sets the order of the numbers, and the type of each field picks the
 * parse overload that reads it.
 */
#include "zokCore/component/editorData/PathData.h"

#include "zokCore/component/Tools.h"

namespace cc {

namespace {

// forEachField visits 47 fields, and the events make 48. If a field is added there, this count
// must grow with it, or stretches are dropped as malformed.
constexpr size_t kFieldsOfStretch = 48;  // the last one holds the events
constexpr size_t kFieldsOfEvent = 5;

void parse(const std::string& text, int& value) {
    value = Tools::toInt(text);
}
void parse(const std::string& text, float& value) {
    value = Tools::toFloat(text);
}
void parse(const std::string& text, bool& value) {
    // A number other than 1 counts as false.
    value = Tools::toInt(text) == 1;
}

std::vector<EventData> parseEvents(const std::string& text) {
    const std::vector<std::string> fields = Tools::split(text, "#");
    std::vector<EventData> events;
    // Ten fields give two events; twelve leave a remainder of 2 and give none.
    if (fields.size() % kFieldsOfEvent != 0) return events;
    for (size_t i = 0; i < fields.size(); i += kFieldsOfEvent) {
        events.push_back({float(Tools::toInt(fields[i])), 0, fields[i + 1],
                          Tools::toInt(fields[i + 2]), Tools::toFloat(fields[i + 3]),
                          fields[i + 4]});
    }
    return events;
}

}  // namespace

void PathData::parseStringToPathPointData(const std::string& text) {
    points.clear();
    for (const std::string& stretch : Tools::split(text, "|")) {
        const std::vector<std::string> fields = Tools::split(stretch, "&");
        if (fields.size() != kFieldsOfStretch) continue;

        PathPointData& point = points.emplace_back();
        size_t next = 0;
        point.forEachField([&](auto& field) { parse(fields[next++], field); });
        point.events = parseEvents(fields.back());
    }
}

}  // namespace cc
