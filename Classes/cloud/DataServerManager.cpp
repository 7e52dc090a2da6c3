#include "cloud/DataServerManager.h"

#include <utility>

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
// When the copy was saved about which the player has answered; the next battle may replace it.
constexpr const char* kAnsweredKey = "cloudSaveAnswered";
// When the progress was recorded that was sent last. A copy of that moment is this device's own,
// even when the game has ended before the server's reply.
constexpr const char* kSentKey = "cloudSaveSent";

void setOwner(const std::string& account) {
    const KeyValueStore::Hold together;
    KeyValueStore::get().setString(kOwnerKey, account);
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
        if (!ok) return failToCompare();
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
            if (session == session_) ok ? compareWith(text) : failToCompare();
        });
}

void DataServerManager::compareWith(const std::string& cloudText) {
    const bool hasCopy = !isNothing(cloudText);
    // It may be a record all the same, which must not be overwritten unread.
    if (hasCopy && !engine::parseJson(cloudText).isObject()) return failToCompare();

    const Purpose purpose = std::exchange(purpose_, Purpose::Look);
    cloudCopy_.reset();
    if (hasCopy) {
        const StorageDataKit copy = parseUserDefaultInfo(cloudText);
        if (mustAskAbout(copy, purpose)) return raiseQuestion(copy);
    }
    stage_ = Stage::Compared;
    if (purpose != Purpose::Look) waitingUploads_.push_back(nullptr);
    pushWhatWaits();
}

bool DataServerManager::isOwner() const {
    return KeyValueStore::get().getString(kOwnerKey, userId_) == userId_;
}

bool DataServerManager::mustAskAbout(const StorageDataKit& copy, Purpose purpose) const {
    const KeyValueStore& store = KeyValueStore::get();
    const bool isAnswered = store.getInt(kAnsweredKey, -1) == copy.time;
    if (isAnswered && purpose != Purpose::Login) return false;
    // The battle that has just ended is not in any copy of this device.
    const int ownBattles = player().gameEndCount() - (purpose == Purpose::Battle);
    const bool isKnown = isOwner() || store.getInt(kSentKey, -1) == copy.time;
    return !isKnown || copy.gameEndCount > ownBattles;
}

void DataServerManager::raiseQuestion(const StorageDataKit& copy) {
    stage_ = Stage::Ahead;
    cloudCopy_ = copy;
    // So the copy stays ahead until there is an answer, however many battles this device adds.
    if (isOwner()) setOwner("");
}

void DataServerManager::failToCompare() {
    stage_ = Stage::Failed;
    purpose_ = Purpose::Look;
    pushWhatWaits();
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
    const KeyValueStore::Hold together;
    KeyValueStore::get().setInt(kAnsweredKey, cloudCopy_->time);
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
    KeyValueStore::get().setInt(kAnsweredKey, copy.time);
    setOwner(userId_);
    // At its end it is sent back, like a battle.
    adoptProgress(copy);
    forms().callUIRefreshFunctionsWithName(kAdoptedRefresh, false);
}

// --- uploads

void DataServerManager::syncLocalToCloud(Done done) {
    if (stage_ == Stage::LoggedOut) return;
    if (stage_ == Stage::Compared) return push(std::move(done));
    hasKept_ = false;
    waitingUploads_.push_back(std::move(done));
    if (stage_ == Stage::Failed) read(purpose_);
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
        record.toJson(), [this, done, session = session_](bool ok, const std::string& message) {
            if (ok) engine::log("==========>>>>PostDataSuccess");
            // Until then the copy may be another device's. A later reading knows better.
            if (ok && session == session_) setOwner(userId_);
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
