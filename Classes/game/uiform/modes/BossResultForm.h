#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What the two ends of a boss fight have in common.
class BossResultForm : public cc::UICustomBase {
public:
    // Silences the battle.
    BossResultForm();
    ~BossResultForm() override;

protected:
    void leaveForMenu();
};

}  // namespace zok
