#pragma once

#include "game/uiform/merge/DrawResultForm.h"

namespace zok {

// "10chou": the prizes of a ten-draw.
class Form10DrawBoxUI : public cc::CreateSimpleT<Form10DrawBoxUI, DrawResultForm> {
public:
    explicit Form10DrawBoxUI(Parameters&& parameters);

private:
    void initUIInfo();
};

}  // namespace zok
