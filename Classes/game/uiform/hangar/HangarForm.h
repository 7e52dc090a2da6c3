#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What the hangar and its pages have in common: the effects around the plane or wingman that they
// show, and the number that rises when it has grown stronger.
class HangarForm : public cc::UICustomBase {
public:
    void runOutAction() override;

protected:
    // The animations of the skeleton "UI_dongxiao" that have a meaning of their own.
    enum Effect {
        kUpgradeBurst = 1,
        kAdvanceBurst,
        kStatBurst,
        kFragmentBurst,
        kRingBehind = 30,
        kGlitterInFront,
    };
    // Depths in the box of a plane or wingman.
    enum Depth { kBehindModel = 2, kModelDepth = 10, kBeforeModel = 100 };

    // Plays an effect in a control; null without the control. At every end of it the form takes
    // touches again, and one that does not loop leaves.
    Node* spindeAdd(const std::string& control, int number, int z, bool loop);
    // The form takes no touches while it flashes up. Who buys one level after the other taps five
    // times a second.
    Node* playBurst(const std::string& control, int number);
    void decorate(const std::string& control);
    // Null is skipped.
    void addModel(const std::string& control, Node* model, int tag = kInvalidTag);
    void removeModel(const std::string& control, int tag);

    static std::string getEffectName(int number);

    // The bitmap label starts from its place and fades on its way; the caption shows meanwhile.
    void floatNumber(const std::string& label, const std::string& caption, int amount,
                     FiniteTimeAction* way);
    void setOpacityOf(const std::string& control, uint8_t opacity);

    // "owned/needed", and a bar that is full when they suffice.
    void showFragments(const std::string& label, const std::string& bar, int owned, int needed);
    static float percentOf(int part, int whole);

    static constexpr float kBurstHoldsTouches = 0.05f;  // seconds
    static constexpr float kFloatSeconds = 0.8f;
    static constexpr Vec2 kFloatWay{0, 180};
};

}  // namespace zok
