#pragma once

#include "core/DataOutputStreamEx.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

namespace assetc {

// The manager's records as the particle editor writes them, in version 106.
void writeParticleFile(const cc::ExtendParticleDataManager& records, zok::DataOutputStreamEx& out);

}  // namespace assetc
