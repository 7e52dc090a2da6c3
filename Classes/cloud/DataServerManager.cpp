#include "cloud/DataServerManager.h"

#include <cstdlib>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "engine/service/Settings.h"
#include "fightServer/AppId.h"
#include "fightServer/FBRole.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// The account whose save this progress continues. Empty while that is none: its copy has gone on
// without this device, or nothing was ever sent. Absent where accounts were registered before this
// was noted, and all of them are known.
constexpr const char* kOwnerKey = "cloudSaveOwner";
// When the copy was saved that may be replaced: the owner's, or one that the player has declined.
constexpr const char* kKnownKey = "cloudSaveKnown";
// When the progress was recorded that was sent last. A copy of that moment is this device's own,
// even when the game has ended before the server's reply.
constexpr const char* kSentKey = "cloudSaveSent";
constexpr int kNone = -1;

void note(const std::string& owner, int knownCopy) {
    const KeyValueStore::Hold together;
    KeyValueStore::get().setString(kOwnerKey, owner);
    KeyValueStore::get().setInt(kKnownKey, knownCopy);
}

// The ways in which the server says that it has no record.
bool isNothing(const std::string& text) {
    return text.empty() || text == "null" || text == "\"\"" || text == "[]" || text == "{}";
}

}  // namespace

DataServerManager& DataServerManager::getInstance() {
    if (!_instance) _instance = new DataServerManager;
    return *_instance;
}

// --- a login

void DataServerManager::followLogin() {
    // A question is about the account for which it was raised.
    if (!isAsking()) setUserId(ZokSDK::isLogin() ? FBRole(ZokSDK::me().c_str()).id : "");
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
    stage_ = Stage::LoggedOut;
    purpose_ = Purpose::Look;
    hasKept_ = false;
    cloudCopy_.reset();
    waitingUploads_.clear();
    ++session_;
}

// --- the copy is read

void DataServerManager::read(Purpose purpose) {
    if (userId_.empty() || isAsking()) return;
    if (stage_ == Stage::LoggedOut) registerUser();
    stage_ = Stage::Reading;
    purpose_ = purpose;
    ++session_;
    registerUserCallback([this](bool ok) {
        if (!ok) return failToRead();
        KeyValueStore& store = KeyValueStore::get();
        store.setBool(registeredKey(), true);
        store.setString(kOwnerKey, store.getString(kOwnerKey, ""));
        pullCloudData();
    });
}

void DataServerManager::registerUser() {
    if (userId_.empty()) return;
    client_.initConfig(kAppId, userId_, "zok", "", 4, engine::setting("cloudService"), false);
}

void DataServerManager::registerUserCallback(std::function<void(bool)> done) {
    if (KeyValueStore::get().getBool(registeredKey(), false)) return pullCloudData();
    client_.registerUserInfo([this, session = session_, done](bool ok, const std::string&) {
        if (session == session_ && done) done(ok);
    });
}

void DataServerManager::pullCloudData() {
    if (stage_ == Stage::LoggedOut) return;
    client_.pullUserDefaultData(
        [this, session = session_](bool ok, const std::string&, const std::string& text) {
            if (session == session_) ok ? compareWith(text) : failToRead();
        });
}

void DataServerManager::failToRead() {
    stage_ = Stage::Failed;
    purpose_ = Purpose::Look;
    for (const Done& done : std::exchange(waitingUploads_, {})) {
        if (done) done(false, "the copy cannot be read");
    }
}

void DataServerManager::compareWith(const std::string& cloudText) {
    const Purpose purpose = std::exchange(purpose_, Purpose::Look);
    const bool hasCopy = !isNothing(cloudText);
    readAt_ = engine::Clock::seconds();
    if (hasCopy && !engine::parseJson(cloudText).isObject()) {
        // It may be a record all the same, which only the player himself replaces.
        stage_ = Stage::Failed;
        return pushWhatWaits();
    }

    cloudCopy_.reset();
    if (hasCopy) {
        const StorageDataKit copy = parseUserDefaultInfo(cloudText);
        if (mustAskAbout(copy, purpose)) return raiseQuestion(copy);
        if (isOwner() || isOwnProgress(copy)) note(userId_, copy.time);
    }
    stage_ = Stage::Compared;
    if (purpose != Purpose::Look) waitingUploads_.push_back(nullptr);
    pushWhatWaits();
}

bool DataServerManager::isOwner() const {
    return KeyValueStore::get().getString(kOwnerKey, userId_) == userId_;
}

// Sent from here, or by a device that has only taken it over.
bool DataServerManager::isOwnProgress(const StorageDataKit& copy) const {
    if (KeyValueStore::get().getInt(kSentKey, kNone) == copy.time) return true;
    StorageDataKit own = getLocalUserInfo();
    own.time = copy.time;
    return own.toJson() == copy.toJson();
}

bool DataServerManager::mustAskAbout(const StorageDataKit& copy, Purpose purpose) const {
    const KeyValueStore& store = KeyValueStore::get();
    const int known = store.getInt(kKnownKey, kNone);
    if (copy.time == known && !isOwner()) return purpose == Purpose::Login;  // it was declined
    // Before the moments were noted, only the battles told.
    const bool isNoted = known != kNone || store.getInt(kSentKey, kNone) != kNone;
    const bool isOwn = isOwnProgress(copy) || (isOwner() && (copy.time == known || !isNoted));
    return !isOwn || copy.gameEndCount > player().gameEndCount();
}

void DataServerManager::raiseQuestion(const StorageDataKit& copy) {
    stage_ = Stage::Ahead;
    cloudCopy_ = copy;
    // So the copy stays ahead until there is an answer, however many battles this device adds.
    const KeyValueStore::Hold together;
    note("", kNone);
    KeyValueStore::get().setInt(kSentKey, kNone);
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
    note("", cloudCopy_->time);
    stage_ = Stage::Compared;
    hasKept_ = true;
    pushWhatWaits();
}

void DataServerManager::syncCloudToLocal() {
    if (!cloudCopy_) return;
    question_.reset();
    // The progress and whose it is are one write.
    const KeyValueStore::Hold together;
    const StorageDataKit copy = *std::exchange(cloudCopy_, {});
    note(userId_, copy.time);
    // At its end it is sent back, like a battle.
    adoptProgress(copy);
    forms().callUIRefreshFunctionsWithName(kAdoptedRefresh, false);
}

// --- uploads

void DataServerManager::syncLocalToCloud(Done done) {
    constexpr int kFreshSeconds = 60;  // later another device may have gone on
    if (stage_ == Stage::LoggedOut) return;
    const bool isFresh = std::abs(engine::Clock::seconds() - readAt_) < kFreshSeconds;
    if (stage_ == Stage::Compared && isFresh) return push(std::move(done));
    hasKept_ = false;
    waitingUploads_.push_back(std::move(done));
    if (stage_ == Stage::Compared || stage_ == Stage::Failed) read(purpose_);
}

void DataServerManager::syncAfterBattle() {
    followLogin();
    read(Purpose::Battle);
}

void DataServerManager::look() {
    followLogin();
    read(purpose_);  // what is under way begins again, and nothing that waits for it is lost
}

void DataServerManager::lookOnce() {
    if (stage_ == Stage::LoggedOut || stage_ == Stage::Failed) look();
}

void DataServerManager::push(Done done) {
    const StorageDataKit record = getLocalUserInfo();
    {
        const KeyValueStore::Hold together;
        KeyValueStore::get().setInt(kSentKey, record.time);
    }
    client_.postUserDefaultData(
        record.toJson(),
        [this, done, time = record.time, session = session_](bool ok, const std::string& message) {
            if (ok) engine::log("==========>>>>PostDataSuccess");
            // Until then the copy may be another device's. A later reading knows better.
            if (ok && session == session_) note(userId_, time);
            if (done) done(ok, message);
        });
}

void DataServerManager::pushWhatWaits() {
    if (waitingUploads_.empty()) return;
    push([waiting = std::exchange(waitingUploads_, {})](bool ok, const std::string& message) {
        for (const Done& done : waiting) {
            if (done) done(ok, message);
        }
    });
}

}  // namespace zok
