// Makes the game's asset files. usage: assetc SOURCES OUTPUT REMARKS
//
// Translations that are missing or left over stop nobody who tries things out: they are written to
// the file REMARKS, which a test wants to be empty.
#include <cstdio>

#include "tools/assetc/Compiler.h"
#include "tools/assetc/base/Text.h"

int main(int argc, char** argv) {
    if (argc != 4) {
        std::fprintf(stderr, "usage: assetc SOURCES OUTPUT REMARKS\n");
        return 2;
    }
    // Without it the build knows that the assets are not finished, also when the mistake goes with
    // the file that had it.
    std::remove(argv[3]);
    const assetc::Findings findings = assetc::compile(argv[1], argv[2]);
    for (const std::string& problem : findings.problems) {
        std::fprintf(stderr, "%s\n", problem.c_str());
    }
    if (!findings.problems.empty()) return 1;

    std::string remarks;
    for (const std::string& remark : findings.translations) {
        std::fprintf(stderr, "warning: %s\n", remark.c_str());
        remarks += remark + '\n';
    }
    if (assetc::writeText(argv[3], remarks)) return 0;
    std::fprintf(stderr, "%s: cannot be written\n", argv[3]);
    return 1;
}
