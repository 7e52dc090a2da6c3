#pragma once

#include <array>

#include "game/uiform/common/TapRun.h"
#include "game/uiform/hangar/GradedBox.h"
#include "game/uiform/hangar/HangarForm.h"
#include "game/uiform/hangar/PlaneStat.h"

namespace zok {

// "level_t_2": the page of a plane that the player owns, where its fire, power and dodge are
// raised. Once the first two are at their caps, fragments advance it.
class FormPlaneUpgrade : public cc::CreateSimpleT<FormPlaneUpgrade, HangarForm> {
public:
    explicit FormPlaneUpgrade(Parameters&& parameters);

    void onEnter() override;
    void onExit() override;

private:
    void initUI();
    void showPlane();
    void refresh();

    // --- fire, power and dodge
    void refreshLimit();
    void refreshPower();
    void refreshDodge();
    void refreshSection(PlaneStat::Kind kind);
    void refreshBar(PlaneStat::Kind kind);
    void buy(PlaneStat::Kind kind);

    // --- the advance
    void refreshAdvance();
    void showGrade();
    Color3B getColorForNum() const;
    void advance();

    // --- effects
    void showSpine(Effect burst);
    void showValueSpine(PlaneStat::Kind kind);
    void showAddPowerEffect(int amount);
    static void announceUpgrade();

    int plane_ = 0;
    std::string limitText_;  // with "%d" for the level that opens an upgrade
    GradedBox badge_;
    bool hasFragmentIcon_ = false;
    std::array<TapRun, PlaneStat::kKindCount> taps_{TapRun(this), TapRun(this), TapRun(this)};
};

}  // namespace zok
