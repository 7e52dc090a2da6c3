#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "cover": the title. It begins the player's day, hands out what the day, a login or an update has
// brought, and leads to the main menu.
class FormCoverUI : public cc::CreateSimpleT<FormCoverUI, cc::UICustomBase> {
public:
    explicit FormCoverUI(Parameters&& parameters);

    // Marks the reward for the first login, and opens it once the player has logged in.
    void fbReward();

private:
    void offerUpdate();
};

}  // namespace zok
