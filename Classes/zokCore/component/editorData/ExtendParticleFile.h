#pragma once

#include <string>

namespace cc {

class ExtendParticleDataManager;

// Adds the records of a file of the particle editor, of any version from 100 to 106, to the
// manager's tables. False for a file that is missing or damaged; whole records that come before
// the damage are kept.
bool readExtendParticleFile(const std::string& path, ExtendParticleDataManager& manager);

}  // namespace cc
