/*
 * Adds script steps that drive the forms as a player would. A step reads its arguments by
 * position, acts on the form manager and then runs frames, since forms come and go by animation. A
 * step that can't do its work reports it through fail() and returns.
 */
#include "core/startup/FormSteps.h"

#include "engine/app/Script.h"
#include "engine/scene/Director.h"
#include "zokCore/component/UIManager.h"

using engine::Script;

namespace zok {

namespace {

constexpr int kComingFrames = 30;  // until a form has come or gone
constexpr int kLongestLeave = 120;

// Pop-ups come first; only then are the forms of any layer searched.
cc::UIBase* findForm(const std::string& name) {
    cc::UIBase* form = forms().findPopUp(name);
    return form ? form : forms().getFormByName<cc::UIBase*>(name, cc::UIManager::kAnyLayer);
}

// A visible control inside a hidden parent can't be seen, so the whole chain up to the root
// counts.
bool isShown(const Node* node) {
    for (; node; node = node->getParent()) {
        if (!node->isVisible()) return false;
    }
    return true;
}

// "setting/bt1"
void tapControl(Script& script) {
    const std::string& name = script.getText(0);
    // "setting/bt1" splits at 7 into "setting" and "bt1". Without a slash the whole text names the
    // form, and the step fails for want of a control.
    const size_t slash = name.find('/');
    cc::UIBase* form = findForm(name.substr(0, slash));
    if (!form) return script.fail("the form is not open");
    cc::UIBase* control =
        slash == std::string::npos ? nullptr : form->findChildByName(name.substr(slash + 1));
    if (!control) return script.fail("the form has no such control");
    if (!isShown(control)) return script.fail("the control is hidden");

    const Rect touched = control->getTouchRectInWorldTransform();
    const float height = Director::get().getVisibleSize().height;
    // Turns the height over: with 1280 visible units, a centre at 1000 is tapped at 280.
    script.tap({touched.midX(), height - touched.midY()});
}

void openForm(Script& script) {
    if (!forms().popUpFormByName(script.getText(0), false)) {
        return script.fail("there is no such form, or nowhere to show it");
    }
    script.runFrames(kComingFrames);
}

// As the player does it: with the out action, which must remove the form.
void closeForm(Script& script) {
    cc::UIBase* form = forms().getTopPopUpForm();
    if (!form) return script.fail("no pop-up is open");
    form->runOutAction();
    // Ends as soon as another form, or none, is on top.
    for (int frame = 0; frame < kLongestLeave && forms().getTopPopUpForm() == form; ++frame) {
        script.runFrames(1);
    }
    if (forms().getTopPopUpForm() == form) return script.fail("the form stays");
    script.runFrames(1);
}

void waitForForm(Script& script) {
    if (script.getText(0) != "form") return script.fail("only a form can be waited for");
    const int frames = int(script.getNumber(2));
    for (int frame = 0; frame < frames && !findForm(script.getText(1)); ++frame) {
        script.runFrames(1);
    }
    // Looks once more, for a form that came with the last frame.
    if (!findForm(script.getText(1))) script.fail("the form has not come");
}

// A picture of each that the layouts hold.
void saveAllForms(Script& script) {
    for (const std::string& name : forms().getFormNames()) {
        if (!forms().popUpFormByName(name, false)) continue;
        script.runFrames(kComingFrames);
        script.saveShot(name);
        // With whatever it has opened itself.
        while (forms().isPopUpFormExit()) forms().removePopUpForm();
        script.runFrames(1);
    }
}

}  // namespace

void addFormSteps() {
    Script::addStep({"tap", "FORM/CONTROL", tapControl});
    Script::addStep({"open", "FORM", openForm});
    Script::addStep({"close", "", closeForm});
    Script::addStep({"until", "form NAME FRAMES", waitForForm});
    Script::addStep({"forms", "", saveAllForms});
}

}  // namespace zok
