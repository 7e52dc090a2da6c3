// Makes the game's asset files. usage: assetc SOURCES OUTPUT
#include <cstdio>

#include "tools/assetc/Compiler.h"

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: assetc SOURCES OUTPUT\n");
        return 2;
    }
    const std::vector<std::string> problems = assetc::compile(argv[1], argv[2]);
    for (const std::string& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
    return problems.empty() ? 0 : 1;
}
