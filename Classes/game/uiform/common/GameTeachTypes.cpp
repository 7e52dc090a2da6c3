#include "game/uiform/common/GameTeachTypes.h"

#include "engine/scene/Director.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/teach/DefaultTeachTypes.h"
#include "zokCore/component/teach/TapStep.h"
#include "zokCore/component/teach/UITeachLayerBase.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

namespace zok {

namespace {

using cc::TeachStep;
using cc::UIBase;

constexpr int kAreaTapTeach = 5;
// Until a pop-up or a page has come to its place.
constexpr float kComingSeconds = 0.8f;

UIBase* findMainForm(const std::string& name) {
    return forms().getFormByName<UIBase*>(name, 0);
}

UIBase* findMainFormOrPopUp(const std::string& name) {
    UIBase* form = findMainForm(name);
    return form ? form : forms().findPopUp(name);
}

UIBase* findAnyForm(const std::string& name) {
    if (UIBase* form = findMainFormOrPopUp(name)) return form;
    const auto* tabs = FormMainMenuUI::findTabs();
    return tabs ? tabs->getFormByName<UIBase*>(name) : nullptr;
}

// The hole follows the control to wherever the layout has put it on this screen.
class ControlTapStep : public cc::TapStep {
public:
    using TapStep::TapStep;

    void enter() const override {
        lockTouches();
        UIBase* form = findAnyForm(formName());
        if (!form) {
            return step_.layer().postTask([step = step_] {
                if (step.isCurrent()) tutorials().giveUp();
            });
        }
        dimScreen();
        form->after(findMainForm(formName()) ? 0 : kComingSeconds,
                    step_.layer().whileAlive([step = *this, form] { step.place(form); }));
    }

    // The menu may have turned to another page, or the form may have gone. No finger could bring
    // the control back then, so the tutorial gives up.
    void update() const {
        constexpr int kFrameOfRest = 59;  // all has come to its place, and no touch is heard yet
        if (step_.layer().stepFrames() >= kFrameOfRest && !isInReach()) return tutorials().giveUp();
        TapStep::update();
    }

private:
    bool isInReach() const {
        const auto target = findTouchArea();
        const Rect screen({}, Director::get().getWinSize());
        return target && screen.contains({target->midX(), target->midY()});
    }

    enum { kFormName = 24, kControlName, kBubbleControlName, kIsOptional };

    const std::string& formName() const { return step_.text(kFormName); }

    std::optional<Rect> findRect(UIBase* form, int nameColumn) const {
        const UIBase* control = form ? form->findChildByName(step_.text(nameColumn)) : nullptr;
        if (!control) return std::nullopt;
        const Size size = control->getContentSize();
        return Rect(control->convertToWorldSpace({}) - Vec2(size.width, size.height) / 2, size);
    }

    std::optional<Rect> findTouchArea() const override {
        return findRect(findAnyForm(formName()), kControlName);
    }
    std::optional<Rect> findOwnTapArea() const override {
        return findRect(findMainFormOrPopUp(formName()), kControlName);
    }
    bool isOptional() const override { return step_.flag(kIsOptional); }

    void place(UIBase* form) const {
        if (!step_.isCurrent()) return;
        if (const auto bubble = findRect(form, kBubbleControlName)) {
            step_.showBubble(kFirstOfBubble, *bubble);
        }
        const auto target = findRect(form, kControlName);
        if (!target) return;
        step_.coverWithShape(TeachStep::kShape, *target);
        step_.showPointer(kPointer,
                          Vec2(target->midX(), target->midY()) + step_.point(kPointer.offset));
    }
};

// Its first column is the area for touches; those of the plain tap follow.
class AreaTapStep : public cc::TapStep {
public:
    explicit AreaTapStep(const TeachStep& step)
        : TapStep(step.shifted(1)), area_(step.worldRect(0)) {}

private:
    std::optional<Rect> findTouchArea() const override { return area_; }

    Rect area_;
};

}  // namespace

void registerUIDefaultTeachType() {
    using cc::TapStep;
    tutorials().registerTeachSourceTypeCallBack(cc::kTapTeach,
                                                TapStep::callbacksOf<ControlTapStep>());
    tutorials().registerTeachSourceTypeCallBack(kAreaTapTeach, TapStep::callbacksOf<AreaTapStep>());
}

}  // namespace zok
