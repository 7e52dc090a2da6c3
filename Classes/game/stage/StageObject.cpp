/*
 * Copies an object's fields, narrowed to 16 bits, with the current load count; comparing that
 * count later shows whether another scene has been loaded since.
 */
#include "game/stage/StageObject.h"

#include "game/stage/ScenesM.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace zok {

StageObject::StageObject(int index) : index_(index), sceneLoad_(ScenesM::loadCount) {
    for (int field = 0; field < field::kCount; ++field) {
        fields_[field] = int16_t(the<cc::SceneDataManager>().getObjectBaseInfo(index, field));
    }
}

bool StageObject::isOfLoadedScene() const {
    return sceneLoad_ == ScenesM::loadCount;
}

}  // namespace zok
