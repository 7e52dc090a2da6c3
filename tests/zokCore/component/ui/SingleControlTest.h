#pragma once

#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/ui/UIControlCreators.h"

// A form with a single control, whose box is 200 x 60. The test sets the fields, then opens it.
template <class Control>
class SingleControlTest : public LiveScene {
protected:
    explicit SingleControlTest(const char* type) {
        cc::registerUIDefaultCreater();
        cc::UIManager::getInstance().initUISystem(scene.get());
        layout.form("shop").add("control", type, {100, 400, 200, 60});
    }

    Control* open() {
        layout.load();
        cc::UIBase* form = cc::UIManager::getInstance().popUpFormByName("shop", false);
        return form->findChildByName<Control*>("control");
    }

    Layouts layout;
};
