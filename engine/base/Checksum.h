#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// The same on every device and in every version, so it can be stored.
uint32_t checksumOfBytes(std::string_view bytes);

}  // namespace engine
