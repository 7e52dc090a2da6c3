/*
 * Tests payments, login, adverts and settings by what the game gets to hear. The fixture fills the
 * SDK's static slots with functions that each write a line into one shared list; heard() hands the
 * list over and empties it. A test usually calls openSlots() first, since the host is silent until
 * the game has asked something, then makes requests, lets time pass and compares all lines in
 * order. Some stop and start the host in between to see what it remembers.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/service/Json.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using engine::parseJson;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The game as it is after its first screen: its slots write down what they hear.
class ServicesTest : public JavaHost {
protected:
    ServicesTest() {
        ZokSDK::isInit_ = true;
        ZokSDK::paymentCallback_ = [](int status, int bill) {
            note("bill " + std::to_string(bill) + (status == 0 ? " paid" : " not paid"));
        };
        ZokSDK::onADLoaded_Globle_ = [](int) { note("video loaded"); };
        ZokSDK::adshowdCallback_ = [](int kind, const char* tag) {
            noteAdvert("shown", kind, tag);
        };
        ZokSDK::adclosedCallback_ = [](int kind, const char* tag) {
            noteAdvert("closed", kind, tag);
        };
        ZokSDK::rewardAdCallback_ = [](bool ok, int number) {
            note("video " + std::to_string(number) + (ok ? " watched" : " broken off"));
        };
        ZokSDK::snsCallback_ = [](int event, bool ok, int) {
            // The login is asked for inside the callback, which shows that it already holds when
            // the event is reported.
            note("event " + std::to_string(event) + (ok ? " ok" : " failed") +
                 (ZokSDK::isLogin() ? ", logged in" : ""));
        };
        ZokSDK::onWebViewCloseResult_ = [] { note("web view closed"); };
        ChatSDK::_onInitResult = [](int code) { note("chat " + std::to_string(code)); };
    }

    using JavaHost::letSave;
    // Blocks or frees the state file and its copy together. The using line is needed because this
    // overload would otherwise hide the one with a file name.
    void letSave(bool can) const {
        letSave("host-state.json", can);
        letSave("host-state.json.copy", can);
    }

    // What has happened since the last time.
    static std::vector<std::string> heard() { return std::exchange(heard_, {}); }

    // The first question of the first screen.
    void openSlots() {
        // Any lines that this brings, such as the chat's code, are thrown away, so a test starts
        // with an empty list.
        ZokSDK::isNetworkConnected();
        pass(0.3);
        heard();
    }

private:
    static void note(const std::string& line) { heard_.push_back(line); }
    static void noteAdvert(const char* what, int kind, const char* tag) {
        note(std::string(what) + " " + std::to_string(kind) + " " + tag);
    }

    // Static, because the functions in the slots capture nothing.
    inline static std::vector<std::string> heard_;
};

TEST_F(ServicesTest, NothingIsReportedBeforeTheGameListens) {
    pass(60);
    EXPECT_THAT(heard(), IsEmpty());
    ZokSDK::getConfig(11);
    pass(60);
    // The first question brings the chat's code alone; the loaded video is not reported until the
    // game has asked further.
    EXPECT_THAT(heard(), ElementsAre("chat -1"));
    ZokSDK::hasRewardAd();
    ZokSDK::getConfig(11);
    pass(60);
    EXPECT_THAT(heard(), ElementsAre("video loaded"));
}

TEST_F(ServicesTest, AnswersComeAfterTheirDelayInTheOrderOfTheirTime) {
    openSlots();
    ZokSDK::pay(7);
    ZokSDK::login();
    // The login is due at 0.3 seconds, so it is missing at 0.29 and there at 0.31. It was asked
    // for after the payment but comes first, as the order is that of the due times.
    pass(0.29);
    EXPECT_THAT(heard(), IsEmpty());
    pass(0.02);
    EXPECT_THAT(heard(), ElementsAre("event 1 ok, logged in"));
    pass(0.7);
    EXPECT_THAT(heard(), ElementsAre("bill 7 paid"));

    set("longDelay", "0");
    ZokSDK::pay(8);
    // With no delay left, passing no time at all is enough to deliver the answer.
    pass(0);
    EXPECT_THAT(heard(), ElementsAre("bill 8 paid"));
}

TEST_F(ServicesTest, EachPurchaseIsReportedOnceWhateverEndsTheGame) {
    openSlots();
    ZokSDK::pay(7);
    // The same bill again while the first is under way is refused, and the refusal is heard after
    // the first answer.
    ZokSDK::pay(7);
    pass(1);
    set("payResult", "failed");
    // The result is settled when pay() is called: 9 fails although the setting is back to "ok"
    // before an answer is due.
    ZokSDK::pay(9);
    set("payResult", "ok");
    ZokSDK::pay(10);
    EXPECT_THAT(heard(), ElementsAre("bill 7 paid", "bill 7 not paid"));

    stop();
    start();
    pass(60);
    EXPECT_THAT(heard(), IsEmpty());
    ZokSDK::isLogin();
    pass(60);
    // Only 10 was paid and not yet reported. 7 was reported in the last run, and 9 failed, so
    // neither may come again.
    EXPECT_THAT(heard(), ElementsAre("video loaded", "bill 10 paid"));
}

TEST_F(ServicesTest, APaymentKeepsItsNumberAndNoOtherEverGetsIt) {
    openSlots();
    ZokSDK::pay(7);
    // Blocked after pay() and before the answer: the payment itself is on disk, but its delivery
    // cannot be noted.
    letSave(false);
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("bill 7 paid"));
    // Takes the number out and leaves an empty text, so the number found after the restart must
    // have come from the host.
    const std::string number = std::exchange(ZokSDK::paymentNumbers_[7], "");
    EXPECT_NE(number, "");

    // The host could not note that the game has the goods.
    stop();
    start();
    openSlots();
    letSave(true);
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("bill 7 paid"));
    // The bill is reported a second time, and the same number lets the game recognize it as the
    // same payment.
    EXPECT_EQ(ZokSDK::paymentNumbers_[7], number);

    stop();
    // With both files gone the host has forgotten its payments, and still a new one must not get a
    // number that was used before.
    for (const char* file : {"host-state.json", "host-state.json.copy"})
        std::filesystem::remove(folder.file(file));
    start();
    openSlots();
    ZokSDK::pay(7);
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("bill 7 paid"));
    EXPECT_NE(ZokSDK::paymentNumbers_[7], number);
}

TEST_F(ServicesTest, NobodyPaysForWhatTheNextRunWouldNotKnow) {
    openSlots();
    // First only the main file cannot be written, then neither can. In both cases the purchase is
    // refused, because a later run might not know of it.
    letSave("host-state.json", false);
    ZokSDK::pay(7);
    letSave(false);
    ZokSDK::pay(8);
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("bill 7 not paid", "bill 8 not paid"));
    letSave(true);
    ZokSDK::pay(8);
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("bill 8 paid"));

    // Nor does it come later, when the next run has to read the copy.
    stop();
    // The copy could still be written when bill 7 was refused. Now that the next run has nothing
    // else to read, the copy must not bring that bill back.
    std::filesystem::remove(folder.file("host-state.json"));
    start();
    openSlots();
    pass(60);
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(ServicesTest, WhatAnOlderHostHasNotedIsReportedWithoutANumber) {
    stop();
    std::filesystem::remove(folder.file("host-state.json.copy"));
    // The bills are bare numbers here, with no payment number beside them. The copy is removed
    // first, so it cannot be used instead.
    folder.write("host-state.json",
                 R"({"installation":"abc","client":"def","unreportedBills":[7]})");
    start();
    openSlots();
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("bill 7 paid"));
    EXPECT_THAT(ZokSDK::paymentNumbers_, IsEmpty());
}

TEST_F(ServicesTest, NobodyPaysOrLogsInWithoutANetwork) {
    openSlots();
    set("network", "off");
    ZokSDK::pay(7);
    ZokSDK::login();
    pass(1);
    // Both requests are still answered, each after its own delay, so the game is not left waiting.
    EXPECT_THAT(heard(), ElementsAre("event 1 failed", "bill 7 not paid"));
}

TEST_F(ServicesTest, AdvertsAreAnsweredAsTheSettingsSay) {
    openSlots();
    int rewards = 0;
    const auto watch = [&] {
        // Counts the rewards apart from the reports, since a video that is broken off is reported
        // but must give none.
        ZokSDK::showRewardAd("freevideo", [&] { ++rewards; });
        pass(0);
    };
    watch();
    EXPECT_THAT(heard(), ElementsAre("video 1 watched"));
    set("videoResult", "failed");
    watch();
    // The number grows with each video shown, also with those that fail, so a report can be
    // matched to its request.
    EXPECT_THAT(heard(), ElementsAre("video 2 broken off"));
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("video loaded")) << "the next one";
    set("videoResult", "ok");
    set("video", "none");
    EXPECT_FALSE(ZokSDK::hasRewardAd("freevideo"));
    watch();
    pass(1);
    // Showing a video when there is none is answered as broken off, and no loaded one follows.
    EXPECT_THAT(heard(), ElementsAre("video 3 broken off"));
    EXPECT_EQ(rewards, 1);

    set("video", "ready");
    ZokSDK::showFullAd("passlevel");
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("video loaded", "shown 1 passlevel", "closed 1 passlevel"));
    set("interstitial", "none");
    EXPECT_FALSE(ZokSDK::hasFull("passlevel"));
}

TEST_F(ServicesTest, TheAccountOutlivesTheRun) {
    openSlots();
    set("loginResult", "failed");
    ZokSDK::login();
    pass(1);
    // A failed login leaves the empty profile.
    EXPECT_EQ(ZokSDK::me(), "{}");
    set("loginResult", "ok");
    ZokSDK::login();
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("event 1 failed", "event 1 ok, logged in"));
    const std::string profile = ZokSDK::me();
    EXPECT_NE(parseJson(profile)["id"].asString(), "");
    EXPECT_NE(parseJson(profile)["name"].asString(), "");
    EXPECT_TRUE(parseJson(profile)["picture"]["data"]["url"].isString());
    const std::string installation = ZokSDK::getConfig(11);
    const std::string client = ChatSDK::getClientId();

    stop();
    start();
    // Asked right after the start with no time passing, so the login comes from the saved state
    // and not from a new answer.
    EXPECT_TRUE(ZokSDK::isLogin());
    EXPECT_EQ(parseJson(ZokSDK::me())["id"], parseJson(profile)["id"]);
    EXPECT_EQ(ZokSDK::getConfig(11), installation);
    EXPECT_EQ(ChatSDK::getClientId(), client);
    ZokSDK::logout();
    // Logging out takes effect at once, unlike logging in.
    EXPECT_FALSE(ZokSDK::isLogin());
}

TEST_F(ServicesTest, ADamagedFileOfTheHostDoesNotKeepItFromStarting) {
    stop();
    // The text breaks off inside a string. The host must start all the same and keep the broken
    // file under another name.
    folder.write("host-state.json", "{\"installation\": \"12");
    start();
    openSlots();
    ZokSDK::login();
    pass(1);
    EXPECT_THAT(heard(), ElementsAre("event 1 ok, logged in"));
    EXPECT_TRUE(std::ifstream(folder.file("host-state.json.damaged")).good());
}

TEST_F(ServicesTest, SettingsMayBeWrittenWithAnyEditor) {
    stop();
    // The byte FC is "ü" in Latin-1 and not valid UTF-8. It stands in a comment, and the setting
    // on the next line must still be read.
    folder.write("host-settings.properties", "# f\xFCr mich\nnetwork = off\n");
    start();
    EXPECT_FALSE(ZokSDK::isNetworkConnected());
}

TEST_F(ServicesTest, CommandsKnowTheirValues) {
    set("network", "off");
    EXPECT_FALSE(ZokSDK::isNetworkConnected());
    set("notch", "yes");
    EXPECT_TRUE(ZokSDK::hasNotch());
    set("webView", "close");
    // This setting acts at once: it closes the view, which is heard without any time passing.
    pass(0);
    EXPECT_THAT(heard(), ElementsAre("web view closed"));

    const engine::JavaMethod command("quorva/host/Host", "command");
    // Refused are an unknown value, an unknown name and a negative delay, each with false as the
    // answer.
    EXPECT_FALSE(command.askBool({"network", "slow"}));
    EXPECT_FALSE(command.askBool({"weather", "on"}));
    EXPECT_FALSE(command.askBool({"delay", "-1"}));
}

}  // namespace
