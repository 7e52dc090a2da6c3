#include "core/gameStateM.h"
#include "core/startup/RuntimeConfigManager.h"
#include "data/RDMessageBoxData.h"
#include "engine/draw/Texture.h"
#include "platform/abManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/Layouts.h"
#include "tests/support/LoadedPlayer.h"
#include "tests/support/Stage.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UILabelBase.h"

namespace {

// The title, the loading form and the menu, with empty pages and pop-ups around them.
class FormMainMenuUITest : public Stage {
protected:
    FormMainMenuUITest() {
        loadPlayerWithTables();
        the<zok::RuntimeConfigManager>().registerUI();
        Layouts layouts;
        for (const char* plain : {"page", "boss", "newpvpzjm", "gengxin1", "vipzuan"}) {
            layouts.form(plain).add("nothing", "animationBox", {});
            forms().registUICustomControlCreateFunc(plain, plain, [](auto&&) {});
        }
        layouts.form("loading").add("or1", "animationBox", {});
        layouts.form("cover").add("or39", "button", {}).layout(cc::UIManager::kHidden, 1);
        layouts.form("interface")
            .add("or5", "tabGroup", {0, 770, 480, 84})
            .set("tabs", "5")
            .set("selected", "2")
            .set("selectedWidth", "28")
            .set("pages", "page|page|page|page|page")
            .set("locked", "3|4")
            .add("or7", "animationBox", {0, 30, 480, 60})
            .add("templates", "", {})
            .add("or20", "animationBox", {}, "templates")
            .add("tb7", "label", {}, "or20");
        for (const char* name : {"or11", "or12"}) layouts.add(name, "animationBox", {}, "or7");
        for (const char* name : {"bt1", "bt2"}) layouts.add(name, "button", {}, "or7");
        for (const char* name : {"tb2", "tb3", "tb4", "tb6"}) layouts.add(name, "label", {}, "or7");
        layouts.load();
    }

    void open(const char* form = "interface") {
        scene->removeAllChildren();
        forms().initUISystem(scene.get());
        forms().runWithFormByName(form, 0);
    }
    static cc::UIDynamicCheckBoxGroup& tabs() {
        return *forms().getRunningForm(0)->findChildByName<cc::UIDynamicCheckBoxGroup*>("or5");
    }
    static std::string textOf(const char* label, cc::UIBase* in = forms().getRunningForm(0)) {
        return in->findChildByName<cc::UILabelBase*>(label)->getString();
    }
    static std::string redPoint(int tab) {
        cc::UIBase* point = tabs().getTipIcon(tab, tab);
        return point->isVisible() ? textOf("tb7", point) : "none";
    }
    static std::string top() {
        return forms().isPopUpFormExit() ? forms().getTopPopUpForm()->getFormName() : "";
    }
};

TEST_F(FormMainMenuUITest, OpensWhereThePlayerLeftForTheBattle) {
    const struct {
        int mode;
        bool backToEvents;
        int page;
        const char* popUp;
    } cases[] = {
        {GameData::kNormalMode, false, 2, ""},   {GameData::kActivityMode, false, 2, ""},
        {GameData::kNormalMode, true, 4, ""},    {GameData::kEndlessMode, false, 4, ""},
        {GameData::kBossMode, false, 4, "boss"}, {GameData::kPvpMode, false, 4, "newpvpzjm"},
    };
    player().setTopLevel(5);
    player().setHeroLevel(12);
    for (const auto& each : cases) {
        player().gameMode = each.mode;
        player().returnToEvents = each.backToEvents;
        open();
        frames(60);
        EXPECT_EQ(tabs().getCurLayerIndex(), each.page) << each.mode;
        EXPECT_EQ(top(), each.popUp) << each.mode;
        EXPECT_FALSE(player().returnToEvents);
        // The forms of the events still need it; the map is for levels.
        EXPECT_EQ(player().gameMode, each.page == 4 ? each.mode : GameData::kNormalMode);
    }
    EXPECT_EQ(textOf("tb2"), "12");
}

TEST_F(FormMainMenuUITest, RedPointsCountWhatWaits) {
    player().shopRedPoint = true;
    player().shopRedPointCount = 3;
    player().levelMapRedPointCount = 4;
    open();
    EXPECT_EQ(redPoint(0), "none");

    player().levelMapRedPoint = true;
    money().plusCoin(1000000);
    broadcast("interfaceRedPoint");
    EXPECT_EQ(redPoint(0), "3");
    EXPECT_EQ(redPoint(1), std::to_string(player().getPlane1FormRedPointNum()));
    EXPECT_EQ(redPoint(2), "4");
    EXPECT_EQ(redPoint(3), "none");
    EXPECT_EQ(redPoint(4), "none");
}

TEST_F(FormMainMenuUITest, WaitingGainsArriveWithTheFifthIconAndNotBehindAPopUp) {
    money().plusCoin(70 - money().getCoin());
    money().plusJewel(8 - money().getJewel());
    money().plusTempCoinNum(500);
    money().plusTempJewelNum(6);
    open();
    popUp("boss");
    frames(200);
    EXPECT_EQ(money().getCoin(), 70);

    const Node* topBar = forms().getRunningForm(0)->findChildByName("or7");
    const size_t controls = topBar->getChildrenCount();
    forms().removePopUpForm();
    frames(60);
    EXPECT_EQ(topBar->getChildrenCount(), controls + 10);
    money().plusTempCoinNum(30);
    frames(46);
    EXPECT_EQ(money().getCoin(), 70);
    frames(6);
    EXPECT_EQ(textOf("tb3"), "600");
    EXPECT_EQ(textOf("tb4"), "14");
    EXPECT_EQ(topBar->getChildrenCount(), controls);

    money().plusTempJewelNum(2);
    frames(112);
    EXPECT_EQ(money().getJewel(), 16);
    EXPECT_EQ(money().getCoin(), 600);
}

TEST_F(FormMainMenuUITest, StarsAreShownAgainWhenTheyHaveFlownIn) {
    open();
    money().stars = 9;
    broadcast("updateDelayAddStarUI");
    money().stars = 12;
    frames(205);
    EXPECT_EQ(textOf("tb6"), "9");
    frames(10);
    EXPECT_EQ(textOf("tb6"), "12");
}

TEST_F(FormMainMenuUITest, TheTitleThanksOnceForAnUpdateThatItHasOffered) {
    const struct {
        int newest;
        bool offers;
        int jewels;
    } starts[] = {{31, false, 0}, {32, true, 0}, {30, false, 0}, {31, false, 5}, {31, false, 0}};
    for (const auto& start : starts) {
        money().resetTempJewelNum();
        remoteSwitches().cur_version = start.newest;
        open("cover");
        EXPECT_EQ(forms().getRunningForm(0)->isShown("or39"), start.offers) << start.newest;
        EXPECT_EQ(money().getTempJewelNum(), start.jewels) << start.newest;
        EXPECT_EQ(top() == "gengxin1", start.jewels > 0) << start.newest;
    }
}

TEST_F(FormMainMenuUITest, TheTitleShowsTheRewardOfTheDayOnce) {
    player().dailyRewardPending = true;
    open("cover");
    EXPECT_EQ(top(), "vipzuan");
    open("cover");
    EXPECT_EQ(top(), "");
}

TEST_F(FormMainMenuUITest, LoadingDropsUnusedTexturesOnceOnItsWay) {
    auto& textures = engine::TextureCache::get();
    const auto addUnused = [&] { textures.addImage(plainPicture(kRed, 2, 2), "left over"); };
    addUnused();
    open("loading");
    frames(35);
    EXPECT_TRUE(textures.getTextureForKey("left over"));
    frames();
    EXPECT_FALSE(textures.getTextureForKey("left over"));
    addUnused();
    frames(60);
    EXPECT_TRUE(textures.getTextureForKey("left over"));
}

}  // namespace
