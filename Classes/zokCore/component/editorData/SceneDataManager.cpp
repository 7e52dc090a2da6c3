#include "zokCore/component/editorData/SceneDataManager.h"

#include "core/ByteReader.h"
#include "engine/base/Lists.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

namespace cc {

std::string SceneDataManager::initWithSceneID(int scene) {
    sceneId_ = scene;
    const std::string& name = the<SceneCommonDataManager>().getSceneFileName(scene);
    initWithSceneFile(name);
    return name;
}

void SceneDataManager::initWithSceneFile(const std::string& name) {
    classes_.clear();
    objects_.clear();
    zok::ByteReader file(the<GlobleConfig>().getSceneDataPath(name));

    // What only the editor reads.
    file.text();
    file.number<int32_t>();
    for (int i = 0; i < 3; ++i) file.text();

    const int classes = file.number<int16_t>();
    for (int i = 0; i < classes && !file.ranOut(); ++i) {
        ObjectClass kind;
        kind.aiId = file.number<uint16_t>();
        kind.aiType = file.number<int8_t>();
        kind.flags = file.number<uint8_t>();
        kind.name = file.text();
        if (!file.ranOut()) classes_.push_back(std::move(kind));
    }

    const int objects = file.number<uint16_t>();
    for (int i = 0; i < objects && !file.ranOut(); ++i) {
        for (int text = 0; text < 3; ++text) file.text();
        file.number<int16_t>();

        Object object;
        const int fields = file.number<int16_t>();
        for (int field = 0; field < fields && !file.ranOut(); ++field) {
            object.fields.push_back(file.number<int16_t>());
        }
        object.dataType = file.number<uint8_t>();
        if (!file.ranOut()) objects_.push_back(std::move(object));
    }
}

bool SceneDataManager::hasField(int object, int field) const {
    return object >= 0 && object < getObjectCount() && field >= 0 &&
           field < static_cast<int>(objects_[object].fields.size());
}

int SceneDataManager::getObjectBaseInfo(int object, int field) const {
    return hasField(object, field) ? objects_[object].fields[field] : 0;
}

void SceneDataManager::setObjectBaseInfo(int object, int field, int value) {
    if (hasField(object, field)) objects_[object].fields[field] = static_cast<int16_t>(value);
}

int SceneDataManager::getObjectDataTypeByActorID(int object) const {
    return object >= 0 && object < getObjectCount() ? objects_[object].dataType : 0;
}

const SceneDataManager::ObjectClass& SceneDataManager::classAt(int kind) const {
    static const ObjectClass kNone;
    return engine::hasIndex(classes_, kind) ? classes_[kind] : kNone;
}

}  // namespace cc
