/*
 * Presses the back key over forms that are popped up by name and checks which begin to close and
 * when the key is ready again. Form answers the key by writing its name into closing and, as a
 * rule, closing itself a little later; press() sends the key, runs frames and takes the names.
 * isUIOutActionRunning is up while a form closes and keeps a second press from reaching the next
 * one.
 */
#include <gmock/gmock.h>

#include "core/startup/RuntimeConfigManager.h"
#include "player/GameData.h"
#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/ui/UICustomBase.h"

using cc::UIManager;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> closing;

// Answers the key, and closes three frames after it began to.
class Form : public cc::CreateSimpleT<Form, cc::UICustomBase> {
public:
    explicit Form(cc::CustomControlCreateFuncParameters&& parameters) {
        initWith(std::move(parameters));
        closeOnBackKey();
    }
    void runOutAction() override {
        closing.push_back(getFormName());
        // 0.05 seconds are three frames at 60 a second. "signin" does not close itself, because
        // the key removes that form.
        if (getFormName() != "signin")
            scheduleOnce(
                "close", [this](float) { close(); }, 0.05f);
    }
};

class BackKeyTest : public LiveScene {
protected:
    BackKeyTest() {
        Layouts layouts;
        for (const char* name : {"a", "b", "signin", "silent"}) {
            layouts.form(name);
            // "silent" gets a layout but no Form, so nothing in it answers the key.
            if (name != std::string("silent")) {
                zok::RuntimeConfigManager::getInstance().registerUI<Form>(name);
            }
        }
        layouts.load();
        ui.initUISystem(scene.get());
    }

    // Gives the forms that began to close.
    std::vector<std::string> press() {
        key.goBack();
        frames();
        return std::exchange(closing, {});
    }

    zok::BackKey& key = player();
    UIManager& ui = forms();
};

TEST_F(BackKeyTest, ClosesTheTopFormThroughItsOutAction) {
    ui.popUpFormByName("a", false);
    ui.popUpFormByName("b", false);
    EXPECT_THAT(press(), ElementsAre("b"));
    EXPECT_TRUE(key.isUIOutActionRunning);
    // b is still closing, so a is not reached; the five frames below outlast the delay.
    EXPECT_THAT(press(), IsEmpty());
    frames(5);
    EXPECT_FALSE(ui.isPopUpFormExit("b"));
    EXPECT_FALSE(key.isUIOutActionRunning);
    EXPECT_THAT(press(), ElementsAre("a"));
}

TEST_F(BackKeyTest, ClosesTheUpperOfTwoFormsOfOneName) {
    const cc::UIBase* lower = ui.popUpFormByName("a", false);
    ui.popUpFormByName("a", false);
    EXPECT_THAT(press(), ElementsAre("a"));
    frames(5);
    // Both share a name, so the pointer has to tell which one is left.
    EXPECT_EQ(ui.getTopPopUpForm(), lower);
    EXPECT_THAT(press(), ElementsAre("a"));
}

TEST_F(BackKeyTest, LeavesAFormAloneThatDoesNotAnswer) {
    ui.popUpFormByName("a", false);
    ui.popUpFormByName("silent", false);
    EXPECT_THAT(press(), IsEmpty());
    EXPECT_FALSE(key.isUIOutActionRunning);
}

TEST_F(BackKeyTest, RemovesTheSignInFormItself) {
    ui.popUpFormByName("signin", false);
    EXPECT_THAT(press(), ElementsAre("signin"));
    frames(2);
    EXPECT_FALSE(ui.isPopUpFormExit());
    EXPECT_FALSE(key.isUIOutActionRunning);
}

TEST_F(BackKeyTest, ForgetsFormsThatWereNeverShown) {
    ui.createFormByName("a", false);
    frames();
    ui.popUpFormByName("a", false);
    // One entry, though two forms were made: the one that was never popped up does not answer.
    EXPECT_THAT(press(), ElementsAre("a"));
}

}  // namespace
