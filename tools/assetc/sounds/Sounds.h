#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// Plays every recipe into MP3 data: "sounds/click.json" becomes "sounds/click.mp3", or the
// file that its member "file" says. The list "Scene/music.bin" numbers what lies in "sounds/" for
// the animations, in the order of the names.
void makeSounds(Workshop& workshop);

}  // namespace assetc
