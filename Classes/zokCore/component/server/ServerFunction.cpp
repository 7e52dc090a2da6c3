/*
 * Builds the requests to the game-services backend, sends them and turns the replies into
 * callbacks. A typical call runs from askIfConfigured through ask and askAt to sendPostRequest,
 * and its reply is judged by the operation's rule before the listener sees it. Country, time and
 * picture requests skip that path and read the raw response themselves. initConfig fills the
 * fields that later requests read and opens the calls that need a configuration. Replies come
 * later, so handlers that change the client are wrapped by life_.
 */
#include "zokCore/component/server/ServerFunction.h"

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "engine/service/Settings.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/server/ServerReply.h"

namespace cc {

namespace {

constexpr int kConnectSeconds = 5;
constexpr int kLargestPictureSide = 2560;

void send(HttpRequest request) {
    // Others set their own, and the setting is shared.
    HttpClient::get().setConnectTimeout(kConnectSeconds);
    HttpClient::get().send(std::move(request));
}

void askForJson(HttpRequest request) {
    // The limit is set only here; pictures go through send directly and are not held to the length
    // of a JSON answer.
    request.longestAnswer = HttpRequest::kLongestJson;
    send(std::move(request));
}

// False for a reply that is no JSON; one that fails or names no country is merely of no use.
bool readCountry(const HttpResponse* response, std::string* target) {
    if (!response) {
        engine::log("getCountryCode failed ,no Response");
        return true;
    }
    if (!response->succeeded) {
        engine::log("getCountryCode failed : %s", response->errorText.c_str());
        // True although nothing was read: a registration that waits for the country then goes
        // ahead with the one already known. Only a reply that cannot be parsed holds it back.
        return true;
    }
    if (response->body.empty()) return true;

    int error = 0;
    const Value reply = engine::parseJson(response->body, &error);
    if (error != 0) {
        engine::log("getCountryCode GetParseError %u\n", unsigned(error));
        return false;
    }
    if (reply["countryCode"].isString()) *target = reply["countryCode"].asString();
    return true;
}

Texture* cacheTexture(const HttpResponse& response, const std::string& key) {
    if (!response.succeeded) {
        engine::log("Error buffer: %s", response.errorText.c_str());
        return nullptr;
    }
    const auto image =
        engine::Image::decode(response.body.data(), response.body.size(), kLargestPictureSide);
    // Null stands for a failed request as well as for bytes that decode to no picture, and neither
    // adds anything to the cache.
    return image.empty() ? nullptr : TextureCache::get().addImage(image, key);
}

}  // namespace

// --- the user

ServerFunction::ServerFunction() : baseUrl(engine::setting("gameServices")) {
    // Never registers, as there is no uid yet. The look-up writes into the client's own field,
    // which holds its default until the reply arrives.
    getCountryCode(&countryCode, false);
}

void ServerFunction::initConfig(const std::string& newAppId, const std::string& newUid,
                                const std::string& newNickName, const std::string& newVersion,
                                LanguageID newLanguageId, const std::string& newBaseUrl,
                                bool autoRegister) {
    appId = newAppId;
    uid = newUid;
    nickName = newNickName;
    version = newVersion;
    languageId = newLanguageId;
    baseUrl = newBaseUrl;

    // The answer comes later, so the code below still sees the old country. With autoRegister, the
    // reply to this look-up registers the user again with the country it found.
    getCountryCode(&countryCode, autoRegister);
    if (autoRegister) {
        // The country starts as "WW", so a fresh client registers at once with that. One already
        // registered, or with an empty country, registers after a look-up instead.
        const bool canAtOnce = !countryCode.empty() && !registered;
        canAtOnce ? registerUserInfo() : getCountryCode(&countryCode, true);
    }
    engine::log(
        "ServerFunction__ appid:%s uid:%s nickName:%s version:%s languangeID:%d countryCode:%s",
        appId.c_str(), uid.empty() ? "" : "***", nickName.c_str(), version.c_str(), languageId,
        countryCode.c_str());
    // Opens askIfConfigured and storeForUser. The registration above may precede it because it
    // goes through ask, which does not check this flag.
    configured = true;
}

void ServerFunction::getCountryCode(std::string* target, bool registerAfter) {
    sendGetRequest(engine::setting("geolocationService") + "json/", "getCountryCode",
                   life_.guard([this, target, registerAfter](HttpClient*, HttpResponse* response) {
                       // The order matters: readCountry stores the country first, and the
                       // registration then sends it.
                       if (readCountry(response, target) && registerAfter) registerUserInfo();
                   }));
}

void ServerFunction::registerUserInfo(Done callback) {
    askToRegister(tell(std::move(callback)));
}

void ServerFunction::askToRegister(Listener listener) {
    // The user info travels as JSON text inside one form field, next to the uid.
    ask({"api/Index/setUserInfo", kRegisterRule, "registUser", "ServerFunction registerUserInfo"},
        {{"uinfo", engine::toJson(getUserInfo())}, {"uid", uid}}, std::move(listener));
}

void ServerFunction::registerUserInfo() {
    registerUserInfo(life_.guard([this](bool ok, const std::string&) {
        // A refusal leaves the flag as it was, so the next storeForUser tries to register again.
        if (ok) registered = true;
    }));
}

void ServerFunction::postUserDefaultData(const std::string& data, Done callback) {
    storeForUser({"api/Index/setUserData", kStoreRule, "postUserDefaultData",
                  "ServerFunction  postUserDefaultData"},
                 {{"uid", uid}, {"udata", data}}, std::move(callback));
}

void ServerFunction::pullUserDefaultData(Answer<std::string> callback) {
    const auto read = [](const ServerReply& reply) {
        // Without this check, missing data would reach the caller as the JSON text "null" and not
        // as an empty string.
        return reply.data.isNull() ? std::string() : engine::toJson(reply.data);
    };
    askIfConfigured({"api/Index/getUserData", kFetchRule, "pullUserDefaultData",
                     "ServerFunction pullUserDefaultData"},
                    {{"uid", uid}}, tell(std::move(callback), read));
}

Value ServerFunction::getUserInfo() const {
    return Value::Object{{"countryCode", countryCode}, {"nick", nickName}};
}

// --- the server

void ServerFunction::getServerTime(std::function<void(unsigned long)> callback) {
    // The handler holds only the callback and nothing of the client, so it may still run after the
    // client is gone.
    sendGetRequest(
        baseUrl + "api/index/gettime", "", [callback](HttpClient*, HttpResponse* response) {
            if (callback)
                callback(response->statusCode == 200 ? Tools::toUInt64(response->body) : 0);
        });
}

void ServerFunction::getServerTimeRange(std::function<void(bool)> callback) {
    sendPostRequest(addressOf(baseUrl, "api/gamefile/getTimeRange"), nullptr, 0, "",
                    [callback](HttpClient*, HttpResponse* response) {
                        if (!callback) return;
                        const auto reply = ServerReply::parse(response->body);
                        if (response->statusCode != 200 || !reply) return callback(false);
                        // A status other than 200 or a body that does not parse has already
                        // reported false. A reply that parses but has no "status" calls nothing.
                        if (hasMember(*reply, "status")) callback((*reply)["status"].asInt() == 1);
                    });
}

void ServerFunction::cacheImage(const std::string& url, std::function<void(Texture*)> callback) {
    send({url, HttpRequest::Method::Get, "", "",
          [url, callback](HttpClient*, HttpResponse* response) {
              Texture* texture = cacheTexture(*response, url);
              if (callback) callback(texture);
          }});
}

// --- requests

void ServerFunction::sendPostRequest(const std::string& url, const char* body, int length,
                                     const std::string& tag, ResponseHandler handler) {
    // Copies the bytes, since the caller's buffer may be gone before the request is sent. Checking
    // the length first lets a null body go with a length of 0.
    std::string bytes = length > 0 ? std::string(body, size_t(length)) : std::string();
    askForJson({url, HttpRequest::Method::Post, std::move(bytes), tag, std::move(handler)});
}

void ServerFunction::sendGetRequest(const std::string& url, const std::string& tag,
                                    ResponseHandler handler) {
    askForJson({url, HttpRequest::Method::Get, "", tag, std::move(handler)});
}

std::string ServerFunction::addressOf(const std::string& base, const char* path) const {
    // The base must end in a slash and the path must not begin with one: base "b/", path "api/x"
    // and appId 7 give "b/api/x?appid=7".
    return base + path + '?' + engine::encodeForm({{"appid", appId}});
}

void ServerFunction::askAt(const std::string& address, const ServerOperation& operation,
                           const std::string& body, Listener listener) {
    sendPostRequest(
        address, body.data(), int(body.size()), operation.tag,
        [operation, listener = std::move(listener)](HttpClient*, HttpResponse* response) {
            // When judge returns nothing, the listener is not called, and the request ends in
            // silence for the caller. The operation is captured by value because the reply arrives
            // after this call has returned.
            if (const auto reply = ServerReply::judge(operation, *response)) listener(*reply);
        });
}

void ServerFunction::ask(const ServerOperation& operation, const Fields& fields,
                         Listener listener) const {
    askAt(addressOf(baseUrl, operation.path), operation, engine::encodeForm(fields),
          std::move(listener));
}

void ServerFunction::askIfConfigured(const ServerOperation& operation, const Fields& fields,
                                     Listener listener) const {
    if (configured) ask(operation, fields, std::move(listener));
}

void ServerFunction::storeForUser(const ServerOperation& operation, const Fields& fields,
                                  Done callback) {
    if (!configured) return;
    // Does not wait for the answer: the data are sent right after the registration. The flag
    // changes only when a reply arrives, so two stores in quick succession may both register.
    if (!registered) registerUserInfo();
    ask(operation, fields, tell(std::move(callback)));
}

}  // namespace cc
