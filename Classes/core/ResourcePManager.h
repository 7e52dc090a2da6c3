#pragma once

#include <string>
#include <vector>

// The list of what is loaded ahead behind the logo. Reached through `cc::SingletonT`.
class ResourcePManager {
public:
    // As the logo form tells them apart; the file lists no single sounds.
    enum Kind { ParticleList = 1, Music = 4, Sound = 5, Png = 7, Jpg = 8, Skeleton = 10 };

    struct Resource {
        std::string name;
        int kind;
    };

    // Adds what the file names: one object with a list of names for each kind.
    void loadResourceConfig(const char* path);

    // By kind, and in the order of the file within a kind.
    const std::vector<Resource>& getResources() const { return resources_; }

private:
    std::vector<Resource> resources_;
};
