#include "cloud/DataServerManager.h"

#include <utility>

#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "engine/service/Settings.h"
#include "fightServer/AppId.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"

namespace zok {

namespace {

// The account whose save this progress has last become or replaced. Empty while that is none;
// absent where accounts were registered before this was noted, and all of them are known.
constexpr const char* kOwnerKey = "cloudSaveOwner";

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

void DataServerManager::setUserId(const std::string& id) {
    if (id != userId_) logOut();
    userId_ = id;
}

void DataServerManager::loadingServeData() {
    if (userId_.empty()) return;
    ++session_;
    registerUser();
    registerUserCallback([this](bool ok) {
        if (!ok) return failToCompare();
        KeyValueStore& store = KeyValueStore::get();
        store.setBool(registeredKey(), true);
        store.setString(kOwnerKey, store.getString(kOwnerKey, ""));
        pullCloudData();
    });
}

void DataServerManager::logOut() {
    stage_ = Stage::LoggedOut;
    cloudCopy_.reset();
    waitingUploads_.clear();
    ++session_;
}

void DataServerManager::registerUser() {
    if (userId_.empty()) return;
    client_.initConfig(kAppId, userId_, "zok", "", 4, engine::setting("cloudService"), false);
    stage_ = Stage::Comparing;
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

    cloudCopy_.reset();
    if (hasCopy) cloudCopy_ = parseUserDefaultInfo(cloudText);
    const bool isOwner = KeyValueStore::get().getString(kOwnerKey, userId_) == userId_;
    if (hasCopy && (!isOwner || cloudCopy_->gameEndCount > player().gameEndCount())) {
        stage_ = Stage::Asking;
        return;
    }
    waitingUploads_.push_back(nullptr);
    finishComparing();
}

void DataServerManager::failToCompare() {
    stage_ = Stage::Failed;
    pushWhatWaits();
}

void DataServerManager::finishComparing() {
    stage_ = Stage::Compared;
    KeyValueStore::get().setString(kOwnerKey, userId_);
    KeyValueStore::get().flush();
    pushWhatWaits();
}

// --- the question

bool DataServerManager::hasQuestion() const {
    // A form that has been closed answers only as it leaves.
    return stage_ == Stage::Asking && question_.expired();
}

void DataServerManager::askWhichToKeep() {
    if (!hasQuestion()) return;
    auto* choice = forms().popUpFormByNameTo<SaveChoice*>("cloud_xz", false);
    if (!choice) return;
    question_ = forms().getTopPopUpForm()->getLifeToken();
    choice->refreshTime(getLocalUserInfo().time, cloudCopy_->time);
}

void DataServerManager::keepLocal() {
    if (stage_ == Stage::Asking) finishComparing();
}

void DataServerManager::syncCloudToLocal() {
    if (!cloudCopy_) return;
    // The progress and whose it is are one write.
    const KeyValueStore::Hold together;
    // The adopted progress is sent back at its end.
    stage_ = Stage::Compared;
    adoptProgress(*cloudCopy_);
    finishComparing();
    forms().callUIRefreshFunctionsWithName(kAdoptedRefresh, false);
}

// --- uploads

void DataServerManager::syncLocalToCloud(Done done) {
    if (stage_ == Stage::LoggedOut) return;
    const bool mustWait = stage_ == Stage::Comparing || stage_ == Stage::Asking;
    mustWait ? waitingUploads_.push_back(std::move(done)) : push(std::move(done));
}

void DataServerManager::syncAfterBattle() {
    if (stage_ == Stage::Compared) push(nullptr);
    // Some replies are never passed on, so one that is still to come may have failed, too.
    if (stage_ == Stage::Failed || stage_ == Stage::Comparing) loadingServeData();
}

void DataServerManager::push(Done done) {
    client_.postUserDefaultData(buildUserDefaultInfoJson(),
                                [done](bool ok, const std::string& message) {
                                    if (ok) engine::log("==========>>>>PostDataSuccess");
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
