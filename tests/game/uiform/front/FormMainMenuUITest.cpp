/*
 * Drives the title, the loading form and the menu through whole visits and checks what a player
 * would see after a number of frames. The fixture builds small layouts that hold just the controls
 * the forms look up, open() replaces whatever form was running, and the helpers read labels, tabs
 * and red points from it. Player, money, clock and switches outlive open(), so tests that open a
 * form several times play successive starts of one player, and the order of their rows matters.
 */
#include "Static/PoolManager.h"
#include "core/Constants.h"
#include "core/startup/RuntimeConfigManager.h"
#include "data/RDMessageBoxData.h"
#include "engine/base/Clock.h"
#include "engine/draw/Texture.h"
#include "engine/service/Device.h"
#include "engine/service/Settings.h"
#include "engine/service/SoundRecorder.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "nodes/models/AttackManager.h"
#include "platform/abManager.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/CannedServer.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/LoadedPlayer.h"
#include "tests/support/ShownForms.h"
#include "tests/support/Stage.h"
#include "zokCore/component/server/ServerFunction.h"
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
        loadLayouts("3|4");
        the<DailyTaskManager>().initDailyTask();
        // A pending reward would open its own pop-up over the title or the menu and spoil the
        // checks of the top form.
        player().dailyRewardPending = false;
    }

    // Takes the tabs that are locked, as indices parted by "|". A test may call it again before
    // open() to lock others.
    static void loadLayouts(const char* lockedTabs) {
        Layouts layouts;
        for (const char* plain : {"page", "boss", "newpvpzjm", "gengxin1", "web"}) {
            layouts.form(plain).add("nothing", "animationBox", {});
            // The empty function gives these forms a control without behaviour, so they can be
            // opened by name and do nothing.
            forms().registUICustomControlCreateFunc(plain, plain, [](auto&&) {});
        }
        layouts.form("vipzuan").add("nothing", "animationBox", {});
        layouts.form("loading").add("or1", "animationBox", {});
        layouts.form("cover").add("or39", "button", {}).layout(cc::UIManager::kHidden, 1);
        // Without a parent the control goes to the form named last, here the title. Its middle is
        // 200 + 40 and 400 + 27, the point that the test of the social page taps.
        layouts.add("or33", "button", {200, 400, 80, 54});
        layouts.form("tan_tips2").add("bt1", "button", {}).add("bt2", "button", {});
        layouts.add("tb1", "label", {}).add("tb2", "label", {});
        layouts.form("interface")
            .add("or5", "tabGroup", {0, 770, 480, 84})
            .set("tabs", "5")
            .set("selected", "2")
            .set("selectedWidth", "28")
            .set("pages", "page|page|page|page|page")
            .set("locked", lockedTabs)
            .add("or7", "animationBox", {0, 30, 480, 60})
            .add("templates", "", {})
            .add("or20", "animationBox", {}, "templates")
            .add("tb7", "label", {}, "or20");
        // These hang below the top bar, and so disappear with it on the page that hides it.
        for (const char* name : {"or11", "or12"}) layouts.add(name, "animationBox", {}, "or7");
        for (const char* name : {"bt1", "bt2"}) layouts.add(name, "button", {}, "or7");
        for (const char* name : {"tb2", "tb3", "tb4", "tb6"}) layouts.add(name, "label", {}, "or7");
        layouts.load();
    }

    void open(const char* form = "interface") {
        // The old form has to leave the scene first, since several tests open forms in a loop.
        scene->removeAllChildren();
        forms().initUISystem(scene.get());
        forms().runWithFormByName(form, 0);
    }
    static cc::UIDynamicCheckBoxGroup& tabs() {
        return *forms().getRunningForm(0)->findChildByName<cc::UIDynamicCheckBoxGroup*>("or5");
    }
    static std::string textOf(const char* label, cc::UIBase* in = forms().getRunningForm(0)) {
        return labelText(label, in);
    }
    // A hidden point gives "none", which keeps it apart from a visible one whose label is empty.
    static std::string redPoint(int tab) {
        cc::UIBase* point = tabs().getTipIcon(tab, tab);
        return point->isVisible() ? textOf("tb7", point) : "none";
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
    // Page 4 is that of the events and page 2 the map. The mark alone leads a normal player to
    // page 4, while the endless, boss and PvP modes lead there without it, the last two with their
    // form on top.
    for (const auto& each : cases) {
        player().gameMode = each.mode;
        player().returnToEvents = each.backToEvents;
        open();
        frames(60);
        EXPECT_EQ(tabs().getCurLayerIndex(), each.page) << each.mode;
        EXPECT_EQ(topFormName(), each.popUp) << each.mode;
        // The mark is used up by one visit; otherwise the next start would go to the events again.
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
    // The counts were set before the menu opened, but the point of the shop appears only after the
    // broadcast.
    EXPECT_EQ(redPoint(0), "none");

    player().levelMapRedPoint = true;
    money().plusCoin(1000000);
    broadcast("interfaceRedPoint");
    EXPECT_EQ(redPoint(0), "3");
    // Compared with what the player object computes, as this number is not set by the test.
    EXPECT_EQ(redPoint(1), std::to_string(player().getPlane1FormRedPointNum()));
    EXPECT_EQ(redPoint(2), "4");
    EXPECT_EQ(redPoint(3), "none");
    EXPECT_EQ(redPoint(4), "none");
}

TEST_F(FormMainMenuUITest, WaitingGainsArriveWithTheFifthIconAndNotBehindAPopUp) {
    // Adding the difference sets the balance to exactly 70, whatever the sample player owns.
    money().plusCoin(70 - money().getCoin());
    money().plusJewel(8 - money().getJewel());
    money().plusTempCoinNum(500);
    money().plusTempJewelNum(6);
    open();
    popUp("boss");
    frames(200);
    // The pop-up has been open for 200 frames, far longer than a flight takes, and still nothing
    // was paid out.
    EXPECT_EQ(money().getCoin(), 70);

    const Node* topBar = forms().getRunningForm(0)->findChildByName("or7");
    const size_t controls = topBar->getChildrenCount();
    forms().removePopUpForm();
    frames(60);
    // Five icons fly for the coins and five for the jewels, whatever the amounts are.
    EXPECT_EQ(topBar->getChildrenCount(), controls + 10);
    // Coins that come in during the flight are paid along with it: 70 + 500 + 30 makes the 600
    // below, and 8 + 6 the 14 jewels.
    money().plusTempCoinNum(30);
    frames(46);
    EXPECT_EQ(money().getCoin(), 70);
    frames(6);
    EXPECT_EQ(textOf("tb3"), "600");
    EXPECT_EQ(textOf("tb4"), "14");
    // The icons are children of the top bar and have to remove themselves after landing, or they
    // would pile up with each gain.
    EXPECT_EQ(topBar->getChildrenCount(), controls);

    // A second gain starts a flight of its own, which brings 14 + 2 jewels and leaves the coins
    // alone.
    money().plusTempJewelNum(2);
    frames(112);
    EXPECT_EQ(money().getJewel(), 16);
    EXPECT_EQ(money().getCoin(), 600);
}

TEST_F(FormMainMenuUITest, CoinsAndJewelsStartApartWithOneSoundBetweenThem) {
    // Middle and spread are the range of x in which icons may start. One kind alone starts around
    // 240, half of the width of 480; together the coins move to 190 and the jewels to 290.
    const struct {
        int coins, jewels;
        const char* sound;
        float firstMiddle, firstSpread, lastMiddle, lastSpread;
    } cases[] = {{40, 0, "sounds/flycoin.mp3", 240, 50, 240, 50},
                 {0, 3, "sounds/baoshi1.mp3", 240, 35, 240, 35},
                 {40, 3, "sounds/flycoin.mp3", 190, 50, 290, 35}};
    open();
    const Node* topBar = forms().getRunningForm(0)->findChildByName("or7");
    const size_t controls = topBar->getChildrenCount();
    for (const auto& each : cases) {
        // A new recorder for each row, so that sounds of an earlier flight are not counted.
        const engine::SoundRecorder recorder;
        money().plusTempCoinNum(each.coins);
        money().plusTempJewelNum(each.jewels);
        frames(2);
        ASSERT_GT(topBar->getChildrenCount(), controls);
        // Flying icons are appended after the controls of the bar, the first five being the coins
        // if both kinds fly. With one kind both ranges are equal, so the split does no harm.
        for (size_t i = controls; i < topBar->getChildrenCount(); ++i) {
            const Vec2 start = topBar->getChildren()[i]->convertToWorldSpace({});
            const bool isFirst = i < controls + 5;
            EXPECT_NEAR(start.x, isFirst ? each.firstMiddle : each.lastMiddle,
                        isFirst ? each.firstSpread : each.lastSpread);
            EXPECT_NEAR(start.y, 427, 10);
        }
        // The start is silent. The one sound comes later in the flight, and with both kinds it is
        // that of the coins.
        EXPECT_TRUE(recorder.sounds().empty());
        frames(115);
        ASSERT_EQ(recorder.sounds().size(), 1u);
        EXPECT_EQ(recorder.sounds()[0].file, each.sound);
    }
}

TEST_F(FormMainMenuUITest, TheFourthPageHasNoTopBarAndOffersTheCloudOnce) {
    // Tab 3 is locked in the usual layout and could not be visited.
    loadLayouts("4");
    open();
    // The first visit brings the offer, the second must not. The pop-up is removed in between, so
    // an offer found on the second visit would be a new one.
    for (const char* expected : {"tan_tips2", ""}) {
        tabs().setCurLayerIndex(3);
        frames(40);
        EXPECT_FALSE(forms().getRunningForm(0)->isShown("or7"));
        EXPECT_EQ(topFormName(), expected);
        forms().removePopUpForm();
        broadcast("jumpToPlaneForm");
        frames(40);
        EXPECT_EQ(tabs().getCurLayerIndex(), 1);
        EXPECT_TRUE(forms().getRunningForm(0)->isShown("or7"));
    }
}

TEST_F(FormMainMenuUITest, StarsAreShownAgainWhenTheyHaveFlownIn) {
    open();
    // The label is written with 9, and 12 is set without a broadcast. It must keep 9 while the
    // stars fly and read the new number by itself at the end, between frame 205 and 215.
    money().stars = 9;
    broadcast("updateDelayAddStarUI");
    money().stars = 12;
    frames(205);
    EXPECT_EQ(textOf("tb6"), "9");
    frames(10);
    EXPECT_EQ(textOf("tb6"), "12");
}

// The rows are starts in this order: 32 is offered, 30 brings no thanks, 31 pays the 5 jewels, and
// a second 31 pays nothing. Moving a row changes what the later ones should give.
TEST_F(FormMainMenuUITest, TheTitleThanksOnceForAnUpdateThatItHasOffered) {
    const struct {
        int newest;
        bool offers;
        int jewels;
    } starts[] = {{31, false, 0}, {32, true, 0}, {30, false, 0}, {31, false, 5}, {31, false, 0}};
    for (const auto& start : starts) {
        // Waiting jewels would otherwise carry over, and the last row would still see the 5 of the
        // row before.
        money().resetTempJewelNum();
        remoteSwitches().cur_version = start.newest;
        // Set to true each time, so the form has to clear it when it offers an update and leave it
        // alone when it does not.
        player().pvpVersionCurrent = true;
        open("cover");
        EXPECT_EQ(forms().getRunningForm(0)->isShown("or39"), start.offers) << start.newest;
        EXPECT_NE(player().pvpVersionCurrent, start.offers) << start.newest;
        EXPECT_EQ(money().getTempJewelNum(), start.jewels) << start.newest;
        EXPECT_EQ(topFormName() == "gengxin1", start.jewels > 0) << start.newest;
    }
}

TEST_F(FormMainMenuUITest, TheTitleShowsTheRewardOfTheDayOnce) {
    player().dailyRewardPending = true;
    open("cover");
    EXPECT_EQ(topFormName(), "vipzuan");
    // The first title has used up the mark, so opening it again shows nothing.
    open("cover");
    EXPECT_EQ(topFormName(), "");
}

TEST_F(FormMainMenuUITest, ANewDayBeginsInTheMenuAndItsGiftWaitsForQuiet) {
    // Moves the clock by 86400 seconds, one day, and then marks the player as signed in. The mark
    // comes last, so finding it cleared proves that the menu itself has begun the new day.
    const auto passDay = [] {
        engine::Clock::set(engine::Clock::secondsWithFraction() + 86400);
        player().setHasSignInToday();
    };
    passDay();
    open();
    EXPECT_FALSE(player().hasSignInToday());
    popUp("boss");
    // The gift takes at most 155 frames in a quiet menu, so 250 show that the open form holds it
    // back.
    frames(250);
    EXPECT_EQ(topFormName(), "boss");
    forms().removePopUpForm();
    frames(155);
    EXPECT_EQ(topFormName(), "vipzuan");
    forms().removePopUpForm();

    // This time the day changes while the menu is open, which has to notice it without being
    // opened again.
    passDay();
    frames(60);
    EXPECT_FALSE(player().hasSignInToday());
    frames(155);
    EXPECT_EQ(topFormName(), "vipzuan");
    forms().removePopUpForm();
    frames(250);
    EXPECT_EQ(topFormName(), "");
}

TEST_F(FormMainMenuUITest, TheTitleShowsUnseenNewsFromTheSecondDayWhileTheyAreOn) {
    // The first row fulfils each condition and shows the news. The others change one thing each:
    // the server's status, whether they are unseen, the day, and whether the title is still open.
    const struct {
        const char* reply;
        bool unseen;
        int day;
        bool stays, shown;
    } cases[] = {{R"({"status":1})", true, 2, true, true},
                 {R"({"status":0})", true, 2, true, false},
                 {R"({"status":1})", true, 1, true, false},
                 {R"({"status":1})", false, 2, true, false},
                 {R"({"status":1})", true, 2, false, false}};
    CannedServer server;
    the<cc::ServerFunction>().baseUrl = server.address();
    // The first title begins the day.
    open("cover");
    frames(3);
    for (const auto& each : cases) {
        server.answer("", each.reply);
        player().setWebviewShow(each.unseen);
        player().intervalDay = each.day;
        open("cover");
        // The title is left before any frame has run, so an answer that comes afterwards must not
        // open the news over another form.
        if (!each.stays) open("loading");
        frames(3);
        EXPECT_EQ(topFormName(), each.shown ? "web" : "") << &each - cases;
    }
}

TEST_F(FormMainMenuUITest, TheTitleOpensTheSocialPage) {
    std::string opened;
    engine::changeSetting(zok::kSocialPageSetting, "https://quorva.example/friends");
    // Addresses are appended, so a tap that opened the page twice would fail the comparison.
    engine::setAddressOpener([&](const std::string& address) { opened += address; });
    open("cover");
    forms().removePopUpForm();
    frames();
    Finger().tap({240, 427});
    frames(2);
    // The opener refers to a local string and must be replaced before the test ends.
    engine::setAddressOpener({});
    EXPECT_EQ(opened, "https://quorva.example/friends");
}

TEST_F(FormMainMenuUITest, LoadingEmptiesTheCollisionPassEarlyAndThePoolsLate) {
    struct Drop : zok::ShapeDelegate {
        void getShapeAndTrans(int, b2PolygonShape&, b2Transform&) override {}
        void getAABB(int, AABB&) override {}
    } drop;
    // Both are references to the live containers, so the checks below see them being emptied
    // without asking again.
    const auto& drops = the<zok::AttackManager>().getPickups();
    const auto& debris = the<zok::SpritePoolManager>().getPool();
    the<zok::AttackManager>().regiestBuffs(&drop);
    the<zok::SpritePoolManager>().getSprite();
    open("loading");
    frames(2);
    // The pickups are still there after frame 2 and gone after frame 3; the sprites last until
    // frame 45 and are gone after frame 46.
    EXPECT_FALSE(drops.empty());
    frames();
    EXPECT_TRUE(drops.empty());
    frames(42);
    EXPECT_FALSE(debris.getInUse().empty());
    frames();
    EXPECT_TRUE(debris.getInUse().empty());
}

TEST_F(FormMainMenuUITest, LoadingDropsUnusedTexturesOnceOnItsWay) {
    auto& textures = engine::TextureCache::get();
    // The result is dropped, which leaves the texture held by nobody but the cache.
    const auto addUnused = [&] { textures.addImage(plainPicture(kRed, 2, 2), "left over"); };
    addUnused();
    open("loading");
    frames(35);
    EXPECT_TRUE(textures.getTextureForKey("left over"));
    frames();
    EXPECT_FALSE(textures.getTextureForKey("left over"));
    // The second one comes after the clean-up of frame 36 and must stay, as the loading form
    // cleans up a single time.
    addUnused();
    frames(60);
    EXPECT_TRUE(textures.getTextureForKey("left over"));
}

}  // namespace
