// What is heard in a battle, with the sample assets.

#include <set>

#include "core/SoundManager.h"
#include "engine/service/Audio.h"
#include "engine/service/SoundRecorder.h"
#include "game/bullet/BulletManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Sounds.h"

using namespace zok;

namespace {

// Records what the battle plays and hands it out in portions, so that a test can tie a sound to
// the event just before it.
class BattleSoundsTest : public Battle {
protected:
    // Those that began since the last call.
    std::set<std::string> heard() {
        const auto sounds = recorder.sounds();
        std::set<std::string> files;
        for (; seen_ < sounds.size(); ++seen_) files.insert(sounds[seen_].file);
        return files;
    }
    // This uses up the portion: a second call right after it finds nothing of the same event. To
    // check several names, keep the result of heard() instead.
    bool hears(const std::string& name) { return heard().count("sounds/" + name + ".mp3") > 0; }

    engine::SoundRecorder recorder;

private:
    // Index of the first sound not yet handed out.
    size_t seen_ = 0;
};

TEST_F(BattleSoundsTest, EveryPlaneFiresAudiblyAndLeavesRoomForTheRest) {
    startEmpty();
    std::set<std::string> guns;
    for (int id = 0; id < 14; ++id) {
        plane().pickBuff(Player::kPlaneBuff, id);
        frames(2);
        // Drops what the change of plane itself made audible, so that the next 90 frames hold the
        // sounds of firing.
        heard();
        frames(90);
        const auto own = heard();
        EXPECT_FALSE(own.empty()) << "plane " << id;
        guns.insert(own.begin(), own.end());
    }
    leaveBattle();
    // The battle has to be silent before single files are measured, or its sounds would add to
    // their level.
    SoundManager::setAllSoundStop();

    engine::Audio audio;
    const auto level = [&](const std::string& file) {
        audio.play(file);
        return loudest(recorder.listen(4));
    };
    const float blast = level("sounds/large-blast.mp3");
    // With a blast of 0.8 a gun has to stay below 0.2.
    for (const std::string& gun : guns) EXPECT_LT(level(gun), blast / 4) << gun;
    // Twenty decibels are a factor of ten in amplitude; with the tolerance of 3 the blast may be
    // about 7 to 14 times as loud as the shot.
    EXPECT_NEAR(20 * std::log10(blast / level("sounds/shot.mp3")), 20, 3);
}

TEST_F(BattleSoundsTest, WhatHappensToThePlaneIsHeard) {
    startEmpty();
    player().battleLifeCount = 1;
    // The order matters, as all of this happens in one battle: the flight ends before the first
    // hit, that hit takes the spare life, the next destroys the plane, and then it can be revived.
    const struct {
        const char* sound;
        std::function<void()> act;
    } cases[] = {
        {"powerup", [&] { plane().pickBuff(Player::kFireBuff, 0); }},
        {"maxpower", [&] { plane().useSuperPower(); }},
        {"bomb", [&] { plane().useBomb(); }},
        {"shield", [&] { plane().showAccShieldEffect(); }},
        {"takeoff", [&] { plane().useSprit(); }},
        {"hurt", [&] { plane().stopSprit(), hitPlane(); }},
        {"plane-blast", [&] { hitPlane(); }},
        {"revive", [&] { layer().reviveHero(0, 2); }},
    };
    for (const auto& each : cases) {
        // Lets the effects of the case before run out; heard() then drops their sounds.
        frames(200);
        heard();
        each.act();
        frames(3);
        EXPECT_TRUE(hears(each.sound)) << each.sound;
    }
}

TEST_F(BattleSoundsTest, WhateverCanBeShotDownIsHeardThen) {
    const auto& weapons = the<BulletManager>();
    int enemies = 0;
    for (int i = 0; i < weapons.getGroupCount(); ++i) {
        const BulletEmitterGroupM* group = weapons.getGroup(i);
        // Lairs have a single hit point, and planes none.
        if (!group || !group->main || group->main->life >= -1) continue;
        // Reached only with a life below -1: a main with -30 counts, one with -1 or 0 was skipped.
        ++enemies;
        EXPECT_FALSE(group->groupDieSound.empty()) << group->main->aniFile;
    }
    // Guards against a loop that skipped everything and so checked nothing.
    EXPECT_GT(enemies, 50);
}

TEST_F(BattleSoundsTest, ABossIsHeardWhenItComesAndWhenItExplodes) {
    player().setFirstCompeteBoss();
    player().setLevelLimit(0, 6);
    start(Sortie::boss(0).with(0, 2));
    // At most four minutes at 60 frames a second; the 65 frames after it leave time for the sound
    // of victory.
    ASSERT_TRUE(fly(4 * 3600));
    frames(65);
    // Taken once and kept, since six names are looked up in the same portion.
    const auto sounds = heard();
    for (const char* name :
         {"hit", "small-blast", "warning3", "large-blast", "boss-blast", "victory"}) {
        EXPECT_TRUE(sounds.count(std::string("sounds/") + name + ".mp3")) << name;
    }
}

}  // namespace
