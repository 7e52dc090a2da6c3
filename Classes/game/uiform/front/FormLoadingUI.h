#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "loading": stands between two scenes, and meanwhile clears away what a battle has left behind,
// a little at a time.
class FormLoadingUI : public cc::CreateSimpleT<FormLoadingUI, cc::UICustomBase> {
public:
    explicit FormLoadingUI(Parameters&& parameters);

    void update(float) override;
    // Clears away at once what is left. On a slow phone it would otherwise do so in the next
    // battle.
    void finish();

private:
    int frameCount_ = 0;
};

}  // namespace zok
