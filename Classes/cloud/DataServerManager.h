#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "cloud/CloudReply.h"
#include "cloud/LocalProgress.h"
#include "zokCore/component/server/ServerFunction.h"

namespace zok {

// What the cloud save needs of the form "cloud_xz", in which the player chooses between two saves.
class SaveChoice {
public:
    // When each was saved, in seconds since 1970.
    virtual void refreshTime(int localTime, int cloudTime) = 0;

protected:
    ~SaveChoice() = default;
};

// The cloud save: the account's copy of the player's progress. Before a battle's end or a login
// sends the progress, the copy is read. When it has gone on without this device, or may be somebody
// else's, it stays, and the player is asked which one to keep. Its address is the setting
// "cloudService". Main thread only.
class DataServerManager {
public:
    using Done = std::function<void(bool ok, const std::string& message)>;

    // Called at once when the copy has been taken: who counts on from the old values must stop.
    static constexpr const char* kAdoptedRefresh = "cloudRecordAdopted";

    // Made at its first use, and never deleted: requests that are under way point at it.
    inline static DataServerManager* _instance = nullptr;
    static DataServerManager& getInstance();
    ~DataServerManager() { _instance = nullptr; }

    // --- a login

    // Takes the account from the host, who keeps it from run to run, and knows when the login has
    // been ended elsewhere.
    void followLogin();
    // The id of the social account. Without one nothing is loaded or sent.
    void setUserId(const std::string& id);
    // After a login: sends the progress, or asks, also about a copy that was declined before.
    void loadingServeData();
    // Nothing is sent until the next login.
    void logOut();

    void registerUser();
    // A user who is registered gets the pull at once, and `done` is not called; but not behind a
    // failure. It hears whether the service has answered: a refusal may only say that he is known.
    void registerUserCallback(std::function<void(bool isAnswered)> done);
    void pullCloudData();

    // --- from one side to the other

    // As the player asks for it. The copy is read before, unless that has just been done; if there
    // is a question about it, the upload waits for the answer. Fails when the copy cannot be
    // reached, or nobody is logged in.
    void syncLocalToCloud(Done done);
    // The same unasked.
    void syncAfterBattle();

    // For the menu, which opens often: reads the copy once in a run, and may ask.
    void lookOnce();
    // The same again when the game has come back, as another device may have gone on. Before the
    // menu it does nothing: the player may not be loaded yet, and the host takes the game's first
    // question for the sign that it can hear of payments.
    void look();

    // Whether one of the two saves has to go. The menu asks when it is time.
    bool hasQuestion() const;
    // Opens "cloud_xz".
    void askWhichToKeep();
    // The two answers to it: the next battle replaces the copy, or the copy the progress.
    void keepLocal();
    void syncCloudToLocal();

    // --- the record

    std::string buildUserDefaultInfoJson() const { return recordProgress().toJson(); }
    StorageDataKit parseUserDefaultInfo(const std::string& text) const {
        return StorageDataKit::parse(text);
    }
    StorageDataKit getLocalUserInfo() const { return recordProgress(); }

private:
    // What is known of the copy.
    enum class Stage {
        LoggedOut,
        Reading,
        Failed,    // it did not come or arrive, or is no record
        Ahead,     // it stays until the player has answered
        Compared,  // it may be replaced
    };
    // What it is read for. After a look only those uploads follow that wait already.
    enum class Purpose { Look, Battle, Login };

    std::string registeredKey() const { return "id_" + userId_ + "_registered"; }
    std::string refusedKey() const { return "id_" + userId_ + "_refused"; }
    bool isRegistered() const;
    void noteRegistration();
    bool isAsking() const { return !question_.expired(); }
    void read(Purpose purpose);
    void tryAgainLater();
    void failToRead();
    void compareWith(const CloudReply& reply);
    bool isOwner() const;
    // Whether the progress has come from that copy, or the copy from this progress.
    bool continues(const StorageDataKit& copy) const;
    bool mustAskAbout(const StorageDataKit& copy, Purpose purpose) const;
    void raiseQuestion(const StorageDataKit& copy);
    // What waits, behind a new reading if the last is too old.
    void upload();
    void failUploads(const char* reason);
    void pushWhatWaits();
    void hearOfUpload(bool ok, const StorageDataKit& record);

    cc::ServerFunction client_;
    std::string userId_;                       // empty while nobody is logged in
    std::optional<StorageDataKit> cloudCopy_;  // that is ahead
    int64_t knownAt_ = 0;  // when it was certain what the cloud holds, in seconds since 1970
    Stage stage_ = Stage::LoggedOut;
    // Of what is being read, or has failed: a battle is saved as soon as that is possible.
    Purpose purpose_ = Purpose::Look;
    std::weak_ptr<void> question_;  // the life of the form that asks
    // Who has kept his progress is not asked after the next battles, only when he comes back to the
    // game or for the cloud save.
    bool hasKept_ = false;
    std::vector<Done> waitingUploads_;
    int session_ = 0;  // replies to an earlier one come too late
};

inline DataServerManager& cloudSave() {
    return DataServerManager::getInstance();
}

}  // namespace zok
