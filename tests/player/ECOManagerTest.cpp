/*
 * Drives money() through gains, expenses, restarts and out-of-range saves, and checks what the
 * purse then holds, stores and announces. Direct changes are booked at once, while the temporary
 * gains wait until a reset call collects them. The balances come back through player().load(), so
 * a test that expects saved money loads the player first. The later tests share a fixture with a
 * form system and a host whose calls are recorded, because a decision may open a pop-up and prices
 * come from outside.
 */
#include <gmock/gmock.h>

#include <climits>

#include "engine/base/MainThread.h"
#include "engine/scene/Scene.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/GameRun.h"
#include "tests/support/JavaHost.h"
#include "tests/support/Layouts.h"

namespace {

TEST(ECOManagerTest, BalancesOutliveARestartAndNeverLeaveTheirRange) {
    runGame([] {
        player().load();
        money().plusCoin(INT_MAX);
        money().plusCoin(1);
        EXPECT_EQ(money().getCoin(), INT_MAX);
        money().plusJewel(40);
        money().plusJewel(-15);
        money().plusStars(9);
        // Stars reach the store only with the save that names them. The 9 go out here, the tenth
        // is added before SAVE_BELL_ALL and is gone in the next run. Coins and jewels need no such
        // call.
        money().save(SAVE_STAR);
        money().plusStars(1);
        money().save(SAVE_BELL_ALL);
    });
    runGame([] {
        player().load();
        EXPECT_EQ(money().getCoin(), INT_MAX);
        EXPECT_EQ(money().getJewel(), 25);
        EXPECT_EQ(money().stars(), 9);
        // INT_MIN has no positive counterpart in int, so the booked cost has to stop at INT_MAX.
        // The balance would come to -1 and stops at 0, which is why 60 coins follow: the reset
        // needs something to clear.
        money().plusCoin(INT_MIN);
        EXPECT_EQ(player().accCostCoinCount(), INT_MAX);
        money().plusCoin(60);
        money().resetCoinAndJewel();
        EXPECT_EQ(money().getCoin() + money().getJewel(), 0);
    });
}

TEST(ECOManagerTest, GainsThatNoFormHasShownComeBackOnce) {
    runGame([] {
        player().load();
        money().plusCoin(700);
        money().plusTempCoinNum(50);
        money().plusTempJewelNum(3);
    });
    // The second run finds 700 and collects the waiting 50; the third finds 750 and must collect
    // nothing. A gain left in the store after its collection would make 800 here.
    for (const int before : {700, 750}) {
        runGame([before] {
            player().load();
            EXPECT_EQ(money().getCoin(), before);
            money().resetTempCoinNum();
            money().resetTempJewelNum();
            EXPECT_EQ(money().getCoin(), 750);
            EXPECT_EQ(money().getJewel(), 3);
        });
    }
}

TEST(ECOManagerTest, LoadedCountersAreBroughtIntoTheirRange) {
    auto& store = engine::KeyValueStore::get();
    player().load();
    const auto storeMasked = [&](const char* key, int slot, int value) {
        store.setInt(key, zok::SaveMasks::get().mask(slot, value));
    };
    storeMasked("coin", 3, -11099);
    storeMasked("jewel", 4, -1);
    // A level below the range is raised to 1, and 262 falls to 261, one past the 260 playable
    // levels. Each value needs its own load, because the player keeps what it read before.
    for (const auto& [stored, loaded] : {std::pair(-15556, 1), {37, 37}, {262, 261}}) {
        storeMasked("normallevel", 11, stored);
        player().load();
        EXPECT_EQ(player().topLevel(), loaded);
    }
    EXPECT_EQ(money().getCoin(), 0);
    EXPECT_EQ(money().getJewel(), 0);
}

// Keys and slots are spelled out because existing saves depend on them. If slot 11 had the offset
// 2000, level 37 would have to lie under its key as 2037.
TEST(ECOManagerTest, MaskedCountersKeepTheirKeys) {
    player().load();
    player().topLevel = 37;
    player().titanDebrisCount = 58;
    player().watchADCount = 19;
    for (const auto& [key, slot, value] :
         {std::tuple("normallevel", 11, 37), {"debriscount", 12, 58}, {"watchadcount", 10, 19}}) {
        EXPECT_EQ(engine::KeyValueStore::get().getInt(key, 0),
                  value + player().getConfusionCoefficient(slot))
            << key;
    }
}

TEST(ECOManagerTest, GainsWaitForTheMenuAndExpensesDoNot) {
    money().plusTempCoinNum(300);
    money().plusTempCoinNum(200);
    money().plusTempJewelNum(7);
    EXPECT_EQ(money().getCoin(), 0);
    money().resetTempCoinNum();
    money().resetTempCoinNum();
    money().resetTempJewelNum();
    EXPECT_EQ(money().getCoin(), 500);
    money().plusTempCoinNum(-100);
    money().plusTempJewelNum(-2);
    EXPECT_EQ(money().getCoin(), 400);
    EXPECT_EQ(money().getJewel(), 5);
}

TEST(ECOManagerTest, TheDayAndTheAchievementsCountWhatIsAskedFor) {
    money().plusCoin(200);
    // Only 200 coins are there to take, so the balance stops at 0, yet the counters book the full
    // 500. The balance can therefore not be worked out from them.
    money().plusCoin(-500);
    money().plusCoin(0);
    money().plusJewel(30);
    money().plusJewel(-10);
    EXPECT_EQ(money().getCoin(), 0);
    EXPECT_EQ(player().getDailyNumManager(9), 200);
    EXPECT_EQ(player().getDailyNumManager(7), 500);
    EXPECT_EQ(player().getDailyNumManager(8), 10);
    EXPECT_EQ(player().accCostCoinCount(), 500);
    EXPECT_EQ(player().accCostJewelCount(), 10);
}

// Whether a victory is a repeated one depends on the difficulty, and in hero mode on a record of
// its own. Level 4 is passed at difficulty 0 and pays 225 there, but 700 in hero mode, where level
// 8 is the one completed.
TEST(ECOManagerTest, ALevelPaysMuchLessTheSecondTime) {
    player().setIsPassLevelMode(1, 0);
    player().setIsPassLevelMode(3, 0);
    player().setIsPassLevelMode(4, 0);
    player().setHeroModeComplete(8);
    const struct {
        int level, difficulty;
        bool hero;
        int coins;
    } kRows[] = {
        {1, 1, false, 1000}, {3, 1, false, 420}, {4, 1, false, 700},     {1, 0, false, 62},
        {3, 0, false, 72},   {4, 0, false, 225}, {4, 0, true, 700},      {8, 0, true, 275},
        {70, 0, true, 3100}, {71, 0, true, 412}, {260, 0, false, 13500},
    };
    for (const auto& row : kRows) {
        // The mode is no argument of getAwardCoin but state of the player, so each row has to set
        // it before asking.
        player().heroModeActive = row.hero;
        EXPECT_EQ(money().getAwardCoin(row.level, row.difficulty), row.coins) << row.level;
    }
}

class PurseFormsTest : public JavaHost {
protected:
    PurseFormsTest() {
        Layouts layouts;
        layouts.form("morestar").form("online").load();
        forms.initUISystem(scene.get());
    }
    // The pop-up that the question has opened; asking twice must not open it twice.
    std::string popUpAfter(int amount, bool showForm, bool allowed) {
        EXPECT_EQ(money().decideCoin(amount, showForm), allowed);
        EXPECT_EQ(money().decideJewel(amount, showForm), allowed);
        if (!forms.isPopUpFormExit()) return "";
        const std::string name = forms.getTopPopUpForm()->getFormName();
        forms.removePopUpForm();
        // One removal has to be enough; a pop-up that is still there would come from the second
        // question.
        EXPECT_FALSE(forms.isPopUpFormExit());
        return name;
    }

    engine::RefPtr<engine::Scene> scene = engine::Scene::create();
    cc::UIManager& forms = cc::UIManager::getInstance();
};

TEST_F(PurseFormsTest, SpendingNeedsTheMoneyAndForTheStoreTheNetwork) {
    money().plusCoin(50);
    money().plusJewel(50);
    EXPECT_EQ(popUpAfter(50, true, true), "");
    EXPECT_EQ(popUpAfter(51, true, false), "morestar");
    EXPECT_EQ(popUpAfter(51, false, false), "");
    set("network", "off");
    // When forms may be shown, a missing network refuses even a price that can be paid. Without
    // forms the balance alone decides.
    EXPECT_EQ(popUpAfter(50, true, false), "online");
    EXPECT_EQ(popUpAfter(50, false, true), "");

    money().plusTempCoinNum(10);
    money().plusTempJewelNum(10);
    EXPECT_EQ(popUpAfter(60, false, true), "") << "what waits for the menu can be spent";
}

TEST_F(PurseFormsTest, PricesComeFromTheStore) {
    EXPECT_EQ(money().getPaymentPriceByIndex(2), "");
    money().loadPaymentPriceInfo();
    money().loadPaymentPriceInfo();
    EXPECT_EQ(money().getPaymentPriceByIndex(2), "$4.99");
    EXPECT_EQ(money().getPaymentPriceByIndex(999), "");
    EXPECT_THAT(calls(), testing::ElementsAre("getPaymentDatas()")) << "one question is enough";
}

TEST_F(PurseFormsTest, EveryFormThatShowsMoneyHearsOfIt) {
    std::string heard;
    for (const char* name : {"updateCoinUI", "UpdateCoinUIU", "updateJewelUI", "UpdateJewelUIU",
                             "advanceRefresh", "interfaceRedPoint", "upgradeUpgradeCoinBuy",
                             "UpgradeRedPoint", "mainUiRefreshRedPoint", "UpgradeWingmanUpgrade"}) {
        forms.registerUIRefreshFunctionWithName(name, nullptr, [&heard, name] {
            heard += name;
            heard += " ";
        });
    }
    // Even an amount of 0 tells the forms. The refreshes are queued, so nothing is heard until the
    // main thread's queue runs.
    money().plusCoin(0);
    engine::runMainThreadQueue();
    EXPECT_EQ(heard,
              "updateCoinUI UpdateCoinUIU advanceRefresh interfaceRedPoint upgradeUpgradeCoinBuy "
              "UpgradeRedPoint mainUiRefreshRedPoint UpgradeWingmanUpgrade ");
    heard.clear();
    money().plusJewel(0);
    engine::runMainThreadQueue();
    EXPECT_EQ(heard,
              "updateJewelUI UpdateJewelUIU advanceRefresh interfaceRedPoint "
              "upgradeUpgradeCoinBuy UpgradeRedPoint ");
}

}  // namespace
