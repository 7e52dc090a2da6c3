/*
 * Writes enemies, guns, scripts and ways as plain text, compiles them into an emitter file and a
 * group file, and has BulletManager load both, so that the checks see what the game would hold.
 * The fixture carries that path: compile() writes, compiles and loads, while load() alone reads
 * whatever the two files contain at that moment. Mistaken texts and level steps are checked
 * without loading, and the last test writes the binary files by hand to give the loader odd
 * content.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/Log.h"
#include "game/bullet/BulletEmitterGroup.h"
#include "game/bullet/BulletManager.h"
#include "tests/support/SmallSources.h"
#include "tools/assetc/weapons/Phrases.h"
#include "tools/assetc/weapons/WeaponFiles.h"
#include "tools/assetc/weapons/Weapons.h"

using namespace zok;
using testing::ElementsAre;
using testing::IsEmpty;
using Record = BulletEmitterM;

namespace {

constexpr char kBody[] = "enemy able: looks things/coin, 40 hit points\n";
// Enemies stand in the order of their names.
constexpr int kFirstEnemy = assetc::kFirstEnemyGroup;

class WeaponsTest : public testing::Test {
protected:
    // Checks with EXPECT because the ASSERT macros return void and cannot stand in a method that
    // returns a value. Every call writes the same file, so a new text replaces the last one.
    const BulletEmitterGroupM& compile(const std::string& text) {
        sources.write("weapons/test.txt", text);
        EXPECT_THAT(sources.compile(), IsEmpty());
        EXPECT_TRUE(load());
        return *weapons.getGroup(kFirstEnemy);
    }
    bool load() { return weapons.initWithBin(emitterFile.c_str(), groupFile.c_str()); }

    // Has to stand above the two paths: members are initialised in the order of declaration, and
    // both paths ask sources for their place.
    SmallSources sources;
    BulletManager& weapons = the<BulletManager>();
    const std::string emitterFile = sources.output("Scene/bulletParticals.bin");
    const std::string groupFile = sources.output("Scene/bulletGroups.bin");
};

TEST_F(WeaponsTest, TheGameReadsAGunAsItIsDescribed) {
    const BulletEmitterGroupM& group = compile(R"(
gun pellet: fires shot, speed 4~0.5, every 90 frames, attack 2
gun splinters: like pellet, lasts 5 frames
enemy able: looks things/jewel, 70000 hit points, dies with beep, bursts into splinters
  gun: like pellet, attack 6, fan of 5, 40 degrees, piercing, glows, homing, spins, pulses,
    turned 20~3, at 12 -7, mirrored, idle, starts 30 away at 10, speeds to 1.5 by 0.2 every 3 frames,
    3 waves, burst of 2, 6 frames apart, first after 9 frames, lives 50 frames, scale 1.5 by 2,
    tint #ff8040, sound beep 3 times 6 frames apart, ends in cleared, bursts forward into splinters
)");
    // Hit points are held as a negative life. 70000 also shows that the number survives beyond 16
    // bits.
    EXPECT_EQ(std::tie(group.main->aniFile, group.main->aniId, group.main->life),
              std::make_tuple("things", 1, -70000));
    EXPECT_EQ(group.groupDieSound, "sounds/beep.mp3");
    ASSERT_EQ(group.groupDieEffects.size(), 1u);
    EXPECT_EQ(weapons.getEmitter(group.groupDieEffects[0])->life, 5);

    // The single gun line gives two subs because it is mirrored. Depth rises by one from the main
    // picture at -4 to the subs at -3 and -2.
    ASSERT_EQ(group.subCount(), 2);
    EXPECT_THAT((std::vector{group.mainZ, group.subs[0].z, group.subs[1].z}),
                ElementsAre(-4, -3, -2));
    EXPECT_TRUE(group.subs[0].startsIdle && group.subs[0].allowMove);
    const Record& gun = *group.subs[0].record;
    // Angles start from 90, so turned 20~3 becomes 110+3; speed is written in tenths, so 4~0.5
    // becomes 40+5. Speed and the delay of 90 are taken over from pellet, while attack 6 below
    // replaces its 2.
    EXPECT_THAT((std::vector{gun.bulletImage, gun.bulletsPerShotExpr, gun.angleExpr, gun.spreadExpr,
                             gun.waveDelayExpr, gun.shotsPerWaveExpr, gun.shotDelayExpr,
                             gun.bulletLifeExpr, gun.speedExpr}),
                ElementsAre("bullets/shot.png", "5", "110+3", "40", "90", "2", "6", "50", "40+5"));
    EXPECT_THAT(
        (std::vector<int>{gun.flags, gun.bulletKind, gun.baseAttack, gun.offsetDistance,
                          gun.offsetAngle, gun.waveCount, gun.firstWaveDelay, gun.speedStepFrames}),
        ElementsAre(0x240, 3, 6, 30, 10, 3, 9, 3));
    // The gun slows from 4 to 1.5, so the step of 0.2 is stored with a minus sign.
    EXPECT_THAT((std::vector{gun.endSpeed, gun.speedStep, gun.scaleX, gun.scaleY}),
                ElementsAre(1.5f, -0.2f, 1.5f, 2));
    EXPECT_EQ(gun.color, 0xFFFF8040);
    EXPECT_THAT(gun.bulletEffects, ElementsAre(1, 2));
    EXPECT_THAT(gun.sounds, ElementsAre("sounds/beep.mp3", "3", "6"));
    // The burst is held as the emitter's number negated, hence the minus in the lookup below;
    // groupDieEffects holds its number unchanged.
    ASSERT_THAT(gun.bulletDieEffects, ElementsAre(10002, testing::Lt(0)));
    EXPECT_EQ(weapons.getEmitter(-gun.bulletDieEffects[1])->angleExpr, "0");

    // Mirroring flips x, keeps y and takes angles from 180: 180 - 110 = 70 with the same spread of
    // 3, and 180 - 10 = 170.
    EXPECT_EQ(group.subs[1].position, Vec2(-12, -7));
    EXPECT_EQ(group.subs[1].record->angleExpr, "70+3");
    EXPECT_EQ(group.subs[1].record->offsetAngle, 170);
}

TEST_F(WeaponsTest, ScriptLinesBecomeConditionsAndChanges) {
    const BulletEmitterGroupM& group = compile(kBody + std::string(R"(
  when hit points < 50 and variable = 0: start rage, repeat
  follows swerve 120
  gun: fires shot, speed 2
  gun rage: fires shot, speed 2, idle
    always: degrees by -2, speed to 3.5
script swerve
  at 60: x by -$1 in 90 frames smoothly
)"));
    // Spells each script as its tests, then its change, so that whole scripts compare as text. The
    // numbers of op and kind pick a character from the literals: op 2 gives "<", so hit points <
    // 50 reads "8<50".
    const auto told = [](const BulletScriptGroupM& scripts) {
        std::vector<std::string> lines;
        for (const BulletScriptM& script : scripts.scripts) {
            std::ostringstream line;
            for (const auto& test : script.conditions) {
                line << test.prop << ">=<"[test.op] << test.value << ' ';
            }
            line << script.prop << "=+-"[script.kind] << script.value << " in " << script.frames
                 << " ease " << int(script.ease);
            lines.push_back(line.str());
        }
        return lines;
    };
    ASSERT_EQ(group.groupScripts.size(), 2u);
    // Both changes carry the full pair of conditions. Repeat sets property 0 back to 0, the same
    // property that "at 60" tests below.
    EXPECT_THAT(told(group.groupScripts[0]),
                ElementsAre("8<50 7=0 5=1 in 0 ease 1", "8<50 7=0 0=0 in 0 ease 1"));
    // The 120 after "follows swerve" fills $1, and a change by -120 is held as kind minus with the
    // value 120.
    EXPECT_THAT(told(group.groupScripts[1]), ElementsAre("0=60 1-120 in 90 ease 2"));
    // "always" leaves no test in front. Guns number their properties apart from groups: 8 is
    // degrees here but hit points above. Speed 3.5 becomes 35 tenths.
    EXPECT_THAT(told(group.subs.at(1).scripts.at(0)),
                ElementsAre("8-2 in 1 ease 0", "15=35 in 0 ease 1"));
}

TEST_F(WeaponsTest, AnEnemyShootsOnWhateverWayItsWaveSendsIt) {
    sources.write("scenes/enemies.csv",
                  "enemy,explosion,scale,ai\nable,small,,\nqueen,large,,guns\n");
    sources.write("scenes/belt.json", R"({"waves": {
"pair": {"enemies": [{"enemy": "able", "way": "down", "x": 240}]},
"boss": {"enemies": [{"enemy": "queen", "x": 240}]}}})");
    compile(kBody + std::string(R"(
  follows sinks
  at 80: start beam, x by 30
  at 90: dive
  gun beam: fires shot, speed 2, idle
way down
  follows sinks
  follows sinks
script sinks
  at 1: y to -300 in 400 frames
)"));
    const BulletEmitterGroupM& sent = *weapons.getGroup(kFirstEnemy + 1);
    // Two of the three come from the way, which follows sinks twice. Of the enemy's own lines only
    // "start beam" is kept; its sinks, "x by 30" and dive give way to the wave's movement.
    ASSERT_EQ(sent.groupScripts.size(), 3u);
    size_t starts = 0;
    for (const BulletScriptGroupM& scripts : sent.groupScripts) {
        ASSERT_EQ(scripts.scripts.size(), 1u);
        starts += scripts.scripts[0].prop == BulletEmitterGroup::kActivateEmitter;
    }
    EXPECT_EQ(starts, 1u);
}

TEST(WeaponLevelsTest, ValuesStepThroughTheLevels) {
    // Steps count from 0, so {1, 4} lies a third of the way along: 10 + 31 / 3 is cut to 20, and
    // 1.0 + 1 / 3 to 1.3. Step 3 is the last and gives the end values.
    EXPECT_EQ(assetc::atStep("fan of 1|2|4 at 10..41 by 1.0..2.0", {1, 4}),
              "fan of 2 at 20 by 1.3");
    EXPECT_EQ(assetc::atStep("fan of 1|2|4 at 10..41 by 1.0..2.0", {3, 4}), "fan of 4 at 41 by 2");
}

TEST_F(WeaponsTest, WhatWouldFailWithoutAWordIsRefused) {
    const std::pair<const char*, const char*> kMistakes[] = {
        {"  gun: fires shot, speed 2, quickly", "test.txt:2: \"quickly\" says nothing about a gun"},
        {"  gun: fires stone, speed 2", "there is no bullet picture \"stone\""},
        {"  gun: fires shot, laser", "sides are powers of two"},
        {"  gun: fires shot", "would stay for ever"},
        {"  gun: fires shot, speed 2, attack 0", "\"attack 0\" is too small"},
        {"  gun: fires shot, speed 2, 2~2 frames apart", "can come out too small"},
        {"  gun: fires shot, speed 2.25", "is finer than tenths"},
        {"  gun: fires shot, speed 2, can be shot down", "cannot be shot down"},
        {"  gun: fires shot, speed 2, waits and locks on", "only the player's bullets"},
        {"  gun: fires shot, speed 2, level 3", "names no levels"},
        {"  gun: like loop\ngun loop: like loop", "leads round in a circle"},
        {"  gun: like bang\ngun bang: fires shot, speed 2, bursts into bang", "needs \"lasts\""},
        {"  gun: fires shot, speed 2\n    at 1: x to 5", "\"x to 5\" needs \"by\""},
        {"  at 1: start rage", "names no gun of this group"},
        {"  at 1: hit points to 5", "can only be tested"},
        {"  at 1: angle to 5", "begins with no property of a group"},
        {"  follows drift\nscript drift\n  at 1: x by $1", "gives no value for \"$1\""},
        {"enemy weak: looks things/coin", "without hit points cannot be hit"},
        {"enemy askew: like able, angle 45", "shows its picture askew"},
        {"plane lost: looks things/coin", "there is no plane \"lost\""},
    };
    // Each text overwrites the one before, so a single mistake is compiled at a time. Further
    // problems may be reported beside the expected one.
    for (const auto& [text, problem] : kMistakes) {
        sources.write("weapons/test.txt", kBody + std::string(text));
        EXPECT_THAT(sources.compile(), testing::Contains(testing::HasSubstr(problem))) << text;
    }
}

TEST_F(WeaponsTest, TheGameTidiesRecordsAndSkipsWhatIsNotThere) {
    // Called for the output files it leaves behind, which the streams below then overwrite.
    compile(kBody);
    Record odd;
    odd.aniFile = "things";
    odd.aniId = -1;
    odd.bulletImage = "gun.png";
    odd.sounds = {"shot.mp3", "", "2"};
    odd.bulletEffects = {0, 2, 9};
    DataOutputStreamEx emitters(emitterFile);
    // Two records share a name. The index 0 and the picture checked below show that the first of
    // them is used.
    assetc::writeEmitters(emitters, {{"twin", odd}, {"twin", {}}});
    DataOutputStreamEx groups(groupFile);
    const assetc::EmitterGroup::Entry body{"twin", 0, 0, true, false, true, {}};
    const assetc::EmitterGroup::Entry stranger{"nobody", 0, 0, true, false, false, {}};
    // The unknown name comes first in "whole", so the loader has to pass over it and still find
    // the body. "headless" has nothing else and yields no group.
    assetc::writeEmitterGroups(
        groups, {{"whole", {}, {stranger, body}, {}, ""}, {"headless", {}, {stranger}, {}, ""}});
    // Both streams must be flushed before load() reads the files, and && keeps that order.
    ASSERT_TRUE(emitters.flush() && groups.flush() && load());

    const Record& record = *weapons.getGroup(0)->main;
    EXPECT_EQ(record.index, 0);
    // An aniId of -1 empties the file name too. Likewise the bare picture name gains its folder,
    // the empty sound is dropped, and so is effect 9, while effect 0 stays.
    EXPECT_EQ(record.aniFile, "");
    EXPECT_EQ(record.bulletImage, "bullets/gun.png");
    EXPECT_THAT(record.sounds, ElementsAre("shot.mp3", "2"));
    EXPECT_THAT(record.bulletEffects, ElementsAre(0, 2));
    EXPECT_EQ(weapons.getGroup(0)->subCount(), 0);
    EXPECT_FALSE(weapons.getGroup(1) || weapons.getGroup(2) || weapons.getEmitter(-1));

    engine::LogCapture log;
    // The group file stays short for the second load as well, yet two messages are expected in
    // all: a load gives up at its first bad file.
    std::filesystem::resize_file(groupFile, std::filesystem::file_size(groupFile) - 3);
    EXPECT_FALSE(load());
    std::filesystem::remove(emitterFile);
    EXPECT_FALSE(load());
    EXPECT_EQ(log.count("is missing or ends too early"), 2);
}

}  // namespace
