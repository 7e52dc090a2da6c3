#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace cc {

// What all scenes of the level editor share: the animations by their numbers, the scenes by
// theirs, and which pictures glow. Read once at start, then only asked; reached through
// `SingletonT`.
class SceneCommonDataManager {
public:
    void initWithFile(const std::string& path);

    // "__cantFind__" for a number that is not listed.
    const std::string& getAniFileNameByClassID(int animation) const;
    // -1 for an unknown name.
    int getClassIDByAniFileName(const std::string& name) const;
    // Empty for a number that is not listed.
    const std::string& getSceneFileName(int scene) const;
    // Whether the picture of that path is drawn as light.
    bool isImageNeedBlendAdditive(const std::string& path) const {
        return additivePictures_.count(path) > 0;
    }
    // Where a clip's picture lies. The answer is remembered.
    const std::string& getClipAnimationTextureFullPath(const std::string& name);
    bool isClipAnimationTextureFullPathExist(const std::string& name) const {
        return picturePaths_.count(name) > 0;
    }

private:
    std::vector<std::string> animations_;
    std::unordered_map<std::string, int> animationNumbers_;
    std::vector<std::string> scenes_;
    std::unordered_set<std::string> additivePictures_;
    std::unordered_map<std::string, std::string> picturePaths_;
};

}  // namespace cc
