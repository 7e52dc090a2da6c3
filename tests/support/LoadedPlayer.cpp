/*
 * Sets the asset folder first, because gamedata.bin is named without a path, then reads the
 * tables, and only after them loads the player, the wingmen, the ranked battles and the live room.
 */
#include "tests/support/LoadedPlayer.h"

#include "data/RunDataManager.h"
#include "engine/service/Files.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/editorData/EditorDataManager.h"

void loadPlayerWithTables() {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    the<cc::EditorDataManager>().initGameDataWithFile("gamedata.bin");
    the<zok::RunDataManager>().initDatas();
    the<zok::RunDataManager>().initSingleTables();
    player().load();
    money();
    wingmen().load();
    rankedPvp().load();
    liveRoom().load();
}
