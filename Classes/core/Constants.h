#pragma once

#include "core/EngineNames.h"

namespace zok {

// The screen that everything is laid out for, upright.
constexpr Size kDesignSize{480, 854};

constexpr int kFramesPerSecond = 60;

// What one more of these takes is told in "Where to begin" of assets/README.md.
constexpr int kLastLevel = 260;
constexpr int kLastHeroLevel = 70;
constexpr int kBossCount = 33;
constexpr int kStarsPerLevel = 3;
// The level that opens the page of events.
constexpr int kEventsLevel = 10;

constexpr int kPlaneCount = 14;
constexpr bool isPlane(int id) {
    return id >= 0 && id < kPlaneCount;
}
constexpr int kWingmanCount = 10;
// The plane and the wingman that the hangar does not list.
constexpr int kUnlistedPlane = 13, kUnlistedWingman = 9;

constexpr int kAchievementCount = 27, kAchievementLevels = 6;
constexpr int kTierCount = 7;  // of ranked matches
constexpr int kMergeLevels = 35;
constexpr int kSignInDays = 28;
constexpr int kRobotCount = 27;  // of "123.json"

// In the engine's order of languages, which is also that of the language form.
constexpr const char* kLanguageTags[] = {"en", "cn", "kr", "jp"};

// The settings that hold the addresses of these pages.
constexpr const char* kPrivacyPageSetting = "privacyPage";
constexpr const char* kTermsPageSetting = "termsPage";
constexpr const char* kSocialPageSetting = "socialPage";

// Three sets of percentages for a draw among four reward positions.
constexpr int kRewardWeights[3][4] = {{92, 5, 2, 1}, {85, 12, 2, 1}, {70, 30, 0, 0}};

}  // namespace zok
