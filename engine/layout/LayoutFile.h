#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Value.h"

namespace engine {

class SpriteFrame;

// What layouts and timelines read from their common file.

// An object of that name in the file; null, with a log line, when there is none.
Value readLayoutPart(const std::string& file, const char* part);

// Two numbers, or one that counts twice.
Vec2 readPair(const Value& value);
// "#rrggbb" or "#rrggbbaa"; white when it is none.
Color4B readColor(const Value& value);
// An atlas frame of that name, else a file. Null for an empty name, and for what is missing.
SpriteFrame* readPicture(const Value& value);

}  // namespace engine
