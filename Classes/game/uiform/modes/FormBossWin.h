#pragma once

#include "game/uiform/modes/BossResultForm.h"

namespace zok {

// "bosswin": the loot of a beaten boss.
class FormBossWin : public cc::CreateSimpleT<FormBossWin, BossResultForm> {
public:
    explicit FormBossWin(Parameters&& parameters);

private:
    void initUIStatus();
};

}  // namespace zok
