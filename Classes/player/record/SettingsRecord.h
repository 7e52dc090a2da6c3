#pragma once

#include "player/record/Saved.h"

namespace zok {

// What the player has chosen, and what is shown or asked only once.
class SettingsRecord : SavedRecord {
public:
    SAVED_SET(bool, music, setMusic, "musicswitch", true);
    SAVED_SET(bool, sound, setSound, "soundswitch", true);
    SAVED_SET(std::string, language, setLanguage, "setlanguage");  // one of `kLanguageTags`
    SAVED_SET(std::string, iosVersion, setIosVersion, "isoversion");

    // The social account. Its first login has a reward, and its red point comes back every day.
    SAVED_SET(std::string, fbUserId, setFBUserId, "keyfbid");
    SAVED_ONCE(isFirstLoginFB, setIsFirstLoginFB, "isfirstloginfb", true);
    SAVED_SET(bool, isFBLink, setIsFBLink, "keyfblink", true);

    SAVED_ONCE(hasShowTeachUI, setHasShowTeachUI, "showteach");
    SAVED_SET(bool, isPopEndTeachTip, setIsPopedEndTeachTip, "IsPopEndTeachTip");
    SAVED_SET(bool, isOldUserShowPvp, setIsOldUserShowPvp, "olduserpvp", true);
    SAVED_SET(bool, tips, setTips, "istips");  // the player knows how coins are doubled
    SAVED_SET(bool, refreshReward, setRefeshReward, "refrehsreward");
    SAVED_SET(bool, webviewShow, setWebviewShow, "keyshowwebview", true);
    SAVED_SET(bool, newUserLog, setNewUserLog, "keynewuserlog");
    SAVED_ONCE(isRateUs, setIsRateUs, "keyisrateus");

    // True throughout the first run of the game.
    bool hasNewPlayer();
    // True once.
    bool getFirstPopCloudTips();

    // Tutorials are numbered from 1 to 210.
    bool getIsLevelTeached(int tutorial) const { return levelTeached_(tutorial - 1); }
    void setIsLevelTeached(int tutorial) { levelTeached_.set(tutorial - 1); }

    // Battles that have ended. `replace` takes over what another device has counted.
    Saved<int> gameEndCount{this, "gameEndCount"};
    void setGameEndCount(bool replace, int count);

protected:
    void load();

private:
    SavedBits<210> levelTeached_{this, "propteachlevel"};
    Saved<bool> isNewPlayer_{this, "isNewPlayer", true};
    Saved<bool> firstPopCloudTips_{this, "firstPopCloudTips", true};
    bool startedNew_ = true;
};

}  // namespace zok
