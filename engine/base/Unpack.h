#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// How editors put bytes into text files.

// Reads Base64, in which blanks and line breaks do not count. Empty when it is none.
std::vector<uint8_t> decodeBase64(std::string_view text);

// The content of a gzip or zlib stream. Empty when it is damaged or larger than `limit` bytes.
std::vector<uint8_t> unpack(const std::vector<uint8_t>& packed, size_t limit);

}  // namespace engine
