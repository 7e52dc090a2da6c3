#pragma once

#include <optional>

#include "game/uiform/hangar/HangarForm.h"

namespace zok {

// "level_t_3": the card of a wingman. Its own cards, fragments and coins raise its level, and two
// buttons put it to the left or the right of the plane.
class FormPlaneAdvance : public cc::CreateSimpleT<FormPlaneAdvance, HangarForm> {
public:
    explicit FormPlaneAdvance(Parameters&& parameters);

    void onEnter() override;

private:
    struct Price {
        int fragments, coins;
    };

    void initUI();
    void showSlots();
    void leaveEquipped();

    // None at the highest level, and where the lists of prices end early.
    std::optional<Price> getPrice() const;
    void refreshUI();
    void showRedPoint();
    void upgrade();
    void showValueSpine();

    int wingman_ = 0;
};

}  // namespace zok
