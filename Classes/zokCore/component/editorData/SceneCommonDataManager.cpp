/*
 * Reads the editor's shared tables in one pass and answers from them afterwards. A number is the
 * place of an entry in its list, counted from 0, so the third animation has the number 2. The
 * paths of additive pictures are built by GlobleConfig during the load, so its answers must
 * already be right by then.
 */
#include "zokCore/component/editorData/SceneCommonDataManager.h"

#include "engine/base/Lists.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

void SceneCommonDataManager::initWithFile(const std::string& path) {
    *this = {};
    readEditorFile(path, [this](InputStream& in) {
        // What is skipped here and below matters to the editor only.
        for (int i = 0; i < 4; ++i) in.ReadJInt16();
        for (int left = in.ReadJUInt16(); left > 0 && !in.ranOut(); --left) {
            in.Skip(4);
            animations_.push_back(in.ReadStringUTF8());
            // When a name is listed twice, the later number wins here, though both numbers still
            // lead to the name.
            animationNumbers_[animations_.back()] = static_cast<int>(animations_.size()) - 1;
        }
        for (int left = in.ReadJUInt16(); left > 0 && !in.ranOut(); --left) {
            scenes_.push_back(in.ReadStringUTF8());
            for (int i = 0; i < 3; ++i) in.ReadStringUTF8();
        }
        const auto& config = the<GlobleConfig>();
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
            const std::string picture = in.ReadStringUTF8();
            // The key is the full path, not the name in the file, so isImageNeedBlendAdditive must
            // be asked with a path built the same way.
            if (in.ReadBool()) additivePictures_.insert(config.getAnimationImagePath(picture));
        }
        return !in.ranOut();
    });
}

const std::string& SceneCommonDataManager::getAniFileNameByClassID(int animation) const {
    // Static, because the caller gets a reference that must outlive the call.
    static const std::string kUnknown = "__cantFind__";
    const bool listed = engine::hasIndex(animations_, animation);
    return listed ? animations_[static_cast<size_t>(animation)] : kUnknown;
}

int SceneCommonDataManager::getClassIDByAniFileName(const std::string& name) const {
    const auto found = animationNumbers_.find(name);
    return found == animationNumbers_.end() ? -1 : found->second;
}

const std::string& SceneCommonDataManager::getSceneFileName(int scene) const {
    static const std::string kNone;
    const bool listed = engine::hasIndex(scenes_, scene);
    return listed ? scenes_[static_cast<size_t>(scene)] : kNone;
}

const std::string& SceneCommonDataManager::getClipAnimationTextureFullPath(
    const std::string& name) {
    // An entry that exists is left as it is. Adding other names does not move it, so the reference
    // holds until initWithFile replaces the map.
    return picturePaths_.emplace(name, the<GlobleConfig>().getAnimationImagePath(name))
        .first->second;
}

}  // namespace cc
