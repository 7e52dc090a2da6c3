#pragma once

#include <array>
#include <string>

namespace cc {
class UIBase;
}

// What several forms of ranked PVP show alike.
namespace zok {

// The label follows the balance as long as the form is in the scene.
void followCoins(cc::UIBase* form, const std::string& label);
void followJewels(cc::UIBase* form, const std::string& label);
void followPvpCoins(cc::UIBase* form, const std::string& label);

// The controls for the stars within a tier.
struct StarRows {
    struct Row {
        const char* frame;
        int firstStar;  // the number of its control; the others follow
    };
    std::array<Row, 3> rows;  // of tiers 1 to 3, of 4 and 5, and from 6 on
    const char* countLabel;   // beside the last row: the last tier has more stars than that
};

// Shows those of the player, and gives the last of them; null when there is none.
cc::UIBase* showTierStars(cc::UIBase* form, const StarRows& controls);

}  // namespace zok
