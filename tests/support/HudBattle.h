#pragma once

#include "game/layer/BattleHud.h"
#include "tests/support/Battle.h"
#include "zokCore/component/ui/UILabelBase.h"

// A battle whose HUD is read as the player sees it.
class HudBattle : public Battle {
protected:
    static cc::UIBase& control(const std::string& name) { return *layer().hud().control(name); }
    static std::string text(const std::string& label) {
        return layer().hud().label(label)->getString();
    }
    static bool shown(const std::string& name) { return control(name).isVisible(); }
    // A 1 for each of the controls "or..." from that number on that is shown.
    static std::string shown(int first, int count) {
        std::string marks;
        for (int i = 0; i < count; ++i)
            marks += shown(cc::controlName("or", first + i)) ? '1' : '0';
        return marks;
    }
};
