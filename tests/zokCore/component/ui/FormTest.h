#pragma once

#include <gmock/gmock.h>

#include "tests/support/ActionRecords.h"
#include "tests/support/Animations.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"
#include "zokCore/component/ui/UIControlCreators.h"

// A test of controls in a form that it writes itself, "shop", with the game's classes.
class FormTest : public Stage {
protected:
    FormTest() {
        cc::registerUIDefaultCreater();
        manager.initUISystem(scene.get());
        manager.setScreenScale({1, 1});
        layouts.form("shop");
    }

    // What was written so far.
    cc::UIBase* open() {
        layouts.load();
        return manager.popUpFormByName("shop", false);
    }
    template <class Control>
    Control* open(const std::string& name) {
        return open()->findChildByName<Control*>(name);
    }
    // So long that the next tap is meant for what it finds.
    void pause() { frames(20); }
    // Gives the element that was added last an animation at one of its three places.
    void setAnimation(cc::UIManager::FormDataType first, const std::string& name, int action,
                      int frame = -1) {
        auto& names = layouts.files.animations;
        if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
        const auto place = std::find(names.begin(), names.end(), name) - names.begin();
        layouts.layout(first, int(place))
            .layout(cc::UIManager::FormDataType(first + 1), action)
            .layout(cc::UIManager::FormDataType(first + 2), frame);
        layouts.layout(cc::UIManager::kRecordKind, 3);
    }

    Layouts layouts;
    cc::UIManager& manager = cc::UIManager::getInstance();
    Finger finger;
};
