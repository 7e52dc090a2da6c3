#pragma once

#include "game/uiform/modes/EndlessBoxSlots.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "events": the last page of the main menu. It leads to endless runs and to the bosses, and holds
// the boxes that the runs have earned.
class FormEvents : public cc::CreateSimpleT<FormEvents, cc::UICustomBase>, public EndlessBoxSlots {
public:
    // Null outside the main menu.
    static FormEvents* find();

    explicit FormEvents(Parameters&& parameters);

    void onEnter() override;

private:
    void setUpBossEntry();
};

}  // namespace zok
