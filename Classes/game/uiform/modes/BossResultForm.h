#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What the two ends of a boss fight have in common.
class BossResultForm : public cc::UICustomBase {
public:
    ~BossResultForm() override;

protected:
    // Silences the battle and counts it as finished.
    void finishBattle();
    void leaveForMenu();
};

}  // namespace zok
