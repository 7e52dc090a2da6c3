/*
 * Gives the hangar's forms their effects, models, rising numbers and fragment bars, each placed in
 * a control that is looked up by name. Effects and models are children of the same control and are
 * kept apart by depth: the ring behind at 2, the model at 10, bursts and glitter at 100. Touches
 * are a state of the whole form: playBurst() closes them, and its timer or the end of an effect
 * opens them again.
 */
#include "game/uiform/hangar/HangarForm.h"

#include "core/Tools.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "layers/LayerAdLoading.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/ui/UILabelFNT.h"

namespace zok {

void HangarForm::runOutAction() {
    LayerAdLoading::ShowAdLoadingSecond(true, nullptr);
    runOutActionBy(nullptr);
}

// --- effects

std::string HangarForm::getEffectName(int number) {
    // Numbers below 10 are padded to two digits: 8 becomes "UI_dongxiao_08".
    return (number < 10 ? "UI_dongxiao_0" : "UI_dongxiao_") + std::to_string(number);
}

Node* HangarForm::spindeAdd(const std::string& control, int number, int z, bool loop) {
    UIBase* holder = findChildByName(control);
    cc::Spine* effect = holder ? cc::Spine::create("UI_dongxiao") : nullptr;
    // The track is one below the number, so effect 30 plays on track 29. When the animation cannot
    // start, nothing has been added to the holder yet.
    if (!effect || !effect->setAnimation(number - 1, getEffectName(number), loop)) return nullptr;

    effect->setCompleteListener([this, effect, loop](cc::Spine::TrackEntry*) {
        setTouchEnable(true);
        if (!loop) effect->removeFromParent();
    });
    holder->addChild(effect, z);
    return effect;
}

Node* HangarForm::playBurst(const std::string& control, int number) {
    Node* burst = spindeAdd(control, number, kBeforeModel, false);
    // Asked before the touches are closed, so a missing control or effect cannot lock the form.
    if (!burst) return nullptr;
    setTouchEnable(false);
    after(kBurstHoldsTouches, [this] { setTouchEnable(true); });
    return burst;
}

void HangarForm::decorate(const std::string& control) {
    spindeAdd(control, kRingBehind, kBehindModel, true);
    spindeAdd(control, kGlitterInFront, kBeforeModel, true);
}

void HangarForm::addModel(const std::string& control, Node* model, int tag) {
    UIBase* holder = findChildByName(control);
    if (!holder || !model) return;
    model->setTag(tag);
    holder->addChild(model, kModelDepth);
}

// Takes out one child with the tag, so whoever replaces a model calls this before each addModel()
// with the same tag.
void HangarForm::removeModel(const std::string& control, int tag) {
    UIBase* holder = findChildByName(control);
    if (Node* model = holder ? holder->getChildByTag(tag) : nullptr) model->removeFromParent();
}

// --- the rising number

void HangarForm::floatNumber(const std::string& label, const std::string& caption, int amount,
                             FiniteTimeAction* way) {
    auto* number = findChildByName<cc::UILabelFNT*>(label);
    if (!number) return;

    setOpacityOf(caption, 255);
    // Ends a rise that is still under way. Without this, a second gain 0.3 seconds after the first
    // would lose its caption 0.5 seconds later, when the first run's callback fires.
    number->stopAllActions();
    number->reset(0);
    number->setString(amount);
    // The last rise left the label moved and faded out, so place and opacity are both restored.
    number->setPosition(number->getDesignPosition());
    number->setVisible(true);
    number->setOpacity(255);
    number->runAction(
        Sequence::create({Spawn::create({way, FadeOut::create(kFloatSeconds)}),
                          CallFunc::create([this, caption] { setOpacityOf(caption, 0); })}));
}

void HangarForm::setOpacityOf(const std::string& control, uint8_t opacity) {
    if (UIBase* found = findChildByName(control)) found->setOpacity(opacity);
}

// --- bars

void HangarForm::showFragments(const std::string& label, const std::string& bar, int owned,
                               int needed) {
    setText(label, Tools::fraction(owned, needed));
    setBar(bar, percentOf(owned, needed));
}

float HangarForm::percentOf(int part, int whole) {
    // The comparison also catches a whole of 0 before the division. 3 of 4 gives 75, and 9 of 4
    // stays at 100.
    return part >= whole ? 100 : 100.0f * static_cast<float>(part) / static_cast<float>(whole);
}

}  // namespace zok
