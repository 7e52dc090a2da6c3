/*
 * Checks which wave follows which in levels, boss levels, endless play and ranked play. The first
 * tests work on bare record lists, without a battle. The others start an empty stage, step the
 * shared DungeonManager through its waves and compare the caption on the HUD and the position of
 * the scene with the rows of the wave table. The last entry of a level's list is a closing wave
 * that is played but not counted, so a list of five shows "1/4" to "4/4" and then no caption.
 */
#include <gmock/gmock.h>

#include "data/StageTables.h"
#include "fightServer/PVEDataManager.h"
#include "game/layer/BattleHud.h"
#include "game/stage/Scene.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "platform/abManager.h"
#include "tests/support/Battle.h"
#include "zokCore/component/ui/UILabelBase.h"

using namespace zok;
using testing::Each;
using testing::ElementsAre;

namespace {

TEST(DungeonRecordsTest, ALiveMatchDrawsThirtyWavesStageByStageWithoutRepeats) {
    RealPvpDungeonM live;
    EXPECT_TRUE(live.getRandWaveVec().empty());

    // Ten waves are drawn for each stage that has some. With two to choose from, no wave twice in
    // a row means strict alternation, and the single 9 has to repeat.
    live.records = {{10, {7, 8}}, {20, {}}, {25, {9}}};
    const std::vector<int> waves = live.getRandWaveVec();
    ASSERT_EQ(waves.size(), 20u);  // the empty stage gives none
    for (size_t i = 0; i < 10; ++i) EXPECT_EQ(waves[i], i % 2 == 0 ? 8 : 7);
    EXPECT_THAT(std::vector(waves.begin() + 10, waves.end()), Each(9));
    EXPECT_EQ(live.getRealPvpWave(1), 7);
    // Positions count from 0, so 20 is one past the end and gives 0 instead of a wave.
    EXPECT_EQ(live.getRealPvpWave(20), 0);
}

TEST(DungeonRecordsTest, StagesRepeatTheLastOneAndLevelsDoNot) {
    PVPDungeonM stages;
    EXPECT_EQ(stages.getPvpWave(0), nullptr);
    stages.resize(3);
    EXPECT_EQ(stages.getPvpWave(1), &stages[1]);
    // Any position outside 0 to 2 falls back to the last of the three stages, even a negative one,
    // whereas a level outside that range gives null.
    EXPECT_EQ(stages.getPvpWave(-1), &stages[2]);
    EXPECT_EQ(stages.getPvpWave(8), &stages[2]);

    NormalDungeonM levels;
    levels.resize(3);
    EXPECT_EQ(levels.getNormalLevel(-1), nullptr);
    EXPECT_EQ(levels.getNormalLevel(3), nullptr);
}

class DungeonTest : public Battle {
protected:
    // The captions of so many waves from the first on; "-" where none is shown.
    std::vector<std::string> playWaves(int count) {
        std::vector<std::string> captions;
        for (int i = 0; i < count; ++i) {
            cc::UILabelBase* number = layer().hud().label("tb4");
            // Hidden before each step, so a caption that is visible afterwards was shown by this
            // very step.
            number->setVisible(false);
            // Each call starts over at the first wave, so captions of a second call begin at 1
            // again.
            i == 0 ? dungeon.beginWave() : dungeon.nextWave();
            captions.push_back(number->isVisible() ? number->getString() : "-");
        }
        return captions;
    }
    static bool standsAt(int wave) {
        const Scene& stage = *layer().getScene();
        // The table counts in units of 32 points, and a row at 600 puts the scene at 0, since 600
        // * 32 = 19200.
        return stage.getSceneId() == the<RDWaveData>().getId(wave) &&
               stage.getPositionY() == float(the<RDWaveData>().getPosY(wave) * 32 - 19200);
    }

    using Scene = zok::Scene;
    DungeonManager& dungeon = the<DungeonManager>();
};

TEST_F(DungeonTest, ALevelPlaysTheListOfItsDifficultyAndTheClosingWaveHasNoNumber) {
    startEmpty(Sortie::level(2, 1));
    const std::vector<int> waves = the<RDNormalData>().getHardWaveID(2);
    // Raised beforehand to show that a level's waves clear it; a boss level must leave it alone.
    player().triggerFlags[7] = true;
    EXPECT_THAT(playWaves(2), ElementsAre("1/4", "2/4"));
    EXPECT_TRUE(standsAt(waves[1]));
    EXPECT_EQ(dungeon.getCurNormalWave(), waves[1]);
    EXPECT_FALSE(player().triggerFlags[7]);
    EXPECT_EQ(player().curWave, 2);
    EXPECT_EQ(dungeon.getNormalTotalWave(), 4);

    EXPECT_THAT(playWaves(5), ElementsAre("1/4", "2/4", "3/4", "4/4", "-"));
    EXPECT_TRUE(standsAt(waves[4]));
    // An arbitrary mark. If it survives nextWave(), the closing wave was not started a second
    // time.
    layer().getScene()->setPositionY(-77);
    dungeon.nextWave();
    EXPECT_EQ(layer().getScene()->getPositionY(), -77);
}

TEST_F(DungeonTest, ThePublishersWavesAreThoseThatArePlayedAndCounted) {
    remoteSwitches().levelConfigs = {{1, "3"}, {2, "4/5/6/7"}, {3, "8"}};
    // The texts take effect in load(), so it has to run before the level starts. Four numbers make
    // three counted waves and a closing one.
    dungeon.load();
    startEmpty(Sortie::level(2));
    EXPECT_EQ(dungeon.getNormalTotalWave(), 3);
    EXPECT_THAT(playWaves(2), ElementsAre("1/3", "2/3"));
    EXPECT_TRUE(standsAt(5));
}

TEST_F(DungeonTest, TextsThatNameNoWaveOfThisGameKeepNoLevelFromItsEnd) {
    const struct {
        const char* text;
        std::vector<int> waves;
    } cases[] = {
        {"99998/99999", the<RDNormalData>().at(2).normalWaveIds},
        {"4/5/99999", the<RDNormalData>().at(2).normalWaveIds},
        {"99999/4/-1/5", {4, 5}},
        {"null", the<RDNormalData>().at(2).normalWaveIds},
        {"[]", the<RDNormalData>().at(2).normalWaveIds},
        {" ", the<RDNormalData>().at(2).normalWaveIds},
        {"0/4//5", {4, 5}},
    };
    // Unknown numbers are skipped, as in 99999/4/-1/5, unless the last one is unknown: it would be
    // the closing wave, so 4/5/99999 is dropped whole and the table's list stands. Each load()
    // begins from the table again, or {4, 5} would linger into the "null" case.
    for (const auto& [text, waves] : cases) {
        remoteSwitches().levelConfigs = {{1, "3"}, {2, text}, {3, "8"}};
        dungeon.load();
        EXPECT_EQ(dungeon.normalDungeon[2].normalWaves, waves) << text;
        EXPECT_EQ(dungeon.normalDungeon[3].normalWaves, the<RDNormalData>().at(3).normalWaveIds)
            << "not below the count of texts";
    }
}

TEST_F(DungeonTest, ALevelWithoutARecordGetsNoWave) {
    startEmpty(Sortie::level(900));
    EXPECT_THAT(playWaves(1), ElementsAre("-"));
    EXPECT_EQ(layer().getScene()->getSceneId(), 0);
}

TEST_F(DungeonTest, ABossLevelShowsNoNumberAndKeepsTheTriggers) {
    startEmpty(Sortie::boss(4, 2));
    player().triggerFlags[7] = true;
    EXPECT_THAT(playWaves(2), Each("-"));
    EXPECT_TRUE(standsAt(the<RDBosssData>().getHellBoss(4)[1]));
    EXPECT_TRUE(player().triggerFlags[7]);
}

TEST_F(DungeonTest, EndlessPlayMovesThroughItsStagesAndStaysAtTheLast) {
    startEmpty(Sortie::endless());
    // The middle number is the last wave of its stage, counted from the start of play: stage one
    // covers waves 1 and 2, the next wave 3, the last wave 4 and all later ones. One wave per
    // stage leaves nothing to chance.
    dungeon.endlessDungeon.assign({{{}, 2, {3}}, {{}, 3, {5}}, {{}, 4, {7}}});
    const int kWaves[] = {3, 3, 5, 7, 7, 7};
    for (int count = 1; count <= 6; ++count) {
        EXPECT_EQ(playWaves(count).back(), std::to_string(count));
        EXPECT_TRUE(standsAt(kWaves[count - 1])) << count;
    }
}

TEST_F(DungeonTest, RankedStagesGoByRankAndEndWithTheClosingWaveWhichStartsAgain) {
    const int closing = the<RDNormalData>().getNormalWaveID(1).back();
    for (const auto& [rank, stages] : {std::pair{0, 7}, {2, 8}, {3, 9}}) {
        rankedPvp().pvpRank = rank;
        startEmpty(Sortie::ranked());
        EXPECT_EQ(dungeon.getNormalTotalWave(), stages);
        const std::vector<std::string> captions = playWaves(stages + 1);
        EXPECT_EQ(captions[0], "1/" + std::to_string(stages));
        EXPECT_EQ(captions.back(), "-");
        // Unlike in a level, the mark must vanish here, because ranked play sets up its closing
        // wave again.
        layer().getScene()->setPositionY(-77);
        dungeon.nextWave();
        EXPECT_TRUE(standsAt(closing));
    }
}

}  // namespace
