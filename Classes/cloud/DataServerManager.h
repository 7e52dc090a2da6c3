#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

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

// The cloud save. After a social login it compares the player's progress with the account's copy:
// when that has more battles, or may be somebody else's, the player is asked which one to keep.
// Otherwise it is overwritten, and from then on after every battle. Its address is the setting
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

    // The id of the social account. Without one nothing is loaded or sent.
    void setUserId(const std::string& id);
    // Registers the user where that has not been done, then pulls and compares.
    void loadingServeData();
    // Nothing is sent until the next login.
    void logOut();

    void registerUser();
    // A user who is registered gets the pull at once, and `done` is not called.
    void registerUserCallback(std::function<void(bool ok)> done);
    void pullCloudData();

    // --- from one side to the other

    // As the player asks for it. It waits for the copy that is being read, and for the answer to
    // the question. Dropped, and `done` is not called, while nobody is logged in.
    void syncLocalToCloud(Done done);
    // The same unasked, so only over a copy that was compared since the login. What has failed at
    // the login is tried again.
    void syncAfterBattle();

    // Whether one of the two saves has to go. The menu asks when it is time.
    bool hasQuestion() const;
    // Opens "cloud_xz".
    void askWhichToKeep();
    // The two answers: nothing changes until the next battle, or the copy replaces the progress.
    void keepLocal();
    void syncCloudToLocal();

    // --- the record

    std::string buildUserDefaultInfoJson() const { return recordProgress().toJson(); }
    StorageDataKit parseUserDefaultInfo(const std::string& text) const {
        return StorageDataKit::parse(text);
    }
    StorageDataKit getLocalUserInfo() const { return recordProgress(); }

private:
    enum class Stage { LoggedOut, Comparing, Failed, Asking, Compared };

    std::string registeredKey() const { return "id_" + userId_ + "_registered"; }
    void compareWith(const std::string& cloudText);
    void failToCompare();
    void finishComparing();
    void push(Done done);
    void pushWhatWaits();

    cc::ServerFunction client_;
    std::string userId_ = "5d1c8e3f9b6a2d7c4e0f8a1b3c9d6e2f";
    std::optional<StorageDataKit> cloudCopy_;
    Stage stage_ = Stage::LoggedOut;
    std::weak_ptr<void> question_;  // the life of the form that asks
    std::vector<Done> waitingUploads_;
    int session_ = 0;  // counts logins and logouts; replies to an earlier one come too late
};

inline DataServerManager& cloudSave() {
    return DataServerManager::getInstance();
}

}  // namespace zok
