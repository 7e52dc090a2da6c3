#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "fightServer/PvpUserInfo.h"
#include "player/record/Saved.h"
#include "zokCore/component/SingletonT.h"

// The live room in which two players race each other: who is in it, how they are doing, and what is
// at stake. The room's forms and the battle read and write its fields. Reached through
// `liveRoom()`; main thread only. Nothing is saved but the last victories, for beaten rivals who
// were away.
//
// Two players watch each other through the host's cloud data, where each publishes a record under
// the own client id. When nobody comes, a robot stands in.
class PVPManager : zok::SavedRecord {
public:
    enum PvpKind { kRankedMatch, kLiveMatch };
    enum OpponentMode { kLivePlayer = -1, kEasyRobot, kHardRobot };
    enum EntryKind { kByStake, kOwnRoom, kByChallenge, kByRoomId, kNotEntered };

    // Milliseconds for which a published record is kept.
    static constexpr int kRecordLifetime = 86400000;
    // After so many seconds without an answer, what must be stored is sent again.
    static constexpr int kSecondsPerTry = 4;
    // So often the word of a defeat is sent. A service may refuse it for ever.
    static constexpr int kTriesToTell = 150;

    std::vector<std::string> userIds;  // in the order in which they came
    std::map<std::string, PvpUserInfo> users;
    PvpUserInfo localUser;  // a copy of the player's
    int pvpKind = kRankedMatch;
    std::string roomId;
    int opponentMode = kLivePlayer;
    int entryKind = kNotEntered;
    int stakeIsCoin = 1;  // or else jewels
    int stakeCost = 0;
    bool isGuest = false;  // the room is a friend's or a challenger's, and its stake is his to name

    // The number of the player's stay in a room, and of that of the rival whom he has met there.
    // Together they name the match. 0: none.
    int64_t visit = 0;
    int64_t rivalsVisit = 0;

    // Once, after the player's data. Goes on telling of the last victory.
    void load();
    // Empties the room for the next match; the stake stays. Answers to earlier questions are lost.
    void resetPvpData();

    // --- against a player

    // Draws the number of a stay.
    void beginVisit();
    // The player's record as it is now.
    std::string createJson() const;
    // Lets the other one read it; `onDone` as below.
    void publishOwnRecord(const std::function<void()>& onDone);
    // Tells the rival that he has lost. He may be away, so each later record names his visit, and a
    // word stands there for him who never meets the player again.
    void tellDefeat(const std::string& rivalsClient);
    // Where a client reads the word that he has lost the match of that visit.
    static std::string defeatKey(const std::string& client, int64_t visit) {
        return client + "_lost_" + std::to_string(visit);
    }
    std::string ownDefeatKey() const;
    // Whether what stands under that key tells the player that he has lost the match of this visit:
    // the word itself, or the record of the rival who has won.
    bool tellsOfDefeat(const std::string& key, const PvpUserInfo& user) const;
    // Takes the record back, if live rooms are open at all: when the room closes, and whenever the
    // game goes out of sight. Who still waits then publishes it again at "BACK_IN_SIGHT".
    void clearPvpDataAndLeaveRoom();
    // Whatever the other side has sent; what is missing or wrong is empty, 0 or false.
    PvpUserInfo parseJson(const char* text) const;

    using DataHandler = std::function<void(const char* key, const char* value)>;
    // The functions hear of successes only, and only until the next call about the same key.
    void setCloudData(const char* key, const char* value, const std::function<void()>& onDone,
                      int lifetime);
    // Hears only what players write: a record, or the word of a defeat.
    void getCloudData(const char* key, const DataHandler& onData);

    // --- against a robot

    // Adds the player and a robot of about the same power.
    void creatPvpUserInfoMapInLocal();
    // One second of the battle, for both.
    void refreshPvpUserInfoMapInLocal();

    // The robot's steps. A chance of n comes up n + 1 times in 101.
    static constexpr int kHardPlanes = 1;
    static constexpr int kEasyPlanes = 2;
    // Moves on after the wait and up to 10 s more; the short wait holds up to the wave limit.
    static void robotWave(PvpUserInfo& robot, int waveLimit, int shortWait, int longWait,
                          int changeChance, int pool);
    static void robotPlaneId(PvpUserInfo& robot, int changeChance, int pool);
    // May lose a life every `period` seconds of a wave.
    static void robotHp(PvpUserInfo& robot, int period, int lossChance);
    // Catches up a wave when it has no lead.
    static void robotTail(PvpUserInfo& robot, int lead);

private:
    bool isWrittenByPlayer(const std::string& key, const char* text) const;
    void repeatDefeat();
    void storeDefeat();
    void forgetDefeat();

    // Who waits for an answer, by its key.
    std::map<std::string, std::function<void()>> onStored_;
    std::map<std::string, DataHandler> onData_;

    zok::Saved<std::string> beatenVisits_{this, "livebeaten"};
    zok::Saved<std::string> untoldDefeat_{this, "livedefeat"};  // its key
};

inline PVPManager& liveRoom() {
    return the<PVPManager>();
}
