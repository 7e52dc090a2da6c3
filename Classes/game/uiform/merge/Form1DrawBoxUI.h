#pragma once

#include "game/uiform/merge/DrawResultForm.h"

namespace zok {

// "danchou": the prize of a single draw.
class Form1DrawBoxUI : public cc::CreateSimpleT<Form1DrawBoxUI, DrawResultForm> {
public:
    explicit Form1DrawBoxUI(Parameters&& parameters);

private:
    void initUIInfo();
};

}  // namespace zok
