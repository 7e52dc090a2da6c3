/*
 * Runs recorded action steps on nodes and checks their effect on forms, controls, animations,
 * particles and sounds. The fixture lays out three forms with the same panel and button, opens
 * "menu" as the main form and adds a plain node that belongs to no form. A test builds a step, and
 * run() records it, loads the records, starts it by its number and lets three frames pass. Which
 * node runs a step matters, since some steps act on the form around their node.
 */
#include <gmock/gmock.h>

#include "engine/service/SoundRecorder.h"
#include "tests/support/ActionRecords.h"
#include "tests/support/Animations.h"
#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "tests/support/ParticleRecords.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

using assetc::ActionStep;
using cc::UIBase;
using cc::UIManager;
using engine::Node;
using engine::Vec2;
using testing::ElementsAre;

namespace {

// The pop-ups "shop" and "gift" and the main form "menu" have a panel that goes with an action and
// then removes them.
class ActionCommandsTest : public LiveScene {
protected:
    ActionCommandsTest() {
        PlainControl::standForAll();
        // Leaving takes a second, about 60 frames, so a closed form can be seen on its way out
        // before it is removed. A form that is removed without this action is gone within the
        // frames of run().
        const int leave = records.add(
            step("sequence", {}, {step("wait", {{"duration", "1"}}), step("removePopUp")}));
        Layouts layouts;
        for (const char* name : {"menu", "shop", "gift"}) {
            layouts.form(name)
                .add("panel", "animationBox", {40, 100, 400, 300})
                .set("outAction", std::to_string(leave))
                .add("bt1", "button", {60, 120, 100, 50}, "panel");
        }
        layouts.load();
        manager.initUISystem(scene.get());
        manager.runWithFormByName("menu", 0);
        scene->addChild(plain.get());
    }

    // The node runs the action, to the end of its first frame and a little more.
    void run(Node* node, const ActionStep& action) {
        // The number is known only once the step has been added, and the records must be loaded
        // again before the manager can find it.
        const int number = records.add(action);
        records.load();
        cc::KodoActionDataManager::getInstance().runActionByNode(node, number, -1);
        frames(3);
    }
    UIBase* open(const char* name) {
        // The constructor adds the leaving action without loading it, so that is done here, before
        // a form that names it opens.
        records.load();
        return manager.popUpFormByName(name, false);
    }
    // From the lowest, those that are about to go in brackets.
    std::vector<std::string> popUps() const {
        std::vector<std::string> names;
        // Relies on the order of the layers: the pop-ups are in the second child of the node that
        // also holds the teach layer.
        const Node* layer = manager.getTeachLayer()->getParent()->getChildren()[1].get();
        for (const auto& child : layer->getChildren()) {
            auto& form = dynamic_cast<UIBase&>(*child);
            // The layouts set an out action but no enter action, so a panel that runs one is
            // leaving.
            const bool goes = form.findChildByName("panel")->isRunningEnterOrOutAction();
            names.push_back(goes ? "(" + form.getFormName() + ")" : form.getFormName());
        }
        return names;
    }

    ActionRecords records;
    UIManager& manager = forms();
    // Lies in no form, so it shows what a step does when there is no form around its node.
    engine::RefPtr<Node> plain = Node::create();
};

TEST_F(ActionCommandsTest, OpenAndClosePopUps) {
    // Every case starts with shop, gift, gift from the lowest up. A step run by a pop-up's button
    // acts on that pop-up, and where two are called gift, on the upper one. Run by the main form
    // it touches no pop-up, and run by the plain node it takes the topmost. Closing leaves the
    // form in brackets while its out action runs; removing takes it away at once.
    const struct {
        const char* runner;  // the form whose button runs the action
        ActionStep action;
        std::vector<std::string> left;
    } cases[] = {
        {"shop", step("open", {{"form", "gift"}}), {"shop", "gift", "gift", "gift"}},
        {"shop", step("close"), {"(shop)", "gift", "gift"}},
        {"gift", step("close"), {"shop", "gift", "(gift)"}},
        {"menu", step("close"), {"shop", "gift", "gift"}},
        {"", step("close"), {"shop", "gift", "(gift)"}},
        {"shop", step("closePopUpOf", {{"form", "gift"}}), {"shop", "gift", "(gift)"}},
        {"shop", step("closePopUpOf", {{"form", "menu"}}), {"shop", "gift", "gift"}},
        {"shop", step("removePopUp"), {"gift", "gift"}},
        {"menu", step("removePopUp"), {"shop", "gift", "gift"}},
        {"", step("removePopUp"), {"shop", "gift"}},
        {"gift", step("removePopUpOf", {{"form", "shop"}}), {"gift", "gift"}},
    };
    for (const auto& each : cases) {
        for (const char* name : {"shop", "gift", "gift"}) open(name);
        // Pop-ups are searched before main forms. The empty name finds neither, which leaves the
        // plain node as the runner.
        UIBase* form = manager.findPopUp(each.runner);
        if (!form) form = manager.getFormByName<UIBase*>(each.runner, 0);
        run(form ? form->findChildByName("bt1") : plain.get(), each.action);
        EXPECT_EQ(popUps(), each.left) << each.action.type << each.runner;
        while (manager.isPopUpFormExit()) manager.removePopUpForm();
        frames();
    }
}

TEST_F(ActionCommandsTest, APopUpGoesWithItsOutAction) {
    UIBase* form = open("shop");
    run(form->findChildByName("bt1"), step("close"));
    // With the 3 frames of run() this makes 53, short of the 60 the wait takes; the next 10 bring
    // it to 63, past the end.
    frames(50);
    EXPECT_THAT(popUps(), ElementsAre("(shop)"));
    frames(10);
    EXPECT_THAT(popUps(), ElementsAre());
    EXPECT_FALSE(manager.isPopUpFormExit());
}

TEST_F(ActionCommandsTest, ChangeMainForms) {
    run(plain.get(), step("showScreen", {{"form", "shop"}}));
    EXPECT_EQ(manager.getRunningForm(0)->getFormName(), "shop");

    // By one of its own controls, too.
    UIBase* menu = manager.getFormByName<UIBase*>("menu", 0);
    // Showing the shop has not destroyed the menu, so it can still be found. Its button runs the
    // step that removes the form it sits in, so the step must cope with losing its own node.
    run(menu->findChildByName("bt1"), step("removeScreen", {{"form", "menu"}}));
    EXPECT_FALSE(manager.getFormByName<UIBase*>("menu", 0));
    run(plain.get(), step("removeScreen", {{"form", "shop"}}));
    EXPECT_FALSE(manager.getRunningForm(0));
    // The shop is gone already; removing it again must simply do nothing.
    run(plain.get(), step("removeScreen", {{"form", "shop"}}));
}

TEST_F(ActionCommandsTest, RunOtherActions) {
    // Takes no time and adds exactly 5 to x, so a position tells how often the action ran.
    const std::string move =
        std::to_string(records.add(step("moveBy", {{"duration", "0"}, {"by", "5 0"}})));
    const auto runOn = [&](const char* where, const char* form) {
        return step("runOn",
                    {{"where", where}, {"form", form}, {"control", "bt1"}, {"action", move}});
    };
    run(plain.get(), step("run", {{"action", move}}));
    EXPECT_EQ(plain->getPosition(), Vec2(5, 0));

    UIBase *lower = open("shop"), *upper = open("shop"),
           *menu = manager.getFormByName<UIBase*>("menu", 0);
    // Measured from the place in the layout, so an untouched button gives 0.
    const auto moved = [](UIBase* form) {
        const UIBase* button = form->findChildByName("bt1");
        return button->getPositionX() - button->getDesignPosition().x;
    };
    // Here "1" looks among the pop-ups and "0" among the main forms. Only the first two pairs find
    // something: the upper shop and the menu. The others ask in the wrong place, with an unknown
    // place or for an unknown form; if one of them hit after all, a button would stand at 10 or
    // the lower shop would have moved.
    for (const auto& [where, name] : {std::pair("1", "shop"),
                                      {"0", "menu"},
                                      {"0", "shop"},
                                      {"1", "menu"},
                                      {"2", "shop"},
                                      {"1", "nobody"}}) {
        run(plain.get(), runOn(where, name));
    }
    EXPECT_EQ(moved(upper), 5);
    EXPECT_EQ(moved(lower), 0);
    EXPECT_EQ(moved(menu), 5);

    int reported = 0;
    cc::KodoActionCreater::getInstance().intCallback = [&](int number) { reported = number; };
    // 70000 does not fit into 16 bits, so the number must come through whole.
    run(plain.get(), step("report", {{"number", "70000"}}));
    EXPECT_EQ(reported, 70000);
    // The callback refers to a local variable and the creator outlives this test, so it has to be
    // taken out again.
    cc::KodoActionCreater::getInstance().intCallback = nullptr;
}

TEST_F(ActionCommandsTest, ChangeTheNode) {
    UIBase* button = open("shop")->findChildByName("bt1");
    // Only "1" switches touches on. It comes last, so it also shows that a button switched off can
    // be switched on again.
    for (const auto& [on, expected] : {std::pair("0", false), {"2", false}, {"1", true}}) {
        run(button, step("takeTouches", {{"on", on}}));
        EXPECT_EQ(button->getEnableUserTouch(), expected) << on;
    }
    // A plain node is no control and takes no touches; the step has to pass over it.
    run(plain.get(), step("takeTouches", {{"on", "0"}}));
    run(plain.get(), step("depth", {{"depth", "-3"}}));
    EXPECT_EQ(plain->getLocalZOrder(), -3);
}

TEST_F(ActionCommandsTest, PlayAnAnimationOnce) {
    const AnimationFiles files;
    // Action 0 has one key frame of 100, action 1 two of 5. Playing the wrong one would not be
    // over after the 10 updates below.
    files.addClip("flash", flipBook({{100}, {5, 5}}));
    run(plain.get(), step("animation", {{"name", "nobody"}, {"action", "0"}}));
    EXPECT_EQ(plain->getChildrenCount(), 0u);
    run(plain.get(), step("animation", {{"name", "flash"}, {"action", "1"}}));
    ASSERT_EQ(plain->getChildrenCount(), 1u);
    auto* flash = dynamic_cast<cc::AniPlayer*>(plain->getChildren()[0].get());
    // Without a window it would stand still.
    flash->getInnerPlayer()->setSelfUpdate(false);
    // 5 + 5 updates play the action to its end, yet the node is removed only in the next frame.
    // After that the plain pointer must not be used.
    for (int i = 0; i < 10; ++i) flash->update(0);
    EXPECT_EQ(plain->getChildrenCount(), 1u);
    frames();
    EXPECT_EQ(plain->getChildrenCount(), 0u);
}

TEST_F(ActionCommandsTest, AddAParticleGroupAtTheNodesOrigin) {
    addEmitter("dust\\layer\\motes");
    // The group has a place of its own in the editor's data, which must not be carried over to the
    // new node.
    particleEditor().groupData["dust"].position = {30, 40};
    run(plain.get(), step("particles", {{"group", "nothing"}}));
    EXPECT_EQ(plain->getChildrenCount(), 0u);
    run(plain.get(), step("particles", {{"group", "dust"}}));
    ASSERT_NE(plain->getChildByName("dust"), nullptr);
    EXPECT_EQ(plain->getChildByName("dust")->getPosition(), Vec2());
}

TEST_F(ActionCommandsTest, PlaySoundsUnlessTheNodeIsHidden) {
    const AnimationFiles files;
    files.addSounds({"shot", "menu"});
    const engine::SoundRecorder recorder;
    // A music step without a file stops the music that is playing and leaves other sounds alone.
    const ActionStep shot = step("sound", {{"file", "sounds/shot.mp3"}}),
                     music = step("music", {{"file", "sounds/menu.mp3"}}), silence = step("music");
    const auto heard = [&] {
        std::vector<std::string> names;
        for (const auto& sound : recorder.sounds()) {
            // The recorder also lists sounds that have stopped, so those are left out.
            if (sound.playing) names.push_back(sound.file);
        }
        return names;
    };
    plain->setVisible(false);
    for (const ActionStep& each : {shot, music}) run(plain.get(), each);
    EXPECT_THAT(heard(), ElementsAre());
    plain->setVisible(true);
    for (const ActionStep& each : {shot, music}) run(plain.get(), each);
    EXPECT_THAT(heard(), ElementsAre("sounds/shot.mp3", "sounds/menu.mp3"));

    plain->setVisible(false);
    // On a hidden node even the step that stops the music has no effect, so both sounds go on.
    run(plain.get(), silence);
    EXPECT_EQ(heard().size(), 2u);
    plain->setVisible(true);
    run(plain.get(), silence);
    EXPECT_THAT(heard(), ElementsAre("sounds/shot.mp3"));
}

}  // namespace
