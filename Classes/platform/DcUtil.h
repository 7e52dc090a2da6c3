#pragma once

#include <string>

// Reports the outcome of every level to the statistics service. Nothing comes back, and a report
// that is lost stays lost.
class DcUtil {
public:
    // A boss level is its number plus 1000. The seconds are those of the battle.
    static void failLevel(int levelId, int seconds);
    static void finishLevel(int levelId, int seconds);

    // Dropped as long as the host does not tell who is playing what.
    static void uploadLevelInfo(const std::string& levelText);
    static void send(const std::string& url, const std::string& body);

    struct LevelInfo {
        int levelId;
        int levelState;  // 0 lost, 1 won
        int startTime, endTime;
        int videoRetry, costRetry, payRetry;
    };

    // Ends in "api/Dot/".
    static std::string dotUrl();
    // The first three are asked of the host until it tells them.
    inline static std::string appid, uid, version, sub_version;
    inline static LevelInfo levelInfo{};  // the last one reported

private:
    static void report(int levelId, int levelState, int seconds);
};
