#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// By animation: moves that another step has written, in the form of a file of "clips/".
using WrittenMoves = std::map<std::string, std::string>;

// Makes an animation of every folder of pictures under "actor/". Others refer to an action of it as
// the picture "ANIMATION/ACTION".
//
// By itself each picture is an action: "actor/goods/coin" is "coin" of "goods", in the order of the
// tables. When there is a "clips/ANIMATION.json", that one says how the pictures move.
void makeClips(Workshop& workshop, const WrittenMoves& written = {});

// Makes an animation known, with the names of its actions in the order of their numbers.
void addAnimation(Names& names, const std::string& animation,
                  const std::vector<std::string>& actions, const Place& place);

// In the order of their numbers; none for an animation that is not known.
std::vector<std::string> listActions(const Names& names, const std::string& animation);
// Straight, two banks, into the super form, the same three in it, and back.
constexpr int kPlaneActions = 8;

// A picture as the game's files hold it.
struct PictureNumbers {
    int animation = -1;
    int action = -1;
};

// "goods/coin" -> its animation's place in the list of actors, and the action's number.
PictureNumbers findPicture(Names& names, const std::string& picture, const Place& place);

}  // namespace assetc
