#pragma once

#include "game/uiform/modes/BossResultForm.h"

namespace zok {

// "bosswin": the loot of a beaten boss. Without a network its coins and its jewel are only shown.
class FormBossWin : public cc::CreateSimpleT<FormBossWin, BossResultForm> {
public:
    explicit FormBossWin(Parameters&& parameters);

private:
    void initUIStatus();
};

}  // namespace zok
