/*
 * Wires the entries to endless runs and bosses, and runs the box slots of the same page. The
 * constructor loads the form and connects the taps. What depends on the player's progress waits
 * for onEnter(), which starts the slots and decides whether bosses can be entered.
 */
#include "game/uiform/modes/FormEvents.h"

#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/FlowingLight.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "game/uiform/modes/BossRules.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormEvents* FormEvents::find() {
    const auto* tabs = FormMainMenuUI::findTabs();
    return tabs ? tabs->getFormById<FormEvents*>(FormMainMenuUI::kEventsPage) : nullptr;
}

FormEvents::FormEvents(Parameters&& parameters)
    : EndlessBoxSlots(this, {"or46", "or47", "or48", "or49"}) {
    // The slot base got its control names before this call loaded the controls, so it is started
    // later, in onEnter().
    initWith(std::move(parameters));
    onTap("bt1", [] {
        ZokSDK::trackEvent("infinite_enter", "");
        battlePlan().prepare(BattleChoice::endless());
    });
    onTap("bt2", [] {
        ZokSDK::trackEvent("boss_enter", "");
        popUp("boss");
    });
    if (findChildByName("bt3")) show("or61");
}

void FormEvents::onEnter() {
    CreateT::onEnter();
    showFlowingLight(this, "or45", this);
    EndlessBoxSlots::start();
    setUpBossEntry();
}

void FormEvents::setUpBossEntry() {
    // Boss 0 already opens the entry; a negative number blocks it.
    const bool isOpen = getHighestOpenBoss() >= 0;
    allowTaps("bt2", isOpen);
    show("or60", !isOpen);
}

}  // namespace zok
