/*
 * Keeps the promoted games in lists that share slot numbers, and picks the next one to offer. The
 * stored configuration is read first, then the fetched one replaces its lists and starts downloads
 * for slots whose picture is absent or belongs to another version or game. Replies come back later
 * and find their slot through the game's id, which travels as the request's tag. A full-screen
 * offer needs a fetched configuration, a switch that is on, and a game with a loaded picture that
 * is not installed.
 */
#include "qxadscpi/HttpGetAdsData.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/draw/SameRoom.h"
#include "engine/service/Device.h"
#include "engine/service/Files.h"
#include "engine/service/HttpClient.h"
#include "engine/service/Json.h"
#include "engine/service/Settings.h"
#include "engine/widget/Button.h"
#include "layers/uiTools.h"
#include "qxadscpi/JniQxAdsCpi.h"
#include "zokCore/component/Tools.h"

namespace {

// This game's number among the promoted ones is 2016.
const std::string kConfigName = "config_2016";
constexpr size_t kListLength = 5;
// With this roll of 100 or less the turns begin at the head of the show list.
constexpr int kHeadFirstRoll = 30;
constexpr Vec2 kIconMiddle{57, 57};

// The places in the configuration, which is an array. Each list begins at its second element.
enum ConfigPlace : size_t { kSwitches = 1, kShowList, kMoreGames, kFirstApp };

// Element 0 is left out, so number n of the result is element n + 1 of the list: switch 1 is read
// from element 2.
std::vector<int> readNumbers(const Value& list) {
    std::vector<int> numbers;
    for (size_t i = 1; i <= kListLength; ++i) numbers.push_back(list[i].asInt());
    return numbers;
}

std::vector<int> readIds(const Value& list) {
    std::vector<int> ids = readNumbers(list);
    // Dropping ids of 0 or less closes the gaps: 7, 0, 9 becomes 7, 9, and game 9 takes slot 1.
    // The slots of pictures follow this shortened list.
    ids.erase(std::remove_if(ids.begin(), ids.end(), [](int id) { return id <= 0; }), ids.end());
    return ids;
}

AppDataInfo readApp(const Value& record) {
    const auto at = [&](size_t place) -> const Value& { return record[place]; };
    return {at(0).asInt(),    at(1).asInt(),    at(2).asString(), at(3).asString(),
            at(4).asString(), at(5).asString(), at(6).asString()};
}

std::string inPlayersFolder(const std::string& file) {
    return engine::Files::get().writablePath() + file;
}

// A texture that is already there is kept, so loading again fills only the empty slots. Slot 0 of
// the icons is read from "icon_0.png".
void loadIfEmpty(RefPtr<Texture>& texture, const std::string& name, size_t slot) {
    const std::string file = inPlayersFolder(name + std::to_string(slot) + ".png");
    if (!texture && engine::Files::get().exists(file)) texture = Texture::createFromFile(file);
}

}  // namespace

HttpGetAdsData* HttpGetAdsData::getInstance() {
    if (!instance) {
        instance = engine::create<HttpGetAdsData>();
        // Without this hold the deferred release would destroy the object while the static pointer
        // and pending requests still refer to it.
        instance->retain();
        instance->start();
    }
    return instance;
}

// --- whether to offer

int HttpGetAdsData::getRemoteConfigInt(int n) {
    return engine::valueAt(getInstance()->switchValues, n);
}

bool HttpGetAdsData::CheckRemoteConfigHappend(int n) {
    const int chance = getRemoteConfigInt(n);
    // The roll is 0 to 99, so a chance of 30 succeeds for 0 to 29, and 100 succeeds every time.
    return chance != 0 && getRandomInt(100) < chance;
}

bool HttpGetAdsData::checkCpiShowFull() {
    // The switch is tested first because that call creates the instance, which the last condition
    // uses directly.
    if (getRemoteConfigInt(kFullSwitch) == 0 || !isCpiNetworkConnected ||
        instance->configVersion <= 0)
        return false;
    // The choice stays in a static for callers to read after this returns true. It becomes 0 when
    // no game qualifies, but keeps its old value when the conditions above fail.
    curFullAppID = instance->getShowFullAppID();
    return curFullAppID != 0;
}

int HttpGetAdsData::changeAppIconButton(engine::Button* button) {
    const bool offers = checkCpiShowFull();
    button->setVisible(offers);
    if (!offers) return 0;
    button->setZoomsChildren(true);
    instance->showIconOn(button, curFullAppID);
    return curFullAppID;
}

int HttpGetAdsData::getShowFullAppID() {
    std::vector<int> candidates;
    for (size_t slot = 0; slot < showAppIds.size(); ++slot) {
        const int id = showAppIds[slot];
        // The picture test comes first and spares the call into Java for games that could not be
        // shown anyway. Both vectors have a slot for each id in the show list.
        if (fullTextures[slot] && !JniQxAdsCpi::isInstalledPackage(getUrlPackageName(id)))
            candidates.push_back(id);
    }
    if (candidates.empty()) return 0;

    const int count = int(candidates.size());
    // The start is drawn once. Rolls 0 to 30 begin at the first candidate, the others at a random
    // one, which can be the first as well. Later turns come from `LayerAdsCpiFull`, whose
    // constructor raises the count.
    if (randFullCount == -1)
        randFullCount = getRandomInt(100) <= kHeadFirstRoll ? 0 : getRandomInt(count);
    // The count is never wrapped where it is raised, and the number of candidates changes as
    // pictures arrive or games are installed, so the remainder is taken here: turn 7 among 3
    // candidates is position 1.
    return candidates[size_t(randFullCount % count)];
}

int HttpGetAdsData::getMoreGameAppID() const {
    // With an empty list the draw is position 0, which lies outside it, and the answer is 0.
    return engine::valueAt(moreGameAppIds, getRandomInt(int(moreGameAppIds.size())));
}

int HttpGetAdsData::getRandomInt(int n) {
    return n > 0 ? engine::randomInt(0, n - 1) : 0;
}

// --- the games

int HttpGetAdsData::getAppID(int position) const {
    return engine::valueAt(showAppIds, position);
}

int HttpGetAdsData::getTextureFullIndex(int appId) const {
    const auto found = std::find(showAppIds.begin(), showAppIds.end(), appId);
    return found == showAppIds.end() ? 0 : int(found - showAppIds.begin());
}

Texture* HttpGetAdsData::findTexture(const Textures& textures, int appId) const {
    const size_t slot = size_t(getTextureFullIndex(appId));
    // An unknown game also gets index 0, so the slot must be checked to hold this very id;
    // otherwise such a game would show the picture of the first one. The size check covers an
    // empty show list.
    return slot < showAppIds.size() && showAppIds[slot] == appId ? textures[slot].get() : nullptr;
}

void HttpGetAdsData::ReplaceImgIcon(Sprite* sprite, int appId) const {
    Texture* icon = getTextureIcon(appId);
    if (sprite && icon) engine::showInSameRoom(sprite, icon);
}

void HttpGetAdsData::ReplaceImgFull(Sprite* sprite, int appId) const {
    Texture* picture = getTextureFull(appId);
    if (sprite && picture) engine::showInSameRoom(sprite, picture);
}

void HttpGetAdsData::showIconOn(Node* button, int appId) const {
    auto* icon = dynamic_cast<Sprite*>(button->getChildByName("Sprite_icon"));
    ReplaceImgIcon(icon, appId);
    if (!icon || !IsHavaIconAni(appId)) return;

    const std::string file = engine::formatText("wqui/qxadscpi/Node_Icon_%d.csb", appId);
    Node* animation = uiTools::createLayout(file);
    if (!animation) return;
    uiTools::playTimeLineAni(animation, file, true);
    animation->setPosition(kIconMiddle);
    icon->addChild(animation);
}

const AppDataInfo& HttpGetAdsData::findApp(int appId) const {
    // Static, because a reference to it is returned. Its addresses are empty, and its package name
    // is a filler for the installed check. A reference to a found entry lasts only until
    // `readLists` clears the games.
    static const AppDataInfo kUnknown{0, 0, "", "", "", "", "packagename"};
    const auto found = std::find_if(apps.begin(), apps.end(),
                                    [=](const AppDataInfo& app) { return app.appId == appId; });
    return found == apps.end() ? kUnknown : *found;
}

void HttpGetAdsData::gotoAppStore(int appId) const {
    if (appId != 0) engine::openAddress(getUrlMarket(appId));
}

// --- the configuration

void HttpGetAdsData::start() {
    // The stored copy must be read before the request goes out, since its version and ids decide
    // what the answer has to download.
    parseNativeConfigData(engine::Files::get().readText(inPlayersFolder(kConfigName + ".json")));
    fetch(engine::setting("promotionService") + "config/" + kConfigName + ".json", kConfigName,
          &HttpGetAdsData::onHttpRequestRptConfig, HttpRequest::kLongestJson);
}

void HttpGetAdsData::fetch(const std::string& address, const std::string& tag, ReplyHandler handler,
                           size_t longestAnswer) {
    // The handler captures a plain pointer to this object and relies on `getInstance` holding it
    // for good.
    HttpRequest request{address, HttpRequest::Method::Get, "", tag,
                        [this, handler](HttpClient* client, HttpResponse* response) {
                            (this->*handler)(client, response);
                        }};
    request.longestAnswer = longestAnswer;
    HttpClient::get().send(std::move(request));
}

void HttpGetAdsData::onHttpRequestRptConfig(HttpClient*, HttpResponse* response) {
    // After a failed or unreadable answer the flag stays as it was. The lists of the stored copy
    // can still be queried, but `checkCpiShowFull` makes no offer from them.
    if (response->succeeded && parseConfigData(response->body)) isCpiNetworkConnected = true;
}

void HttpGetAdsData::parseNativeConfigData(const std::string& text) {
    const Value config = engine::parseJson(text);
    if (!config.isArray()) return;
    readLists(config);
    // These copies preserve what the files in the player's folder belong to, because `readLists`
    // will overwrite the originals when the fetched configuration arrives.
    cachedConfigVersion = configVersion;
    cachedShowAppIds = showAppIds;
    cachedShowAppIds.resize(kListLength);
    loadCachedPictures(kListLength);
}

bool HttpGetAdsData::parseConfigData(const std::string& text) {
    const Value config = engine::parseJson(text);
    if (!config.isArray()) return false;
    readLists(config);
    // The slots must be sized and filled from the files before `GetHttpImgAll`, which judges by
    // the loaded textures what to fetch.
    loadCachedPictures(showAppIds.size());
    GetHttpImgAll();
    return true;
}

void HttpGetAdsData::readLists(const Value& config) {
    // The version is element 0 of the switch list, the one that `readNumbers` skips.
    configVersion = config[kSwitches][size_t(0)].asInt();
    switchValues = readNumbers(config[kSwitches]);
    showAppIds = readIds(config[kShowList]);
    moreGameAppIds = readIds(config[kMoreGames]);
    // The configuration is read up to twice in a run; without clearing, the games of the stored
    // copy would stay in front and be found first.
    apps.clear();
    for (size_t i = kFirstApp; i < config.items().size(); ++i) apps.push_back(readApp(config[i]));
}

// The files are named by their slot, not by their game.
void HttpGetAdsData::loadCachedPictures(size_t slots) {
    // There must be at least as many slots as ids, since the loop below indexes both vectors by
    // the show list's positions.
    iconTextures.resize(slots);
    fullTextures.resize(slots);
    for (size_t slot = 0; slot < showAppIds.size(); ++slot) {
        loadIfEmpty(iconTextures[slot], "icon_", slot);
        loadIfEmpty(fullTextures[slot], "ad_full_", slot);
    }
}

void HttpGetAdsData::GetHttpImgAll() {
    for (size_t slot = 0; slot < showAppIds.size(); ++slot) {
        const int id = showAppIds[slot];
        // The same id must stand in the same slot, as the files carry slot numbers: if 7, 9 was
        // stored and 9, 7 is now wanted, both are fetched. Without a stored copy the version is -1
        // and the id 0, so nothing counts as cached.
        const bool isCached = fullTextures[slot] && configVersion == cachedConfigVersion &&
                              id == engine::valueAt(cachedShowAppIds, int(slot));
        if (isCached) continue;
        fetch(getUrlIcon(id), std::to_string(id), &HttpGetAdsData::onHttpRequestRptImgIcon,
              HttpRequest::kLongestPicture);
        fetch(getUrlPicFull(id), std::to_string(id), &HttpGetAdsData::onHttpRequestRptImgFull,
              HttpRequest::kLongestPicture);
    }
}

void HttpGetAdsData::keepPicture(Textures& textures, const HttpResponse& response,
                                 int largestSide) {
    // The index falls back to 0 for an unknown id, so without any slot there would be nothing to
    // write to.
    if (!response.succeeded || textures.empty()) return;
    auto image = engine::Image::decode(response.body.data(), response.body.size(), largestSide);
    // A body that cannot be decoded leaves the slot's present texture in place.
    if (image.empty()) return;
    textures[size_t(getTextureFullIndex(cc::Tools::toInt(response.tag)))] =
        Texture::create(std::move(image));
}
