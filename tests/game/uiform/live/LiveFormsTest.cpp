// The forms of live play. The test answers in the place of the chat service, and so decides when.

#include <gmock/gmock.h>

#include "engine/scene/Director.h"
#include "engine/service/Json.h"
#include "engine/widget/EditBox.h"
#include "fightServer/PVPManager.h"
#include "game/uiform/live/ChatMessage.h"
#include "game/uiform/live/FormNewPvp.h"
#include "game/uiform/live/FormPvpEnd.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/ui/ListCell.h"
#include "zokCore/component/ui/UIEditBox.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using namespace zok;
using engine::Value;

namespace {

// The slot is a copy, for whoever hears an answer may fill it anew.
template <class Slot, class... Values>
void answer(Slot slot, Values... values) {
    // The result code is the last argument of these slots, so callers give only the values before
    // it.
    slot(values..., ChatSDK::kSuccess);
}

// Plays the chat service for the forms. A form leaves its callbacks in the static slots of
// ChatSDK, and a test calls these in the order its case needs. An answer goes to whoever filled
// the slot last, so enough frames must pass for the form to ask before it is answered.
class LiveForms : public GameForms {
protected:
    // Adding the difference makes the balance exactly 5000, whatever the player began with. A
    // stake of 3000 then leaves 2000, which is too little to pay it again.
    LiveForms() {
        player().livePvp = true;
        money().plusCoin(5000 - money().getCoin());
    }

    void enterOwnRoom() {
        openRoomForm(PVPManager::kOwnRoom);
        joinRoom();
    }
    // The service knows no room to offer. joinRoom reads the room's id only after that answer, so
    // it fits whatever id the room has by then.
    void search() {
        openRoomForm(PVPManager::kByStake);
        answer(ChatSDK::_onGetRoomInfoByPrefixResult, "[]");
        joinRoom();
    }
    // Without a host the player's own id is empty.
    void meet(const char* users) {
        // 70 frames are a little more than a second, time enough for the form to ask. The first
        // wait is for the question who is in the room, the second for the one about the records.
        // The stake is answered here; the states of both players are left to the test.
        frames(70);
        answer(ChatSDK::_onGetUserListResult, users);
        frames(70);
        hearStake({true, 3000});
    }
    // Stake and state come through the same slot. The first argument tells them apart: the stake
    // is kept under the room's id, a state under the id of its player.
    static void hearStake(const Stake& stake) {
        answer(ChatSDK::_onGetCloudDataResult, liveRoom().roomId.c_str(), stake.toJson().c_str());
    }
    static void hearState(const char* client, bool isReady) {
        answer(ChatSDK::_onGetCloudDataResult, client,
               isReady ? R"({"isReady":true})" : R"({"isReady":false})");
    }

    // One tap leads to two questions, first how many users the room has and then what its stake
    // is, and they are answered in this order. The last two frames let a tip or the room's form
    // appear.
    void askForRoom(const char* stakeRecord) {
        popUp("pvp_room");
        top().findChildByName<cc::UIEditBox*>("or7")->getEditBox()->setText("abcdef");
        tap("bt1");
        answer(ChatSDK::_onGetUserCountResult, "abcdef", 1);
        answer(ChatSDK::_onGetCloudDataResult, "abcdef", stakeRecord);
        frames(2);
    }

    void enterChat() {
        popUp("chat_room");
        frames(30);
        answer(ChatSDK::_onJoinAutoAddRoomResult, "chat_room_1");
    }
    static auto& chatList() {
        return *top().findChildByName<cc::UIListView*>("or2")->getListView();
    }
    // The content is put into the record as raw JSON, so a caller passes a text with its own
    // quotes, as in "hello", or a whole object for a challenge.
    static void hearLine(const std::string& content) {
        const std::string record = R"({"userName":"Bo","userInfo":"","content":)" + content + "}";
        answer(ChatSDK::_onTalkingResult, "chat_room_1", "bo", false, record.c_str(), 0);
    }
    // The challenge is the only line of the list, hence item 0, and the card with the button lies
    // inside the list's cell. The 30 frames before the tap let the new line take its place on the
    // screen.
    void acceptChallenge(const std::string& challenge) {
        enterChat();
        hearLine(challenge);
        frames(30);
        auto* card =
            static_cast<cc::UIBase*>(static_cast<cc::ListCell*>(chatList().getItem(0))->getItem());
        Finger().tap(card->findChildByName("bt4")->convertToWorldSpace({}));
        frames(30);
    }

    // Stake, kind of entry and id are set before the form opens, so that it finds them when it
    // starts.
    void openRoomForm(int entryKind) {
        Stake{true, 3000}.makeCurrent();
        liveRoom().entryKind = entryKind;
        liveRoom().roomId = "abcdef";
        popUp("newpvp1");
        frames(2);
    }
    static void joinRoom() {
        answer(ChatSDK::_onJoinRoomResult, liveRoom().roomId.c_str());
        storeRecords();
    }
    // Joining is complete only when two records are confirmed: the stake under the room's id, and
    // the player's own state under his id, which is empty here.
    static void storeRecords() {
        answer(ChatSDK::_onSetCloudDataResult, liveRoom().roomId.c_str(), "", 0);
        answer(ChatSDK::_onSetCloudDataResult, "", "", 0);
    }
};

TEST_F(LiveForms, TheStakeIsPaidOnceWhenBothAreReadyAndThenThereIsNoWayOut) {
    enterOwnRoom();
    // Twelve seconds alone in an own room bring no robot and cost nothing.
    frames(12 * 60);
    // The 7 among the users is no id and must not count as a third person or as the rival.
    meet(R"(["",7,"bo"])");
    hearState("", true);
    hearState("bo", false);
    EXPECT_TRUE(top().isShown("bt1"));
    EXPECT_EQ(money().getCoin(), 5000);

    // The second, equal record comes after the match has begun. Were it to pay as well, the
    // balance would not stay at 5000 - 3000 = 2000.
    hearState("bo", true);
    hearState("bo", true);
    frames(120);
    EXPECT_FALSE(top().isShown("bt1"));
    EXPECT_EQ(money().getCoin(), 2000);
}

TEST_F(LiveForms, AnswersThatComeAfterTheRoomWasLeftCostNothing) {
    enterOwnRoom();
    meet(R"(["","bo"])");
    hearState("", true);
    forms().removePopUpForm();
    // The form is gone, but its callbacks may still stand in the slots, so a late answer can reach
    // them. Both players are now ready, which would start a match if the room still counted.
    hearState("bo", true);
    frames(2);
    hearState("bo", true);
    // Four seconds give a take-off that was begun by mistake the time to show itself.
    frames(240);
    EXPECT_EQ(money().getCoin(), 5000);
    EXPECT_FALSE(forms().isPopUpFormExit("_enter"));
}

TEST_F(LiveForms, WhoComesAfterSomebodyWhoLeftIsMet) {
    enterOwnRoom();
    meet(R"(["","bo"])");
    // Bo's readiness must go with him. If it were kept for the room and not for the person, the
    // player's own readiness below would start a match against al, who is not ready yet.
    hearState("bo", true);
    meet(R"([""])");
    meet(R"(["","al"])");
    hearState("", true);
    EXPECT_EQ(money().getCoin(), 5000);
    hearState("al", true);
    EXPECT_EQ(money().getCoin(), 2000);
}

TEST_F(LiveForms, AMatchBeginsWhenEachHasToldTheNumberOfTheOther) {
    // Gives the visit that the player's stored record names as his rival's, and then the one that
    // bo's record names. Bo's own visit is 50 throughout. The result is the number the player has
    // taken for his rival after both answers.
    const auto meetBo = [this](int64_t own, int64_t his) {
        meet(R"(["","bo"])");
        const auto record = [](int64_t visit, int64_t rivalsVisit) {
            return R"({"isReady":true,"visit":)" + std::to_string(visit) + R"(,"rivalsVisit":)" +
                   std::to_string(rivalsVisit) + "}";
        };
        answer(ChatSDK::_onGetCloudDataResult, "", record(liveRoom().visit, own).c_str());
        answer(ChatSDK::_onGetCloudDataResult, "bo", record(50, his).c_str());
        return liveRoom().rivalsVisit;
    };
    enterOwnRoom();
    const int64_t visit = liveRoom().visit;
    EXPECT_EQ(meetBo(0, visit - 1), 0);  // he still flies against somebody else
    // Bo names nobody, so he is free and his 50 is taken. That alone starts nothing, as he has not
    // named the player yet.
    EXPECT_EQ(meetBo(0, 0), 50);
    // Bo names the player, but the player's own record as the service holds it still says 40. The
    // match has to wait until the stored record says 50, for only then can bo have read it.
    EXPECT_EQ(meetBo(40, visit), 50);
    EXPECT_EQ(meetBo(50, 0), 50);
    EXPECT_EQ(money().getCoin(), 5000);
    meetBo(50, visit);
    EXPECT_EQ(money().getCoin(), 2000);
}

// His game writes no numbers. What is left of his last flight must not be taken for this match, but
// he may take off a moment before the player.
TEST_F(LiveForms, WhoDoesNotTellAgainstWhomHeFliesIsMetBeforeOrNotAtAll) {
    // A mark in the list of flights and no real wave: -1 stands for a rival who is not ready, and
    // from 0 on he is.
    constexpr std::pair kAbsence{-2, 0};
    // In these rows a single record of wave 0 at second 0 is enough to begin. A later wave counts
    // only if the rival was seen unready before and his seconds then run on, as from 3 to 4.
    const struct {
        std::vector<std::pair<int, int>> flights;  // the wave and its seconds, every second
        bool begins;
    } kCases[] = {
        {{{4, 20}, {4, 20}, {4, 20}}, false},  // he has landed
        {{{4, 20}, {4, 21}, {4, 22}}, false},  // he flies against somebody else
        {{{0, 0}}, true},
        {{{-1, 0}, {1, 3}, {1, 4}}, true},   // he was not ready yet when he was met
        {{{-1, 0}, {8, 3}, {8, 3}}, false},  // and has begun and won while the player was away
        {{{-1, 0}, {2, 5}, kAbsence, {8, 3}}, false},
    };
    Stake{true, 3000}.makeCurrent();
    liveRoom().roomId = "abcdef";
    for (const auto& match : kCases) {
        // Without this the rival of the previous row would already be known, and every row has to
        // begin with a first meeting.
        liveRoom().resetPvpData();
        RoomProtocol room;
        bool begins = false;
        room.whenBothReady = [&](const auto&) { begins = true; };
        room.readyEnterRoom();
        joinRoom();
        // The poll comes first, since it is what asks for the users; the answer then finds its
        // slot filled.
        const auto lookAround = [&] {
            room.poll();
            answer(ChatSDK::_onGetUserListResult, R"(["","bo"])");
        };
        lookAround();
        for (const auto& [wave, seconds] : match.flights) {
            // An absence is a return to the room, with both records stored again, followed by a
            // new look at who is there. What was seen of bo before it no longer helps, so the last
            // row does not begin.
            if (std::pair(wave, seconds) == kAbsence) {
                room.returnToRoom();
                storeRecords();
                lookAround();
                continue;
            }
            // Wave -1 is written as not ready with wave 0, since the record itself has no negative
            // waves.
            const Value record = Value()
                                     .set("isReady", wave >= 0)
                                     .set("curWave", std::max(wave, 0))
                                     .set("curWaveUseTime", seconds);
            room.poll();
            hearStake({true, 3000});
            hearState("", true);
            answer(ChatSDK::_onGetCloudDataResult, "bo", engine::toJson(record).c_str());
        }
        // The difference of the pointers is the index of the row that failed.
        EXPECT_EQ(begins, match.begins) << &match - kCases;
    }
}

TEST_F(LiveForms, WhoReturnsFromAnAbsenceNamesNobody) {
    enterOwnRoom();
    // The 50 is a rival who was named before the absence. He may have left meanwhile, so the
    // number is dropped and he has to be met afresh.
    liveRoom().rivalsVisit = 50;
    engine::Director::get().getEventDispatcher()->sendCustomEvent("BACK_IN_SIGHT");
    EXPECT_EQ(liveRoom().rivalsVisit, 0);
}

TEST_F(LiveForms, AMatchThatIsOverBeforeThePlayerTakesOffIsNotHis) {
    enterOwnRoom();
    // The word of the defeat may come later than the winner's next record, or never.
    for (const bool hearsWord : {true, false}) {
        meet(R"(["","bo"])");
        // Read anew in each round, because the first round ends with another visit than it began
        // with.
        const int64_t visit = liveRoom().visit;
        // The beaten visits are a list in which each number is followed by a comma, so visit 12
        // would be written "12,".
        const Value record =
            Value().set("isReady", true).set("beatenVisits", std::to_string(visit) + ",");
        if (hearsWord) {
            answer(ChatSDK::_onGetCloudDataResult, PVPManager::defeatKey("", visit).c_str(),
                   "lost");
        } else {
            answer(ChatSDK::_onGetCloudDataResult, "bo", engine::toJson(record).c_str());
        }
        // The lost match belongs to the old visit. With a new one, the two ready states below
        // speak of no match that could be paid for, and the 5000 coins stay.
        EXPECT_NE(liveRoom().visit, visit);
        hearState("", true);
        hearState("bo", true);
        EXPECT_EQ(money().getCoin(), 5000);
        storeRecords();
    }
}

// Bo may have begun alone, and tell only later that he has won.
TEST_F(LiveForms, WhoMeetsAnotherRivalBeginsANewStay) {
    enterOwnRoom();
    int64_t visit = liveRoom().visit;
    // Bo twice is one stay. Eve is somebody else and makes a new visit, but meeting her again does
    // not. The flag says whether the visit must differ from that of the previous row.
    const std::pair<const char*, bool> kMeetings[] = {
        {"bo", false}, {"bo", false}, {"eve", true}, {"eve", false}};
    for (const auto& [rival, isNew] : kMeetings) {
        meet((R"(["",")" + std::string(rival) + R"("])").c_str());
        hearState("", true);
        hearState(rival, false);
        EXPECT_EQ(liveRoom().visit != visit, isNew) << rival;
        visit = liveRoom().visit;
        storeRecords();
    }
    // The new stay must not throw out the rival for whom it was begun.
    EXPECT_EQ(liveRoom().users.count("eve"), 1);
}

TEST_F(LiveForms, ARoomIsTriedAgainUntilBothOfItsRecordsStandThere) {
    // Both slots are emptied first, so one that is filled after five seconds proves a new request
    // and is no remnant of an earlier one.
    const auto isTriedAgain = [this] {
        ChatSDK::_onJoinRoomResult = nullptr;
        ChatSDK::_onSetCloudDataResult = nullptr;
        frames(5 * 60);
        return ChatSDK::_onJoinRoomResult || ChatSDK::_onSetCloudDataResult;
    };
    openRoomForm(PVPManager::kOwnRoom);
    EXPECT_TRUE(isTriedAgain());
    answer(ChatSDK::_onJoinRoomResult, "abcdef");
    EXPECT_TRUE(isTriedAgain());
    // Only the stake is confirmed here. The player's own state is still missing, so the room has
    // to be tried again.
    answer(ChatSDK::_onSetCloudDataResult, "abcdef", "", 0);
    EXPECT_TRUE(isTriedAgain());
    answer(ChatSDK::_onSetCloudDataResult, "abcdef", "", 0);
    answer(ChatSDK::_onSetCloudDataResult, "", "", 0);
    EXPECT_FALSE(isTriedAgain());
}

TEST_F(LiveForms, WhoWasTakenOutForHisSilenceJoinsAgain) {
    enterOwnRoom();
    for (const bool isStillThere : {true, false}) {
        ChatSDK::_onJoinRoomResult = nullptr;
        // A list without the player's empty id means that the service has dropped him, even though
        // bo is still there. The join slot, emptied above, is then filled again.
        meet(isStillThere ? R"(["","bo"])" : R"(["bo"])");
        EXPECT_EQ(!ChatSDK::_onJoinRoomResult, isStillThere);
    }
}

TEST_F(LiveForms, WhatWasAskedBeforeAnAbsenceBeginsNoMatch) {
    enterOwnRoom();
    meet(R"(["","bo"])");
    hearState("", true);
    // The answers after this event belong to questions from before it. If the first of them
    // counted as the player's readiness, bo's would complete the pair and take 3000 coins.
    engine::Director::get().getEventDispatcher()->sendCustomEvent("BACK_IN_SIGHT");
    hearState("", true);
    hearState("bo", true);
    EXPECT_EQ(money().getCoin(), 5000);
}

TEST_F(LiveForms, WhoHasMetSomebodyInASearchWaitsForHimToItsEndAndThenMeetsARobot) {
    search();
    // The search has lasted 20 seconds here, the meeting adds 140 frames and the wait below 7
    // seconds: about 29.4 seconds without a payment. One second later, at about 30.4, the search
    // is over and the robot's match is paid.
    frames(20 * 60);
    meet(R"(["","bo"])");
    hearState("", true);
    hearState("bo", false);
    frames(7 * 60);
    EXPECT_EQ(money().getCoin(), 5000);
    frames(60);
    EXPECT_EQ(money().getCoin(), 2000);
    EXPECT_NE(liveRoom().opponentMode, PVPManager::kLivePlayer);
}

TEST_F(LiveForms, TheRoomClosesWhenItsOwnerPlaysForSomethingElse) {
    enterOwnRoom();
    meet(R"(["","bo"])");
    frames(60);
    EXPECT_TRUE(forms().isPopUpFormExit("newpvp1"));
    // The number is the same, but the owner plays for jewels and not for coins. The comparison has
    // to cover both, or the player would enter a match for a currency he did not choose.
    hearStake({false, 3000});
    hearState("", true);
    hearState("bo", true);
    frames(60);
    EXPECT_FALSE(forms().isPopUpFormExit("newpvp1"));
    EXPECT_TRUE(forms().isPopUpFormExit("tan_tips1"));
    EXPECT_EQ(money().getCoin(), 5000);
}

TEST_F(LiveForms, TwoStrangersAreNoMatchAndTheRoomClosesAfterFiveMinutes) {
    enterOwnRoom();
    // Emptied so that a filled slot would betray a question about the records. With two strangers
    // in the room there is no rival to ask about.
    ChatSDK::_onGetCloudDataResult = nullptr;
    frames(70);
    answer(ChatSDK::_onGetUserListResult, R"(["al","bo"])");
    joinRoom();
    frames(70);
    EXPECT_FALSE(ChatSDK::_onGetCloudDataResult);
    // Whole seconds spare some 17000 frames. The frames before make about 2.4 seconds, so the room
    // is still open at 298.4; the 180 frames below carry it past 300, and it closes.
    for (int second = 0; second < 296; ++second) engine::Director::get().step(1);
    EXPECT_TRUE(forms().isPopUpFormExit("newpvp1"));
    frames(180);
    EXPECT_FALSE(forms().isPopUpFormExit("newpvp1"));
}

TEST_F(LiveForms, OnlyEverySecondRobotCanBeHard) {
    int hard[2] = {};
    for (int match = 0; match < 400; ++match) {
        FormNewPvp::initHardAndEasy();
        // The comparison adds 0 or 1 to the count of the even or the odd matches. The even ones
        // are never hard.
        hard[match % 2] += liveRoom().opponentMode == PVPManager::kHardRobot;
    }
    EXPECT_EQ(hard[0], 0);
    // Of the 200 odd matches three in four should be hard. Chance moves that number by about 6, so
    // a margin of 35 hardly ever fails by bad luck.
    EXPECT_NEAR(hard[1], 150, 35);
}

TEST_F(LiveForms, ARoomWithANegativeStakeCannotBeJoined) {
    // Taking -500 from the balance would give the player 500 coins.
    askForRoom(R"({"isCoin":true,"cost":-500})");
    EXPECT_TRUE(forms().isPopUpFormExit("tan_tips1"));
    EXPECT_FALSE(forms().isPopUpFormExit("newpvp1"));
}

TEST_F(LiveForms, WhoCannotPayForARoomMayTypeTheIdOfAnother) {
    // One coin more than the player has.
    askForRoom(R"({"isCoin":true,"cost":5001})");
    EXPECT_FALSE(forms().isPopUpFormExit("newpvp1"));
    // The button has to come back after the refusal, or the form would be stuck with the first id.
    EXPECT_TRUE(forms().findPopUp("pvp_room")->isShown("bt1"));
}

TEST_F(LiveForms, AChallengeWithANegativeStakeCannotBeAccepted) {
    acceptChallenge(R"({"isCoin":true,"cost":-500})");
    EXPECT_TRUE(forms().isPopUpFormExit("tan_tips1"));
    // Accepting goes on with the question for bo's short id. The empty slot shows that the
    // challenge was stopped before it.
    EXPECT_FALSE(ChatSDK::_onGetSimpleIdResult);
}

TEST_F(LiveForms, AChallengeWhoseRoomIsNowForAnotherStakeCannotBeAccepted) {
    acceptChallenge(R"({"isCoin":true,"cost":1000})");
    answer(ChatSDK::_onGetSimpleIdResult, "bo", "abcdef");
    answer(ChatSDK::_onGetUserCountResult, "abcdef", 1);
    // The card promised 1000, while the room now says 3000. The record of the room is compared
    // with the card before the player is let in.
    answer(ChatSDK::_onGetCloudDataResult, "abcdef", R"({"isCoin":true,"cost":3000})");
    frames(2);
    EXPECT_TRUE(forms().isPopUpFormExit("tan_tips1"));
    EXPECT_FALSE(forms().isPopUpFormExit("newpvp1"));
}

TEST_F(LiveForms, AServiceNeedNotSayWhoseShortIdItAnswers) {
    popUp("pvp_yz");
    // The first argument is not the id of any player, yet the short id is taken, as only one
    // question is open.
    answer(ChatSDK::_onGetSimpleIdResult, "done", "abcdef");
    EXPECT_EQ(liveRoom().roomId, "abcdef");
    removeAllPopUps();

    acceptChallenge(R"({"isCoin":true,"cost":1000})");
    // The player's own id, which nobody waits for any more.
    answer(ChatSDK::_onGetSimpleIdResult, "", "bobobo");
    // Two users fill the room. The tip about it shows that the answer under the empty id was taken
    // for bo's, the only one still waited for.
    answer(ChatSDK::_onGetUserCountResult, "bobobo", 2);
    EXPECT_TRUE(forms().isPopUpFormExit("tan_tips1"));
}

TEST_F(LiveForms, TheAnswerToAnEarlierQuestionNamesNoOtherRoom) {
    acceptChallenge(R"({"isCoin":true,"cost":1000})");
    liveRoom().roomId = "";
    popUp("pvp_yz");
    // This answers the challenge, whose question was still open when the new form asked for the
    // player's own short id. It names bo, so it must not become the id of the player's room.
    answer(ChatSDK::_onGetSimpleIdResult, "bo", "bobobo");
    EXPECT_EQ(liveRoom().roomId, "");
    answer(ChatSDK::_onGetSimpleIdResult, "", "abcdef");
    EXPECT_EQ(liveRoom().roomId, "abcdef");
}

TEST_F(LiveForms, WhatStrangersSendStartsNoMatchAndMovesNoMoneyWhereverItArrives) {
    // Each text is sent to all the slots below, whatever they expect. 4294967297 is 2^32 + 1 and
    // would become a stake of 1 if cut to 32 bits, and the 5000 brackets test how deep the parser
    // goes. Others have broken UTF-8, format directives, or values of the wrong type.
    const std::string kTexts[] = {
        "",
        "[{",
        "null",
        "%s%n\xff\xc3",
        std::string(5000, '['),
        R"([null,7,[],{"roomId":7,"num":"x"},{"roomId":"r","clientId":0,"content":"[","time":-1}])",
        R"({"isCoin":true,"cost":-500})",
        R"({"isCoin":false,"cost":-2147483648})",
        R"({"isCoin":true,"cost":4294967297})",
        R"({"isCoin":true,"cost":"9"})",
        R"({"isReady":1,"planeID":2147483647,"power":1e99,"id":[],"picture":"{"})",
        R"({"userName":7,"userInfo":"[]","content":"emoji_2147483647"})",
        R"({"userName":"","userInfo":"{\"picture\":1}","content":{"cost":1e99,"maxLevel":{}}})",
    };
    const int jewels = money().getJewel();
    for (const std::string& each : kTexts) {
        // One text has 5000 characters, so the trace keeps only the first 80.
        SCOPED_TRACE(each.substr(0, 80));
        const char* text = each.c_str();

        Stake{true, 3000}.makeCurrent();
        liveRoom().entryKind = PVPManager::kByStake;
        popUp("newpvp1");
        answer(ChatSDK::_onGetRoomInfoByPrefixResult, text);
        joinRoom();
        frames(70);
        answer(ChatSDK::_onGetUserListResult, text);
        joinRoom();
        // The meeting is a proper one and the player is ready, so the strange text is all that
        // stands between him and a payment. Even an isReady of 1 must not count as true.
        meet(R"(["","bo"])");
        hearState("", true);
        answer(ChatSDK::_onGetCloudDataResult, "bo", text);
        forms().removePopUpForm();

        enterChat();
        answer(ChatSDK::_onGetTalkHistoriesResult, text);
        answer(ChatSDK::_onTalkingResult, "chat_room_1", "bo", false, text, 0);
        askForRoom(text);
        // Without a host, a stake that is taken seriously ends at the question of the network.
        EXPECT_FALSE(forms().isPopUpFormExit("online"));
        EXPECT_EQ(money().getCoin(), 5000);
        EXPECT_EQ(money().getJewel(), jewels);
        removeAllPopUps();
    }
}

TEST_F(LiveForms, TheChatKeeps51Lines) {
    enterChat();
    // All the lines arrive without a frame between them, so the limit has to hold for a burst as
    // well. Nine of the sixty are dropped.
    for (int line = 0; line < 60; ++line) hearLine(R"("hello")");
    frames(5);
    EXPECT_EQ(chatList().getItemCount(), 51);
}

TEST_F(LiveForms, ATextOfMoreThan100BytesIsNotSent) {
    enterChat();
    engine::EditBox& box = *top().findChildByName<cc::UIEditBox*>("or4")->getEditBox();
    box.setText(std::string(100, 'a'));
    tap("bt3");
    // An empty box is the sign that the text was sent. After the refusal below the text stays, so
    // that the player can shorten it.
    EXPECT_EQ(box.getText(), "");

    box.setText(std::string(101, 'a'));
    tap("bt3");
    EXPECT_TRUE(forms().isPopUpFormExit("tan_tips1"));
    EXPECT_EQ(box.getText().size(), 101u);
}

TEST_F(LiveForms, JewelsAreWonAsJewels) {
    // The winner gets 18: both stakes of 10 less the fee of 2 that the form shows.
    Stake{false, 10}.makeCurrent();
    const int before = money().getJewel();
    Stake::current().settle(true);
    popUp("newpvpwin");
    EXPECT_EQ(textOf("tb8"), "-2");
    EXPECT_TRUE(top().isShown("tb12"));
    EXPECT_FALSE(top().isShown("tb9"));
    money().resetTempJewelNum();
    money().resetTempCoinNum();
    EXPECT_EQ(money().getJewel(), before + 18);
    EXPECT_EQ(money().getCoin(), 5000);
}

TEST_F(LiveForms, ThePlainEndShowsWaveAndScore) {
    player().curWave = 12;
    player().battleScore = 4560;
    popUp<FormPvpEnd>("pvp_win")->initUI(false);
    frames(30);
    EXPECT_EQ(textOf("tb3") + " " + textOf("tb5"), "12 4560");
}

using HostedRoom = JavaHost;

TEST_F(HostedRoom, PublishesItsStakeForAFriendWhoTypesItsId) {
    loadPlayerWithTables();
    ZokSDK::getConfig(11);
    pass(1);
    Stake{false, 10}.makeCurrent();
    liveRoom().roomId = "abcdef";
    RoomProtocol room;
    room.readyEnterRoom();
    for (int step = 0; step < 3; ++step) pass(1);  // joining, the stake, the own state

    std::string record;
    // The callback writes to record by reference and runs only during the pass below, so record
    // has to live until then.
    liveRoom().getCloudData("abcdef", [&](auto, const char* value) { record = value; });
    pass(1);
    EXPECT_EQ(record, R"({"isCoin":false,"cost":10})");
}

TEST_F(HostedRoom, IsFoundAgainWhenThePlayerReturnsFromALongAbsence) {
    loadPlayerWithTables();
    player().livePvp = true;
    set("opponent", "absent");
    ZokSDK::getConfig(11);
    pass(1);
    // Found means that one user is in the room and a record stands under the player's id. Both
    // results start empty in each call, so an old answer cannot pass for a new one.
    const auto isFound = [&] {
        int users = 0;
        std::string record;
        ChatSDK::_onGetUserCountResult = [&](auto, int count, int) { users = count; };
        ChatSDK::getUserCount("abcdef");
        liveRoom().getCloudData(ChatSDK::getClientId().c_str(),
                                [&](auto, const char* value) { record = value; });
        pass(1);
        return users == 1 && !record.empty();
    };
    liveRoom().roomId = "abcdef";
    RoomProtocol room;
    room.readyEnterRoom();
    for (int step = 0; step < 3; ++step) pass(1);
    EXPECT_TRUE(isFound());

    liveRoom().clearPvpDataAndLeaveRoom();
    pass(60);
    EXPECT_FALSE(isFound());
    room.returnToRoom();
    // No form is open here to poll the room, so the test does it each second until the joining and
    // both records are through.
    for (int second = 0; second < 6; ++second) {
        pass(1);
        room.poll();
    }
    EXPECT_TRUE(isFound());
}

}  // namespace
