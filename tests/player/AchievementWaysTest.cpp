/*
 * Plays the game with its own forms and rules to prove that each achievement can be brought to its
 * last goal. Deeds of which the game has a limited store must reach that goal in one go; deeds
 * that can be repeated must raise their counts in each of two rounds. The deeds share the player,
 * the purses and the clock, so later ones build on earlier ones.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/bign.h"
#include "data/RDStarRewardData.h"
#include "data/TaskTables.h"
#include "engine/base/Clock.h"
#include "fightServer/PVEDataManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/battle/LevelVictory.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/merge/MergeGame.h"
#include "game/uiform/modes/BossRules.h"
#include "game/uiform/ranked/GoldMine.h"
#include "game/uiform/ranked/RankedMatch.h"
#include "platform/videoADManager.h"
#include "player/AchievementManager.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/WingmanManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Campaign.h"
#include "tests/support/Finger.h"
#include "tests/support/JavaHost.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/UIManager.h"

using namespace zok;

namespace {

constexpr int kLastStep = kAchievementLevels - 1;
constexpr int kDay = 86400;

// What a player does for the achievements, with the sample data and through the game's forms and
// rules. Only the purses are filled by hand.
class AchievementWaysTest : public Battle {
protected:
    struct Way {
        std::vector<int> types;
        std::function<void()> deed;
    };

    static int countOf(int type) {
        return the<AchievementManager>().getCurAchievementNumber().at(size_t(type));
    }
    static int lastGoalOf(int type) {
        return the<RDAchievementData>().getAchievementNumber(type, kLastStep);
    }
    static void pass(int seconds) {
        engine::Clock::set(engine::Clock::secondsWithFraction() + seconds);
    }

    static void closeAll() {
        removeAllPopUps();
        frames();
    }
    // Opens the form and taps the control in it, if one is named.
    static void visit(const char* name, const char* control = nullptr, int framesAfter = 2) {
        // Holds the form while the tap may close it. A failed ASSERT leaves visit() alone, so the
        // caller's loop goes on.
        const RefPtr<cc::UIBase> form = forms().popUpFormByName(name, false);
        ASSERT_TRUE(form) << name;
        if (control) tapIn(*form, control, framesAfter);
        closeAll();
    }
    static void tapIn(cc::UIBase& form, const char* control, int framesAfter = 2) {
        // The control's place is asked after these frames, so one that has moved meanwhile is hit
        // where it then stands.
        frames(30);
        Finger().tap(form.findChildByName(control)->convertToWorldSpace({}));
        frames(framesAfter);
    }

    // --- what there is only so much of

    static void winAllLevels() {
        for (const Sortie& sortie : allSorties()) {
            if (sortie.mode != GameData::kNormalMode || sortie.difficulty != 0) continue;
            // The sortie gives just the number of rounds. The level won is topLevel(), asked anew
            // because a recorded win can move it.
            the<DungeonManager>().normalLevelIndex = player().topLevel();
            LevelVictory::record();
        }
        visit("battle");  // the map counts the stars
    }

    static void beatAllBosses() {
        for (const Sortie& sortie : allSorties()) {
            // The highest open boss is asked anew for each sortie, so a boss opened by a win
            // counts in the same walk.
            if (sortie.mode != GameData::kBossMode || sortie.index > getHighestOpenBoss()) continue;
            settleBossWin(sortie.index, sortie.difficulty);
        }
    }

    static void collectPlanesAndWingmen() {
        // Needs the stars that winAllLevels() has earned and the map has counted; rewards that ask
        // for more are skipped.
        auto& rewards = the<RDStarRewardData>();
        for (int reward = 0; reward < rewards.count(); ++reward) {
            if (rewards.at(reward).stars <= money().stars()) rewards.getRewardById(reward);
            closeAll();
        }
        for (int plane = 0; plane < kPlaneCount; ++plane) {
            player().hangarPlaneId = plane;
            if (!player().planeUnlockStatus(plane)) visit("level_t_1", "bt2");
        }
    }

    // The bosses come back every day, and leave the fragments.
    static void masterWingmen() {
        for (int day = 0; day < 30; ++day) beatAllBosses();
        for (const int wingman : wingmen().getWingmanUnclock()) {
            // The same field selects a plane or a wingman. The eight taps that follow are for the
            // way from level 1 to 9, the lowest that AchievementManagerTest sees counted for type
            // 21.
            player().hangarPlaneId = wingman;
            for (int level = 1; level < 9; ++level) visit("level_t_3", "or9");
        }
    }

    static void signInForWeeks() {
        for (int day = 0; day < 28; ++day) {
            // The clock has to move first and the new day has to begin before the form opens, or
            // today would count as signed in already.
            pass(kDay);
            the<DailyTaskManager>().initDailyTask();
            visit("signin", "or30");
        }
    }

    // No plane costs more than the track earns in a day.
    static void mergeToTheTop() {
        // The limit of 1000 purchases ends the loop if the merging stops getting anywhere.
        for (int bought = 0; bought < 1000 && wingmen().bestAirId() < kMergeLevels; ++bought) {
            const int level = std::max(1, wingmen().getShopCanBuyAirplaneID());
            const bign price(wingmen().bugGoldPriceAdd(level));
            while (merge::launchBest()) {
            }
            // The coins are granted, not earned, so this bounds them: a plane must cost less than
            // a day's income. The first one is exempt, because there may be no income yet.
            ASSERT_TRUE(bought == 0 || price < merge::incomePerSecond() * kDay) << level;
            merge::grantCoins(price);
            // A bought plane needs a free place, so a full lot gives up its lowest.
            if (wingmen().isFunllParking()) merge::sellLowest();
            // One purchase can set off a chain, since a joined plane may find a partner in turn;
            // hence pairs are joined until none is left.
            merge::buy(level);
            while (const auto pair = merge::findPair()) merge::join(*pair);
        }
    }

    // --- what can be done again and again

    void flyAndCrash() {
        equipFor(Sortie::boss(1));
        start(Sortie::boss(0).with(0, 9));
        fly(20000);
        start(Sortie::level(30).with(0, 9));
        fly(600);
        // The comma hits the plane before each look, until it dies or the wait ends.
        waitUntil([] { return hitPlane(), plane().hasDie(); }, 6000);
        startEmpty();
    }

    // The caller asks for two waves more than highWave(), so that each round beats the record and
    // the count of type 5 grows.
    void flyEndlessly(int waves) {
        start(Sortie::endless().with(0, 3));
        while (!fly(300) && player().curWave < waves) {
        }
        waitUntil([] { return hitPlane(), forms().isPopUpFormExit("endleswin1"); }, 6000);
        startEmpty();
    }

    // The free ones and the stock have been used up.
    static void buyProps() {
        escrow().returnProps();
        for (int kind = 0; kind < 5; ++kind) {
            // Marks the free prop as used and adds the negative stock, which leaves 0. The form
            // then has to sell, and types 6 and 13 count.
            player().setPropsRecord(kind);
            player().setPropCount(kind, -player().getPropCount(kind));
        }
        battlePlan().prepare(BattleChoice::level(1));
        cc::UIBase& preparation = *forms().getTopPopUpForm();
        for (const char* takeAllAndStart : {"bt16", "bt11"}) tapIn(preparation, takeAllAndStart);
        closeAll();
    }

    static void watchUfoVideo() {
        forms().popUpFormByName("wingman", false);
        frames();
        videoADManager::getVideoTypeCallBack(kKingBoxVideo);
        frames(3);
        closeAll();
    }

    static void workTheMine() {
        visit("pvp_mlv", "or3");
        pass(GoldMine::kFullSeconds);
        visit("pvp_zhu", "or18");
    }

private:
    // Without its network nothing is sold.
    struct Host : JavaHost {
        // JavaHost is a test class with a pure TestBody, which needs a body before a member can be
        // made of it.
        void TestBody() override {}
    } host_;
};

TEST_F(AchievementWaysTest, EachCanBeBroughtToItsLastGoal) {
    for (int tutorial = 1; tutorial <= 17; ++tutorial) player().setIsLevelTeached(tutorial);
    money().plusCoin(5'000'000);
    money().plusJewel(5000);
    rankedPvp().plusPvpCoin(1000);
    startEmpty();

    // One deed uses up all that the game has, and that must be enough.
    const Way limited[] = {
        {{0, 1, 2, 3}, winAllLevels},
        {{8, 9, 10}, beatAllBosses},
        {{4, 20}, collectPlanesAndWingmen},
        {{21}, masterWingmen},
        {{16}, signInForWeeks},
        {{17}, mergeToTheTop},
    };
    // Each deed counts anew.
    const Way endless[] = {
        {{6, 13}, buyProps},
        {{7}, [] { visit("liaojichou", "or10"); }},
        {{14}, [] { visit("luckybox", "or7", 600); }},
        {{18}, [] { visit("liaojichou", "or5", 130); }},
        {{19}, watchUfoVideo},
        {{22, 23, 24}, [] { ranked::countMatch(1), ranked::countMatch(1); }},
        {{25, 26}, workTheMine},
        {{11, 12, 15}, [this] { flyAndCrash(); }},
        {{5}, [this] { flyEndlessly(player().highWave() + 2); }},
    };

    std::set<int> shown;
    for (const Way& way : limited) {
        way.deed();
        for (const int type : way.types) EXPECT_GE(countOf(type), lastGoalOf(type)) << type;
        shown.insert(way.types.begin(), way.types.end());
    }
    merge::grantCoins(merge::coinRain());
    for (const Way& way : endless) {
        for (int round = 0; round < 2; ++round) {
            // The counts are taken anew in each round, so the second one shows that the deed works
            // again after itself.
            const auto before = the<AchievementManager>().getCurAchievementNumber();
            way.deed();
            for (const int type : way.types) EXPECT_GT(countOf(type), before[size_t(type)]) << type;
        }
        shown.insert(way.types.begin(), way.types.end());
    }
    // The two tables together name the types 0 to 26; a new type without a way fails here.
    EXPECT_EQ(shown.size(), kAchievementCount);
}

}  // namespace
