#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {
class Button;
}

// One of the maker's other games.
struct AppDataInfo {
    int appId = 0;
    int extraValue = 0;
    std::string marketUrl;
    std::string fullPictureUrl;
    std::string iconUrl;
    std::string nativePictureUrl;
    std::string packageName;
};

// Knows which other games are promoted, with their pictures, and which one comes next. Its first
// use reads what lies in the player's folder and fetches the configuration, once in a run; no offer
// is made before that has come. It never stands in a scene.
class HttpGetAdsData : public Node {
public:
    // This switch is the chance of the full-screen offer in per cent; 0 turns it off.
    static constexpr int kFullSwitch = 1;

    static HttpGetAdsData* getInstance();

    // --- whether to offer

    // 0 for a switch that is not there.
    static int getRemoteConfigInt(int n);
    // Rolls the switch's chance.
    static bool CheckRemoteConfigHappend(int n);
    // Chooses `curFullAppID`, too.
    static bool checkCpiShowFull();
    // Shows the next game's icon on the button and returns its id, or hides it and returns 0.
    static int changeAppIconButton(engine::Button* button);

    // The games that have their picture and are not installed take turns; 0 for none.
    int getShowFullAppID();
    int getMoreGameAppID() const;
    bool isNetworkConnected() const { return isCpiNetworkConnected; }
    // Below `n`; 0 when there is nothing to draw from.
    static int getRandomInt(int n);

    // --- the games

    // Of the show list; 0 outside it.
    int getAppID(int position) const;
    // Null for a game that is not in the show list, or whose picture has not come.
    Texture* getTextureIcon(int appId) const { return findTexture(iconTextures, appId); }
    Texture* getTextureFull(int appId) const { return findTexture(fullTextures, appId); }
    // 0 also for one that is not in the show list.
    int getTextureFullIndex(int appId) const;
    // Without a picture the sprite stays as it is.
    void ReplaceImgIcon(Sprite* sprite, int appId) const;
    void ReplaceImgFull(Sprite* sprite, int appId) const;
    bool IsHavaIconAni(int appId) const { return appId == IconAnis; }
    // Gives the button's "Sprite_icon" the game's icon, and its animation if it has one.
    void showIconOn(Node* button, int appId) const;

    std::string getUrlIcon(int appId) const { return findApp(appId).iconUrl; }
    std::string getUrlPicFull(int appId) const { return findApp(appId).fullPictureUrl; }
    std::string getUrlMarket(int appId) const { return findApp(appId).marketUrl; }
    std::string getUrlPicNative(int appId) const { return findApp(appId).nativePictureUrl; }
    std::string getUrlPackageName(int appId) const { return findApp(appId).packageName; }
    void gotoAppStore(int appId) const;

    // --- the configuration. A text that is no JSON array changes nothing.

    void parseNativeConfigData(const std::string& text);
    bool parseConfigData(const std::string& text);
    // Downloads the pictures that the player's folder lacks, or has of another configuration.
    void GetHttpImgAll();
    // The configuration has no second source.
    void GetHttpConfigGit() {}

    void onHttpRequestRptConfig(HttpClient*, HttpResponse* response);
    void onHttpRequestRptConfigGit(HttpClient* client, HttpResponse* response) {
        onHttpRequestRptConfig(client, response);
    }
    void onHttpRequestRptImgIcon(HttpClient*, HttpResponse* response) {
        keepPicture(iconTextures, *response, kLargestIconSide);
    }
    void onHttpRequestRptImgFull(HttpClient*, HttpResponse* response) {
        keepPicture(fullTextures, *response, kLargestFullSide);
    }

    // Slot by slot as the show list.
    using Textures = std::vector<RefPtr<Texture>>;
    Textures fullTextures;
    Textures iconTextures;
    int cachedConfigVersion = -1;       // -1 without a copy in the player's folder
    std::vector<int> cachedShowAppIds;  // five, filled up with 0
    int configVersion = 0;
    std::vector<int> switchValues;
    std::vector<int> showAppIds;
    std::vector<int> moreGameAppIds;
    std::vector<AppDataInfo> apps;

    inline static HttpGetAdsData* instance = nullptr;  // held to the end of the process
    inline static bool isCpiNetworkConnected = false;  // a configuration has come in this run
    inline static int curFullAppID = 0;
    inline static int IconAnis = 1000;     // the one game whose icon moves
    inline static int randFullCount = -1;  // whose turn it is; -1 before the first choice

private:
    // Pixels.
    static constexpr int kLargestIconSide = 1024;
    static constexpr int kLargestFullSide = 2560;

    using ReplyHandler = void (HttpGetAdsData::*)(HttpClient*, HttpResponse*);

    void start();
    void fetch(const std::string& address, const std::string& tag, ReplyHandler handler,
               size_t longestAnswer);
    void readLists(const Value& config);
    void loadCachedPictures(size_t slots);
    void keepPicture(Textures& textures, const HttpResponse& response, int largestSide);
    Texture* findTexture(const Textures& textures, int appId) const;
    const AppDataInfo& findApp(int appId) const;
};
