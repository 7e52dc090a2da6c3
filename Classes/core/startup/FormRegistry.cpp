/*
 * Ties the names of forms to the classes that run them. The framework's own controls go in first;
 * each later line then hands UIManager a name and a small function that calls the class's create()
 * with the parameters it is given. What counts is the pair of name and class: the groups only help
 * the reader, and a mistyped name still compiles. The scenes and the script steps use the same
 * names to find or open forms, so a name can't be changed here alone.
 */
#include "core/startup/RuntimeConfigManager.h"
#include "game/uiform/account/FormCDkeyUI.h"
#include "game/uiform/account/FormCloudArchive.h"
#include "game/uiform/account/FormCloudChoose.h"
#include "game/uiform/account/FormFBSucessRewardUI.h"
#include "game/uiform/account/FormLanguageUI.h"
#include "game/uiform/account/FormRateUsUI.h"
#include "game/uiform/account/FormSetUI.h"
#include "game/uiform/account/FormUserInfoUI.h"
#include "game/uiform/account/FormWebShowUI.h"
#include "game/uiform/ads/FormADsUsUI.h"
#include "game/uiform/ads/FormAdLoadingUI.h"
#include "game/uiform/ads/FormJewelADUI.h"
#include "game/uiform/ads/FormOfflineUI.h"
#include "game/uiform/ads/FormRemoveADOneDayTipUI.h"
#include "game/uiform/ads/FormRemoveADOneDayUI.h"
#include "game/uiform/ads/FormRewardAdLoadingUI.h"
#include "game/uiform/battle/FormFirstResurgenceUI.h"
#include "game/uiform/battle/FormGameL.h"
#include "game/uiform/battle/FormLose.h"
#include "game/uiform/battle/FormLose4UI.h"
#include "game/uiform/battle/FormNormal1Win.h"
#include "game/uiform/battle/FormPauseUI.h"
#include "game/uiform/battle/FormSceondResurgenceUI.h"
#include "game/uiform/common/FormExitUI.h"
#include "game/uiform/common/FormMessageBox.h"
#include "game/uiform/common/FormMessageBox1.h"
#include "game/uiform/common/FormModeTips.h"
#include "game/uiform/common/FormMoneyUI.h"
#include "game/uiform/common/FormTipsUI.h"
#include "game/uiform/common/FormWarningUI.h"
#include "game/uiform/common/FormWenHaoUI.h"
#include "game/uiform/front/FormCoverUI.h"
#include "game/uiform/front/FormLoadingUI.h"
#include "game/uiform/front/FormLogoUI.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "game/uiform/front/FormPreLoadUI.h"
#include "game/uiform/hangar/FormPlaneAdvance.h"
#include "game/uiform/hangar/FormPlaneBuyUI.h"
#include "game/uiform/hangar/FormPlaneUpgrade.h"
#include "game/uiform/hangar/FormRecommodUI.h"
#include "game/uiform/hangar/FormUpgradeADUI.h"
#include "game/uiform/hangar/FormUpgradeUI.h"
#include "game/uiform/live/FormChatRoom.h"
#include "game/uiform/live/FormEnterRoomId.h"
#include "game/uiform/live/FormLegion.h"
#include "game/uiform/live/FormNewPvp.h"
#include "game/uiform/live/FormNewPvpLose.h"
#include "game/uiform/live/FormNewPvpWin.h"
#include "game/uiform/live/FormPvpChoose.h"
#include "game/uiform/live/FormPvpEnd.h"
#include "game/uiform/live/FormPvpReady.h"
#include "game/uiform/map/FormChoose.h"
#include "game/uiform/map/FormChoosePlanePropUI.h"
#include "game/uiform/map/FormMapInUI.h"
#include "game/uiform/map/FormNormalUI.h"
#include "game/uiform/map/FormPlaneEnterUI.h"
#include "game/uiform/map/FormPropShopUI.h"
#include "game/uiform/merge/Form10DrawBoxUI.h"
#include "game/uiform/merge/Form1DrawBoxUI.h"
#include "game/uiform/merge/FormRecycleUsUI.h"
#include "game/uiform/merge/FormUFOUI.h"
#include "game/uiform/merge/FormUnlockNewAirPlaneUI.h"
#include "game/uiform/merge/FormWingmanUI.h"
#include "game/uiform/merge/FormWmLuckyBxoUI.h"
#include "game/uiform/merge/FormWmShopUI.h"
#include "game/uiform/modes/FormBattlePassUI.h"
#include "game/uiform/modes/FormBossLose.h"
#include "game/uiform/modes/FormBossUI.h"
#include "game/uiform/modes/FormBossWin.h"
#include "game/uiform/modes/FormEndless1Win.h"
#include "game/uiform/modes/FormEndlessBox.h"
#include "game/uiform/modes/FormEndlessBoxOpenInfo.h"
#include "game/uiform/modes/FormEndlessRewadeUI.h"
#include "game/uiform/modes/FormEvents.h"
#include "game/uiform/modes/FormGetBossRewardUI.h"
#include "game/uiform/modes/FormOldEndlessEnterUI.h"
#include "game/uiform/modes/FormSignInUI.h"
#include "game/uiform/modes/FormStarReward.h"
#include "game/uiform/modes/FormTaskAndAchievementUI.h"
#include "game/uiform/modes/FormfiftyJewelUI.h"
#include "game/uiform/ranked/FormAllPvpUI.h"
#include "game/uiform/ranked/FormMatchUI.h"
#include "game/uiform/ranked/FormMatchingUI.h"
#include "game/uiform/ranked/FormOpenPvpBoxUI.h"
#include "game/uiform/ranked/FormPvpDataUI.h"
#include "game/uiform/ranked/FormPvpIntroduce.h"
#include "game/uiform/ranked/FormPvpMineUI.h"
#include "game/uiform/ranked/FormPvpRankUpUI.h"
#include "game/uiform/ranked/FormPvpShopUI.h"
#include "game/uiform/ranked/FormPvpUI.h"
#include "game/uiform/ranked/FormPvpUnlockTipUI.h"
#include "game/uiform/ranked/FormPvpWin.h"
#include "game/uiform/ranked/FormRankBoxUI.h"
#include "game/uiform/store/FormBoxOpening.h"
#include "game/uiform/store/FormBoxUI.h"
#include "game/uiform/store/FormBuyTryPlaneUI.h"
#include "game/uiform/store/FormGetCallBackUI.h"
#include "game/uiform/store/FormGetItemUI.h"
#include "game/uiform/store/FormJewelCBellUI.h"
#include "game/uiform/store/FormLottery1UI.h"
#include "game/uiform/store/FormLotteryUI.h"
#include "game/uiform/store/FormLuckyAndBox.h"
#include "game/uiform/store/FormNewGetItems.h"
#include "game/uiform/store/FormNewNormalBox.h"
#include "game/uiform/store/FormNewbieGift.h"
#include "game/uiform/store/FormPackOffer.h"
#include "game/uiform/store/FormPlaneGift.h"
#include "game/uiform/store/FormShop.h"
#include "game/uiform/store/FormShortCoinAndJewelUI.h"
#include "game/uiform/store/FormVIPRewardUI.h"
#include "game/uiform/store/FormWQZengUI.h"
#include "zokCore/component/ui/UIControlCreators.h"

namespace zok {

// A form that has no line here is built from its layout alone.
void RuntimeConfigManager::registerUI() {
    // The calls below with a class in angle brackets are no recursion: they pick the template of
    // the same name in the header, which takes a form name, while this method takes nothing.
    cc::registerUIDefaultCreater();

    // What all share.
    registerUI<FormMessageBox>("tan_tips1");
    registerUI<FormMessageBox1>("tan_tips2");
    registerUI<FormModeTips>("plan_tips");
    registerUI<FormMoneyUI>("money2");
    registerUI<FormExitUI>("quit");
    // Form names are plain strings and may begin with a digit, which no C++ class name can. The
    // class can't be derived from the name, so each pair is spelled out.
    registerUI<FormWarningUI>("48zi");
    // Eleven names share one class, so its type alone doesn't tell which of them an object serves.
    // Another form of this kind needs just one more string in the list. The strings are literals
    // and outlive the loop, so passing bare pointers on is fine.
    for (const char* help :
         {"bosswenhao", "boxwenhao", "endlessw1", "luckywen", "gamewen", "shipwen", "upgradew",
          "dailywen", "zhuanwen", "chouwenhao", "liaowen"}) {
        registerUI<FormWenHaoUI>(help);
    }

    // From the logo to the end of a level.
    registerUI<FormPreLoadUI>("preload");
    registerUI<FormLogoUI>("logo");
    // CoverScene passes this very name to initWithForm(), so the two strings have to change
    // together.
    registerUI<FormCoverUI>("cover");
    // LoadingScene::goOn() looks this name up as a FormLoadingUI and calls finish() on it. Name
    // and class must therefore stay a pair; another class here would not fit that lookup.
    registerUI<FormLoadingUI>("loading");
    registerUI<FormMainMenuUI>("interface");
    // GameScene starts with this form. It is not "battle", which is tied to FormNormalUI further
    // down and belongs to the way into a battle.
    registerUI<FormGameL>("battle_ui");

    // In a battle, and at its end.
    registerUI<FormPauseUI>("pause");
    registerUI<FormFirstResurgenceUI>("saveme");
    registerUI<FormSceondResurgenceUI>("savemezuan");
    registerUI<FormLose>("lose");
    registerUI<FormLose4UI>("sssupport");
    registerUI<FormNormal1Win>("win1");
    // The groups don't follow the folders: this class comes from the folder common, the others of
    // this group from battle.
    registerUI<FormTipsUI>("adstixing");
    // From the level map into a battle.
    registerUI<FormNormalUI>("battle");
    registerUI<FormMapInUI>("gamein");
    registerUI<FormChoosePlanePropUI>("selectship");
    registerUI<FormPropShopUI>("buyitem");
    registerUI<FormPlaneEnterUI>("_enter");
    registerUI<FormChoose>("choose");
    // Another one from a different folder: its header lies in modes, those of the other map forms
    // in map.
    registerUI<FormOldEndlessEnterUI>("endless1");

    // Videos and adverts.
    registerUI<FormRewardAdLoadingUI>("loading2");
    registerUI<FormAdLoadingUI>("loading3");
    registerUI<FormADsUsUI>("ads");
    // Differs by one digit from "feidie", which belongs to FormUFOUI in the merge game.
    registerUI<FormJewelADUI>("feidie2");
    registerUI<FormOfflineUI>("offline");
    registerUI<FormRemoveADOneDayUI>("21quads");
    registerUI<FormRemoveADOneDayTipUI>("doyoulike");

    // The hangar.
    registerUI<FormUpgradeUI>("plane1");
    // These three names differ only in the last digit: 1 buys, 2 upgrades, 3 advances, going by
    // the classes. Swapping two of them would compile and put the wrong class behind each layout.
    registerUI<FormPlaneBuyUI>("level_t_1");
    registerUI<FormPlaneUpgrade>("level_t_2");
    registerUI<FormPlaneAdvance>("level_t_3");
    registerUI<FormUpgradeADUI>("zhulijinbi");
    registerUI<FormRecommodUI>("recommend");

    // The merge game.
    registerUI<FormWingmanUI>("wingman");
    registerUI<FormRecycleUsUI>("huishou");
    registerUI<FormWmShopUI>("zhuanshop");
    registerUI<FormUFOUI>("feidie");
    registerUI<FormUnlockNewAirPlaneUI>("zjiesuo");
    registerUI<FormWmLuckyBxoUI>("liaojichou");
    registerUI<Form1DrawBoxUI>("danchou");
    registerUI<Form10DrawBoxUI>("10chou");

    // The store.
    registerUI<FormNewGetItems>("get_ban");
    registerUI<FormGetItemUI>("getitem");
    registerUI<FormGetCallBackUI>("getrichang");
    registerUI<FormWQZengUI>("wq_zeng");
    registerUI<FormShortCoinAndJewelUI>("morestar");
    registerUI<FormShop>("shop1");
    // The whole string decides, not its beginning: "luckybox" gives FormLotteryUI, "luckybox1"
    // gives FormLottery1UI and "luckybt" gives FormLuckyAndBox.
    registerUI<FormLotteryUI>("luckybox");
    registerUI<FormLottery1UI>("luckybox1");
    registerUI<FormLuckyAndBox>("luckybt");
    // The three gift classes and the three pack classes after them have no include of their own
    // name; they arrive through other headers of the list. An include whose name appears nowhere
    // below, such as FormPackOffer.h, is therefore not proven to be unused.
    registerUI<FormGift1UI>("999bao");
    registerUI<FormGift2UI>("1999bao");
    registerUI<FormGift3UI>("2999bao");
    registerUI<FromSupplyPackUI>("supplypack");
    registerUI<FromTravelingPackUI>("tpack");
    registerUI<FromSuperPackUI>("valuepack");
    registerUI<FormNewbieGift>("newplayer");
    registerUI<FormVIPRewardUI>("vipzuan");
    registerUI<FormBuyTryPlaneUI>("dazhe399");
    registerUI<FormPlaneGift>("feijilibao");
    registerUI<FormBoxUI>("box");
    // Easily mixed up with the next line: "box0" belongs to FormNewNormalBox, "box1" to
    // FormNormalBoxRewardUI. The latter and FormEpicBoxRewardUI also come from a header with
    // another name.
    registerUI<FormNewNormalBox>("box0");
    registerUI<FormNormalBoxRewardUI>("box1");
    registerUI<FormEpicBoxRewardUI>("box2");
    registerUI<FormJewelCBellUI>("sdj_dh");

    // Modes and events.
    registerUI<FormEvents>("events");
    registerUI<FormEndlessBoxOpenInfo>("boxdaoshu");
    // Written with one s, like "endleswin1" below, whereas "endless1" above has two. The spelling
    // is the key, so tidying it in this place alone would cut the class off from its form.
    registerUI<FormEndlessBox>("endlesbox");
    registerUI<FormEndless1Win>("endleswin1");
    // Nothing in this name points to the endless mode; the class is the better thing to search
    // for.
    registerUI<FormEndlessRewadeUI>("general");
    registerUI<FormBossUI>("boss");
    registerUI<FormBossWin>("bosswin");
    registerUI<FormBossLose>("bosslose");
    registerUI<FormGetBossRewardUI>("boss_gold");
    registerUI<FormBattlePassUI>("battlepass");
    registerUI<FormTaskAndAchievementUI>("taskmenu");
    registerUI<FormSignInUI>("signin");
    registerUI<FormStarReward>("xxjiangli");
    registerUI<FormfiftyJewelUI>("50zuannext");

    // Ranked matches.
    registerUI<FormAllPvpUI>("newpvpzjm");
    registerUI<FormPvpIntroduce>("pvpjieshao");
    registerUI<FormPvpUnlockTipUI>("pvptanban");
    registerUI<FormPvpUI>("pvp_zhu");
    registerUI<FormPvpMineUI>("pvp_mlv");
    registerUI<FormRankBoxUI>("pvp_reward");
    registerUI<FormPvpShopUI>("pvp_shop");
    // FormMatchingUI and FormMatchUI are two forms: the first is "pvp_match", the second "pipei".
    registerUI<FormMatchingUI>("pvp_match");
    registerUI<FormMatchUI>("pipei");
    // Names and classes cross here: "pvp_end" is FormPvpWin, while "pvp_win" in the next group is
    // FormPvpEnd. Search for the string when you start from a layout, and for the class when you
    // start from code.
    registerUI<FormPvpWin>("pvp_end");
    registerUI<FormPvpDataUI>("pvpdate");
    registerUI<FormPvpRankUpUI>("pvp_updown");
    registerUI<FormOpenPvpBoxUI>("pvp_xiang1");

    // Live matches and the chat.
    registerUI<FormPvpReady>("pvp_1v1");
    registerUI<FormPvpChoose>("pvp_yz");
    registerUI<FormEnterRoomId>("pvp_room");
    registerUI<FormNewPvp>("newpvp1");
    registerUI<FormNewPvpWin>("newpvpwin");
    registerUI<FormNewPvpLose>("newpvplose");
    registerUI<FormPvpEnd>("pvp_win");
    registerUI<FormChatRoom>("chat_room");
    registerUI<FormLegion>("legion");

    // Settings and the account.
    registerUI<FormSetUI>("setting");
    registerUI<FormLanguageUI>("language");
    registerUI<FormCDkeyUI>("R_code");
    registerUI<FormRateUsUI>("appraise");
    registerUI<FormWebShowUI>("web");
    registerUI<FormCloudArchive>("cloud");
    registerUI<FormCloudChoose>("cloud_xz");
    registerUI<FormUserInfoUI>("fb_deng");
    // A further form class needs its include at the top and a line like this one, before the first
    // form of that name is made.
    registerUI<FormFBSucessRewardUI>("fb_reward");
}

}  // namespace zok
