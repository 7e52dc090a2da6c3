/*
 * Checks how the UI manager builds forms from layouts, copies single controls, stacks pop-ups and
 * swaps the main forms of its layers. The fixture loads three equal layouts, "a", "b" and "c",
 * with a class registered for "a" in its constructor, and binds the manager to a live scene before
 * a test begins. No layout is loaded for "d", which stands for the failing lookup. Closing a form
 * is deferred, so some tests look both before and after frames(), which lets the scene run on. The
 * last tests change the scene while the manager is at work.
 */
#include <gmock/gmock.h>

#include "core/startup/RuntimeConfigManager.h"
#include "engine/base/Log.h"
#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UICustomBase.h"

using cc::UIBase;
using cc::UIManager;
using testing::ElementsAre;

namespace {

// The class of the form "a".
class FormA : public cc::CreateSimpleT<FormA, cc::UICustomBase> {
public:
    // The parameter has a name and so counts as an lvalue in the body; without the move it would
    // not bind as an rvalue.
    explicit FormA(cc::CustomControlCreateFuncParameters&& parameters) {
        initWith(std::move(parameters));
    }
};

class UIManagerTest : public LiveScene {
protected:
    // The member manager is set by its initialiser before this body runs, so it can already be
    // used here.
    UIManagerTest() {
        PlainControl::standForAll();
        zok::RuntimeConfigManager::getInstance().registerUI<FormA>("a");
        Layouts layouts;
        // Elements are expected back as "panel", "z", so the order of these calls is not the order
        // of the children. "templates" has no type: it and what hangs below it stay out of the
        // built form.
        for (const char* name : {"a", "b", "c"}) {
            layouts.form(name)
                .add("z", "button", {0, 0, 100, 50})
                .add("panel", "animationBox", {0, 0, 400, 300})
                .add("bt1", "button", {0, 0, 100, 50}, "panel")
                .add("templates", "", {0, 0, 0, 0})
                .add("row", "animationBox", {0, 0, 300, 40}, "templates")
                .add("icon", "button", {0, 0, 40, 40}, "row");
        }
        layouts.load();
        manager.initUISystem(scene.get());
    }

    // Reads the node tree and does not ask the manager, so a form that is closed but still
    // attached is listed too, the lowest first.
    std::vector<std::string> popUps() {
        std::vector<std::string> names;
        // Depends on the tree that initUISystem builds: the pop-ups hang below the second child of
        // the scene's first child.
        const engine::Node* layer = scene->getChildren()[0]->getChildren()[1].get();
        for (const auto& root : layer->getChildren()) {
            // A cast to a reference throws when a child is not a UIBase, so a stray node fails the
            // test instead of being passed over.
            names.push_back(dynamic_cast<UIBase&>(*root).getFormName());
        }
        return names;
    }

    UIManager& manager = forms();
};

// Goes one level deep only; the elements of "panel" have to be asked for separately.
std::vector<std::string> elementNames(const UIBase* node) {
    std::vector<std::string> names;
    for (const UIBase* element : node->getElements()) names.push_back(element->getElementName());
    return names;
}

TEST_F(UIManagerTest, BuildsFormsByName) {
    UIBase* plain = manager.createFormByName("b", true);
    EXPECT_THAT(elementNames(plain), ElementsAre("panel", "z"));
    EXPECT_THAT(elementNames(plain->findChildByName("panel")), ElementsAre("bt1"));

    // A form with a registered class comes wrapped: the returned root has one element, and that is
    // the FormA with the layout's elements below it. For "b" the elements hang directly below the
    // root.
    UIBase* root = manager.createFormByName("a", true);
    ASSERT_EQ(root->getElements().size(), 1u);
    UIBase* form = root->getElements()[0];
    EXPECT_TRUE(dynamic_cast<FormA*>(form));
    EXPECT_EQ(form->getFormName(), "a");
    EXPECT_THAT(elementNames(form), ElementsAre("panel", "z"));
    EXPECT_TRUE(root->findChildByName("bt1"));

    EXPECT_FALSE(manager.createFormByName("d", true));
}

TEST_F(UIManagerTest, CopiesControls) {
    const auto copy = [&](const char* name, bool withChildren) {
        return manager.createUIControlByName<PlainControl*>("b", name, withChildren);
    };
    // What hangs below an element without a type is never shown, but can be copied.
    EXPECT_THAT(elementNames(copy("row", true)), ElementsAre("icon"));
    EXPECT_THAT(elementNames(copy("row", false)), ElementsAre());
    // Two calls make two objects; no copy is shared or kept for the next caller.
    EXPECT_NE(copy("row", false), copy("row", false));
    // There are three ways to get null: an element without a type, a name that the form lacks, and
    // an element whose class is not the one asked for.
    EXPECT_FALSE(copy("templates", true));
    EXPECT_FALSE(copy("nobody", true));
    EXPECT_FALSE(manager.createUIControlByName<FormA*>("b", "row", true));
}

TEST_F(UIManagerTest, StacksPopUps) {
    engine::LogCapture log;
    EXPECT_TRUE(manager.popUpFormByNameTo<FormA*>("a", false));
    // The cast fails and null comes back, but the form has been stacked all the same. This is the
    // first of the two "b" seen below, and the next line fetches it.
    EXPECT_FALSE(manager.popUpFormByNameTo<FormA*>("b", false));
    UIBase* lower = manager.getTopPopUpForm();
    UIBase* upper = manager.popUpFormByName("b", false);
    // A form that cannot be built leaves one line in the log and the stack as it was.
    EXPECT_FALSE(manager.popUpFormByName("d", false));
    EXPECT_EQ(log.count("popUpFormByName:d"), 1);
    EXPECT_THAT(popUps(), ElementsAre("a", "b", "b"));
    EXPECT_TRUE(manager.getPopUpForm<FormA*>("a"));
    EXPECT_FALSE(manager.getPopUpForm<FormA*>("b"));
    // Of two pop-ups with the same name the upper one is found, and it is also the one that is
    // removed first.
    EXPECT_EQ(manager.getPopUpForm<UIBase*>("b"), upper);

    manager.removePopUpFormByName("b");
    EXPECT_EQ(manager.getTopPopUpForm(), lower);
    EXPECT_TRUE(manager.isPopUpFormExit("b"));
    // The manager has forgotten the form already, but its node stays on the layer until the next
    // frame.
    EXPECT_THAT(popUps(), ElementsAre("a", "b", "b"));
    frames();
    EXPECT_THAT(popUps(), ElementsAre("a", "b"));

    // The stack is "a", "b". The first call takes "a" from below the top, "d" is ignored, the
    // third call takes "b", and the fourth finds nothing left and does no harm.
    manager.removePopUpFormByName("a");
    manager.removePopUpFormByName("d");
    manager.removePopUpForm();
    manager.removePopUpForm();
    EXPECT_FALSE(manager.isPopUpFormExit());
    EXPECT_FALSE(manager.getTopPopUpForm());
    frames();
    EXPECT_THAT(popUps(), ElementsAre());
}

TEST_F(UIManagerTest, ChangesBetweenMainForms) {
    std::vector<std::string> actions;
    // Notes "a+" when the form starts to enter and "a-" when it starts to leave. The name is
    // captured by value because the parameter is gone when the actions begin.
    const auto follow = [&](const char* name) {
        UIBase* form = manager.getFormByName<UIBase*>(name, 0);
        form->enterActionStarted +=
            [&, name](UIBase*) { actions.push_back(name + std::string("+")); };
        form->outActionStarted +=
            [&, name](UIBase*) { actions.push_back(name + std::string("-")); };
        return form;
    };
    manager.runWithFormByName("a", 0);
    UIBase* a = follow("a");
    // Running the form that is already there starts its entrance again, which gives the first
    // "a+"; the very first entrance came before follow() and is not noted.
    manager.runWithFormByName("a", 0);
    manager.runWithFormByName("b", 0);
    UIBase* b = follow("b");
    EXPECT_EQ(manager.getRunningForm(0), b);
    manager.runWithFormByName("a", 0);
    EXPECT_EQ(manager.getRunningForm(0), a);
    // An unknown form must not send the running one away, so no second "a-" follows.
    manager.runWithFormByName("d", 0);
    EXPECT_THAT(actions, ElementsAre("a+", "a-", "b-", "a+"));

    manager.runWithFormByName("c", 2);
    // No frame has passed, so "b" still hangs beside "a", and the form of layer 2 has the same
    // parent.
    EXPECT_EQ(a->getParent()->getChildrenCount(), 3u);
    EXPECT_TRUE(manager.getFormByName<FormA*>("a", 0));
    EXPECT_FALSE(manager.getFormByName<FormA*>("b", 0));
    EXPECT_FALSE(manager.getFormByName<UIBase*>("c", 0));
    EXPECT_TRUE(manager.getFormByName<UIBase*>("c", UIManager::kAnyLayer));
}

// By its closing action, and by any other road.
TEST_F(UIManagerTest, ForgetsFormsThatHaveGone) {
    manager.runWithFormByName("a", 0);
    UIBase* a = manager.getRunningForm(0);
    // Only the manager's record goes; the node keeps its parent.
    manager.removeExistFormFromMapByName("a", 0);
    EXPECT_TRUE(a->getParent());
    EXPECT_FALSE(manager.getRunningForm(0));
    EXPECT_FALSE(manager.getFormByName<UIBase*>("a", 0));

    manager.runWithFormByName("b", 0);
    // Removed without asking the manager, which must notice it by itself and not hand out a form
    // that has gone.
    manager.getRunningForm(0)->removeFromParent();
    manager.popUpFormByName("c", false)->removeFromParent();
    EXPECT_FALSE(manager.getRunningForm(0));
    EXPECT_FALSE(manager.isPopUpFormExit());
    manager.runWithFormByName("b", 0);
    EXPECT_TRUE(manager.getRunningForm(0));
}

TEST_F(UIManagerTest, MakesListsStandStill) {
    std::vector<std::string> heard;
    UIBase* list = manager.popUpFormByName("b", false);
    // Lists are reached through refresh functions under two fixed names: switching the check off
    // sends the first, switching it on again the second.
    for (const char* name : {"_UIListViewPauseScrollEvent_", "_UIListViewResumeScrollEvent_"}) {
        manager.registerUIRefreshFunctionWithName(name, list, [&, name] { heard.push_back(name); });
    }
    manager.setIgnoreScrollCheck(true);
    EXPECT_TRUE(manager.isIgnoreScrollCheck());
    frames();
    manager.setIgnoreScrollCheck(false);
    frames();
    EXPECT_THAT(heard,
                ElementsAre("_UIListViewPauseScrollEvent_", "_UIListViewResumeScrollEvent_"));
}

TEST_F(UIManagerTest, BeginsAnewWithEachScene) {
    manager.runWithFormByName("a", 0);
    manager.popUpFormByName("b", false);
    const engine::RefPtr<engine::Scene> next = engine::Scene::create();
    // Binding another scene forgets the forms of the old one at once, though that scene is still
    // running.
    manager.initUISystem(next.get());
    EXPECT_FALSE(manager.getRunningForm(0));
    EXPECT_FALSE(manager.isPopUpFormExit());
    manager.popUpFormByName("c", false);

    // The old scene goes after the new one has been built.
    engine::Director::get().replaceScene(next.get());
    frames();
    EXPECT_TRUE(manager.isPopUpFormExit("c"));

    engine::Director::get().shutDown();
    EXPECT_FALSE(manager.isPopUpFormExit());
    // After the shutdown a request gives null and builds nothing.
    EXPECT_FALSE(manager.popUpFormByName("c", false));
}

TEST_F(UIManagerTest, AMainFormThatChangesTheSceneWhileItGoesTakesTheNextOneAlong) {
    manager.runWithFormByName("a", 0);
    const engine::RefPtr<engine::Scene> next = engine::Scene::create();
    // Runs in the middle of runWithFormByName("b", 0), when "a" is sent out. The manager must not
    // go on afterwards and record "b" for a scene that it has left.
    manager.getRunningForm(0)->outActionStarted +=
        [&](UIBase*) { manager.initUISystem(next.get()); };
    manager.runWithFormByName("b", 0);
    EXPECT_EQ(manager.getFormByName<UIBase*>("b", 0), nullptr);
}

TEST_F(UIManagerTest, AMainFormThatChangesTheSceneWhileItIsMadeLeavesNoTrace) {
    const engine::RefPtr<engine::Scene> next = engine::Scene::create();
    // Here the scene changes even earlier, while the control of "b" is being created, and the
    // function hands back no control.
    manager.registUICustomControlCreateFunc("b", "b",
                                            [&](auto&&) { manager.initUISystem(next.get()); });
    manager.runWithFormByName("b", 0);
    EXPECT_EQ(manager.getRunningForm(0), nullptr);
}

}  // namespace
