/*
 * Opens a form with an animation box and checks what it plays, where it stands, how it scales,
 * which touches it takes and what ground it paints. The fixture registers two small clips and
 * writes the box with three animations; a test then alters layout fields, opens the form and steps
 * the frames by hand. Layout changes count for forms opened after them, while calls on the box act
 * on the open one.
 */
#include "tests/zokCore/component/ui/FormTest.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIAniBox.h"

using cc::AniPlayState;
using cc::UIAniBox;
using cc::UIBase;
using cc::UIManager;
using engine::Rect;
using engine::Size;
using engine::Vec2;

namespace {

// A box of 100 x 50 whose middle is at (150, 729). Its first two animations are of two and of three
// frames, the third one is in another file.
class UIAniBoxTest : public FormTest {
protected:
    UIAniBoxTest() {
        files.addClip("thing", flipBook({{1, 1}, {1, 1, 1}}));
        files.addClip("other", flipBook({{1}}));
        files.number({"thing", "other"});
        layouts.add("or1", "animationBox", {100, 100, 100, 50});
        setAnimation(UIManager::kAnimation, "thing", 0);
        setAnimation(UIManager::kSecondAnimation, "thing", 1);
        setAnimation(UIManager::kThirdAnimation, "other", 0);
    }
    // What is seen in each of the next frames, as the numbers of the clip's pictures.
    std::string watch(const UIAniBox* box, int count) {
        // A frame passes before each reading, so the first digit is the picture one frame after
        // the call.
        std::string pictures;
        for (int i = 0; i < count; ++i) {
            frames();
            pictures +=
                std::to_string(box->getAniPlayer()->getInnerPlayer()->getKeyFrameBaseData(0));
        }
        return pictures;
    }

    AnimationFiles files;
};

TEST_F(UIAniBoxTest, PlaysItsAnimationsAsTheEditorSays) {
    // The first animation has pictures 1 and 2, the second 3, 4 and 5. State 0 loops the first, 1
    // stops at its end, 2 goes on to loop the second and 3 plays the second once. At the handover
    // picture 3 is passed over, so in 22453453 it shows only when the loop comes round.
    const struct {
        int frame;
        const char *playState, *seen;
    } cases[] = {
        {-1, "0", "21212121"}, {1, "0", "22222222"},  // still
        {-1, "1", "22222222"}, {-1, "2", "22453453"}, {-1, "3", "22455555"},
    };
    for (const auto& each : cases) {
        layouts.set("playState", each.playState).layout(UIManager::kAnimationFrame, each.frame);
        auto* box = open<UIAniBox>("or1");
        EXPECT_EQ(watch(box, 8), each.seen) << each.frame << ' ' << each.playState;
        box->setAnimationIDByEditorAniID(UIAniBox::kSecondAnimation, AniPlayState::Loop, nullptr);
        frames();
        // After another animation was played, reset() must bring back the editor's choice from its
        // start, so the same digits come again.
        box->reset();
        EXPECT_EQ(watch(box, 8), each.seen) << "anew " << each.frame << ' ' << each.playState;
    }
}

TEST_F(UIAniBoxTest, TellsTheEndOfWhatItPlaysOnce) {
    // One of the two has three frames, the other a single frame in another clip. Neither may
    // report its end after one frame, and both must have done so exactly once after six.
    for (const auto id : {UIAniBox::kSecondAnimation, UIAniBox::kThirdAnimation}) {
        // The still picture before it reports its end all the time.
        layouts.layout(UIManager::kAnimationFrame, 0);
        auto* box = open<UIAniBox>("or1");
        frames(3);
        int ends = 0;
        box->setAnimationIDByEditorAniID(id, AniPlayState::Once, [&](void*) { ++ends; });
        frames();
        EXPECT_EQ(ends, 0);
        frames(5);
        EXPECT_EQ(ends, 1);

        // A loop reports no end, so the count stays although six frames are enough for two rounds
        // of the second animation.
        box->setAnimationIDByEditorAniID(id, AniPlayState::Loop, [&](void*) { ++ends; });
        frames(6);
        EXPECT_EQ(ends, 1);

        box->setAnimationIDByEditorAniID(id, AniPlayState::Once, [&](void*) { ++ends; });
        frames();
        // The box goes one frame into the animation, so its end must not be told any more.
        box->removeFromParent();
        engine::drainDeferredReleases();
        frames(2);
        EXPECT_EQ(ends, 1);
    }
}

TEST_F(UIAniBoxTest, AnchorsMoveNothingOnTheScreen) {
    layouts.add("or2", "animationBox", {110, 110, 20, 20}, "or1");
    const struct {
        int anchor;
        Vec2 place;
    } cases[] = {{0, {150, 729}}, {1, {100, 754}}, {4, {200, 704}}, {8, {200, 729}}};
    for (const auto& each : cases) {
        // Either the layout names the anchor, or it starts as 5 and is changed on the open box;
        // both ways must give the same places.
        for (const bool fromLayout : {true, false}) {
            layouts.form("shop")
                .add("or1", "animationBox", {100, 100, 100, 50})
                .set("anchor", fromLayout ? std::to_string(each.anchor) : "5");
            setAnimation(UIManager::kAnimation, "thing", 0);
            layouts.add("or2", "animationBox", {110, 110, 20, 20}, "or1");
            auto* box = open<UIAniBox>("or1");
            box->setAnchorType(each.anchor);
            // Only the box's origin moves to the anchor: type 1 is the top left corner, (150 - 50,
            // 729 + 25) = (100, 754).
            EXPECT_EQ(box->convertToWorldSpace({}), each.place);
            EXPECT_EQ(box->getAniPlayer()->convertToWorldSpace({}), Vec2(150, 729));
            EXPECT_EQ(box->getElements()[0]->convertToWorldSpace({}), Vec2(120, 734));
            EXPECT_EQ(box->getTouchRectInWorldTransform(), Rect(100, 704, 100, 50));
        }
    }
}

TEST_F(UIAniBoxTest, GrowsWithTheScreen) {
    setWindowSize({960, 1708});
    view.setDesignResolution({960, 1708}, engine::ResolutionPolicy::ShowAll);
    manager.setScreenScale({2, 2});
    layouts.layout(UIManager::kScaleX, 150);
    // Adapt 0 follows the screen in nothing, 1 doubles the place, 2 doubles place, size and
    // picture. The layout's 150 is a percentage, so the last scale is 1.5 x 2 = 3 across and 1 x 2
    // = 2 upwards.
    const struct {
        int adapt;
        Vec2 place;
        Size size;
        Vec2 scale;
    } cases[] = {{0, {150, 1708 - 125}, {100, 50}, {1.5f, 1}},
                 {1, {300, 1708 - 250}, {100, 50}, {1.5f, 1}},
                 {2, {300, 1708 - 250}, {200, 100}, {3, 2}}};
    for (const auto& each : cases) {
        layouts.layout(UIManager::kAdapt, each.adapt);
        const auto* box = open<UIAniBox>("or1");
        EXPECT_EQ(box->getPosition(), each.place);
        EXPECT_EQ(box->getContentSize(), each.size);
        EXPECT_EQ(Vec2(box->getAniPlayer()->getScaleX(), box->getAniPlayer()->getScaleY()),
                  each.scale);
    }
}

TEST_F(UIAniBoxTest, CatchesTouches) {
    ActionRecords records;
    records.add(step("rotateBy", {{"duration", "0"}, {"by", "0 0 30"}}));
    records.load();
    const Vec2 on(150, 729), beside(300, 729);
    // Mode 0 lets the touch through to the box below, 1 takes what begins on the box and tells an
    // end only if it is lifted there, 2 takes touches beside it too. A touch beside the box in
    // mode 2 also runs the outside action, hence the 30 degrees.
    const struct {
        const char* mode;
        Vec2 from, to;
        const char* heard;
        float rotation;
    } cases[] = {
        {"0", on, on, "below ", 0},     {"1", on, on, "enter end ", 0},
        {"1", on, beside, "enter ", 0}, {"1", beside, beside, "below ", 0},
        {"2", on, on, "enter end ", 0}, {"2", beside, beside, "enter end ", 30},
    };
    layouts.form("shop")
        .add("below", "animationBox", {0, 0, 480, 854})
        .set("touchMode", "2")
        .add("or1", "animationBox", {100, 100, 100, 50})
        .set("outsideAction", "0");
    for (const auto& each : cases) {
        // This goes to "or1", the element added last, not to "below".
        layouts.set("touchMode", each.mode);
        UIBase* form = open();
        UIBase* box = form->findChildByName("or1");
        std::string heard;
        box->setTouchEnterCallback([&](UIBase*) { heard += "enter "; });
        box->setTouchEndCallback([&](UIBase*) { heard += "end "; });
        form->findChildByName("below")->setTouchEnterCallback([&](UIBase*) { heard += "below "; });
        finger.press(each.from);
        finger.moveBy(each.to - each.from);
        finger.lift();
        frames(2);
        EXPECT_EQ(heard, each.heard) << each.mode;
        EXPECT_FLOAT_EQ(box->getRotation(), each.rotation);
        pause();
    }
}

TEST_F(UIAniBoxTest, HasAGroundOfItsOwnSizeOrBehindEverything) {
    layouts.form("shop")
        .add("or1", "animationBox", {100, 614, 40, 40})
        .set("background", "0xFFFF0000");
    const auto* box = open<UIAniBox>("or1");
    frames();
    // The box's lower left corner is at (100, 200), 20 inside the sketch, so the 40 x 40 ground
    // fills the four middle cells.
    EXPECT_EQ(sketch({80, 180, 80, 80}, 4, 4), ".... .rr. .rr. ....");
    const_cast<UIAniBox*>(box)->setAnchorType(1);
    frames();
    EXPECT_EQ(sketch({80, 180, 80, 80}, 4, 4), ".... .rr. .rr. ....");

    layouts.set("wholeScreen", "1").set("background", "0xFF0000FF");
    open();
    frames();
    EXPECT_EQ(sketch({0, 0, 480, 854}, 3, 3), "bbb bbb bbb");
}

}  // namespace
