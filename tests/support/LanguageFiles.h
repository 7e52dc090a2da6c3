#pragma once

#include <string>

#include "TempFolder.h"

// Files of three languages that the game finds while this lives. English is the source language; cn
// and kr have fonts, and only cn has translations.
class LanguageFiles {
public:
    LanguageFiles();

    std::string file(const std::string& name) const { return folder_.file(name); }

private:
    TempFolder folder_;
};
