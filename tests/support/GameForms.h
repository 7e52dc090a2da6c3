/*
 * Sets up the form system on a stage without a battle, so that tests can open pop-ups and press
 * their buttons. The constructor loads the player and tables, then the scene, action and form
 * data, registers the forms and at last attaches the form system to the scene. Tests then work on
 * the topmost pop-up, which must exist whenever it is asked for.
 */
#pragma once

#include "core/startup/RuntimeConfigManager.h"
#include "engine/draw/Renderer.h"
#include "tests/support/Finger.h"
#include "tests/support/LoadedPlayer.h"
#include "tests/support/MissingControls.h"
#include "tests/support/ShownForms.h"
#include "tests/support/Stage.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/editorData/KodoActionCreater.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/ui/UILabelBase.h"

// A stage for pop-ups, with the game's own layouts and tables and a new player. Nothing is drawn.
class GameForms : public Stage {
protected:
    GameForms() {
        loadPlayerWithTables();
        the<cc::SceneCommonDataManager>().initWithFile("Scene/scene.config");
        the<cc::KodoActionDataManager>().initWithFile("gameaction.bin");
        the<cc::KodoActionCreater>().init();
        forms().initUIDataWithFile("UI/uiform.bin");
        forms().initUIControlDataWithFile("UI/uicontrol.bin");
        the<zok::RuntimeConfigManager>().registerUI();
        forms().initUISystem(scene.get());
        Director::get().getRenderer()->setWindowDrawn(false);
    }

    void TearDown() override {
        // The list must be empty, so a control that was missed during the test fails it here.
        EXPECT_EQ(listMissingControls(), "");
        Stage::TearDown();
    }

    static cc::UIBase& top() { return *forms().getTopPopUpForm(); }
    static std::string textOf(const char* label) { return labelText(label, &top()); }
    void tap(const char* button) {
        frames(30);
        // This touches the button's own origin, not the middle that Finger's tap on a node would
        // take.
        Finger().tap(top().findChildByName(button)->convertToWorldSpace({}));
        frames(30);
    }
};
