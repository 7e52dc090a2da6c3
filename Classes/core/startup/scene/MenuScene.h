#pragma once

#include "zokCore/component/BaseScene.h"

namespace zok {

// Outside the battle: touches leave a mark, and the back key closes the pop-up on top or, without
// one, asks to quit.
class MenuScene : public cc::BaseScene {
protected:
    bool initWithForm(const std::string& name);
    virtual bool hearsBackKey() const { return true; }
};

}  // namespace zok
