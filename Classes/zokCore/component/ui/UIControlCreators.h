#pragma once

namespace cc {

// Tells the UI manager the class of each control type.
void registerUIDefaultCreater();

}  // namespace cc
