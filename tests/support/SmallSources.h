#pragma once

#include <string>
#include <vector>

#include "TempFolder.h"
#include "tools/assetc/Compiler.h"

// A folder with one small source of every kind, which compiles without a problem. A test changes
// what it is about and compiles again.
class SmallSources {
public:
    SmallSources() { reset(); }

    // Takes every change back; what was compiled stays.
    void reset();
    void write(const std::string& name, const std::string& text);
    void remove(const std::string& name);
    // Puts a sheet of the real game behind those of the small workbook.
    void addSheet(const std::string& file);

    // Gives the problems.
    std::vector<std::string> compile() { return compileAll().problems; }
    assetc::Findings compileAll();
    std::string output(const std::string& name) const { return folder_.file("out/" + name); }

private:
    TempFolder folder_;
    std::vector<assetc::SheetForm> sheets_;
};
