#pragma once

#include <map>
#include <string>

#include "zokCore/component/SingletonT.h"

// The switches that the publisher can change without a new release, under the names of their keys.
// The preload copies them from the host's remote configuration; nobody writes them afterwards.
class abManager {
public:
    // What the host does not know becomes false or 0, not what stands below.
    void load();

    bool clearing_show = false;
    bool front_3 = true;  // the first three levels end with the short result
    int cur_version = 0;  // the newest release
    bool pay_user = false;
    int show_adfull_count = 1;
    int star_count = 5;
    bool Inter_showAD = true;
    bool close_Christmas = false;
    bool hero_mode = true;      // a new player starts on the hero map
    bool defaultSwitch = true;  // the key "default"
    bool infinitestart = true;
    bool bossenter = true;
    bool onetofivestart = true;
    bool gohomeads = true;
    bool show_banner = true;      // below the battle
    int inter_start_level = 5;    // the first level after which an interstitial may come
    int inter_interval = 60;      // seconds from one interstitial to the next, at least
    bool close_2nd_page = false;  // interstitials come when a page is left, too
    int chat_maxNum = 0;          // members of a chat room
    // By level: its normal waves, written as in the table of levels. None is empty.
    std::map<int, std::string> levelConfigs;
};

inline abManager& remoteSwitches() {
    return the<abManager>();
}
