/*
 * Checks which of several quick taps on one place count as presses. The fixture opens a shop whose
 * left button pops up an offer with a button over the same spot, and that button closes the offer
 * again. Each press adds its form and button to heard. Within a test each step starts from the
 * form the last one left open, so the order of the taps matters.
 */
#include "tests/zokCore/component/ui/FormTest.h"
#include "zokCore/component/ui/UIButton.h"

using cc::UIBase;
using engine::Vec2;

namespace {

// These are the middles of the left and right buttons. The layout counts y from the top, so on a
// picture 854 high the middle at 100 + 25 = 125 becomes 854 - 125 = 729.
constexpr Vec2 kPlace(150, 729), kElsewhere(350, 729);

// A form whose left button opens or closes another one, with a button at the same place.
class QuickTapsTest : public FormTest {
protected:
    QuickTapsTest() {
        layouts.add("left", "button", {100, 100, 100, 50})
            .add("right", "button", {300, 100, 100, 50});
        layouts.form("offer")
            .add("all", "animationBox", {0, 0, 480, 854})
            .set("touchMode", "2")
            .add("left", "button", {90, 100, 100, 50})
            .add("right", "button", {300, 100, 100, 50});
        shop = open();
        onTap(shop, "left", [this] { offer(); });
        onTap(shop, "right", [] {});
    }

    void offer() {
        UIBase* form = manager.popUpFormByName("offer", false);
        onTap(form, "left", [this] { manager.removePopUpFormByName("offer"); });
        onTap(form, "right", [] {});
        form->findChildByName("all")->setTouchEndCallback([this](UIBase*) { heard += "all "; });
    }
    void onTap(UIBase* form, const std::string& button, const std::function<void()>& act) {
        form->onTap(button, [=] {
            // The press is noted before act runs, because act may remove the form whose name is
            // read here.
            heard += form->getFormName() + "/" + button + " ";
            act();
        });
    }
    // Each tap is followed by so many frames.
    std::string tap(int times, int pause, Vec2 place = kPlace) {
        heard.clear();
        for (int i = 0; i < times; ++i) {
            finger.tap(place);
            frames(pause);
        }
        return heard;
    }

    UIBase* shop = nullptr;
    std::string heard;
};

TEST_F(QuickTapsTest, MeanWhatLayThereWhenTheFirstCame) {
    EXPECT_EQ(tap(4, 6), "shop/left ") << "they press nothing on what has come";
    EXPECT_EQ(tap(1, 1, kElsewhere), "offer/right ") << "another place answers at once";
    frames(20);
    EXPECT_EQ(tap(3, 6), "offer/left ") << "nor what has been uncovered";
    frames(20);
    EXPECT_EQ(tap(1, 30), "shop/left ");
    EXPECT_EQ(tap(1, 30), "offer/left ") << "slow taps mean what they find";
}

TEST_F(QuickTapsTest, AnswerAgainAfterASecond) {
    // The taps begin at frames 0, 6 and so on up to 60. Only the first and the last are heard,
    // sixty frames apart.
    EXPECT_EQ(tap(11, 6), "shop/left offer/left ");
}

// A phone that shows fewer frames has as many seconds.
TEST_F(QuickTapsTest, AreThoseWithinThreeTenthsOfASecond) {
    for (const int rate : {60, 30, 20}) {
        const auto tapTwice = [&](int pause) {
            heard.clear();
            for (int i = 0; i < 2; ++i) {
                finger.tap(kPlace);
                for (int frame = 0; frame < pause; ++frame) {
                    engine::Director::get().step(1 / float(rate));
                }
            }
            return heard;
        };
        // This gives 18, 9 and 6 frames for the three rates. A second tap after exactly that long
        // counts, and one frame sooner it does not.
        const int slow = rate * 3 / 10;
        EXPECT_EQ(tapTwice(slow), "shop/left offer/left ") << rate << " frames a second";
        frames(20);
        EXPECT_EQ(tapTwice(slow - 1), "shop/left ") << rate << " frames a second";
        frames(60);
        // The ignored tap left the offer open; this one closes it, so that the next rate starts at
        // the shop.
        tap(1, 60);
    }
}

TEST_F(QuickTapsTest, GoOnOnTheSameButton) {
    const auto notice = [this](const char* form) {
        onTap(shop, "left", [this, form] {
            // The notice ends at 100, where the button begins, so it does not cover the place
            // being tapped.
            layouts.form(form).add("text", "animationBox", {0, 0, 480, 100}).load();
            manager.popUpFormByName(form, false);
        });
    };
    notice("notice");
    EXPECT_EQ(tap(3, 6), "shop/left shop/left shop/left ");
}

TEST_F(QuickTapsTest, CountFromTheBeginningOfAPress) {
    tap(1, 6);
    heard.clear();
    finger.press(kPlace);
    // The press began 6 frames after the first tap, so it stays ignored although the finger is
    // lifted much later.
    frames(70);
    finger.lift();
    EXPECT_EQ(heard, "");
}

TEST_F(QuickTapsTest, PressNothingOutsideThePicture) {
    constexpr Vec2 kWay(-200, 0);
    shop->setPosition(shop->getPosition() + kWay);
    // The left button now has its middle at 150 - 200 = -50, beyond the edge, while the right one
    // has moved to 150 and still answers.
    EXPECT_EQ(tap(1, 1, kPlace + kWay), "");
    EXPECT_EQ(tap(1, 1, kElsewhere + kWay), "shop/right ");
}

}  // namespace
