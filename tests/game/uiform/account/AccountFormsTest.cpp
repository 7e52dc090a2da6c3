/*
 * Opens account pop-ups by layout name, taps named controls and checks what the tap left in the
 * player's data, in the shared font switch or among the open forms. Page addresses and the
 * server's address come from engine settings, so a test changes those before it opens the form.
 * Loops over several forms remove the pop-ups at the end of each turn, so the next one starts from
 * an empty stack.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <ctime>
#include <future>

#include "core/Constants.h"
#include "engine/service/Device.h"
#include "engine/service/Settings.h"
#include "game/uiform/account/FormCloudChoose.h"
#include "player/GameData.h"
#include "tests/support/CannedServer.h"
#include "tests/support/GameForms.h"
#include "zokCore/component/ui/UILabelTTF.h"

using namespace zok;

namespace {

class AccountFormsTest : public GameForms {
protected:
    // The opener captures a string local to one test by reference, and the font switch is static.
    // Both would reach into later tests if they were not put back here.
    ~AccountFormsTest() override {
        engine::setAddressOpener(nullptr);
        cc::UILabelTTF::globalUseSystemFont = false;
    }
};

TEST_F(AccountFormsTest, EachButtonOfTheSettingsOpensItsOwnPage) {
    engine::changeSetting(kSocialPageSetting, "https://game.test/social");
    engine::changeSetting(kPrivacyPageSetting, "https://game.test/privacy");
    engine::changeSetting(kTermsPageSetting, "https://game.test/terms");
    std::string opened;
    engine::setAddressOpener([&](const std::string& page) { opened += page + " "; });
    player().setIsLevelTeached(4);

    popUp("setting");
    for (const char* button : {"bt9", "or11", "bt8"}) tap(button);
    // One string records order and number together, so a page opened twice or by the wrong button
    // shows up.
    EXPECT_EQ(opened,
              "https://game.test/terms https://game.test/social https://game.test/privacy ");
}

TEST_F(AccountFormsTest, TheChoiceOfSavesShowsEachTimeThatIsKnown) {
    // POSIX counts TZ offsets westwards, hence the minus for a zone ahead of UTC. 1700000000 is
    // 22:13:20 UTC on 14 November, so 06:13:20 on the 15th here.
    setenv("TZ", "UTC-8", 1);  // eight hours ahead
    tzset();
    auto* choice = popUp<FormCloudChoose>("cloud_xz");
    choice->refreshTime(1700000000, 0);
    EXPECT_EQ(textOf("tb5"), "2023-11-15 06:13:20");
    EXPECT_EQ(textOf("tb6"), "-");
    // Zero means an unknown time and must not wipe one already shown: tb5 keeps the first call's
    // value. The other time lies 90061 seconds later, a day, an hour, a minute and a second.
    choice->refreshTime(0, 1700090061);
    EXPECT_EQ(textOf("tb5"), "2023-11-15 06:13:20");
    EXPECT_EQ(textOf("tb6"), "2023-11-16 07:14:21");
}

TEST_F(AccountFormsTest, OnlyEnglishIsWrittenInTheOwnFonts) {
    constexpr struct {
        const char *form, *button;
        bool isEnglish;
    } kChoices[] = {
        {"language", "bt3", false},
        {"language", "bt1", true},
        {"setting", "or8", false},
        {"setting", "or9", true},
    };
    for (const auto& choice : kChoices) {
        popUp(choice.form);
        tap(choice.button);
        // The rows alternate, so from the second on each tap has to flip the value that the one
        // before left.
        EXPECT_EQ(cc::UILabelTTF::globalUseSystemFont, !choice.isEnglish)
            << choice.form << " " << choice.button;
        removeAllPopUps();
    }
}

TEST_F(AccountFormsTest, EachLanguageCanBeChosen) {
    for (size_t i = 0; i < std::size(kLanguageTags); ++i) {
        popUp("language");
        const std::string button = cc::controlName("bt", int(i) + 1);
        ASSERT_TRUE(top().findChildByName(button)) << kLanguageTags[i];
        tap(button.c_str());
        EXPECT_EQ(player().language(), kLanguageTags[i]);
        removeAllPopUps();
    }
}

TEST_F(AccountFormsTest, TheProfileHasRoomForEveryPlane) {
    for (int plane = 0; plane < kPlaneCount; ++plane) player().setPlaneUnclock(plane);
    popUp("fb_deng");
    frames(60);
    const float wingmen = top().findChildByName("or22")->convertToWorldSpace({}).y;
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        SCOPED_TRACE(plane);
        // The badges' numbers have a gap: planes 0 to 10 use 10 to 20, and plane 11 goes on at 36.
        const Node* badge =
            top().findChildByName(cc::controlName("or", plane + (plane <= 10 ? 10 : 25)));
        ASSERT_TRUE(badge);
        EXPECT_TRUE(badge->isVisible());
        // A third row would cover the heading between them.
        EXPECT_GT(badge->convertToWorldSpace({}).y - wingmen,
                  1.5f * badge->getContentSize().height);
    }
}

TEST_F(AccountFormsTest, NobodyHasToWaitForTheAnswerToACode) {
    std::promise<void> patience;
    // The handler blocks until the promise is kept, so the form must close while its request is
    // still unanswered.
    const HttpServer slow([end = patience.get_future().share()](const HttpServer::Request&) {
        end.wait();
        return HttpServer::answer("");
    });
    engine::changeSetting("gameServices", slow.address());
    popUp("R_code");
    tap("or3");
    tap("bt1");
    EXPECT_FALSE(forms().findPopUp("R_code"));
    // A handler still waiting has to be let go before slow is destroyed, which happens ahead of
    // patience.
    patience.set_value();
}

TEST_F(AccountFormsTest, ACodeWithoutARewardIsNoSuccess) {
    CannedServer server;
    engine::changeSetting("gameServices", server.address());
    // Both answers carry status 200; the list in data alone decides which form follows.
    for (const std::string rewards : {"[]", R"([{"goods_id":2,"goods_num":7}])"}) {
        server.answer("api/Redcode/authRedCode",
                      R"({"status":200,"error":"","data":)" + rewards + "}");
        popUp("R_code");
        tap("or3");
        EXPECT_EQ(top().getFormName(), rewards == "[]" ? "R_code_no" : "R_code_yes");
        removeAllPopUps();
    }
}

}  // namespace
