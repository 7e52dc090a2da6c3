/*
 * Plays live matches against a robot or against a rival whose records the test hands in, and
 * checks when the battle is won, lost, counting down or still open. Usually startMatch sets up the
 * room and put fills in the standings; a monitor call, a cloud answer, passing frames or the end
 * of the own run then prompts the decision. The room, the player and the layer are shared, so each
 * match in a loop starts over. The callbacks of ChatSDK are static, which lets exchange play the
 * cloud's part.
 */
#include <climits>

#include "fightServer/PVPManager.h"
#include "game/layer/GameManager.h"
#include "game/layer/LiveStandings.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "tests/support/HudBattle.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"
#include "zokCore/component/ui/UIAniBox.h"
#include "zokCore/component/zoksdk/ChatSDK.h"

namespace {

// Without a host the cloud is silent unless the test answers, and the own id is empty.
class LiveStandingsTest : public HudBattle {
protected:
    struct Pilot {
        int wave;
        int seconds = 0;
        bool dead = false;
    };

    // Later records are matched against the own visit 70 and the rival's visit 50. The users are
    // emptied after startEmpty, so nobody has a standing until put or an answer brings one.
    void startMatch() {
        // The word of the last match's end is stored.
        if (const auto answer = ChatSDK::_onSetCloudDataResult)
            answer(PVPManager::defeatKey("rival", 50).c_str(), "", 0, ChatSDK::kSuccess);
        startEmpty(Sortie::live());
        liveRoom().opponentMode = PVPManager::kLivePlayer;
        liveRoom().users.clear();
        liveRoom().userIds = {"", "rival"};
        liveRoom().visit = 70;
        liveRoom().rivalsVisit = 50;
    }
    // The empty id stands for the player, whose standing is held in the room's users, in localUser
    // and in the player itself. All three are set, so that they agree.
    static void put(const std::string& id, const Pilot& pilot) {
        PvpUserInfo& user = liveRoom().users[id];
        user.isSelf = id.empty();
        user.curWave = pilot.wave;
        user.curWaveUseTime = pilot.seconds;
        user.isDie = pilot.dead;
        if (!user.isSelf) return;
        liveRoom().localUser = user;
        player().setCurWave(pilot.wave);
        player().curWaveSubCount = pilot.seconds;
    }
    // The cloud has stored the own record; gives the way of its answers.
    static auto exchange() {
        // The order counts: the refresh comes first, the write is confirmed next, and the answer
        // callback is copied after both. The copy can still be called when the static one has been
        // replaced.
        layer().live().refreshPvpRank();
        ChatSDK::_onSetCloudDataResult("", "", 0, ChatSDK::kSuccess);
        return [answer = ChatSDK::_onGetCloudDataResult](const char* id, const char* json) {
            answer(id, json, ChatSDK::kSuccess);
        };
    }
    // Each poll hits the plane again until it has died, which can be before the run has ended. A
    // failed ASSERT leaves only this helper, not the calling test.
    void explode() {
        const auto dies = [] {
            hitPlane();
            return plane().hasDie();
        };
        ASSERT_TRUE(waitUntil(dies, 600));
    }
    void awaitEndOfRun() {
        ASSERT_TRUE(waitUntil([] { return layer().hasEnded(); }, 600));
    }
    void losePlane() {
        explode();
        awaitEndOfRun();
    }
    // Both forms are tested before either one alone, so that a battle decided twice shows up as
    // "both". The countdown is reported only while nothing is decided.
    std::string state() const {
        const bool won = wasAskedFor("newpvpwin"), lost = wasAskedFor("newpvplose");
        return won && lost     ? "both"
               : won           ? "won"
               : lost          ? "lost"
               : shown("or79") ? "counting"
                               : "on";
    }
};

TEST_F(LiveStandingsTest, TheOwnRecordTellsThePlaneAndItsLoss) {
    const auto published = [] { return liveRoom().parseJson(liveRoom().createJson().c_str()); };
    startEmpty(Sortie::live().with(3));
    EXPECT_EQ(published().planeID, 3);
    EXPECT_FALSE(published().isDie);
    losePlane();
    EXPECT_TRUE(published().isDie);
    // The rest of its wave leaves, and the next one would come.
    const int wave = published().curWave;
    the<zok::DungeonManager>().realPvpWaveIndex = wave + 1;
    the<zok::DungeonManager>().nextWave();
    EXPECT_EQ(published().curWave, wave);
}

// A lead of 7 waves decides at once, 6 do not: 10 against 17 is lost and 10 against 16 goes on.
// Against a dead rival on the same wave, more seconds win, fewer start the countdown and equal
// ones leave it open. Once the own run stops, waves still come before seconds: 10 with 5 seconds
// beats 9 with 50.
TEST_F(LiveStandingsTest, WavesAndThenSecondsDecide) {
    // 6 - INT_MIN does not fit into an int, and the case with that wave must still leave the
    // battle open.
    constexpr struct {
        Pilot own, rival;
        bool ownRunStops;
        const char* state;
    } kCases[] = {
        {{10}, {16}, false, "on"},
        {{10}, {17}, false, "lost"},
        {{10}, {4}, false, "on"},
        {{10}, {3}, false, "won"},
        {{6}, {INT_MIN}, false, "on"},
        {{10, 5}, {10, 5, true}, false, "on"},
        {{10, 6}, {10, 5, true}, false, "won"},
        {{10, 5}, {10, 6, true}, false, "counting"},
        {{10, 5}, {11, 0, true}, false, "counting"},
        {{10, 5}, {9, 50, true}, true, "won"},
        {{10, 5}, {10, 6, true}, true, "lost"},
        {{10, 5}, {10, 6}, true, "lost"},
        {{10, 5}, {10, 5}, true, "counting"},
    };
    for (const auto& match : kCases) {
        startMatch();
        // The plane dies before the standings are set and the run ends after that, so that its end
        // compares the values of the case.
        if (match.ownRunStops) explode();
        put("", match.own);
        put("rival", match.rival);
        match.ownRunStops ? awaitEndOfRun() : layer().live().monitorPvpIsEnd();
        EXPECT_EQ(state(), match.state) << "case " << &match - kCases;
    }
}

TEST_F(LiveStandingsTest, WhoIsBehindHas45SecondsToOvertake) {
    for (const bool playerChases : {true, false}) {
        for (const bool overtakes : {true, false}) {
            SCOPED_TRACE(std::to_string(playerChases) + std::to_string(overtakes));
            startMatch();
            const char* chaser = playerChases ? "" : "rival";
            put(chaser, {7});
            put(playerChases ? "rival" : "", {8, 0, true});
            playerChases ? layer().live().monitorPvpIsEnd() : losePlane();
            EXPECT_EQ(shown("tb30"), !playerChases);

            // 10.5 seconds leave 35 of the 45 on the display, 44.5 leave 1.
            frames((overtakes ? 10 : 44) * 60 + 30);
            EXPECT_EQ(text("tb29"), overtakes ? "35" : "1");
            EXPECT_EQ(state(), "counting");
            if (overtakes && playerChases) {
                player().setCurWave(9);
                frames(120);
                EXPECT_EQ(state(), "counting");
                // It counts from the moment in which the rival can read it.
                exchange()("", liveRoom().createJson().c_str());
            } else if (overtakes) {
                put("rival", {9});
            } else if (!playerChases) {
                // A chasing rival gets time beyond zero for his last record, so 6 more seconds and
                // an exchange pass before the win is checked.
                frames(360);
                exchange()("", liveRoom().createJson().c_str());
            }
            frames(120);
            // Won if the player overtakes or the rival fails to, which is when both flags are
            // equal.
            EXPECT_EQ(state(), playerChases == overtakes ? "won" : "lost");
            EXPECT_FALSE(shown("or79"));
        }
    }
}

// The overtaking at 44.5 seconds is still unconfirmed when the 45 are over. The decision has to
// wait for the answer that carries the own record, even if the plane is shot down right after
// overtaking.
TEST_F(LiveStandingsTest, AnOvertakingIsNotLostOnItsWayToTheRooms) {
    for (const bool isShotAtOnce : {true, false}) {
        startMatch();
        put("", {7});
        put("rival", {8, 0, true});
        layer().live().monitorPvpIsEnd();
        frames(44 * 60 + 30);
        player().setCurWave(9);
        if (isShotAtOnce) losePlane();
        frames(120);
        EXPECT_EQ(state(), "counting");
        exchange()("", liveRoom().createJson().c_str());
        frames(60);
        EXPECT_EQ(state(), "won");
    }
}

TEST_F(LiveStandingsTest, TheLastRecordOfARivalWhoOvertakesInTimeStillCounts) {
    for (const bool overtakes : {true, false}) {
        startMatch();
        put("", {8});
        layer().live().start();
        put("rival", {7});
        losePlane();
        const auto flyOn = [](int seconds, const char* record) {
            for (; seconds > 0; --seconds) {
                const auto answer = exchange();
                answer("rival", record);
                answer("", liveRoom().createJson().c_str());
                frames(60);
            }
        };
        flyOn(47, R"({"curWave": 7})");
        EXPECT_EQ(state(), "counting");
        EXPECT_EQ(text("tb29"), "0");
        // The display has reached 0, yet a record with wave 9 that arrives in the next 5 seconds
        // still beats the player's 8. Without it the player has won by then.
        flyOn(5, overtakes ? R"({"curWave": 9})" : R"({"curWave": 7})");
        EXPECT_EQ(state(), overtakes ? "lost" : "won");
    }
}

TEST_F(LiveStandingsTest, ACountdownThatRunsOutDuringTheLastExplosionDecidesAlone) {
    startMatch();
    put("", {7});
    put("rival", {8, 0, true});
    layer().live().monitorPvpIsEnd();
    hitPlane();
    ASSERT_TRUE(plane().hasDie());
    // The countdown is ended by hand after the plane's death. The explosion must not end the run
    // as well, which could decide the battle a second time.
    layer().live().countDownPvpEndTime(1);
    EXPECT_EQ(state(), "lost");

    frames(300);
    EXPECT_FALSE(layer().hasEnded());
    EXPECT_EQ(state(), "lost");
}

TEST_F(LiveStandingsTest, TheCloudsRecordsFillBothPanels) {
    startMatch();
    EXPECT_TRUE(shown("or88"));
    EXPECT_FALSE(shown("or2"));
    EXPECT_EQ(shown(98, 9), "111000000");
    player().setCurWave(3);
    const auto answer = exchange();
    EXPECT_EQ(player().curWaveSubCount, 1);

    answer("rival", R"({"id": "Mira", "curWave": 5, "curWaveUseTime": 12, "lifeCount": 1,
                        "planeID": 7})");
    answer("", liveRoom().createJson().c_str());
    EXPECT_EQ(text("tb32") + text("tb31"), "W:3T:1");
    EXPECT_EQ(text("tb36") + text("tb35") + text("tb34"), "MiraW:5T:12");
    EXPECT_EQ(shown(86, 2), "01");
    auto& picture = dynamic_cast<cc::UIAniBox&>(control("or85"));
    EXPECT_EQ(picture.getAniPlayer()->getInnerPlayer()->getActionID(), 7);
    EXPECT_EQ(state(), "on");

    answer("rival", R"({"curWave": 10})");
    EXPECT_EQ(state(), "lost");
}

TEST_F(LiveStandingsTest, TheOwnPlaneAndItsSpareLivesAreThereFromTheStart) {
    startEmpty(Sortie::live().with(3, 1));
    liveRoom().users.clear();
    put("", {0});  // as it comes from the lobby
    layer().live().start();
    EXPECT_EQ(shown(82, 2), "10");
    EXPECT_EQ(liveRoom().localUser.lifeCount, 1);
    EXPECT_EQ(liveRoom().localUser.planeID, 3);
}

TEST_F(LiveStandingsTest, TheWavesOfTheLastMatchDoNotWinTheNext) {
    startMatch();
    // What the room leaves behind when both are ready.
    put("", {0});
    // A stale 12 against the rival's 0 would be a lead of more than 7 waves and win at once,
    // unless start replaces it.
    liveRoom().localUser.curWave = 12;
    put("rival", {0});
    layer().live().start();

    const auto answer = exchange();
    answer("rival", R"({"curWave": 0})");
    EXPECT_EQ(state(), "on");
    answer("", liveRoom().createJson().c_str());
    EXPECT_EQ(state(), "on");
}

// Pauses do not nest, so a single resume at the bomb's end would set the whole battle going again.
TEST_F(LiveStandingsTest, ABombThatEndsAfterTheDecisionLeavesTheBattlePaused) {
    startMatch();
    const auto answer = exchange();
    plane().useBomb();
    answer("rival", R"({"curWave": 10})");
    answer("", liveRoom().createJson().c_str());
    ASSERT_EQ(state(), "lost");
    frames(120);
    EXPECT_TRUE(zok::battleClock().isPaused());
}

// A record with visit 50 that names 70 or 0 belongs to this match; one that names 60, or has visit
// 51, means that the rival has gone, and the player wins. He loses instead if a defeat is stored
// under his own visit, or if beatenVisits holds 70 as a whole number: "60,170," contains the
// digits but does not count.
TEST_F(LiveStandingsTest, ARecordOfAnotherMatchTellsThatTheRivalHasLeft) {
    constexpr struct {
        bool hadWon;
        const char *record, *state;
    } kCases[] = {
        {false, R"({"curWave": 8, "visit": 50, "rivalsVisit": 70})", "on"},
        {false, R"({"curWave": 8, "visit": 50, "rivalsVisit": 0})", "on"},  // he comes back
        {false, R"({"curWave": 8, "visit": 50, "rivalsVisit": 60})", "won"},
        {false, R"({"curWave": 8, "visit": 51, "rivalsVisit": 0})", "won"},
        {true, R"({"curWave": 8, "visit": 51, "rivalsVisit": 0})", "lost"},
        {false, R"({"curWave": 8, "visit": 51, "beatenVisits": "60,70,"})", "lost"},
        {false, R"({"curWave": 8, "visit": 51, "beatenVisits": "60,170,"})", "won"},
    };
    for (const auto& match : kCases) {
        startMatch();
        put("", {7});
        // One wave apart, so that the waves alone decide nothing.
        put("rival", {8});
        const auto answer = exchange();
        if (match.hadWon) answer(PVPManager::defeatKey("", 70).c_str(), "lost");
        answer("rival", match.record);
        EXPECT_EQ(state(), match.state) << match.record;
    }
}

TEST_F(LiveStandingsTest, OnlyWhoHasBeatenAPlayerTellsHim) {
    constexpr struct {
        Pilot rival;
        int opponentMode;
        bool tells;
    } kCases[] = {
        {{9, 0, true}, PVPManager::kLivePlayer, true},
        {{10, 5, true}, PVPManager::kLivePlayer, false},  // a draw
        {{9, 0, true}, PVPManager::kEasyRobot, false},
    };
    for (const auto& match : kCases) {
        startMatch();
        liveRoom().opponentMode = match.opponentMode;
        put("", {10, 5, true});
        put("rival", match.rival);
        // Cleared first, so that a callback found afterwards shows that the end has sent something
        // to the cloud. A draw also gives "won", but sends nothing.
        ChatSDK::_onSetCloudDataResult = nullptr;
        layer().live().pvpGameOver();
        EXPECT_EQ(state(), "won");
        EXPECT_EQ(bool(ChatSDK::_onSetCloudDataResult), match.tells) << &match - kCases;
    }
}

TEST_F(LiveStandingsTest, WhoHearsNothingForAMinuteHasLost) {
    for (const bool hears : {true, false}) {
        startMatch();
        layer().live().start();
        // Each refresh counts as a second, without a frame passing. The check comes before the
        // round, so after 60 silent rounds the match is still open, and the 61st loses it.
        for (int second = 1; second <= 61; ++second) {
            EXPECT_EQ(state(), "on") << second;
            const auto answer = exchange();
            if (hears) answer("rival", R"({"curWave": 1})");
        }
        EXPECT_EQ(state(), hears ? "on" : "lost");
    }
}

// The copied callback outlives the battle here; calling it must not bring the rival back into the
// emptied room.
TEST_F(LiveStandingsTest, AnAnswerAfterTheBattleIsDropped) {
    startMatch();
    const auto answer = exchange();
    leaveBattle();
    answer("rival", R"({"curWave": 10})");
    EXPECT_TRUE(liveRoom().users.empty());
}

TEST_F(LiveStandingsTest, ARobotBeatsAPlayerWhoGetsNowhere) {
    startEmpty(Sortie::live());
    EXPECT_TRUE(waitUntil([] { return layer().live().isOver(); }, 10 * 60 * 60));
    EXPECT_EQ(state(), "lost");
    EXPECT_NE(text("tb35"), "W:0");
}

}  // namespace
