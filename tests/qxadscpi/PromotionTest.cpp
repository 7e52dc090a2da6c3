/*
 * Tests the promotion of other games from the download of its configuration to the tap that opens
 * a store page. The fixture answers all requests from a local server and collects opened addresses
 * instead of opening them. HttpGetAdsData reads the configuration, fetches the pictures and
 * decides whose turn it is; LayerAdsCpiFull shows the offer, either directly or through
 * LayerAdLoading. Whatever happens, the function given for closing has to be called, since the
 * game waits for it.
 */
#include <gmock/gmock.h>

#include "engine/draw/Sprite.h"
#include "engine/service/Device.h"
#include "engine/service/Settings.h"
#include "engine/widget/Button.h"
#include "layers/LayerAdLoading.h"
#include "qxadscpi/HttpGetAdsData.h"
#include "qxadscpi/LayerAdsCpiFull.h"
#include "tests/support/CannedServer.h"
#include "tests/support/Finger.h"
#include "tests/support/Stage.h"
#include "tools/assetc/base/Text.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char* kConfig = "config/config_2016.json";

// The games 7, 9 and 1000 are promoted with red, green and blue pictures; 9 has no icon.
class PromotionTest : public Stage {
protected:
    PromotionTest() {
        engine::Files::get().setAssetFolder(COMPILED_ASSETS);
        engine::changeSetting("promotionService", server.address());
        engine::setAddressOpener([this](const std::string& address) { pages.push_back(address); });
        server.answer(kConfig, config(3, 100));
        for (const auto& [id, colour] : {std::pair{"7", kRed}, {"9", kGreen}, {"1000", kBlue}}) {
            server.answerPicture(std::string("full") + id, plainPicture(colour, 40, 50));
            if (colour != kGreen)
                server.answerPicture(std::string("icon") + id, plainPicture(colour, 114, 114));
        }
    }

    std::string config(int version, int chance,
                       const std::string& showList = "7,0,9,-1,1000") const {
        // The first list holds the version and then the switch values, so chance is switch value
        // 1. The second lists the games to show and the third the game behind "more games". After
        // them comes one entry per game with its store page and the addresses of its two pictures.
        std::string text = "[0,[" + std::to_string(version) + ",11," + std::to_string(chance) +
                           ",0,0,55],[0," + showList + "],[0,4]";
        for (const std::string id : {"7", "9", "1000"}) {
            text += ",[" + id + ",0,\"https://store.example/" + id + "\",\"" + server.address() +
                    "full" + id + "\",\"" + server.address() + "icon" + id + "\",\"\"]";
        }
        return text + "]";
    }
    HttpGetAdsData& fetch() {
        // The first call creates the instance and starts the download; the frames give the answers
        // time to be handled.
        HttpGetAdsData::getInstance();
        frames(3);
        return *HttpGetAdsData::instance;
    }
    void cache(const std::string& text) {
        const std::string& folder = engine::Files::get().writablePath();
        assetc::writeText(folder + "config_2016.json", text);
        // The pictures are filed by place in the list, not by game.
        for (const char* slot : {"0", "1", "2"})
            plainPicture(kWhite, 4, 4).savePng(folder + "ad_full_" + slot + ".png");
    }
    // An offer is the last child of the last child of the scene, so this works only while nothing
    // has been added after it.
    Node* find(const char* holder, const char* name) const {
        return scene->getChildren()
            .back()
            ->getChildren()
            .back()
            ->getChildByName(holder)
            ->getChildByName(name);
    }
    void tap(const char* holder, const char* button) {
        Finger().tap(*find(holder, button));
        frames();
    }

    CannedServer server;
    std::vector<std::string> pages;
    int closed = 0;
    const std::function<void()> whenClosed = [this] { ++closed; };
};

TEST_F(PromotionTest, ReadsTheConfigurationAndLetsTheGamesTakeTurns) {
    EXPECT_FALSE(HttpGetAdsData::checkCpiShowFull());
    HttpGetAdsData& games = fetch();
    // One request is for the configuration and two are for each game, including the icon of 9 that
    // the server does not have.
    EXPECT_EQ(server.take().size(), 1u + 2 * 3);
    // The 0 and the -1 in the list are dropped.
    EXPECT_THAT(games.showAppIds, ElementsAre(7, 9, 1000));
    EXPECT_THAT(games.switchValues, ElementsAre(11, 100, 0, 0, 55));
    // There are five switch values, 0 to 4; asking beyond them gives 0.
    EXPECT_EQ(HttpGetAdsData::getRemoteConfigInt(5), 0);
    EXPECT_EQ(games.getMoreGameAppID(), 4);
    EXPECT_EQ(games.getUrlPackageName(8), "packagename");
    EXPECT_FALSE(games.getTextureIcon(9) || games.getTextureFull(8));

    HttpGetAdsData::randFullCount = 4;
    // With three games, 4 % 3 = 1 picks the second, 9. Once a layer has been created for it, the
    // turn passes to 1000.
    EXPECT_EQ(games.getShowFullAppID(), 9);
    LayerAdsCpiFull::create(9, false);
    EXPECT_EQ(games.getShowFullAppID(), 1000);
    games.fullTextures[0] = nullptr;
    HttpGetAdsData::randFullCount = 4;
    // Without its picture 7 drops out, and 4 % 2 = 0 picks the first of the two others.
    EXPECT_EQ(games.getShowFullAppID(), 9) << "of the two that have a picture";
}

TEST_F(PromotionTest, DownloadsOnlyWhatThePlayersFolderLacks) {
    cache(config(3, 20, "7,1000"));
    EXPECT_EQ(HttpGetAdsData::getRemoteConfigInt(1), 20);
    EXPECT_FALSE(HttpGetAdsData::checkCpiShowFull()) << "nothing has come in this run";
    HttpGetAdsData& games = fetch();
    // Game 7 is first in both lists and is not fetched again. 1000 moves from second to third
    // place, so its pictures are.
    EXPECT_THAT(server.take(), ElementsAre(testing::_, "GET /icon9", "GET /full9", "GET /icon1000",
                                           "GET /full1000"));
    EXPECT_TRUE(HttpGetAdsData::checkCpiShowFull());

    games.parseConfigData(config(4, 20, "7"));
    EXPECT_THAT(server.take(), ElementsAre("GET /icon7", "GET /full7")) << "of a new version";
    // They come when nothing is promoted any more.
    games.parseConfigData(config(4, 20, "0"));
    frames();
    EXPECT_FALSE(HttpGetAdsData::checkCpiShowFull());
}

TEST_F(PromotionTest, TakesNoPictureThatIsLargerThanAScreen) {
    // Icons may measure up to 1024 and full pictures up to 2560 in either direction, so each limit
    // is tried once just above and once exactly.
    server.answerPicture("icon7", plainPicture(kRed, 1, 1025));
    server.answerPicture("icon1000", plainPicture(kRed, 1024, 1));
    server.answerPicture("full7", plainPicture(kRed, 2561, 1));
    server.answerPicture("full9", plainPicture(kRed, 1, 2560));
    const HttpGetAdsData& games = fetch();
    EXPECT_FALSE(games.getTextureIcon(7) || games.getTextureFull(7));
    EXPECT_TRUE(games.getTextureIcon(1000) && games.getTextureFull(9));
}

TEST_F(PromotionTest, OffersNothingOnADamagedOrForbiddingConfiguration) {
    // The failed answer keeps the regular configuration out, so each text below is the only one
    // the games get to see.
    server.answer(kConfig, config(3, 100), "500 Broken");
    HttpGetAdsData& games = fetch();
    for (const std::string& text :
         {config(3, 100).substr(0, 60), std::string("{}"), std::string("[]"),
          std::string(R"([0,[3,0,100],[0,7],"x",5,[7,[],8]])"), config(3, 100, "8"), config(0, 100),
          config(3, 0)}) {
        engine::HttpResponse response{true, 200, text, "", ""};
        // The texts are a cut-off one, an object, an empty list, entries of wrong types, a list
        // with only the unknown game 8, version 0 and chance 0.
        games.onHttpRequestRptConfig(nullptr, &response);
        frames(2);
        LayerAdsCpiFull::ShowCpiFull(scene.get(), false, whenClosed);
        // Without an offer the closing function is still called, exactly once.
        EXPECT_EQ(std::exchange(closed, 0), 1) << text;
    }
}

TEST_F(PromotionTest, EveryChoiceClosesTheOfferAndAllButOneLeadToTheStore) {
    fetch();
    const struct {
        const char *holder, *button;
        std::vector<std::string> pages;
    } cases[] = {{"Node_ad", "Button_0", {}},
                 {"Node_ad", "Button_1", {"https://store.example/9"}},
                 {"ScrollView_items", "Button_3", {"https://store.example/1000"}}};
    for (const auto& each : cases) {
        LayerAdsCpiFull::ShowCpiFull(scene.get(), 9, true, whenClosed);
        // The offer needs some frames before its picture is in place and its buttons can be
        // tapped.
        frames(30);
        EXPECT_TRUE(LayerAdsCpiFull::isInCpiFull);
        EXPECT_EQ(sketch({40, 270, 400, 500}, 2, 2), "gg gg");
        // The row of icons is red for 7, empty for 9, which has none, and blue for 1000.
        EXPECT_EQ(sketch({30, 72, 420, 76}, 5, 1), "r.b..");
        tap(each.holder, each.button);
        EXPECT_EQ(std::exchange(pages, {}), each.pages);
        // The exchanges also clear what was collected, as all cases share one scene and one
        // counter.
        EXPECT_EQ(std::exchange(closed, 0), 1);
        EXPECT_FALSE(LayerAdsCpiFull::isInCpiFull);
        EXPECT_EQ(scene->getChildrenCount(), 0u);
    }
}

TEST_F(PromotionTest, ComesThroughTheOverlayAtItsCallsAndTenTimesAtMost) {
    fetch();
    std::string came;
    for (int call = 1; call <= 8; ++call) {
        // Each call gets a fresh node, so no offer from an earlier call is in the way. Calls 2, 3
        // and 6 bring one.
        came += LayerAdLoading::CheckShowCpiFullAdLoading(Node::create(), nullptr, 3) ? 'x' : '.';
    }
    EXPECT_EQ(came, ".xx..x..");

    // Nine offers count as shown, so the next is the tenth and last; after it the same call is
    // refused.
    LayerAdsCpiFull::showFullCount = 9;
    ASSERT_TRUE(LayerAdLoading::CheckShowCpiFullAdLoading(scene.get(), whenClosed, -1));
    frames(130);
    EXPECT_EQ(find("Node_ad", "Button_0")->getParent()->getPositionY(), 520 - 104);
    // The end of the overlay does not count as closing, which waits for the tap on the offer
    // itself.
    EXPECT_EQ(closed, 0);
    tap("Node_ad", "Button_0");
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(LayerAdLoading::CheckShowCpiFullAdLoading(scene.get(), whenClosed, -1));
    EXPECT_THAT(pages, IsEmpty());
}

TEST_F(PromotionTest, AnIconButtonShowsTheNextGameOrHides) {
    auto* button = engine::Button::create("screens/game-icon.png");
    Sprite* icon = Sprite::create("screens/game-icon.png");
    button->addChild(icon, 0, "Sprite_icon");
    scene->addChild(button);
    // Before a configuration has come there is no game to show, so the answer is 0 and the button
    // hides.
    EXPECT_EQ(HttpGetAdsData::changeAppIconButton(button), 0);
    EXPECT_FALSE(button->isVisible());

    const HttpGetAdsData& games = fetch();
    HttpGetAdsData::randFullCount = 2;
    EXPECT_EQ(HttpGetAdsData::changeAppIconButton(button), 1000);
    EXPECT_EQ(icon->getTexture(), games.getTextureIcon(1000));
    EXPECT_EQ(icon->getChildrenCount(), 1u) << "its animation";
    Finger finger;
    finger.press({0, 0});
    // The icon grows while the finger is down and is back to its exact size after it lifts.
    EXPECT_GT(icon->getScaleX(), 1.05f);
    finger.lift();
    EXPECT_FLOAT_EQ(icon->getScaleX(), 1);
}

}  // namespace
