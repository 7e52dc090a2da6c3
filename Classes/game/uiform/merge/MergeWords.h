#pragma once

#include <functional>
#include <string>

namespace cc {
class Spine;
class UIBase;
}  // namespace cc

// What several forms of the merge game do alike.
namespace zok::merge {

// In the place of the one of its name that is still open.
void showNotice(const std::string& name);
// False, with a notice, when the parking is full.
bool checkRoom();
// Buys a plane, or else says why not, the coins first.
bool buyPlane(int level);

// Plays the particles of the box and hides it after them. False for a box without any.
bool playBurst(cc::UIBase* form, const std::string& box);
// `then` runs at the end; at once where the skeleton or the animation is missing.
void playOnce(cc::Spine* skeleton, const std::string& animation, std::function<void()> then);

}  // namespace zok::merge
