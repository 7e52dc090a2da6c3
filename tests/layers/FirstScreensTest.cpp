/*
 * Follows the first screens from the logo to the preloading scene, with or without the question
 * about the policy in between. The helpers step the director by fixed frames, look up nodes by
 * name in the running scene and tap them. Some tests run the game as a whole, and two such runs in
 * a row show what is remembered; the others drive the director directly and shut it down
 * themselves.
 */
#include <gmock/gmock.h>

#include "core/Constants.h"
#include "core/startup/GameApplication.h"
#include "core/startup/scene/PreloadScene.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/service/Device.h"
#include "engine/service/Settings.h"
#include "engine/text/Label.h"
#include "extension/io/uiData.h"
#include "layers/LayerLogo.h"
#include "tests/support/Finger.h"
#include "tests/support/GameRun.h"
#include "tests/support/KitLayouts.h"

using testing::ElementsAre;

namespace {

// With this fixed step 60 frames are one second, whatever time the test really takes.
void frames(int count) {
    for (int i = 0; i < count; ++i) Director::get().step(1 / 60.0f);
}

// The node of that name in the tree, or null.
Node* find(Node* from, const std::string& name) {
    if (from->getName() == name) return from;
    // Goes depth first in the order of the children, so of several nodes with one name the
    // earliest branch wins.
    for (const auto& child : from->getChildren()) {
        if (Node* found = find(child.get(), name)) return found;
    }
    return nullptr;
}

Node* find(const std::string& name) {
    return find(Director::get().getRunningScene(), name);
}

// The button has to be in the running scene, since the result of the search is used unchecked. The
// frame afterwards lets the tap take effect.
void tap(const std::string& button) {
    Finger().tap(*find(button));
    frames(1);
}

bool isPreloading() {
    return dynamic_cast<zok::PreloadScene*>(Director::get().getRunningScene());
}

// Runs the logo up to the frame in which it begins to go.
void watchLogo() {
    Director::get().runScene(LayerLogo::createScene());
    // The mark tells how far the animation is. It reaches 20 with the next frame, three seconds
    // after the scene has appeared.
    frames(180);  // one until the scene is there
    EXPECT_LT(find("Mark")->getPositionX(), 20);
    frames(1);
    EXPECT_GE(find("Mark")->getPositionX(), 20);
    EXPECT_FALSE(find("Button_0") || isPreloading());
    frames(10);
}

TEST(FirstScreensTest, AskOnceForTheAcceptanceOfThePolicy) {
    KitLayouts layouts;
    layouts.add("wqui/Scene_ui_logo.csb");
    // The first one stands directly in the layout.
    layouts.add("wqui/Scene_ui_privacy.csb", R"(,
        {"type": "button", "name": "Button_0", "size": [50, 50], "position": [100, 300]},
        {"type": "node", "name": "Button_Node_1", "position": [200, 300], "children": [
            {"type": "button", "name": "Button_1", "size": [50, 50]}]},
        {"type": "node", "name": "Button_Node_2", "position": [300, 300], "children": [
            {"type": "button", "name": "Button_2", "size": [50, 50]}]})");

    runGame([] {
        std::vector<std::string> pages;
        // Catches the addresses in a list, so that no browser opens.
        engine::setAddressOpener([&](const std::string& address) { pages.push_back(address); });
        engine::changeSetting(zok::kPrivacyPageSetting, "https://game.example/privacy");
        engine::changeSetting(zok::kTermsPageSetting, "https://game.example/terms");
        watchLogo();
        frames(30);
        tap("Button_2");
        tap("Button_1");
        EXPECT_THAT(pages,
                    ElementsAre("https://game.example/terms", "https://game.example/privacy"));
        // Reading the pages is not yet an acceptance; only Button_0 leads on.
        EXPECT_FALSE(isPreloading());
        tap("Button_0");
        EXPECT_TRUE(isPreloading());
        EXPECT_TRUE(Director::get().isInTransition());
        frames(31);
        EXPECT_FALSE(Director::get().isInTransition());
    });
    // The second run finds the acceptance stored and goes from the logo straight to preloading.
    runGame([] {
        watchLogo();
        EXPECT_TRUE(isPreloading());
    });
}

TEST(FirstScreensTest, AskInTheLanguageOfTheDevice) {
    // Has to be set before the logo scene is made, so that the texts are chosen for this language.
    setenv("LC_ALL", "ja_JP.UTF-8", 1);
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    engine::Files::get().addSearchPath("wqui");
    Director::get().runScene(LayerLogo::createScene());
    frames(240);
    auto* headline = dynamic_cast<engine::Label*>(find("Headline"));
    ASSERT_TRUE(headline);
    EXPECT_EQ(headline->getString(), "ようこそ");
    Director::get().shutDown();
}

TEST(FirstScreensTest, APageWithoutABrowserLeavesAShortNote) {
    engine::View view("test", {480, 854});
    Director::get().setView(&view);
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    zok::GameApplication game;
    ASSERT_TRUE(game.launch());
    frames(2);
    // With an empty search path no program can be found that would open the page. The note is
    // there after half a second and gone after two.
    setenv("PATH", "", 1);
    engine::openAddress("https://game.example/news");
    frames(30);
    EXPECT_TRUE(find("Toast"));
    frames(90);
    EXPECT_FALSE(find("Toast"));
    Director::get().shutDown();
    // The view is local to this test, so the director must let go of it before it is destroyed.
    Director::get().setView(nullptr);
}

TEST(FirstScreensTest, GoOnUnansweredWhenTheQuestionCannotBeShown) {
    KitLayouts layouts;
    // The layout of the question is left out on purpose. The logo then leads on, and the question
    // does not count as shown.
    layouts.add("wqui/Scene_ui_logo.csb");
    watchLogo();
    EXPECT_TRUE(isPreloading());
    EXPECT_EQ(uiData::privacyShowCount, 0);
    Director::get().shutDown();
}

}  // namespace
