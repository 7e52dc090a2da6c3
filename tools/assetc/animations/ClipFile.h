#pragma once

#include "core/DataOutputStreamEx.h"
#include "zokCore/component/editorData/AnimationData.h"

namespace assetc {

// Writes a clip as the game reads it.
void writeClip(zok::DataOutputStreamEx& out, const cc::AnimationData& clip);

}  // namespace assetc
