#include <map>
#include <set>

#include "data/StageTables.h"
#include "engine/service/SoundRecorder.h"
#include "game/stage/Boss.h"
#include "game/stage/Monster.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/AttackManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Campaign.h"
#include "tests/support/Pilot.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace {

// A sample of what `./campaign` plays: every region, the ages of the bosses, every difficulty.
class CampaignTest : public Battle, public testing::WithParamInterface<Sortie> {};

TEST_P(CampaignTest, EndsInVictoryAndFindsAllItsAssets) {
    const Outcome outcome = playThrough(GetParam());
    EXPECT_TRUE(outcome.ended);
    EXPECT_LT(outcome.frames, 300 * 60);
    for (const auto& line : log.lines()) {
        EXPECT_LT(line.priority, engine::LogPriority::Warning) << line.text;
    }
}

INSTANTIATE_TEST_SUITE_P(Sample, CampaignTest,
                         testing::Values(Sortie::level(12), Sortie::level(21, 1),
                                         Sortie::level(51, 2), Sortie::level(62),
                                         Sortie::level(92, 1), Sortie::level(260, 2),
                                         Sortie::boss(18, 1), Sortie::boss(32, 2)),
                         [](const auto& info) {
                             std::string name = nameOf(info.param);
                             std::replace(name.begin(), name.end(), ' ', '_');
                             return name;
                         });

// Null while there is none.
zok::Boss* findBoss() {
    for (const auto& child : zok::GameLayer::getCurrent()->getChildren()) {
        if (auto* boss = dynamic_cast<zok::Boss*>(child.get())) return boss;
    }
    return nullptr;
}

struct Share {
    int height;  // of a screen that is 1080 wide
    size_t first, step;
};

// The pilot shoots nearly everything down, so it would not notice an enemy that never leaves. On a
// tall screen the way out is longest.
class EveryWaveTest : public Battle, public testing::WithParamInterface<Share> {
protected:
    EveryWaveTest() : Battle(true, {1080, float(GetParam().height)}) {}

    // Divers are provoked, but nobody is hurt. A boss ends the wait, since it never leaves.
    bool endsByItself(int wave) {
        auto& dungeon = the<zok::DungeonManager>();
        dungeon.endlessDungeon.assign({{{}, 1000, {wave}}});
        if (!fieldIsEmpty_) {
            startEmpty(Sortie::endless());
            plane().pause(1);
        }
        dungeon.beginWave();
        the<zok::AttackManager>().pauseLoop();
        bool boss = false;
        const bool ends = waitUntil(
            [&] {
                boss = boss || findBoss();
                for (const auto& child : layer().getChildren()) {
                    auto* monster = dynamic_cast<zok::Monster*>(child.get());
                    if (monster) monster->onEmitterHurtBy(nullptr, 1, 1);
                }
                return boss || dungeon.endlessWaveCount > 1 || layer().hasEnded();
            },
            60 * 60);
        fieldIsEmpty_ = ends && !boss && !layer().hasEnded();
        return ends;
    }

private:
    bool fieldIsEmpty_ = false;
};

TEST_P(EveryWaveTest, EndsWithoutAShot) {
    std::map<std::pair<int, int>, int> waves;  // of their strengths one is enough
    for (int wave = 0; wave < the<zok::RDWaveData>().count(); ++wave) {
        const zok::WaveData& start = the<zok::RDWaveData>().at(wave);
        waves.emplace(std::pair(start.id, start.posY), wave);
    }
    size_t number = 0;
    for (const auto& [start, wave] : waves) {
        if (number++ % GetParam().step != GetParam().first) continue;
        EXPECT_TRUE(endsByItself(wave)) << "scene " << start.first << " at " << start.second;
    }
}

INSTANTIATE_TEST_SUITE_P(Shares, EveryWaveTest,
                         testing::Values(Share{2991, 0, 4}, Share{2991, 1, 4}, Share{2991, 2, 4},
                                         Share{2991, 3, 4}, Share{1920, 0, 5}),
                         [](const auto& info) {
                             return std::to_string(info.param.height) + "_" +
                                    std::to_string(info.param.first);
                         });

class TallestScreenTest : public Battle {
protected:
    TallestScreenTest() : Battle(true, {816, 2260}) {}

    // Of each scene, from the top: where its waves start, in units of 32 points.
    static std::map<int, std::set<int>> findStarts() {
        std::map<int, std::set<int>> starts;
        const auto& rows = the<zok::RDWaveData>();
        for (int wave = 0; wave < rows.count(); ++wave) {
            starts[rows.getId(wave)].insert(rows.getPosY(wave));
        }
        return starts;
    }
};

// Its cameras would be reached at once, and end the waiting for this one's enemies.
TEST_F(TallestScreenTest, ShowsNothingOfTheNextWave) {
    const float height = Director::get().getWinSize().height;
    for (const auto& [scene, starts] : findStarts()) {
        for (auto next = starts.begin(), start = std::next(next); start != starts.end();
             next = start++) {
            EXPECT_GT(float(*start - *next) * 32, height) << "scene " << scene << " at " << *start;
        }
    }
}

TEST_F(TallestScreenTest, HearsOneWarningOfABoss) {
    const engine::SoundRecorder recorder;
    start(Sortie::boss(3).with(0, 1000));
    fly(15 * 60);
    const auto sounds = recorder.sounds();
    EXPECT_EQ(std::count_if(sounds.begin(), sounds.end(),
                            [](const auto& each) { return each.file == "sounds/warning3.mp3"; }),
              1);
}

// Those of a rift come out of it wherever it is.
TEST_F(TallestScreenTest, SeesNoEnemyAppearBelowTheDuskOfTheHud) {
    constexpr int kEnemyAi = 57;
    constexpr float kDusk = 50;
    const Size screen = Director::get().getWinSize();
    // Of an enemy without an offset.
    const float top = screen.height - (screen.height - 854) / 4 - 30;
    auto& objects = the<cc::SceneDataManager>();
    for (const auto& [scene, starts] : findStarts()) {
        objects.initWithSceneID(scene);
        for (int object = 0; object < objects.getObjectCount(); ++object) {
            const auto field = [&](int number) {
                return objects.getObjectBaseInfo(object, number);
            };
            using namespace zok::field;
            if (objects.getObjectClassAIID(field(kClass)) != kEnemyAi || field(kLair) != 0)
                continue;
            const Vec2 place(float(field(kX) - 480), top + float(field(kSpawnOffset)));
            EXPECT_FALSE(Rect(0, 0, 480, screen.height - kDusk).contains(place))
                << "scene " << scene << ", object " << object << " at " << place.x << " "
                << place.y;
        }
    }
}

class PlaneChangesTest : public Battle {
protected:
    // Where the enemies of that wave come from who leave such a thing behind, at least with that
    // chance. A boss stands for a thing of its own.
    std::vector<Vec2> findDrops(int wave, int drop, int chance = 0) {
        using namespace zok::field;
        const auto& rows = the<zok::RDWaveData>();
        const int scene = rows.getId(wave), start = rows.getPosY(wave);
        int next = 0;  // waves are stacked upwards
        for (int other = 0; other < rows.count(); ++other) {
            const int above = rows.getPosY(other);
            if (rows.getId(other) == scene && above < start) next = std::max(next, above);
        }
        auto& objects = the<cc::SceneDataManager>();
        if (objects.getSceneID() != scene) objects.initWithSceneID(scene);
        std::vector<Vec2> places;
        for (int object = 0; object < objects.getObjectCount(); ++object) {
            const auto field = [&](int number) {
                return objects.getObjectBaseInfo(object, number);
            };
            const int height = field(kY) - field(kSpawnOffset);
            const bool isHere = next * 32 < height && height <= start * 32;
            const int drops = field(kNoBoss) == 0 ? kBoss : field(kDropKind);
            if (!isHere || drops != drop || field(kDropChance) < chance) continue;
            places.emplace_back(float(field(kX)), float(height));
        }
        return places;
    }

    static constexpr int kFullFire = 2, kOtherPlane = 3, kBoss = 100;
    static constexpr int kCertain = 200;  // also for a plane that is too weak for its level
};

// It may lack all upgrades, and begins in its super form if the full fire is near. In the last
// wave, so that a plane flown for a ticket is not lost at once.
TEST_F(PlaneChangesTest, ComeBesideAFullFireInTheLastWaveAndNeverBeforeABoss) {
    const auto& levels = the<zok::RDNormalData>();
    for (int level = 1; level <= 260; ++level) {
        for (const auto& waves : {levels.getNormalWaveID(level), levels.getHardWaveID(level),
                                  levels.getHellWaveID(level)}) {
            const size_t last = waves.size() - 2;  // before the victory
            const bool expected = level > 8 && findDrops(waves[last], kBoss).empty();
            for (size_t i = 0; i <= last; ++i) {
                const std::vector<Vec2> changes = findDrops(waves[i], kOtherPlane);
                EXPECT_EQ(changes.size(), i == last && expected ? 1 : 0)
                    << "level " << level << ", wave " << i + 1;
                if (changes.empty()) continue;
                const std::vector<Vec2> fire = findDrops(waves[i], kFullFire, kCertain);
                EXPECT_TRUE(
                    std::any_of(fire.begin(), fire.end(),
                                [&](Vec2 place) { return place.distance(changes[0]) <= 90; }))
                    << "level " << level;
            }
        }
    }
}

using BossFightTest = Battle;

// The wave before him lasts longer than what the level's last full fire has brought.
TEST_F(BossFightTest, BeginsWithoutTheSuperForm) {
    for (const int level : {20, 116, 180}) {
        equipFor(Sortie::level(level));
        start(Sortie::level(level).with(0, 1000));
        Pilot pilot(Pilot::kHuman);
        const auto isBossInSight = [&] {
            pilot.steer();
            const zok::Boss* boss = findBoss();
            return boss && boss->getPositionY() < 854;
        };
        ASSERT_TRUE(waitUntil(isBossInSight, 120 * 60)) << "level " << level;
        EXPECT_FALSE(plane().isSuperMan()) << "level " << level;
    }
}

// Its guns rest while it dies, but their pictures go on.
TEST_F(BossFightTest, NoWarningOutlastsTheBoss) {
    start(Sortie::boss(0).with(0, 1000));
    Pilot pilot;
    ASSERT_TRUE(waitUntil([&] { return pilot.steer(), findBoss() != nullptr; }, 60 * 60));
    zok::Boss* boss = findBoss();

    draw();
    const auto isWarning = [&] {
        bool shown = false;
        boss->forEachEmitter([&](const zok::BulletEmitter& gun) {
            const cc::BaseAniPlayer* picture = gun.getInnerPlayer();
            if (!picture || gun.getRecord()->aniFile.find("charge") == std::string::npos) return;
            const auto& parts = picture->getChildren();
            shown = shown || (gun.getAnimation()->isVisible() &&
                              std::any_of(parts.begin(), parts.end(),
                                          [](const auto& part) { return part->isVisible(); }));
        });
        return shown;
    };
    ASSERT_TRUE(waitUntil(isWarning, 300));
    while (boss->getMainEmitter()) the<zok::AttackManager>().clearAllEnemys();
    EXPECT_TRUE(isWarning());
    frames(30);
    EXPECT_FALSE(isWarning());
}

using FirstLevelTest = Battle;

TEST_F(FirstLevelTest, TakesLessThanAMinuteAndForgivesAPlaneThatOnlySweepsToAndFro) {
    start(Sortie::level(1).with(0, 1));  // a new player has one spare life
    frames(100);
    int frame = 100;
    for (; frame < 60 * 60 && !layer().hasEnded() && !plane().hasDie(); ++frame) {
        plane().onMouseDraged({(frame + 20) / 80 % 2 == 0 ? 4.0f : -4.0f, 0});
        frames();
    }
    EXPECT_TRUE(layer().hasEnded());
    EXPECT_FALSE(plane().hasDie());
}

}  // namespace
