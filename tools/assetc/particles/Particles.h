#pragma once

#include "tools/assetc/Workshop.h"

namespace assetc {

// From "particles/": the plain lists "particles/NAME.plist", and the groups in
// "ParticleEx/particle.bin". Their names are of the kinds "particle list" and "particle group".
// The sounds must be known.
void makeParticles(Workshop& workshop);

}  // namespace assetc
