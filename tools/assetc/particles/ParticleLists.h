#pragma once

#include "tools/assetc/Workshop.h"
#include "tools/assetc/particles/ParticleWords.h"

namespace assetc {

// The file of a picture that a particle source names; with a problem when there is none.
std::string findParticlePicture(Workshop& workshop, const std::string& name, const Place& place);

// "particles/NAME.plist": a plain effect, in the engine's property list.
void makeParticleList(Workshop& workshop, ParticleWords& words);

}  // namespace assetc
