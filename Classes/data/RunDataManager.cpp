/*
 * Fills the design tables in two calls, both to be made after the workbook has been read. Each
 * table is one shared object, reached by its class; the keyed ones are also filed by pointer, so
 * that they can be looked up with a `Type`.
 */
#include "data/RunDataManager.h"

#include "data/EquipmentTables.h"
#include "data/LotteryTables.h"
#include "data/PvpTables.h"
#include "data/RDAirIDData.h"
#include "data/RDBattlePassData.h"
#include "data/RDChirstmasData.h"
#include "data/RDEmojiData.h"
#include "data/RDEndlessBoxData.h"
#include "data/RDGoodsData.h"
#include "data/RDMessageBoxData.h"
#include "data/RDShopBoxRewardData.h"
#include "data/RDStarRewardData.h"
#include "data/StageTables.h"
#include "data/StarMapTables.h"
#include "data/TaskTables.h"
#include "data/WingmanTables.h"

namespace zok {

void RunDataManager::initDatas() {
    initTables<RDNormalData, RDWaveData, RDEndlessData, RDPvpData, RDPvp1Data, RDPvp11Data,
               RDLotteryData, RDLotteryData_2, RDLotteryData_3, RDLotteryData_4, RDLotteryData_5,
               RDAchievementData, RDAirIDData, RDAirIDData2, RDDailyTaskData_1, RDDailyTaskData_2,
               RDDailyTaskData_3, RDBosssData, RDSignData, RDWingmanIDData, RDZhuanQData,
               RDLuckyBoxData, RDLotteryData_6, RDLotteryData_7, RDChirstmasData, RDNewPvpData>();

    // Key and class belong together: `getTable` with a key casts dynamically, so asking for a
    // class that does not fit the table filed here gives null.
    addTable<RDImpactData>(Impact);
    addTable<RDPvpBoxUpData>(PvpBoxUp);
    addTable<RDPvpBoxDownData>(PvpBoxDown);
    addTable<RDPvpProp1stData>(PvpProp1st);
    addTable<RDPvpProp2ndData>(PvpProp2nd);
    addTable<RDPvpProp3thData>(PvpProp3th);
    addTable<RDPvpRewardTypeData>(PvpRewardType);
    addTable<RDPvpShopData>(PvpShop);
    addTable<RDstarAreaData>(StarArea);
    addTable<RDstarOrbitData>(StarOrbit);
    addTable<RDstarData>(Star);
    addTable<RDUnknowData>(Unknow);
    addTable<RDUnknowTypeData>(UnknowType);
    addTable<RDequipData>(Equip);
    addTable<RDequipEffectData>(EquipEffect);
}

// Shop prizes and star rewards copy their goods record while they are built, so goods read after
// them would leave them with empty ones.
void RunDataManager::initSingleTables() {
    // The goods come first, because the others show them.
    initTables<RDGoodsData, RDEmojiData, RDEndlessBoxData, RDBattlePassData, RDShopBoxRewardData,
               RDStarRewardData, RDMessageBoxData>();
}

}  // namespace zok
