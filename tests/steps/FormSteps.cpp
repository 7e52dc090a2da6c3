// Steps that open forms, close them, tap their controls by name and look at them.

#include <algorithm>

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ListView.h"
#include "tests/steps/Steps.h"
#include "tests/support/Finger.h"
#include "tests/support/MissingControls.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/ui/UIEditBox.h"
#include "zokCore/component/ui/UILabelBase.h"

using cc::UIBase;

namespace {

constexpr int kComingFrames = 30;  // until a form has come or gone
// The frames that closeForm grants the out action before it calls the form stuck.
constexpr int kLongestLeave = 120;

// A node counts as shown only if all its ancestors are visible too, since a hidden parent hides
// what it holds.
bool isShown(const Node* node) {
    for (; node; node = node->getParent()) {
        if (!node->isVisible()) return false;
    }
    return true;
}

// Goes depth first through nodes of every kind, so controls below plain nodes are found too. A
// parent comes before its children, the starting node itself is not tested, and what is found is
// added to what the list already holds.
template <class Test>
void collect(Node* node, const Test& isMeant, std::vector<UIBase*>& found) {
    for (const auto& child : node->getChildren()) {
        auto* control = dynamic_cast<UIBase*>(&*child);
        if (control && isMeant(*control)) found.push_back(control);
        collect(&*child, isMeant, found);
    }
}

// Those that are shown first, and these in the order of reading.
std::vector<UIBase*> controlsNamed(UIBase* holder, const std::string& name) {
    std::vector<UIBase*> found;
    collect(
        holder, [&](UIBase& control) { return control.getElementName() == name; }, found);
    // False sorts before true, so shown controls lead. World y grows upwards, hence the minus for
    // top to bottom. The cut to whole units keeps a row together: middles at 300.2 and 300.7 both
    // give -300, and x decides.
    const auto place = [](UIBase* control) {
        const Rect box = control->getTouchRectInWorldTransform();
        return std::tuple(!isShown(control), -int(box.midY()), box.midX());
    };
    // Stable, so controls at the same place stay in the order of the tree and a number in a path
    // keeps its meaning.
    std::stable_sort(found.begin(), found.end(),
                     [&](UIBase* a, UIBase* b) { return place(a) < place(b); });
    return found;
}

// "win1/or3" gives "win1" and "or3". There is always at least one part, if only an empty one, so
// callers may take the first and the last unasked.
std::vector<std::string> partsOf(const std::string& path) {
    std::vector<std::string> parts(1);
    for (const char letter : path)
        letter == '/' ? void(parts.emplace_back()) : void(parts.back() += letter);
    return parts;
}

void tapControl(Script& script) {
    UIBase* control = findControl(script, script.getText(0));
    // findControl has already failed the script with the reason.
    if (!control) return;
    if (!isShown(control)) return script.fail("the control is hidden");
    tapInWorld(script, middleOf(*control));
}

// All within one frame, before any work that they post has run.
void tapAtOnce(Script& script) {
    // All places are found before the first tap, so a tap cannot change where the others are
    // sought, and a missing control means that nothing is tapped.
    std::vector<Vec2> places;
    for (size_t i = 0; i < script.getArgumentCount(); ++i) {
        UIBase* control = findControl(script, script.getText(i));
        if (!control) return;
        places.push_back(middleOf(*control));
    }
    for (const Vec2& place : places) Finger(script.getFinger()).tap(place);
    script.runFrames(2);
}

// The finger rests before it lifts, so that the list does not fly on.
void dragWithoutFling(Script& script, Vec2 from, Vec2 way) {
    // A way of 80 is made in four steps of 20, one a frame; then come twelve frames with moves of
    // zero.
    constexpr int kMoves = 4, kRestingFrames = 12;
    Finger finger;
    finger.press(from);
    for (int frame = 0; frame < kMoves + kRestingFrames; ++frame) {
        finger.moveBy(frame < kMoves ? way / float(kMoves) : Vec2());
        script.runFrames(1);
    }
    finger.lift();
}

// Drags the list that holds the control until that is in its middle half, or the list ends.
void reveal(Script& script) {
    constexpr int kMostDrags = 12;
    UIBase* control = findControl(script, script.getText(0));
    if (!control) return;
    Node* list = control;
    while (list && !dynamic_cast<ListView*>(list)) list = list->getParent();
    if (!list) return script.fail("the control stands in no list");

    const Size size = list->getContentSize();
    const Vec2 middle = list->convertToWorldSpace(size.middle());
    // Measured afresh at each call, as the control moves with the list. Positive when the
    // control's origin lies below the middle of the list, which is how far the finger must then
    // drag upwards.
    const auto wayLeft = [&] { return middle.y - control->convertToWorldSpace({}).y; };
    for (int drag = 0; drag < kMostDrags && std::abs(wayLeft()) > size.height / 4; ++drag) {
        const float before = wayLeft();
        // One drag covers half the list's height at most and is centred on its middle, so the
        // finger stays inside the list. With a height of 400 and a control 500 below the middle,
        // the finger goes from 100 below to 100 above; 300 are then left for further drags.
        const float way = std::clamp(before, -size.height / 2, size.height / 2);
        dragWithoutFling(script, middle - Vec2(0, way / 2), {0, way});
        script.runFrames(kComingFrames);
        // The list has hardly moved, so it is at its end. This is no failure: a control near the
        // end cannot reach the middle.
        if (std::abs(wayLeft() - before) < 1) break;
    }
}

void type(Script& script) {
    const auto* field = dynamic_cast<cc::UIEditBox*>(findControl(script, script.getText(0)));
    // A control that was not found arrives here as null too, because the cast passes null on.
    if (!field || !field->getEditBox()) return script.fail("this is no edit box");

    // Reads the same argument 0, so the tap lands on the box that is filled below.
    tapControl(script);
    engine::EditBox& box = *field->getEditBox();
    // Emptied first, so that the new text replaces the old one and is not added to it.
    box.setText("");
    box.insertText(script.getTextFrom(1));
    box.pressKey(engine::EditBox::Key::Done);
    script.runFrames(1);
}

void openForm(Script& script) {
    if (!forms().popUpFormByName(script.getText(0), false)) {
        return script.fail("there is no such form, or nowhere to show it");
    }
    // Lets the form finish coming in, so that the next step finds its controls in their places.
    script.runFrames(kComingFrames);
}

// As the player does it: with the out action, which must remove the form.
void closeForm(Script& script) {
    UIBase* form = forms().getTopPopUpForm();
    if (!form) return script.fail("no pop-up is open");
    form->runOutAction();
    // The form may be gone by now, so its address is only compared and never followed.
    const auto hasGone = [form] { return forms().getTopPopUpForm() != form; };
    if (!runFramesUntil(script, kLongestLeave, hasGone)) return script.fail("the form stays");
    script.runFrames(1);
}

// An ending for failure messages, which tells what the script met in place of the form it wanted.
std::string describeTop() {
    const UIBase* top = forms().getTopPopUpForm();
    return top ? "; \"" + top->getFormName() + "\" is on top" : "; no pop-up is open";
}

// Serves both "until" and "expect": the form is sought by name again in each round, and the
// template argument says whether finding it is the wish or the failure.
template <bool there>
void waitForForm(Script& script) {
    const auto isSo = [&] { return (findForm(script.getText(0)) != nullptr) == there; };
    // "expect form" and "expect no" come without a number and so grant no frames for waiting.
    const int frames = script.getArgumentCount() > 1 ? int(script.getNumber(1)) : 0;
    if (runFramesUntil(script, frames, isSo)) return;
    script.fail((there ? "the form is not there" : "the form is there") + describeTop());
}

void expectLabel(Script& script) {
    const auto* label = dynamic_cast<cc::UILabelBase*>(findControl(script, script.getText(0)));
    if (!label) return script.fail("this is no label");
    if (!isShown(label)) return script.fail("the label is hidden");
    // A script cannot write a blank at the end, and amounts without a unit have one.
    std::string text = label->getString();
    // "500 " becomes "500". With nothing but blanks the search gives npos, which plus 1 is 0, so
    // the whole text goes.
    text.erase(text.find_last_not_of(' ') + 1);
    expectText(script, text, script.getTextFrom(1));
}

template <bool shown>
void expectShown(Script& script) {
    const UIBase* control = findControl(script, script.getText(0));
    // A missing control has been reported by findControl already, so it is not reported here
    // again.
    if (control && isShown(control) != shown) script.fail(shown ? "it is hidden" : "it is shown");
}

// Does not use findControl, which would fail the script while the control is still to come. Only
// the first and the last part of the path count, so a number at the end would be taken for a name.
void waitUntilShown(Script& script) {
    const std::vector<std::string> parts = partsOf(script.getText(0));
    const auto hasCome = [&] {
        UIBase* form = findForm(parts.front());
        const auto found = form ? controlsNamed(form, parts.back()) : std::vector<UIBase*>();
        // The first is enough, because controlsNamed puts shown controls before hidden ones.
        return !found.empty() && isShown(found.front());
    };
    if (runFramesUntil(script, int(script.getNumber(1)), hasCome)) return;
    script.fail("it does not come" + describeTop());
}

void expectSeen(Script& script) {
    const UIBase* control = findControl(script, script.getText(0));
    const Rect screen({}, Director::get().getVisibleSize());
    // Judged by the control's origin alone, so one that juts out over the edge may still pass.
    if (control && !(isShown(control) && screen.contains(control->convertToWorldSpace({})))) {
        script.fail("it is hidden, or beyond the screen");
    }
}

// A picture of each that the layouts hold.
void saveAllForms(Script& script) {
    for (const std::string& name : forms().getFormNames()) {
        // A form that cannot be shown is passed over without failing the script.
        if (!forms().popUpFormByName(name, false)) continue;
        script.runFrames(kComingFrames);
        script.saveShot(name);
        // With whatever it has opened itself.
        removeAllPopUps();
        script.runFrames(1);
    }
}

// A form whose class is not registered would look right and do nothing.
void expectClasses(Script& script) {
    for (size_t i = 0; i < script.getArgumentCount(); ++i) {
        const std::string& name = script.getText(i);
        if (!popUp<cc::UICustomBase>(name))
            script.fail("\"" + name + "\" lacks its layout or its class");
        removeAllPopUps();
        script.runFrames(1);
    }
}

// A form goes on without a control whose name is misspelt, and looks right.
const Check kNoControlIsMissing([](Script& script) {
    const std::string missing = listMissingControls();
    if (!missing.empty()) script.fail("code has asked in vain for " + missing);
});

// "until" and "expect" share waitForForm; the number of frames alone tells them apart.
const Steps kSteps{
    {"tap", "FORM/CONTROL", tapControl},
    {"taps", "FORM/CONTROLS...", tapAtOnce},
    {"reveal", "FORM/CONTROL", reveal},
    {"type", "FORM/CONTROL TEXT...", type},
    {"open", "FORM", openForm},
    {"close", "", closeForm},
    {"until form", "FORM FRAMES", waitForForm<true>},
    {"until no", "FORM FRAMES", waitForForm<false>},
    {"until shown", "FORM/CONTROL FRAMES", waitUntilShown},
    {"expect form", "FORM", waitForForm<true>},
    {"expect no", "FORM", waitForForm<false>},
    {"expect text", "FORM/CONTROL TEXT...", expectLabel},
    {"expect shown", "FORM/CONTROL", expectShown<true>},
    {"expect hidden", "FORM/CONTROL", expectShown<false>},
    {"expect seen", "FORM/CONTROL", expectSeen},
    {"expect classes", "FORMS...", expectClasses},
    {"forms", "", saveAllForms},
};

}  // namespace

// World y counts from the foot of the screen and a script's y from its top: on a height of 800,
// world y 200 is tapped at 600.
void tapInWorld(Script& script, Vec2 point) {
    script.tap({point.x, Director::get().getVisibleSize().height - point.y});
}

// The middle of the area that takes touches, so a tap there fits the control even where its origin
// is a corner.
Vec2 middleOf(const UIBase& control) {
    const Rect touched = control.getTouchRectInWorldTransform();
    return {touched.midX(), touched.midY()};
}

// Looks among the pop-ups first, then among the forms of any layer, and last through the running
// scene. Returns null without failing the script, so that waiting steps can ask again and again.
UIBase* findForm(const std::string& name) {
    if (UIBase* popUp = forms().findPopUp(name)) return popUp;
    if (auto* screen = forms().getFormByName<UIBase*>(name, cc::UIManager::kAnyLayer))
        return screen;

    std::vector<UIBase*> pages;
    if (Node* scene = Director::get().getRunningScene()) {
        collect(
            scene,
            [&](UIBase& root) {
                // Both names must match, which singles out the root from the controls inside it,
                // and a page on its way out does not count.
                return root.getFormName() == name && root.getElementName() == name &&
                       !root.isClosing();
            },
            pages);
    }
    return pages.empty() ? nullptr : pages.front();
}

// A number after a name picks among controls of that name, counted from 1 in the order of
// controlsNamed: "bag/item/3" is the third "item" of "bag", and "bag/item" the first. Further
// names are sought inside the control found so far. A form's name alone gives the form itself.
// Null means that the script has failed.
UIBase* findControl(Script& script, const std::string& path) {
    const std::vector<std::string> parts = partsOf(path);
    UIBase* holder = findForm(parts[0]);
    if (!holder) script.fail("the form is not open" + describeTop());
    for (size_t i = 1; holder && i < parts.size(); ++i) {
        const std::vector<UIBase*> found = controlsNamed(holder, parts[i]);
        // atoi gives 0 for a part that does not start with a number, and that part is then the
        // next name.
        const size_t counted = i + 1 < parts.size() ? std::atoi(parts[i + 1].c_str()) : 0;
        if (counted > 0) ++i;
        const size_t index = counted > 0 ? counted - 1 : 0;
        holder = index < found.size() ? found[index] : nullptr;
    }
    if (!holder) script.fail("the form has no such control");
    return holder;
}
