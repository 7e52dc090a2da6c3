/*
 * Checks tick boxes alone and in groups by opening real forms: a test writes a layout, opens it,
 * taps or calls the control, then compares its state and its pictures. Layout calls that name no
 * control must directly follow the add of the control they are meant for. The pictures are told
 * apart by their action numbers: 0 for off, 1 for on and 2 for a box that can't be chosen.
 */
#include "tests/zokCore/component/ui/FormTest.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UICheckBox.h"

using cc::UIBase;
using cc::UICheckBox;
using cc::UIManager;
using engine::Vec2;

namespace {

constexpr Vec2 kFirst(150, 729), kSecond(250, 729), kThird(350, 729);

class UICheckBoxTest : public FormTest {
protected:
    UICheckBoxTest() {
        files.addClip("box", flipBook({{1}, {1}, {1}, {1}}));
        files.number({"box"});
    }
    // A box of 100 x 50 with its middle at `place`.
    void add(const std::string& name, Vec2 place, const std::string& father = "") {
        // The layout counts y downwards on a screen 854 high, while taps count it upwards. For
        // kFirst this gives x = 150 - 50 = 100 and y = 854 - 729 - 25 = 100.
        layouts.add(name, "checkBox", {place.x - 50, 854 - place.y - 25, 100, 50}, father);
        setAnimation(UIManager::kAnimation, "box", 0);
        setAnimation(UIManager::kSecondAnimation, "box", 1);
        setAnimation(UIManager::kThirdAnimation, "box", 2);
    }
    // The actions whose animations are seen.
    static std::string look(const UICheckBox* box) {
        std::string seen;
        for (const auto& child : box->getChildren()) {
            // The result of the cast isn't tested, so the box may have no children other than
            // AniPlayers.
            auto* player = dynamic_cast<cc::AniPlayer*>(child.get());
            if (player->isVisible())
                seen += std::to_string(player->getInnerPlayer()->getActionID());
        }
        return seen;
    }
    std::string states(UIBase* form) const {
        std::string found;
        for (const char* name : {"bt1", "bt2", "bt3"}) {
            found += form->findChildByName<UICheckBox*>(name)->isChecked() ? '1' : '0';
        }
        return found;
    }

    AnimationFiles files;
};

TEST_F(UICheckBoxTest, IsSwitchedByTapsAndByCode) {
    add("bt1", kFirst);
    auto* box = open<UICheckBox>("bt1");
    std::string heard;
    // This callback runs before the switch and `changed` runs after it, so a tap on a box that is
    // off is heard as "was off, on ".
    box->setTouchEndCallback(
        [&](UIBase*) { heard += box->isChecked() ? "was on, " : "was off, "; });
    box->changed += [&](const UIBase*) { heard += box->isChecked() ? "on " : "off "; };
    EXPECT_EQ(look(box), "0");
    finger.tap(kFirst);
    EXPECT_EQ(look(box), "1");
    frames();
    finger.tap(kFirst);
    EXPECT_EQ(heard, "was off, on was on, off ");

    heard.clear();
    box->setChecked(true);
    // Setting the state that the box already has is silent, while the forced call reports even so.
    // The last call changes the picture without a report, which leaves two reports from four
    // calls.
    box->setChecked(true);
    box->setCheckedForce(true);
    box->setCheckedWithoutChangeCallFunc(false);
    EXPECT_EQ(heard, "on on ");
    EXPECT_EQ(look(box), "0");

    box->setSelect(false);
    // A box that can't be chosen takes neither this tap nor the call after it, so it is still off
    // once it can be chosen again.
    finger.tap(kFirst);
    box->setChecked(true);
    EXPECT_EQ(look(box), "2");
    box->setSelect(true);
    EXPECT_EQ(look(box), "0");
}

TEST_F(UICheckBoxTest, ShowsOnOverOffOrInItsPlace) {
    add("bt1", kFirst);
    layouts.set("displayMode", "1").set("checked", "1");
    auto* box = open<UICheckBox>("bt1");
    EXPECT_EQ(look(box), "01");
    // The second argument says which picture is replaced: action 3 comes in for action 1, and
    // action 0 stays beneath it.
    box->setAnimationID({0, 3}, 1);
    frames();
    EXPECT_EQ(look(box), "03");
}

TEST_F(UICheckBoxTest, WaitsForTheActionOfAChange) {
    ActionRecords records;
    const int turn = records.add(step("rotateBy", {{"duration", "0.1"}, {"by", "0 0 90"}}));
    records.load();
    add("bt1", kFirst);
    layouts.set("checkAction", std::to_string(turn));
    auto* box = open<UICheckBox>("bt1");
    finger.tap(kFirst);
    // This tap falls within the turn of 0.1 seconds and is dropped. If it counted, the box would
    // be off again.
    finger.tap(kFirst);
    EXPECT_TRUE(box->isChecked());
    frames(10);
    EXPECT_FLOAT_EQ(box->getRotation(), 90);
    finger.tap(kFirst);
    EXPECT_FALSE(box->isChecked());
}

TEST_F(UICheckBoxTest, OneOfAGroupIsOn) {
    layouts.add("tabs", "checkBoxGroup", {0, 0, 480, 200}).set("boxes", "bt1|bt2");
    add("bt1", kFirst, "tabs");
    layouts.set("checked", "1");
    add("bt2", kSecond, "tabs");
    add("bt3", kThird, "tabs");
    UIBase* form = open();
    frames();
    // bt3 is a child of the group but not in its list of boxes, so it switches by itself and stays
    // on through the later taps.
    finger.tap(kThird);
    frames();
    finger.tap(kSecond);
    EXPECT_EQ(states(form), "011");
    frames();
    // Tapping the listed box that is on must not switch it off, or the group would be left with
    // none.
    finger.tap(kSecond);
    EXPECT_EQ(states(form), "011");
    form->findChildByName<UICheckBox*>("bt1")->setChecked(true);
    EXPECT_EQ(states(form), "101");
}

TEST_F(UICheckBoxTest, AGroupTurnsOverLayers) {
    ActionRecords records;
    const int enter = records.add(step("scaleTo", {{"duration", "0"}, {"x", "2"}, {"y", "2"}}));
    const int out = records.add(step("scaleTo", {{"duration", "0"}, {"x", "0.5"}, {"y", "0.5"}}));
    records.load();
    layouts.add("tabs", "layerGroup", {0, 0, 480, 200})
        .layout(UIManager::kDepth, 10)
        .set("boxes", "bt1|bt2")
        .set("layers", "top|under")
        .set("layersBehind", "1")
        .set("hiddenDepth", "-5");
    add("bt1", kFirst, "tabs");
    add("bt2", kSecond, "tabs");
    layouts.set("checked", "1");
    for (const char* name : {"top", "under"}) {
        layouts.add(name, "animationBox", {0, 200, 480, 200})
            .layout(UIManager::kDepth, 8)
            .set("enterAction", std::to_string(enter))
            .set("outAction", std::to_string(out));
    }
    UIBase* form = open();
    const UIBase *top = form->findChildByName("top"), *under = form->findChildByName("under");
    const auto expect = [](const UIBase* layer, int depth, float scale) {
        EXPECT_EQ(layer->getLocalZOrder(), depth);
        EXPECT_FLOAT_EQ(layer->getScale(), scale);
    };
    frames(2);
    // The second box starts checked, so the second layer has entered and has scale 2. The first
    // has neither entered nor left yet and keeps scale 1.
    expect(top, 4, 1);
    expect(under, 8, 2);
    finger.tap(kFirst);
    frames(2);
    expect(top, 8, 2);
    expect(under, 4, 0.5f);
    EXPECT_FALSE(form->findChildByName<UICheckBox*>("bt2")->isChecked());
}

}  // namespace
