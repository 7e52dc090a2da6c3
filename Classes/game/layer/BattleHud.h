#pragma once

#include <array>
#include <functional>
#include <string>

#include "core/EngineNames.h"
#include "engine/base/Lifetime.h"
#include "engine/base/Ref.h"

namespace cc {
class UIBase;
class UILabelBase;
}  // namespace cc

namespace zok {

class GameLayer;

// What the battle shows on the form "battle_ui": the wave, the fire level, the lives, the score,
// and the buttons of the props, each of which works once. Any control may be missing. A member of
// the battle layer.
class BattleHud {
public:
    static constexpr const char* kFormName = "battle_ui";

    // Null when it is not open.
    static cc::UIBase* findForm();

    explicit BattleHud(GameLayer& layer);
    ~BattleHud();

    // Finds the form; before all else.
    void initUI();
    // Once the plane is there: spends the power prop, and listens to the wave and the fire level.
    void initUIinfo();
    // Shows the buttons of the props that were taken along.
    void useProp();

    // Every frame: a button lets the plane shine through.
    void dimPropsUnder(Vec2 plane);
    void showEndlessLifeRemian();
    static void showFireLimit(int fire, int limit);
    void showJewelScore(int kind);

    // Whether a finger that comes down there presses a button and does not steer.
    bool hasButtonUnder(const Touch* touch) const;
    void hidePauseButton();
    void disablePauseButton();
    // Without it no match starts.
    bool hasScoreLabel() const { return scoreLabel_; }

    // The recorded match listens here.
    std::function<void()> whenRankedWaveBegins;

    // --- the form's controls; null when there is none of that name or kind

    cc::UIBase* control(const std::string& name) const;
    cc::UILabelBase* label(const std::string& name) const;
    void show(const std::string& name, bool visible) const;

private:
    struct PropButton {
        cc::UIBase* button = nullptr;
        std::array<cc::UIBase*, 2> icons{};
        Rect area;  // in the world
    };

    void initFireBar();
    bool spendPowerProp();
    void followFireLevel(cc::UILabelBase& caption, int level);
    static void showFireLevel(cc::UILabelBase& caption, int level, int limit);
    int fireLimit() const;
    void initWaveLabel();
    void spendProp(size_t button);

    GameLayer& layer_;
    RefPtr<cc::UIBase> form_;  // held, so that its controls last as long as the battle
    cc::UILabelBase* scoreLabel_ = nullptr;
    std::array<PropButton, 3> propButtons_;  // shield, bomb, super power
    engine::Lifetime life_;
};

}  // namespace zok
