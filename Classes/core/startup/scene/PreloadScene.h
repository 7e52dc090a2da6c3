#pragma once

#include "zokCore/component/BaseScene.h"

namespace zok {

// Reads the editors' files and the player's data and starts the managers on top of them, one step a
// frame, so that the screen stays alive. The logo comes next.
//
// What a file lacks, its manager lacks; nothing stops the start.
class PreloadScene : public cc::CreateT<PreloadScene, cc::BaseScene> {
public:
    bool init() override;
    void update(float) override;

private:
    void showForms();

    int frame_ = 0;
};

}  // namespace zok
