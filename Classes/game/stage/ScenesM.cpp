/*
 * Makes an editor scene the loaded one and counts the load, so older copies of objects can be told
 * apart.
 */
#include "game/stage/ScenesM.h"

#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace zok {

void ScenesM::load(int id) {
    sceneId = id;
    ++loadCount;
    the<cc::SceneDataManager>().initWithSceneID(id);
}

}  // namespace zok
