#pragma once

namespace zok {

// The game's own steps for tutorials, after those of the framework: the tap on a control that is
// found by its name takes the place of the tap on a rectangle, and type 5 is a tap whose hole and
// whose area for touches differ.
void registerUIDefaultTeachType();

}  // namespace zok
