#pragma once

#include "Workshop.h"

namespace assetc {

// Makes an animation of every folder of pictures under "actor/": "actor/goods/coin" is the action
// "coin" of "goods", in the order of the tables. Others refer to it as the picture "goods/coin".
void makeClips(Workshop& workshop);

// Makes an animation known, with the names of its actions in the order of their numbers.
void addAnimation(Names& names, const std::string& animation,
                  const std::vector<std::string>& actions, const Place& place);

// A picture as the game's files hold it.
struct PictureNumbers {
    int animation = -1;
    int action = -1;
};

// "goods/coin" -> its animation's place in the list of actors, and the action's number.
PictureNumbers findPicture(Names& names, const std::string& picture, const Place& place);

}  // namespace assetc
