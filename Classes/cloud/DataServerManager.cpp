#include "cloud/DataServerManager.h"

#include <cstdlib>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/service/KeyValueStore.h"
#include "engine/service/Settings.h"
#include "fightServer/AppId.h"
#include "fightServer/FBRole.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/server/ServerReply.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// The account whose save this progress continues. Empty while that is none: its copy has gone on
// without this device, or nothing was ever sent. Absent where accounts were registered before this
// was noted, and all of them are known.
constexpr const char* kOwnerKey = "cloudSaveOwner";

// A record that the cloud may hold. It is recognised by its time, or by its content: a device
// that only takes it over sends it back with a new time.
struct KnownRecord {
    static constexpr int kNone = -1;

    const char* timeKey;
    const char* contentKey;

    void remember(const StorageDataKit& record) const {
        store(record.time, record.getFingerprint());
    }
    void forget() const { store(kNone, ""); }
    void store(int time, const std::string& content) const {
        const KeyValueStore::Hold together;
        KeyValueStore::get().setInt(timeKey, time);
        KeyValueStore::get().setString(contentKey, content);
    }

    bool exists() const { return getTime() != kNone; }
    bool is(const StorageDataKit& copy) const {
        const std::string content = KeyValueStore::get().getString(contentKey, "");
        const bool isOfThatTime = copy.time != 0 && copy.time == getTime();
        return exists() && (isOfThatTime || content == copy.getFingerprint());
    }
    int getTime() const { return KeyValueStore::get().getInt(timeKey, kNone); }
};

// The copy that may be replaced: the owner's, or one that the player has declined.
constexpr KnownRecord kKnown{"cloudSaveKnown", "cloudSaveKnownContent"};
// What was sent last. It is this device's own, even when the game has ended before the reply.
constexpr KnownRecord kSent{"cloudSaveSent", "cloudSaveSentContent"};

void note(const std::string& owner, const StorageDataKit& copy) {
    const KeyValueStore::Hold together;
    KeyValueStore::get().setString(kOwnerKey, owner);
    kKnown.remember(copy);
}

// Empty while nobody is logged in there.
std::string accountAtHost() {
    return ZokSDK::isLogin() ? FBRole(ZokSDK::me().c_str()).id : "";
}

}  // namespace

DataServerManager& DataServerManager::getInstance() {
    if (!_instance) _instance = new DataServerManager;
    return *_instance;
}

// --- a login

void DataServerManager::followLogin() {
    // A question is about the account for which it was raised.
    if (!isAsking()) setUserId(accountAtHost());
}

void DataServerManager::setUserId(const std::string& id) {
    if (id != userId_) logOut();
    userId_ = id;
}

void DataServerManager::loadingServeData() {
    hasKept_ = false;
    read(Purpose::Login);
}

void DataServerManager::logOut() {
    userId_.clear();
    stage_ = Stage::LoggedOut;
    purpose_ = Purpose::Look;
    hasKept_ = false;
    cloudCopy_.reset();
    ++session_;
    failUploads("nobody is logged in");
}

// --- the copy is read

void DataServerManager::read(Purpose purpose) {
    if (userId_.empty() || isAsking()) return;
    if (stage_ == Stage::LoggedOut) registerUser();
    stage_ = Stage::Reading;
    purpose_ = purpose;
    ++session_;
    // Whether the service knows him, the reading tells. But if it has not heard of him, it may say
    // that a player who has a copy has none.
    registerUserCallback([this](bool isAnswered) { isAnswered ? pullCloudData() : failToRead(); });
}

void DataServerManager::registerUser() {
    if (userId_.empty()) return;
    client_.initConfig(kAppId, userId_, "zok", "", 4, engine::setting("cloudService"), false);
}

bool DataServerManager::isRegistered() const {
    return KeyValueStore::get().getBool(registeredKey(), false);
}

void DataServerManager::registerUserCallback(std::function<void(bool)> done) {
    const bool wasRefused = KeyValueStore::get().getBool(refusedKey(), false);
    if (isRegistered() && !wasRefused) return pullCloudData();
    client_.askToRegister([this, session = session_, done](const cc::ServerReply& reply) {
        if (session == session_ && done) done(reply.arrived);
    });
}

void DataServerManager::noteRegistration() {
    KeyValueStore& store = KeyValueStore::get();
    store.remove(refusedKey());
    if (isRegistered()) return;
    store.setBool(registeredKey(), true);
    // It is no longer absent: a new account is not the owner before its copy has been compared.
    store.setString(kOwnerKey, store.getString(kOwnerKey, ""));
}

void DataServerManager::pullCloudData() {
    if (stage_ == Stage::LoggedOut) return;
    // When a reply lacks an "error", the client drops the callback unheard, and this with it.
    const std::shared_ptr<void> untold(nullptr, [this, session = session_](void*) {
        engine::postToMainThread([this, session] {
            if (session == session_ && stage_ == Stage::Reading) failToRead();
        });
    });
    client_.pullUserDefaultData(
        [this, session = session_, untold](bool ok, const std::string&, const std::string& text) {
            if (session == session_) compareWith(CloudReply::judge(ok, text));
        });
}

void DataServerManager::tryAgainLater() {
    stage_ = Stage::Failed;
    // The service may have forgotten him.
    KeyValueStore::get().setBool(refusedKey(), true);
}

void DataServerManager::failToRead() {
    tryAgainLater();
    failUploads("the copy cannot be read");
}

void DataServerManager::compareWith(const CloudReply& reply) {
    if (reply.kind == CloudReply::kRefused) return failToRead();
    noteRegistration();
    const Purpose purpose = std::exchange(purpose_, Purpose::Look);
    knownAt_ = engine::Clock::seconds();
    if (reply.kind == CloudReply::kNoRecord) {
        // It may be a record all the same, which only the player himself replaces.
        engine::log("The cloud save cannot be understood, and stays");
        stage_ = Stage::Failed;
        return pushWhatWaits();
    }

    cloudCopy_.reset();
    if (reply.kind == CloudReply::kRecord) {
        if (mustAskAbout(reply.record, purpose)) return raiseQuestion(reply.record);
        if (continues(reply.record)) note(userId_, reply.record);
    }
    stage_ = Stage::Compared;
    if (purpose != Purpose::Look) waitingUploads_.push_back(nullptr);  // nobody asks how it went
    pushWhatWaits();
}

bool DataServerManager::isOwner() const {
    return KeyValueStore::get().getString(kOwnerKey, userId_) == userId_;
}

bool DataServerManager::continues(const StorageDataKit& copy) const {
    if (kSent.is(copy) || getLocalUserInfo().getFingerprint() == copy.getFingerprint()) return true;
    // Before the records were noted, only the battles told.
    const bool areNoted = kKnown.exists() || kSent.exists();
    return isOwner() && (kKnown.is(copy) || !areNoted);
}

bool DataServerManager::mustAskAbout(const StorageDataKit& copy, Purpose purpose) const {
    if (continues(copy)) return copy.gameEndCount > player().gameEndCount();
    const bool wasDeclined = kKnown.is(copy);
    return !wasDeclined || purpose == Purpose::Login;
}

void DataServerManager::raiseQuestion(const StorageDataKit& copy) {
    engine::log("The cloud save has gone on without this device: %d battles, here %d",
                copy.gameEndCount, player().gameEndCount());
    stage_ = Stage::Ahead;
    cloudCopy_ = copy;
    // So the copy stays ahead until there is an answer, however many battles this device adds.
    const KeyValueStore::Hold together;
    KeyValueStore::get().setString(kOwnerKey, "");
    kKnown.forget();
    kSent.forget();
}

// --- the question

bool DataServerManager::hasQuestion() const {
    // A form that has been closed answers only as it leaves.
    return stage_ == Stage::Ahead && !hasKept_ && !isAsking();
}

void DataServerManager::askWhichToKeep() {
    if (!hasQuestion()) return;
    auto* choice = forms().popUpFormByNameTo<SaveChoice*>("cloud_xz", false);
    if (!choice) return;
    question_ = forms().getTopPopUpForm()->getLifeToken();
    choice->refreshTime(getLocalUserInfo().time, cloudCopy_->time);
}

void DataServerManager::keepLocal() {
    if (stage_ != Stage::Ahead || !isAsking()) return;
    question_.reset();
    note("", *cloudCopy_);
    stage_ = Stage::Compared;
    hasKept_ = waitingUploads_.empty();
    if (!hasKept_) upload();
}

void DataServerManager::syncCloudToLocal() {
    if (!cloudCopy_) return;
    question_.reset();
    // The progress and whose it is are one write.
    const KeyValueStore::Hold together;
    const StorageDataKit copy = *std::exchange(cloudCopy_, {});
    note(userId_, copy);
    // At its end it is sent back, like a battle.
    adoptProgress(copy);
    forms().callUIRefreshFunctionsWithName(kAdoptedRefresh, false);
}

// --- uploads

void DataServerManager::syncLocalToCloud(Done done) {
    // The host may have got the account's profile only after the login, or know another by now.
    if (!accountAtHost().empty()) followLogin();
    if (userId_.empty()) {
        if (done) done(false, "nobody is logged in");
        return;
    }
    hasKept_ = false;
    waitingUploads_.push_back(std::move(done));
    if (stage_ == Stage::LoggedOut) return read(Purpose::Login);
    if (stage_ == Stage::Compared || stage_ == Stage::Failed) upload();
}

void DataServerManager::syncAfterBattle() {
    followLogin();
    read(Purpose::Battle);
}

void DataServerManager::look() {
    if (stage_ == Stage::LoggedOut) return;
    hasKept_ = false;
    followLogin();
    read(purpose_);
}

void DataServerManager::lookOnce() {
    if (stage_ != Stage::LoggedOut && stage_ != Stage::Failed) return;
    followLogin();
    read(purpose_);
}

void DataServerManager::upload() {
    constexpr int kFreshSeconds = 60;  // later another device may have gone on
    const bool isFresh = std::abs(engine::Clock::seconds() - knownAt_) < kFreshSeconds;
    if (stage_ != Stage::Compared || !isFresh) return read(purpose_);
    pushWhatWaits();
}

void DataServerManager::failUploads(const char* reason) {
    for (const Done& done : std::exchange(waitingUploads_, {})) {
        if (done) done(false, reason);
    }
}

void DataServerManager::pushWhatWaits() {
    if (waitingUploads_.empty()) return;
    const StorageDataKit record = getLocalUserInfo();
    kSent.remember(record);
    // Until the reply the cloud may hold either record, or another device's.
    knownAt_ = 0;
    auto hear = [this, record, session = session_, waiting = std::exchange(waitingUploads_, {})](
                    bool ok, const std::string& message) {
        if (ok) engine::log("==========>>>>PostDataSuccess");
        // A later reading knows better.
        if (session == session_) hearOfUpload(ok, record);
        for (const Done& done : waiting) {
            if (done) done(ok, message);
        }
    };
    client_.postUserDefaultData(record.toJson(), std::move(hear));
}

void DataServerManager::hearOfUpload(bool ok, const StorageDataKit& record) {
    if (!ok) {
        purpose_ = Purpose::Battle;
        return tryAgainLater();
    }
    note(userId_, record);
    knownAt_ = engine::Clock::seconds();
}

}  // namespace zok
