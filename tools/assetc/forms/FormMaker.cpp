/*
 * Builds a form as a flat list of elements from the tree in its source. The kit builds the
 * elements, each gets a name, and add walks down the tree: it works out an element's box from its
 * father's, fills layout and fields, and puts it into the list before those inside it. The checks
 * then look at the whole list. The form in the making is a member that make sets up and moves out
 * again, so a maker handles one form at a time.
 */
#include "tools/assetc/forms/FormMaker.h"

#include <algorithm>
#include <cmath>

#include "tools/assetc/animations/Clips.h"
#include "tools/assetc/forms/FormWords.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace assetc {

using cc::UIEditorData;
using engine::Rect;
using engine::Size;

namespace {

// Room for what a control shows itself, and for code that puts something between two elements.
constexpr int kDepthStep = 10;
// The place of "modal" among the words for "touchMode" in FormWords.cpp: none 0, inside 1, modal
// 2. The two must change together.
constexpr int kModal = 2;
// Keeps the place across, and moves down below a camera that is cut into the screen.
constexpr int kBelowNotch = 1 + 8;

// "50%-10" -> ten less than half of the whole.
bool readLength(const std::string& text, float whole, int& length) {
    // Of 480, "50%-10" gives 240 - 10 = 230, and "100%" gives 480. Text without a percent sign is
    // a plain number.
    const size_t percent = text.find('%');
    if (percent == std::string::npos) return readNumber(text, length);
    int share = 0;
    length = 0;
    std::string rest = text.substr(percent + 1);
    // The plus is only a joint: "50%+10" hands "10" to readNumber, while a minus stays as the
    // sign.
    if (!rest.empty() && rest[0] == '+') rest.erase(0, 1);
    if (!readNumber(text.substr(0, percent), share) || (!rest.empty() && !readNumber(rest, length)))
        return false;
    length += static_cast<int>(std::lround(whole * static_cast<float>(share) / 100));
    return true;
}

// From the upper left corner, in parts of the size.
engine::Vec2 anchorOf(const std::string& words) {
    // A direction that is not named counts as the middle: "top" gives 0.5 and 0, and no words at
    // all give the centre.
    const auto has = [&](const char* word) { return words.find(word) != std::string::npos; };
    return {has("left") ? 0 : has("right") ? 1 : 0.5f, has("top") ? 0 : has("bottom") ? 1 : 0.5f};
}

// What nobody calls by name gets one of its own.
void nameAll(std::vector<XmlElement>& elements, int& next) {
    for (XmlElement& element : elements) {
        std::string& name = element.attributes["name"];
        // The counter runs on through all levels, so the given names differ within the form. A
        // father needs a name, since "" stands for the form itself.
        if (name.empty()) name = "#" + std::to_string(next++);
        nameAll(element.inner, next);
    }
}

}  // namespace

UIForm FormMaker::make(const std::string& name, const XmlElement& source) {
    // Starts afresh, since the call before moved the member out.
    form_ = {name, {}};
    std::vector<XmlElement> elements = kit_.build(source.inner);
    int unnamed = 1;
    nameAll(elements, unnamed);
    Father screen;
    screen.inList = source.name == "templates";
    for (size_t i = 0; i < elements.size(); ++i) add(elements[i], screen, static_cast<int>(i));
    checkTouches(source);
    checkClosing(source);
    return std::move(form_);
}

void FormMaker::add(const XmlElement& source, const Father& father, int order) {
    if (!isControlType(source.name)) {
        // Its children are left out as well, for they would have no father to hang in.
        return problem(source, "there is no control \"" + source.name + "\"");
    }
    const std::string& name = source["name"];
    // The kind carries the form's name, so that two forms may each have a control called "close".
    workshop_.names.add("control of \"" + form_.name + "\"", name, 0, source.placeOf("name"));

    const Rect box = boxOf(source, father.box);
    UIElement element(name, source.name, box, father.name);
    // Siblings get 10, 20, 30 in the order of the source, counted anew in each father.
    element.layout[UIEditorData::kDepth] = (order + 1) * kDepthStep;
    // Must come before the fields: "icons" subtracts the animation's action that is set here.
    setLayout(source, element);
    if (source.has("notch") && !father.name.empty()) {
        problem(source, "only what stands directly in the form can keep off a notch");
    }
    // So that the finger can move the list. What is copied from templates may come into one.
    if (father.inList) element.set("swallowTouches", "0");
    if (!source.has("boxes")) element.set("boxes", boxesIn(source));
    if (source.name == "editBox" && source["picture"].empty()) {
        problem(source, "an edit box without a picture has nowhere to write");
    }
    if (source.name == "checkBox" && source["thirdAnimation"].empty()) {
        problem(source, "a check box shows three animations: off, on and out of use");
    }
    // Comes after the defaults above, so that what the source tells replaces them.
    for (const auto& attribute : source.attributes) setField(source, attribute.first, element);
    // Fathers stand before their children in the list, and checkTouches relies on the form's
    // lowest element being the first.
    form_.elements.push_back(std::move(element));

    // Once inside a list or templates, everything further down counts as being in a list too.
    const Father inside{box, name,
                        father.inList || source.name == "list" || source.name == "templates"};
    for (size_t i = 0; i < source.inner.size(); ++i) {
        add(source.inner[i], inside, static_cast<int>(i));
    }
}

// --- places

std::vector<int> FormMaker::lengths(const XmlElement& source, const char* attribute, size_t count,
                                    Size whole) {
    const std::vector<std::string> texts = parts(source[attribute], ' ');
    // There are `count` entries even after a mistake, so callers may index the result without
    // asking.
    std::vector<int> result(count);
    bool sound = texts.size() == count;
    for (size_t i = 0; sound && i < count; ++i) {
        // Even places are measured against the width, odd ones against the height: in 480 by 854,
        // "50% 10%" gives 240 and 85.
        sound = readLength(texts[i], i % 2 == 0 ? whole.width : whole.height, result[i]);
    }
    if (!sound) {
        problem(source, attribute,
                "needs " + std::to_string(count) + " numbers with a blank between them");
    }
    return result;
}

// Everything counts from the upper left corner of what the element stands in. "at" is where the
// anchor lies: the left edge of a text that begins there.
Rect FormMaker::boxOf(const XmlElement& source, const Rect& fatherBox) {
    const auto number = [&](int value) { return static_cast<float>(value); };
    int shiftX = 0, shiftY = 0;
    readNumber(source["shiftX"], shiftX);
    readNumber(source["shiftY"], shiftY);
    const engine::Vec2 corner = fatherBox.origin + engine::Vec2(number(shiftX), number(shiftY));
    // A box wins over "size", "at" and the picture; only the shift still applies to it.
    if (source.has("box")) {
        const std::vector<int> box = lengths(source, "box", 4, fatherBox.size);
        return {corner.x + number(box[0]), corner.y + number(box[1]), number(box[2]),
                number(box[3])};
    }

    // What is told no size and has no picture fills its father.
    Size size = fatherBox.size;
    if (source.has("size")) {
        const std::vector<int> given = lengths(source, "size", 2, fatherBox.size);
        size = {number(given[0]), number(given[1])};
    } else if (const Picture* picture = pictureOf(source)) {
        size = {number(picture->width), number(picture->height)};
    }
    // Without "at" the element sits in the middle and its anchor is not read: 100 by 50 in 480 by
    // 854 begins at 190 and 402.
    engine::Vec2 at(fatherBox.size.width / 2, fatherBox.size.height / 2), anchor(0.5f, 0.5f);
    if (source.has("at")) {
        const std::vector<int> place = lengths(source, "at", 2, fatherBox.size);
        at = {number(place[0]), number(place[1])};
        anchor = anchorOf(source["anchor"]);
    }
    // An odd size could begin between two pixels: 101 wide in the middle of 480 gives 189.5, which
    // becomes 190.
    return {std::round(corner.x + at.x - size.width * anchor.x),
            std::round(corner.y + at.y - size.height * anchor.y), size.width, size.height};
}

// The one that gives the element its size when nothing else does.
const Picture* FormMaker::pictureOf(const XmlElement& source) const {
    // The drawings of animations are looked up under "actor/". A nine-slice box gets null, so its
    // picture never decides its size, and callers must expect null.
    if (source.has("animation")) return workshop_.drawings.find("actor/" + source["animation"]);
    return source.name == "nineSliceBox" ? nullptr : workshop_.drawings.find(source["picture"]);
}

void FormMaker::setLayout(const XmlElement& source, UIElement& element) {
    setAnimation(source, "animation", UIEditorData::kAnimation, element);
    setAnimation(source, "secondAnimation", UIEditorData::kSecondAnimation, element);
    setAnimation(source, "thirdAnimation", UIEditorData::kThirdAnimation, element);

    // Words become numbers first: "stretch" for "adapt" becomes 2. An attribute that is not there
    // leaves the layout as the element was made with it.
    const auto number = [&](const char* attribute, int type) {
        if (!source.has(attribute)) return;
        const std::string value = numberFor(source.name, attribute, source[attribute]);
        if (!readNumber(value, element.layout[static_cast<size_t>(type)])) {
            problem(source, attribute, "cannot be \"" + value + "\"");
        }
    };
    number("hidden", UIEditorData::kHidden);
    number("adapt", UIEditorData::kAdapt);
    number("dissolves", UIEditorData::kSwitch);
    if (source["notch"] == "yes") element.layout[UIEditorData::kAlignment] = kBelowNotch;

    // In percent: as told, or so that the picture fits into the element.
    int& scale = element.layout[UIEditorData::kScaleX];
    // `scale` refers to the layout itself, so what number() writes there is seen by the test for 0
    // below.
    const Picture* picture = pictureOf(source);
    if (source.has("scale")) {
        number("scale", UIEditorData::kScaleX);
    } else if (picture && source.has("animation")) {
        const int width = element.layout[UIEditorData::kWidth];
        const int height = element.layout[UIEditorData::kHeight];
        // The smaller share wins, so that nothing sticks out: a picture of 200 by 100 in 100 by 80
        // could take 50 or 80, and gets 50.
        scale = std::min(width * 100 / picture->width, height * 100 / picture->height);
    }
    // Whole-number division can end at 0, as for an element 1 wide with a picture 200 wide.
    if (scale == 0) problem(source, "the element would be too small to see");
    element.layout[UIEditorData::kScaleY] = scale;
}

// "goods/coins" moves or stands as it was made.
void FormMaker::setAnimation(const XmlElement& source, const char* attribute, int first,
                             UIElement& element) {
    if (source[attribute].empty()) return;
    const std::string& picture = source[attribute];
    const PictureNumbers numbers = findPicture(workshop_.names, picture, source.placeOf(attribute));
    // Each animation takes two neighbouring entries, its place in the list and then the action's
    // number, so `first` must be the entry of the animation.
    element.layout[static_cast<size_t>(first)] = listAnimation(animations_, picture);
    element.layout[static_cast<size_t>(first) + 1] = numbers.action;
}

// --- fields

void FormMaker::setField(const XmlElement& source, const std::string& field, UIElement& element) {
    // "opens" is a shorthand that sets the click action. Attributes such as "box", which every
    // control takes, need not be fields; has() lets them pass, and it is asked before translate,
    // which needs a field of the type.
    if (field == "opens") {
        const int action = actions_.findOpening(source[field], source.placeOf(field));
        element.set("clickAction", std::to_string(action));
    } else if (!controlTakes(source.name, field)) {
        problem(source, "\"" + source.name + "\" has no \"" + field + "\"");
    } else if (element.has(field) &&
               !element.set(field, values_.translate(source, field, element))) {
        problem(source, field, "cannot be \"" + source[field] + "\"");
    }
}

// --- what the player would only notice when it is too late

void FormMaker::checkTouches(const XmlElement& source) {
    const auto isModal = [](const UIElement& element) {
        return element.getNumber("touchMode") == kModal;
    };
    const auto found = std::find_if(form_.elements.begin(), form_.elements.end(), isModal);
    if (source.name == "page" && found != form_.elements.end()) {
        problem(source,
                "a page must leave touches to the others: \"" + found->name + "\" takes them all");
    }
    if (source.name != "popUp" || source["touches"] == "through") return;
    // The first element that takes all touches must also be the first of the form. In an empty
    // form begin() and end() are the same, so end() is ruled out before `found` is followed.
    const bool covers = found == form_.elements.begin() && found != form_.elements.end() &&
                        found->layout[UIEditorData::kWidth] >= 480 &&
                        found->layout[UIEditorData::kHeight] >= 854;
    if (!covers) {
        problem(source,
                "a pop-up needs a box over the whole screen that takes the touches, below "
                "all else");
    }
}

void FormMaker::checkClosing(const XmlElement& source) {
    if (source.name != "popUp" || source["closes"] == "code") return;
    // Only out actions count here, not click actions. A number below 0, as "none" gives, is no
    // removal.
    const auto count = std::count_if(
        form_.elements.begin(), form_.elements.end(), [this](const UIElement& element) {
            return element.getType() != "" && actions_.removesPopUp(element.getNumber("outAction"));
        });
    if (count != 1) {
        problem(source, "one element of a pop-up must remove it with its out action; here it is " +
                            std::to_string(count));
    }
}

void FormMaker::problem(const XmlElement& at, const std::string& sentence) {
    workshop_.problems.add(at.place, sentence);
}

void FormMaker::problem(const XmlElement& at, const std::string& attribute,
                        const std::string& sentence) {
    // The sentence goes on from the attribute's name, as in "at" needs 2 numbers.
    workshop_.problems.add(at.placeOf(attribute), "\"" + attribute + "\" " + sentence);
}

}  // namespace assetc
