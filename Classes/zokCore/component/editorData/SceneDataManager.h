#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace cc {

class InputStream;

// The level editor's scene that is being played: kinds of objects, and where each object stands
// and what it does. Reached through `SingletonT`.
//
// An object is a row of numbered fields. Questions outside the scene give 0 or an empty text.
class SceneDataManager {
public:
    // Loads the scene of that number in place of the one before; gives its file's name.
    std::string initWithSceneID(int scene);
    void initWithSceneFile(const std::string& name);

    int getSceneID() const { return sceneId_; }
    int getObjectCount() const { return static_cast<int>(objects_.size()); }

    int getObjectBaseInfo(int object, int field) const;
    int getObjectExInfo(int object, int base, int offset) const {
        return getObjectBaseInfo(object, base + offset);
    }
    // Keeps the low 16 bits.
    void setObjectBaseInfo(int object, int field, int value);
    int getObjectDataTypeByActorID(int object) const;

    const std::string& getObjectClassName(int kind) const { return classAt(kind).name; }
    int getObjectClassFlag(int kind) const { return classAt(kind).flags; }
    int getObjectClassAIType(int kind) const { return classAt(kind).aiType; }
    int getObjectClassAIID(int kind) const { return classAt(kind).aiId; }

private:
    struct ObjectClass {
        uint16_t aiId = 0;
        int8_t aiType = 0;
        uint8_t flags = 0;
        std::string name;
    };
    struct Object {
        std::vector<int16_t> fields;
        uint8_t dataType = 0;
    };

    void readClass(InputStream& in);
    void readObject(InputStream& in);
    const ObjectClass& classAt(int kind) const;
    bool hasField(int object, int field) const;

    int sceneId_ = 0;
    std::vector<ObjectClass> classes_;
    std::vector<Object> objects_;
};

}  // namespace cc
