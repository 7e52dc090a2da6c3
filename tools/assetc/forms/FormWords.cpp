/*
 * Knows which controls and attributes a form may use, and which number stands for a word. Controls
 * and their fields come from the engine's table, while the attributes common to all elements and
 * the words are listed here. FormMaker asks isControlType before it adds an element and
 * controlTakes before it sets a field; numberFor serves both layout and fields.
 */
#include "tools/assetc/forms/FormWords.h"

#include <algorithm>

#include "tools/assetc/base/Table.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace assetc {

namespace {

// A name in this list is accepted for every type; an attribute that is in neither this list nor
// the type's fields is reported by FormMaker.
constexpr const char* kOfEveryElement[] = {
    "name",           "box",   "at",       "size",  "shiftX",    "shiftY",
    "hidden",         "scale", "adapt",    "notch", "animation", "secondAnimation",
    "thirdAnimation", "opens", "dissolves"};

// The words of a field, the first of them for the number `first`.
struct Words {
    const char* type;  // "" for every type
    const char* field;
    int first;
    const char* words;
};

// The order gives the numbers, backIn 0, backOut 1 and so on, so a word put in between would shift
// all that follow.
constexpr const char* kEases =
    "backIn backOut backInOut bounceIn bounceOut bounceInOut circleIn circleOut circleInOut "
    "cubicIn cubicOut cubicInOut elasticIn elasticOut elasticInOut exponentialIn exponentialOut "
    "exponentialInOut quadraticIn quadraticOut quadraticInOut quarticIn quarticOut quarticInOut "
    "quinticIn quinticOut quinticInOut sineIn sineOut sineInOut";

// The first fitting row that has the word wins. The last row fits everything, so "adaptScreen",
// where yes is 1 and no is 2, must stand before it, or "no" would become 0.
constexpr Words kWords[] = {
    {"", "anchor", 0, "middle top-left bottom-left top-right bottom-right top bottom left right"},
    {"", "touchMode", 0, "none inside modal"},
    {"", "playState", 0, "loop once once-then-loop once-then-once"},
    {"", "adapt", 0, "none move stretch"},
    {"", "wrapX", 0, "repeat mirror edge border"},
    {"", "wrapY", 0, "repeat mirror edge border"},
    {"", "ease", 0, kEases},
    {"", "iconEase", 0, kEases},
    {"", "backgroundEase", 0, kEases},
    {"", "rowAlignment", 0, "left middle right"},
    {"", "alignmentInRow", 0, "top middle bottom"},
    {"", "blockAlignment", 0, "top middle bottom"},
    {"", "labelVisibility", 0, "always never selected others"},
    {"", "displayMode", 0, "exclusive overlay"},
    {"", "sourceType", 0, "file address"},
    {"", "placement", 1, "top-left bottom-left top-right bottom-right top bottom left right"},
    {"bar", "direction", 0, "left right top bottom"},
    {"list", "direction", 1, "vertical horizontal"},
    {"list", "gravity", 0, "left right middle top bottom middle-of-row"},
    {"list", "magnet", 0, "none middle ends left right top bottom"},
    {"list", "adaptScreen", 1, "yes no"},
    {"", "", 0, "no yes"},
};

}  // namespace

bool isControlType(const std::string& name) {
    return name == "templates" || cc::uiControlTypeId(name) >= 0;
}

bool controlTakes(const std::string& type, const std::string& attribute) {
    if (std::find(std::begin(kOfEveryElement), std::end(kOfEveryElement), attribute) !=
        std::end(kOfEveryElement)) {
        return true;
    }
    const int id = cc::uiControlTypeId(type);
    // A negative id must not reach the index below, where it would turn into a huge number.
    if (id < 0) return false;
    const auto& fields = cc::uiControlTypes()[static_cast<size_t>(id)].fields;
    return std::any_of(fields.begin(), fields.end(),
                       [&](const cc::UIControlField& field) { return attribute == field.name; });
}

std::string numberFor(const std::string& type, const std::string& field, const std::string& word) {
    for (const Words& row : kWords) {
        // An empty type or field begins with the closing zero, so that row fits all. For
        // "direction" of a list the row for bars is passed over, and "horizontal" gives 1 + 1 = 2.
        if ((*row.type && type != row.type) || (*row.field && field != row.field)) continue;
        const std::vector<std::string> words = parts(row.words, ' ');
        const auto found = std::find(words.begin(), words.end(), word);
        if (found != words.end()) return std::to_string(row.first + (found - words.begin()));
    }
    // What is no known word comes back unchanged, so a source may also give a plain number such as
    // "150".
    return word;
}

}  // namespace assetc
