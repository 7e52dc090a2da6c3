#pragma once

#include <string>
#include <vector>

namespace assetc {

// The whole file; empty when it is missing.
std::string readText(const std::string& path);
void writeText(const std::string& path, const std::string& text);
// The paths of the files with that ending, sorted; also those of folders inside.
std::vector<std::string> filesIn(const std::string& folder, const std::string& ending);
// "sheets/planes.csv" -> "planes"
std::string baseName(const std::string& path);
// With a line break for each "\n".
std::string withLineBreaks(std::string text);

}  // namespace assetc
