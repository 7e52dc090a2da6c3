#include "cloud/DataServerManager.h"

#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "engine/service/Settings.h"
#include "fightServer/AppId.h"
#include "zokCore/component/UIManager.h"

namespace zok {

namespace {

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
    registerUser();
    registerUserCallback([this](bool ok) {
        if (!ok) return;
        KeyValueStore::get().setBool(registeredKey(), true);
        pullCloudData();
    });
}

void DataServerManager::logOut() {
    stage_ = Stage::LoggedOut;
    cloudCopy_.reset();
    ++session_;
}

void DataServerManager::registerUser() {
    if (userId_.empty()) return;
    client_.initConfig(kAppId, userId_, "zok", "", 4, engine::setting("cloudService"), false);
    stage_ = Stage::LoggedIn;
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
            if (ok && session == session_) compareWith(text);
        });
}

void DataServerManager::compareWith(const std::string& cloudText) {
    const StorageDataKit cloud = parseUserDefaultInfo(cloudText);
    if (isNothing(cloudText)) {
        cloudCopy_.reset();
    } else if (engine::parseJson(cloudText).isObject()) {
        cloudCopy_ = cloud;
    } else {
        return;  // it may be a record, which must not be overwritten unread
    }
    stage_ = Stage::Compared;

    const StorageDataKit local = getLocalUserInfo();
    if (cloud.gameEndCount <= local.gameEndCount) return syncLocalToCloud(nullptr);
    if (auto* choice = forms().popUpFormByNameTo<SaveChoice*>("cloud_xz", false)) {
        choice->refreshTime(local.time, cloud.time);
    }
}

// --- from one side to the other

void DataServerManager::syncLocalToCloud(Done done) {
    if (stage_ == Stage::LoggedOut) return;
    client_.postUserDefaultData(buildUserDefaultInfoJson(),
                                [done](bool ok, const std::string& message) {
                                    if (ok) engine::log("==========>>>>PostDataSuccess");
                                    if (done) done(ok, message);
                                });
}

void DataServerManager::syncAfterBattle() {
    if (stage_ == Stage::Compared) syncLocalToCloud(nullptr);
}

void DataServerManager::syncCloudToLocal() {
    if (!cloudCopy_) return;
    adoptProgress(*cloudCopy_);
    forms().callUIRefreshFunctionsWithName(kAdoptedRefresh, false);
}

}  // namespace zok
