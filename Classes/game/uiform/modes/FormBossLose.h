#pragma once

#include "game/uiform/modes/BossResultForm.h"

namespace zok {

// "bosslose": the boss has won.
class FormBossLose : public cc::CreateSimpleT<FormBossLose, BossResultForm> {
public:
    explicit FormBossLose(Parameters&& parameters);

private:
    void initUIStatus();
};

}  // namespace zok
