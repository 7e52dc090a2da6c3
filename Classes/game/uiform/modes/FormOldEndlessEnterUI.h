#pragma once

#include "game/uiform/modes/EndlessBoxSlots.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "endless1": the endless mode in a pop-up of its own, with the same box slots as the events page.
class FormOldEndlessEnterUI : public cc::CreateSimpleT<FormOldEndlessEnterUI, cc::UICustomBase> {
public:
    explicit FormOldEndlessEnterUI(Parameters&& parameters) { initWith(std::move(parameters)); }

    void onEnter() override;

private:
    void intEndlessUI();

    EndlessBoxSlots slots_{this, {"or23", "or26", "or25", "or24"}};
};

}  // namespace zok
