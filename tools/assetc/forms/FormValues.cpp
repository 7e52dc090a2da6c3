/*
 * Turns the words of a form's attributes into the text that an element's fields are set from.
 * translate first deals with fields known by their name, which need look-ups or checks, and leaves
 * the rest to the kind that the engine's table of controls gives for the field. Names that are not
 * found become problems, while a value still comes back, so that the form can be finished.
 */
#include "tools/assetc/forms/FormValues.h"

#include <algorithm>

#include "tools/assetc/animations/Clips.h"
#include "tools/assetc/base/Table.h"
#include "tools/assetc/forms/FormWords.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace assetc {

namespace {

bool endsWith(const std::string& text, const std::string& ending) {
    // The sizes are compared first, since the subtraction would wrap round for a shorter text.
    return text.size() >= ending.size() &&
           text.compare(text.size() - ending.size(), ending.size(), ending) == 0;
}

bool isFile(const std::string& field) {
    // Without their first letters the endings fit both "picture" and "thumbPicture", "font" and
    // "labelFont".
    return endsWith(field, "icture") || endsWith(field, "ont") || field == "background";
}

cc::UIControlField::Kind kindOf(const std::string& type, const std::string& field) {
    // The type must be in the table, for the id serves as an index. An unlisted field counts as
    // text.
    const int id = cc::uiControlTypeId(type);
    for (const auto& each : cc::uiControlTypes()[static_cast<size_t>(id)].fields) {
        if (field == each.name) return each.kind;
    }
    return cc::UIControlField::kText;
}

std::string join(const std::string& list, const std::string& item) {
    return list.empty() ? item : list + "|" + item;
}

// Translates each part of a list.
template <class Translate>
std::string each(const std::string& list, const Translate& translate) {
    std::string result;
    for (const std::string& item : parts(list, '|')) result = join(result, translate(item));
    return result;
}

}  // namespace

std::string FormValues::translate(const XmlElement& source, const std::string& field,
                                  const UIElement& element) {
    const std::string& text = source[field];
    const Place& place = source.placeOf(field);
    const auto action = [&](const std::string& name) {
        return std::to_string(actions_.find(name, place));
    };
    if (endsWith(field, "Action")) return action(text);
    // Does not end in "Action", so it needs a line of its own. With "buy" as number 12, "none|buy"
    // becomes "-1|12".
    if (field == "pageActions") return each(text, action);
    if (field == "icons") {
        // They count from the one that the element itself shows.
        const int first = element.layout[cc::UIEditorData::kAnimationAction];
        // If the element shows action 5, an icon with action 7 becomes "2".
        return each(text, [&](const std::string& icon) {
            return std::to_string(findPicture(workshop_.names, icon, place).action - first);
        });
    }
    if (field == "pages") {
        // Only looks the names up; the text itself goes on to the switch below.
        for (const std::string& page : parts(text, '|')) workshop_.names.find("page", page, place);
    }
    if (field == "boxes") {
        const std::vector<std::string> inside = parts(boxesIn(source), '|');
        for (const std::string& box : parts(text, '|')) {
            if (std::find(inside.begin(), inside.end(), box) != inside.end()) continue;
            workshop_.problems.add(place, "no check box \"" + box + "\" stands in the group");
        }
    }
    if (field == "text" || field == "texts" || field == "hint") {
        workshop_.shownTexts.emplace_back(text, place);
    }
    if (field == "rollingSound" && !text.empty()) {
        workshop_.names.find("sound", text, place);
        return "sounds/" + text + ".mp3";
    }

    uint32_t colour = 0;
    switch (kindOf(source.name, field)) {
        case cc::UIControlField::kText:
            return isFile(field) ? findFile(text, place) : text;
        case cc::UIControlField::kUInt:
            // "none" leaves the colour at 0. A word that is no colour goes back as it is, for the
            // element to judge.
            if (text != "none" && !readColour(kit_.colour(text), colour)) return text;
            // Written with a sign: 0xFFFFFFFF becomes "-1".
            return std::to_string(static_cast<int>(colour));
        default:
            return numberFor(source.name, field, text);
    }
}

std::string FormValues::findFile(const std::string& file, const Place& place) {
    // No name and the name "empty" both pass without a file.
    if (!file.empty() && file != "empty" && !workshop_.output.has(file)) {
        workshop_.problems.add(place, "there is no file \"" + file + "\"");
    }
    return file;
}

int listAnimation(std::vector<std::string>& animations, const std::string& picture) {
    // "goods/coins" gives "goods"; without a slash the whole text is the name.
    const std::string animation = picture.substr(0, picture.find('/'));
    auto found = std::find(animations.begin(), animations.end(), animation);
    // New names join at the end, so the places handed out earlier stay right. insert() returns a
    // fresh iterator, as the old one may no longer hold.
    if (found == animations.end()) found = animations.insert(found, animation);
    return static_cast<int>(found - animations.begin());
}

std::string boxesIn(const XmlElement& group) {
    std::string boxes;
    // Looks only at direct children, so a check box deeper down is not listed.
    for (const XmlElement& element : group.inner) {
        if (element.name == "checkBox") boxes = join(boxes, element["name"]);
    }
    return boxes;
}

}  // namespace assetc
