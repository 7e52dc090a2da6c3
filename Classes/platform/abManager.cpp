/*
 * Fills the switches from the host's remote configuration. A table pairs each key with a member,
 * whose type decides whether a boolean or a whole number is asked for; the waves of the levels
 * follow under numbered keys.
 */
#include "platform/abManager.h"

#include <variant>

#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

// The variant holds a pointer to a member, so a new switch needs just a field and a row in the
// table.
struct Switch {
    const char* key;
    std::variant<bool abManager::*, int abManager::*> field;
};

// In the order in which the host is asked.
constexpr Switch kSwitches[] = {
    {"show_banner", &abManager::show_banner},
    {"inter_start_level", &abManager::inter_start_level},
    {"inter_interval", &abManager::inter_interval},
    {"close_2nd_page", &abManager::close_2nd_page},
    {"clearing_show", &abManager::clearing_show},
    {"cur_version", &abManager::cur_version},
    {"front_3", &abManager::front_3},
    {"pay_user", &abManager::pay_user},
    {"show_adfull_count", &abManager::show_adfull_count},
    {"star_count", &abManager::star_count},
    {"Inter_showAD", &abManager::Inter_showAD},
    {"close_Christmas", &abManager::close_Christmas},
    {"hero_mode", &abManager::hero_mode},
    {"default", &abManager::defaultSwitch},
    {"infinitestart", &abManager::infinitestart},
    {"bossenter", &abManager::bossenter},
    {"onetofivestart", &abManager::onetofivestart},
    {"gohomeads", &abManager::gohomeads},
    {"chat_maxNum", &abManager::chat_maxNum},
};

void ask(const char* key, bool& field) {
    field = ZokSDK::getRemoteConfigBoolean(key);
}

void ask(const char* key, int& field) {
    field = ZokSDK::getRemoteConfigInt(key);
}

}  // namespace

void abManager::load() {
    for (const Switch& one : kSwitches) {
        // The type of the member picks the overload of `ask`.
        std::visit([&](auto field) { ask(one.key, this->*field); }, one.field);
    }
    // With a count of 3 the keys are "level_1" to "level_3"; with 0 none is asked.
    const int levels = ZokSDK::getRemoteConfigInt("levelConfigNum");
    for (int level = 1; level <= levels; ++level) {
        std::string waves = ZokSDK::getRemoteConfigString("level_" + std::to_string(level));
        // `emplace` keeps an entry that is there already, so a second load would not replace its
        // waves.
        if (!waves.empty()) levelConfigs.emplace(level, std::move(waves));
    }
}
