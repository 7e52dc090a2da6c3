/*
 * Turns the end of a level into a JSON record and posts it as a form to the statistics service.
 * Both outcomes pass through `report`, which fills the shared `levelInfo`, and the upload goes out
 * once the host has told the app, the user and the version.
 */
#include "platform/DcUtil.h"

#include "core/EngineNames.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "engine/service/Settings.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

constexpr int kLost = 0;
constexpr int kWon = 1;

// The host's mark for an unknown value is turned back into an empty string, so the next upload
// asks again; a real value is kept.
void askHostOnce(std::string& value, int configNumber) {
    if (value.empty()) value = ZokSDK::getConfig(configNumber);
    if (value == ZokSDK::kNoConfig) value.clear();
}

}  // namespace

void DcUtil::failLevel(int levelId, int seconds) {
    report(levelId, kLost, seconds);
}

void DcUtil::finishLevel(int levelId, int seconds) {
    report(levelId, kWon, seconds);
}

// The start time and the retry counts are read as they stand in `levelInfo`, so they must be set
// before. A start of 10 and an end of 95 give a duration of 85.
void DcUtil::report(int levelId, int levelState, int seconds) {
    levelInfo.levelId = levelId;
    levelInfo.levelState = levelState;
    levelInfo.endTime = seconds;
    const Value level = Value::Object{
        {"levelId", levelInfo.levelId},
        {"levelState", levelInfo.levelState},
        {"durTime", levelInfo.endTime - levelInfo.startTime},
        {"videoRetry", levelInfo.videoRetry},
        {"costRetry", levelInfo.costRetry},
        {"payRetry", levelInfo.payRetry},
    };
    // The service gets a list, here with one level in it.
    uploadLevelInfo('[' + engine::toJson(level) + ']');
}

void DcUtil::uploadLevelInfo(const std::string& levelText) {
    askHostOnce(appid, 1);
    askHostOnce(uid, 11);
    askHostOnce(version, 9);
    if (appid.empty() || uid.empty() || version.empty()) return;
    send(dotUrl() + "LevelCountUseLevelInfo",
         '&' + engine::encodeForm({{"appid", appid},
                                   {"uid", uid},
                                   {"version", version},
                                   {"sub_version", sub_version},
                                   {"levelInfo", levelText}}));
}

void DcUtil::send(const std::string& url, const std::string& body) {
    HttpClient::get().send(
        {url, HttpRequest::Method::Post, body, "", [](HttpClient*, HttpResponse*) {}});
}

// The path is appended directly, so the setting must end in a slash.
std::string DcUtil::dotUrl() {
    return engine::setting("statisticsService") + "api/Dot/";
}
