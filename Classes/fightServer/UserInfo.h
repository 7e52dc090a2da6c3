#pragma once

#include <string>
#include <vector>

// One of the six who fly a ranked match: the player, or the recording of somebody's earlier match.
struct UserInfo {
    std::string id;  // the name that is shown
    int power = 0;
    std::string country;
    std::string picture;
    std::string proProp;     // '0' or '1' for each of the five props
    std::vector<int> score;  // after every 3 s, and at the end
    int planeID = 0;
    int die = 0;     // 1 for who has flown to the end, else 0
    float rate = 0;  // percent of the matches that were won
};
