/*
 * Loads one scene into two tables, the kinds of objects and the objects themselves, and answers
 * from them by index. SceneCommonDataManager turns a scene's number into a file name, so it has to
 * be loaded before initWithSceneID is called. Each load empties both tables first, which also
 * discards what setObjectBaseInfo has changed.
 */
#include "zokCore/component/editorData/SceneDataManager.h"

#include "engine/base/Lists.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorFile.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

namespace cc {

std::string SceneDataManager::initWithSceneID(int scene) {
    sceneId_ = scene;
    const std::string& name = the<SceneCommonDataManager>().getSceneFileName(scene);
    initWithSceneFile(name);
    return name;
}

// Called directly, it leaves the scene's number as it was; initWithSceneID is what sets it.
void SceneDataManager::initWithSceneFile(const std::string& name) {
    classes_.clear();
    objects_.clear();
    readEditorFile(the<GlobleConfig>().getSceneDataPath(name), [this](InputStream& in) {
        // What only the editor reads.
        in.ReadStringUTF8();
        in.ReadJInt32();
        for (int i = 0; i < 3; ++i) in.ReadStringUTF8();

        // The kinds stand before the objects in the file, so these two loops cannot change places.
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) readClass(in);
        for (int left = in.ReadJUInt16(); left > 0 && !in.ranOut(); --left) readObject(in);
        return !in.ranOut();
    });
}

void SceneDataManager::readClass(InputStream& in) {
    ObjectClass kind;
    kind.aiId = in.ReadJUInt16();
    kind.aiType = in.ReadInt8();
    kind.flags = in.ReadUInt8();
    kind.name = in.ReadStringUTF8();
    // A record cut off by the end of the data is left out. The ones before it keep their numbers.
    if (!in.ranOut()) classes_.push_back(std::move(kind));
}

void SceneDataManager::readObject(InputStream& in) {
    for (int text = 0; text < 3; ++text) in.ReadStringUTF8();
    in.ReadJInt16();

    Object object;
    object.fields = in.ReadArray1Int16();
    object.dataType = in.ReadUInt8();
    if (!in.ranOut()) objects_.push_back(std::move(object));
}

bool SceneDataManager::hasField(int object, int field) const {
    // The object is tested first, because the last comparison already uses it as an index.
    return object >= 0 && object < getObjectCount() && field >= 0 &&
           field < static_cast<int>(objects_[object].fields.size());
}

int SceneDataManager::getObjectBaseInfo(int object, int field) const {
    return hasField(object, field) ? objects_[object].fields[field] : 0;
}

void SceneDataManager::setObjectBaseInfo(int object, int field, int value) {
    // A value beyond 16 bits wraps: 70000 is kept as 4464, and 40000 reads back as -25536.
    if (hasField(object, field)) objects_[object].fields[field] = static_cast<int16_t>(value);
}

int SceneDataManager::getObjectDataTypeByActorID(int object) const {
    return object >= 0 && object < getObjectCount() ? objects_[object].dataType : 0;
}

const SceneDataManager::ObjectClass& SceneDataManager::classAt(int kind) const {
    // Stands in for an unknown kind, with zeros and an empty name, so that the getters need no
    // check of their own.
    static const ObjectClass kNone;
    return engine::hasIndex(classes_, kind) ? classes_[kind] : kNone;
}

}  // namespace cc
