/*
 * Checks the small effects of the user interface by letting a live scene run a number of frames
 * and looking at scale, position and parent. Layouts have to be registered before an effect is
 * created from them, since without one the creation gives null. The effects run as actions in the
 * scene, so nothing moves until frames pass.
 */
#include <gmock/gmock.h>

#include "layers/ObjAni.h"
#include "layers/ObjEffectExp.h"
#include "layers/uiTools.h"
#include "tests/support/KitLayouts.h"
#include "tests/support/LiveScene.h"

namespace {

class KitEffectsTest : public LiveScene {
protected:
    KitLayouts layouts;
};

TEST_F(KitEffectsTest, AMirroredButtonStaysMirrored) {
    const RefPtr<Node> button = Node::create();
    scene->addChild(button.get());
    button->setScale(-1, 1);
    Node* told = nullptr;
    uiTools::uiButtonPressedEffect(
        button.get(), [&](Node* node) { told = node; }, 0.3f, 0.9f, 0.8f);
    // The factor is applied to the button's own scale, so the sign stays. At 60 frames a second
    // the 0.3 seconds take 18 frames, and after 20 the old scale is back.
    EXPECT_EQ(button->getScaleX(), -0.9f);
    EXPECT_EQ(button->getScaleY(), 0.8f);
    frames(20);
    EXPECT_EQ(button->getScaleX(), -1);
    EXPECT_EQ(button->getScaleY(), 1);
    EXPECT_EQ(told, button.get());

    // Opening sets the scale outright, so a button that was mirrored ends at 1 and not at -1.
    uiTools::uiOpenEffect(button.get(), nullptr, 0.4f, 0.3f, 0.3f);
    EXPECT_EQ(button->getScaleX(), 0.3f);
    frames(26);
    EXPECT_EQ(button->getScaleX(), 1);
}

TEST_F(KitEffectsTest, LoopsUntilItIsTakenAway) {
    layouts.add("wqui/effect_anis/Node_Item_AniLuckWheel_0.csb");
    EXPECT_EQ(ObjAni::create(5, 0, false), nullptr);
    EXPECT_EQ(ObjAni::create(ObjAni::kClick, 0, false), nullptr) << "no layout";

    const RefPtr<ObjAni> wheel = ObjAni::create(4, 0, false);
    ASSERT_TRUE(wheel);
    scene->addChild(wheel.get());
    Node* root = wheel->getRootNode();
    const auto mark = [&] { return std::lround(root->getChildByName("Mark")->getPositionX()); };
    // The mark moves by one in each of the 30 frames. After 45 it is in its second round, at 15.
    frames(45);
    EXPECT_EQ(mark(), 15);
    wheel->ReloadTimeline();
    // Reloading replaces the running timeline; a second one would move the mark twice.
    EXPECT_EQ(root->getNumberOfRunningActions(), 1u);

    root->stopAllActions();
    wheel->setAnimation(0, "animation1", false);
    // This one waits until the first has ended. Neither loops, so the mark comes to rest at 30.
    wheel->addAnimation(0, "animation2", false, 0);
    frames(5);
    EXPECT_EQ(mark(), 15);
    frames(40);
    EXPECT_EQ(mark(), 30);

    // The reference keeps the object alive after it has left the scene, so that its parent can
    // still be asked for.
    const RefPtr<ObjAni> once = ObjAni::create(4, 0, true);
    scene->addChild(once.get());
    frames(29);
    EXPECT_TRUE(once->getParent());
    frames(2);
    EXPECT_FALSE(once->getParent());
}

TEST_F(KitEffectsTest, PlaysAnEffectOnceAndLeavesNothing) {
    layouts.add("wqui/ui_ad_loading/Node_Ads_Load_Fail.csb");
    layouts.add("wqui/map_big_vloop/Node_Level_Item_Act_Star_Type_3_2.csb");
    for (const int kind : {0, 1, 16, 17, 19}) EXPECT_EQ(ObjEffectExp::create(kind), nullptr);

    std::vector<int> over;
    for (const int kind : {11, 18}) {
        ObjEffectExp* effect = ObjEffectExp::create(kind);
        ASSERT_TRUE(effect) << kind;
        // The two numbers are handed back to the callback unchanged, which tells the effects
        // apart.
        effect->setEndAniCallFunc([&](int a, int b) { over.insert(over.end(), {a, b}); }, kind, 7);
        scene->addChild(effect);
    }
    frames(29);
    EXPECT_EQ(scene->getChildrenCount(), 2u);
    frames(2);
    EXPECT_EQ(scene->getChildrenCount(), 0u);
    EXPECT_THAT(over, testing::ElementsAre(11, 7, 18, 7));
}

}  // namespace
